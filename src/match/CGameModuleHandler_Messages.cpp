// Messages between the two devices of an online match: the bowling device sends each delivery, the batting device its outcome.
#include "batting/CBatsman.h"
#include "batting/CBatsmanModuleHandler.h"
#include "bowling/BowlingEnums.h"
#include "bowling/CBall.h"
#include "bowling/CBallModuleHandler.h"
#include "bowling/CBowler.h"
#include "bowling/CBowlingData.h"
#include "bowling/CBowlingFSM.h"
#include "bowling/CBowlingModuleHandler.h"
#include "bowling/CBowlingSimulation.h"
#include "bowling/CNewBowlingControlPage.h"
#include "data/BallEnums.h"
#include "data/CGameSettings_Delivery.h"
#include "data/CGameSettings_Innings.h"
#include "data/CGameSettings_Online.h"
#include "data/CGameSettings_Running.h"
#include "data/CGameSettings_Shot.h"
#include "data/CQBModelPlayer.h"
#include "fielding/CCustomFieldingPage.h"
#include "fielding/CFieldingModuleHandler.h"
#include "fielding/CWicketKeeperModuleHandler.h"
#include "fielding/FieldingEnums.h"
#include "flow/CGameFSM.h"
#include "flow/CGameFSMEnums.h"
#include "foundation/DebugUtils.h"
#include "foundation/EUIPageId.h"
#include "foundation/VQ_UIManager.h"
#include "match/CGameModuleHandler.h"
#include "match/CInGameFSM.h"
#include "match/CInGameStateEnums.h"
#include "match/GameplayManager.h"
#include "match_screens/CNewWinLosePage.h"
#include "multiplayer/BatsmanInputRPCModel.h"
#include "multiplayer/CMultiplayerClientModuleHandler.h"
#include "multiplayer/CRPCManager.h"
#include "multiplayer/Countdown.h"
#include "multiplayer/MPTimerSubPanels.h"
#include "multiplayer/MPUIWaitingForOpponentPanel.h"
#include "multiplayer/MatchMakingController.h"
#include "multiplayer/RelayFields.h"
#include "platform/core/Describe.h"
#include "platform/core/Engine.h"
#include "platform/input/Input.h"
#include "scoring/CMatchScoreManager.h"
#include "services/AnalyticsParameters.h"
#include "services/PlatformServices.h"

using namespace RelayFields;
namespace S = CGameSettings;
using Page = VQ_UIPage_EUIPageId;
using Bowling = CBowlingState_EStateEvents;
constexpr auto FieldEditingClock = Countdown::Face::TimerUIType_FieldingPresetClock;

namespace {
Routine ReceiveDeliveryWhenReady(Ref<CGameModuleHandler> hub, RelayValues delivery) {
    const auto isMaster = [] { return CGameFSM::S_FSM->IsMultiplayerMasterGame(); };
    co_await Until([=] { return !hub || !isMaster() || hub->MultiplayerClientModuleHandler()->CanBowlerStart(); });
    if (hub && isMaster()) hub->RPC_InitiateBowlingDataSetupForMultiplayerMaster(delivery);
}
// Whether the other device may still call this ball a no-ball or dead ball. It may do so only during the run-up, because later
// it could cancel every six. A no-ball that is known earlier is part of the delivery's own message.
bool MayPeerCallNoBallOrDeadBall() {
    const auto bowler = CBowlingFSM::Instance();
    return !CGameFSM::S_FSM->IsMultiplayerMasterGame() ||
           (bowler && bowler->m_currentState && bowler->IsInState(Bowling::BowlingRunupState) && !S::m_IsBallDetached);
}
void PredictDeliveryPath(CGameModuleHandler& hub) {
    const auto ball = hub.BallModuleHandler()->Ball();
    if (const auto flight = ball ? ball->Object().Get<CBowlingSimulation>() : Ref<CBowlingSimulation>())
        flight->PredictProjectileMotionPath(hub.BowlingData());
}
} // namespace

