#include "platform/interface/Touching.h"
#include "platform/application/Application.h"
#include "platform/core/Describe.h"
#include "platform/core/Engine.h"
#include "platform/core/Objects.h"
#include "platform/core/Time.h"
#include "platform/input/Input.h"
#include "platform/interface/Interface.h"
#include "platform/interface/Layout.h"
#include "platform/interface/Theme.h"
#include "platform/rendering/Rendering.h"

float DragThreshold() { return Device::DotsPerInch() / 16; }

namespace {
float FingertipSize() { // in pixels; the theme defines it in layout units
    static const float size = Theme::Instance().Sizes.at("touch");
    return size * Canvas::ScreenScale();
}

// The position of a pixel within a rectangle, from 0 to 1 each way.
Vec2 RelativePosition(const Rectangle& rectangle, Vec2 pixel) {
    const auto corners = Layout::ScreenCornersOf(rectangle);
    const Vec2 across = corners[3] - corners[0], up = corners[1] - corners[0], at = pixel - corners[0];
    return {glm::dot(at, across) / std::max(0.001f, glm::dot(across, across)),
            glm::dot(at, up) / std::max(0.001f, glm::dot(up, up))};
}
bool IsInside(const SceneObject& object, Vec2 pixel) {
    const auto rectangle = object.Get<Rectangle>();
    if (!rectangle) return false;
    const Vec2 part = RelativePosition(*rectangle, pixel);
    return part.x >= 0 && part.x < 1 && part.y >= 0 && part.y < 1;
}
// Like `IsInside`, but elements smaller than a fingertip count as if they were as large as one.
bool IsWithinReach(const SceneObject& object, Vec2 pixel) {
    const auto rectangle = object.Get<Rectangle>();
    if (!rectangle) return false;
    const auto corners = Layout::ScreenCornersOf(*rectangle);
    const Vec2 size(glm::distance(corners[3], corners[0]), glm::distance(corners[1], corners[0]));
    const Vec2 more = glm::max(Vec2(0), Vec2(FingertipSize()) - size) / 2.0f, at = RelativePosition(*rectangle, pixel) * size;
    return at.x >= -more.x && at.y >= -more.y && at.x < size.x + more.x && at.y < size.y + more.y;
}

float AlphaAt(const Picture& picture, const Rectangle& rectangle, Vec2 pixel) {
    const Vec2 part = RelativePosition(rectangle, pixel);
    if (picture.Fill < 1 && picture.FillsWay == Picture::Filling::Round) {
        const float turn = std::atan2(part.x - 0.5f, part.y - 0.5f) / 6.2831853f;
        if (glm::distance(part, Vec2(0.5f)) > 0.5f || (turn < 0 ? turn + 1 : turn) > picture.Fill) return 0;
    }
    const auto texture = picture.Shown ? picture.Shown->Picture : nullptr;
    if (!texture || texture->Pixels().empty()) return picture.Tint.A;
    const Rect& cut = picture.Shown->TextureRegion;
    const int x = std::clamp(static_cast<int>(cut.X + part.x * cut.Width), 0, texture->Width - 1),
              y = std::clamp(static_cast<int>(cut.Y + part.y * cut.Height), 0, texture->Height - 1);
    return picture.Tint.A * static_cast<float>(texture->Pixels()[static_cast<size_t>(y * texture->Width + x) * 4 + 3]) / 255;
}

// Returns the topmost element at a pixel that takes touches. A `Group` can switch off touches for all elements in it.
SceneObject* TopmostElement(SceneObject& object, Vec2 pixel, bool takesTouches) {
    if (!object.IsActive()) return nullptr;
    if (const auto group = object.Get<Group>(); group && group->IsEnabled() && (!group->TakesTouches || group->Alpha <= 0))
        takesTouches = false;
    if (object.Get<Mask>() && !IsInside(object, pixel)) return nullptr;
    const auto children = object.Children();
    for (size_t i = children.size(); i-- > 0;)
        if (SceneObject* found = TopmostElement(*children[i], pixel, takesTouches)) return found;
    if (!takesTouches) return nullptr;
    const auto picture = object.Get<Picture>();
    const auto touchable = object.Get<Touchable>();
    const bool hasPicture = picture && picture->IsEnabled() && picture->TakesTouches && picture->Tint.A > 0,
               hasWidget = touchable && touchable->IsEnabled();
    if ((!hasPicture && !hasWidget) || !IsInside(object, pixel)) return nullptr;
    if (hasPicture && picture->TouchAlpha > 0 && AlphaAt(*picture, *object.Get<Rectangle>(), pixel) < picture->TouchAlpha)
        return nullptr;
    return &object;
}
SceneObject* TopmostElement(Vec2 pixel) {
    Layout::UpdateAll();
    auto canvases = Layout::CanvasesInDrawOrder();
    for (size_t i = canvases.size(); i-- > 0;) {
        if (canvases[i]->InWorld) continue;
        bool takesTouches = true; // groups above a nested canvas apply to its elements, too
        for (auto above = canvases[i]->Object().Parent(); above; above = above->Parent())
            if (const auto group = above->Get<Group>();
                group && group->IsEnabled() && (!group->TakesTouches || group->Alpha <= 0))
                takesTouches = false;
        if (SceneObject* found = TopmostElement(canvases[i]->Object(), pixel, takesTouches)) return found;
    }
    return nullptr;
}

Ref<Touchable> TopmostTouchableAt(Vec2 pixel) {
    SceneObject* const object = TopmostElement(pixel);
    return object ? object->InParents<Touchable>() : Ref<Touchable>();
}
bool IsDescendant(const SceneObject& object, const SceneObject& above) {
    for (auto parent = object.Parent(); parent; parent = parent->Parent())
        if (parent.Get() == &above) return true;
    return false;
}
Ref<Canvas> PageAt(Vec2 pixel) {
    Ref<Canvas> page;
    for (Ref<SceneObject> object = TopmostElement(pixel); object; object = object->Parent())
        if (const auto canvas = object->Get<Canvas>()) page = canvas;
    return page;
}

// Quick taps at one place all belong to the page that got the first of them, because nobody can mean a button that has only just
// appeared there.
struct {
    double When = -10;
    Vec2 Pixel{0};
    Ref<Canvas> Page;
} LastTapOnPage;
struct Tap {
    double When;
    Vec2 Pixel;
};
std::array<Tap, 2> LastTwoTouches{{{-100, {}}, {-100, {}}}}; // the newest first
} // namespace

