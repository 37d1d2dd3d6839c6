#pragma once
#include "data/BallEnums.h"
#include "data/BattingEnums.h"
#include "presentation/CSound.h"

enum class CFieldingState_StateEvents;
enum class CommentaryManager_LanguageType;
struct AudioClip;

enum class CCommentary_Contact { None, Missed, Grounded, Lofted }; // how the bat met the ball

class CCommentary : public CSound { // one recorded line of a commentator
public:
    std::shared_ptr<const AudioClip> m_Hindi_clip, m_ReplayClip;
    // A line is only spoken if the ball meets these conditions. None and 0 allow every ball.
    CHitRegionTypes_RegionType m_ShotHitRegion = CHitRegionTypes_RegionType::None;
    CGameSettings_eBallPitchingRegion m_BallPitchingRegion = CGameSettings_eBallPitchingRegion::None;
    CFieldingState_StateEvents m_FieldingState{};
    CCommentary_Contact m_Contact{};
    int m_Runs = 0;
    bool m_IsAlreadyPlayed = false;           // whether the line was played since its list was last reset
    bool m_IsReplayClipAlreadyPlayed = false; // whether `m_ReplayClip` was played since the list was last reset

    CCommentary() { m_SoundCategory = ESoundCategory::Commentary; }
    void Play(CallBack callback = {}) override;
    std::shared_ptr<const AudioClip> GetAudioClip(CommentaryManager_LanguageType languageType) const;
};
