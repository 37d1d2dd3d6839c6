#include "platform/storage/LockDataFolder.h"

#include <fcntl.h>
#include <sys/file.h>

#include <filesystem>

#include "platform/storage/Storage.h"

bool LockDataFolder() {
    std::error_code ignored;
    std::filesystem::create_directories(GameDataFolder::Path(), ignored);
    // never closed, because closing the file would release the lock
    const int file = open((GameDataFolder::Path() + "/.claimed").c_str(), O_RDWR | O_CREAT | O_CLOEXEC, 0600);
    // If the file system has no locks, the game starts without one.
    return file < 0 || flock(file, LOCK_EX | LOCK_NB) == 0 || errno != EWOULDBLOCK;
}
