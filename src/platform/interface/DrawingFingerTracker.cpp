#include "platform/interface/DrawingFingerTracker.h"
#include "platform/input/Input.h"
#include "platform/interface/Interface.h"

DrawingFingerTracker::Phase DrawingFingerTracker::Update(const std::function<bool(Vec2)>& mayBegin) {
    constexpr float Rests = 18; // layout units: a finger that has moved less is resting, and draws no line yet
    const auto& all = Pointer::Fingers();
    const bool isOnItsWay = IsFingerDown && glm::distance(Start, Current) > Rests * Canvas::ScreenScale();
    const auto next = std::ranges::find_if(all, [&](const auto& finger) { return finger.WasPressed && mayBegin(finger.Pixel); });
    if (next != all.end() && !isOnItsWay) {
        Number = next->Number;
        Start = Current = next->Pixel;
        IsFingerDown = true;
        return Phase::Begins;
    }
    if (!IsFingerDown) return Phase::None;
    const auto own = std::ranges::find(all, Number, &Pointer::Finger::Number);
    if (own != all.end()) Current = own->Pixel;
    IsFingerDown = own != all.end() && own->IsHeld;
    return IsFingerDown ? Phase::Moves : Phase::Ends;
}
