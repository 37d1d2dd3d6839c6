#include "platform/input/Input.h"

#include <SDL.h>

#include "platform/application/Window.h"
#include "platform/assets/Assets.h"
#include "platform/core/Describe.h"
#include "platform/core/Engine.h"
#include "platform/core/Time.h"
#include "platform/input/Events.h"

struct ActionFile { // a file in assets/input/: the keys, buttons and axes for each action of the player
    std::vector<InputActionBinding> Actions;
};
DESCRIBE(InputActionBinding, Name, Bindings, Negatives)
DESCRIBE(ActionFile, Actions)

Listeners<TouchEvent> Touched;
Listeners<std::string> TextTyped;
Listeners<Vec2, float> MouseWheelTurned;
std::function<bool(const TouchEvent&)> InterceptTouch;
std::function<bool(const std::string&)> InterceptText;

float SecondsInRemainingFrameParts = 0, FramePartDuration = 0;
float Pointer::Latency = 0;

namespace {
constexpr float SimulatedEventAgeSeconds = 1000;
// Seconds since the current event happened. Simulated events count as very old, so that the next frame handles them.
float CurrentEventAge = SimulatedEventAgeSeconds;
// A touch, a key that was pressed or released, a text, or a turn of the mouse wheel.
struct Event {
    std::variant<TouchEvent, std::pair<std::string, bool>, std::string, std::pair<Vec2, float>> Data;
    float Age = CurrentEventAge;
};
std::vector<Event> PendingInputEvents;
size_t PostponedEventCount = 0; // how many events in `PendingInputEvents` are left over from the last frame
// One part of a frame; only long frames have several. In slow motion and after an interruption, less game time than real time
// passes.
struct LongFrameTimeSlice {
    float RealSeconds, GameSeconds;
};
std::vector<LongFrameTimeSlice> RecentFrameParts; // the last 60 parts, the newest at the end

struct PointerState {
    int Finger = 0;
    Vec2 Pixel{0};
    bool IsHeld = false, WasPressed = false, WasReleased = false;
} CurrentPointer;
std::vector<Pointer::Finger> ActiveFingers;
// Every mouse button except the left one is handled like a key with this name.
constexpr std::string_view NonLeftMouseButtonKey = "secondButton";
std::set<std::string, std::less<>> KeysPressedInThisFrame; // only keys that went down in this frame, not those that are held
struct Control {
    float Value = 0;
    bool WasPressed = false;
};
std::map<std::string, Control, std::less<>> Controls;

std::string_view WithoutAngleBrackets(std::string_view path,
                                      std::string& buffer) { // turns "<Keyboard>/space" into "Keyboard/space"
    if (!path.starts_with('<')) return path;
    const size_t end = path.find('>');
    if (end == std::string_view::npos) return path;
    buffer = std::string(path.substr(1, end - 1)) + std::string(path.substr(end + 1));
    return buffer;
}

void StoreInputControlValue(std::string_view path, float value) {
    std::string room;
    const std::string_view name = WithoutAngleBrackets(path, room);
    auto found = Controls.find(name);
    if (found == Controls.end()) found = Controls.emplace(std::string(name), Control()).first;
    Control& control = found->second;
    if (std::abs(value) > 0.5f && std::abs(control.Value) <= 0.5f) control.WasPressed = true;
    control.Value = value;
}

// Returns how much game time has passed in the last `seconds` of real time, including the current part of the frame.
float GameSecondsInLastRealSeconds(float seconds) {
    // Even on very slow phones, a touch must not count as older than the ball's flight from the bowler's hand to the bat.
    constexpr float most = 0.4f;
    float played = 0;
    for (auto part = RecentFrameParts.rbegin(); part != RecentFrameParts.rend() && seconds > 0; seconds -= part++->RealSeconds)
        played += part->GameSeconds * std::min(seconds / part->RealSeconds, 1.0f);
    return std::min(played, most);
}

// The last two parameters tell how long ago the touch happened, in game seconds. They differ because listeners of `Touched` are
// called before the game advances by the current part of the frame, and `Update` functions after that.
void HandleTouch(const TouchEvent& event, float secondsLateForListeners, float secondsLateForUpdate) {
    if (InterceptTouch && InterceptTouch(event)) return;
    using Phase = TouchEvent::Phase;
    const auto finger =
        std::ranges::find_if(ActiveFingers, [&](const auto& one) { return one.IsHeld && one.Number == event.Finger; });
    const bool isDown = finger != ActiveFingers.end(),
               hovers = !isDown && !CurrentPointer.IsHeld && event.TouchPhase == Phase::Moved;
    if (isDown) {
        finger->Pixel = event.Pixel;
        finger->IsHeld = event.TouchPhase == Phase::Moved;
        if (!finger->WasPressed) finger->Latency = secondsLateForUpdate;
        // A finger that is pressed twice was lifted in between, but that event was lost.
        if (event.TouchPhase == Phase::Cancelled || event.TouchPhase == Phase::Pressed) ActiveFingers.erase(finger);
    }
    if (event.TouchPhase == Phase::Pressed) {
        ActiveFingers.push_back({event.Finger, event.Pixel, true, true, secondsLateForUpdate});
        CurrentPointer.Finger = event.Finger;
        CurrentPointer.IsHeld = CurrentPointer.WasPressed = true;
    }
    if (event.Finger == CurrentPointer.Finger || hovers) {
        CurrentPointer.Pixel = event.Pixel;
        if (event.TouchPhase == Phase::Released || event.TouchPhase == Phase::Cancelled) {
            CurrentPointer.WasReleased = CurrentPointer.IsHeld;
            CurrentPointer.IsHeld = false;
        }
    }
    Pointer::Latency = secondsLateForListeners;
    Touched(event);
}

// Whether an event must wait because its finger was already pressed or lifted in this frame. The game must see where a fast
// finger came down before it moves, and react to one tap before the next.
bool MustWaitForNextFrame(const TouchEvent& event) {
    if (event.TouchPhase != TouchEvent::Phase::Pressed && event.TouchPhase != TouchEvent::Phase::Moved) return false;
    return std::ranges::any_of(ActiveFingers, [&](const Pointer::Finger& finger) {
        return finger.Number == event.Finger && (finger.WasPressed || !finger.IsHeld);
    });
}

[[maybe_unused]] const bool HandlesInputEvents = OnFramePhase(FramePhase::Input, 0, [](float seconds) {
    CurrentPointer.WasPressed = CurrentPointer.WasReleased = false;
    std::erase_if(ActiveFingers, [](const auto& finger) { return !finger.IsHeld; });
    for (auto& finger : ActiveFingers) {
        finger.WasPressed = false;
        finger.Latency = 0;
    }
    KeysPressedInThisFrame.clear();
    for (auto& [name, control] : Controls) control.WasPressed = false;
    RecentFrameParts.push_back({std::max(FramePartDuration, seconds), Time::Delta()});
    if (RecentFrameParts.size() > 60) RecentFrameParts.erase(RecentFrameParts.begin());
    auto all = std::exchange(PendingInputEvents, {});
    for (size_t i = std::exchange(PostponedEventCount, 0); i-- > 0;)
        all[i].Age += SecondsInRemainingFrameParts + RecentFrameParts.back().RealSeconds;
    for (auto next = all.begin(); next != all.end(); ++next) {
        const Event& event = *next;
        const auto* touch = std::get_if<TouchEvent>(&event.Data);
        // If an event must wait, all later ones wait, too, so that their order stays the same.
        if (event.Age < SecondsInRemainingFrameParts || (touch && MustWaitForNextFrame(*touch))) {
            PendingInputEvents.insert(PendingInputEvents.begin(), next, all.end());
            if (SecondsInRemainingFrameParts <= 0) PostponedEventCount = PendingInputEvents.size();
            break;
        }
        if (touch) {
            const bool isFed = event.Age >= SimulatedEventAgeSeconds;
            const float late = isFed ? 0 : GameSecondsInLastRealSeconds(event.Age - SecondsInRemainingFrameParts);
            HandleTouch(*touch, isFed ? 0 : late - Time::Delta(), late);
        } else if (const auto* text = std::get_if<std::string>(&event.Data)) {
            if (!InterceptText || !InterceptText(*text)) TextTyped(*text);
        } else if (const auto* wheel = std::get_if<std::pair<Vec2, float>>(&event.Data))
            MouseWheelTurned(wheel->first, wheel->second);
        else {
            const auto& [name, isDown] = std::get<std::pair<std::string, bool>>(event.Data);
            if (isDown) KeysPressedInThisFrame.insert(name);
            StoreInputControlValue("Keyboard/" + name, isDown ? 1 : 0);
        }
    }
    const auto last = std::ranges::find(ActiveFingers, CurrentPointer.Finger, &Pointer::Finger::Number);
    Pointer::Latency = last == ActiveFingers.end() ? 0 : last->Latency;
});

// Names of keys as bindings use them, such as "leftArrow", "space" or "a".
std::string KeyName(int key) {
    std::string name = SDL_GetKeyName(key);
    if (name == "Left" || name == "Right" || name == "Up" || name == "Down") name += "Arrow";
    if (name == "AC Back") name = "escape";
    if (!name.empty()) name[0] = static_cast<char>(std::tolower(static_cast<unsigned char>(name[0])));
    return name;
}
Vec2 PixelFromFraction(float x, float y) { // `x` and `y`: fractions of the window's size, from the top left
    const Vec2 size = Window::Size();
    return {x * size.x, (1 - y) * size.y};
}
} // namespace

