#include "platform/application/Application.h"
#include "platform/core/Describe.h"
#include "platform/core/Tween.h"
#include "platform/input/Input.h"
#include "platform/interface/Interface.h"
#include "platform/interface/Layout.h"
#include "platform/interface/Touching.h"

void Button::Click() {
    if (CanBeUsed()) Clicked();
}
void Button::OnRelease(const Touch& touch, bool isInside) {
    // a dialog may have covered the button while the finger was down
    if (isInside && TouchableAtOrNear(touch.Pixel) == Ref<Touchable>(this)) Click();
}

void ToggleGroup::Clear() {
    for (const auto& toggle : FindAllInScenes<Toggle>())
        if (toggle->Among == Ref<ToggleGroup>(this)) toggle->Set(false);
}

void Toggle::Awake() {
    Changed.Add(Ref<Behaviour>(this), [this](bool isOn) { // when a toggle of a group is switched on, the others are switched off
        if (!isOn || !Among) return;
        for (const auto& other : FindAllInScenes<Toggle>())
            if (other->Among == Among && other != Ref<Toggle>(this)) other->Set(false);
    });
}
void Toggle::Refresh() {
    if (On) On->SetActive(Chosen);
    if (Off) Off->SetActive(!Chosen);
    if (!Knob) return;
    const float from = Knob->AnchorMin.x, to = Chosen ? 1 : 0;
    const auto move = [knob = Knob](float way) { knob->AnchorMin.x = knob->AnchorMax.x = way; };
    KnobTween.Cancel();
    if (Object().IsActiveInScene() && WasKnobPlaced)
        KnobTween = TweenValue(&Object(), from, to, 0.15f, move).Eased(Ease::OutQuad);
    else
        move(to);
    WasKnobPlaced = true;
}
void Toggle::OnRelease(const Touch&, bool isInside) {
    if (isInside && CanBeUsed() && !(Chosen && Among && !Among->MayBeEmpty)) Set(!Chosen);
}

void Slider::Refresh() {
    const float part = Max > Min ? std::clamp((Chosen - Min) / (Max - Min), 0.0f, 1.0f) : 0;
    if (Bar) Bar->AnchorMax.x = part;
    if (Knob) Knob->AnchorMin.x = Knob->AnchorMax.x = part;
}
void Slider::OnMove(const Touch& touch) {
    const auto rectangle = Object().Get<Rectangle>();
    const float part =
        std::clamp(rectangle->ScreenToLocal(touch.Pixel).x / rectangle->Extent().x + rectangle->Pivot.x, 0.0f, 1.0f);
    const float value = Min + (Max - Min) * part;
    Set(IsWhole ? std::round(value) : value);
}

void Scrollbar::Refresh() {
    if (!Knob) return;
    const int along = IsUpright ? 1 : 0;
    const float size = Knob->AnchorMax[along] - Knob->AnchorMin[along];
    Knob->AnchorMin[along] = std::clamp(Chosen, 0.0f, 1.0f) * (1 - size);
    Knob->AnchorMax[along] = Knob->AnchorMin[along] + size;
}
void Scrollbar::SetVisibleShare(float part) {
    if (!Knob) return;
    const int along = IsUpright ? 1 : 0;
    Knob->AnchorMax[along] = Knob->AnchorMin[along] + std::clamp(part, 0.1f, 1.0f);
    Refresh();
}
void Scrollbar::OnMove(const Touch& touch) {
    const auto rectangle = Object().Get<Rectangle>();
    const int along = IsUpright ? 1 : 0;
    Set(std::clamp(rectangle->ScreenToLocal(touch.Pixel)[along] / rectangle->Extent()[along] + rectangle->Pivot[along], 0.0f,
                   1.0f));
}

