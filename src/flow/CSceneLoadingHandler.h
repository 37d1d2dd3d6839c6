#pragma once
#include "foundation/Singletons.h"

enum class CGameSettings_EGameScenes;
enum class CGameState_StateEvents;

// Loads and unloads scenes: from the menu into a match, on to the next innings, and back. The base scene always stays loaded.
class CSceneLoadingHandler : public MBSingleton<CSceneLoadingHandler> {
public:
    using EGameScenes = CGameSettings_EGameScenes;
    EGameScenes m_currentScene, m_newScene;    // the scenes between which the game is switching
    float steps = 1;                           // how many steps the current load has, for the loading bar
    CGameState_StateEvents WdsTransitionState; // obsolete: set by the `WDS` event, but never read
    bool GoToNets = false;                     // whether the next match is a practice in the nets
    Task<> aOp;                                // the asynchronous operation for which the current load waits

    CSceneLoadingHandler();
    void SwitchLevel(EGameScenes a_from, EGameScenes a_to);
    void ResumeMatch_SwitchLevel(EGameScenes a_from, EGameScenes a_to);
    void SwitchToGamePlay();
    void ResumeMatch_SwitchToGamePlay();
    void SwitchToNets();
    void UnloadScene(EGameScenes a_scene);
    void UnloadStadiumScene();
    bool LoadMenuUIScene(); // returns false if the scene is already loaded or being loaded
    bool LoadGameplayUIScene();
    void UnloadMenuUIScene();
    void UnloadGameplayUIScene();
    void LoadGamePlayForSuperover(std::function<void()> callback);
    void DeletionOfLoadingScene();
    // true while the game returns from a match to the menu
    bool IsLeavingMatch() const { return static_cast<bool>(ReturnToMenuRoutine); }
    // For a retry: calls `next` once the match has been left. The next try could not load its stadium earlier.
    void RunAfterLeavingMatch(std::function<void()> next);
    void Percentage(int step);
    void TestGameEndReason(); // chooses the screen that follows a match

private:
    bool StartLoadingInterfaceScene(std::optional<Task<>>& scene, const char* name);
    void UnloadInterfaceScene(std::optional<Task<>>& scene, const char* name);
    Routine AddLoadingScene();
    Routine LoadLevelByWaiting(EGameScenes a_scene);
    Routine DeletionOfLoading();
    Routine ReturnToMenuOnFailure(Routine loading);
    Routine GameFromMainMenu();
    Routine GameSecondInning();
    Routine MainMenuFromGame();
    Routine WaitUntilMatchIsLeft(std::function<void()> next);
    Routine RestartGame();
    Routine LoadSuperOverGameplay(std::function<void()> callback);
    Routine LoadAndEnterNextState(int firstStep);
    RoutineHandle ReturnToMenuRoutine;
    std::optional<Task<>> MenuUIScene, GameplayUIScene; // set from the start of a scene's load until the scene is unloaded
};
