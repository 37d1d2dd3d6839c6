#include "netmatch/Lobby.h"

#include "foundation/DebugUtils.h"
#include "foundation/ListView.h"
#include "multiplayer/MatchMaking.h"
#include "netmatch/CustomProperties.h"
#include "netmatch/MPFullHUDPanel.h"
#include "netmatch/PlainPanels.h"
#include "netmatch/ProjectInstaller.h"
#include "netmatch/RemoteCalls.h"
#include "netmatch/Signals.h"
#include "platform/application/Application.h"
#include "platform/assets/Assets.h"
#include "platform/core/Describe.h"
#include "platform/core/Scenes.h"
#include "platform/interface/Interface.h"
#include "platform/services/Service.h"
#include "services/PlatformServices.h"

namespace tAvmo::CricketGame {
DESCRIBE(MultiplayerBootstrap)
DESCRIBE(MatchmakingController, m_MatchMakingStatus, m_LobbyView, m_Searching, m_SearchButton, m_RoomController)
DESCRIBE_ACTIONS(MatchmakingController, Search, OnClick_Leave)
DESCRIBE(LobbyController, m_LobbyView, m_Matchmaking, m_OpenButton, m_JoinButton, m_OpenText, m_Notice)
DESCRIBE_ACTIONS(LobbyController, OnClick_Open, OnClick_Close)
DESCRIBE(RoomPlayerView, m_TeamShortName, m_TeamPlayersList, m_Ready, m_Flag)
DESCRIBE(RoomController, m_RoomView, m_StartButton, m_WaitsForMaster, m_LocalPlayerView, m_RemotePlayerView, m_TeamPrev,
         m_TeamNext, m_Start, m_Ready)
DESCRIBE_ACTIONS(RoomController, OnTeamPrev, OnTeamNext, OnReadyToggled, OnStartClicked, OnCancel)

namespace {
Relay& RelayService() { return ::Service<Relay>(); }
constexpr double MaxOfflineSecondsInSearch = 10; // seconds without a connection after which the search is given up
constexpr double RoomListInterval = 2;
MatchRequest MakeMatchRequest(EMatchRequestType type) {
    MatchRequest request;
    request.Type = type;
    request.Service = MatchmakingController::MatchmakingModeNumber;
    request.ExpectedPlayers = request.MinStartPlayers = 2;
    request.AutoStart = true;
    return request;
}
uint32_t OpponentTeamId() { // 0: the opponent has not chosen a team yet
    const std::string other = RemoteCalls::OpponentId();
    return other.empty() ? 0 : PlayerProperties::GetOrCreate(other).TeamId();
}
} // namespace

// --- The connection

void MultiplayerBootstrap::Start() {
    if (RelayService().State() != RelayState::Idle) return DebugUtils::Log("Connected already");
    if (const auto accounts = Tavmo::Framework::PlatformServices::PlatformServiceBinder::GetAuthService()) accounts->Login();
    RelayService().Connect(PhotonAppSettings::AppVersion(Application::Version()));
}
void MultiplayerBootstrap::Update() {
    if (HasEnteredLobby || RelayService().State() != RelayState::Ready) return;
    HasEnteredLobby = true;
    PlayerProperties::GetOrCreate(RelayService().MyPlayerId()).ShareUserName(DefaultNickname);
    ProjectInstaller::Get().Signals->Fire(MatchmakingStartSignal{});
}

// --- The search

void MatchmakingController::Start() {
    auto& signals = *ProjectInstaller::Get().Signals;
    const auto when = [&]<class S>(const S&, void (MatchmakingController::*call)()) {
        signals.Subscribe<S>([self = Ref(this), call](const S&) {
            if (self) ((*self).*call)();
        });
    };
    when(MatchmakingStartSignal{}, &MatchmakingController::Search);
    when(RoomCancelledSignal{}, &MatchmakingController::OnRoomCancelled);
    signals.Subscribe<MatchmakingDoneSignal>([self = Ref(this)](const auto&) {
        if (!self) return;
        self->m_LobbyView->SetActive(false);
        self->m_RoomController->SetEnabled(false);
    });
    m_RoomController->SetEnabled(false);
    ShowLobby("Connecting ...", true);
    LastConnectedTime = Time::RealNow();
}
void MatchmakingController::Update() {
    const RelayState state = RelayService().State();
    if (!m_Searching->IsActiveInScene() || state == RelayState::Ready || state == RelayState::InRoom)
        LastConnectedTime = Time::RealNow();
    else if (Time::RealNow() > LastConnectedTime + MaxOfflineSecondsInSearch)
        ReturnToLobby("The server cannot be reached.");
}
void MatchmakingController::ShowLobby(std::string status, bool isSearching) {
    m_LobbyView->SetActive(true);
    m_MatchMakingStatus->Text = std::move(status);
    m_Searching->SetActive(isSearching);
    m_SearchButton->SetActive(!isSearching);
}

void MatchmakingController::Search() {
    StartMatchRequest(MakeMatchRequest(EMatchRequestType::JoinOrCreateRandom), "Looking for an opponent ...");
}
void MatchmakingController::Create() {
    StartMatchRequest(MakeMatchRequest(EMatchRequestType::CreateRandom), "Opening a match ...");
}
void MatchmakingController::Join(const std::string& match) {
    MatchRequest request = MakeMatchRequest(EMatchRequestType::Join);
    request.Room = match;
    StartMatchRequest(request, "Joining " + match + " ...");
}
void MatchmakingController::StartMatchRequest(const MatchRequest& request, std::string status) {
    const auto service = MatchMaking::Instance;
    service->Leave();
    m_RoomController->SetEnabled(false);
    m_RoomController->ResetReadyMarks();
    const auto match = service->Run(request);
    match->Started.Add(Ref<Behaviour>(this), [this](Match& found) {
        found.SetVisibility(false);
        m_LobbyView->SetActive(false);
        m_RoomController->SetEnabled(true);
    });
    if (request.Type == EMatchRequestType::CreateRandom)
        match->WaitingForPlayers.Add(Ref<Behaviour>(this), [this, opening = status](Match&) {
            // Shows the room's name only once, because the room gets an internal name when an opponent joins.
            if (m_MatchMakingStatus->Text == opening)
                m_MatchMakingStatus->Text = RelayService().CurrentRoom() + " waits for an opponent ...";
        });
    match->Disconnected.Add(Ref<Behaviour>(this), [this](Match&, const std::string& cause) {
        if (m_RoomController->IsEnabled() || m_LobbyView->IsActive()) ReturnToLobby("Disconnected - " + cause);
    });
    ShowLobby(std::move(status), true);
}
void MatchmakingController::ReturnToLobby(std::string statusText) {
    MatchMaking::Instance->Leave();
    m_RoomController->SetEnabled(false);
    ShowLobby(std::move(statusText), false);
}
// This device does not search again at once: the opponent does, and the server would pair the same two devices again.
void MatchmakingController::OnRoomCancelled() { ReturnToLobby("You have left the match."); }
void MatchmakingController::OnClick_Leave() {
    MatchMaking::Instance->Leave();
    Scenes::Load(0);
}

// --- The list of open matches

void LobbyController::Start() {
    m_LobbyView->MatchCreationRequested.Add(Ref<Behaviour>(this), [this] {
        m_LobbyView->Object().SetActive(false);
        m_Matchmaking->Create();
    });
    m_LobbyView->JoinRequested.Add(Ref<Behaviour>(this), [this](const std::string& match) {
        m_LobbyView->Object().SetActive(false);
        m_Matchmaking->Join(match);
    });
    RelayService().RoomGone.Add(Ref<Behaviour>(this), [this] { Open("This match is gone, or somebody was quicker."); });
}
void LobbyController::Open(std::string notice) {
    m_Matchmaking->ReturnToLobby("Whom do you want to play?");
    JoinFailureText = std::move(notice);
    NextListRequestTime = 0;
    m_LobbyView->m_MatchList->ClearSelection();
    m_LobbyView->Object().SetActive(true);
}
void LobbyController::OnClick_Close() { m_LobbyView->Object().SetActive(false); }
void LobbyController::Update() {
    const bool isConnected = RelayService().State() == RelayState::Ready || RelayService().State() == RelayState::InRoom;
    m_OpenButton->SetActive(isConnected);
    m_JoinButton->IsUsable = isConnected && m_LobbyView->m_MatchList->CurrentSelection() >= 0;
    m_Notice->Text = !isConnected                                 ? "The server cannot be reached."
                     : !JoinFailureText.empty()                   ? JoinFailureText
                     : HasReceivedRoomList && m_RoomNames.empty() ? "Nobody is waiting. Open a match, and others see it here."
                                                                  : "";
    const bool isSeen = m_LobbyView->Object().IsActive() || m_OpenButton->IsActiveInScene();
    if (!isSeen || !isConnected || Time::RealNow() < NextListRequestTime) return;
    NextListRequestTime = Time::RealNow() + RoomListInterval;
    MatchMaking::RequestOpenRooms(MakeMatchRequest(EMatchRequestType::Join), [self = Ref(this)](std::vector<std::string> names) {
        if (self) self->ShowOpenRooms(std::move(names));
    });
}
void LobbyController::ShowOpenRooms(std::vector<std::string> names) {
    HasReceivedRoomList = true;
    if (names == m_RoomNames) return;
    m_RoomNames = std::move(names);
    m_LobbyView->SetMatchList(m_RoomNames);
    // The number of open matches stands on the button, so that a user who waits in one match notices that somebody waits in
    // another.
    m_OpenText->Text = m_RoomNames.empty() ? "OPEN MATCHES" : "OPEN MATCHES (" + std::to_string(m_RoomNames.size()) + ")";
}

// --- The room

void RoomPlayerView::SetTeam(uint32_t team) {
    const auto& teams = *ProjectInstaller::Get().Teams;
    m_TeamShortName->Text = teams.GetTeam(team).ShortName;
    m_Flag->Shown = FlagOf(team);
    m_TeamPlayersList->Text.clear();
    for (const auto& [player, skills] : teams.GetBattingLineup(team)) m_TeamPlayersList->Text += player.NameAndRole() + "\n";
}
void RoomPlayerView::ShowReadyState(bool isReady) {
    m_Ready->Text = isReady ? "READY" : "CHOOSING";
    m_Ready->Tint = ThemeColour(isReady ? "good" : "dim");
}

void RoomController::Awake() {
    RemoteCalls::BindMethod(this, RemoteCalls::AllowedCaller::Anybody, "RPC_SetOpponentReady",
                            &RoomController::RPC_SetOpponentReady);
    RelayService().PropertiesChanged.Add(Ref<Behaviour>(this), [this](const std::string& player, const RelayProperties& changes) {
        if (IsEnabled() && player != RelayService().MyPlayerId() && changes.contains(PlayerProperties::Keys::TeamId))
            ShowOpponentTeam();
    });
    RelayService().PlayerLeft.Add(Ref<Behaviour>(this), [this](const std::string&) {
        if (IsEnabled()) ProjectInstaller::Get().Signals->Fire(MatchmakingStartSignal{});
    });
}
void RoomController::ResetReadyMarks() {
    m_LocalIsReady = m_RemoteIsReady = false;
    m_Ready->SetSilently(false);
}
void RoomController::OnEnable() {
    m_RoomView->SetActive(true);
    SelectTeam(m_CurrentTeamSelectionIndex);
    ShowOpponentTeam();
}
void RoomController::OnDisable() {
    if (m_RoomView) m_RoomView->SetActive(false);
}

void RoomController::SelectTeam(int index) {
    const auto& teams = *ProjectInstaller::Get().Teams;
    if (index >= teams.NumTeams()) throw std::out_of_range("Cannot select next team. Already on the last team!");
    if (index < 0) throw std::out_of_range("Cannot select previous team. Already on the first team!");
    m_CurrentTeamSelectionIndex = index;
    const uint32_t team = teams.GetTeamByIndex(index).ID;
    m_LocalPlayerView->SetTeam(team);
    PlayerProperties::GetOrCreate(RelayService().MyPlayerId()).ShareTeamId(team);
    Refresh();
}
int RoomController::FindFreeTeamIndex(int step) const {
    const auto& teams = *ProjectInstaller::Get().Teams;
    const int next = m_CurrentTeamSelectionIndex + step;
    const bool isTaken = next >= 0 && next < teams.NumTeams() && teams.GetTeamByIndex(next).ID == OpponentTeamId();
    return isTaken ? next + step : next;
}
void RoomController::ShowOpponentTeam() {
    const uint32_t team = OpponentTeamId();
    m_RemotePlayerView->Object().SetActive(team != 0);
    if (team != 0) m_RemotePlayerView->SetTeam(team);
    // Both users may choose the same team before they hear of each other's choice. The device that is not the master then changes
    // to another team, even if its user is ready: the master's last choice always arrives before the match begins.
    const int own = m_CurrentTeamSelectionIndex;
    const bool isSame = team == ProjectInstaller::Get().Teams->GetTeamByIndex(own).ID;
    if (isSame && !RelayService().IsMaster()) return SelectTeam(own > 0 ? own - 1 : 1);
    Refresh();
}
void RoomController::Refresh() {
    const bool isMaster = RelayService().IsMaster();
    m_LocalPlayerView->ShowReadyState(m_LocalIsReady);
    m_RemotePlayerView->ShowReadyState(m_RemoteIsReady);
    m_TeamPrev->IsUsable = !m_LocalIsReady && FindFreeTeamIndex(-1) >= 0;
    m_TeamNext->IsUsable = !m_LocalIsReady && FindFreeTeamIndex(1) < ProjectInstaller::Get().Teams->NumTeams();
    m_StartButton->SetActive(isMaster);
    m_WaitsForMaster->SetActive(!isMaster);
    m_Start->IsUsable = CanStartMatch();
}

void RoomController::OnReadyToggled(bool isReady) {
    m_LocalIsReady = isReady;
    RemoteCalls::Call(RelayTarget::Others, "RPC_SetOpponentReady", isReady);
    Refresh();
}
void RoomController::RPC_SetOpponentReady(bool isReady) {
    m_RemoteIsReady = isReady;
    if (IsEnabled()) Refresh();
}
void RoomController::OnStartClicked() {
    if (CanStartMatch()) ProjectInstaller::Get().Signals->Fire(StartMatchSignal{});
}
void RoomController::OnCancel() { ProjectInstaller::Get().Signals->Fire(RoomCancelledSignal{}); }
} // namespace tAvmo::CricketGame
