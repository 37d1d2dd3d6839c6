// Pages are objects with a rectangle each, in layout units of 1920 by 1080.
#pragma once
#include "platform/maths/Maths.h"
#include "platform/rendering/Rendering.h"

class Canvas : public Behaviour {
public:
    bool InWorld = false;
    float Scale() const;
};
class Rectangle : public Behaviour {
public:
    Vec2 AnchorMin{0.5f}, AnchorMax{0.5f}, Pivot{0.5f}, Place{0}, Size{100};
    Rect OnScreen() const;             // pixels
    Vec2 FromScreen(Vec2 pixel) const; // to local units
    void Relayout();
};
class Label : public Behaviour {
public:
    std::string Text;
    float Size = 32;
    Colour Tint;
    float Width() const;
};
class Picture : public Behaviour {
public:
    std::shared_ptr<const Sprite> Shown;
    Colour Tint;
    Rect Part{0, 0, 1, 1};
    float Fill = 1, TouchAlpha = 0;
    bool TakesTouches = true, KeepsAspect = false;
    void UseOwnSize();
};
class Group : public Behaviour {
public:
    float Alpha = 1;
    bool IsUsable = true, TakesTouches = true;
};
class Row : public Behaviour {
public:
    float Spacing = 0;
    Vec4 Insets{0};
};
struct Touch {
    int Finger = 0;
    Vec2 Pixel{0}, Delta{0};
};
class TouchArea : public Behaviour {
public:
    Listeners<const Touch&> Pressed, Dragged, Released, Left;
    Listeners<Ref<SceneObject>> Dropped; // what was dropped here
    void HandOn(const Touch& touch);
};
class Button : public Behaviour {
public:
    bool IsUsable = true;
    Listeners<> Clicked;
};
template <class T> class Choice : public Behaviour {
public:
    bool IsUsable = true;
    Listeners<T> Changed;
    T Value() const;
    void Set(T value);
    void SetSilently(T value);
};
class ToggleGroup : public Behaviour {
public:
    bool MayBeEmpty = false;
    void Clear();
};
class Toggle : public Choice<bool> {
public:
    Ref<ToggleGroup> Among;
};
class Slider : public Choice<float> {
public:
    float Min = 0, Max = 1;
};
class Scrollbar : public Choice<float> {};
class Dropdown : public Choice<int> {
public:
    std::vector<std::string> Options;
};
class TextField : public Choice<std::string> {
public:
    Listeners<std::string> Ended;
};
class ScrollView : public Behaviour {
public:
    Ref<Rectangle> Content, Window;
    bool Across = true, Down = true;
    Vec2 Velocity{0};
    Vec2 Progress() const; // 0 to 1 each way
    void SetProgress(Vec2 progress);
    virtual void OnDragBegin(const Touch& touch);
    virtual void OnDrag(const Touch& touch);
    virtual void OnDragEnd(const Touch& touch);
};
class RingList : public Behaviour {
public:
    int Count = 0;
    Listeners<int> Settled;
    Ref<SceneObject> Centre() const;
    int ContentOf(Ref<SceneObject> box) const;
    void Select(int content);
};
class Thumbstick : public Behaviour {
public:
    Listeners<Vec2> Dragged;
    Vec2 Value() const;
    void Reset(Vec2 value = Vec2{0});
};
class Stroke : public Behaviour {
public:
    std::vector<Vec2> Points;
    float Width = 8;
};
bool IsTouchable(Vec2 pixel); // an element lies there
