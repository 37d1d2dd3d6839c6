#pragma once

namespace Assets {
// the files in a folder of assets/, sorted by name and without endings
std::vector<std::string> FilesIn(const std::string& folder);
// Logs an error in an asset file, even while the log is off, because whoever edits the file needs to know.
void ReportError(std::string_view text);
} // namespace Assets
