// Pages are objects with a rectangle each, in layout units of 1920 by 1080. A page's root is its canvas; on it an element's
// world position is its pixel on the screen, and local positions are layout units.
#pragma once
#include "platform/core/Tween.h"
#include "platform/maths/Maths.h"

class Light;
struct LabelMemory;
struct Sprite;

// Comes by itself to a rectangle that has no canvas above it.
class Canvas final : public Behaviour {
public:
    bool InWorld = false;
    int Order = 0;        // later ones lie on top; of a canvas on another one: above or below the rest of that
    float Scale() const;  // pixels for a layout unit
    bool IsLayer() const; // it stands on another canvas
    static float ScreenScale();
    static float ScaleFor(Vec2 room);

protected:
    void OnEnable() override;
    void OnDisable() override;
};

class Rectangle final : public Behaviour {
public:
    // Where the anchors lie apart, the rectangle fills what is between them, less its margins; elsewhere it has its size.
    Vec2 AnchorMin{0.5f}, AnchorMax{0.5f}, Pivot{0.5f}, Place{0}, Size{100};
    Vec4 Margins{0}; // left, bottom, right, top
    bool KeepsInSafeArea = false;
    Rect OnScreen() const;             // pixels
    Vec2 FromScreen(Vec2 pixel) const; // to local units, from the pivot
    Vec2 Extent() const;               // its real size in layout units
    void Relayout();                   // at once, with all below it

protected:
    void Awake() override;

private:
    friend struct Layout;
    Vec2 Real{100};
    Vec3 Written{0}; // the object's place as the layout left it
};

enum class Across { Left, Centre, Right };
enum class Down { Top, Middle, Bottom };
enum class Weight { Light, Regular, Medium, Bold, Black };

// Text with <b>, <i>, <color=#ff0000> or <color=accent>, and <size=40>. What does not fit its rectangle is set smaller where it
// may shrink, and ends in dots at last. In a rectangle without a width it runs on.
class Label final : public Behaviour {
public:
    std::string Text;
    float Size = 32;
    Colour Tint;
    ::Across Across = ::Across::Centre;
    ::Down Down = ::Down::Middle;
    ::Weight Weight = ::Weight::Medium;
    bool IsCondensed = false, Wraps = false, Shrinks = true, HasMarks = true;
    float LineHeight = 1.2f, Spacing = 0;
    Colour Shadow{0, 0, 0, 0};
    float Width() const;  // of the whole text in one row, in layout units
    float Height() const; // as it stands in its rectangle
    float HeightIn(float width) const;

private:
    friend struct Typesetter;
    mutable std::shared_ptr<LabelMemory> Memory;
};

// A picture, or without one a plain shape with round corners.
class Picture final : public Behaviour {
public:
    enum class Filling { Across, Up, Round }; // round: a shape becomes a pie, or with a border's width a ring
    std::shared_ptr<const Sprite> Shown;
    Colour Tint;
    std::optional<Colour> Below; // the shape's colour at its lower edge
    Colour Border{0, 0, 0, 0};
    float BorderWidth = 0, Radius = 0, Softness = 0;
    float Slant = 0; // how far the upper edge leans to the right
    Colour Shadow{0, 0, 0, 0};
    float ShadowSize = 24;
    Rect Part{0, 0, 1, 1}; // of the texture; beyond 1 it repeats
    float Fill = 1, TouchAlpha = 0;
    Filling FillsWay = Filling::Across;
    bool TakesTouches = true, KeepsAspect = false;
    void UseOwnSize();
};
class Group final : public Behaviour { // of everything below it
public:
    float Alpha = 1;
    bool IsUsable = true, TakesTouches = true;
};
class Mask final : public Behaviour {}; // what lies outside the rectangle is not seen

// Lay their children out: side by side by preferred widths, below each other, or in rows of equal cells.
class Row final : public Behaviour {
public:
    float Spacing = 0;
    Vec4 Insets{0};                              // left, bottom, right, top
    bool IsUpright = false, FitsContent = false; // takes the size that the children need
    bool SpreadsOut = false;                     // children share the room that is left
    ::Across Across = ::Across::Left;
};
class Cells final : public Behaviour {
public:
    int Columns = 3;
    Vec2 Cell{0}; // 0: as wide as the columns allow
    Vec2 Spacing{16};
    Vec4 Insets{0};
    bool FitsContent = true; // as high as the rows need
};
class Preferred final : public Behaviour { // what a row gives a child
public:
    Vec2 Size{-1}, Minimum{0};
    float Stretch = 0;
    bool IsLeftOut = false;
};

