#pragma once
#include "bowling/BowlingEnums.h"
#include "foundation/VQ_UIPage.h"
#include "netmatch/BowlingLogic.h"

class CBowlingMeter;
class Label;
class Rectangle;
class Stroke;
class TouchArea;

namespace tAvmo::CricketGame {
// Controls for the user who bowls in the one-over online match. The user stops a pointer where the ball is to land, draws a line
// up the small pitch past that point (quickly for a fast ball), and stops the pointer of the precision meter.
class MPUIBowlingInputPage : public VQ_UIPage {
public:
    enum class ControlState { SettingUp, SetupComplete, MovePointer, LineDrawing, SwitchPage, MovePrecisionPointer, Finish };
    Ref<SceneObject> MainPanel, PitchUI, PointerStopButton, pricisionMeterButton, Feedback, BowlingCrease_Glowing;
    Ref<Rectangle> Area; // the part of the small pitch on which the ball may land
    Ref<Rectangle> PitchPointer, PitchMarker, battingCrease, bowlingCrease;
    // dots where the drawn line crosses the bowling crease and the marker
    Ref<Rectangle> TouchPreviewAtBowlingCrease, TouchPreviewAtPitchPoint;
    Ref<TouchArea> Finger;
    Ref<Stroke> LineRenderer;
    Ref<CBowlingMeter> Meter;
    Ref<Label> FeedbackText;
    // Moves the pointer up and down: x is the time in seconds, y the pointer's height as a share of the height of `Area`.
    Curve MotionCurve;
    Vec2 m_ZPositionRange{0.52f, 0.93f}, m_XPositionRange{0.15f, 0.85f}, m_BowlingSpeedRange{0.45f, 1};
    std::function<void(const GameLogic::BowlerInput&)> OnDoBowling;
    Listeners<> InputStarted, InputDone;

    void Init() override;
    void OnPointerStopped();
    void OnPrecisionMeterButtonClicked();
    ControlState State() const { return CurrentState; }

protected:
    void Awake() override;
    void Update() override;

private:
    // durations of the swipes that give the fastest and the slowest ball
    static constexpr float FastestSwipeSeconds = 0.1f, SlowestSwipeSeconds = 1.2f;
    void BeginSwipe(Vec2 pixel);
    void ContinueSwipe(Vec2 pixel);
    void EndSwipe(Vec2 pixel);
    void ClearSwipeLine();
    void ShowSwipeLine();
    void SetPaceFromSwipe();
    ControlState CurrentState = ControlState::SettingUp;
    float Timer = 0, SwipeSeconds = 0;
    std::vector<Vec2> Points;                                 // the drawn line, in pixels
    std::optional<Vec2> DrawnLineAtCrease, DrawnLineAtMarker; // where `Points` cross the bowling crease and the marker
    GameLogic::BowlerInput Input;
};
} // namespace tAvmo::CricketGame
