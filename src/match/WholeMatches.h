#pragma once

// True for matches from the first ball to the last, in any mode. Scripted situations, drills and lessons do not count: their
// difficulty was tuned separately, with lofted shots that always go where they are aimed.
bool IsWholeMatch();
// True for whole matches of more than five overs an innings, and for test matches, but not for modes with their own targets. In
// these matches batsmen protect their wickets, captains adapt to the strokes, and players get tired.
bool IsLongMatch();
