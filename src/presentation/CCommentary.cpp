#include "presentation/CCommentary.h"
#include "data/CGameSettings_Decisions.h"
#include "data/CGameSettings_Preferences.h"
#include "platform/audio/Audio.h"
#include "platform/core/Describe.h"
#include "presentation/CommentaryManagerEnums.h"

void CCommentary::Play(CallBack callback) {
    const auto clip = CGameSettings::ReplayMode ? m_ReplayClip : GetAudioClip(CGameSettings::GetSelectedCommentryLanguage());
    const auto source = GetAudioSource();
    if (!clip || !source) return;
    CancelFade();
    source->Sound = clip;
    source->Volume = m_MaxVolume; // restores the volume, because the previous line may have faded out on the same source
    CSound::Play(std::move(callback));
}
std::shared_ptr<const AudioClip> CCommentary::GetAudioClip(CommentaryManager_LanguageType) const {
    const bool isHindi = CGameSettings::GetSelectedCommentryLanguage() == CommentaryManager_LanguageType::Hindi;
    return isHindi && m_Hindi_clip ? m_Hindi_clip : m_clip;
}

DESCRIBE_ENUM(CCommentary_Contact, None, Missed, Grounded, Lofted)
DESCRIBE(CCommentary, m_Hindi_clip, m_ReplayClip, m_ShotHitRegion, m_BallPitchingRegion, m_FieldingState, m_Contact, m_Runs)