Routine CGameModuleHandler::RegisterAllRPCs() {
    co_await Until([] { return static_cast<bool>(CRPCManager::Instance); });
    using Hub = CGameModuleHandler;
    CRPCManager::Listen(this, "RPC_SetClientRunOutBool", &Hub::RPC_SetClientRunOutBool);
    CRPCManager::Listen(this, "RPC_ForceDeclareWinnerOnMultiplayerDisconnection",
                        &Hub::RPC_ForceDeclareWinnerOnMultiplayerDisconnection);
    CRPCManager::Listen(this, "RPC_OnBatsmanReady", &Hub::RPC_OnBatsmanReady);
    CRPCManager::Listen(this, "RPC_InitiateBowlingDataSetupForMultiplayerMaster",
                        &Hub::RPC_InitiateBowlingDataSetupForMultiplayerMaster);
    CRPCManager::Listen(this, "RPC_InitiateBowlerRunForClient", &Hub::RPC_InitiateBowlerRunForClient);
    CRPCManager::Listen(this, "RPC_EnableAllSyncTransforms", &Hub::RPC_EnableAllSyncTransforms);
    CRPCManager::Listen(this, "RPC_CancelBall", &Hub::RPC_CancelBall);
    CRPCManager::Listen(this, "RPC_NoBall", &Hub::RPC_NoBall);
    CRPCManager::Listen(this, "RPC_SetBatsmanRunOut", &Hub::RPC_SetBatsmanRunOut);
    CRPCManager::Listen(this, "RPC_EnableCustomFieldingTimer", &Hub::RPC_EnableCustomFieldingTimer);
    CRPCManager::Listen(this, "RPC_SetWaitingForBowlerText", &Hub::RPC_SetWaitingForBowlerText);
}

// --- The delivery

