#pragma once

// Locks the data folder, because two running games would overwrite each other's saves. Returns false if another process has
// locked it. The lock ends with the process.
bool LockDataFolder();
