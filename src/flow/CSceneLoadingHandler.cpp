#include "flow/CSceneLoadingHandler.h"
#include "data/BallEnums.h"
#include "data/CGameSettings_Innings.h"
#include "data/CGameSettings_Match.h"
#include "data/CGameSettings_Screens.h"
#include "flow/CGameFSM.h"
#include "flow/CGameFSMEnums.h"
#include "flow/CLoadingBarPage.h"
#include "flow/CLoadingState.h"
#include "foundation/CGenericDB.h"
#include "foundation/DebugUtils.h"
#include "foundation/EUIPageId.h"
#include "foundation/ModeEnums.h"
#include "foundation/ModeInfo.h"
#include "foundation/VQ_UIManager.h"
#include "liveops/CDataWDS.h"
#include "liveops/CEventsManager.h"
#include "loading/AssetBundleManager.h"
#include "modes/NewUserIntroduction.h"
#include "modes/SuperOverManager.h"
#include "platform/assets/Assets.h"
#include "platform/core/BackgroundJobs.h"
#include "platform/core/Describe.h"
#include "platform/core/Scenes.h"
#include "platform/rendering/Rendering.h"
#include "presentation/CQBPlayer.h"
#include "presentation/figure/BodyParts.h"
#include "scoring/CMatchScoreManager.h"

using enum CGameState_StateEvents;
using enum CGameSettings_EGameScenes;
using Page = VQ_UIPage_EUIPageId;

namespace {
void DestroyObjectsWithTag(const std::string& tag) {
    for (const auto& object : FindByTag(tag)) Destroy(object);
}
void UnloadSceneIfLoaded(const std::string& name) {
    if (Scenes::IsLoaded(name)) Scenes::Unload(name);
}
} // namespace

CSceneLoadingHandler::CSceneLoadingHandler()
    : m_currentScene(EGameScenes::None), m_newScene(EGameScenes::None),
      WdsTransitionState(CGameState_StateEvents::EVENTS_WDS_FIXTURES_STATE) {}

void CSceneLoadingHandler::SwitchLevel(EGameScenes a_from, EGameScenes a_to) {
    m_currentScene = a_from;
    m_newScene = a_to;
    const auto showLoading = [] { VQ_UIManager::Instance()->ShowPage(Page::Loading_PAGE); };
    if (a_to == BaseScene && a_from == SplashScene)
        LoadMenuUIScene();
    else if (a_to == EmptyScene && a_from == GameSceneUI) {
        showLoading();
        ReturnToMenuRoutine = Run(MainMenuFromGame());
        UnloadSceneIfLoaded("GameSceneUI");
    } else if (a_to == GameSceneUI && a_from == GameSceneUI) {
        showLoading();
        Run(ReturnToMenuOnFailure(GameSecondInning()));
    } else if (a_to == GameSceneUI && a_from == MenuSceneUI) {
        showLoading();
        Run(ReturnToMenuOnFailure(GameFromMainMenu()));
    } else if ((a_to == GameScene_00 || a_to == GameScene_05) && a_from == GameSceneUI) {
        Run(RestartGame());
        UnloadSceneIfLoaded("GameSceneUI");
    } else if (a_to == MultiplayerMain)
        Scenes::Load("MultiplayerMain", true);
}
void CSceneLoadingHandler::ResumeMatch_SwitchLevel(EGameScenes a_from, EGameScenes a_to) {
    m_currentScene = a_from;
    m_newScene = a_to;
    if (a_to != GameSceneUI || (a_from != GameSceneUI && a_from != MenuSceneUI)) return;
    // shown at once, because the screen would otherwise be black after the last page has closed
    VQ_UIManager::Instance()->ShowPage(Page::Loading_PAGE);
    Run(ReturnToMenuOnFailure(GameFromMainMenu()));
}
void CSceneLoadingHandler::SwitchToGamePlay() {
    const bool isFirst = CGameSettings::ECurrentInning == CGameSettings::EMatchInnings::FirstInning;
    SwitchLevel(isFirst ? MenuSceneUI : GameSceneUI, GameSceneUI);
}
void CSceneLoadingHandler::ResumeMatch_SwitchToGamePlay() { ResumeMatch_SwitchLevel(MenuSceneUI, GameSceneUI); }
void CSceneLoadingHandler::SwitchToNets() {
    GoToNets = true;
    SwitchLevel(MenuSceneUI, GameSceneUI);
}
void CSceneLoadingHandler::UnloadScene(EGameScenes a_scene) {
    if (a_scene != None) UnloadSceneIfLoaded(NameOf(a_scene));
}
void CSceneLoadingHandler::UnloadStadiumScene() { UnloadScene(CGameSettings::m_SelectedStadiumScene); }

