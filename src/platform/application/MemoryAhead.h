// Memory that the system has given already when the game needs it.
#pragma once

// Another core takes it: a frame in which much is new, such as the first of a ground, would otherwise mostly wait for the system
// to clear pages. What is let go stays with the program, too.
void TakeMemoryAhead();
