#include "bowling/CBallBatHit.h"
#include "batting/CBatsman.h"
#include "batting/CBatsmanModuleHandler.h"
#include "batting/CBatsmenRunningModuleHandler.h"
#include "bowling/CBall.h"
#include "bowling/CBallModuleHandler.h"
#include "bowling/CBowler.h"
#include "bowling/CBowlingModuleHandler.h"
#include "data/BallEnums.h"
#include "data/CGameSettings_Decisions.h"
#include "data/CGameSettings_Delivery.h"
#include "data/CGameSettings_Features.h"
#include "data/CGameSettings_Innings.h"
#include "data/CGameSettings_Preferences.h"
#include "data/CGameSettings_Running.h"
#include "data/CGameSettings_Shot.h"
#include "data/CPlayerAttributes.h"
#include "data/CQBModelPlayer.h"
#include "data/GameplayConstants.h"
#include "fielding/CFieldingAIData.h"
#include "fielding/CFieldingSetting.h"
#include "fielding/CWicketKeeperModuleHandler.h"
#include "flow/CGameFSM.h"
#include "foundation/CDebugSettings.h"
#include "foundation/CUtilities_Ranges.h"
#include "foundation/GameModes.h"
#include "foundation/ModeInfo.h"
#include "match/AIControl.h"
#include "match/CGameModuleHandler.h"
#include "match/GameplayManager.h"
#include "match/WholeMatches.h"
#include "modes/CCareerModeManager.h"
#include "modes/CGameAssistModuleHandler.h"
#include "multiplayer/BallBatHitRPCModel.h"
#include "officials/OfficialsEnums.h"
#include "platform/core/Describe.h"
#include "platform/core/Random.h"
#include "platform/core/Time.h"
#include "platform/input/Input.h"
#include "presentation/CGameSoundManager.h"
#include "presentation/Crowd.h"
#include "presentation/PerfectHit.h"
#include "scoring/CBallDataVO.h"
#include "scoring/CMatchData.h"
#include "scoring/CMatchScoreManager.h"

using Trajectory = CGameSettings::EBattingShotTrajectoryCategory;

void CBallBatHit::OnEnter() {
    CBallState::OnEnter();
    const auto hub = CGameModuleHandler::Instance();
    const auto ball = GetBall();
    if (const auto running = hub->BatsmenRunningModuleHandler()) running->ResetTime();
    if (const auto coach = hub->GameAssistModuleHandler(); coach && coach->CanAssist())
        coach->ChangeStateTo(CGameAssistState_StateEvents::AssistNone);
    const bool isPerfect = ball->m_ShotData.type == CGameSettings::BattingShotTimingRegion::Perfect;
    if (CGameSettings::IsPlayerBatting && CGameSettings::BallCanBeHit && !CGameSettings::ReplayMode && isPerfect &&
        CGameSettings::IsHapticFeedBackOn())
        VibrateBriefly();

    ball->IsPerfectlyHit = isPerfect && CGameSettings::BallCanBeHit && !AIControl::IsBatting() && !CGameSettings::ReplayMode;
    // no slow motion in multiplayer: the clocks of both devices must agree
    if (ball->IsPerfectlyHit && !CGameFSM::S_FSM->IsMultiplayerGame())
        if (const auto striker = hub->GetStriker()) PerfectHit::Show(ball->Object(), striker->SweetSpot());
    if (!CGameSettings::ReplayMode) ApplyPlayedShot();
    if (!CGameSettings::IsPlayerBatting || CGameFSM::S_FSM->IsMultiplayerGame())
        if (const auto bowling = hub->BowlingModuleHandler()) bowling->CheckNoBallWaistLineFullToss(m_shot.m_vecStartPos);
    CGameSettings::m_bIsShotHit = CGameSettings::m_canBatsmenRun = true;
    if (CDebugSettings::IsOn(&CDebugSettings::UseOnceForFieldingCheat)) ApplyDebugShot();
    if (const auto replayed = CMatchData::ReplayedBall()) ApplyReplayedShot(*replayed);
    // the shots of a new user's first match always succeed
    if (CGameSettings::IsPlayerBatting && !CGameSettings::m_userPlayedTutorial) {
        const auto scores = CGameFSM::S_FSM->MatchScoreManager;
        const bool isFirst = !scores || scores->GetTotalBalls() == 0;
        m_shot = {m_shot.m_vecStartPos, {-0.82f, 0.2f, -0.57f}, isFirst ? 3.0f : 20.0f, isFirst ? 25.0f : 50.0f};
    }
    if (CGameSettings::IsPlayerBatting && CDebugSettings::IsOn(&CDebugSettings::HitSix))
        m_shot = {m_shot.m_vecStartPos, {-0.4f, 0.2f, -1}, 20, 50};
    hub->m_shot = m_shot;
    // The ball must be in its new state before the camera, the fielders and the pages react to the shot.
    TransitionTo(StateEvents::ThirdProjectile);
    NotifyShotPlayed();
}

