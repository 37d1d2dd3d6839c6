#pragma once

// From the first ball to the last, in any mode. Situations, drills and lessons are no whole matches: how hard they are was tried
// out for each, with lofts that always go where they are aimed.
bool IsWholeMatch();
// Of more than five overs an innings, or of days, and without targets of its own. There a wicket counts, a captain gets to know
// the strokes, and men get tired.
bool IsLongMatch();
