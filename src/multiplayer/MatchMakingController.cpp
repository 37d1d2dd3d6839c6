#include "multiplayer/MatchMakingController.h"

#include <sstream>

#include "data/BallEnums.h"
#include "data/CGameSettings_Features.h"
#include "data/CGameSettings_Innings.h"
#include "data/CGameSettings_Match.h"
#include "data/CGameSettings_Online.h"
#include "data/DataManager.h"
#include "economy/Owed.h"
#include "economy/ZRTCurrency.h"
#include "flow/CGameFSM.h"
#include "flow/CGameFSMEnums.h"
#include "flow/CSceneLoadingHandler.h"
#include "flow/GameProgram.h"
#include "foundation/CGenericDB.h"
#include "foundation/CUtilities_Text.h"
#include "foundation/DebugUtils.h"
#include "foundation/EUIPageId.h"
#include "foundation/GameModes.h"
#include "foundation/ModeEnums.h"
#include "foundation/VQ_UIManager.h"
#include "match/BookedBall.h"
#include "match/CGameModuleHandler.h"
#include "match/CInGameFSM.h"
#include "match/CInGameStateEnums.h"
#include "multiplayer/BallDataInputsForMultiplayer.h"
#include "multiplayer/MatchMaking.h"
#include "netmatch/CustomProperties.h"
#include "platform/application/Application.h"
#include "platform/core/Describe.h"
#include "platform/core/Scenes.h"
#include "platform/services/Backend.h"
#include "platform/services/Relay.h"
#include "platform/services/Service.h"
#include "platform/storage/Storage.h"
#include "scoring/CMatchScoreManager.h"
#include "services/AnalyticsController.h"
#include "services/PlayfabManager.h"
#include "tournaments/TournamentEnums.h"

using enum CGameState_StateEvents;
using Reason = AnalyticsParameters::EMultiplayerMatchDisconnectionReasons;
using CGameSettings::ServerUnreachableEndReason;
using EGameMode = CGameFSM_EGameMode;
constexpr int MaxOpponentReportMissingCount = 60;      // the report is sent every 5 seconds, so this is 5 minutes
constexpr double MaxWaitForOpponentToKnowLastBall = 5; // in seconds
constexpr auto BadConnectionEvent = EventManager::eGameEvents::EventLowPingRateDetected;

std::function<void(const BallDataInputsForMultiplayer&)> MatchMakingController::OnBallInputReceived;
Ref<MatchMakingController> MatchMakingController::Instance;

