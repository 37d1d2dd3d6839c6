// The crowd at the great moments of the match, if there is sound.
#pragma once
#include "presentation/SoundEnums.h"

namespace Crowd {
void Hum(); // under everything, as long as the match lasts
void Leave();
void Rise(bool isInAir);        // a good stroke: nobody knows yet whether it is six or out
void CheerBoundary(bool isSix); // as it crosses the rope, over whatever else is heard
void CheerWicket();
void Cheer(CSFX_Type otherwise); // at anything else; the other one is for who has chosen the older sounds
} // namespace Crowd
