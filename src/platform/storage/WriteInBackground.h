// Saves files without making the frame wait for the disk.
#pragma once

// Does the same as GameDataFolder::Write, but on a background thread while the game's window is visible. GameDataFolder::Read
// waits for the thread, so it returns the new bytes. Failures are logged.
void WriteInBackground(std::string_view file, std::string bytes);
void WaitForBackgroundWrites(); // waits for all background writes; to be called before the program ends
// Whether everything that was saved is on the disk. In a browser all files are in memory at first, and the page copies them to
// the browser's database after each frame.
bool AreSavesOnDisk();
