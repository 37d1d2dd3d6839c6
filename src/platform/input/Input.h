// "Was..." is true for one frame: read it in Update.
#pragma once
#include "platform/maths/Maths.h"

struct Pointer { // the mouse, or the last finger that touched the screen: a thumb that rests elsewhere does not hide it
    static Vec2 Pixel();
    static bool IsHeld(), WasPressed(), WasReleased();
    static bool WasSecondPressed(); // the mouse's other button
    // How many seconds of game time ago the touch happened, as a busy device reports it late. Subtract it where the exact moment
    // matters. Negative: it belongs to the frame that is about to run.
    static float Latency;

    struct Finger {
        int Number;
        Vec2 Pixel;
        bool WasPressed, IsHeld;
        float Latency = 0; // the same for this finger in this frame
    };
    static const std::vector<Finger>& Fingers(); // on the screen, or lifted in this frame; in the order in which they came
};
bool WasKeyPressed(std::string_view name);
void SetControl(std::string_view path, float value);
void Pulse();          // one short vibration
extern int PulseCount; // how many there have been, also on devices that cannot vibrate
// Where the device has one on its screen: for a text that may have so many letters, in a field there.
void ShowKeyboard(const std::string& text, int mostLetters, Rect field, bool isSelected);
void HideKeyboard();
// Fingers and the mouse, one event after the other: the interface and the hand of --do use them.
struct TouchEvent {
    enum class Phase { Pressed, Moved, Released, Cancelled };
    Phase What;
    int Finger; // 0: the mouse or the first finger
    Vec2 Pixel;
};
void Feed(TouchEvent event); // as if a finger had done it
void FeedKey(std::string_view name, bool isDown);
void FeedText(std::string_view text);
void FeedWheel(Vec2 pixel, float steps);
extern Listeners<TouchEvent> Touched;
extern Listeners<std::string> Typed; // letters, and "\b" to delete, "\n" to end
extern Listeners<Vec2, float> WheelTurned;
// For tool windows above the game: if one of these returns true, nobody else gets the event.
extern std::function<bool(const TouchEvent&)> TakesTouchesFirst;
extern std::function<bool(const std::string&)> TakesTextFirst;

// What a control stands at, such as "Keyboard/leftArrow" or "Gamepad/leftStick/x"; "<Keyboard>/leftArrow" is the same.
float ControlValue(std::string_view path);
bool WasControlPressed(std::string_view path);

struct ActionBinding {
    std::string Name;
    std::vector<std::string> Bindings, Negatives; // these pull an axis down
};
class ActionMap { // reads while it exists
public:
    explicit ActionMap(std::string_view file);
    float Axis(std::string_view action) const;
    bool WasPressed(std::string_view action) const;

private:
    const ActionBinding* Find(std::string_view action) const;
    std::shared_ptr<const struct ActionFile> File;
};
