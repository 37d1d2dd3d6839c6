// Saves files without making the frame wait for the disk.
#pragma once

// Does the same as GameDataFolder::Write, but on a background thread while the game's window is visible. GameDataFolder::Read
// waits for the thread, so it returns the new bytes. Failures are logged.
void WriteInBackground(std::string_view file, std::string bytes);
void WaitForBackgroundWrites(); // waits for all background writes; to be called before the program ends
