#pragma once
#include "platform/maths/Maths.h"

class Touchable;

float DragThreshold(); // in pixels; a shaky finger must be able to tap without starting a drag, at any pixel density
bool IsMeantForPreviousPage(Vec2 pixel); // whether a quick tap at this pixel was meant for the page that has just closed
// Seconds since the last touch that began within `maxPixelDistance` pixels of this place, or 100. Only the last two touches on
// the whole screen count, and none that begins in this frame.
float SecondsSincePreviousTouchNear(Vec2 pixel, float maxPixelDistance);
Ref<Touchable> TouchableAtOrNear(Vec2 pixel); // a touch that just misses a small element counts as a touch on it
Vec2 FingerSpeed(int finger);                 // pixels per second; for a finger that has lifted, its last speed
