#include "batting/CBatsman.h"
#include "batting/CBatsmanModuleHandler.h"
#include "batting/CBattingPrecisionMeter.h"
#include "bowling/Bowler_Constants.h"
#include "bowling/BowlingEnums.h"
#include "bowling/CBall.h"
#include "bowling/CBallModuleHandler.h"
#include "bowling/CBowlingData.h"
#include "bowling/CBowlingModuleHandler.h"
#include "bowling/CStumps.h"
#include "bowling/CStumpsModuleHandler.h"
#include "data/BallEnums.h"
#include "data/CGameSettings_Decisions.h"
#include "data/CGameSettings_Delivery.h"
#include "data/CGameSettings_Innings.h"
#include "data/CGameSettings_Shot.h"
#include "data/CPlayerModel.h"
#include "data/CQBModelPlayer.h"
#include "flow/CGameFSM.h"
#include "foundation/DebugUtils.h"
#include "foundation/EUIPageId.h"
#include "foundation/ModeInfo.h"
#include "foundation/VQ_UIManager.h"
#include "match/CGameModuleHandler.h"
#include "modes/CCareerModeManager.h"
#include "presentation/CGameSoundManager.h"
#include "scoring/CBallDataVO.h"
#include "scoring/CMatchData.h"

using EBallType = CGameSettings::EBallType;
using Config = Bowler_Constants::Config;

namespace {
bool IsStrikerLeftHanded() {
    const auto batting = CGameModuleHandler::Instance()->BatsmanModuleHandler();
    const auto striker = batting ? batting->Striker() : Ref<CBatsman>();
    const auto player = striker ? striker->QBPlayer() : nullptr;
    if (player && player->PlayerModelDetail) return player->PlayerModelDetail->BattingHand == CPlayerModel::EPlayerHandness::Left;
    DebugUtils::Error("ERROR: nobody knows the striker's hand");
    return false;
}
// a replayed ball is a wide or a no-ball if the original was one; false if no replay is running
bool RestoreReplayedBallType() {
    const auto& match = CGameModuleHandler::Instance()->m_matchdata;
    if (!CGameSettings::ReplayMode) return false;
    if (const auto ball = match ? match->GetLastBallData() : nullptr) {
        CGameSettings::m_EBallType = ball->m_BallType;
        CGameSettings::BallCanBeHit = ball->BallCanBeHit;
        CGameSettings::TimingFeedback = ball->replayTimingFeedback;
    }
    return true;
}
} // namespace

void CBallModuleHandler::CallWide() {
    if (CGameSettings::m_EBallType == EBallType::NO_BALL) return;
    CGameSettings::m_EBallType = EBallType::WIDE_BALL;
    CGameSettings::BallCanBeHit = false;
    CGameSettings::TimingFeedback = CGameSettings::ETimingFeedback::Missed;
    CGameSettings::ShotProbability = CGameSettings::BattingShotProbability::Bad_Shot_Selection;
    if (const auto pages = VQ_UIManager::Instance())
        if (const auto meter = pages->GetPage<CBattingPrecisionMeter>(VQ_UIPage_EUIPageId::BATTING_PRECISION_TIMER_PAGE))
            meter->ResetBallSliderAndHidePointer();
}
void CBallModuleHandler::CheckIfWideBall(Vec3 ball, Vec3 batsman, Vec3 ballAtStumps) {
    const auto batting = CGameModuleHandler::Instance()->BatsmanModuleHandler();
    if (CGameSettings::m_EBallType != EBallType::NO_BALL && !(batting && batting->Striker())) return;
    if (RestoreReplayedBallType()) return;
    const auto career = CCareerModeManager::InstanceIfInNets();
    // in bowling drills without a batsman, no ball counts as a wide
    if (career && career->CurrentNodeType == NodeType::BowlingTraining && !career->IsBattingEnabled) {
        CGameSettings::m_GoingToBeWideBall = false;
        return;
    }
    using Feedback = CGameSettings::ETimingFeedback;
    const bool isStruck = (CGameSettings::IsPlayerBatting || CGameFSM::S_FSM->IsMultiplayerOnlineGame()) &&
                          CGameSettings::BallCanBeHit && CGameSettings::TimingFeedback != Feedback::None &&
                          CGameSettings::TimingFeedback != Feedback::Missed;
    if (isStruck && CGameSettings::m_EBallType != EBallType::WIDE_BALL) return; // a ball that the bat has hit cannot be a wide
    if (CGameSettings::m_EBallType == EBallType::WIDE_BALL || IsWideBallByPosition(ball, batsman, ballAtStumps)) CallWide();
}
bool CBallModuleHandler::IsWideBallByPosition(Vec3 ball, Vec3 batsman, Vec3 ballAtStumps) const {
    const bool isFarFromHim = std::abs(ball.x - batsman.x) > m_decentDistance;
    if (IsStrikerLeftHanded())
        return (ball.x > -m_wideX && isFarFromHim) || (ballAtStumps.x < batsman.x && ball.x < m_wicketOnOffX);
    return (ball.x < m_wideX && isFarFromHim) || (ballAtStumps.x > batsman.x && ball.x > m_wicketOnLegX);
}