void CGameModuleHandler::InitiateBowlingDataSetupForMultiplayerMaster(Vec3 pitchPosition, bool isBallCancelled) {
    auto& data = *BowlingData();
    const auto bowler = BowlingModuleHandler()->Bowler();
    data.startPosition = BallPositionForMultiplayer::GetBowlDetachPostion(data.bowlingSide, bowler->QBPlayer()->BowlingStyle());
    const auto& skill = data.bowlingAttributes;
    const auto flat = [](std::initializer_list<Vec3> points) {
        RelayValues values;
        for (const Vec3& point : points) values.insert(values.end(), {{point.x}, {point.y}, {point.z}});
        return values;
    };
    RelayValues values{{int32_t(skill.Speed)},
                       {int32_t(skill.Swing)},
                       {int32_t(skill.Precision)},
                       {int32_t(skill.Accuracy)},
                       {data.m_spinAngle}};
    const auto add = [&](const RelayValues& more) { values.insert(values.end(), more.begin(), more.end()); };
    add(flat({data.startPosition, data.endPosition, data.bouncePosition}));
    add(WriteAll(data.xMappingFactor, data.zMappingFactor, data.isInswing, data.isNoBall, data.bowlingSide));
    add(flat({pitchPosition}));
    add({{isBallCancelled}});
    CRPCManager::Instance->PushRPC("RPC_InitiateBowlingDataSetupForMultiplayerMaster", RelayTarget::Others, values);
}
void CGameModuleHandler::RPC_InitiateBowlingDataSetupForMultiplayerMaster(const Message& values) {
    if (!CGameFSM::S_FSM->IsMultiplayerMasterGame()) return;
    int32_t speed = 0, swing = 0, precision = 0, accuracy = 0;
    CBowlingData_EBowlingSide side{};
    Vec3 start(0), end(0), bounce(0), pitch(0);
    float spin = 0, x = 0, z = 0;
    bool isInswing = false, isNoBall = false, isCancelled = false;
    const bool isRead =
        ReadAll(values, speed, swing, precision, accuracy, spin, start.x, start.y, start.z, end.x, end.y, end.z, bounce.x,
                bounce.y, bounce.z, x, z, isInswing, isNoBall, side, pitch.x, pitch.y, pitch.z, isCancelled);
    const bool isSkill =
        std::ranges::all_of(std::array{speed, swing, precision, accuracy}, [](int value) { return value >= 0 && value <= 200; });
    if (!isRead || !isSkill || !std::ranges::all_of(std::array{start, end, bounce, pitch}, &IsPlausiblePosition))
        return DebugUtils::Error("The other device bowls what nobody can bowl");
    const auto bowling = BowlingModuleHandler();
    const auto bowler = bowling->Bowler();
    // A changed game could make a ball that has been hit a dead ball, by cancelling another delivery.
    const auto phases = CInGameFSM::InGameFSM();
    if (!bowler || (S::m_IsBallDetached && phases->m_currentInGameState &&
                    phases->IsCurrentState(CInGameState_StateEvents::BattingControlState)))
        return DebugUtils::Error("The other device bowls twice");
    static RoutineHandle waiting;
    // The other device may have loaded the match faster, so its delivery must wait until this device is ready.
    Stop(std::exchange(waiting, {}));
    if (!MultiplayerClientModuleHandler()->CanBowlerStart()) {
        waiting = Run(ReceiveDeliveryWhenReady(this, values));
        return;
    }

    const auto play = GameplayManager::Instance();
    if (play->bowlingMarkerObject) play->bowlingMarkerObject->SetPosition(pitch);
    play->EnableBowlingMarker(true);
    auto& data = *BowlingData();
    // A changed game could release the ball behind the bat, throw it at the stumps, or bowl faster than anybody can. The controls
    // reach the striker's half of the pitch, and turn the ball by up to 21 degrees.
    const auto player = bowler->QBPlayer();
    const auto limits = CBowlingModuleHandler::GetSpeedRange(S::CurrentBowlerType);
    speed = std::clamp(speed, static_cast<int32_t>(limits.Min), static_cast<int32_t>(limits.Max));
    data.startPosition = player ? BallPositionForMultiplayer::GetBowlDetachPostion(side, player->BowlingStyle()) : start;
    data.m_spinAngle = std::clamp(spin, -25.0f, 25.0f);
    data.endPosition = end;
    data.SetBouncePosition(glm::clamp(bounce, Vec3(-2, 0, -1), Vec3(2, 0.2f, 12)));
    data.xMappingFactor = x;
    data.zMappingFactor = z;
    data.isInswing = isInswing;
    data.isNoBall = isNoBall;
    data.bowlingSide = side;
    data.bowlingAttributes.Accuracy = static_cast<int16_t>(accuracy);
    data.bowlingAttributes.Speed = static_cast<int16_t>(speed);
    data.bowlingAttributes.Precision = static_cast<int16_t>(precision);
    data.bowlingAttributes.Swing = static_cast<int16_t>(swing);
    S::m_EBallType = isCancelled ? S::EBallType::DEAD_BALL : isNoBall ? S::EBallType::NO_BALL : S::EBallType::NORMAL_BALL;
    const float best = player ? player->m_PlayerAttributes.m_Bowling.Accuracy : 0;
    S::SweetSpotPct_BowlingPrecisionMeter =
        isNoBall || best <= 0 ? 0 : std::min(100 * static_cast<float>(accuracy) / best, 100.0f);
    MatchScoreManager()->m_NewBallDataAdded = false;
    SetBowlerSide();
    PredictDeliveryPath(*this);
    StartBowling();
    if (isCancelled) bowling->ChangeStateTo(Bowling::BowlingCancelState);
    CRPCManager::Send("RPC_InitiateBowlerRunForClient", RelayTarget::Others, isCancelled);
}
void CGameModuleHandler::RPC_InitiateBowlerRunForClient(bool isBallCancelled) {
    SetBowlerSide(); // set again for the camera, because its view depends on the bowler's side
    PredictDeliveryPath(*this);
    GameplayManager::Instance()->BowlingInputDone();
    MatchScoreManager()->m_NewBallDataAdded = false;
    if (isBallCancelled) BowlingModuleHandler()->ChangeStateTo(Bowling::BowlingCancelState);
}
void CGameModuleHandler::CancelBall() { CRPCManager::Send("RPC_CancelBall", RelayTarget::All); }
void CGameModuleHandler::RPC_CancelBall() {
    if (!MayPeerCallNoBallOrDeadBall()) return;
    S::m_EBallType = S::EBallType::DEAD_BALL;
    BowlingModuleHandler()->ChangeStateTo(Bowling::BowlingCancelState);
}
void CGameModuleHandler::NoBall() { CRPCManager::Send("RPC_NoBall", RelayTarget::Others); }
void CGameModuleHandler::RPC_NoBall() {
    if (MayPeerCallNoBallOrDeadBall()) S::m_EBallType = S::EBallType::NO_BALL;
}
void CGameModuleHandler::RPC_OnBatsmanReady() {
    WicketKeeperModuleHandler()->ChangeStateTo(CWicketKeeperState_EStateEvents::WicketKeeperAlertState);
    FieldingChangeStateTo(CFieldingState_StateEvents::FielderAlertState);
    StrikerChangeStateTo(CBatsmanState_StateEvents::Alert);
    NonStrikerChangeStateTo(CBatsmanState_StateEvents::RunAlert);
}

// --- The shot