struct Touch {
    int Finger = 0;
    Vec2 Pixel{0}, Delta{0};
};

// Whatever takes a finger. The topmost one that lies below it gets it.
class Touchable : public Behaviour {
public:
    bool IsUsable = true;
    bool CanBeUsed() const; // itself, and all groups above it
    bool IsPressed() const { return Pressing > 0; }

protected:
    virtual void OnPress(const Touch&) {}
    virtual void OnMove(const Touch&) {}
    virtual void OnLeave(const Touch&) {} // still held, but no longer above it
    virtual void OnRelease(const Touch&, bool isInside) {}
    virtual void OnCancel(const Touch&) {}            // a scroll view has taken the finger over, or this was hidden
    virtual bool HoldsDrags() const { return false; } // a scroll view above must not take them
    friend struct TouchDispatch;
    friend struct Painter;
    int Pressing = 0;        // fingers that hold it and lie on it
    mutable float Depth = 0; // of the push that is seen, 0 to 1
};

class TouchArea final : public Touchable {
public:
    Listeners<const Touch&> Pressed, Dragged, Released, Left;
    Listeners<Ref<SceneObject>> Dropped; // what was dropped here
    bool PassesDrags = false;            // to the scroll view above

protected:
    void OnPress(const Touch& touch) override { Pressed(touch); }
    void OnMove(const Touch& touch) override { Dragged(touch); }
    void OnLeave(const Touch& touch) override { Left(touch); }
    void OnRelease(const Touch& touch, bool isInside) override;
    void OnCancel(const Touch& touch) override { Released(touch); }
    bool HoldsDrags() const override { return !PassesDrags; }
};
class Button : public Touchable {
public:
    Listeners<> Clicked;
    bool IsSelected = false;
    void Click(); // as a finger does, when it can be used

protected:
    void OnRelease(const Touch&, bool isInside) override;
};

template <class T> class Choice : public Touchable {
public:
    Listeners<T> Changed;
    T Value() const { return Chosen; }
    void Set(T value) {
        if (Chosen == value) return;
        SetSilently(value);
        Changed(Chosen);
    }
    void SetSilently(T value) {
        Chosen = std::move(value);
        Refresh();
    }
    T Chosen{}; // set in the layout

protected:
    virtual void Refresh() {}
    void Start() override { Refresh(); }
};
class Toggle;
class ToggleGroup : public Behaviour {
public:
    bool MayBeEmpty = false;
    void Clear();
};
class Toggle : public Choice<bool> {
public:
    Ref<ToggleGroup> Among;
    Ref<SceneObject> On, Off; // shown in either state
    Ref<Rectangle> Knob;      // slides from left to right

protected:
    void Awake() override;
    void Refresh() override;
    void OnRelease(const Touch&, bool isInside) override;

private:
    Tween Slide;
    bool HasStarted = false;
};
class Slider : public Choice<float> {
public:
    float Min = 0, Max = 1;
    bool IsWhole = false;
    Ref<Rectangle> Bar, Knob; // grows and moves with the value

protected:
    void Refresh() override;
    void OnPress(const Touch& touch) override { OnMove(touch); }
    void OnMove(const Touch& touch) override;
    bool HoldsDrags() const override { return true; }
};
class ScrollView;
class Scrollbar : public Choice<float> {
public:
    Ref<Rectangle> Knob;
    bool IsUpright = false;
    void SetPart(float part); // that is seen: the knob's length

protected:
    void Refresh() override;
    void OnPress(const Touch& touch) override { OnMove(touch); }
    void OnMove(const Touch& touch) override;
    bool HoldsDrags() const override { return true; }
};
class Dropdown : public Choice<int> {
public:
    std::vector<std::string> Options;
    Ref<::Label> Caption;
    Ref<SceneObject> List, Entry; // opened by a touch; the entry, a button, is copied for each option
    void SetOptions(std::vector<std::string> options);
    void Choose(Ref<SceneObject> entry);
    bool Close(); // whether its list was open

protected:
    void Refresh() override;
    void Update() override;
    void OnRelease(const Touch&, bool isInside) override;

private:
    void Open(bool isOpen);
    void FindRoom();
};
class TextField : public Choice<std::string> {
public:
    Listeners<std::string> Ended;
    Ref<::Label> Shown;
    Ref<Picture> Selection; // behind the letters
    std::string Hint;
    int MostLetters = 24;
    void Edit(std::string text); // begins to write; the first letter takes the place of this text

protected:
    void Awake() override;
    void Refresh() override;
    void Update() override;
    void OnDisable() override;
    void OnRelease(const Touch&, bool isInside) override;

private:
    void OnTyped(const std::string& text);
    void Write(bool isWriting);
    void End();
    bool IsWriting = false, IsSelected = false, WasTouched = false; // since it began
};

