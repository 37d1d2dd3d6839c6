#pragma once
#include "bowling/BowlingEnums.h"
#include "platform/core/Listeners.h"
#include "platform/maths/Maths.h"

class CBowler;
class CBowlingMeter;
class Slider;

class CBowlingPrecisionMeter : public Behaviour { // shown after a swipe on the pitch; a touch anywhere stops the pointer
public:
    // Arguments: the precision in per cent, and the zone where the pointer stopped.
    static Listeners<float, BowlingPrecisionRegion> OnPrecisionPointerStop;
    Ref<CBowlingMeter> m_PrecisionMeterUI;
    Ref<SceneObject> m_WhyCancelled; // message that the ball is cancelled, because the pointer stopped in a grey zone
    float m_BowlerPrecision = 50;
    float Timer = 0; // in seconds; not reset between two balls
    BowlingPrecisionRegion PrecisionRegion = BowlingPrecisionRegion::NoBall;
    float PrecisionPercentage = 100;

    bool StartPrecisionPointer() const { return m_StartPrecisionPointer; }
    void SetMeterRunning(bool isOn);
    void SetActive(bool isActive) { Object().SetActive(isActive); }
    void MovePrecisionPointer();

protected:
    void Start() override;
    void OnEnable() override;
    void Update() override;

private:
    void HidePrecisionMeter() { SetMeterRunning(false); }
    bool m_StartPrecisionPointer = false;
};

// a slider beside the bowler that moves up and down while the precision meter runs
class CBowlingPrecisionBar : public Behaviour {
public:
    Ref<::Slider> Slider;
    float Timer = 0, XOffset = 0.5f, YOffset = 1.2f; // the offsets place the slider beside the bowler, in metres
    Vec3 Offset{0};
    Ref<CBowler> CurrentBowler;

    void EnablePrecisionBar(bool isShown) { Object().SetActive(isShown); }
    void SetSide(bool toLeft) { Offset = {toLeft ? -XOffset : XOffset, YOffset, 0}; }
    void AttachToBowler(Ref<CBowler> bowler) { CurrentBowler = bowler; }

protected:
    void Update() override;
};