void CGameModuleHandler::ProcessBatsmanInputData_Client(const BatsmanInputRPCModel& input) {
    const Vec3 swipe(input.m_vDirectionalSwipeX, input.m_vDirectionalSwipeY, input.m_vDirectionalSwipeZ);
    const auto striker = GetStriker();
    if (!striker || !IsPlausiblePosition(swipe) || input.m_GridToHit.size() > 4 || input.m_GridHeight.size() > 4)
        return DebugUtils::Error("The other device plays a shot that cannot be");
    S::m_IsGroundShot = input.m_bIsGroundShot;
    S::m_flastballHitTime = input.m_LastBallHitTime;
    BatsmanModuleHandler()->SetBallTargetPosition(input.m_BallTargetPos);
    striker->SetHeightGridAndRegionCalculations_Multiplayer(input.m_GridToHit, input.m_GridHeight);
    SetGroundShot(input.m_bIsGroundShot);
    OnShotTappedForBatting(input.m_BallPos, swipe, false);
}
void CGameModuleHandler::RPC_SetClientRunOutBool(bool isHit) { m_BallHitByWKOrBowlerOnClientForMultiplayer = isHit; }
void CGameModuleHandler::RPC_SetBatsmanRunOut(bool isStriker, bool isCloseCall, bool isRunOut, bool isInCloseCallRange) {
    S::IsRunoutCloseCall = isCloseCall;
    S::IsRunout = isRunOut;
    S::m_CloseCallRange = isInCloseCallRange;
    SetRunout(isStriker ? GetStriker() : GetNonStriker());
}
void CGameModuleHandler::RPC_EnableAllSyncTransforms() {
    for (const auto& handler : std::vector(m_listOfModuleHandlers))
        if (handler) handler->MakeSyncTransformEnabled();
}

// --- The bowling side sets its field within a time limit

void CGameModuleHandler::EnableCustomFieldingForMP() {
    const auto titleData = PlatformServices::TitleData();
    if (!titleData || !titleData->IsCustomFieldingEnabled()) return;
    if (CGameFSM::S_FSM->IsMultiplayerOnlineGame())
        CRPCManager::Send("RPC_EnableCustomFieldingTimer", RelayTarget::All);
    else
        RPC_EnableCustomFieldingTimer();
}
void CGameModuleHandler::RPC_EnableCustomFieldingTimer() {
    float seconds = Countdown::ConfiguredSeconds("MP_Custom_Fielding_TimerTime", 60);
    // A bowler must not gain time by cancelling balls. So the time for moving fielders is cut short, if necessary, to leave the
    // usual time for bowling.
    if (const auto match = MatchMakingController::Instance)
        seconds = std::min(seconds, match->Timeouts.SecondsLeftToBowl() -
                                        Countdown::ConfiguredSeconds("CNewBowlingControlPage_TimerTime", 30));
    if (seconds <= 0) return;
    Countdown::Start(FieldEditingClock, seconds, "", this, [this] { TimerEnded_DisableCustomFielidng(); });
    FieldingModuleHandler()->IsCustomFieldingEnabledForMP = true;
}
void CGameModuleHandler::TimerEnded_DisableCustomFielidng() {
    Countdown::Stop(FieldEditingClock);
    FieldingModuleHandler()->IsCustomFieldingEnabledForMP = false;
    if (S::IsPlayerBatting) return RPC_SetWaitingForBowlerText("");
    const auto page = VQ_UIManager::Instance()->GetPage<CNewBowlingControlPage>(Page::BOWLING_CONTROL_PAGE);
    const auto editor = page ? page->GetCustomFieldingPage() : Ref<CCustomFieldingPage>();
    if (!editor || !editor->Object().IsActive()) return;
    page->DisableCustomFielding();
    SetWaitingForBowlerTextAtBatsmanEnd(""); // the batsman's device shows "Waiting for Bowler" again
    if (editor->PresetBeforeEditing()) FieldingModuleHandler()->ResetUnsavedChangesForMP(*editor->PresetBeforeEditing());
}
void CGameModuleHandler::SetWaitingForBowlerTextAtBatsmanEnd(const std::string& text) {
    CRPCManager::Send("RPC_SetWaitingForBowlerText", RelayTarget::Others, text);
}
void CGameModuleHandler::RPC_SetWaitingForBowlerText(const std::string& text) {
    const auto panel = VQ_UIManager::Instance()->GetPage<MPUIWaitingForOpponentPanel>(Page::MP_WAITING_FOR_BOWLER_TEXT);
    // The other device only chooses between these two texts, so that it cannot show any others here.
    if (panel) panel->SetText(text == S::OpponentSetsFieldText ? S::OpponentSetsFieldText : "Waiting for Bowler");
}

// --- A user has left the match

