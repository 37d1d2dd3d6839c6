// The coach's states: time runs slower while the ball comes, and stands still while he speaks.
#pragma once
#include "batting/CHitRegionInUse.h"
#include "modes/CGameAssistFSM.h"
#include "modes/CGameAssistModuleHandler.h"
#include "platform/maths/Maths.h"

enum class VQ_UIPage_EUIPageId;

class CAssistNoneState : public CGameAssistState { // the game runs as it always does
public:
    void Initialize() override { m_stateEvent = StateEvents::AssistNone; }
    void OnEnter() override;
};
class CAssistShotHitState : public CGameAssistState { // he has chosen his stroke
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

// He says something on a page. Without the page the game goes on at once.
class CAssistTalkState : public CGameAssistState {
protected:
    void ShowAndWait(VQ_UIPage_EUIPageId page);
};
class CAssistIntroDisplayState : public CAssistTalkState {
public:
    int m_ShowIntroAtMatch = 1; // how many matches the player has behind him then
    void Initialize() override { m_stateEvent = StateEvents::AssistIntroDisplayState; }
    void OnEnter() override;
};
class CAssistReminderState : public CAssistTalkState {
public:
    std::vector<int> m_remindAtMatches;
    int m_finalReminderOfBattingAssistAtMatch = 0; // then the help ends
    void Initialize() override;
    void OnEnter() override;
    void OnExit() override;
};

// A ball is on its way to the player's batsman: the nearer it is to the right moment, the slower it comes, and the ring around
// it shows how near that is.
class CAssistBattingTimingState : public CGameAssistState {
public:
    float m_timeScaleInRegionEarlyEdgeAndRegionLateEdge = 0.95f, m_timeScaleInRegionEarlyAndRegionLate = 0.75f,
          m_timescaleInRegionPerfect = 0.65f;
    float m_offsetToIncreaseYellowRingDisplay = 0; // metres that the perfect zone is shown longer at either end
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
    void Judge(float z, float seconds);         // chooses time scale and colour
    bool IsTimeToTap() const { return IsTime; } // before the ring is green: until the thumb is there, it will be

private:
    bool IsTime = false;
};

class AssistRing : public Behaviour { // around the ball, as large as the ball is drawn, turned to whoever looks
protected:
    void LateUpdate() override;
};
class AssistMoment : public Behaviour { // lights up on the stroke button when a thumb should go
public:
    Ref<SceneObject> Light;

protected:
    void Update() override;
};
