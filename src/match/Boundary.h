#pragma once

// What a ball over the rope is worth. Everybody asks here: the score, the fielders and the commentator, the nets.
inline int RunsOverTheRope(bool hasBouncedInside) { return hasBouncedInside ? 4 : 6; }
