// Balls and overs. An over has six balls, unless a developer's switch says otherwise.
#pragma once

namespace Overs {
int Balls();       // of one over
int In(int balls); // whole ones
int OfInnings();
inline bool IsBetween(int balls) { return balls % Balls() == 0; } // none has begun, or the last one is over
} // namespace Overs
