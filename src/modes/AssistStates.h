// The coach's states during a ball: slow motion while the ball approaches the user's batsman, and a pause while a hint is shown.
#pragma once
#include "batting/CHitRegionInUse.h"
#include "modes/CGameAssistFSM.h"
#include "modes/CGameAssistModuleHandler.h"
#include "platform/maths/Maths.h"

enum class VQ_UIPage_EUIPageId;

class CAssistNoneState : public CGameAssistState { // the coach is inactive: the game runs at normal speed
public:
    void Initialize() override { m_stateEvent = StateEvents::AssistNone; }
    void OnEnter() override;
};
class CAssistShotHitState : public CGameAssistState { // entered when the user plays a stroke: ends the slow motion
public:
    void Initialize() override { m_stateEvent = StateEvents::AssistShotHitState; }
    void OnEnter() override;
};
class CAssistBowlerRunUpState : public CGameAssistState {
public:
    void Initialize() override { m_stateEvent = StateEvents::AssistBowlerRunUpState; }
};
class CAssistShotMissState : public CGameAssistState {
public:
    void Initialize() override { m_stateEvent = StateEvents::AssistShotMissState; }
};
class CAssistShotNotAttemptedState : public CGameAssistState {
public:
    void Initialize() override { m_stateEvent = StateEvents::AssistShotNotAttemptedState; }
};

// Shows a page of the coach and pauses the game. If the layout has no such page, the match continues at once.
class CAssistMessageState : public CGameAssistState {
protected:
    void ShowPageAndPause(VQ_UIPage_EUIPageId page);
};
class CAssistIntroDisplayState : public CAssistMessageState {
public:
    int m_ShowIntroAtMatch = 1; // number of finished matches after which the coach introduces himself
    void Initialize() override { m_stateEvent = StateEvents::AssistIntroDisplayState; }
    void OnEnter() override;
};
class CAssistReminderState : public CAssistMessageState {
public:
    std::vector<int> m_remindAtMatches;
    // number of finished matches after which the last reminder is shown; it ends the coach's help
    int m_finalReminderOfBattingAssistAtMatch = 0;
    void Initialize() override;
    void OnEnter() override;
    void OnExit() override;
};

// A ball approaches the user's batsman. Time runs slower the closer the best moment for the stroke is, and the ring around the
// ball changes its colour towards that moment.
class CAssistBattingTimingState : public CGameAssistState {
public:
    float m_timeScaleInRegionEarlyEdgeAndRegionLateEdge = 0.95f, m_timeScaleInRegionEarlyAndRegionLate = 0.75f,
          m_timescaleInRegionPerfect = 0.65f;
    float m_offsetToIncreaseYellowRingDisplay = 0; // metres by which the perfect zone is extended at both ends
    float m_colorLerpTimeIncrement = 0.01f, m_colorLerpTime = 0;
    std::string m_colorCodeBeyondBallHitRange = "#EE2463", m_colorCodeInPreAndPostPerfectRegion = "#EC8613",
                m_colorCodeAtPerfectRegion = "#2AAF00";
    Colour m_colorBeyondBallHitRange, m_colorInPreAndPostPerfectRegion, m_colorAtPerfectRegion, m_BallRingColor;
    float m_scaleForTime = 1;
    Ref<SceneObject> m_ballTransform;
    float m_ballZDepth = 0;
    CDropSlopeRegionInUse m_RegionEarlyEdge, m_RegionEarly, m_RegionPerfect, m_RegionLate, m_RegionLateEdge;

    void Initialize() override { m_stateEvent = StateEvents::AssistBattingTimingState; }
    void OnEnter() override;
    void FixGameUpdate(float a_fDeltaTime) override;
    void UpdateTimeScaleAndRingColour(float z, float seconds); // `z` is the ball's position along the pitch, in metres
    // True while the ring around the ball is green, and shortly before that, because the user needs time to react.
    bool IsTimeToTap() const { return ShouldUserTapNow; }

private:
    bool ShouldUserTapNow = false;
};

class AssistRing : public Behaviour { // ring around the ball, drawn as large as the ball and turned to the camera
protected:
    void LateUpdate() override;
};
class AssistMoment : public Behaviour { // light on the stroke button that tells the user when to tap
public:
    Ref<SceneObject> Light;

protected:
    void Update() override;
};
