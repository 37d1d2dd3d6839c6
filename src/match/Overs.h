// Conversions between balls and overs. An over has six balls, unless a developer has set another number.
#pragma once

namespace Overs {
int Balls();       // balls of one over
int In(int balls); // completed overs
int OfInnings();   // in a test match: overs of one day
// balls after which an innings ends; unlimited in a test match
int Limit();
// Balls that an innings is expected to take. In a test match four innings share five days, so this is 5/4 of a day.
int Usual();
// `balls` bowled so far: true before the first ball and after each completed over
inline bool IsBetween(int balls) { return balls % Balls() == 0; }
} // namespace Overs