namespace {
constexpr const char* BadConnectionText = "Session timed out!\nUnstable connection detected.";
// A player property that a device sends when it leaves a match before the first ball can be bowled.
constexpr const char* MatchCancelledPlayerProperty = "CalledOff";
// A player property that the batsman's device sends when the bowler has taken too long.
constexpr const char* BowledTooLatePlayerProperty = "BowledTooLate";
// The key of the preference that lists the rooms whose results have not been reported, each with its result. "left" means that
// the user has left before the end.
constexpr const char* UnreportedResultsKey = "OnlineMatchUntold";
// The key of the preference that lists rooms whose entry fee is paid, but whose match has not begun.
std::string UnstartedRoomsWithPaidFeeKey() { return "OnlineFeeHeld_" + PlayfabManager::PlayfabId; }
// The key of the preference that lists rooms whose match has begun, but whose result is not known yet. The entry fee is refunded
// if the match does not count.
std::string StartedRoomsWithPaidFeeKey() { return "OnlineFeePlayed_" + PlayfabManager::PlayfabId; }
void RefundEntryFee(const std::string& room) { Owed::AddAndPay({.Once = "Refund " + room, .Item = "VPL_MP_REFUND"}); }
void PayPrize(const std::string& room) { Owed::AddAndPay({.Once = "Prize " + room, .Item = "VPL_MP_REWARD"}); }

// Reads a preference that lists rooms, one per line. There may be several: a user can start another match before the result of
// the last one is known.
std::vector<std::string> LoadRoomsFromPreference(const std::string& key) {
    std::vector<std::string> rooms;
    std::istringstream lines(Preferences::Get(key, ""));
    for (std::string room; std::getline(lines, room);) rooms.push_back(room);
    return rooms;
}
bool RemoveRoomFromPreference(const std::string& key, const std::string& room) { // returns whether the room was in the list
    std::string others;
    const auto rooms = LoadRoomsFromPreference(key);
    for (const std::string& each : rooms)
        if (each.substr(0, each.find(' ')) != room) others += (others.empty() ? "" : "\n") + each;
    others.empty() ? Preferences::Delete(key) : Preferences::Set(key, others);
    return LoadRoomsFromPreference(key).size() < rooms.size();
}
void AddRoomToPreference(const std::string& key, const std::string& room, const std::string& word = "") {
    RemoveRoomFromPreference(key, room);
    const std::string others = Preferences::Get(key, "");
    Preferences::Set(key, (others.empty() ? "" : others + "\n") + room + word);
}

bool CanBadConnectionEndMatch() {
    const auto game = CGameFSM::S_FSM;
    const auto pages = VQ_UIManager::Instance();
    if (!game || !pages || !game->CurrentState || !game->IsMultiplayerOnlineGame()) return false;
    if (game->IsCurrentState(MULTI_PLAYER_TEAM_SELECTION_STATE) || game->IsCurrentState(MULTIPLAYER_MATCH_MAKING_STATE))
        return false;
    const auto dialog = pages->GetPagebyID(VQ_UIPage_EUIPageId::GENERIC_DB);
    return !dialog || !dialog->Object().IsActive();
}
// True while the stadium is being loaded, even if the game still has its previous state.
bool IsLoadingGround() { return CSceneLoadingHandler::Instance()->m_newScene == CGameSettings_EGameScenes::GameSceneUI; }
bool HasFirstBallBeenBowled() {
    const auto score = CMatchScoreManager::GetMatchScoreManagerInstance();
    return CGameSettings::ECurrentInning != CGameSettings::EMatchInnings::FirstInning ||
           (score && (score->GetTotalBalls() > 0 || score->GetTotalScore() > 0));
}
} // namespace

void MatchMakingController::Awake() {
    Instance = this;
    auto& rooms = Service<Relay>();
    const Ref<Behaviour> self(this);
    rooms.PropertiesChanged.Add(self, [this](const std::string& player, const RelayProperties& changes) {
        if (player.empty()) OnRoomPropertiesUpdate(changes);
        if (player != Service<Relay>().MyPlayerId() && changes.contains(MatchCancelledPlayerProperty)) IsMatchCancelled = true;
        // This device checks the time, too. Otherwise an opponent could win by claiming that the bowler was late.
        if (player != Service<Relay>().MyPlayerId() && changes.contains(BowledTooLatePlayerProperty) &&
            !CGameSettings::IsPlayerBatting && Timeouts.IsBowlerLate())
            EndMatchForLateBowler();
    });
    rooms.PlayerLeft.Add(self, [this](const std::string&) { OnPlayerLeftRoom(); });
    // The device of the user who bats must stay the master, because it decides what happens to the ball.
    rooms.MayHandOverMaster = [] {
        const auto game = CGameFSM::S_FSM;
        return !game || !game->IsMultiplayerOnlineGame() || !CGameSettings::IsPlayerBatting;
    };
    // When the game is closed, leaves the room, so that the opponent is informed at once.
    Application::Quitting.Add(self, [] { Service<Relay>().Leave(); });
    rooms.Disconnected.Add(self, [this](const std::string& cause) { OnDisconnected(cause); });
}

// --- The search for an opponent

