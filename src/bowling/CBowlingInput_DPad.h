#pragma once
#include "platform/core/Listeners.h"
#include "platform/maths/Maths.h"

class Button;
class Label;
class Picture;
class Slider;

// The player taps the pitch where the ball shall land, then presses a button three times: it starts the speed, stops it and
// starts the swing, stops that.
class CBowlingInput_DPad : public Behaviour {
public:
    static Listeners<> OnMeterStart;                      // at each press
    static Listeners<Vec3, float, float> OnInputComplete; // where to, swing from -1 to 1, speed from 0.1 to 1
    static constexpr Vec3 MarkerDefaultPosition{0, 0.1f, 3.5f};

    Ref<Picture> BowlingSpeedFill;
    Ref<Slider> SwingDirectionMeter;
    Ref<Label> SwingText; // what the bowler does with the ball
    Ref<Button> TypeBButton;
    Ref<SceneObject> Hint;                          // while the marker can be placed
    float MarkerMoveSpeed = 5, TimeToSetMarker = 4; // metres a second; seconds
    Curve SpeedMeterCurve;
    bool RealJoystick = false; // its button is the input button

    Ref<SceneObject> Marker;
    float BowlingSpeed = 0, SwingDirection = 0;
    Vec3 ApproxMarkerPosition{0}, TargetMarkerPosition{0};
    int RunningMeter = 0; // presses so far
    bool IsInputComplete = false, GetInput = false;
    float Timer = 0, InputTime = 0; // of the running meter, and of the marker

    void SetActive(bool isActive) { Object().SetActive(isActive); }
    void StartMeter();
    void ResetMeters();
    void OnClickInputButton();

protected:
    void Update() override;

private:
    void PlaceMarker();
    void RunMeter();
    void ShowMeter();
};
