/*
 * Reads, replaces, deletes, renames and lists files below one data folder, either at once or on a
 * background thread. A file name is first turned into a checked path, and a pending write of that
 * path is awaited before the file is read or changed. Pending writes live in a map from path to
 * future, and the last background write is remembered so that equal bytes are not written twice.
 * Both are shared without a lock, so the functions belong on one thread; the background job works
 * on its own copies and touches neither.
 */
#include <fcntl.h>
#include <pwd.h>
#include <sys/stat.h>
#include <unistd.h>

#include <filesystem>
#include <fstream>

#include "platform/application/Application.h"
#include "platform/application/Window.h"
#include "platform/core/BackgroundJobs.h"
#include "platform/core/Engine.h"
#include "platform/storage/Storage.h"
#include "platform/storage/WriteInBackground.h"
#ifdef __EMSCRIPTEN__
#include <emscripten.h>
#endif

namespace fs = std::filesystem;

namespace {
// An empty text means that no folder has been chosen yet. As a static inside a function it is
// ready even when another static initialiser asks for it.
std::string& CurrentDataFolder() {
    static std::string folder;
    return folder;
}

std::string DefaultDataFolder() {
    if (const char* home = std::getenv("XDG_DATA_HOME"); home && *home) return std::string(home) + "/cricket";
    if (const char* home = std::getenv("HOME"); home && *home) return std::string(home) + "/.local/share/cricket";
    // A service may start the game without HOME. The system's list of users still has the home folder.
    const auto* user = getpwuid(getuid());
    // A service account may list a home folder that does not exist. Then the game uses "data"
    // below the working directory.
    std::error_code ignored;
    if (user && fs::is_directory(user->pw_dir, ignored)) return std::string(user->pw_dir) + "/.local/share/cricket";
    return "data";
}

std::optional<fs::path> PathInDataFolder(std::string_view file) {
    // The name is normalised as text, without looking at the disk: "a/../b" becomes "b" and
    // passes, while "a/../../b" becomes "../b" and is refused. The test for an empty name comes
    // first, because an empty path has no first part to look at.
    const fs::path path = fs::path(file).lexically_normal();
    if (file.empty() || path.is_absolute() || *path.begin() == "..") {
        Log::Write(LogLevel::Warning, "A name that leads out of the data folder was refused");
        return {};
    }
    return fs::path(GameDataFolder::Path()) / path;
}

// `write` may take only a part of the bytes or be interrupted by a signal, so the loop goes on
// with the rest.
bool WriteAll(int file, std::string_view bytes) {
    while (!bytes.empty()) {
        const ssize_t written = write(file, bytes.data(), bytes.size());
        if (written < 0 && errno == EINTR) continue;
        if (written <= 0) return false;
        bytes.remove_prefix(static_cast<size_t>(written));
    }
    return true;
}

// Writes a new file beside the old one, and replaces the old one only when the new one is safely on the disk. So a full disk or a
// killed process never damages a save. Returns the error number, or 0.
int ReplaceFile(const fs::path& path, std::string_view bytes) {
    std::error_code ignored;
    fs::create_directories(path.parent_path(), ignored);
    const std::string beside = path.string() + ".new";
    const int out = open(beside.c_str(), O_WRONLY | O_CREAT | O_TRUNC | O_CLOEXEC, 0600);
    // The bytes must be on the disk before the rename. Otherwise a power cut could leave the final
    // name on a file without its contents.
    bool isWritten = out >= 0 && WriteAll(out, bytes) && fdatasync(out) == 0;
    // `close` stands first in the condition so that the file is closed after a failed write too.
    if (out >= 0) isWritten = close(out) == 0 && isWritten;
    isWritten = isWritten && rename(beside.c_str(), path.c_str()) == 0;
    // The error number is read before `unlink`, which may change it. EIO keeps a failure that set
    // no number from looking like success.
    const int error = isWritten ? 0 : errno ? errno : EIO;
    if (!isWritten) unlink(beside.c_str());
    return error;
}
struct BackgroundWrite { // the last file that was written in the background; writing the same bytes again is skipped
    fs::path Path;
    std::string Bytes;
} LatestBackgroundWrite;

bool CheckWriteResult(const fs::path& path, int error) {
    // Forgets the remembered bytes, so that saving the same bytes again is a new attempt and is
    // not skipped.
    if (error) LatestBackgroundWrite = {};
    if (error) Log::Write(LogLevel::Warning, "Cannot save " + path.filename().string() + ": " + std::strerror(error));
    return error == 0;
}

std::map<fs::path, BackgroundJobs::Future<int>>& PendingWrites() {
    static std::map<fs::path, BackgroundJobs::Future<int>> coming;
    return coming;
}
void WaitForWrite(const fs::path& path) {
    // Takes the entry out of the map before waiting, so a failure is reported once.
    if (const auto writing = PendingWrites().extract(path)) CheckWriteResult(path, writing.mapped().Get());
}
// Waits for a background write of this file, because the caller is about to change the file.
void WaitForAndForgetWrite(const fs::path& path) {
    WaitForWrite(path);
    // The file will soon differ from the remembered bytes. After a background write of "A" and a
    // direct write of "B", saving "A" again must not be skipped.
    if (LatestBackgroundWrite.Path == path) LatestBackgroundWrite = {};
}
// Collects finished writes at the end of a frame without waiting for the others. The `true` after
// the comma removes the entry whatever its result was.
[[maybe_unused]] const bool ReportsFailedWrites = OnFramePhase(FramePhase::FrameEnd, 0, [](float) {
    std::erase_if(PendingWrites(), [](const auto& writing) {
        return writing.second.IsDone() && (CheckWriteResult(writing.first, writing.second.Get()), true);
    });
});
} // namespace

