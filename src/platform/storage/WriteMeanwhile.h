// Saving without waiting for the disk, which takes longer than a frame.
#pragma once

// As DataFolder::Write, but another core does it where somebody sees the frames. Whoever asks for the file gets what was written
// last; a failure is told in the log.
void WriteMeanwhile(std::string_view file, std::string bytes);
void FinishWriting(); // before the end