class ScrollView : public Touchable {
public:
    Ref<Rectangle> Content, Window;
    bool Across = true, Down = true;
    Vec2 Velocity{0}; // layout units a second
    Ref<Scrollbar> Bar;
    Vec2 Progress() const; // 0 to 1 each way: left to right, bottom to top
    void SetProgress(Vec2 progress);
    virtual void OnDragBegin(const Touch& touch);
    virtual void OnDrag(const Touch& touch);
    virtual void OnDragEnd(const Touch& touch);

protected:
    void Awake() override;
    void LateUpdate() override;
    void OnPress(const Touch& touch) override { OnDragBegin(touch); }
    void OnMove(const Touch& touch) override { OnDrag(touch); }
    void OnRelease(const Touch& touch, bool) override { OnDragEnd(touch); }
    void OnCancel(const Touch& touch) override { OnDragEnd(touch); }
    bool HoldsDrags() const override { return true; }
    Vec2 Room() const; // how far the content reaches beyond the window
    bool IsDragged = false, MovesBar = false;
};

// A ring of boxes that turns endlessly through any number of contents.
class RingList : public Touchable {
public:
    int Count = 0;
    float Distance = 400; // between boxes, in layout units
    float FarScale = 0.75f;
    int MostAtOnce = 100;                    // places that one swipe turns
    Listeners<int> Settled;                  // on this content
    Listeners<Ref<SceneObject>, int> Filled; // a box has got another content
    Ref<SceneObject> Centre() const;
    int ContentOf(Ref<SceneObject> box) const;
    void Select(int content);
    void SetCount(int count);

protected:
    void Start() override;
    void Update() override;
    void OnPress(const Touch&) override;
    void OnMove(const Touch& touch) override;
    void OnRelease(const Touch&, bool) override;
    void OnCancel(const Touch& touch) override { OnRelease(touch, false); }
    bool HoldsDrags() const override { return true; }

private:
    void Arrange();
    float At = 0, Speed = 0, Goal = 0, Begun = 0;
    bool IsTurning = false;
    std::vector<int> Contents; // of each box
};

class Thumbstick : public Touchable {
public:
    Listeners<Vec2> Dragged;
    Ref<Rectangle> Knob;
    float Reach = 120;
    std::string Control; // fed with its value: "Stick" gives Stick/x and Stick/y
    Vec2 Value() const { return Now; }
    void Reset(Vec2 value = Vec2{0});

protected:
    void OnPress(const Touch& touch) override { OnMove(touch); }
    void OnMove(const Touch& touch) override;
    void OnRelease(const Touch&, bool) override { Reset(); }
    void OnCancel(const Touch&) override { Reset(); }
    bool HoldsDrags() const override { return true; }

private:
    Vec2 Now{0};
};
class Stroke final : public Behaviour { // a line through points, in layout units from the pivot
public:
    std::vector<Vec2> Points;
    float Width = 8;
    Colour Tint;
};
bool IsTouchable(Vec2 pixel);              // an element lies there
Ref<SceneObject> TouchedAt(Vec2 pixel);    // the topmost of them
Colour ThemeColour(std::string_view name); // from theme.xml: "accent"
