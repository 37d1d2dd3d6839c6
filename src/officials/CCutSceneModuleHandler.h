#pragma once
#include "match/CInGameFSM.h"
#include "match/ExecutionSteps.h"

enum class CAnimationEnums_BatsmanAnimation;
enum class CAnimationEnums_BowlerAnimation;
enum class CAnimationEnums_FielderAnimation;
enum class CAnimationEnums_WicketKeeperAnimation;
enum class CutSceneState;

// Where a cut-scene's camera starts and ends, and how many seconds it moves. Rotations and fields of view are in degrees.
struct CutSceneCameraSettings {
    Vec3 cameraPositionStartAt{0}, cameraRotationStartAt{0};
    float cameraStartAtFOV = 0;
    Vec3 cameraPositionEndAt{0}, cameraRotationEndAt{0};
    float cameraEndAtFOV = 0, cameraTransitiontime = 0;
};
struct BatsmanCutSceneAnimation {
    CutSceneCameraSettings cameraSettings;
    CAnimationEnums_BatsmanAnimation batsmanAnimations{};
};
struct BowlerCutSceneAnimation {
    CutSceneCameraSettings cameraSettings;
    CAnimationEnums_BowlerAnimation bowlerAnimations{};
};
struct FielderCutSceneAnimation {
    CutSceneCameraSettings cameraSettings;
    CAnimationEnums_FielderAnimation fielderAnimations{};
};
struct WicketKeeperCutSceneAnimation {
    CutSceneCameraSettings cameraSettings;
    CAnimationEnums_WicketKeeperAnimation wicketkeeperAnimations{};
};
struct CutSceneAnimations {
    std::vector<BatsmanCutSceneAnimation> batsmanAnimations;
    std::vector<BowlerCutSceneAnimation> bowlerAnimations;
    std::vector<FielderCutSceneAnimation> fielderAnimations;
    std::vector<WicketKeeperCutSceneAnimation> wicketKeeperAnimations;
};
// the variants of one kind of cut-scene, from which one is chosen at random
struct CutSceneSequence {
    CutSceneState cutSceneState{};
    float probabilityofPlayingCutScene = 0; // percent
    CutSceneAnimations cutSceneAnimations;
};

// Phase of a match with short cut-scenes of the players between two balls. It chooses them, plays them one after the other, and
// then sets CGameSettings::CutSceneStateExecuted.
class CCutSceneModuleHandler : public CInGameState {
public:
    using BaseExecution = BaseExecutionStep;
    using DelayedStep = DelayStep;
    using EventPopup = EventPopupStep;

    CutSceneState m_CurrentCutSceneState{};
    CutSceneState CurrentCutSceneState() const { return m_CurrentCutSceneState; }
    std::vector<CutSceneSequence> cutSceneSequences;
    std::vector<CutSceneState> arrayOfCutScenesToExecute;
    int m_currentCutSceneIndex = 0;
    ExecutionSteps m_arrayOfStepsToExecute;
    int m_StepsRemaingToDo = 0; // steps that have not reported their end yet
    RoutineHandle StartExecutionReference, DelayExecutionReference;

    void Initialize() override;
    void OnEnter() override;
    void OnExit() override;
    static Ref<SceneObject> MainCharacter(CutSceneState shot); // null if the cut-scene shows several people
    void OnSkip() override { SkipButtonCalled(); }
    void SkipButtonCalled();
    void DecideTheCutSceneType();
    void StartCutSceneExecution(); // starts the next cut-scene of the list, or ends the phase

private:
    void PlayPopUpTransition(bool isFollowedByShots);
    Routine StartPopUpExecution(bool isFollowedByShots);
    Routine StartCutScene();
    void RunCutSceneSteps(Routine steps);
    bool ProbabilityCalculator(CutSceneState shot) const; // decides at random whether this cut-scene is played
    void SetSequenceToExecute(CutSceneState shot);
    void SetSequenceParameters(CutSceneState shot);
    static void AssignCameraValues(const CutSceneCameraSettings& camera);
    static void PlayFieldersTimepassAnimation();
    void ChooseCutSceneAfterNormalBall();
    bool ChooseCutSceneAfterBoundary();
    void StartDelay(float seconds);
    Routine DelayHandler(float seconds);
    void StopCutSceneSteps();
    void OnTimeout();
};
