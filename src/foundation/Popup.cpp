#include "foundation/Popup.h"
#include "platform/input/Input.h"
#include "platform/interface/Panels.h"

const int Popup::popupListHash = static_cast<int>(std::hash<std::string_view>()("PopupList"));

bool Popup::List(Rect position, bool& showList, int& listEntry, std::string_view buttonContent,
                 std::span<const std::string> listContent, const PanelStyle& listStyle) {
    return List(position, showList, listEntry, buttonContent, listContent, Panels::Style("button"), Panels::Style("box"),
                listStyle);
}
bool Popup::List(Rect position, bool& showList, int& listEntry, std::string_view buttonContent,
                 std::span<const std::string> listContent, const PanelStyle& buttonStyle, const PanelStyle& boxStyle,
                 const PanelStyle& listStyle) {
    const bool isDone = Pointer::WasReleased() && showList;
    if (Pointer::WasPressed() && position.Contains(Panels::Pointer())) showList = true;
    Panels::Label(position, buttonContent, buttonStyle);
    if (showList) {
        const Rect list{position.X, position.Y, position.Width, listStyle.LineHeight() * static_cast<float>(listContent.size())};
        Panels::Box(list, boxStyle);
        listEntry = Panels::SelectionList(list, listEntry, listContent, listStyle);
    }
    if (isDone) showList = false;
    return isDone;
}
