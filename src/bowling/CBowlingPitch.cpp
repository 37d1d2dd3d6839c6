#include "bowling/CBowlingPitch.h"

#include "platform/core/Describe.h"

DESCRIBE(CBowlingPitch)

Listeners<Vec3> CBowlingPitch::OnPitchDragBegin;
Listeners<Vec3, Vec3, Vec3, float> CBowlingPitch::OnPitchDragEnd;
Listeners<Ref<CBowlingPitch>> CBowlingPitch::OnPitchLoaded;

void CBowlingPitch::Start() {
    pitchPosition = Object().LocalPosition();
    OnPitchLoaded(this);
}
void CBowlingPitch::SwitchSide(float yRot) { // the surface lies flat: its y runs along the pitch
    pitchPosition.y = yRot == 0 ? -std::abs(pitchPosition.y) : std::abs(pitchPosition.y);
    Object().SetLocalPosition(pitchPosition);
}
void CBowlingPitch::GetInput() { NOT_BUILT(); }
float CBowlingPitch::GetDragSpeed() const {
    NOT_BUILT();
    return 0;
}
