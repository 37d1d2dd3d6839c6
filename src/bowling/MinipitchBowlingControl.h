#pragma once
#include "bowling/BowlingEnums.h"
#include "platform/core/Listeners.h"
#include "platform/interface/DrawingFinger.h"
#include "platform/maths/Maths.h"

class CBowlingMeter;
class CNewBowlingControlPage;
class Label;
class Picture;
class Rectangle;
class Stroke;

// The usual way to bowl, on a small pitch seen from the bowler's end. The player stops a pointer where the ball shall land, draws
// a line past it, quickly for a fast ball, and stops the pointer of the meter.
class MinipitchBowlingControl : public Behaviour {
public:
    enum class ControlState { SettingUp, SetupComplete, MovePointer, LineDrawing, SwitchPage, MovePrecisionPointer, Finish };
    struct Release {
        BowlingPrecisionRegion Region;
        float Percentage;
        bool IsFromLeftSide;
    };
    // Where it lands; where the line passes the marker and where it ends, in pixels; no speed of its own.
    static Listeners<Vec3, Vec3, Vec3, float> OnMinipitchBowlingInputComplete;

    Ref<SceneObject> MainPanel, FieldingPreset, m_MiniGround, PitchUI;
    Ref<SceneObject> Feedback; // what kind of ball it was
    Ref<Label> FeedbackText;
    bool IsBowlingFeedbackEnabled = true;
    int FirstRelease = 0; // where a new player let go: as WhereItStopped tells
    Ref<SceneObject> PointerStopButtonObj;
    Ref<Rectangle> PitchPointer, PitchMarker, TopPitchingRegion, BottomPitchingRegion;
    Curve MotionCurve; // of the pointer, from seconds to a part of the way down
    Ref<SceneObject> BowlingCrease, BowlingCrease_Glowing;
    Ref<Picture> TouchPreviewAtBowlingCrease, TouchPreviewAtPitchPoint; // where the line has crossed
    Ref<Picture> Passing;                        // where it will pass the wicket, if it goes as it is drawn
    Ref<Rectangle> bowlingCrease, battingCrease; // a line begins below and ends above
    Ref<Rectangle> hand;                         // shows how to draw it
    float gestureSpeed = 4, handDrawLineOffset = 13;
    int wrongdrawLimit = 2;
    Ref<Stroke> LineRenderer;
    Ref<CBowlingMeter> m_PrecisionMeterUI;
    Ref<SceneObject> m_PrecisionMeterButton;
    Ref<SceneObject> HintText; // when the meter waits for long
    float HintDelay = 3;
    Ref<CNewBowlingControlPage> Page;

    ControlState State = ControlState::SettingUp;
    float Timer = 0, TimerForBowlingSpeed = 0;
    float BowlerPrecision = 50, MiniPitchPointerSpeed = 1, PrecisionPointerSpeed = 1;
    std::vector<Vec2> Points; // of the line, in pixels
    bool DrawLine = false, IsFirstPointSet = false, IsSecondPointSet = false, canHelpToDrawLine = false;
    Vec2 initialMousePosition{0}, endMousePosition{0}, SwipeEndAt{0};
    BowlingPrecisionRegion PrecisionRegion = BowlingPrecisionRegion::NoBall;
    float PrecisionPercentage = 100;
    bool IsBowlingFromLeftSide = false;

    bool Active() const { return Object().IsActive(); }
    void SetActive(bool isActive) { Object().SetActive(isActive); }
    void GetInput();
    void OnPointerStop();
    void OnPrecisionMeterButtonClicked();
    void DisableInput();
    void ResetState() { State = ControlState::SettingUp; }
    Release GetValue() const { return {PrecisionRegion, PrecisionPercentage, IsBowlingFromLeftSide}; }
    ControlState GetCurrentControlState() const { return State; }
    int WrongDrawCount() const { return Wrong; }
    void SetWrongDrawCount(int count);
    Vec3 LandingPoint() const; // on the real pitch

protected:
    void Start() override;
    void OnEnable() override;
    void Update() override;

private:
    Rect Area() const; // where a ball may land, in pixels
    void SweepPitch();
    void ShowStopButton();
    void FollowFinger();
    void ContinueLine();
    void EndLine();
    void ClearLine();
    void ShowLine();
    void ShowPassing(Vec2 finger);
    bool IsFromLeft() const; // of the bowler's wicket
    void MoveHand();
    void SetPace();
    static std::string Told(Vec3 landing, const std::string& judgement); // behind the length, as one sentence
    void Put(const Ref<Picture>& preview, Vec2 pixel);
    static Routine Flash(Ref<Picture> preview);
    DrawingFinger Finger;
    int Wrong = 0;
    RoutineHandle Flashes[2];
};
