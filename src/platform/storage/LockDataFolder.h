#pragma once

// Locks the data folder: two games would overwrite each other's saves. False while another one has it. The lock ends with the
// process.
bool LockDataFolder();
