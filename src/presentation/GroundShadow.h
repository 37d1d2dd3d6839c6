#pragma once

class CQBPlayer;

// Avatars come with one shadow for sunlight and one for floodlights. Removes the one that this ground does not use. Returns true
// if the floodlights cast the shadows, as on the stadiums with the ids 4 and 5.
bool KeepNightOrDayShadow(CQBPlayer& somebody);