// Whether a tap was meant for the page that has just closed. Only pages that fade in, which have a `Group`, ignore such taps.
// Others, such as the controls of a match, accept every tap at once.
bool IsMeantForPreviousPage(Vec2 pixel) {
    if (Time::RealNow() - LastTapOnPage.When > 0.35 || glm::distance(pixel, LastTapOnPage.Pixel) > FingertipSize()) return false;
    const auto page = PageAt(pixel);
    return page && page != LastTapOnPage.Page && page->Object().Get<Group>();
}

float SecondsSincePreviousTouchNear(Vec2 pixel, float maxPixelDistance) {
    const double now = Time::RealNow();
    for (const Tap& tap : LastTwoTouches)
        if (tap.When < now && glm::distance(pixel, tap.Pixel) <= maxPixelDistance) return static_cast<float>(now - tap.When);
    return 100;
}

// Elements smaller than a fingertip also react to touches beside them, unless something else reacts there. If two are in reach,
// the nearer one is taken.
Ref<Touchable> TouchableAtOrNear(Vec2 pixel) {
    const auto exact = TopmostTouchableAt(pixel);
    const bool isGround = !exact || exact.As<ScrollView>() || exact.As<TouchArea>();
    Ref<Touchable> nearest = exact;
    float least = std::numeric_limits<float>::max();
    for (const auto& widget : FindAllInScenes<Touchable>(Search::Active)) {
        if (widget == exact || !widget->CanBeUsed() || widget.As<ScrollView>() || widget.As<Scrollbar>()) continue;
        if ((!isGround && !IsDescendant(widget->Object(), exact->Object())) || !IsWithinReach(widget->Object(), pixel)) continue;
        const Rect area = widget->Object().Get<Rectangle>()->ScreenArea();
        const Vec2 edge(std::clamp(pixel.x, area.X + 1, std::max(area.X + 1, area.X + area.Width - 1)),
                        std::clamp(pixel.y, area.Y + 1, std::max(area.Y + 1, area.Y + area.Height - 1)));
        const float away = glm::distance(edge, pixel);
        if (away >= least || TopmostTouchableAt(edge) != widget) continue; // at `edge`, another element covers this widget
        least = away;
        nearest = widget;
    }
    return nearest;
}