bool CSceneLoadingHandler::StartLoadingInterfaceScene(std::optional<Task<>>& scene, const char* name) {
    if (scene) return false;
    scene = Scenes::Load(name, true);
    scene->Then([&scene, name](const Task<>& task) {
        try {
            task.Result();
            DebugUtils::Log(std::string("Loaded ") + name + ".");
        } catch (const std::exception& error) {
            DebugUtils::Error(error.what());
            scene.reset(); // cleared, so that the next request loads the scene again
        }
    });
    return true;
}
void CSceneLoadingHandler::UnloadInterfaceScene(std::optional<Task<>>& scene, const char* name) {
    // If the user leaves while it is still loading, it stays for the next match. Loaded a second time, its pages would exist
    // twice.
    if (!scene || !scene->IsDone()) return;
    scene.reset();
    if (!Scenes::IsLoaded(name)) return;
    for (const auto& root : Scenes::Roots(name))
        if (const auto pages = root->InChildren<AdditionalUIPages>(); !pages.empty()) {
            pages.front()->RemoveUIPages();
            break;
        }
    Scenes::Unload(name);
    DebugUtils::Log(std::string("Unloaded ") + name + ".");
}
bool CSceneLoadingHandler::LoadMenuUIScene() { return StartLoadingInterfaceScene(MenuUIScene, "MenuUIScene"); }
bool CSceneLoadingHandler::LoadGameplayUIScene() { return StartLoadingInterfaceScene(GameplayUIScene, "GameplayUIScene"); }
void CSceneLoadingHandler::UnloadMenuUIScene() { UnloadInterfaceScene(MenuUIScene, "MenuUIScene"); }
void CSceneLoadingHandler::UnloadGameplayUIScene() { UnloadInterfaceScene(GameplayUIScene, "GameplayUIScene"); }

void CSceneLoadingHandler::Percentage(int step) {
    if (!VQ_UIManager::Instance()) return;
    if (const auto page = VQ_UIManager::Instance()->GetPage<CLoadingBarPage>(Page::Loading_PAGE))
        page->SetLoadingBarProgress(static_cast<float>(step) / steps);
}
void CSceneLoadingHandler::DeletionOfLoadingScene() {
    m_currentScene = m_newScene = None;
    if (Scenes::IsLoaded("LoadingScene")) Run(DeletionOfLoading());
}
Routine CSceneLoadingHandler::AddLoadingScene() {
    if (!Scenes::IsLoaded("LoadingScene")) co_await LoadLevelByWaiting(LoadingScene);
}
Routine CSceneLoadingHandler::LoadLevelByWaiting(EGameScenes a_scene) {
    DebugUtils::Log("Loading scene " + std::to_string(static_cast<int>(a_scene)));
    aOp = Scenes::Load(NameOf(a_scene), true);
    co_await aOp;
}
Routine CSceneLoadingHandler::DeletionOfLoading() {
    co_await NextFrame();
    DestroyObjectsWithTag("LoadingScene");
    co_await NextFrame();
    co_await EndOfFrame();
    aOp = UnloadUnusedAssets();
    co_await aOp;
    UnloadSceneIfLoaded("LoadingScene");
}

// Runs the loading routine of the next state, then enters this state. Reports the progress from `firstStep` on.
Routine CSceneLoadingHandler::LoadAndEnterNextState(int firstStep) {
    const auto loading = CGameFSM::S_FSM->GetStateByTransitionEvent<CLoadingState>(LOADING_STATE);
    co_await loading->LoadGameScene();
    // Waits until all players have their outfits, because the match would otherwise begin with grey character models.
    constexpr double Patience = 15; // in seconds; after this time the match begins even if outfits are missing
    for (const double begun = Time::RealNow(); !CQBPlayer::AreAllOutfitsReady() && Time::RealNow() < begun + Patience;) {
        BackgroundJobs::RunOnMainThreadFor(0.03f);
        co_await NextFrame();
    }
    for (int step = firstStep; static_cast<float>(step) <= steps; ++step) {
        Percentage(step);
        co_await NextFrame();
    }
    loading->AfterLoadingComplete();
    co_await NextFrame();
    DeletionOfLoadingScene();
}

