// Layers have names and fixed numbers: 9 ball, 11 bat, 16 pads and body.
#pragma once

using LayerMask = uint32_t;
LayerMask Layers(std::initializer_list<std::string_view> names);
int LayerNamed(std::string_view name); // 0 for an unknown one