bool IsTouchableElementAt(Vec2 pixel) { return TopmostElement(pixel) != nullptr; }
Ref<SceneObject> TouchedElementAt(Vec2 pixel) { return TopmostElement(pixel); }

bool Touchable::CanBeUsed() const {
    if (!IsUsable || !IsEnabled()) return false;
    for (auto group = Object().InParents<Group>(); group;) {
        if (!group->IsUsable && group->IsEnabled()) return false;
        const auto parent = group->Object().Parent();
        group = parent ? parent->InParents<Group>() : Ref<Group>();
    }
    return true;
}

namespace {
// Measures the speed of a finger. Devices report its position several times in a frame, or only in every second frame, so the
// speed is averaged.
struct TouchMotion {
    Vec2 Position{0}, Movement{0}, Speed{0};
    float Seconds = 0; // time since the speed was last calculated

    void UpdateFingerSpeed(float seconds, bool isLifted = false) {
        Seconds += seconds;
        if (Movement == Vec2(0) || Seconds <= 0) return;
        const float weight = 1 - std::pow(0.4f, 60 * Seconds);
        const Vec2 now = Speed + (std::exchange(Movement, Vec2(0)) / std::exchange(Seconds, 0.0f) - Speed) * weight;
        // a finger lifts in the middle of a frame, so its last movement would look too slow
        if (!isLifted || glm::length(now) > glm::length(Speed)) Speed = now;
    }
};
std::map<int, TouchMotion> TouchMotions;

void TrackFingerMotion(const TouchEvent& event) {
    TouchMotion& sweep = TouchMotions[event.Finger];
    if (event.TouchPhase == TouchEvent::Phase::Pressed) sweep = {event.Pixel};
    sweep.Movement += event.Pixel - std::exchange(sweep.Position, event.Pixel);
    if (event.TouchPhase == TouchEvent::Phase::Released) sweep.UpdateFingerSpeed(Time::RealDelta(), true);
}
[[maybe_unused]] const bool UpdatesFingerSpeeds = OnFramePhase(FramePhase::Input, 1, [](float seconds) {
    for (auto& [finger, sweep] : TouchMotions) {
        sweep.UpdateFingerSpeed(seconds);
        sweep.Speed *= std::pow(0.001f, seconds); // a finger that rests before it lifts must not leave the content moving
    }
});
} // namespace
Vec2 FingerSpeed(int finger) { return TouchMotions[finger].Speed; }

// Each finger belongs to the element on which it came down, until a scroll view takes over its drag.
struct TouchDispatcher {
    struct Finger {
        Ref<Touchable> Target;
        Vec2 Start{0}, LastPixel{0};
        bool IsInside = true, IsDragged = false;
    };
    std::map<int, Finger> Fingers;
    static TouchDispatcher& Instance() {
        static TouchDispatcher dispatch;
        return dispatch;
    }

    static Touch TouchOf(const TouchEvent& event, const Finger& finger) {
        return {event.Finger, event.Pixel, event.Pixel - finger.LastPixel};
    }

