// Saves files without making the frame wait for the disk.
#pragma once

// Does the same as DataFolder::Write, but on a background thread if the game has a window. DataFolder::Read returns the newest
// bytes even before they are on the disk. Failures are logged.
void WriteInBackground(std::string_view file, std::string bytes);
void FinishBackgroundWrites(); // waits for all background writes; to be called before the program ends
