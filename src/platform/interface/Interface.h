// The elements of the interface, which are scene objects with a `Rectangle`. A page measures 1920 by 1080 layout units, and the
// object at its root has a `Canvas`. An element's world position is a pixel on the screen, its local position is in layout units.
#pragma once
#include "platform/core/Tween.h"
#include "platform/maths/Maths.h"

class Light;
struct LabelCache;
struct Sprite;

// The root of a page, or a part of a page with a drawing order of its own. A rectangle without a canvas above it gets one
// automatically.
class Canvas final : public Behaviour {
public:
    bool InWorld = false;
    int Order = 0;       // higher values lie on top; a nested canvas lies above (> 0) or below (< 0) the rest of its page
    float Scale() const; // screen pixels per layout unit
    bool IsNested() const;
    static float ScreenScale();
    static float ScaleToFit(Vec2 room);

protected:
    void OnEnable() override;
    void OnDisable() override;
};

class Rectangle final : public Behaviour {
public:
    // Anchors and pivot are shares of a size: 0 is the left or lower edge, 1 the right or upper one. Between two different
    // anchors the rectangle fills its parent, less the margins. Where both anchors are the same, it has its own `Size`.
    Vec2 AnchorMin{0.5f}, AnchorMax{0.5f}, Pivot{0.5f}, Place{0}, Size{100};
    Vec4 Margins{0}; // distances from the anchors: left, bottom, right, top
    bool KeepsInSafeArea = false;
    Rect ScreenArea() const;              // the area that the element covers, in pixels
    Vec2 ScreenToLocal(Vec2 pixel) const; // from a pixel to layout units, relative to the pivot
    Vec2 Extent() const;                  // the size that the layout has calculated, in layout units
    void Relayout(); // updates the layout of this element and its children at once instead of in the next frame

protected:
    void Awake() override;

private:
    friend struct Layout;
    Vec2 SizeAfterLastLayout{100};
    Vec3 PositionAfterLastLayout{
        0}; // the object's position after the last layout; if it differs now, the game has moved the object
};

enum class HorizontalAlignment { Left, Centre, Right };
enum class VerticalAlignment { Top, Middle, Bottom };
enum class Weight { Light, Regular, Medium, Bold, Black };

// Text. If `HasMarks` is set, it may contain the tags <b>, <i>, <color=#ff0000> or <color=accent>, and <size=40>. Text that
// does not fit its rectangle gets smaller if `Shrinks` is set, and what still does not fit is replaced by dots. A rectangle
// without a width does not limit the text.
class Label final : public Behaviour {
public:
    std::string Text;
    float Size = 32;
    Colour Tint;
    ::HorizontalAlignment Across = ::HorizontalAlignment::Centre;
    ::VerticalAlignment Down = ::VerticalAlignment::Middle;
    ::Weight Weight = ::Weight::Medium;
    bool IsCondensed = false, Wraps = false, Shrinks = true, HasMarks = true;
    float LineHeight = 1.2f, Spacing = 0;
    Colour Shadow{0, 0, 0, 0};
    float Width() const;  // the width that the text needs without wrapping, in layout units
    float Height() const; // the height that the text needs at the width of its rectangle
    float HeightAtWidth(float width) const;

private:
    friend struct Typesetter;
    mutable std::shared_ptr<LabelCache> Cache;
};

// An image, or without one a plain shape with rounded corners.
class Picture final : public Behaviour {
public:
    // `Round` fills clockwise from the top. Without an image it draws a sector of a circle, or a ring if there is a
    // `BorderWidth`.
    enum class Filling { Across, Up, Round };
    std::shared_ptr<const Sprite> Shown;
    Colour Tint;
    std::optional<Colour> Below; // the shape's colour at its lower edge, for a gradient
    Colour Border{0, 0, 0, 0};
    float BorderWidth = 0, Radius = 0, Softness = 0;
    float Slant = 0; // layout units by which the upper edge is moved to the right
    Colour Shadow{0, 0, 0, 0};
    float ShadowSize = 24;
    Rect Part{0, 0, 1, 1};          // the part of the image that is shown; beyond 1 the image is repeated
    float Fill = 1, TouchAlpha = 0; // places that are less opaque than `TouchAlpha` let touches through
    Filling FillsWay = Filling::Across;
    bool TakesTouches = true, KeepsAspect = false;
    void UseOwnSize();
};
class Group final : public Behaviour { // fades or disables all elements below its object
public:
    float Alpha = 1;
    bool IsUsable = true, TakesTouches = true;
};
class Mask final : public Behaviour {}; // hides the parts of its children that lie outside its rectangle

