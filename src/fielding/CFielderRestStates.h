// What all fielders do between two balls, when the ball goes to the boundary, and in ceremonies and cut-scenes.
#pragma once
#include "fielding/CFieldingFSM.h"
#include "fielding/FieldingEnums.h"
#include "officials/CharacterPositionInStadium.h"
#include "presentation/figure/TrophyInHands.h"

enum class CAnimationEnums_FielderAnimation;

class CFielderIdleState : public CFieldingState {
public:
    std::vector<int> FielderIDs;
    void Initialize() override;
    void OnEnter() override;
    void OnExit() override;
};
class CFielderReadyState : public CFieldingState {
public:
    void Initialize() override;
};
class CFielderAlert : public CFieldingState { // during the bowler's run-up
public:
    std::vector<int> FielderIdsInsideCircle, FielderIdsOutsideCircle;
    void Initialize() override;
    void OnEnter() override;
    void OnExit() override;
};
class CFielderFieldingState : public CFieldingState { // from the hit until `CFieldingAI` has chosen who chases the ball
public:
    void Initialize() override;
};
class CFielderResetState : public CFieldingState {
public:
    std::vector<int> FielderIDs;
    void Initialize() override;
    void OnEnter() override;
    void OnExit() override;
};

// No fielder can reach the ball before the rope. The nearest one runs after it all the same.
class CFielderFourSixState : public CFieldingState {
public:
    Ref<CFielder> newFielder;
    std::shared_ptr<QB::CFieldingAIData> m_FieldingAIData;
    Vec3 m_FielderRunningDirection{0};
    Ref<SceneObject> m_BallTransform;
    bool m_StartManualTransform = false, m_IsRunsCalculated = false, startFixedupdate = false;
    float m_FielderRunningSpeed = 0;
    void Initialize() override;
    void OnEnter() override;
    void FixGameUpdate(float a_fDeltaTime) override;
    void OnExit() override;

private:
    void PlayFittingBoundaryReaction(Vec3 ball);
    void InvokeStartRun();
    void PlayDefaultBoundaryReaction();
    float m_FielderRunElapsed = 0; // seconds since the fielder began to run
};

class CFielderAppealState : public CFieldingState {
public:
    void Initialize() override;
    void OnEnter() override;
};
class CFielderCelebrationState : public CFieldingState {
public:
    void Initialize() override;
    void OnEnter() override;
    Routine StartFielderCelebration();
    Routine PlayCelebrationAnimationAfterTime(Ref<CFielder> fielder, float seconds);
};

class CFielderEntryState : public CFieldingState {
public:
    // Where the team enters the field of each stadium. The first entry serves all stadiums that are not listed.
    std::vector<CharacterPositionInStadium> m_CharacterPositionInStadium;
    void Initialize() override;
    void OnEnter() override;
    void OnExit() override;
    void PlayFieldersEntryCommentary();
};
class CFielderCupCeremonyState : public CFieldingState {
public:
    Ref<SceneObject> vip, world_cup;
    void Initialize() override;
    void OnEnter() override;
    void OnExit() override;

protected:
    void LateUpdate() override;

private:
    Routine KeepCrowdCheering();
    TrophyInHands Cup; // the cup that the captain holds up
};
class CFielderCutSceneState : public CFieldingState {
public:
    CAnimationEnums_FielderAnimation animationCutscene{};
    void Initialize() override;
    void OnEnter() override;
    void OnExit() override;

private:
    void ShowCloseUp(CFielder& fielder);
    void MakeFieldersWalkOff();
    void PoseAtMatchEnd(bool hasWon);
    Routine SetFielderForDRS(Ref<CFielder> fielder);
};
