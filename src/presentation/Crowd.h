// The sounds of the crowd at the events of a match. These functions do nothing in a game without sounds.
#pragma once
#include "presentation/SoundEnums.h"

namespace Crowd {
void StartHum(); // background noise that lasts for the whole match
void Stop();
void CheerShot(bool isInAir);   // cheers a good shot while it is still open whether the ball brings runs or a catch
void CheerBoundary(bool isSix); // cheers when the ball crosses the rope; does not interrupt other sounds
void CheerWicket();
void CheerLoudly(CSFX_Type otherwise); // plays a random loud cheer, or `otherwise` while `UseNewSfxClips` is off
} // namespace Crowd