void MatchMakingController::StartMatchMaking(EGameMode gameMode) {
    MatchRequest request;
    request.AutoStart = true;
    request.Type = EMatchRequestType::JoinOrCreateRandom;
    request.ExpectedPlayers = request.MinStartPlayers = 2;
    request.UserName = CGameSettings::GetPlayerProfileName();
    request.TeamId = std::to_string(CGameSettings::m_PlayerTeamIDForMultiplayer);
    request.Service = static_cast<int>(gameMode);
    request.MustOpponentHaveOtherTeam = gameMode == EGameMode::VPLMultiplayer;
    const auto service = MatchMaking::Instance;
    service->Run(std::move(request))->Started.Add(Ref<Behaviour>(this), [this](Match& match) { OnStartGame(match); });
    StartWatchingConnection();
    DebugUtils::Warning("Matchmaking started");
}
void MatchMakingController::OnStartGame(Match& match) {
    const auto& sides = DataManager::Instance()->teamsData;
    const int other = stringExtensions::ToInt(match.OpponentTeamId());
    if (!sides.empty() && std::ranges::none_of(sides, [other](const auto& side) { return side->ID == other; })) {
        DebugUtils::Error("The other device plays with a side that does not exist");
        MatchMaking::Instance->Leave();
        return StartMatchMaking(CGameFSM::S_FSM->CurrentGameMode); // looks for another opponent
    }
    match.SetVisibility(false); // nobody else may join this room
    DebugUtils::Warning("Matchamking sucess localTeamId - " + match.LocalTeamId() + " vs opponentTeamId - " +
                        match.OpponentTeamId());
    RoomWithUnreportedResult = Service<Relay>().CurrentRoom();
    HasPlayBegun = IsRoomConnectionLost = IsMatchEndPending = HasLeftRoomByMinimising = IsMatchCancelled = HasPaidEntryFee =
        false;
    UnreachableServerOrOpponent.clear();
    HasUndecidedMatch = true;
    OnStartGameEvent();
}

// --- Balls that the master device has entered into the score

void MatchMakingController::OnRoomPropertiesUpdate(const RelayProperties& changes) {
    for (const auto& [key, value] : changes) {
        DebugUtils::Warning("Room property updated " + key);
        if (key != RoomProperties::Keys::BallDataInput) continue;
        if (Service<Relay>().IsMaster()) return;
        const auto* values = std::get_if<RelayValues>(&value.Value);
        BallDataInputsForMultiplayer block;
        if (!values)
            DebugUtils::Error("BallDataInputsForMultiplayer is null!!!");
        else if (!block.SetParameters(*values))
            DebugUtils::Error("The other device booked a ball that cannot be");
        else if (OnBallInputReceived)
            OnBallInputReceived(block);
    }
}

// The fee is paid when an opponent has been found. If the match ends before the first ball can be bowled, for any reason, it is
// refunded once, even if the game was killed meanwhile. The match does not wait for the payment. So the user owes the fee, and
// the room is listed, before the server is asked: whatever happens to its answer, the fee and its refund are each booked once.
void MatchMakingController::PayEntryFee(int coins) {
    if (coins <= 0 || !CGameSettings::m_UseEconomy) return;
    const std::string room = RoomWithUnreportedResult, fee = "Fee " + room;
    HasPaidEntryFee = true;
    AddRoomToPreference(UnstartedRoomsWithPaidFeeKey(), room);
    Owed::AddAndPay({.Once = fee, .Currency = ZRTCurrency::GC, .Amount = -coins})
        .Then([self = Ref(this), room, fee](const Task<bool>& paid) {
            if (paid.Result() || Owed::Has(fee)) return;
            // the balance was too small, so there is nothing to refund
            RemoveRoomFromPreference(UnstartedRoomsWithPaidFeeKey(), room);
            RemoveRoomFromPreference(StartedRoomsWithPaidFeeKey(), room);
            if (self && self->RoomWithUnreportedResult == room) self->HasPaidEntryFee = false;
        });
}
void MatchMakingController::RefundFeesOfUnplayedMatches() {
    if (PlayfabManager::PlayfabId.empty()) return;
    for (const std::string& room : LoadRoomsFromPreference(UnstartedRoomsWithPaidFeeKey())) {
        RefundEntryFee(room);
        RemoveRoomFromPreference(UnstartedRoomsWithPaidFeeKey(), room);
    }
}