// `Row` arranges its children side by side or below each other, by their preferred sizes. `Cells` arranges them in a grid.
class Row final : public Behaviour {
public:
    float Spacing = 0;
    Vec4 Insets{0};                              // empty space along the edges: left, bottom, right, top
    bool IsUpright = false, FitsContent = false; // `FitsContent`: the row takes the size that its children need
    bool SpreadsOut = false;                     // all children grow by the same amount until the row is full
    ::HorizontalAlignment Across = ::HorizontalAlignment::Left;
};
class Cells final : public Behaviour {
public:
    int Columns = 3;
    Vec2 Cell{0}; // the size of a cell; 0: as wide as the columns allow, as high as the first child
    Vec2 Spacing{16};
    Vec4 Insets{0};
    bool FitsContent = true; // the grid becomes as high as its rows need
};
class Preferred final : public Behaviour { // how much space a `Row` gives to this child
public:
    Vec2 Size{-1}, Minimum{0};
    float Stretch = 0;
    bool IsLeftOut = false; // the row does not arrange this child, which keeps its own position
};

struct Touch {
    int Finger = 0;
    Vec2 Pixel{0}, Delta{0};
};

// The base of all elements that react to touches. Each finger controls the topmost element on which it came down.
class Touchable : public Behaviour {
public:
    bool IsUsable = true;
    bool CanBeUsed() const; // this element and all groups above it are usable
    bool IsPressed() const { return PressingFingerCount > 0; }

protected:
    virtual void OnPress(const Touch&) {}
    virtual void OnMove(const Touch&) {}
    virtual void OnLeave(const Touch&) {} // the finger is still down, but has moved off the element
    virtual void OnRelease(const Touch&, bool isInside) {}
    // a scroll view has taken the finger over, the element was hidden, or the system has cancelled the touch
    virtual void OnCancel(const Touch&) {}
    // if true, drags that begin on this element do not scroll the list around it
    virtual bool CapturesDrags() const { return false; }
    friend struct TouchDispatcher;
    friend struct InterfacePainter;
    int PressingFingerCount = 0;     // how many fingers were put on the element and are still on it
    mutable float PressProgress = 0; // how far the element looks pressed, 0 to 1; it changes gradually
};

class TouchArea final : public Touchable {
public:
    Listeners<const Touch&> Pressed, Dragged, Released, Left;
    Listeners<Ref<SceneObject>> Dropped; // called with an object that was dragged here and released
    bool PassesDrags = false;            // lets the scroll view above take over drags

protected:
    void OnPress(const Touch& touch) override { Pressed(touch); }
    void OnMove(const Touch& touch) override { Dragged(touch); }
    void OnLeave(const Touch& touch) override { Left(touch); }
    void OnRelease(const Touch& touch, bool isInside) override;
    void OnCancel(const Touch& touch) override { Released(touch); }
    bool CapturesDrags() const override { return !PassesDrags; }
};
class Button : public Touchable {
public:
    Listeners<> Clicked;
    bool IsSelected = false;
    void Click(); // like a tap: works only if the button can be used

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
    T Chosen{}; // the current value; scene files can set the initial one

protected:
    virtual void Refresh() {}
    void Start() override { Refresh(); }
};
class Toggle;
class ToggleGroup : public Behaviour {
public:
    bool MayBeEmpty = false; // the user can switch off the toggle that is on, so that all are off
    void Clear();
};
class Toggle : public Choice<bool> {
public:
    Ref<ToggleGroup> Among;   // a group of toggles, of which at most one is on
    Ref<SceneObject> On, Off; // shown while the toggle is on or off
    Ref<Rectangle> Knob;      // slides from left to right when the toggle is switched on

protected:
    void Awake() override;
    void Refresh() override;
    void OnRelease(const Touch&, bool isInside) override;

private:
    Tween KnobTween;
    bool WasKnobPlaced = false;
};
class Slider : public Choice<float> {
public:
    float Min = 0, Max = 1;
    bool IsWhole = false;
    Ref<Rectangle> Bar, Knob; // `Bar` gets longer and `Knob` moves with the value

protected:
    void Refresh() override;
    void OnPress(const Touch& touch) override { OnMove(touch); }
    void OnMove(const Touch& touch) override;
    bool CapturesDrags() const override { return true; }
};
class ScrollView;
class Scrollbar : public Choice<float> {
public:
    Ref<Rectangle> Knob;
    bool IsUpright = false;
    void SetVisibleShare(float part); // sets the length of the knob to the share of the content that is visible

protected:
    void Refresh() override;
    void OnPress(const Touch& touch) override { OnMove(touch); }
    void OnMove(const Touch& touch) override;
    bool CapturesDrags() const override { return true; }
};
class Dropdown : public Choice<int> {
public:
    std::vector<std::string> Options;
    Ref<::Label> Caption;
    Ref<SceneObject> List, Entry; // `List` opens at a touch; `Entry`, a button in it, is the template for all options
    void SetOptions(std::vector<std::string> options);
    void Choose(Ref<SceneObject> entry);
    bool Close(); // returns whether the list was open

protected:
    void Refresh() override;
    void Update() override;
    void OnRelease(const Touch&, bool isInside) override;

private:
    void SetOpen(bool isOpen);
    void PlaceOptionList();
};
class TextField : public Choice<std::string> {
public:
    Listeners<std::string> Ended;
    Ref<::Label> Shown;
    Ref<Picture> Selection; // marks the text while all of it is selected; lies behind the letters
    std::string Hint;
    int MostLetters = 24;
    void Edit(std::string text); // shows the keyboard; the first letter that is typed replaces this text

protected:
    void Awake() override;
    void Refresh() override;
    void Update() override;
    void OnDisable() override;
    void OnRelease(const Touch&, bool isInside) override;

private:
    void OnTyped(const std::string& text);
    void SetEditing(bool isWriting);
    void EndEditing();
    bool IsEditing = false, IsTextSelected = false, WasTouchedWhileEditing = false;
};

