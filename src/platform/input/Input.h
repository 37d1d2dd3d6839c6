// Touches, mouse, keys and other controls. Functions named "Was.." are true for one frame only: read them in `Update`.
#pragma once
#include "platform/maths/Maths.h"

// The mouse, or the finger that touched the screen last, so that a thumb that rests on the screen does not block other touches.
struct Pointer {
    static Vec2 Pixel();
    static bool IsHeld(), WasPressed(), WasReleased();
    static bool WasNonLeftButtonPressed(); // any mouse button except the left one
    // How long ago the current touch happened, in seconds of game time, because busy devices report touches late. Needed where
    // the exact moment matters. Listeners of `Touched` get a negative value if the game has not reached that moment yet.
    static float Latency;

    struct Finger {
        int Number;
        Vec2 Pixel;
        bool WasPressed, IsHeld;
        float Latency = 0; // latency of this finger's last event; 0 if the finger had no event in this frame
    };
    // All fingers on the screen, and those that were lifted in this frame, in the order in which they came down.
    static const std::vector<Finger>& Fingers();
};
bool WasKeyPressed(std::string_view name);
void SetControl(std::string_view path, float value);
// The device vibrates for 30 milliseconds, if it can.
void VibrateBriefly();
extern int VibrationCount; // counts all vibrations for tests, even if the device cannot vibrate
// Shows the on-screen keyboard, if the device has one, for a text of at most so many letters. `field` is the text field's area on
// the screen, which must stay visible.
void ShowKeyboard(const std::string& text, int mostLetters, Rect field, bool isSelected);
void HideKeyboard();
// One event of a finger or the mouse. Scripts for the option --do simulate such events.
struct TouchEvent {
    enum class Phase { Pressed, Moved, Released, Cancelled };
    Phase TouchPhase;
    int Finger; // 0 for the mouse and for the first finger
    Vec2 Pixel;
};
// The functions `Queue...` add an event, which the next frame handles like real input.
void QueueTouch(TouchEvent event);
void QueueKey(std::string_view name, bool isDown);
void QueueText(std::string_view text);
void QueueWheel(Vec2 pixel, float steps);
extern Listeners<TouchEvent> Touched;
extern Listeners<std::string> TextTyped; // typed letters; "\b" deletes one, "\n" ends the input
extern Listeners<Vec2, float> MouseWheelTurned;
// For the developers' tool windows, which lie above the game. If one of these functions returns true, the game does not get the
// event.
extern std::function<bool(const TouchEvent&)> InterceptTouch;
extern std::function<bool(const std::string&)> InterceptText;

// The value of a control, such as "Keyboard/leftArrow" or "Gamepad/leftx": from -1 to 1 for axes; 0 or 1 for keys and buttons.
// "<Keyboard>/leftArrow" means the same.
float InputControlValue(std::string_view path);
bool WasControlPressed(std::string_view path);

struct InputActionBinding {
    std::string Name;
    // paths of controls, such as "Keyboard/space"; `Negatives` lower the value of an axis
    std::vector<std::string> Bindings, Negatives;
};
// The actions of one file in assets/input, each with the controls that trigger it.
class ActionMap {
public:
    explicit ActionMap(std::string_view file);
    float AxisValue(std::string_view action) const;
    bool WasPressed(std::string_view action) const;

private:
    const InputActionBinding* Find(std::string_view action) const;
    std::shared_ptr<const struct ActionFile> File;
};