void Dropdown::SetOptions(std::vector<std::string> options) {
    Options = std::move(options);
    SetOpen(false);
    Refresh();
}
void Dropdown::Refresh() {
    if (Caption)
        Caption->Text = Chosen >= 0 && Chosen < static_cast<int>(Options.size()) ? Options[static_cast<size_t>(Chosen)] : "";
}
void Dropdown::OnRelease(const Touch&, bool isInside) {
    if (isInside && CanBeUsed() && List) SetOpen(!List->IsActive());
}
void Dropdown::Update() { // a touch outside the widget closes its list
    if (!List || !List->IsActive() || !Pointer::WasPressed()) return;
    for (auto touched = TouchedElementAt(Pointer::Pixel()); touched; touched = touched->Parent())
        if (touched == Ref<SceneObject>(&Object())) return;
    SetOpen(false);
}
bool Dropdown::Close() {
    const bool wasOpen = List && List->IsActive();
    if (wasOpen) SetOpen(false);
    return wasOpen;
}
void Dropdown::SetOpen(bool isOpen) {
    if (!List || !Entry) return;
    Entry->SetActive(false);
    const auto holder = Entry->Parent();
    for (const auto& child : holder->Children())
        if (child != Entry) Destroy(child);
    List->SetActive(isOpen);
    if (!isOpen) return;
    for (const std::string& option : Options) {
        const auto entry = Instantiate(*Entry, holder);
        if (const auto labels = entry->InChildren<Label>(); !labels.empty()) labels.front()->Text = option;
        if (const auto button = entry->Get<Button>()) {
            if (button->Clicked.Action.empty()) button->Clicked.Add(this, [this, entry] { Choose(entry); });
            button->IsSelected = entry->SiblingIndex() - Entry->SiblingIndex() - 1 == Chosen;
        }
        entry->SetActive(true);
    }
    PlaceOptionList();
}
// Opens the list below the widget. If it does not fit there, it opens where more space is, and scrolls if it is still too long.
void Dropdown::PlaceOptionList() {
    const auto view = List->Get<ScrollView>();
    const auto list = List->Get<Rectangle>();
    if (!view || !view->Content || !view->Window) return;
    constexpr float gap = 10;
    const float scale = Canvas::ScreenScale();
    const Rect own = Object().Get<Rectangle>()->ScreenArea(), screen = Device::SafeArea();
    const float below = (own.Y - screen.Y) / scale - 2 * gap,
                above = (screen.Y + screen.Height - own.Y - own.Height) / scale - 2 * gap,
                wanted = view->Content->Extent().y + view->Window->Margins[1] + view->Window->Margins[3];
    const bool opensUp = wanted > below && above > below;
    list->AnchorMin.y = list->AnchorMax.y = opensUp ? 1 : 0;
    list->Pivot.y = opensUp ? 0 : 1;
    list->Place.y = opensUp ? gap : -gap;
    list->Size.y = std::min(wanted, opensUp ? above : below);
    view->SetProgress({0, 1});
}
// The list's buttons are copies of `Entry`, and follow it in the order of the options.
void Dropdown::Choose(Ref<SceneObject> entry) {
    const int option = entry->SiblingIndex() - Entry->SiblingIndex() - 1;
    SetOpen(false);
    if (option >= 0 && option < static_cast<int>(Options.size())) Set(option);
}

