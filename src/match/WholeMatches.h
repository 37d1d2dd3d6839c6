#pragma once

// From the first ball to the last, in any mode. Situations, drills and lessons are no whole matches: how hard they are was tried
// out for each, with lofts that always go where they are aimed.
bool IsWholeMatch();
