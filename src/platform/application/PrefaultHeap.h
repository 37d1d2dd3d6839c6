// Maps heap memory in advance, so that the game does not wait for the system when it allocates.
#pragma once

// From this call on, a background thread touches new heap pages before the game does. Otherwise a frame that allocates much, such
// as the first one in a stadium, mostly waits for page faults. Freed memory stays with the process.
void PrefaultHeap();
