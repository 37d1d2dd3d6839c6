#pragma once

class CQBPlayer;

// People come with two kinds of shadow, and keep the one of this ground. Tells whether lamps throw it.
bool KeepShadowOfGround(CQBPlayer& somebody);