    void HandleTouch(const TouchEvent& event) {
        TrackFingerMotion(event);
        CancelHiddenTouches(); // the previous event may have closed the page with this finger's element
        if (event.TouchPhase == TouchEvent::Phase::Pressed) return Press(event);
        const auto found = Fingers.find(event.Finger);
        if (found == Fingers.end()) return;
        if (event.TouchPhase == TouchEvent::Phase::Moved) return Move(event, found->second);
        const Finger finger = found->second;
        const Touch touch = TouchOf(event, finger);
        Fingers.erase(found);
        if (!finger.Target) return;
        if (event.TouchPhase == TouchEvent::Phase::Cancelled) return CancelTouch(finger, touch);
        const Ref<Touchable> holder = finger.Target;
        const bool isInside = IsWithinReach(holder->Object(), event.Pixel);
        // A tap sets no list in motion, though the finger rolls a little.
        if (!finger.IsDragged) TouchMotions[event.Finger].Speed = Vec2(0);
        holder->PressingFingerCount -= finger.IsInside;
        holder->OnRelease(touch, isInside);
    }

    static void CancelTouch(const Finger& finger, const Touch& touch) {
        TouchMotions[touch.Finger].Speed = Vec2(0); // a list must not scroll on after a cancelled drag
        finger.Target->PressingFingerCount -= finger.IsInside;
        finger.Target->OnCancel(touch);
    }

    // An element that is hidden while a finger holds it must not stay pressed.
    void CancelHiddenTouches() {
        for (auto& [number, finger] : Fingers)
            if (finger.Target && !finger.Target->IsActiveAndEnabled()) {
                const Finger hidden = std::exchange(finger, {});
                CancelTouch(hidden, {number, hidden.LastPixel, Vec2(0)});
            }
    }

    void Press(const TouchEvent& event) {
        if (const auto before = Fingers.find(event.Finger); before != Fingers.end() && before->second.Target)
            // the finger has been lifted since its last press, but the device has not reported that
            CancelTouch(before->second, {event.Finger, before->second.LastPixel, Vec2(0)});
        const bool isTooSoon = IsMeantForPreviousPage(event.Pixel);
        LastTapOnPage = {Time::RealNow(), event.Pixel, isTooSoon ? LastTapOnPage.Page : PageAt(event.Pixel)};
        LastTwoTouches = {Tap{Time::RealNow(), event.Pixel}, LastTwoTouches[0]};
        const Ref<Touchable> holder = isTooSoon ? Ref<Touchable>() : TouchableAtOrNear(event.Pixel);
        Finger& finger = Fingers[event.Finger] = {holder, event.Pixel, event.Pixel};
        if (!holder) return;
        // A disabled tile ignores touches, but they can still scroll its list. A touch on a list that was flung only stops it.
        if (const bool wasFlying = StopListsAround(*holder); !holder->CanBeUsed() || (wasFlying && !holder.As<ScrollView>())) {
            finger.Target = FindScrollView(*holder);
            if (!finger.Target) return;
        }
        ++finger.Target->PressingFingerCount;
        finger.Target->OnPress({event.Finger, event.Pixel, Vec2(0)});
    }

    static bool ScrollsAlong(const Touchable& widget, Vec2 way) {
        const bool isAcross = std::abs(way.x) > std::abs(way.y);
        const auto* view = dynamic_cast<const ScrollView*>(&widget);
        return view ? (isAcross ? view->Across : view->Down) : isAcross; // a `RingList` only turns sideways
    }
    // Returns the nearest `ScrollView` or `RingList` around an element, if possible one that scrolls in the direction
    // `scrollDirection`.
    static Ref<Touchable> FindScrollView(const Touchable& element, Vec2 scrollDirection = Vec2(0)) {
        Ref<Touchable> nearest;
        for (auto object = element.Object().Parent(); object; object = object->Parent())
            for (const auto& view : {object->Get<ScrollView>().As<Touchable>(), object->Get<RingList>().As<Touchable>()}) {
                if (!view || !view->CanBeUsed()) continue;
                if (scrollDirection == Vec2(0) || ScrollsAlong(*view, scrollDirection)) return view;
                if (!nearest) nearest = view;
            }
        return nearest;
    }