void TextField::Awake() {
    TextTyped.Add(Ref<Behaviour>(this), [this](const std::string& text) { OnTyped(text); });
}
void TextField::OnDisable() { SetEditing(false); }
void TextField::Edit(std::string text) {
    SetEditing(false);
    SetSilently(std::move(text));
    IsTextSelected = !Chosen.empty();
    SetEditing(true);
}
void TextField::SetEditing(bool isWriting) {
    // the field that uses the keyboard; a quick touch may start editing the next field before this one ends
    static const TextField* writer = nullptr;
    if (!isWriting) IsTextSelected = WasTouchedWhileEditing = false;
    if (std::exchange(IsEditing, isWriting) != isWriting) {
        if (isWriting)
            ShowKeyboard(Chosen, MostLetters, Object().Get<Rectangle>()->ScreenArea(), IsTextSelected);
        else if (writer == this)
            HideKeyboard();
        if (isWriting || writer == this) writer = isWriting ? this : nullptr;
    }
    Refresh();
}
void TextField::OnRelease(const Touch&, bool isInside) {
    // Some phones open the keyboard only after a touch, so the first touch leaves the text selected. The second one ends the
    // selection, and puts the cursor at the end of the text.
    const bool isAgain = isInside && std::exchange(WasTouchedWhileEditing, true);
    if (isAgain && std::exchange(IsTextSelected, false))
        ShowKeyboard(Chosen, MostLetters, Object().Get<Rectangle>()->ScreenArea(), false);
    SetEditing(isInside && CanBeUsed());
}
void TextField::Update() {
    if (!IsEditing) return;
    // a touch outside the field ends editing
    if (Pointer::WasPressed() && TouchableAtOrNear(Pointer::Pixel()) != Ref<Touchable>(this)) return EndEditing();
    Refresh();
}
void TextField::Refresh() {
    if (!Shown) return;
    const bool hasCaret = IsEditing && !IsTextSelected && static_cast<int>(Time::RealNow() * 2) % 2 == 0;
    const bool isHint = Chosen.empty() && !IsEditing;
    Shown->Text = isHint ? Hint : Chosen + (hasCaret ? "|" : "");
    Shown->Tint.A = isHint ? 0.5f : 1;
    Shown->HasMarks = false; // typed text is shown as it is, even if it contains a tag such as <b>
    if (!Selection) return;
    Selection->Object().SetActive(IsTextSelected);
    if (IsTextSelected) // the selection is as wide as the text, which never gets wider than its label
        Selection->Object().Get<Rectangle>()->Size.x =
            std::min(Shown->Width(), Shown->Object().Get<Rectangle>()->Extent().x) + 12;
}
void TextField::OnTyped(const std::string& text) {
    if (!IsEditing) return;
    if (text == "\n") return EndEditing();
    const bool isAnew = std::exchange(IsTextSelected, false);
    std::string changed = isAnew ? "" : Chosen;
    if (text == "\b") {
        while (!changed.empty() && (static_cast<unsigned char>(changed.back()) & 0xC0) == 0x80) changed.pop_back();
        if (!changed.empty()) changed.pop_back();
    } else {
        // false for the second and later bytes of a letter in UTF-8
        const auto isLetter = [](char c) { return (static_cast<unsigned char>(c) & 0xC0) != 0x80; };
        auto letters = std::count_if(changed.begin(), changed.end(), isLetter);
        for (const char c : text) { // some keyboards send whole words at once
            if (isLetter(c) && ++letters > MostLetters) break;
            changed += c;
        }
    }
    Set(changed);
}
void TextField::EndEditing() {
    SetEditing(false);
    Ended(Chosen);
}

void ScrollView::Awake() {
    if (!Window) Window = Object().Get<Rectangle>();
    if (Bar)
        Bar->Changed.Add(Ref<Behaviour>(this), [this](float value) {
            if (!IsUpdatingScrollbar) SetProgress(Down ? Vec2(Progress().x, value) : Vec2(value, Progress().y));
        });
}
Vec2 ScrollView::ScrollRange() const {
    return Content && Window ? glm::max(Content->Extent() - Window->Extent(), Vec2(0)) : Vec2(0);
}

// x: 0 at the left end, 1 at the right. y: 1 at the top, 0 at the bottom.
Vec2 ScrollView::Progress() const {
    const Vec2 room = ScrollRange();
    if (!Content) return Vec2(0, 1);
    return {room.x > 0 ? std::clamp(-Content->Place.x / room.x, 0.0f, 1.0f) : 0,
            room.y > 0 ? 1 - std::clamp(Content->Place.y / room.y, 0.0f, 1.0f) : 1};
}
void ScrollView::SetProgress(Vec2 progress) {
    Velocity = Vec2(0);
    if (!Content) return;
    const Vec2 room = ScrollRange();
    if (Across) Content->Place.x = -std::clamp(progress.x, 0.0f, 1.0f) * room.x;
    if (Down) Content->Place.y = (1 - std::clamp(progress.y, 0.0f, 1.0f)) * room.y;
}
Vec2 ScrollView::Overscroll() const {
    if (!Content) return Vec2(0);
    const Vec2 place(-Content->Place.x, Content->Place.y);
    return (place - glm::clamp(place, Vec2(0), ScrollRange())) * Vec2(Across, Down);
}
void ScrollView::OnDragBegin(const Touch& touch) {
    DraggingFinger = touch.Finger;
    IsFlung = true;
    Velocity = Vec2(0);
}
void ScrollView::OnDrag(const Touch& touch) {
    if (!DraggingFinger) OnDragBegin(touch); // another finger had taken over the list, and has lifted
    if (!Content || DraggingFinger != touch.Finger) return;
    const Vec2 way = touch.Delta / Canvas::ScreenScale(), beyond = Overscroll();
    for (int i = 0; i < 2; ++i)
        if (i == 0 ? Across : Down) Content->Place[i] += way[i] * (beyond[i] != 0 ? 0.35f : 1);
}
void ScrollView::OnDragEnd(const Touch& touch) {
    if (DraggingFinger != touch.Finger) return;
    DraggingFinger.reset();
    Velocity = FingerSpeed(touch.Finger) / Canvas::ScreenScale() * Vec2(Across, Down);
}

