#pragma once

struct PanelStyle;

// A drop-down list for debug pages. It is open while the pointer is held down, and selects the entry where the pointer is
// released.
class Popup {
public:
    static const int popupListHash;
    static bool List(Rect position, bool& showList, int& listEntry, std::string_view buttonContent,
                     std::span<const std::string> listContent, const PanelStyle& listStyle);
    static bool List(Rect position, bool& showList, int& listEntry, std::string_view buttonContent,
                     std::span<const std::string> listContent, const PanelStyle& buttonStyle, const PanelStyle& boxStyle,
                     const PanelStyle& listStyle);
};