// Both devices report the result, and the server counts a result on which they agree. A user who closes the game during a match
// has lost. To make sure that this is reported, "left" is stored as the result when play begins, and replaced at the end.
void MatchMakingController::ReportResultWhenDecided() {
    using enum CMatchScoreManager::EMatchStatus;
    const auto game = CGameFSM::S_FSM;
    if (!game || !game->CurrentState) return;
    // the result of the previous match may still have to be reported
    if (!HasPlayBegun && Time::RealNow() > NextResultReportTime) SendResultReports();
    // A match against the AI has no room, so this text is stored instead. `ShowResultInMenu` then sees that the last online match
    // is not the latest match, and calls it "earlier".
    if (game->IsMultiplayerOfflineGame() && IsMatchUnderWay()) LastRoomWherePlayBegan = "the computer's";
    if (RoomWithUnreportedResult.empty()) return;
    const auto score = CMatchScoreManager::GetMatchScoreManagerInstance();
    if (!game->IsMultiplayerOnlineGame() || !score) return;
    // If the opponent left while this device was loading the stadium, the match is over as soon as it is loaded. The match counts
    // as begun all the same, so that its result is reported.
    const bool isOver = CGameSettings::IsMatchCompleted && game->IsCurrentState(GAMEPLAY_STATE);
    if (!HasPlayBegun && (IsMatchUnderWay() || isOver)) {
        HasPlayBegun = true;
        LastRoomWherePlayBegan = RoomWithUnreportedResult;
        RemoveRoomFromPreference(UnstartedRoomsWithPaidFeeKey(), RoomWithUnreportedResult);
        if (HasPaidEntryFee) AddRoomToPreference(StartedRoomsWithPaidFeeKey(), RoomWithUnreportedResult);
        AddRoomToPreference(UnreportedResultsKey, RoomWithUnreportedResult, " left");
        Preferences::Flush(); // stores this on the disk, because the user may close the game at any moment from now on
    }
    const auto result = score->MatchResult;
    const bool hasLeft = HasLeftRoomByMinimising && CGameSettings::isResultDeclaredForceFully;
    if (!HasPlayBegun || !CGameSettings::IsMatchCompleted || (result != WIN && result != LOSE && result != DRAW)) return;
    AddRoomToPreference(UnreportedResultsKey, std::exchange(RoomWithUnreportedResult, ""),
                        result == WIN                         ? " won"
                        : result == DRAW                      ? " tied"
                        : hasLeft                             ? " left"
                        : UnreachableServerOrOpponent.empty() ? " lost"
                                                              : " cut");
    HasPlayBegun = HasUndecidedMatch = false;
    SendResultReports();
}
void MatchMakingController::SendResultReports() {
    NextResultReportTime = Time::RealNow() + 5;
    for (const std::string& untold : LoadRoomsFromPreference(UnreportedResultsKey)) {
        const std::string room = untold.substr(0, untold.find(' ')),
                          word = untold.substr(std::min(room.size() + 1, untold.size()));
        if (!RoomsWithResultBeingSent.insert(room).second) continue;
        Service<Backend>().ReportMatch(room, word).Then([self = Ref(this), untold, room, word](const Reply<std::string>& reply) {
            if (!self) return;
            self->RoomsWithResultBeingSent.erase(room);
            const auto& [other, error, message] = reply.Result();
            if ((!error.empty() && error != "InvalidParams") ||
                !std::ranges::count(LoadRoomsFromPreference(UnreportedResultsKey), untold))
                return; // no answer, or the stored result has changed meanwhile: report it again later
            if ((word == "cut" || word == "left") && error.empty() && other.empty() &&
                ++self->OpponentReportMissingCounts[room] < MaxOpponentReportMissingCount)
                return; // the opponent may still come back and report the result
            self->OpponentReportMissingCounts.erase(room);
            RemoveRoomFromPreference(UnreportedResultsKey, room);
            self->SettleBrokenOffMatch(room, word, other);
        });
    }
}
// A user who was cut off or has left has usually lost, because the opponent has stayed and won. But if it happened at the last
// ball, perhaps only the opponent knows the result. If both were cut off, the server was the cause, and the match does not count.
// The same applies if one was cut off and the other has closed the game.
void MatchMakingController::SettleBrokenOffMatch(const std::string& room, const std::string& ownOutcome,
                                                 const std::string& opponentOutcome) {
    const bool isFeePaid = RemoveRoomFromPreference(StartedRoomsWithPaidFeeKey(), room);
    if (ownOutcome != "cut" && ownOutcome != "left") return; // the match came to its end on this device
    const bool isVoid = opponentOutcome == "cut" || (ownOutcome == "cut" && opponentOutcome != "won");
    const std::string outcome = opponentOutcome == "lost"   ? "won"
                                : opponentOutcome == "tied" ? "tied"
                                : isVoid                    ? "void"
                                                            : ownOutcome; // the match is lost
    if (isFeePaid && (outcome == "tied" || outcome == "void")) RefundEntryFee(room);
    if (isFeePaid && outcome == "won") PayPrize(room);
    // Who has only minimised the game has already read that he has lost.
    if (outcome != "left" || room != LastRoomWherePlayBegan) Run(ShowResultInMenu(room, outcome, isFeePaid));
}
Routine MatchMakingController::ShowResultInMenu(std::string room, std::string outcome, bool isFeePaid) {
    co_await Until([] {
        const auto dialog = CGenericDB::Get();
        return CGameFSM::S_FSM->IsCurrentState(MAINMENU_STATE) && (!dialog || !dialog->Object().IsActive());
    });
    // If the user has played another match meanwhile, the message says which one it means.
    const std::string match =
        LastRoomWherePlayBegan.empty() || LastRoomWherePlayBegan == room ? "online match" : "earlier online match";
    const std::string refund = isFeePaid ? " Your entry fee is back." : "";
    if (outcome == "tied")
        CGenericDB::ShowMessage("NOBODY HAS LOST", "Your " + match + " was a tie." + refund);
    else if (outcome == "void")
        CGenericDB::ShowMessage("NOBODY HAS LOST", "Both of you were cut off: your " + match + " does not count." + refund);
    else if (outcome == "won")
        CGenericDB::ShowMessage("MATCH WON", "You were gone before the end, but your opponent has lost the " + match + "." +
                                                 (isFeePaid ? " The prize is yours." : ""));
    else if (outcome == "cut")
        CGenericDB::ShowMessage("MATCH LOST", "Your connection was gone. Your opponent has won the " + match + ".");
    else
        CGenericDB::ShowMessage("MATCH LOST", "You left your " + match + " before its end.");
}

