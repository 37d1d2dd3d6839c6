#pragma once
#include "foundation/VQ_UIPage.h"
#include "platform/maths/Maths.h"

class CHitRegionInUse;
class Label;
class Slider;
enum class CGameSettings_ETimingFeedback;

// The timing meter: shows the striker's timing zones along the pitch, the ball passing through them, and how the stroke was
// timed.
class CBattingPrecisionMeter : public VQ_UIPage {
public:
    using ETimingFeedback = CGameSettings_ETimingFeedback;
    // The bar of each zone begins at the bowler's stumps and ends with the zone; shorter bars are drawn on top of longer ones.
    Ref<Slider> m_RegionEarlyEdgeSlider, m_RegionEarlySlider, m_RegionPerfectSlider, m_RegionLateSlider, m_RegionLateEdgeSlider;
    Ref<Slider> m_BallSlider;
    Ref<SceneObject> m_PointerUI;
    Ref<Label> m_TimingFeedBack;
    Ref<SceneObject> m_Bar;                             // hidden while the feedback text is shown
    const CHitRegionInUse* m_cHitRegionInUse = nullptr; // the zones that the meter shows
    Vec3 m_NonStrikerStumpPosition{0, 0, -10};

    void Init() override;
    void DeInit() override;
    void ResetBallSliderAndHidePointer(); // prepares the meter for the next ball
    static bool CanShowThePage();
    void UpdateSlopRegions(const CHitRegionInUse& regions);
    void UpdateBallSlider(float depth);
    void DisplayTimingFeedback(ETimingFeedback feedback);
    // called if the bowler has broken off the delivery
    void ShowDeadBall();
    void DisplayPointerPositionAndTimingFeedback(float depth, ETimingFeedback feedback);
    void SetPrecisionPointer(bool isShown);
    float GetPerfectZoneMidPointValue() const;
    float GetEarlyZoneValue() const;
    void SetPerfectLoftShotForTutorial();
    void SetEarlyGroundShotForTutorial();

protected:
    void Awake() override;
    void Start() override;
    void Update() override;

private:
    // The feedback on a stroke waits until the ball has left the bat, or has passed the batsman.
    bool IsTimingFeedbackPending = false;
    void FadeOut();
};