void CGameModuleHandler::ForceDeclareWinnerOnMultiplayerDisconnection(
    AnalyticsParameters::EMultiplayerMatchDisconnectionReasons reason, bool isOtherPlayerGone, bool isThisPlayerGone) {
    if (MatchMakingController::IsResultDecided()) return;
    const bool isWonByA = S::isUserPlayerOfMultiplayer == isOtherPlayerGone; // the user who stays wins
    const auto& game = *CGameFSM::S_FSM;
    if (isOtherPlayerGone || isThisPlayerGone || !game.IsMultiplayerOnlineGame()) {
        // A result that still awaits confirmation counts first: the other device may have received it before it left.
        MultiplayerClientModuleHandler()->DeclarePendingWinner();
        return ProcessForceDeclareWinnerOnMultiplayerDisconnection(isWonByA, NameOf(reason));
    }
    // Both users may give up at the same time. Then player A has lost, also for earlier versions of the game. But in the second
    // innings a bowler first asks the batsman's device, which knows whether the last ball came first.
    const bool decides =
        S::isUserPlayerOfMultiplayer && (S::ECurrentInning != S::EMatchInnings::SecondInning || S::IsPlayerBatting);
    if (!decides) MultiplayerClientModuleHandler()->AwaitResultConfirmation(isWonByA, NameOf(reason));
    CRPCManager::Send("RPC_ForceDeclareWinnerOnMultiplayerDisconnection", decides ? RelayTarget::All : RelayTarget::Others,
                      isWonByA, NameOf(reason));
}
void CGameModuleHandler::RPC_ForceDeclareWinnerOnMultiplayerDisconnection(bool isWinnerPlayerA, const std::string& reason) {
    if (MatchMakingController::IsResultDecided()) return;
    if (S::isUserPlayerOfMultiplayer) MultiplayerClientModuleHandler()->DeclarePendingWinner(); // both have given up
    // true if this user wins because the other one has given up
    const bool isNews = !S::isResultDeclaredForceFully && isWinnerPlayerA == S::isUserPlayerOfMultiplayer;
    ProcessForceDeclareWinnerOnMultiplayerDisconnection(isWinnerPlayerA, reason.substr(0, 60));
    if (isNews) CRPCManager::Send("RPC_GivingUpCounts", RelayTarget::Others);
}
static Routine DeclareWinnerWhenLoaded(Ref<CGameModuleHandler> hub, bool isWinnerPlayerA, std::string reason) {
    co_await Until([] { return !CGameFSM::S_FSM->IsCurrentState(CGameState_StateEvents::LOADING_STATE); });
    co_await NextFrame();
    if (hub) hub->ProcessForceDeclareWinnerOnMultiplayerDisconnection(isWinnerPlayerA, reason);
}
// called a frame later, because an innings that ends in the same frame would replace the result
static Routine EnterResultStateNextFrame(Ref<CGameModuleHandler> hub) {
    co_await NextFrame();
    const auto phases = CInGameFSM::InGameFSM();
    if (hub && phases && S::isResultDeclaredForceFully && !phases->IsCurrentState(CInGameState_StateEvents::ResultState))
        hub->InGameChangeStateTo(CInGameState_StateEvents::ResultState);
}
void CGameModuleHandler::ProcessForceDeclareWinnerOnMultiplayerDisconnection(bool isWinnerPlayerA, const std::string& reason) {
    const auto game = CGameFSM::S_FSM;
    // a match that is still loading would start after its result has been shown, so the result waits
    if (game->IsCurrentState(CGameState_StateEvents::LOADING_STATE)) {
        game->Run(DeclareWinnerWhenLoaded(this, isWinnerPlayerA, reason));
        return;
    }
    if (std::exchange(S::isResultDeclaredForceFully, true)) return;
    const auto pages = VQ_UIManager::Instance();
    pages->HideAllpages();
    pages->HidePage(Page::PAUSE_PAGE);
    S::matchEndReasonForMultiplayer = reason;
    MatchScoreManager()->MakeOpponentWinnerDueToDisconnection(isWinnerPlayerA);
    // the bowler took too long, but is still connected
    if (reason == NameOf(AnalyticsParameters::EMultiplayerMatchDisconnectionReasons::win_bowler_afk))
        MatchScoreManager()->MatchResultDescription =
            (isWinnerPlayerA ? S::m_UserNameForMultiplayer : S::m_OpponentNameForMultiplayer) + " won: the bowler took too long";
    InGameChangeStateTo(CInGameState_StateEvents::ResultState);
    game->Run(EnterResultStateNextFrame(this));
    if (const auto page = pages->GetPage<CNewWinLosePage>(Page::RESULT_PAGE); page && page->Active) page->SetDescriptionText();
}