// --- The connection

bool MatchMakingController::IsConnectionTooSlow() {
    return Service<Relay>().RoundTrip() > CGameFSM::S_FSM->m_MaxAcceptablePingRate();
}
void MatchMakingController::Update() {
    if (const auto game = CGameFSM::S_FSM; game && game->CurrentState && game->IsMultiplayerGame())
        Timeouts.Update(std::min(Time::RealDelta(), 1.0f));
    // Comes before `ReportResultWhenDecided`, because that function could otherwise count a match as begun although the
    // opponent has just left.
    if (HasUndecidedMatch && IsMatchEndPending) OnPlayerLeftRoom();
    ReportResultWhenDecided();
    const bool isInMenu = CGameFSM::S_FSM && CGameFSM::S_FSM->IsCurrentState(MAINMENU_STATE);
    if (isInMenu && Service<Relay>().State() != RelayState::InRoom) HasUndecidedMatch = false;
    // The user has returned to the menu, perhaps from the toss: the opponent must not wait any longer.
    if (isInMenu && HasUndecidedMatch) {
        NotifyOpponentOfCancellation();
        MatchMaking::Instance->Leave();
    }
    if (isInMenu && !HasUndecidedMatch) {
        RoomWithUnreportedResult.clear();
        RefundFeesOfUnplayedMatches();
    }
    if (!HasUndecidedMatch) return;
    if (Service<Relay>().Players().size() == 2 && Timeouts.IsOpponentIdle()) return DropIdleOpponent();
    if (ShouldEndMatchOnBadConnection && CanBadConnectionEndMatch() && (IsRoomConnectionLost || IsConnectionTooSlow()))
        EventManager::Instance().TriggerEvent(BadConnectionEvent, {});
}
void MatchMakingController::StartWatchingConnection() {
    auto& events = EventManager::Instance();
    events.DeRegisterEvent(BadConnectionEvent, this, &MatchMakingController::ProcessLowPingDetection);
    events.RegisterEvent(BadConnectionEvent, this, &MatchMakingController::ProcessLowPingDetection);
    ShouldEndMatchOnBadConnection = true;
}
void MatchMakingController::OnDisconnected(const std::string& cause) {
    DebugUtils::Error("Match Disconnected for reason : " + cause);
    IsRoomConnectionLost = true; // remembered, because an open dialog may delay the end of the match
    UnreachableServerOrOpponent = cause == "ServerTimeout" ? "The server" : cause == "PeerTimeout" ? "Your opponent" : "";
    if (cause != "ServerTimeout" && !IsMatchUnderWay())
        // The devices have lost each other before play began, so nobody wins the match.
        IsMatchCancelled = true;
}
void MatchMakingController::ProcessLowPingDetection(const GameEventArguments&) {
    EventManager::Instance().DeRegisterEvent(BadConnectionEvent, this, &MatchMakingController::ProcessLowPingDetection);
    ShouldEndMatchOnBadConnection = false;
    Invoke(&MatchMakingController::ProcessLowPingDetectionInvoke, 2);
}
void MatchMakingController::ProcessLowPingDetectionInvoke() {
    if (!HasUndecidedMatch || CGameSettings::isResultDeclaredForceFully) return;
    if (!IsMatchUnderWay()) {
        // The match cannot end while the stadium is being loaded or the game changes its state: try again later.
        if (!EndMatchBeforePlay(BadConnectionText)) StartWatchingConnection();
        return;
    }
    if (IsRoomConnectionLost && IsMatchCancelled && !HasFirstBallBeenBowled()) {
        Run(CancelUnplayedMatch());
        return;
    }
    // If this device is no longer in the room, the other one cannot send it who has won. So this device decides.
    const bool isCutOff = Service<Relay>().State() != RelayState::InRoom;
    CGameModuleHandler::Instance()->ForceDeclareWinnerOnMultiplayerDisconnection(Reason::win_opponent_quit_app, false, isCutOff);
    if (!UnreachableServerOrOpponent.empty()) {
        CGameSettings::matchEndReasonForMultiplayer = ServerUnreachableEndReason;
        CMatchScoreManager::GetMatchScoreManagerInstance()->MatchResultDescription =
            UnreachableServerOrOpponent + " cannot be reached";
    }
    Run(TellLoserAboutBadConnection());
}
Routine MatchMakingController::TellLoserAboutBadConnection() {
    // the match may still come to its usual end before the other device has confirmed the result
    co_await Until([this] { return CGameSettings::isResultDeclaredForceFully || !HasUndecidedMatch; });
    const auto score = CMatchScoreManager::GetMatchScoreManagerInstance();
    if (CGameSettings::isResultDeclaredForceFully && score && score->MatchResult == CMatchScoreManager::EMatchStatus::LOSE)
        CGenericDB::ShowMessage("SESSION ENDED", UnreachableServerOrOpponent.empty()
                                                     ? BadConnectionText
                                                     : UnreachableServerOrOpponent +
                                                           " cannot be reached. If both of you were cut off, nobody has lost.");
}
const char* MatchMakingController::WhyRoomIsLost() const {
    return HasLeftRoomByMinimising ? UserLeftText
           : IsRoomConnectionLost  ? BadConnectionText
                                   : "Session timed out!\nYour opponent is gone.";
}
void MatchMakingController::OnPlayerLeftRoom() {
    const auto game = CGameFSM::S_FSM;
    if (!game || !game->IsMultiplayerOnlineGame()) return;
    // The match cannot end while the stadium is being loaded or the game changes its state. `Update` then tries again.
    IsMatchEndPending = !IsMatchUnderWay() && !EndMatchBeforePlay(WhyRoomIsLost());
    if (!IsMatchUnderWay()) return;
    if (IsMatchCancelled && !HasFirstBallBeenBowled()) {
        Run(CancelUnplayedMatch());
        return;
    }
    if (HasLeftRoomByMinimising) return LoseByMinimising();
    CGameModuleHandler::Instance()->ForceDeclareWinnerOnMultiplayerDisconnection(Reason::win_opponent_quit_app, true, false);
}
void MatchMakingController::LoseByMinimising() {
    HasLeftRoomByMinimising = true;
    CGameModuleHandler::Instance()->ForceDeclareWinnerOnMultiplayerDisconnection(Reason::win_opponent_quit_app, false, true);
    CGenericDB::ShowMessage("SESSION ENDED", UserLeftText);
}
void MatchMakingController::EndMatchWhenPossible() {
    if (HasUndecidedMatch) IsMatchEndPending = HasLeftRoomByMinimising = IsMatchCancelled = true;
}
void MatchMakingController::DropIdleOpponent() {
    if (CGameSettings::IsPlayerBatting && Timeouts.IsBowlerLate()) {
        // The bowler's device is still connected, and its user must be told that the match is lost.
        NotifyOpponent(BowledTooLatePlayerProperty);
        EndMatchForLateBowler();
    }
    Service<Relay>().GiveUpOnPeer();
}
void MatchMakingController::EndMatchForLateBowler() {
    if (IsMatchUnderWay())
        CGameModuleHandler::Instance()->ForceDeclareWinnerOnMultiplayerDisconnection(
            Reason::win_bowler_afk, CGameSettings::IsPlayerBatting, !CGameSettings::IsPlayerBatting);
}
void MatchMakingController::NotifyOpponent(const char* word) {
    // The property is deleted at once, because a player keeps his properties in the next room.
    for (const RelayValue& value : {RelayValue{true}, RelayValue{}})
        Service<Relay>().SetProperties({{word, value}}, Service<Relay>().MyPlayerId());
}
void MatchMakingController::NotifyOpponentOfCancellation() {
    if (!IsMatchUnderWay() && Service<Relay>().State() == RelayState::InRoom) NotifyOpponent(MatchCancelledPlayerProperty);
}
// The opponent has left before the first ball, while this device was loading the stadium or already waiting there. The match does
// not count.
Routine MatchMakingController::CancelUnplayedMatch() {
    if (HasPaidEntryFee) AddRoomToPreference(UnstartedRoomsWithPaidFeeKey(), RoomWithUnreportedResult);
    RemoveRoomFromPreference(StartedRoomsWithPaidFeeKey(), RoomWithUnreportedResult);
    RemoveRoomFromPreference(UnreportedResultsKey, RoomWithUnreportedResult);
    RoomWithUnreportedResult.clear();
    HasUndecidedMatch = HasPlayBegun = IsMatchEndPending = false;
    LogIncompleteMatch(Reason::opponent_quit_on_player_selection);
    MatchMaking::Instance->Leave();
    // The menu's scene may still be unloading. A request to load it would be ignored until then.
    co_await Until([] { return !Scenes::IsLoaded("MenuUIScene"); });
    const auto game = CGameFSM::S_FSM;
    game->SetupMatchExit();
    game->DestroyMultiplayerRoom();
    co_await Until([game] { return game->IsCurrentState(MAINMENU_STATE); });
    CGenericDB::ShowMessage("SESSION ENDED", WhyRoomIsLost());
}

