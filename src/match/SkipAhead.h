#pragma once

// Who skips what follows a ball wants the next ball: celebration, replay and walk off go with the same press.
namespace SkipAhead {
void Begin();
bool IsOn();          // no scene begins: it would flash up before it is skipped
void GoOn();          // after what nobody skips, such as the choice of the next batsman
bool Takes();         // what would offer SKIP now is skipped in its place
bool MayHurry();      // somebody plays here, and nobody elsewhere waits for what this device shows
bool IsFieldTapped(); // beside every button: whoever does it while nothing can happen any more wants the next ball as well
} // namespace SkipAhead
