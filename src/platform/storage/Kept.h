#pragma once

bool ArePreferencesKept(); // on the disk; while it has no room for them it is tried again and again
