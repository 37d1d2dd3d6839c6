#pragma once
#include "foundation/VQ_UIPage.h"
#include "platform/maths/Maths.h"

class CHitRegionInUse;
class Label;
class Slider;
enum class CGameSettings_ETimingFeedback;

// The striker's timing zones along the pitch, the ball on its way through them, and what came of the stroke.
class CBattingPrecisionMeter : public VQ_UIPage {
public:
    using ETimingFeedback = CGameSettings_ETimingFeedback;
    // Each zone's bar fills from the bowler's stumps to the zone's end; the shorter ones lie on top.
    Ref<Slider> m_RegionEarlyEdgeSlider, m_RegionEarlySlider, m_RegionPerfectSlider, m_RegionLateSlider, m_RegionLateEdgeSlider;
    Ref<Slider> m_BallSlider;
    Ref<SceneObject> m_PointerUI;
    Ref<Label> m_TimingFeedBack;
    Ref<SceneObject> m_Bar;                             // makes room for the word
    const CHitRegionInUse* m_cHitRegionInUse = nullptr; // from which the zones were drawn
    Vec3 m_NonStrikerStumpPosition{0, 0, -10};

    void Init() override;
    void DeInit() override;
    void ResetBallSliderAndHidePointer(); // for the next ball
    static bool CanShowThePage();
    void UpdateSlopRegions(const CHitRegionInUse& regions);
    void UpdateBallSlider(float depth);
    void DisplayTimingFeedback(ETimingFeedback feedback);
    void TellDeadBall(); // there was nothing to hit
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
    bool IsWordDue = false; // a stroke is judged once the ball has left the bat, or passed it
    void FadeAway();
};