bool ScrollView::Stop() {
    constexpr float Fast = 300; // layout units per second; a slower list stops within a fingertip's width
    constexpr float Far = 26;   // layout units beyond an end, from which a list springs back as fast
    const float speed =
        DraggingFinger ? glm::length(FingerSpeed(*DraggingFinger)) / Canvas::ScreenScale() : glm::length(Velocity);
    Velocity = Vec2(0);
    return IsFlung && (speed > Fast || glm::length(Overscroll()) > Far);
}

void ScrollView::LateUpdate() {
    if (!Content) return;
    const float seconds = Time::RealDelta();
    const Vec2 room = ScrollRange();
    if (!DraggingFinger)
        for (int i = 0; i < 2; ++i) {
            if (!(i == 0 ? Across : Down)) continue;
            const float sign = i == 0 ? -1.0f : 1.0f;
            float place = Content->Place[i] * sign;
            const float held = std::clamp(place, 0.0f, room[i]);
            if (place != held) { // content that was dragged beyond its end springs back
                Velocity[i] = 0;
                place = held + (place - held) * std::pow(0.00001f, seconds);
                if (std::abs(place - held) < 0.5f) place = held;
            } else {
                place += Velocity[i] * sign * seconds;
                Velocity[i] *= std::pow(0.03f, seconds);
                if (std::abs(Velocity[i]) < 4) Velocity[i] = 0;
            }
            Content->Place[i] = place * sign;
        }
    if (!Bar) return;
    const int along = Down ? 1 : 0;
    if (Window) Bar->SetVisibleShare(Window->Extent()[along] / std::max(1.0f, Content->Extent()[along]));
    IsUpdatingScrollbar = true; // the bar informs its listeners of the new value, but this view must not scroll because of it
    Bar->Set(Down ? Progress().y : Progress().x);
    IsUpdatingScrollbar = false;
}

