// What the batsman who faces the bowler does from ball to ball.
#pragma once
#include "batting/CStrikerFSM.h"

class CQW_InputSystem;
enum class CAnimationEnums_BatsmanAnimation;
struct CBallDataVO;

class CStrikerNone : public CStrikerState { // between two balls
public:
    void Initialize() override;
    void OnEnter() override;
};

class CStrikerAlert : public CStrikerState { // the bowler comes; he may move along his crease
public:
    Vec3 _strikerNewPosition{0}; // to which a replay draws him
    std::shared_ptr<CQW_InputSystem> battingInput;
    std::shared_ptr<CBallDataVO> lastballdata;
    float leftMaxCreaseMovement = -0.9f, rightMaxCreaseMovement = 0.9f;
    float inputValue = 0, currentInputValue = 0; // what is asked for, and what is done

    void Initialize() override;
    void OnEnter() override;
    void GameUpdate(float a_fDeltaTime) override;
    void OnExit() override;

private:
    void MoveAlongCrease();
};

class CStrikerHit : public CStrikerState { // he plays his shot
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

class CStrikerCutSceneState : public CStrikerState { // what the camera turns to between two balls
public:
    CAnimationEnums_BatsmanAnimation animationCutscene{};

    void Initialize() override;
    void OnEnter() override;
    void OnExit() override;

private:
    void Prepare(); // for his animation
    void TakeBatBack();
};