// Turns a badly timed lofted shot: to the leg side if it was played early, to the off side if late.
Vec3 CBallBatHit::DeflectMistimedLoft(Vec3 way) {
    if (CGameSettings::ShotType != CGameSettings::EShotType::Lofted || !IsWholeMatch()) return way;
    constexpr float Farthest = 170; // degrees that the worst timing turns the shot; the worst edge turns it as far
    const float astray = (1 - std::clamp(CGameSettings::m_shotData.pyramidTime, 0.0f, 1.0f)) * Farthest;
    const auto striker = CGameModuleHandler::Instance()->GetStriker();
    const bool isLeftHanded = striker && striker->IsLeftHanded();
    return FromEuler({0, CGameSettings::IsLateEdge != isLeftHanded ? astray : -astray, 0}) * way;
}
void CBallBatHit::ApplyPlayedShot() {
    const auto moment = std::exchange(CGameSettings::m_ShotModelData, nullptr);
    // Only a debug setting can hit the ball without a stroke. The shot then keeps the direction and force of the last one.
    if (!moment) {
        m_shot.m_vecStartPos = GetBall()->Object().Position();
        return;
    }
    const auto ball = GetBall();
    m_shot = {moment->m_BallPos, moment->m_SwipeDirection, moment->m_ElevationAngle, moment->m_StrikerStrength};
    ball->m_Magnitude = moment->m_StrikerStrength;
    ball->m_ElevationAngle = moment->m_ElevationAngle;
    CGameSettings::m_vecShotStartPos = moment->m_BallPos;
    CGameSettings::m_vecShotDirection = moment->m_SwipeDirection;
    // The deflected direction is stored, so that a replay shows it.
    CGameSettings::m_vecShotDirection = m_shot.m_vecDirection = DeflectMistimedLoft(m_shot.m_vecDirection);
    const auto batting = CGameModuleHandler::Instance()->BatsmanModuleHandler();
    if (!batting || !batting->m_EnableBattingEdge) return;
    if (CGameSettings::m_edgeCategory == CGameSettings::EdgeCategory::Vertical) SetVerticalEdgeShots();
    if (CGameSettings::m_edgeCategory == CGameSettings::EdgeCategory::Horizontal) SetHorizontalEdgeShots();
}
void CBallBatHit::SetVerticalEdgeShots() {
    m_shot.m_vecDirection = FromEuler({0, CGameSettings::IsLateEdge ? CGameSettings::EdgeAngle : -CGameSettings::EdgeAngle, 0}) *
                            m_shot.m_vecDirection;
}
void CBallBatHit::SetHorizontalEdgeShots() {
    m_shot.m_vecDirection = FromEuler({0, 0, CGameSettings::IsLateEdge ? CGameSettings::EdgeAngle : -CGameSettings::EdgeAngle}) *
                            m_shot.m_vecDirection;
}
void CBallBatHit::ApplyReplayedShot(const CBallDataVO& ball) {
    const auto point = [](const std::shared_ptr<CBallPosition>& kept) {
        return kept ? Vec3(kept->m_Position_X, kept->m_Position_Y, kept->m_Position_Z) : Vec3(0);
    };
    m_shot = {point(ball.m_vecStartPos), point(ball.m_vecDirection), ball.m_ShotElevation, ball.m_ShotStrength};
    const auto hub = CGameModuleHandler::Instance();
    if (const auto striker = hub->GetStriker()) striker->m_ShotDirection = m_shot.m_vecDirection;
    GetBall()->m_SwipeDirection = m_shot.m_vecDirection;
    CGameSettings::ShotTrajectoryCategory = ball.ShotTrajectoryCategory;
    if (const auto running = hub->BatsmenRunningModuleHandler()) running->StartActionReplay();
}

