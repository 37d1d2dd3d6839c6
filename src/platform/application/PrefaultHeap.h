// Prefaults memory, so that the game need not wait for the system when it allocates.
#pragma once

// A thread touches new heap pages before the game does. Otherwise a frame that allocates much, such as the first one on a
// ground, mostly waits for page faults. Freed memory stays with the process.
void PrefaultHeap();
