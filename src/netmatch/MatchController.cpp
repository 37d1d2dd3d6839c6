#include "netmatch/MatchController.h"

#include "foundation/DebugUtils.h"
#include "foundation/EUIPageId.h"
#include "foundation/VQ_UIManager.h"
#include "netmatch/BattingTeamController.h"
#include "netmatch/BowlingTeamController.h"
#include "netmatch/CameraSystem.h"
#include "netmatch/CustomProperties.h"
#include "netmatch/MPFullHUDPanel.h"
#include "netmatch/MatchSounds.h"
#include "netmatch/NetworkObjects.h"
#include "netmatch/PlayerEntity.h"
#include "netmatch/ProjectInstaller.h"
#include "netmatch/UserControllers.h"
#include "platform/core/Describe.h"
#include "platform/services/Service.h"

namespace tAvmo::CricketGame::Match {
DESCRIBE_ENUM(MatchController::Decision, Wide, Four, Bowled, LegBefore, Caught, RunOut, NoBall)
DESCRIBE(MatchController, m_CameraSystem, m_BowlingUserController, m_BowlingTeamController, m_BattingUserController,
         m_BattingTeamController)
using enum VQ_UIPage_EUIPageId;

namespace {
constexpr const char *BatsmanPrefab = "batsman_multiplayer_generic", *FielderPrefab = "yellow_player";
PlayerProperties& LocalPlayerProperties() { return PlayerProperties::GetOrCreate(Service<Relay>().MyPlayerId()); }
} // namespace

void MatchController::Awake() {
    using enum RemoteCalls::AllowedCaller;
    const auto receive = [this](RemoteCalls::AllowedCaller by, const char* name, auto call) {
        RemoteCalls::BindMethod(this, by, name, call);
    };
    receive(Master, "RPC_SetRole", &MatchController::RPC_SetRole);
    receive(Master, "RPC_TakeOverForBatting", &MatchController::RPC_TakeOverForBatting);
    receive(Master, "RPC_CoinTossDone", &MatchController::RPC_CoinTossDone);
    receive(Master, "RPC_OnNewBall", &MatchController::RPC_OnNewBall);
    receive(Guest, "RPC_OnDoBowling", &MatchController::RPC_OnDoBowling);
    receive(Guest, "SetNoBall", &MatchController::SetNoBall);
    receive(Guest, "RPC_OnFielderPresetChanged", &MatchController::RPC_OnFielderPresetChanged);
    receive(Nobody, "RPC_OnShot", &MatchController::RPC_OnShot);
    receive(Nobody, "RPC_OnRun", &MatchController::RPC_OnRun);
    receive(Nobody, "RPC_OnCancelRun", &MatchController::RPC_OnCancelRun);
    receive(Master, "RPC_OnBowlingTakesLong", &MatchController::RPC_OnBowlingTakesLong);
    receive(Master, "RPC_OnBowlerIsAway", &MatchController::RPC_OnBowlerIsAway);
    receive(Master, "RPC_OnBatHitHappened", &MatchController::RPC_OnBatHitHappened);
    receive(Master, "ChangeInningNumber", &MatchController::ChangeInningNumber);
    receive(Master, "SetTargetScore", &MatchController::SetTargetScore);
    receive(Master, "SetTeamData", &MatchController::SetTeamData);
    receive(Master, "SetFirstTeamScore", &MatchController::SetFirstTeamScore);
    receive(Master, "SetSecondTeamScore", &MatchController::SetSecondTeamScore);
    receive(Master, "ShowUmpireDecisionRPC", &MatchController::ShowUmpireDecisionRPC);
    receive(Master, "RPC_OnScoreUpdated", &MatchController::RPC_OnScoreUpdated);
    receive(Master, "ShowResultPage", &MatchController::ShowResultPage);
    receive(Master, "RPC_ShowInningsSummary", &MatchController::RPC_ShowInningsSummary);
    receive(Master, "RPC_ShowOverSummary", &MatchController::RPC_ShowOverSummary);
    auto& rooms = Service<Relay>();
    // A user whose device was paused for long is told that this ended the match.
    const auto lose = [this](const char* reason) {
        RecordEndOfLongSuspension();
        EndMatch(DateTime::Utc().Seconds < LongSuspensionEndTime.Seconds + RecentSuspensionPeriod ? "You were away for too long."
                                                                                                  : reason);
    };
    rooms.PlayerLeft.Add(Ref<Behaviour>(this), [lose](const std::string&) { lose("Your opponent has left the match."); });
    rooms.Disconnected.Add(Ref<Behaviour>(this), [lose](const std::string&) { lose("The connection to the server is lost."); });
}
void MatchController::Start() {
    auto& signals = *ProjectInstaller::Get().Signals;
    signals.Subscribe<MatchmakingDoneSignal>([self = Ref(this)](const auto&) {
        if (self) self->StartMatch();
    });
    signals.Subscribe(this, &MatchController::OnCoinTossResult);
    signals.Subscribe(this, &MatchController::OnBowlerReleasedBall);
    signals.Subscribe(this, &MatchController::OnKeeperCaughtBall);
    signals.Subscribe(this, &MatchController::OnBatHitHappened);
    signals.Subscribe(this, &MatchController::OnBallCaughtByFielder);
    signals.Subscribe(this, &MatchController::OnBallThrownAtStumps);
    signals.Subscribe(this, &MatchController::OnBowlerReceivedBallAfterThrow);
    signals.Subscribe(this, &MatchController::OnKeeperReceivedBallAfterThrow);
}

MPFullHUDPanel& MatchController::ScoreDisplay() const {
    return *VQ_UIManager::Instance()->GetPage<MPFullHUDPanel>(MP_INGAME_SCORE_HUD_PAGE);
}

void MatchController::Update() {
    RecordEndOfLongSuspension();
    if (!IsMatchRunning || !Service<Relay>().IsMaster()) return;
    const float seconds = Time::Delta();
    if (m_Ball) m_Ball->OnTick(seconds);
    m_BowlingTeamController->OnTick(seconds);
    m_BattingTeamController->OnTick(seconds);
}

void MatchController::RecordEndOfLongSuspension() {
    const DateTime now = DateTime::Utc();
    if (const DateTime last = std::exchange(LastUpdateTime, now);
        last.Seconds && now.Seconds - last.Seconds >= MinLongSuspensionSeconds)
        LongSuspensionEndTime = now;
}

// --- Start and end of a match

void MatchController::StartMatch() {
    IsMatchRunning = true;
    m_Inning = 1;
    m_Target = 0;
    m_TeamBattingFirst = m_TeamBattingSecond = {};
    m_Innings.clear();
    LongSuspensionEndTime = {};
    BallPhase = Phase::Dead;
    NetworkObjects::Instance->Clear();
}
// Ends a match that is complete or that somebody has left: all play stops, and the pages offer the way back to the lobby.
void MatchController::EndMatch(std::string reason) {
    if (!std::exchange(IsMatchRunning, false)) return;
    StopRoutines();
    MatchSounds::StopCrowdNoise();
    for (const Ref<Behaviour> user : {Ref<Behaviour>(m_BattingUserController), Ref<Behaviour>(m_BowlingUserController)})
        user->SetEnabled(false);
    m_CameraSystem->OnNewBall();
    VQ_UIManager::Instance()->HidePage(MP_INGAME_SCORE_HUD_PAGE);
    ProjectInstaller::Get().Signals->Fire(MatchOverSignal{std::move(reason)});
}

// --- Batting and bowling side

bool MatchController::IsLocalClientMasterAndBatting() const {
    return Service<Relay>().IsMaster() && LocalPlayerProperties().IsBatting();
}

void MatchController::OnCoinTossResult(const CoinTossResultSignal& signal) {
    if (IsMatchRunning && Service<Relay>().IsMaster()) AssignRoles(signal.IsMasterBatting);
}
void MatchController::AssignRoles(bool isLocalBatting) {
    RPC_SetRole(isLocalBatting);
    RemoteCalls::Call(RelayTarget::Others, "RPC_SetRole", !isLocalBatting);
    if (isLocalBatting)
        RPC_TakeOverForBatting();
    else
        RemoteCalls::Call(RelayTarget::Others, "RPC_TakeOverForBatting");
}
// each device sets its own role, because only a player's own device may change the player's properties
void MatchController::RPC_SetRole(bool isBatting) {
    LocalPlayerProperties().ShareIsBatting(isBatting);
    LocalPlayerProperties().SharePrefabName(isBatting ? BatsmanPrefab : FielderPrefab);
}
void MatchController::RPC_TakeOverForBatting() {
    if (IsMatchRunning && !m_TakeOverMasterRoleCoroutine) m_TakeOverMasterRoleCoroutine = Run(TakeOverMasterRoleToBat());
}
Routine MatchController::TakeOverMasterRoleToBat() {
    auto& rooms = Service<Relay>();
    rooms.RequestToBecomeMaster();
    rooms.Flush();
    const double until = Time::RealNow() + MaxWaitForMasterRole;
    co_await Until([this, until] { return IsLocalClientMasterAndBatting() || Time::RealNow() > until; });
    m_TakeOverMasterRoleCoroutine = {};
    if (IsLocalClientMasterAndBatting())
        RemoteCalls::Call(RelayTarget::All, "RPC_CoinTossDone");
    else
        EndMatch("Your opponent does not answer any more.");
}

void MatchController::SwitchMasterClientAfterInningsIsConcluded() {
    PhotonUtils::AssertIsMaster();
    DestroyTeams();
    AssignRoles(false);
}
void MatchController::DestroyTeams() {
    m_BattingTeamController->DestroyTeam();
    m_BowlingTeamController->DestroyTeam();
    if (const auto ball = std::exchange(m_Ball, {})) NetworkObjects::Instance->Remove(Ref<SceneObject>(&ball->Object()));
}

// --- Start of an innings

void MatchController::RPC_CoinTossDone() {
    auto& given = ProjectInstaller::Get();
    given.Signals->Fire(CoinTossDoneSignal{});
    MatchSounds::StartCrowdNoise();
    VQ_UIManager::Instance()->ShowPage(MP_INGAME_SCORE_HUD_PAGE);
    if (!Service<Relay>().IsMaster()) return;
    const uint32_t batting = LocalPlayerProperties().TeamId(),
                   bowling = PlayerProperties::GetOrCreate(RemoteCalls::OpponentId()).TeamId();
    BeginInnings(given.Teams->GetTeam(bowling), given.Teams->GetTeam(batting));
}
void MatchController::BeginInnings(const Data::TeamData& bowlingTeam, const Data::TeamData& battingTeam) {
    PhotonUtils::AssertIsMaster();
    m_Ball = NetworkObjects::Instance->Create("ball_entity", Vec3(0))->Get<Entities::BallEntity>();
    m_BattingTeamController->InitializeTeam(battingTeam, BatsmanPrefab);
    m_BowlingTeamController->InitializeTeam(bowlingTeam, FielderPrefab);
    m_BattingTeamController->OnStartNewInnings();
    m_BowlingTeamController->OnStartOfNewInnings();
    m_BattingTeamController->OnStartOfNewBall();
    m_BowlingTeamController->OnStartOfNewBall(*m_BattingTeamController->Striker);
    GiveBallToBowler();
    m_CurrentInnings.emplace(bowlingTeam, battingTeam);
    m_CurrentInnings->NewOver(m_BowlingTeamController->Bowler()->PlayerData);
    m_LastBallSpeed = 0;
    m_LastBallInfo = "0"; // if the previous innings ended with a wicket, its "W" is still stored here
    isNoBall = HasBowlerTimedOut = false;
    SetUpScoreDisplay(bowlingTeam, battingTeam);
    RemoteCalls::Call(RelayTarget::All, "RPC_OnNewBall");
}
// Puts the ball into the bowler's hand at once, because the bowler may just have been moved.
void MatchController::GiveBallToBowler() {
    m_Ball->ClearTrajectory();
    m_Ball->AttachTo(m_BowlingTeamController->Bowler());
    m_Ball->OnTick(0);
}
void MatchController::SetUpScoreDisplay(const Data::TeamData& bowlingTeam, const Data::TeamData& battingTeam) {
    MPFullHUDPanel& score = ScoreDisplay();
    score.SetFlag(battingTeam.ID, bowlingTeam.ID);
    score.SetBattingTeamName(battingTeam.ShortName);
    score.SetScore(0, 0);
    score.SetCurrentRunRate(0, 0, InningsData::BallsPerOver);
    score.SetOvers(0, InningsData::BallsPerOver);
    score.ClearAllBallsContent();
    score.SetTextsAccordingToInnings(m_Inning == 2);
    if (m_Inning == 2) {
        score.SetTarget(m_Target + 1);
        score.SetTargetRunRate(static_cast<float>(m_Target + 1));
    } else
        RemoteCalls::Call(RelayTarget::All, "SetTeamData", battingTeam.ShortName, static_cast<int>(battingTeam.ID),
                          bowlingTeam.ShortName, static_cast<int>(bowlingTeam.ID));
}

void MatchController::RPC_OnNewBall() {
    NetworkObjects::Instance->CallAfterInterpolationDelay([this] { m_CameraSystem->OnNewBall(); });
    const bool isBatting = LocalPlayerProperties().IsBatting();
    DebugUtils::Log(std::string("IsBatting=") + (isBatting ? "True" : "False"));
    BallPhase = Phase::WaitingForBowler;
    m_BattingUserController->SetEnabled(isBatting);
    if (isBatting) m_BattingUserController->ResetControlPages();
    m_BowlingUserController->SetEnabled(false); // disabled first: enabling the controller starts the next input
    m_BowlingUserController->SetEnabled(!isBatting);
    if (!Service<Relay>().IsMaster()) return;
    NetworkObjects::Instance->CountNewBall();
    ShowBowlerAndBatsmenNames();
    Stop(m_BowlingTimeLimitCoroutine);
    m_BowlingTimeLimitCoroutine = Run(BowlOrEndMatchAfterTimeout());
}
// The master device measures the bowler's time, so that a user who has put the device away cannot hold up the match.
Routine MatchController::BowlOrEndMatchAfterTimeout() {
    co_await Seconds(SecondsToBowl - SecondsLeftAtWarning);
    RemoteCalls::Call(RelayTarget::All, "RPC_OnBowlingTakesLong", static_cast<int>(SecondsLeftAtWarning));
    co_await Seconds(SecondsLeftAtWarning);
    m_BowlingTimeLimitCoroutine = {};
    if (std::exchange(HasBowlerTimedOut, true)) {
        RemoteCalls::Call(RelayTarget::All, "RPC_OnBowlerIsAway");
        co_return;
    }
    RemoteCalls::Call(RelayTarget::All, "RPC_OnBowlingTakesLong", 0);
    isNoBall = false;
    DoBowling({{0.45f, 0.8f}, 0.25f, 0.6f, 0, 80, GameLogic::BowlingPrecisionRegion::Perfect});
}
void MatchController::ShowBowlerAndBatsmenNames() {
    MPFullHUDPanel& score = ScoreDisplay();
    const auto bowler = m_BowlingTeamController->Bowler();
    score.SetBowlerData(bowler->PlayerData.DisplayName,
                        m_LastBallSpeed ? m_LastBallSpeed : bowler->PlayerAttributes.BowlingSpeed);
    score.SetStrikerName(m_BattingTeamController->Striker->PlayerData.DisplayName);
    score.SetNonStrikerName(m_BattingTeamController->NonStriker->PlayerData.DisplayName);
}
} // namespace tAvmo::CricketGame::Match