// Which of `count` contents is at this place of an endless ring; -1 if there are none.
static int ContentAt(long place, int count) { return count > 0 ? static_cast<int>((place % count + count) % count) : -1; }
void RingList::Start() { SetContentCount(Count); }
void RingList::SetContentCount(int count) {
    Count = count;
    Contents.clear();
    ArrangeBoxes();
}
Ref<SceneObject> RingList::Centre() const {
    const auto boxes = Object().Children();
    for (size_t i = 0; i < boxes.size() && i < Contents.size(); ++i)
        if (Contents[i] == ContentAt(std::lround(Position), Count) && std::abs(boxes[i]->LocalPosition().x) < Distance / 2)
            return boxes[i];
    return {};
}
int RingList::ContentIndexOf(Ref<SceneObject> box) const {
    const auto boxes = Object().Children();
    for (size_t i = 0; i < boxes.size() && i < Contents.size(); ++i)
        if (boxes[i] == box) return Contents[i];
    return -1;
}
int RingList::Selected() const { return ContentAt(std::lround(IsScrollingToTarget ? TargetPosition : Position), Count); }
void RingList::Select(int content) {
    if (Count <= 0) return;
    const float turns = static_cast<float>(Count);
    // the shorter way round the ring
    TargetPosition = static_cast<float>(content) + std::round((Position - static_cast<float>(content)) / turns) * turns;
    IsScrollingToTarget = true;
    Speed = 0;
}
std::optional<float> RingList::PositionOfBoxAt(Vec2 pixel) const {
    const auto rectangle = Object().Get<Rectangle>();
    const float fromCentre = rectangle->ScreenToLocal(pixel).x - rectangle->Extent().x * (0.5f - rectangle->Pivot.x),
                place = std::round(Position + fromCentre / Distance);
    const auto boxesBesideCentre = static_cast<float>(Object().Children().size() / 2);
    return std::abs(place - std::round(Position)) <= boxesBesideCentre ? std::optional(place) : std::nullopt;
}
void RingList::OnPress(const Touch& touch) {
    Speed = 0;
    DragStartPosition = std::round(Position);
    PressedPixel = touch.Pixel;
    PositionOfTappedBox = PositionOfBoxAt(touch.Pixel); // the ring may still turn, and another box come under the finger
}
void RingList::OnMove(const Touch& touch) {
    if (glm::distance(touch.Pixel, PressedPixel) > DragThreshold()) PositionOfTappedBox.reset();
    IsScrollingToTarget = false;
    Position -= touch.Delta.x / Canvas::ScreenScale() / Distance;
    ArrangeBoxes();
}
void RingList::OnRelease(const Touch& touch, bool isInside) {
    const auto most = static_cast<float>(MostAtOnce);
    Speed = -FingerSpeed(touch.Finger).x / Canvas::ScreenScale() / Distance;
    TargetPosition = std::clamp(std::round(Position + std::clamp(Speed * 0.18f, -3.0f, 3.0f)), DragStartPosition - most,
                                DragStartPosition + most);
    if (isInside && PositionOfTappedBox && glm::distance(touch.Pixel, PressedPixel) <= DragThreshold())
        TargetPosition = *PositionOfTappedBox;
    IsScrollingToTarget = true;
}
void RingList::Update() {
    if (!IsScrollingToTarget) return;
    Position += (TargetPosition - Position) * (1 - std::pow(0.0001f, Time::RealDelta()));
    if (std::abs(TargetPosition - Position) < 0.003f) {
        Position = TargetPosition;
        IsScrollingToTarget = false;
    }
    ArrangeBoxes();
    if (!IsScrollingToTarget && Count > 0) Settled(Selected());
}
void RingList::ArrangeBoxes() {
    const auto boxes = Object().Children();
    const int count = static_cast<int>(boxes.size());
    if (count == 0 || Count <= 0) return;
    Contents.resize(boxes.size(), -1);
    const int middle = static_cast<int>(std::lround(Position));
    for (int i = 0; i < count; ++i) {
        // With 5 boxes, the first one can be at the positions 0, 5, 10 and so on, the second at 1, 6, 11. Each takes the
        // position nearest to the centre.
        const int place =
            i + static_cast<int>(std::floor(static_cast<float>(middle - i) / static_cast<float>(count) + 0.5f)) * count;
        const int content = ContentAt(place, Count);
        const float way = static_cast<float>(place) - Position;
        const auto& box = boxes[static_cast<size_t>(i)];
        if (const auto rectangle = box->Get<Rectangle>()) rectangle->Place.x = way * Distance;
        box->SetLocalScale(Vec3(Lerp(1, FarScale, std::abs(way))));
        if (std::exchange(Contents[static_cast<size_t>(i)], content) != content) Filled(box, content);
    }
}

void Thumbstick::Reset(Vec2 value) {
    StickPosition = value;
    if (Knob) Knob->Place = value * Reach;
    if (!Control.empty()) {
        SetControl(Control + "/x", value.x);
        SetControl(Control + "/y", value.y);
    }
    Dragged(value);
}
void Thumbstick::OnMove(const Touch& touch) {
    const auto rectangle = Object().Get<Rectangle>();
    const Vec2 way = (rectangle->ScreenToLocal(touch.Pixel) - rectangle->Extent() * (Vec2(0.5f) - rectangle->Pivot)) / Reach;
    Reset(glm::length(way) > 1 ? glm::normalize(way) : way);
}

DESCRIBE(Button, Clicked, IsSelected)
DESCRIBE(ToggleGroup, MayBeEmpty)
DESCRIBE(Toggle, Changed, Chosen, Among, On, Off, Knob)
DESCRIBE(Slider, Changed, Chosen, Min, Max, IsWhole, Bar, Knob)
DESCRIBE(Scrollbar, Changed, Chosen, Knob, IsUpright)
DESCRIBE(Dropdown, Changed, Chosen, Options, Caption, List, Entry)
DESCRIBE_ACTIONS(Dropdown, Choose)
DESCRIBE(TextField, Changed, Ended, Chosen, Shown, Selection, Hint, MostLetters)
DESCRIBE(ScrollView, Content, Window, Across, Down, Bar)
DESCRIBE(RingList, Count, Distance, FarScale, MostAtOnce, Settled, Filled)
DESCRIBE(Thumbstick, Dragged, Knob, Reach, Control)
