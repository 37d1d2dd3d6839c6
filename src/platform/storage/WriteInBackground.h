// Saving without waiting for the disk, which takes longer than a frame.
#pragma once

// As DataFolder::Write, but with a window on a background thread. Reads return what was written last; failures are logged.
void WriteInBackground(std::string_view file, std::string bytes);
void FinishWriting(); // before the end
