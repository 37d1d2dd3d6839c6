#include "bowling/CBowlingInput_DPad.h"
#include "bowling/CBowlingModuleHandler.h"
#include "bowling/CBowlingPitch.h"
#include "data/CGameSettings_Delivery.h"
#include "match/GameplayManager.h"
#include "platform/core/Describe.h"
#include "platform/core/Time.h"
#include "platform/input/Input.h"
#include "platform/interface/Interface.h"
#include "platform/interface/Touching.h"
#include "platform/physics/Physics.h"

Listeners<> CBowlingInput_DPad::OnMeterStart;
Listeners<Vec3, float, float> CBowlingInput_DPad::OnInputComplete;

void CBowlingInput_DPad::StartMeter() {
    auto& play = *GameplayManager::Instance();
    Marker = play.bowlingMarkerObject;
    ResetMeters();
    play.EnableBowlingMarker(true);
    GetInput = true;
    InputTime = 0;
    if (Hint) Hint->SetActive(true);
    if (SwingText) SwingText->Text = CBowlingModuleHandler::IsSpinnerBowler(CGameSettings::CurrentBowlerType) ? "TURN" : "SWING";
}
void CBowlingInput_DPad::ResetMeters() {
    RunningMeter = 0;
    BowlingSpeed = SwingDirection = 0;
    if (BowlingSpeedFill) BowlingSpeedFill->Fill = 0;
    if (SwingDirectionMeter) SwingDirectionMeter->SetSilently(0);
    TargetMarkerPosition = MarkerDefaultPosition;
    if (Marker) Marker->SetPosition(MarkerDefaultPosition);
    IsInputComplete = false;
    if (TypeBButton) TypeBButton->Object().SetActive(false);
}
void CBowlingInput_DPad::OnClickInputButton() {
    if (IsInputComplete) return;
    if (Pointer::Latency != 0) { // a touch arrives late, so the meter goes back to what the user saw
        Timer -= Pointer::Latency;
        UpdateMeterDisplay();
    }
    if (RunningMeter == 0) {
        if (TypeBButton) TypeBButton->Object().SetActive(true);
        GetInput = false;
        if (Hint) Hint->SetActive(false);
        ApproxMarkerPosition = Marker ? Marker->Position() : MarkerDefaultPosition;
    }
    OnMeterStart();
    Timer = 0;
    ++RunningMeter;
}

void CBowlingInput_DPad::Update() {
    if (Marker && !IsInputComplete) {
        Marker->SetPosition(MoveTowards(Marker->Position(), TargetMarkerPosition, MarkerMoveSpeed * Time::Delta()));
        Marker->SetActive(true); // shown again in each frame, because the camera's state machine hides the marker
    }
    if (GetInput)
        UpdateMarker();
    else if (RunningMeter > 0 && !IsInputComplete)
        UpdateMeter();
}
void CBowlingInput_DPad::UpdateMarker() {
    if (Pointer::WasPressed() && !IsTouchableElementAt(Pointer::Pixel())) {
        const auto hit = CBowlingPitch::RaycastPixel(Pointer::Pixel(), {"Pitch"});
        // A touch outside the pitch starts the speed meter. Quick taps on one spot are ignored, because they were meant for the
        // SKIP button, which has just disappeared.
        constexpr float seen = 0.4f, calm = 1.1f, spot = 60;
        const bool isMeant =
            InputTime > seen && SecondsSincePreviousTouchNear(Pointer::Pixel(), spot * Canvas::ScreenScale()) > calm;
        if (!hit) return isMeant ? OnClickInputButton() : void();
        TargetMarkerPosition = CBowlingPitch::ClampToStrikersHalf(hit->Point);
        TargetMarkerPosition.y = Marker ? Marker->Position().y : MarkerDefaultPosition.y;
    }
    if ((InputTime += Time::Delta()) >= TimeToSetMarker) OnClickInputButton();
}
void CBowlingInput_DPad::UpdateMeterDisplay() {
    if (RunningMeter == 1) {
        BowlingSpeed = SpeedMeterCurve.At(Timer);
        if (BowlingSpeedFill) BowlingSpeedFill->Fill = BowlingSpeed;
    } else if (RunningMeter == 2) {
        SwingDirection = std::sin(5 * Timer);
        if (SwingDirectionMeter) SwingDirectionMeter->SetSilently(SwingDirection);
    }
}
void CBowlingInput_DPad::UpdateMeter() {
    Timer += Time::Delta();
    if (RunningMeter <= 2) {
        UpdateMeterDisplay();
    } else {
        if (TypeBButton) TypeBButton->Object().SetActive(false);
        IsInputComplete = true;
        BowlingSpeed = std::max(BowlingSpeed, 0.1f);
        OnInputComplete(ApproxMarkerPosition, SwingDirection, BowlingSpeed);
        return;
    }
    if (RealJoystick && WasKeyPressed("Jump")) OnClickInputButton();
}

DESCRIBE(CBowlingInput_DPad, BowlingSpeedFill, SwingDirectionMeter, SwingText, TypeBButton, Hint, MarkerMoveSpeed,
         TimeToSetMarker, SpeedMeterCurve, RealJoystick)
DESCRIBE_ACTIONS(CBowlingInput_DPad, OnClickInputButton)
