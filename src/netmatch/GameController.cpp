/*
 * Takes both devices from the room into the stadium and back. A StartMatchSignal becomes a remote
 * call, which starts one loading routine per device; that routine waits until the opponent has
 * loaded too and then fires the signal for the toss. MatchOverSignal stops the routine and
 * switches the views, and OnClick_Next clears up before it returns to the lobby.
 */
#include "netmatch/GameController.h"

#include "foundation/EUIPageId.h"
#include "foundation/UIToast.h"
#include "foundation/VQ_UIManager.h"
#include "netmatch/CustomProperties.h"
#include "netmatch/Lobby.h"
#include "netmatch/MatchController.h"
#include "netmatch/NetworkObjects.h"
#include "netmatch/ProjectInstaller.h"
#include "netmatch/Signals.h"
#include "platform/assets/Assets.h"
#include "platform/core/Describe.h"
#include "platform/core/Scenes.h"
#include "platform/interface/Interface.h"
#include "platform/rendering/Rendering.h"
#include "platform/services/Service.h"

namespace tAvmo::CricketGame {
DESCRIBE(GameController, m_Matchmaking, m_OverView, m_LoadingView, m_LeaveView, m_LeaveQuestion, m_OverText,
         m_CheatStartMatchInstantly)
DESCRIBE_ACTIONS(GameController, OnClick_Next, OnClick_AskToLeave, OnClick_Stay, OnClick_Leave)

namespace {
constexpr const char* GroundLoadedPlayerProperty = "is-at-the-ground";
bool HasLoadedGround(const std::string& player) {
    // An empty id counts as not loaded. It has to be tested first, because GetOrCreate throws for
    // it.
    return !player.empty() && PlayerProperties::GetOrCreate(player).Get_bool(GroundLoadedPlayerProperty, false);
}
} // namespace

void GameController::Awake() {
    RemoteCalls::BindMethod(this, RemoteCalls::AllowedCaller::Master, "RPC_StartMatch", &GameController::RPC_StartMatch);
}
void GameController::Start() {
    ProjectInstaller::Get().Signals->Subscribe(this, &GameController::OnStartMatch);
    ProjectInstaller::Get().Signals->Subscribe(this, &GameController::OnMatchOver);
}

void GameController::OnStartMatch(const StartMatchSignal&) { RemoteCalls::Call(RelayTarget::All, "RPC_StartMatch"); }
void GameController::RPC_StartMatch() {
    // A repeated call during loading is ignored. The handle is emptied when loading ends or the
    // match is over, so that a later match can start.
    if (!StadiumLoadingRoutine) StadiumLoadingRoutine = Run(LoadStadiumAndOpenToss());
}
Routine GameController::LoadStadiumAndOpenToss() {
    auto& signals = *ProjectInstaller::Get().Signals;
    signals.Fire(MatchmakingDoneSignal{});
    m_LoadingView->SetActive(true);
    if (!Scenes::IsLoaded(Stadium)) co_await Scenes::Load(Stadium, true);
    RenderingSettings::Sky = Load<Material>("materials/sky-day");
    // Set only after the scene has loaded, because the opponent's routine waits for this flag.
    PlayerProperties::GetOrCreate(Service<Relay>().MyPlayerId()).Set(GroundLoadedPlayerProperty, true);
    // This wait has no time limit; if the opponent never reports, OnMatchOver ends it by stopping
    // the routine.
    co_await Until([] { return HasLoadedGround(RemoteCalls::OpponentId()); });
    m_LoadingView->SetActive(false);
    StadiumLoadingRoutine = {};
    m_LeaveQuestion->SetActive(false);
    m_LeaveView->SetActive(true);
    // Only the master device skips the toss and reports a result at once. The other device fires
    // the start signal even with the cheat set.
    if (m_CheatStartMatchInstantly && Service<Relay>().IsMaster())
        signals.Fire(CoinTossResultSignal{true});
    else
        signals.Fire(CoinTossStartSignal{});
}

void GameController::OnMatchOver(const MatchOverSignal& signal) {
    Stop(std::exchange(StadiumLoadingRoutine, {}));
    m_LoadingView->SetActive(false);
    m_LeaveView->SetActive(false);
    // Without a reason the view stays hidden.
    m_OverView->SetActive(!signal.Reason.empty());
    m_OverText->Text = signal.Reason;
}
void GameController::OnClick_Leave() {
    // Leaving comes first, because OnClick_Next clears the network objects and unloads the
    // stadium.
    FindFirstInScenes<Match::MatchController>()->Leave();
    OnClick_Next();
}
void GameController::OnClick_Next() {
    // If this stayed true, the opponent's wait in a next match could end before this device has
    // loaded the stadium.
    PlayerProperties::GetOrCreate(Service<Relay>().MyPlayerId()).Set(GroundLoadedPlayerProperty, false);
    NetworkObjects::Instance->Clear();
    for (const auto& toast : FindAllInScenes<UIToast>()) toast->Clear();
    m_OverView->SetActive(false);
    VQ_UIManager::Instance()->HidePage(VQ_UIPage_EUIPageId::MP_RESULT_PAGE);
    if (Scenes::IsLoaded(Stadium)) Scenes::Unload(Stadium);
    m_Matchmaking->ReturnToLobby("Another match?");
}
} // namespace tAvmo::CricketGame