// If a load fails, the user returns to the menu instead of looking at a loading bar that never ends.
Routine CSceneLoadingHandler::ReturnToMenuOnFailure(Routine loading) {
    try {
        co_await loading;
        co_return;
    } catch (const std::exception& error) { DebugUtils::Error(error.what()); }
    GoToNets = false; // otherwise the next match would open as nets
    co_await MainMenuFromGame();
    CGenericDB::ShowMessage("LOADING FAILED", "The match could not be loaded. Please try again.");
}
Routine CSceneLoadingHandler::GameFromMainMenu() {
    steps = 13;
    co_await AddLoadingScene();
    Percentage(1);
    if (LoadGameplayUIScene()) co_await *GameplayUIScene;
    Percentage(2);
    CGameFSM::S_FSM->TransitionTo(std::exchange(GoToNets, false) ? NETS_GAMEPLEY_STATE : GAMEPLAY_STATE, true);
    co_await NextFrame();
    Percentage(3);
    DestroyObjectsWithTag(NameOf(m_currentScene));
    co_await NextFrame();
    Percentage(4);
    AssetBundleManager::Instance().ReleaseImageAssets();
    co_await EndOfFrame();
    Percentage(5);
    aOp = UnloadUnusedAssets();
    co_await aOp;
    Percentage(8);
    co_await LoadAndEnterNextState(9);
    UnloadUnwornBodyParts();
    // a match that was left after its last ball returns to the menu at once, so the menu's scene stays loaded
    if (!CGameSettings::bMatchEnded) UnloadMenuUIScene();
}
Routine CSceneLoadingHandler::GameSecondInning() {
    steps = 7;
    Percentage(1);
    co_await AddLoadingScene();
    Percentage(2);
    CGameFSM::S_FSM->TransitionTo(GAMEPLAY_STATE, true);
    co_await NextFrame();
    Percentage(5);
    co_await LoadAndEnterNextState(6);
}
Routine CSceneLoadingHandler::MainMenuFromGame() {
    steps = 8;
    Percentage(1);
    co_await AddLoadingScene();
    Percentage(2);
    DestroyObjectsWithTag(NameOf(m_currentScene));
    if (LoadMenuUIScene()) co_await *MenuUIScene;
    Percentage(3);
    co_await EndOfFrame();
    aOp = UnloadUnusedAssets();
    co_await aOp;
    Percentage(7);
    co_await LoadLevelByWaiting(MenuSceneUI);
    Percentage(8);
    TestGameEndReason();
}
void CSceneLoadingHandler::RunAfterLeavingMatch(std::function<void()> next) { Run(WaitUntilMatchIsLeft(std::move(next))); }
Routine CSceneLoadingHandler::WaitUntilMatchIsLeft(std::function<void()> next) {
    co_await Until([this] { return !IsLeavingMatch(); });
    next();
}
Routine CSceneLoadingHandler::RestartGame() {
    steps = 10;
    co_await AddLoadingScene();
    Percentage(2);
    for (const std::string& tag :
         {NameOf(m_currentScene), std::string("GameScene"), std::string("GameController"), std::string("AvatarController")}) {
        DestroyObjectsWithTag(tag);
        co_await NextFrame();
    }
    Percentage(6);
    aOp = UnloadUnusedAssets();
    co_await aOp;
    Percentage(8);
    co_await LoadLevelByWaiting(MenuSceneUI);
    Percentage(10);
    CEventsManager::Instance()->TriggerMatch(CDataWDS::m_UserTeamId, CDataWDS::m_opponentTeamId);
    co_await Seconds(1);
    DeletionOfLoadingScene();
}
void CSceneLoadingHandler::LoadGamePlayForSuperover(std::function<void()> callback) {
    Run(LoadSuperOverGameplay(std::move(callback)));
}
Routine CSceneLoadingHandler::LoadSuperOverGameplay(std::function<void()> callback) {
    if (LoadGameplayUIScene()) co_await *GameplayUIScene;
    co_await AssetBundleManager::Instance().LoadTossScene();
    if (callback) callback();
}

void CSceneLoadingHandler::TestGameEndReason() {
    CGameFSM& game = *CGameFSM::S_FSM;
    // These requests belong to the match that is left. They end here, so that no other match ends in the same way.
    bool isQuit = std::exchange(CGameSettings::m_bGameForceQuit, false);
    // after a super over the user decides on its last page whether to play on
    if (const auto superOvers = game.GetCurrentSuperOverManager()) isQuit |= std::exchange(superOvers->m_ForceQuit, false);
    const bool isTossNext = game.m_isTournamentRetry || CGameSettings::m_IsSuperOverMatchOnDraw;
    const bool isNextTryLoading = game.m_isLiveopsRetry || game.m_isSuperOverRetry;
    game.m_isLiveopsRetry = game.m_isTournamentRetry = game.m_isSuperOverRetry = false;

    if (const auto camera = game.m_mainCamera) camera->SetEnabled(false);
    if (isNextTryLoading) return; // at the same ground, and behind the loading page
    VQ_UIManager::Instance()->HidePage(Page::Loading_PAGE);
    if (isTossNext) return game.TransitionTo(TOSS_STATE);
    UnloadGameplayUIScene();
    UnloadStadiumScene();
    if (NewUserIntroduction::OpenUnfinishedStage() || !CGameSettings::m_userPlayedTutorial) return;
    const ModeInfo& mode = CurrentMode();
    if (!mode.OpenPageAfterMatch || (isQuit && mode.DoesQuitLeadToMainMenu)) return game.ChangeStateToMainMenu();
    mode.OpenPageAfterMatch(game);
}

DESCRIBE(CSceneLoadingHandler)
