#pragma once

namespace Assets {
// Returns the sorted names of the files in a folder of assets/, without their extensions.
std::vector<std::string> FileNamesWithoutExtension(const std::string& folder);
// Logs an error in an asset file, even while the log is off, because whoever edits the file needs to know.
void ReportAssetError(std::string_view text);
} // namespace Assets
