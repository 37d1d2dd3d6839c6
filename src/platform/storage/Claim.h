#pragma once

// Two games on one data folder would overwrite each other's saves. False while another one has it; freed when the game ends,
// however it ends.
bool ClaimDataFolder();
