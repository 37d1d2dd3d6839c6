/*
 * Turns its object by the same angle on every fixed update and shows a running count.
 */
#include "multiplayer/TickMover.h"

#include "platform/core/Describe.h"
#include "platform/interface/Interface.h"

void TickMover::Start() {
    // With a step of 0.02 s this is 7.2 degrees, so a full turn takes one second.
    rotationPerTick = {0, 0, Time::FixedStep * 360};
    if (const auto below = Object().InChildren<Label>(); !below.empty())
        tickText = below.front();
    else
        tickText = Object().InParents<Label>();
    if (tickText) tickText->Text.clear();
}
void TickMover::FixedUpdate() {
    Object().SetLocalRotation(FromEuler(ToEuler(Object().LocalRotation()) - rotationPerTick));
    if (tickText) tickText->Text = std::to_string(++Frame);
}
DESCRIBE(TickMover)
