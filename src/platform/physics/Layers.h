// Named layers of scene objects, which select what cameras draw and rays hit. Their numbers are fixed, such as 9 for the ball, 11
// for the bat, 16 for pads and body.
#pragma once

using LayerMask = uint32_t;
LayerMask Layers(std::initializer_list<std::string_view> names);
int LayerNumber(std::string_view name); // returns 0, the default layer, if there is no layer of this name
