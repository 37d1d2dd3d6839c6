// Windows for those who make the game, laid over it: F1 or three fingers at once. Only developers' builds have them.
//
//   static const bool isThere = Tools::Add("Weather", [] {
//       Tools::Number("Wind", Wind, 0, 20);
//       if (Tools::Button("Storm")) Wind = 20;
//   });
//
// The hand of --do taps what stands in them: tap "Storm".
#pragma once
#include "platform/maths/Maths.h"

struct TypeInfo;

namespace Tools {
bool Add(std::string name, std::function<void()> contents); // called each frame in which its window is open
void Toggle();                                              // all of them
bool IsOn();
void Open(std::string_view name, bool isOpen = true);

// What a window shows, from the top down.
void Text(const std::string& text);
void Head(const std::string& text);
void Beside(); // what follows stands beside what came last
bool Button(const std::string& label);
bool Check(const std::string& label, bool& value);
bool Number(const std::string& label, float& value, float least, float most);
bool Number(const std::string& label, int& value, int least, int most);
template <std::integral T> bool Number(const std::string& label, T& value, int least, int most) {
    int number = static_cast<int>(value);
    const bool hasChanged = Number(label, number, least, most);
    value = static_cast<T>(number);
    return hasChanged;
}
bool Choice(const std::string& label, int& index, const std::vector<std::string>& names);
bool Line(const std::string& label, std::string& text); // true once it is ended with return
bool Lines(const std::string& label, std::string& text, int rows);
void Picture(const std::vector<Vec2>& points, Vec2 from, Vec2 to, Colour tint, float size = 180); // of a plane, as one line
void Pictures(const std::vector<std::vector<Vec2>>& lines, Vec2 from, Vec2 to, const std::vector<Colour>& tints,
              float size = 180);
// Every plain field of a described record, by its own name.
bool Fields(const TypeInfo& type, void* record);
} // namespace Tools
