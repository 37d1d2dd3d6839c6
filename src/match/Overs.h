// Conversions between balls and overs. An over has six balls, unless a developer has set another number.
#pragma once

namespace Overs {
int BallsPerOver();
int CompletedIn(int balls);
int PerInnings(); // in a test match: overs of one day
// balls after which an innings ends; unlimited in a test match
int MaxBallsPerInnings();
// Balls that an innings is expected to take. In a test match this is 5/4 of a day, because four innings share five days.
int ExpectedBallsPerInnings();
// `balls` bowled so far: true before the first ball and after each completed over
inline bool IsBetweenOvers(int balls) { return balls % BallsPerOver() == 0; }
} // namespace Overs
