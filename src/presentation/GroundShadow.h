#pragma once

class CQBPlayer;

// Avatars come with one shadow for sunlight and one for floodlights. Removes the shadow that this ground does not use. Returns
// true if the ground has floodlights.
bool RemoveUnusedShadow(CQBPlayer& somebody);