bool MatchMakingController::IsResultDecided() {
    const auto score = CMatchScoreManager::GetMatchScoreManagerInstance();
    // A changed game may enter the last ball into the score, but never end it. Then nobody would come to this result.
    const bool isStuck = Instance->HasUndecidedMatch && Instance->Timeouts.IsOpponentIdle();
    return score && IsMatchOver(*score) && !isStuck;
}
Routine MatchMakingController::WaitUntilOpponentKnowsLastBall() {
    const double latest = Time::RealNow() + MaxWaitForOpponentToKnowLastBall;
    co_await Until([latest] {
        return !CGameFSM::S_FSM->IsMultiplayerMasterGame() || Service<Relay>().HasPeerReceivedEverything() ||
               Time::RealNow() > latest;
    });
}
bool MatchMakingController::IsMatchUnderWay() {
    const auto& game = *CGameFSM::S_FSM;
    if (IsLoadingGround()) return false;
    if (game.IsCurrentState(SECOND_INNING_ENTRY_STATE)) return true;
    if (!GameProgram::Instance()->IsInMatchOrNets() || CGameSettings::IsMatchCompleted || IsResultDecided()) return false;
    const auto match = CInGameFSM::InGameFSM();
    return CGameSettings::IsMultiplayerMatchNotCompleted ||
           (match && match->GetCurrentState() && !match->IsCurrentState(CInGameState_StateEvents::ScoreState));
}
bool MatchMakingController::EndMatchBeforePlay(const char* explanation) {
    const auto& game = *CGameFSM::S_FSM;
    const bool isSelecting = game.IsCurrentState(FIRST_INNING_ENTRY_STATE);
    // While the stadium is being loaded, the match cannot end: the stadium would open on top of the menu.
    if (IsLoadingGround() ||
        (!isSelecting && !game.IsCurrentState(TOSS_STATE) && !game.IsCurrentState(MULTIPAYER_MATCH_START_STATE)))
        return false;
    LogIncompleteMatch(isSelecting ? Reason::opponent_quit_on_player_selection : Reason::opponent_quit_before_or_during_toss);
    Run(EndMultiplayerSession("SESSION ENDED", explanation));
    return true;
}
void MatchMakingController::AddMatchToReport(AnalyticsEventParameters& values) {
    values.Add(AnalyticsParameters::Param_Match_Id, CGameSettings::Multiplayer_Match_Id);
    values.Add(AnalyticsParameters::Param_Multiplayer_Opponent_Type, CGameSettings::isMultiplayerMatchWithBot ? "bot" : "human");
}
void MatchMakingController::LogIncompleteMatch(Reason reason) {
    const EGameMode mode = CGameFSM::S_FSM->CurrentGameMode;
    AnalyticsController::LogEvents(
        mode == EGameMode::Multiplayer      ? "c_multiplayer_match_incomplete"
        : mode == EGameMode::VPLMultiplayer ? "c_multiplayer_vpl_match_incompleted"
                                            : "",
        {{AnalyticsParameters::Param_Match_Id, CGameSettings::Multiplayer_Match_Id},
         {AnalyticsParameters::Param_Multiplayer_InComplete_Match_EndReason, CUtilities::ToLower(NameOf(reason))}});
}
Routine MatchMakingController::EndMultiplayerSession(std::string displayEndReason, std::string reasonExplaination) {
    const auto service = MatchMaking::Instance;
    NotifyOpponentOfCancellation();
    service->Leave();
    co_await Until(
        [service] { return !service || (!service->CurrentMatch() && Service<Relay>().State() != RelayState::InRoom); });
    const auto game = CGameFSM::S_FSM;
    game->Run(game->EndMultiplayerSession(std::move(displayEndReason), std::move(reasonExplaination)));
}
DESCRIBE(MatchMakingController)