// Two balls an over may pass the striker above the shoulder. They are wides only if they are very high and the striker cannot hit
// them. Each further one is a wide if the striker cannot hit it, and otherwise a no-ball.
void CBallModuleHandler::CheckIfBouncerBall() {
    if (RestoreReplayedBallType()) return;
    const auto hub = CGameModuleHandler::Instance();
    const float height = hub->GetBallPointInTrajectoryForZ(hub->GetBatsmanPosition().z).m_position.y;
    if (height <= Config::BouncerBallHeight || CGameSettings::m_EBallType == EBallType::WIDE_BALL) return;
    const auto becomesWide = [&] {
        DebugUtils::Log("Wide_Ball : Bouncer Ball beyound the shoulder height = " + std::to_string(height));
        CallWide();
    };
    const bool canBeHit = CGameSettings::BallCanBeHit;
    if (auto& bouncers = hub->BowlingModuleHandler()->m_noOfBouncersBowledInCurrentOver;
        bouncers < Config::m_MaximumBouncerAllowedPerOver) {
        ++bouncers;
        if (!canBeHit && height > Config::HeightToDeclareLegalBouncerAsWide) becomesWide();
    } else if (!canBeHit) {
        becomesWide();
    } else if (CGameSettings::IsPlayerBatting && !CurrentMode().DoesAIBowlNoBalls) {
        DebugUtils::Log("No Ball : This is bowncer and consider as no ball but in Worldcup2023 No ball is not Allowed");
    } else {
        CGameSettings::m_EBallType = EBallType::NO_BALL;
        hub->BowlingData()->isNoBall = true;
        DebugUtils::Log("No_Ball : Bouncer Ball beyound the shoulder height = " + std::to_string(height));
    }
}

CBallModuleHandler::eLBWStates CBallModuleHandler::CheckForLBW() {
    const auto say = [](std::string_view what, eLBWStates verdict) {
        DebugUtils::Log(what);
        return verdict;
    };
    if (CGameSettings::BallCanBeHit) return say("Ball can be hit", eLBWStates::ContinueAsItIs);
    const auto hub = CGameModuleHandler::Instance();
    const auto stumps = hub->StumpsModuleHandler();
    const float left = stumps->m_fNegativeXValue, right = stumps->m_fPositiveXValue, top = stumps->m_fHeightYValue;
    constexpr float margin = 0.2f;
    const float tolerance = (Config::m_LBWClose + right) / 2;
    const auto isInLine = [&](float x) { return x >= left - margin && x <= right + margin; };
    const auto missedBy = [&](float x) { return std::abs(x < 0 ? left - margin - x : x - right - margin); };

    const float pitched = hub->BowlingData()->BouncePosition().x;
    if (!isInLine(pitched)) {
        DebugUtils::Log("Not Pitched In Line");
        if (IsStrikerLeftHanded() ? pitched < left : pitched > right) return say("Pitched outside leg", eLBWStates::NotEvenClose);
    }
    const Vec3 pad = m_ball->Object().Position();
    if (pad.y > top) return say("Hit to pad above stump-height", eLBWStates::NotEvenClose);
    if (!isInLine(pad.x))
        return say("Not hit in front of the wicket", missedBy(pad.x) < tolerance ? eLBWStates::Close : eLBWStates::NotEvenClose);
    const Vec3 wicket = hub->GetBallPointInTrajectoryForZ(stumps->StrikerStumps()->Object().Position().z).m_position;
    if (wicket.y > top + 0.1f) return say("Hit to wicket above close to stump-height", eLBWStates::NotEvenClose);
    if (isInLine(wicket.x)) return eLBWStates::Out;
    DebugUtils::Log("Ball does not hit the wickets");
    if (missedBy(wicket.x) >= tolerance) return eLBWStates::NotEvenClose;
    if (const auto sounds = CGameSoundManager::Instance; sounds && wicket.y <= 0.08f)
        sounds->PlaySound(CSFX_Type::sfx_cricket_inGame_ball_hit_batsman_shoes, wicket);
    return eLBWStates::Close;
}
