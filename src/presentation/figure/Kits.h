// The clothes of each side and the faces of its players, by the names that resources/figures.xml gives them.
#pragma once
#include "presentation/figure/Parts.h"

// Of a side by its dress name, perhaps with the ending of KitAgainst, "_2023" for the cup's own shirts and "_Test" for whites.
Kit KitFor(std::string key);
Face FaceFor(std::string_view name);

// What a side wears on the field with another one that keeps its colours: its own kit, or its other colours where the two could
// be taken for one another. Of two sides in a match the user's keeps them, between two devices that of player A.
std::string KitAgainst(const std::string& side, const std::string& other);
bool HasOtherColours(const std::string& kit);
