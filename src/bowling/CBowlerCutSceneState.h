#pragma once
#include "bowling/BowlingEnums.h"
#include "bowling/CBowlingFSM.h"
#include "platform/maths/Maths.h"
#include "presentation/CAnimationEnums.h"

class CBall;

class CBowlerCutSceneState : public CBowlingState { // the bowler acts in a cut-scene between two balls
public:
    CAnimationEnums::BowlerAnimation animationCutscene = CAnimationEnums::BowlerAnimation::NONE;
    int m_HashId = 0; // animator trigger of the current scene
    Ref<CBowler> currentBowler;
    Ref<SceneObject> m_CutsceneBall; // an animated ball that is thrown back to the bowler in some cut-scenes
    Vec3 m_InHandBallPositionOffset{0};
    Ref<CBall> m_Ball;

    void Initialize() override;
    void OnEnter() override;
    void OnExit() override;
    void SetCameraforBowler();

private:
    void PlaceBowler(Vec3 place, Vec3 lookAt);
    void Play(int trigger);
    void MoveBallToWicketKeeper();
    void PlayWalkBack(Vec3 ballInHand, int trigger);
    void PlayWalkAndCatch(Vec3 ballInHand);
    void PlayDisappointment(float z, int trigger);
    void CatchReturnedBall();
    Routine SetBowlerForNoball();
    Routine SetBowlerForFielderCatchMiss();
    Routine SetBowlerForDRS();
    bool IsSkipped() const; // true if the user has skipped the scene, so that another state has begun
    float Side() const;     // sign of x for the side from which the bowler bowls: -1 over the wicket, 1 round the wicket
};