void CBallBatHit::ApplyDebugShot() {
    CGameSettings::BallCanBeHit = true;
    using Setting = CFieldingSetting;
    struct Shot {
        bool IsOn;
        std::optional<float> X, Z;
        float Elevation, Force;
    };
    const Shot shots[]{{Setting::useGroundShotOutsideCircleLegSide, 0.7f, {}, 18, 28},
                       {Setting::useGroundShotOutsideCircleOffSide, -0.7f, {}, 18, 28},
                       {Setting::useGroundShotFollowBall, -0.7f, {}, 10, 30},
                       {Setting::useUnderArmThrowBall, -0.3f, {}, 70, 12},
                       {Setting::UseOnceForRunCatch, X_DirectionVal, {}, m_ElevationAngle, m_ForceMagnitude},
                       {Setting::UseOnceForSleepCatch, 2.5f, {}, 90, 15},
                       {Setting::UseOnceForjumpcatch, 2.2f, {}, 20, 20},
                       {Setting::useBouncedBall, 1.2f, {}, 25, 19},
                       {Setting::UseOnceForBowlerFielding, 0.0f, {}, 22.7f, 15},
                       {Setting::UseOnceForFourSix, -4.0f, {}, 22, 40},
                       {Setting::UseOnceForCatchbug, 1.0f, {}, 30, 20},
                       {Setting::UseOnceForSkidding, X_DirectionVal, Z_DirectionVal, m_ElevationAngle, m_ForceMagnitude},
                       {Setting::UseOnceForjumpcatchBug, -0.2167f, 0.9762f, 10.1f, 27.02f},
                       {Setting::UseOnceForRunSpeedTest, 0.5f, -1.0f, 5, 40}};
    const auto chosen = std::ranges::find(shots, true, &Shot::IsOn);
    if (chosen != std::end(shots)) {
        m_shot.m_vecDirection.x = chosen->X.value_or(m_shot.m_vecDirection.x);
        m_shot.m_vecDirection.z = chosen->Z.value_or(m_shot.m_vecDirection.z);
        m_shot.m_elevationAngle = chosen->Elevation;
        m_shot.m_forceMagnitude = chosen->Force;
        if (Setting::UseOnceForSkidding && chosen->Z == Z_DirectionVal) m_shot.m_vecDirection.y = Y_DirectionVal;
    } else if (Setting::UseOnceForMenualShotDataEnterTest) {
        m_shot = {m_shot.m_vecStartPos, m_shot2.m_vecDirection, m_shot2.m_elevationAngle, m_shot2.m_forceMagnitude};
    } else {
        m_shot.m_vecDirection.z = -1;
    }
}

void CBallBatHit::NotifyShotPlayed() {
    auto& game = *CGameFSM::S_FSM;
    const auto hub = CGameModuleHandler::Instance();
    hub->CameraBallBatHit(CCameraBallHitData{m_shot.m_vecDirection, 0, m_shot.m_forceMagnitude});
    CFieldingSetting::m_AICalculationTime = Time::SinceSceneLoad();
    hub->GetBallValuesInSimulationForFieldingAI(m_shot);
    CheckForResetForNets();
    game.LoadRunningControlPage();
    const auto keepers = hub->WicketKeeperModuleHandler();
    if (keepers && keepers->m_WicketKeeperInstance) GameplayManager::Instance()->OnWicketkeeperRunState();
    game.HandleOtherMiscCalculations();
    if (CGameSettings::BallCanBeHit) PlayBallBatHitSound();
    if (CGameSettings::m_EBallType != CGameSettings::EBallType::NO_BALL)
        CGameSettings::m_EBallType = CGameSettings::EBallType::NORMAL_BALL;
}

