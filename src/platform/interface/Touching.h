#pragma once
#include "platform/maths/Maths.h"

class Touchable;

bool IsTooSoon(Vec2 pixel); // a tap there would still belong to the page before
// How long no finger had come down there, within so many pixels; one that does so in this frame does not count.
float SecondsUntouched(Vec2 pixel, float around);
Ref<Touchable> HolderAt(Vec2 pixel); // who takes a finger that comes down there
Vec2 SpeedOf(int finger);            // in pixels a second: how fast it moves, or did when it lifted
