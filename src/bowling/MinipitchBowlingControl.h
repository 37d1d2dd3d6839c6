#pragma once
#include "bowling/BowlingEnums.h"
#include "platform/core/Listeners.h"
#include "platform/interface/DrawingFingerTracker.h"
#include "platform/maths/Maths.h"

class CBowlingMeter;
class CNewBowlingControlPage;
class Label;
class Picture;
class Rectangle;
class Stroke;

// The default bowling control: a small pitch seen from the bowler's end. The user stops a moving pointer to choose the length,
// and draws a line to choose side, direction and speed. Then the user stops the pointer of the precision meter.
class MinipitchBowlingControl : public Behaviour {
public:
    enum class ControlState { SettingUp, SetupComplete, MovePointer, LineDrawing, SwitchPage, MovePrecisionPointer, Finish };
    struct Release {
        BowlingPrecisionRegion Region;
        float Percentage;
        bool IsBowledFromLeft;
    };
    // Arguments: the landing point, the pixel where the line passes it, the pixel where the line ends, and a speed that is always
    // 0, because this control sets the speed itself.
    static Listeners<Vec3, Vec3, Vec3, float> OnMinipitchBowlingInputComplete;

    Ref<SceneObject> MainPanel, FieldingPreset, m_MiniGround, PitchUI;
    Ref<SceneObject> Feedback; // tells length, speed and quality of the ball
    Ref<Label> FeedbackText;
    bool IsBowlingFeedbackEnabled = true;
    int ReleaseTimingSign = 0; // -1 if the ball was released too early, 0 in the perfect zone, 1 too late
    Ref<SceneObject> PointerStopButtonObj;
    Ref<Rectangle> PitchPointer, PitchMarker, TopPitchingRegion, BottomPitchingRegion;
    Curve MotionCurve; // maps seconds to the pointer's position, from 0 (top) to 1 (bottom)
    Ref<SceneObject> BowlingCrease, BowlingCrease_Glowing;
    // mark where the user's line crosses the bowling crease, and where the ball will land
    Ref<Picture> TouchPreviewAtBowlingCrease, TouchPreviewAtPitchPoint;
    Ref<Picture> Passing;                        // shows where the ball would pass the striker's wicket
    Ref<Rectangle> bowlingCrease, battingCrease; // a line must begin below the bowling crease and end above the batting crease
    Ref<Rectangle> hand;                         // animated hand that shows how to draw the line
    float gestureSpeed = 4, handDrawLineOffset = 13;
    int wrongdrawLimit = 2;
    Ref<Stroke> LineRenderer;
    Ref<CBowlingMeter> m_PrecisionMeterUI;
    Ref<SceneObject> m_PrecisionMeterButton;
    Ref<SceneObject> HintText; // shown if the user does not stop the precision meter for `HintDelay` seconds
    float HintDelay = 3;
    Ref<CNewBowlingControlPage> Page;

    ControlState State = ControlState::SettingUp;
    float Timer = 0, TimerForBowlingSpeed = 0;
    float BowlerPrecision = 50, MiniPitchPointerSpeed = 1, PrecisionPointerSpeed = 1;
    std::vector<Vec2> Points; // points of the user's line, in pixels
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
    int WrongDrawCount() const { return FailedLineDrawings; }
    void UpdateLineDrawingHelp(int count);
    Vec3 LandingPoint() const; // converts the marked point on the small pitch to the real pitch

protected:
    void Start() override;
    void OnEnable() override;
    void Update() override;

private:
    Rect Area() const; // the part of the small pitch where a ball may land, in pixels
    void AnimatePitchPointer();
    void FadeInStopButton();
    void UpdateLineDrawing();
    void ExtendDrawnLine();
    void FinishDrawnLine();
    void ClearDrawnLine();
    void ShowDrawnLine();
    void ShowBallPositionAtStumps(Vec2 finger);
    bool IsBowledFromLeft() const;
    void MoveHintHand();
    void SetPace();
    static std::string DescribeBall(Vec3 landing, const std::string& judgement); // such as "Yorker, released too late"
    void MovePreview(const Ref<Picture>& preview, Vec2 pixel);
    static Routine FadeOutPreview(Ref<Picture> preview);
    DrawingFingerTracker Finger;
    int FailedLineDrawings = 0;
    RoutineHandle TouchPreviewFadeRoutines[2];
};
