#pragma once
#include "bowling/BowlingEnums.h"
#include "bowling/CBowlingFSM.h"
#include "platform/maths/Maths.h"
#include "presentation/CAnimationEnums.h"

class CBall;

class CBowlerCutSceneState : public CBowlingState { // what the camera turns to between two balls
public:
    CAnimationEnums::BowlerAnimation animationCutscene = CAnimationEnums::BowlerAnimation::NONE;
    int m_HashId = 0; // the trigger of this scene
    Ref<CBowler> currentBowler;
    Ref<SceneObject> m_CutsceneBall; // comes back to him at the end of an over
    Vec3 m_InHandBallPositionOffset{0};
    Ref<CBall> m_Ball;

    void Initialize() override;
    void OnEnter() override;
    void OnExit() override;
    void SetCameraforBowler();

private:
    void Stand(Vec3 place, Vec3 facing);
    void Play(int trigger);
    void GiveBallAway();
    void WalkBack(Vec3 ballInHand, int trigger);
    void EndOver(Vec3 ballInHand);
    void React(float z, int trigger);
    void CatchCutsceneBall();
    Routine SetBowlerForNoball();
    Routine SetBowlerForFielderCatchMiss();
    Routine SetBowlerForDRS();
    bool IsSkipped() const; // while its clip was still to come
    float Side() const;     // of the stumps on which he bowls: -1 or 1
};
