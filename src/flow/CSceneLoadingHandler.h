#pragma once
#include "foundation/Singletons.h"

enum class CGameSettings_EGameScenes;
enum class CGameState_StateEvents;

// Takes the game from its menus into a match, on to the next innings and back. The base scene stays; all others come and go.
class CSceneLoadingHandler : public MBSingleton<CSceneLoadingHandler> {
public:
    using EGameScenes = CGameSettings_EGameScenes;
    EGameScenes m_currentScene, m_newScene;    // of the running switch
    float steps = 1;                           // of the running routine, for the loading bar
    CGameState_StateEvents WdsTransitionState; // after a match of the event
    bool GoToNets = false;                     // the next match is practice
    Task<> aOp;                                // what the running routine waits for

    CSceneLoadingHandler();
    void SwitchLevel(EGameScenes a_from, EGameScenes a_to);
    void ResumeMatch_SwitchLevel(EGameScenes a_from, EGameScenes a_to);
    void SwitchToGamePlay();
    void ResumeMatch_SwitchToGamePlay();
    void SwitchToNets();
    void UnloadScene(EGameScenes a_scene);
    void UnloadStadiumScene();
    bool LoadMenuUIScene(); // false when it is there already, or on its way
    bool LoadGameplayUIScene();
    void UnloadMenuUIScene();
    void UnloadGameplayUIScene();
    void LoadGamePlayForSuperover(std::function<void()> callback);
    void DeletionOfLoadingScene();
    bool IsLeavingMatch() const { return static_cast<bool>(WayBack); } // the menu's scenes are on their way
    void Percentage(int step);
    void TestGameEndReason(); // chooses the screen after a match

private:
    bool LoadInterface(std::optional<Task<>>& scene, const char* name);
    void UnloadInterface(std::optional<Task<>>& scene, const char* name);
    Routine AddLoadingScene();
    Routine LoadLevelByWaiting(EGameScenes a_scene);
    Routine DeletionOfLoading();
    Routine OrBackToMenu(Routine loading);
    Routine GameFromMainMenu();
    Routine GameSecondInning();
    Routine MainMenuFromGame();
    Routine RestartGame();
    Routine LoadSuperOverGameplay(std::function<void()> callback);
    Routine EnterThroughLoading(int firstStep);
    RoutineHandle WayBack;
    std::optional<Task<>> MenuUIScene, GameplayUIScene; // held from the load to the unload
};
