#pragma once
#include "platform/core/Listeners.h"
#include "platform/maths/Maths.h"

class Button;
class Label;
class Picture;
class Slider;

// Bowling control with two meters. The user taps the pitch where the ball shall land, and then presses a button three times: the
// first press starts the speed meter, the second one stops it and starts the swing meter, and the third one stops the swing
// meter.
class CBowlingInput_DPad : public Behaviour {
public:
    static Listeners<> OnMeterStart;                      // called at each press of the meters' button
    static Listeners<Vec3, float, float> OnInputComplete; // arguments: landing point, swing from -1 to 1, speed from 0.1 to 1
    static constexpr Vec3 MarkerDefaultPosition{0, 0.1f, 3.5f};

    Ref<Picture> BowlingSpeedFill;
    Ref<Slider> SwingDirectionMeter;
    Ref<Label> SwingText; // "TURN" for spinners, "SWING" for other bowlers
    Ref<Button> TypeBButton;
    Ref<SceneObject> Hint; // shown while the user can place the marker
    // Speed of the marker in metres a second, and seconds until the speed meter starts by itself.
    float MarkerMoveSpeed = 5, TimeToSetMarker = 4;
    Curve SpeedMeterCurve;
    bool RealJoystick = false; // if true, the key "Jump" also presses the button

    Ref<SceneObject> Marker;
    float BowlingSpeed = 0, SwingDirection = 0;
    Vec3 ApproxMarkerPosition{0}, TargetMarkerPosition{0};
    int RunningMeter = 0; // presses so far: 1 while the speed meter runs, 2 for the swing meter
    bool IsInputComplete = false, GetInput = false;
    float Timer = 0, InputTime = 0; // seconds since the current meter started, and since the marker can be placed

    void SetActive(bool isActive) { Object().SetActive(isActive); }
    void StartMeter();
    void ResetMeters();
    void OnClickInputButton();

protected:
    void Update() override;

private:
    void UpdateMarker();
    void UpdateMeter();
    void UpdateMeterDisplay();
};
