#include "bowling/BowlingMarker.h"
#include "platform/core/Describe.h"
#include "platform/core/Time.h"

void BowlingMarker::Start() {
    if (!Marker) Marker = &Object();
    BaseScale = Marker->LocalScale();
}
void BowlingMarker::Update() {
    Timer += Time::Delta();
    Marker->SetLocalScale(BaseScale * ((std::cos(4 * Timer) + 1) * 0.125f + 0.75f));
}

DESCRIBE(BowlingMarker, Marker)
