#pragma once

struct PanelStyle;

// A drop-down for debug screens: held open by the pointer, it takes the entry over which the pointer is released.
class Popup {
public:
    static const int popupListHash;
    static bool List(Rect position, bool& showList, int& listEntry, std::string_view buttonContent,
                     std::span<const std::string> listContent, const PanelStyle& listStyle);
    static bool List(Rect position, bool& showList, int& listEntry, std::string_view buttonContent,
                     std::span<const std::string> listContent, const PanelStyle& buttonStyle, const PanelStyle& boxStyle,
                     const PanelStyle& listStyle);
};