static void QueueMouseEvent(const SDL_Event& event) {
    static Vec2 mouse{0};
    const auto windowPart = [&](int x, int y) {
        int width = 1, height = 1;
        if (SDL_Window* window = SDL_GetWindowFromID(event.motion.windowID)) SDL_GetWindowSize(window, &width, &height);
        return PixelFromFraction((static_cast<float>(x) + 0.5f) / static_cast<float>(width),
                                 (static_cast<float>(y) + 0.5f) / static_cast<float>(height));
    };
    using Phase = TouchEvent::Phase;
    if (event.type == SDL_MOUSEWHEEL) return QueueWheel(mouse, event.wheel.preciseY);
    if (event.type == SDL_MOUSEMOTION) {
        mouse = windowPart(event.motion.x, event.motion.y);
        return QueueTouch({Phase::Moved, 0, mouse});
    }
    mouse = windowPart(event.button.x, event.button.y);
    const bool isDown = event.type == SDL_MOUSEBUTTONDOWN;
    if (event.button.button == SDL_BUTTON_LEFT)
        QueueTouch({isDown ? Phase::Pressed : Phase::Released, 0, mouse});
    else
        QueueKey(NonLeftMouseButtonKey, isDown);
}

static std::map<int64_t, int> FingerNumbers; // the game's small finger numbers (0, 1, ...) by the platform's finger ids
static void QueueFingerEvent(const SDL_TouchFingerEvent& event) {
    auto& fingers = FingerNumbers;
    const Vec2 pixel = PixelFromFraction(event.x, event.y);
    using Phase = TouchEvent::Phase;
    if (event.type == SDL_FINGERDOWN) {
        if (const auto known = fingers.find(event.fingerId); known != fingers.end()) // still down: its release was lost
            return QueueTouch({Phase::Pressed, known->second, pixel});
        int free = 0;
        while (std::any_of(fingers.begin(), fingers.end(), [free](const auto& entry) { return entry.second == free; })) ++free;
        fingers[event.fingerId] = free;
        return QueueTouch({Phase::Pressed, free, pixel});
    }
    const auto finger = fingers.find(event.fingerId);
    if (finger == fingers.end()) return;
    const bool isUp = event.type == SDL_FINGERUP;
    QueueTouch({isUp ? Phase::Released : Phase::Moved, finger->second, pixel});
    if (isUp) fingers.erase(finger);
}

