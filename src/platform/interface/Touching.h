#pragma once
#include "platform/maths/Maths.h"

class Touchable;

bool IsMeantForPreviousPage(Vec2 pixel); // whether a quick tap at this pixel was meant for the page that has just closed
// Seconds since one of the last two touches, if it began within `around` pixels of this place, otherwise 100. Touches that begin
// in this frame do not count.
float SecondsSinceTouch(Vec2 pixel, float around);
Ref<Touchable> TouchableAt(Vec2 pixel); // the element that a touch at this pixel would go to
Vec2 FingerSpeed(int finger);           // pixels per second; for a finger that has lifted, its last speed