void CBallBatHit::PlayBallBatHitSound() {
    const auto sounds = CGameSoundManager::Instance;
    if (!sounds) return;
    const auto striker = CGameModuleHandler::Instance()->GetStriker();
    const auto& power = GameplayConstants::Config::Batting::LoftShotPower;
    // Converted from m/s to km/h, the unit of `LoftShotPower`.
    const float speed = striker ? striker->m_Power.NormalizedPower * 3.6f : power.Max;
    const float volume = CUtilities::NormaliseInRange(speed, power.Min, power.Max, 0.5f, 1);
    if (CGameSettings::ReplayMode) {
        sounds->PlaySound(CSFX_Type::sfx_cricket_inGame_Ball_Bat_Hit_Slomo_Knock, volume, 1, false);
        return;
    }
    const auto category = CGameSettings::ShotTrajectoryCategory;
    const bool isEdged = category == Trajectory::OutOutsideEdge || category == Trajectory::OutInsideEdge ||
                         category == Trajectory::OutUpperEdge || category == Trajectory::OutMistimedEdge;
    const auto decision = CGameModuleHandler::Instance()->GetFieldingAIData();
    if (IsDefensiveBallHit() && !(decision && (decision->IsFour || decision->IsSix)))
        sounds->PlaySound(CSFX_Type::sfx_cricket_inGame_bat_ball_contact_defend, volume);
    else if (isEdged)
        CGameFSM::S_FSM->PlayIngameEventSounds(CSFX_Type::sfx_cricket_inGame_edgeshot_01);
    else
        CGameFSM::S_FSM->PlayIngameEventSounds(volume < 0.87f   ? CSFX_Type::sfx_cricket_inGame_bat_hit_ball_02_FairShot
                                               : volume < 0.94f ? CSFX_Type::sfx_cricket_inGame_bat_hit_ball_GoodShot
                                                                : CSFX_Type::sfx_cricket_inGame_bat_hit_ball_03_PerfectShot,
                                               volume);
    PlayCheerSfxOnBallBatHit();
}
bool CBallBatHit::IsDefensiveBallHit() { // true for a full and fast ball at the stumps, which the striker only blocks
    const auto hub = CGameModuleHandler::Instance();
    const auto striker = hub->GetStriker();
    const auto bowling = hub->BowlingModuleHandler();
    const auto bowler = bowling ? bowling->Bowler() : Ref<CBowler>();
    const auto player = bowler ? bowler->QBPlayer() : nullptr;
    using enum CGameSettings_eBallPitchingRegion;
    const bool isFull =
        CGameSettings::CurrentBallPitchingRegion == Full_Toss || CGameSettings::CurrentBallPitchingRegion == Yorker;
    return striker && striker->m_Grid == "B3" && isFull && player && player->m_PlayerAttributes.m_Bowling.Speed > 60 &&
           CBowlingModuleHandler::IsBowlerFastOrMedium(CGameSettings::CurrentBowlerType);
}
void CBallBatHit::PlayCheerSfxOnBallBatHit() {
    const auto decision = CGameModuleHandler::Instance()->GetFieldingAIData();
    const auto sounds = CGameSoundManager::Instance;
    if (!decision || !sounds) return;
    const bool isCatch = decision->IsGonnaCatchAfterProbability || decision->ISBallCatched || decision->StraightInHand;
    if (!decision->IsFour && !decision->IsSix && !isCatch) return;
    using enum CSFX_Type;
    const auto [crowd, stadium] = decision->IsFour  ? std::pair(CROWD_8, sfx_cricket_inGame_crowd_cheer_4s_01)
                                  : decision->IsSix ? std::pair(CROWD_9, sfx_cricket_inGame_crowd_cheer_6s_01)
                                                    : std::pair(CROWD_11, sfx_cricket_inGame_crowd_cheer_wicket_01);
    if (CGameSettings::UseNewSfxClips)
        Crowd::CheerShot(!decision->IsFour);
    else if (CGameSoundManager::random.Between(0, 10) > 5)
        sounds->PlayCrowdSound(crowd, false);
    else
        sounds->PlaySound(stadium, 1, crowd == CROWD_11 ? 1.2f : 1);
}

void CBallBatHit::CheckForResetForNets() {
    if (!CurrentMode().IsPractice) return;
    const auto career = CCareerModeManager::Instance;
    Run(ResetBall(career ? career->MaxSecondsInPlayAfterHit() : 0.5f, career && career->DoesCameraFollowBall()));
}
Routine CBallBatHit::ResetBall(float seconds, bool isWatched) {
    // `Least`: seconds until the camera has turned to the ball; `Look`: seconds between two checks
    constexpr float Least = 1, Look = 0.25f;
    const auto hub = CGameModuleHandler::Instance();
    co_await Seconds(isWatched ? Least : seconds);
    Vec3 ball(99);
    for (; isWatched && seconds > Least && !hub->BallModuleHandler()->IsPracticeHitFinished(ball); seconds -= Look)
        co_await Seconds(Look);
    hub->SetGameReadyForReset(false);
}
void CBallBatHit::Initialize() { m_stateEvent = StateEvents::BatHit; }

DESCRIBE(CBallBatHit, X_DirectionVal, Y_DirectionVal, Z_DirectionVal, m_ForceMagnitude, m_ElevationAngle)
