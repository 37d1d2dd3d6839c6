// The clothes of each team and the faces of its players, by their names in resources/figures.xml.
#pragma once
#include "presentation/figure/Parts.h"

// The kit for a team's dress name. The name may have the ending that `ChooseKitAgainst` adds, "_2023" for the shirts of the world
// cup, and "_Test" for whites.
Kit KitFor(std::string key);
Face FindFace(std::string_view faceName);

// The kit that `side` wears against `other`: its own kit, or its away colours if the two shirts look alike. Only one of the two
// teams may change its kit, so call this for one team only.
std::string ChooseKitAgainst(const std::string& side, const std::string& other);
bool IsAwayKit(const std::string& kit);