void WriteInBackground(std::string_view file, std::string bytes) {
    const auto path = PathInDataFolder(file);
    std::error_code ignored;
    // Equal bytes are skipped only while their write is pending or the file exists, so a file that
    // vanished is written again.
    if (!path || (LatestBackgroundWrite.Path == *path && LatestBackgroundWrite.Bytes == bytes &&
                  (PendingWrites().contains(*path) || fs::exists(*path, ignored))))
        return;
#ifdef __EMSCRIPTEN__
    // In a browser, files are in memory and quick to write, and a closed tab would not finish a background job.
    const bool isSlow = false;
#else
    const bool isSlow = Window::ShouldDrawEveryFrame();
#endif
    if (isSlow) {
        // A new entry holds an empty future; otherwise the job first waits for the earlier write
        // of this path. Without that, two jobs could fill the same ".new" file at once, or the
        // older bytes could win. `bytes` is copied because it is still needed below.
        auto& writing = PendingWrites()[*path];
        writing = BackgroundJobs::Begin([path = *path, bytes, earlier = writing] {
            if (earlier) earlier.Get();
            return ReplaceFile(path, bytes);
        });
    } else if (!GameDataFolder::Write(file, bytes))
        return;
    LatestBackgroundWrite = {*path, std::move(bytes)};
}
// WaitForWrite removes the entry it waited for, so the loop ends.
void WaitForBackgroundWrites() {
    while (!PendingWrites().empty()) WaitForWrite(fs::path(PendingWrites().begin()->first));
}

bool AreSavesOnDisk() {
#ifdef __EMSCRIPTEN__
    return EM_ASM_INT({ return Saves.areWritten(); });
#else
    return std::ranges::all_of(PendingWrites(), [](const auto& writing) { return writing.second.IsDone(); });
#endif
}

// Pending writes hold complete paths and still go to the earlier folder.
void GameDataFolder::SetPath(std::string folder) { CurrentDataFolder() = std::move(folder); }

std::string GameDataFolder::Path() {
    if (CurrentDataFolder().empty()) CurrentDataFolder() = DefaultDataFolder();
    return CurrentDataFolder();
}

std::optional<std::string> GameDataFolder::Read(std::string_view file) {
    const auto path = PathInDataFolder(file);
    std::error_code ignored;
    if (path) WaitForWrite(*path);
    if (!path || !fs::is_regular_file(*path, ignored)) return {};
    std::ifstream in(*path, std::ios::binary);
    if (!in) return {};
    std::string text;
    // The last block is usually short: `read` then fails, but `gcount` still tells how many bytes
    // came. 40000 bytes arrive as 16384, 16384 and 7232.
    for (std::array<char, 1 << 14> block; in.read(block.data(), block.size()), in.gcount() > 0;)
        text.append(block.data(), static_cast<size_t>(in.gcount()));
    return text;
}

bool GameDataFolder::Write(std::string_view file, std::string_view bytes) {
    const auto path = PathInDataFolder(file);
    if (!path) return false;
    WaitForAndForgetWrite(*path);
    return CheckWriteResult(*path, ReplaceFile(*path, bytes));
}

bool GameDataFolder::Delete(std::string_view file) {
    const auto path = PathInDataFolder(file);
    std::error_code ignored;
    if (path) WaitForAndForgetWrite(*path);
    return path && fs::is_regular_file(*path, ignored) && fs::remove(*path, ignored);
}

bool GameDataFolder::RenameAsDamaged(std::string_view file) {
    const auto path = PathInDataFolder(file);
    if (!path) return false;
    WaitForAndForgetWrite(*path);
    const std::string beside = path->string() + ".damaged";
    std::error_code error;
    std::string free = beside;
    // Looks for the first free name, so that files set aside earlier are kept.
    for (int i = 2; fs::exists(free, error); ++i) free = beside + std::to_string(i);
    fs::rename(*path, free, error);
    return !error;
}

std::vector<std::string> GameDataFolder::List(std::string_view folder) {
    WaitForBackgroundWrites();
    std::vector<std::string> files;
    // PathInDataFolder refuses an empty name, so the data folder itself is handled here. A folder
    // that cannot be opened gives an empty list.
    const auto path = folder.empty() ? std::optional<fs::path>(Path()) : PathInDataFolder(folder);
    std::error_code error;
    if (path)
        for (const auto& entry : fs::directory_iterator(*path, error))
            if (entry.is_regular_file(error) && entry.path().extension() != ".new")
                files.push_back(entry.path().filename().string());
    std::sort(files.begin(), files.end());
    return files;
}
