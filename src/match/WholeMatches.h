#pragma once

// True for matches from the first ball to the last, in any mode. Scripted situations, drills and lessons do not count: their
// difficulty was tuned separately, with lofted shots that always go where they are aimed.
bool IsWholeMatch();
// Of more than five overs an innings, or of days, and without targets of its own. There a wicket counts, a captain gets to know
// the strokes, and men get tired.
bool IsLongMatch();
