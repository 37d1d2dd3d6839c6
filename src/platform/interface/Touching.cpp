#include "platform/application/Application.h"
#include "platform/core/Describe.h"
#include "platform/core/Engine.h"
#include "platform/input/Input.h"
#include "platform/interface/Layout.h"

namespace {
constexpr float DragBegins = 18; // layout units

bool IsInside(const SceneObject& object, Vec2 pixel) {
    const auto rectangle = object.Get<Rectangle>();
    if (!rectangle) return false;
    const auto corners = Layout::CornersOf(*rectangle);
    const Vec2 across = corners[3] - corners[0], up = corners[1] - corners[0], at = pixel - corners[0];
    const float x = glm::dot(at, across) / std::max(0.001f, glm::dot(across, across)),
                y = glm::dot(at, up) / std::max(0.001f, glm::dot(up, up));
    return x >= 0 && x < 1 && y >= 0 && y < 1;
}

// The topmost element at a pixel that takes touches.
SceneObject* Topmost(SceneObject& object, Vec2 pixel, bool takesTouches) {
    if (!object.IsActive()) return nullptr;
    if (const auto group = object.Get<Group>(); group && group->IsEnabled() && (!group->TakesTouches || group->Alpha <= 0))
        takesTouches = false;
    if (object.Get<Mask>() && !IsInside(object, pixel)) return nullptr;
    const auto children = object.Children();
    for (size_t i = children.size(); i-- > 0;)
        if (SceneObject* found = Topmost(*children[i], pixel, takesTouches)) return found;
    if (!takesTouches) return nullptr;
    const auto picture = object.Get<Picture>();
    const auto touchable = object.Get<Touchable>();
    const bool takes = (picture && picture->IsEnabled() && picture->TakesTouches && picture->Tint.A > picture->TouchAlpha) ||
                       (touchable && touchable->IsEnabled());
    return takes && IsInside(object, pixel) ? &object : nullptr;
}
SceneObject* Topmost(Vec2 pixel) {
    Layout::All();
    auto canvases = Layout::Canvases();
    for (size_t i = canvases.size(); i-- > 0;)
        if (SceneObject* found = Topmost(canvases[i]->Object(), pixel, true)) return found;
    return nullptr;
}
} // namespace

bool IsTouchable(Vec2 pixel) { return Topmost(pixel) != nullptr; }

bool Touchable::CanBeUsed() const {
    if (!IsUsable || !IsEnabled()) return false;
    for (auto group = Object().InParents<Group>(); group;) {
        if (!group->IsUsable && group->IsEnabled()) return false;
        const auto parent = group->Object().Parent();
        group = parent ? parent->InParents<Group>() : Ref<Group>();
    }
    return true;
}

// Each finger belongs to what it was put on, until a scroll view takes a drag over.
struct TouchDispatch {
    struct Finger {
        Ref<Touchable> Holder;
        Vec2 From{0}, Last{0};
        bool IsInside = true, IsDragged = false;
    };
    std::map<int, Finger> Fingers;
    static TouchDispatch& The() {
        static TouchDispatch dispatch;
        return dispatch;
    }

    static Ref<Touchable> HolderAt(Vec2 pixel) {
        SceneObject* const object = Topmost(pixel);
        return object ? object->InParents<Touchable>() : Ref<Touchable>();
    }
    static Touch TouchOf(const TouchEvent& event, const Finger& finger) {
        return {event.Finger, event.Pixel, event.Pixel - finger.Last};
    }

    void Handle(const TouchEvent& event) {
        if (event.What == TouchEvent::Phase::Pressed) return Press(event);
        const auto found = Fingers.find(event.Finger);
        if (found == Fingers.end()) return;
        Finger& finger = found->second;
        const Ref<Touchable> holder = finger.Holder;
        if (!holder || !holder->Object().IsActiveInScene()) {
            if (event.What != TouchEvent::Phase::Moved) Fingers.erase(found);
            return;
        }
        if (event.What == TouchEvent::Phase::Moved) return Move(event, finger);
        const Touch touch = TouchOf(event, finger);
        const bool isInside = event.What == TouchEvent::Phase::Released && IsInside(holder->Object(), event.Pixel);
        Fingers.erase(found);
        --holder->Pressing;
        if (event.What == TouchEvent::Phase::Cancelled)
            holder->OnCancel();
        else
            holder->OnRelease(touch, isInside);
    }

    void Press(const TouchEvent& event) {
        const Ref<Touchable> holder = HolderAt(event.Pixel);
        Finger& finger = Fingers[event.Finger] = {holder, event.Pixel, event.Pixel};
        if (!holder) return;
        if (!holder->CanBeUsed()) {
            const auto view = ScrollAbove(*holder); // a switched-off tile can still be scrolled
            finger.Holder = view;
            if (!view) return;
        }
        ++finger.Holder->Pressing;
        finger.Holder->OnPress({event.Finger, event.Pixel, Vec2(0)});
    }

    static Ref<Touchable> ScrollAbove(const Touchable& below) {
        for (auto object = below.Object().Parent(); object; object = object->Parent())
            for (const auto& view : {object->Get<ScrollView>().As<Touchable>(), object->Get<RingList>().As<Touchable>()})
                if (view && view->CanBeUsed()) return view;
        return {};
    }

    void Move(const TouchEvent& event, Finger& finger) {
        const Ref<Touchable> holder = finger.Holder;
        const bool begins = !finger.IsDragged && glm::distance(event.Pixel, finger.From) > DragBegins * Canvas::ScreenScale();
        if (begins) finger.IsDragged = true;
        if (begins && !holder->HoldsDrags()) HandOver(finger, event.Finger);
        const Ref<Touchable> now = finger.Holder;
        if (!now) return;
        const Touch touch = TouchOf(event, finger);
        finger.Last = event.Pixel;
        const bool isInside = IsInside(now->Object(), event.Pixel);
        if (finger.IsInside && !isInside) now->OnLeave(touch);
        finger.IsInside = isInside;
        now->OnMove(touch);
    }

    void HandOver(Finger& finger, int number) {
        const Ref<Touchable> before = finger.Holder, view = ScrollAbove(*before);
        if (!view) return;
        --before->Pressing;
        before->OnCancel();
        finger.Holder = view;
        ++view->Pressing;
        view->OnPress({number, finger.From, Vec2(0)});
    }
};

void TouchArea::HandOn(const Touch& touch) {
    auto& fingers = TouchDispatch::The().Fingers;
    if (const auto finger = fingers.find(touch.Finger); finger != fingers.end() && finger->second.Holder == Ref<Touchable>(this))
        TouchDispatch::The().HandOver(finger->second, touch.Finger);
}

void TouchArea::OnRelease(const Touch& touch, bool isInside) {
    Released(touch);
    if (isInside) return;
    if (const auto below = TouchDispatch::HolderAt(touch.Pixel))
        if (const auto area = below.As<TouchArea>()) area->Dropped(&Object());
}

namespace {
[[maybe_unused]] const int Listens = Touched.Add([](TouchEvent event) { TouchDispatch::The().Handle(event); });
[[maybe_unused]] const int ListensToWheel = WheelTurned.Add([](Vec2 pixel, float steps) {
    SceneObject* const object = Topmost(pixel);
    if (const auto view = object ? object->InParents<ScrollView>() : Ref<ScrollView>())
        view->Velocity += view->Down ? Vec2(0, -steps * 1400) : Vec2(steps * 1400, 0);
});
} // namespace

DESCRIBE(Touchable, IsUsable)
DESCRIBE(TouchArea, Pressed, Dragged, Released, Left, Dropped, PassesDrags)
