// Windows with tools for developers, drawn over the game. F1 or a tap with three fingers opens them. Only development builds have
// them. This adds a window:
//
//   static const bool isThere = Tools::Add("Weather", [] {
//       Tools::Number("Wind", Wind, 0, 20);
//       if (Tools::Button("Storm")) Wind = 20;
//   });
//
// Scripts for --do can tap its widgets by their labels: tap "Storm".
#pragma once
#include "platform/maths/Maths.h"

struct TypeInfo;

namespace Tools {
bool Add(std::string name, std::function<void()> contents); // `contents` runs in each frame in which the window is open
void Toggle();                                              // shows or hides all tool windows
bool AreWindowsVisible();
void Open(std::string_view name, bool isOpen = true);

// Widgets of a window, from the top down.
void Text(const std::string& text);
void Heading(const std::string& text);
void SameLine(); // puts the next widget beside the last one
bool Button(const std::string& label);
bool Checkbox(const std::string& label, bool& value);
bool Number(const std::string& label, float& value, float least, float most);
bool Number(const std::string& label, int& value, int least, int most);
template <std::integral T> bool Number(const std::string& label, T& value, int least, int most) {
    int number = static_cast<int>(value);
    const bool hasChanged = Number(label, number, least, most);
    value = static_cast<T>(number);
    return hasChanged;
}
bool ComboBox(const std::string& label, int& index, const std::vector<std::string>& names);
bool TextField(const std::string& label, std::string& text); // returns true when the user presses return
bool MultilineField(const std::string& label, std::string& text, int rows);
// `from` and `to`: the corners of the area that the plot shows
void PlotLine(const std::vector<Vec2>& points, Vec2 from, Vec2 to, Colour tint, float size = 180);
void PlotLines(const std::vector<std::vector<Vec2>>& lines, Vec2 from, Vec2 to, const std::vector<Colour>& tints,
               float size = 180);
// Widgets for all simple fields of a described record, labelled with the fields' names.
bool EditFields(const TypeInfo& type, void* record);
} // namespace Tools
