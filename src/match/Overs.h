// Balls and overs. An over has six balls, unless a developer's switch says otherwise.
#pragma once

namespace Overs {
int Balls();       // of one over
int In(int balls); // whole ones
int OfInnings();   // in a test match of a day
int Limit();       // in balls: an innings ends with the last of them. In a test match none does
int Usual();       // in balls: what an innings may take. Five days of a test match have to do for four
inline bool IsBetween(int balls) { return balls % Balls() == 0; } // none has begun, or the last one is over
} // namespace Overs
