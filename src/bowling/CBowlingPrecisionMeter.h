#pragma once
#include "bowling/BowlingEnums.h"
#include "platform/core/Listeners.h"
#include "platform/maths/Maths.h"

class CBowler;
class CBowlingMeter;
class Slider;

class CBowlingPrecisionMeter : public Behaviour { // after a swipe over the pitch: any touch stops its pointer
public:
    static Listeners<float, BowlingPrecisionRegion> OnPrecisionPointerStop; // with its precision in percent
    Ref<CBowlingMeter> m_PrecisionMeterUI;
    Ref<SceneObject> m_WhyCancelled; // tells who let go in the grey that this ball is not bowled
    float m_BowlerPrecision = 50;
    float Timer = 0; // runs on from ball to ball
    BowlingPrecisionRegion PrecisionRegion = BowlingPrecisionRegion::NoBall;
    float PrecisionPercentage = 100;

    bool StartPrecisionPointer() const { return m_StartPrecisionPointer; }
    void SetStartPrecisionPointer(bool isOn);
    void SetActive(bool isActive) { Object().SetActive(isActive); }
    void MovePrecisionPointer();

protected:
    void Start() override;
    void OnEnable() override;
    void Update() override;

private:
    void HideMeter() { SetStartPrecisionPointer(false); }
    bool m_StartPrecisionPointer = false;
};

class CBowlingPrecisionBar : public Behaviour { // goes up and down beside the bowler meanwhile
public:
    Ref<::Slider> Slider;
    float Timer = 0, XOffset = 0.5f, YOffset = 1.2f; // metres
    Vec3 Offset{0};
    Ref<CBowler> CurrentBowler;

    void EnablePrecisionBar(bool isShown) { Object().SetActive(isShown); }
    void SetSide(bool toLeft) { Offset = {toLeft ? -XOffset : XOffset, YOffset, 0}; }
    void AttachToBowler(Ref<CBowler> bowler) { CurrentBowler = bowler; }

protected:
    void Update() override;
};
