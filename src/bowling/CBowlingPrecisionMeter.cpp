/*
 * Runs a pointer along a meter until a touch stops it, then reports the precision and the zone to
 * the listeners. SetMeterRunning shows the meter and lays out its zones, Update moves the pointer
 * each frame, and the stopping touch schedules the hiding, which goes through SetMeterRunning
 * again. The second class swings a slider and keeps it next to the bowler on the screen; it shares
 * no state with the meter.
 */
#include "bowling/CBowlingPrecisionMeter.h"
#include "bowling/CBowler.h"
#include "bowling/CBowlingMeter.h"
#include "bowling/CNewBowlingControlPage.h"
#include "platform/core/Describe.h"
#include "platform/core/Time.h"
#include "platform/input/Input.h"
#include "platform/interface/Interface.h"
#include "platform/rendering/Rendering.h"

Listeners<float, BowlingPrecisionRegion> CBowlingPrecisionMeter::OnPrecisionPointerStop;

void CBowlingPrecisionMeter::Start() { m_PrecisionMeterUI->ReadRemoteZoneWidths(); }
void CBowlingPrecisionMeter::OnEnable() {
    if (!m_PrecisionMeterUI) return;
    m_PrecisionMeterUI->PrecisionPointer->Place = Vec2(0);
    SetMeterRunning(false);
}
// Set m_BowlerPrecision before starting the meter, since the zones are laid out from it here.
void CBowlingPrecisionMeter::SetMeterRunning(bool isOn) {
    m_StartPrecisionPointer = isOn;
    // A hiding still pending from the last ball would otherwise switch off a meter that has just
    // been started.
    CancelInvoke(&CBowlingPrecisionMeter::HidePrecisionMeter);
    m_PrecisionMeterUI->Object().SetActive(isOn);
    if (m_WhyCancelled) m_WhyCancelled->SetActive(false);
    if (isOn) m_PrecisionMeterUI->LayOutZones(m_BowlerPrecision);
}
void CBowlingPrecisionMeter::MovePrecisionPointer() {
    Timer += Time::Delta();
    // The touch is reported later than it happened, so the time is set back to place the pointer
    // where the user saw it.
    if (Pointer::WasPressed()) Timer -= Pointer::Latency;
    m_PrecisionMeterUI->MovePointerToTime(Timer * CBowlingMeter::PointerSpeedForPrecision(m_BowlerPrecision));
}
void CBowlingPrecisionMeter::Update() {
    if (!m_StartPrecisionPointer) return;
    MovePrecisionPointer();
    const auto below = Pointer::WasPressed() ? TouchedElementAt(Pointer::Pixel()) : Ref<SceneObject>();
    // A touch on another page, such as one on the pause button, does not stop the pointer.
    if (!Pointer::WasPressed() || (below && !below->InParents<CNewBowlingControlPage>())) return;
    // Cleared at once, so that further touches do not report a second result while the stopped
    // pointer is still visible.
    m_StartPrecisionPointer = false;
    // Must follow MovePrecisionPointer, so that the zone is read at the position corrected for
    // latency.
    PrecisionRegion = m_PrecisionMeterUI->RegionAtPointer(PrecisionPercentage);
    const bool isCancelled = PrecisionRegion == BowlingPrecisionRegion::Cancel;
    if (m_WhyCancelled) m_WhyCancelled->SetActive(isCancelled);
    // seconds for which the stopped pointer stays visible; longer if a message explains the cancelled ball
    Invoke(&CBowlingPrecisionMeter::HidePrecisionMeter, isCancelled ? 2.5f : 0.5f);
    OnPrecisionPointerStop(PrecisionPercentage, PrecisionRegion);
}

void CBowlingPrecisionBar::Update() {
    Timer += Time::Delta();
    // Maps the sine from -1 to 1 onto the slider's 0 to 1. It starts at 0.5, and a full swing
    // takes about 3.14 seconds.
    if (Slider) Slider->SetSilently((std::sin(2 * Timer) + 1) / 2);
    const auto camera = Camera::Main();
    const auto bar = Object().Get<Rectangle>();
    if (!CurrentBowler || !camera || !bar) return;
    const Vec3 place = camera->ToViewport(CurrentBowler->Object().Position() + Offset);
    // Equal anchors pin the bar to one point given as a fraction of the screen, so the place does
    // not depend on the resolution.
    bar->AnchorMin = bar->AnchorMax = Vec2(place);
    bar->Place = Vec2(0);
}

DESCRIBE(CBowlingPrecisionMeter, m_PrecisionMeterUI, m_WhyCancelled)
DESCRIBE(CBowlingPrecisionBar, Slider, XOffset, YOffset)