void CancelAllTouches() {
    FingerNumbers.clear();
    std::map<int, Vec2> fingers;
    for (const auto& finger : ActiveFingers) fingers[finger.Number] = finger.Pixel;
    for (const Event& event : PendingInputEvents)
        if (const auto* touch = std::get_if<TouchEvent>(&event.Data)) fingers[touch->Finger] = touch->Pixel;
    for (const auto& [number, pixel] : fingers) QueueTouch({TouchEvent::Phase::Cancelled, number, pixel});
}

void QueueTouch(TouchEvent event) { PendingInputEvents.push_back({event}); }
void QueueKey(std::string_view name, bool isDown) { PendingInputEvents.push_back({std::pair(std::string(name), isDown)}); }
void QueueText(std::string_view text) { PendingInputEvents.push_back({std::string(text)}); }
void QueueWheel(Vec2 pixel, float steps) { PendingInputEvents.push_back({std::pair(pixel, steps)}); }

void QueueSdlEvent(const SDL_Event& event) {
    CurrentEventAge = static_cast<float>(SDL_GetTicks() - event.common.timestamp) / 1000;
    switch (event.type) {
    case SDL_MOUSEMOTION:
    case SDL_MOUSEBUTTONDOWN:
    case SDL_MOUSEBUTTONUP:
    case SDL_MOUSEWHEEL: QueueMouseEvent(event); break;
    case SDL_FINGERDOWN:
    case SDL_FINGERMOTION:
    case SDL_FINGERUP: QueueFingerEvent(event.tfinger); break;
    case SDL_KEYDOWN:
        if (event.key.keysym.sym == SDLK_BACKSPACE) QueueText("\b");
        if (event.key.keysym.sym == SDLK_RETURN) QueueText("\n");
        if (!event.key.repeat) QueueKey(KeyName(event.key.keysym.sym), true);
        break;
    case SDL_KEYUP: QueueKey(KeyName(event.key.keysym.sym), false); break;
    case SDL_TEXTINPUT: QueueText(event.text.text); break;
    case SDL_CONTROLLERDEVICEADDED: SDL_GameControllerOpen(event.cdevice.which); break;
    case SDL_CONTROLLERAXISMOTION:
        StoreInputControlValue(std::string("Gamepad/") +
                                   SDL_GameControllerGetStringForAxis(static_cast<SDL_GameControllerAxis>(event.caxis.axis)),
                               static_cast<float>(event.caxis.value) / 32767);
        break;
    case SDL_CONTROLLERBUTTONDOWN:
    case SDL_CONTROLLERBUTTONUP: {
        const std::string name =
            SDL_GameControllerGetStringForButton(static_cast<SDL_GameControllerButton>(event.cbutton.button));
        StoreInputControlValue("Gamepad/" + name, event.type == SDL_CONTROLLERBUTTONDOWN ? 1 : 0);
        if (name == "a") QueueKey("jump", event.type == SDL_CONTROLLERBUTTONDOWN);
        if (name == "b") QueueKey("escape", event.type == SDL_CONTROLLERBUTTONDOWN);
        break;
    }
    default: break;
    }
    CurrentEventAge = SimulatedEventAgeSeconds;
}