class ScrollView : public Touchable {
public:
    Ref<Rectangle> Content, Window;
    bool Across = true, Down = true;
    Vec2 Velocity{0};     // speed of scrolling, in layout units per second
    bool IsFlung = false; // a finger has set the list in motion, not the mouse wheel
    bool Stop();          // returns whether the list moved too fast for anybody to choose something in it
    Ref<Scrollbar> Bar;
    Vec2 Progress() const; // scroll position, from 0 to 1: left to right and bottom to top
    void SetProgress(Vec2 progress);
    virtual void OnDragBegin(const Touch& touch);
    virtual void OnDrag(const Touch& touch);
    virtual void OnDragEnd(const Touch& touch);

protected:
    void Awake() override;
    void OnDisable() override { Velocity = Vec2(0); }
    void LateUpdate() override;
    void OnPress(const Touch& touch) override { OnDragBegin(touch); }
    void OnMove(const Touch& touch) override { OnDrag(touch); }
    void OnRelease(const Touch& touch, bool) override { OnDragEnd(touch); }
    void OnCancel(const Touch& touch) override { OnDragEnd(touch); }
    bool CapturesDrags() const override { return true; }
    Vec2 ScrollRange() const;          // how far the content reaches beyond the window, in layout units
    Vec2 Overscroll() const;           // how far the content was moved beyond its ends, in layout units
    std::optional<int> DraggingFinger; // of several fingers, the last one that came down
    bool IsUpdatingScrollbar = false;
};

// A carousel: a few boxes in a row, which turn endlessly through any number of contents.
class RingList : public Touchable {
public:
    int Count = 0;
    float Distance = 400;                    // between the centres of two boxes, in layout units
    float FarScale = 0.75f;                  // size of the boxes beside the centre, relative to the one in the centre
    int MostAtOnce = 100;                    // how many contents one swipe can skip
    Listeners<int> Settled;                  // called when the ring has come to rest, with the index of the content in the centre
    Listeners<Ref<SceneObject>, int> Filled; // called with a box and the index of the content that it has to show now
    Ref<SceneObject> Centre() const;
    int ContentIndexOf(Ref<SceneObject> box) const;
    int Selected() const; // index of the content in the centre; while the ring turns by itself, of the one that it turns to
    void Select(int content);
    void SetContentCount(int count);

protected:
    void Start() override;
    void Update() override;
    void OnPress(const Touch&) override;
    void OnMove(const Touch& touch) override;
    void OnRelease(const Touch&, bool) override;
    void OnCancel(const Touch& touch) override { OnRelease(touch, false); }
    bool CapturesDrags() const override { return true; }

private:
    void ArrangeBoxes();
    std::optional<float> PositionOfBoxAt(Vec2 pixel) const;
    // positions on the ring, counted in contents: 2.5 is half way between the third and the fourth
    float Position = 0, Speed = 0, TargetPosition = 0, DragStartPosition = 0;
    std::optional<float> PositionOfTappedBox; // of the box under the finger, until the finger begins a drag
    Vec2 PressedPixel{0};
    bool IsScrollingToTarget = false;
    std::vector<int> Contents; // for each box, the index of the content that it shows
};

class Thumbstick : public Touchable {
public:
    Listeners<Vec2> Dragged;
    Ref<Rectangle> Knob;
    float Reach = 120;   // layout units from the centre to the end of the stick's range
    std::string Control; // the input that gets the stick's position: "Stick" sets Stick/x and Stick/y
    Vec2 Value() const { return StickPosition; }
    void Reset(Vec2 value = Vec2{0});

protected:
    void OnPress(const Touch& touch) override { OnMove(touch); }
    void OnMove(const Touch& touch) override;
    void OnRelease(const Touch&, bool) override { Reset(); }
    void OnCancel(const Touch&) override { Reset(); }
    bool CapturesDrags() const override { return true; }

private:
    Vec2 StickPosition{0};
};
class Stroke final : public Behaviour { // a line through points, in layout units from the pivot
public:
    std::vector<Vec2> Points;
    float Width = 8;
    Colour Tint;
};
bool IsTouchableElementAt(Vec2 pixel);         // whether an element takes touches at this pixel
Ref<SceneObject> TouchedElementAt(Vec2 pixel); // the topmost element that takes touches at this pixel
Colour ThemeColour(std::string_view name);     // a colour of theme.xml, such as "accent", or an HTML colour