    void Move(const TouchEvent& event, Finger& finger) {
        const Ref<Touchable> holder = finger.Target;
        if (!holder) return;
        const bool begins = !finger.IsDragged && glm::distance(event.Pixel, finger.Start) > DragThreshold();
        if (begins) finger.IsDragged = true;
        const Vec2 way = event.Pixel - finger.Start;
        // for example, a vertical drag on a horizontal list scrolls the page around it
        const bool isOther = holder.As<ScrollView>() && !ScrollsAlong(*holder, way);
        if (begins && (isOther || !holder->CapturesDrags())) HandOverToScrollView(finger, event.Finger, way);
        const Ref<Touchable> now = finger.Target;
        if (!now) return;
        const Touch touch = TouchOf(event, finger);
        finger.LastPixel = event.Pixel;
        const bool isInside = IsWithinReach(now->Object(), event.Pixel), wasInside = std::exchange(finger.IsInside, isInside);
        now->PressingFingerCount += isInside - wasInside;
        if (wasInside && !isInside) now->OnLeave(touch);
        // a list does not scroll yet, because the touch may still become a tap or the drag of another list
        const bool mayTurnOut = now.As<ScrollView>() && !finger.IsDragged;
        if (now && !mayTurnOut) now->OnMove(touch);
    }

    // Returns whether one of the lists moved too fast for anybody to choose something in it. Only what a list scrolls counts, not
    // its scrollbar or arrows.
    static bool StopListsAround(const Touchable& element) {
        bool wasFast = false;
        for (Ref<SceneObject> object = element.Object().Parent(); object; object = object->Parent())
            if (const auto view = object->Get<ScrollView>();
                view && view->Content && IsDescendant(element.Object(), view->Content->Object()))
                wasFast |= view->Stop();
        return wasFast;
    }

    void HandOverToScrollView(Finger& finger, int number, Vec2 way) {
        const Ref<Touchable> before = finger.Target, view = FindScrollView(*before, way);
        if (!view || (before.As<ScrollView>() && !ScrollsAlong(*view, way))) return;
        CancelTouch(finger, {number, finger.LastPixel, Vec2(0)});
        finger.Target = view;
        finger.IsInside = true;
        ++view->PressingFingerCount;
        view->OnPress({number, finger.Start, Vec2(0)});
    }
};

void TouchArea::OnRelease(const Touch& touch, bool isInside) {
    Released(touch);
    if (isInside) return;
    if (const auto below = TopmostTouchableAt(touch.Pixel))
        if (const auto area = below.As<TouchArea>()) area->Dropped(&Object());
}

namespace {
[[maybe_unused]] const int HandlesTouches = Touched.Add([](TouchEvent event) { TouchDispatcher::Instance().HandleTouch(event); });
[[maybe_unused]] const bool CancelsHiddenTouches =
    OnFramePhase(FramePhase::Input, -1, [](float) { TouchDispatcher::Instance().CancelHiddenTouches(); });
[[maybe_unused]] const int HandlesWheel = MouseWheelTurned.Add([](Vec2 pixel, float steps) {
    SceneObject* const object = TopmostElement(pixel);
    const auto view = object ? object->InParents<ScrollView>() : Ref<ScrollView>();
    if (!view) return;
    view->Velocity += view->Down ? Vec2(0, -steps * 1400) : Vec2(steps * 1400, 0);
    view->IsFlung = false;
});
} // namespace

DESCRIBE(Touchable, IsUsable)
DESCRIBE(TouchArea, Pressed, Dragged, Released, Left, Dropped, PassesDrags)