Vec2 Pointer::Pixel() { return CurrentPointer.Pixel; }
bool Pointer::IsHeld() { return CurrentPointer.IsHeld; }
bool Pointer::WasPressed() { return CurrentPointer.WasPressed; }
bool Pointer::WasReleased() { return CurrentPointer.WasReleased; }
bool Pointer::WasNonLeftButtonPressed() { return KeysPressedInThisFrame.contains(NonLeftMouseButtonKey); }
const std::vector<Pointer::Finger>& Pointer::Fingers() { return ActiveFingers; }

bool WasKeyPressed(std::string_view name) {
    std::string plain(name);
    if (!plain.empty()) plain[0] = static_cast<char>(std::tolower(static_cast<unsigned char>(plain[0])));
    if (plain == "back") plain = "escape";
    return KeysPressedInThisFrame.contains(plain) || (plain == "jump" && KeysPressedInThisFrame.contains("space"));
}

void SetControl(std::string_view path, float value) { StoreInputControlValue(path, value); }

float InputControlValue(std::string_view path) {
    std::string room;
    const auto found = Controls.find(WithoutAngleBrackets(path, room));
    return found == Controls.end() ? 0 : found->second.Value;
}
bool WasControlPressed(std::string_view path) {
    std::string room;
    const auto found = Controls.find(WithoutAngleBrackets(path, room));
    return found != Controls.end() && found->second.WasPressed;
}

ActionMap::ActionMap(std::string_view file) : File(Load<ActionFile>("input/" + std::string(file))) {}
const InputActionBinding* ActionMap::Find(std::string_view action) const {
    if (File)
        for (const InputActionBinding& binding : File->Actions)
            if (binding.Name == action) return &binding;
    return nullptr;
}
float ActionMap::AxisValue(std::string_view action) const {
    float value = 0;
    if (const InputActionBinding* binding = Find(action)) {
        for (const std::string& path : binding->Bindings) value += InputControlValue(path);
        for (const std::string& path : binding->Negatives) value -= InputControlValue(path);
    }
    return std::clamp(value, -1.0f, 1.0f);
}
bool ActionMap::WasPressed(std::string_view action) const {
    const InputActionBinding* binding = Find(action);
    return binding && std::any_of(binding->Bindings.begin(), binding->Bindings.end(),
                                  [](const std::string& path) { return WasControlPressed(path); });
}
