// States of the striker during a ball and in cut-scenes.
#pragma once
#include "batting/CStrikerFSM.h"

class CQW_InputSystem;
enum class CAnimationEnums_BatsmanAnimation;
struct CBallDataVO;

// state between two balls
class CStrikerNone : public CStrikerState {
public:
    void Initialize() override;
    void OnEnter() override;
};

// state while the bowler is running up: the striker may move along the crease
class CStrikerAlert : public CStrikerState {
public:
    // the striker's saved position, to which a replay moves him
    Vec3 _strikerNewPosition{0};
    std::shared_ptr<CQW_InputSystem> battingInput;
    std::shared_ptr<CBallDataVO> lastballdata;
    float leftMaxCreaseMovement = -0.9f, rightMaxCreaseMovement = 0.9f;
    // the requested sideways movement (-1 to 1); `currentInputValue` is 0 at the end of the crease
    float inputValue = 0, currentInputValue = 0;

    void Initialize() override;
    void OnEnter() override;
    void GameUpdate(float a_fDeltaTime) override;
    void OnExit() override;

private:
    void MoveAlongCrease();
};

class CStrikerHit : public CStrikerState {
public:
    void Initialize() override;
    void OnEnter() override;
    void GameUpdate(float a_fDeltaTime) override;
};
class CStrikerLeaveTheBallState : public CStrikerState {
public:
    void Initialize() override;
    void OnEnter() override;
};
class CStrikerMissedOrDeadBallState : public CStrikerState {
public:
    void Initialize() override;
    void OnEnter() override;
};

// the striker acts in a cut-scene between two balls
class CStrikerCutSceneState : public CStrikerState {
public:
    CAnimationEnums_BatsmanAnimation animationCutscene{};

    void Initialize() override;
    void OnEnter() override;
    void OnExit() override;

private:
    // puts the striker, and others who take part, in position for animationCutscene
    void PreparePlayersForScene();
    void MoveBatToRightHand();
};
