// Chooses which line of a commentator suits the current ball.
#include "batting/CBatsmanModuleHandler.h"
#include "bowling/BallPath.h"
#include "data/BallEnums.h"
#include "data/CGameSettings_Decisions.h"
#include "data/CGameSettings_Delivery.h"
#include "data/CGameSettings_Innings.h"
#include "data/CGameSettings_Preferences.h"
#include "data/CGameSettings_Running.h"
#include "data/CGameSettings_Shot.h"
#include "fielding/CFieldingAIData.h"
#include "fielding/CFieldingFSM.h"
#include "fielding/FieldingEnums.h"
#include "flow/CGameFSM.h"
#include "match/CGameModuleHandler.h"
#include "presentation/CCommentary.h"
#include "presentation/CGameSoundManager.h"
#include "presentation/CommentaryManager.h"
#include "presentation/CommentaryManagerEnums.h"
#include "scoring/CMatchDataVO.h"
#include "scoring/CMatchScoreManager.h"

namespace {
using Lines = std::vector<Ref<CCommentary>>;
using Region = CHitRegionTypes_RegionType;

struct BallFactsForCommentary {
    Region Shot = Region::None;
    CGameSettings_eBallPitchingRegion Length = CGameSettings::CurrentBallPitchingRegion;
    CFieldingState_StateEvents Fielding = CFieldingState_StateEvents::None;
    CCommentary_Contact Contact = !CGameSettings::m_bBallHit                                     ? CCommentary_Contact::Missed
                                  : CGameSettings::ShotType == CGameSettings_EShotType::Grounded ? CCommentary_Contact::Grounded
                                                                                                 : CCommentary_Contact::Lofted;

    BallFactsForCommentary() {
        const auto hub = CGameModuleHandler::Instance();
        const auto batting = hub ? hub->BatsmanModuleHandler() : Ref<CBatsmanModuleHandler>();
        if (batting && CGameSettings::m_bBallHit) { // uses the ball's direction, because an edged ball does not follow the stroke
            const Vec3 way = hub->m_shot.m_vecDirection;
            Shot = static_cast<Region>(batting->GetRegionNumber(batting->GetShotAngleInDegree(way)));
        }
        // the ball hit the batsman's body
        if (!CGameSettings::m_bBallHit && CGameSettings::m_bBallBodyHit) Contact = CCommentary_Contact::None;
        const auto fielding = CFieldingFSM::Instance();
        if (fielding && fielding->m_currentState) Fielding = fielding->m_currentState->m_stateEvent;
        using enum CFieldingState_StateEvents;
        const auto decision = hub ? hub->GetFieldingAIData() : nullptr;
        if (Fielding == FielderCatchingState && decision && !decision->StraightInHand) Fielding = FielderRunCatchState;
    }
    bool Matches(const CCommentary& line) const {
        const auto fits = [](auto wanted, auto is) { return wanted == is || wanted == decltype(wanted)::None; };
        return fits(line.m_ShotHitRegion, Shot) && fits(line.m_BallPitchingRegion, Length) &&
               fits(line.m_FieldingState, Fielding) && fits(line.m_Contact, Contact) &&
               (line.m_Runs == 0 || line.m_Runs == CGameSettings::ScoreScored);
    }
};

bool& PlayedFlagOf(CCommentary& line) {
    return CGameSettings::ReplayMode ? line.m_IsReplayClipAlreadyPlayed : line.m_IsAlreadyPlayed;
}
void ClearPlayedFlags(const Lines& lines) {
    for (const auto& line : lines) PlayedFlagOf(*line) = false;
}
bool AreAllPlayed(const Lines& lines) {
    return std::all_of(lines.begin(), lines.end(), [](const auto& line) { return PlayedFlagOf(*line); });
}

Ref<CCommentary> AssignSpecialRegionBasedCommentary(const Lines& lines) {
    const BallFactsForCommentary ball;
    // The first round looks for a line that has not been played yet, the second one for any line. If none suits the ball, the
    // commentator says nothing.
    for (int round = 0; round < 2; ++round) {
        for (const auto& line : lines)
            if (!PlayedFlagOf(*line) && ball.Matches(*line)) {
                // a recording is in the list several times, once for each kind of ball that it suits
                for (const auto& same : lines)
                    if (same->m_clip == line->m_clip) PlayedFlagOf(*same) = true;
                return line;
            }
        ClearPlayedFlags(lines);
    }
    return {};
}

bool HasBattingSideAnyRuns() {
    const auto scores = CGameFSM::S_FSM ? CGameFSM::S_FSM->MatchScoreManager : Ref<CMatchScoreManager>();
    if (!scores) return false;
    const auto side = scores->BattingSide();
    return side && side->m_TotalScore != 0;
}
} // namespace

Ref<CCommentary>
CommentaryManager::Data::GetRandomNonRepeatableSoundClip(const std::vector<std::shared_ptr<const AudioClip>>& ignoredDotBalls) {
    std::erase_if(m_Commentries, [](const auto& line) { return !line; });
    if (m_Commentries.empty()) return {};
    if (CGameSettings::ReplayMode) {
        if (m_CommentaryReplayList.empty()) {
            std::copy_if(m_Commentries.begin(), m_Commentries.end(), std::back_inserter(m_CommentaryReplayList),
                         [](const auto& line) { return line->m_ReplayClip != nullptr; });
            CGameSoundManager::ShuffleMusicList(m_CommentaryReplayList);
        }
        if (AreAllPlayed(m_CommentaryReplayList)) ClearPlayedFlags(m_CommentaryReplayList);
        return clip = AssignSpecialRegionBasedCommentary(m_CommentaryReplayList);
    }

    if (CGameSettings::ECurrentInning == CGameSettings_EMatchInnings::SecondInning && !m_isSecondInningsStarted) {
        // A new order for the second innings. Lines that have been played stay marked, so the others still come first.
        CGameSoundManager::ShuffleMusicList(m_CommentryCopy);
        m_isSecondInningsStarted = true;
    }
    HandleCommentaryCopyReset();
    const bool isHindi = CGameSettings::GetSelectedCommentryLanguage() == LanguageType::Hindi;
    if (m_Type != CommentaryType::dotball || !isHindi || HasBattingSideAnyRuns())
        return clip = AssignSpecialRegionBasedCommentary(m_CommentryCopy);

    // Some lines mention the runs so far. They are left out while the batting side has none.
    if (m_HindiCommentryCopy.empty())
        std::copy_if(
            m_CommentryCopy.begin(), m_CommentryCopy.end(), std::back_inserter(m_HindiCommentryCopy), [&](const auto& line) {
                return std::find(ignoredDotBalls.begin(), ignoredDotBalls.end(), line->m_Hindi_clip) == ignoredDotBalls.end();
            });
    if (m_HindiCommentryCopy.empty()) return {};
    SoundClipIndex = CGameSoundManager::random.Between(0, static_cast<int>(m_HindiCommentryCopy.size()));
    clip = m_HindiCommentryCopy[SoundClipIndex];
    m_HindiCommentryCopy.erase(m_HindiCommentryCopy.begin() + SoundClipIndex);
    return clip;
}

void CommentaryManager::Data::HandleCommentaryCopyReset() {
    if (m_CommentryCopy.empty()) {
        m_CommentryCopy = m_Commentries;
        CGameSoundManager::ShuffleMusicList(m_CommentryCopy);
    } else if (AreAllPlayed(m_CommentryCopy))
        ClearPlayedFlags(m_CommentryCopy);
}
