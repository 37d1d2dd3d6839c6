#include "platform/interface/Pages.h"
#include "platform/tools/ToolWindows.h"

TEST_F(Pages, GiveATouchToTheTopmostElement) {
    const auto button = Widget<Button>("Button", {200, 112});
    int clicks = 0;
    button->Clicked.Add([&] { ++clicks; });
    Tap(*button);
    EXPECT_EQ(clicks, 1);

    const auto shade = Widget<Picture>("Shade", {1920, 1080});
    const auto group = shade->Object().Add<Group>();
    struct Case {
        const char* What;
        std::function<void()> Change;
        int ExpectedClicks;
    };
    const Case cases[] = {
        {"covered", [] {}, 1},
        {"by a picture that lets touches pass", [&] { shade->TakesTouches = false; }, 2},
        {"by a group that does", [&] { shade->TakesTouches = true, group->TakesTouches = false; }, 3},
        {"by one that is seen through", [&] { group->TakesTouches = true, shade->Tint.A = 0.3f, shade->TouchAlpha = 0.5f; }, 4},
        {"by a hidden one", [&] { shade->TouchAlpha = 0, shade->Object().SetActive(false); }, 5},
        {"switched off", [&] { button->IsUsable = false; }, 5},
        {"in a group that is off", [&] { button->IsUsable = true, Root->Object().Add<Group>()->IsUsable = false; }, 5},
    };
    for (const Case& one : cases) {
        one.Change();
        Tap(*button);
        EXPECT_EQ(clicks, one.ExpectedClicks) << one.What;
    }
}

TEST_F(Pages, AnswerAFingertipHoweverSmallTheyAreDrawn) {
    const auto ground = Widget<TouchArea>("Ground", {1920, 1080});
    const auto left = Widget<Button>("Left", {30, 30}, {-50, 0}), right = Widget<Button>("Right", {30, 30}, {50, 0});
    const auto large = Widget<Button>("Large", {200, 112}, {0, 100});
    std::string heard;
    ground->Pressed.Add([&](const Touch&) { heard = "ground"; });
    for (const auto& button : {left, right, large}) button->Clicked.Add([&heard, name = button->Object().Name] { heard = name; });
    const Vec2 middle = CentreOf(*ground);
    for (const auto& [place, answers] : {std::pair{Vec2(-100, -30), "Left"},
                                         {Vec2(-10, 0), "Left"},
                                         {Vec2(10, 0), "Right"},
                                         {Vec2(40, 45), "Large"},
                                         {Vec2(-115, 0), "ground"},
                                         {Vec2(-50, -65), "ground"}}) {
        Press(middle + place * Unit);
        Release(middle + place * Unit);
        EXPECT_EQ(heard, answers) << place.x << " " << place.y;
    }
}

TEST_F(Pages, GiveThreeFingersToTheDevelopersOnlyWhenTheyComeAtOnceBesideTheButtons) {
    const auto button = Widget<Button>("Button", {200, 112});
    const Vec2 free(100, 100), stroke = CentreOf(*button);
    struct Case {
        Vec2 Third;
        float After;
        bool Opens;
    };
    for (const Case& one : {Case{free, 0.5f, false}, Case{stroke, 0.05f, false}, Case{free, 0.05f, true}}) {
        Press(free, 0);
        Press(free, 1);
        AdvanceTime(one.After);
        Press(one.Third, 2);
        EXPECT_EQ(Tools::AreWindowsVisible(), one.Opens) << one.After;
        for (const int finger : {0, 1, 2}) Release(free, finger);
        if (Tools::AreWindowsVisible()) Tools::Toggle();
        AdvanceTime(1);
    }
}

TEST_F(Pages, TakeNoQuickTapThatWasMeantForTheOneBefore) {
    struct Case {
        bool DoesPageFadeIn;
        float Pause;
        int ExpectedClicks;
    };
    for (const Case& one : {Case{true, 0.15f, 0}, Case{true, 0.4f, 3}, Case{false, 0.15f, 3}}) {
        const auto next = SceneObject::Create("Next page");
        next->Add<Rectangle>();
        next->Add<Canvas>()->Order = 1;
        if (one.DoesPageFadeIn) next->Add<Group>();
        const auto first = Widget<Button>("First", {200, 112}),
                   second = SceneObject::Create("Second", next)->Add<Rectangle>()->Object().Add<Button>();
        next->SetActive(false);
        int clicks = 0;
        first->Clicked.Add([&] { next->SetActive(true); });
        second->Clicked.Add([&] { ++clicks; });
        for (int tap = 0; tap < 4; ++tap) {
            Tap(*first);
            AdvanceTime(one.Pause);
        }
        EXPECT_EQ(clicks, one.ExpectedClicks) << one.Pause << one.DoesPageFadeIn;
        AdvanceTime(1);
        for (const auto& gone : {next, Ref<SceneObject>(&first->Object())}) Destroy(gone);
        AdvanceFrames(1);
    }
}

TEST_F(Pages, ClickOnlyWhereTheFingerLifts) {
    const auto button = Widget<Button>("Button", {200, 112});
    int clicks = 0;
    button->Clicked.Add([&] { ++clicks; });
    const Vec2 at = CentreOf(*button);
    Press(at);
    EXPECT_TRUE(button->IsPressed());
    Move(at + Vec2(300, 0));
    EXPECT_FALSE(button->IsPressed());
    Release(at + Vec2(300, 0));
    EXPECT_EQ(clicks, 0);
    Press(at);
    Move(at + Vec2(300, 0));
    Move(at);
    Release(at);
    EXPECT_EQ(clicks, 1);

    Press(at);
    button->Object().SetActive(false);
    AdvanceFrames(1);
    button->Object().SetActive(true);
    EXPECT_FALSE(button->IsPressed());
    Release(at);
    EXPECT_EQ(clicks, 1) << "it was hidden meanwhile";
}

TEST_F(Pages, FollowEachFingerByItself) {
    const auto stick = Widget<Thumbstick>("Stick", {300, 300}, {-500, 0});
    const auto stroke = Widget<TouchArea>("Stroke", {300, 300}, {500, 0});
    std::string heard;
    stroke->Pressed.Add([&](const Touch& touch) { heard += "press" + std::to_string(touch.Finger) + " "; });
    stroke->Dragged.Add([&](const Touch& touch) { heard += "drag" + std::to_string(static_cast<int>(touch.Delta.y)) + " "; });
    stroke->Left.Add([&](const Touch&) { heard += "left "; });
    stroke->Released.Add([&](const Touch&) { heard += "release "; });
    const Vec2 a = CentreOf(*stick), b = CentreOf(*stroke);
    Press(a);
    Press(b, 1);
    Move(a + Vec2(40, 0));
    Move(b + Vec2(0, 50), 1);
    EXPECT_NEAR(stick->Value().x, 0.5f, 0.01f);
    Move(b + Vec2(0, 200), 1);
    Release(b + Vec2(0, 200), 1);
    EXPECT_EQ(heard, "press1 drag50 left drag150 release ");
    EXPECT_NEAR(stick->Value().x, 0.5f, 0.01f);
    stick->Object().SetActive(false);
    AdvanceFrames(1);
    EXPECT_EQ(stick->Value(), Vec2(0)) << "nobody holds a hidden stick";
}

TEST_F(Pages, ClickNothingBehindWhatAnotherFingerOpened) {
    const auto left = Widget<Button>("Left", {200, 112}, {-300, 0}), right = Widget<Button>("Right", {200, 112}, {300, 0});
    const auto dialog = Element("Dialog", {1920, 1080})->Object().Add<Picture>();
    std::string clicked;
    for (const bool closesPage : {true, false}) {
        dialog->Object().SetActive(false);
        left->Clicked.Clear();
        right->Clicked.Clear();
        for (const auto& button : {left, right})
            button->Clicked.Add([&, name = button->Object().Name] {
                clicked += name + " ";
                closesPage ? Root->Object().SetActive(false) : dialog->Object().SetActive(true);
            });
        const Vec2 a = CentreOf(*left), b = CentreOf(*right);
        Press(a);
        Press(b, 1);
        QueueTouch({TouchEvent::Phase::Released, 0, a});
        Release(b, 1);
        Root->Object().SetActive(true);
    }
    EXPECT_EQ(clicked, "Left Left ");
}

TEST_F(Pages, TellWhereADragWasDropped) {
    const auto card = Widget<TouchArea>("Card", {200, 200}, {-400, 0}), place = Widget<TouchArea>("Place", {200, 200}, {400, 0});
    std::string dropped;
    place->Dropped.Add([&](Ref<SceneObject> object) { dropped = object->Name; });
    Press(CentreOf(*card));
    Move(CentreOf(*place));
    Release(CentreOf(*place));
    EXPECT_EQ(dropped, "Card");
}

class Lists : public Pages {
protected:
    Ref<ScrollView> View;
    Ref<Rectangle> Content;
    Ref<Button> First;
    int ExpectedClicks = 0;
    void SetUp() override {
        Pages::SetUp();
        View = Widget<ScrollView>("View", {600, 500});
        const auto window = View->Object().Get<Rectangle>();
        Content = Element("Content", {0, 0}, {}, window);
        Content->AnchorMin = {0, 1};
        Content->AnchorMax = Content->Pivot = {1, 1};
        View->Content = Content;
        View->Window = window;
        View->Across = false;
        const auto column = Content->Object().Add<Row>();
        column->IsUpright = column->FitsContent = true;
        for (int i = 0; i < 10; ++i) {
            const auto button = Widget<Button>("Button", {600, 112}, {}, Content);
            if (i == 0) First = button;
        }
        First->Clicked.Add([this] { ++ExpectedClicks; });
    }
    void Fling(float pixelsPerFrame) { // upwards, or downwards if negative
        const Vec2 at = CentreOf(*View);
        Press(at);
        for (int i = 1; i <= 10; ++i) Move(at + Vec2(0, pixelsPerFrame * static_cast<float>(i)));
        Release(at + Vec2(0, pixelsPerFrame * 10));
        AdvanceFrames(3);
    }
};

TEST_F(Lists, ScrollByDraggingWhatLiesInThem) {
    const Vec2 at = CentreOf(*First);
    EXPECT_FLOAT_EQ(View->Progress().y, 1);
    Press(at);
    for (int i = 1; i <= 10; ++i) Move(at + Vec2(0, 10.0f * static_cast<float>(i)));
    EXPECT_NEAR(Content->Place.y, 150, 18) << "but for the way that tells a drag from a tap";
    Release(at + Vec2(0, 100));
    EXPECT_EQ(ExpectedClicks, 0) << "a drag is no click";
    const float let = Content->Place.y;
    AdvanceFrames(10);
    EXPECT_GT(Content->Place.y, let + 20) << "it goes on by itself";
    AdvanceTime(3);
    EXPECT_LT(Content->Place.y, 620.5f) << "and ends within its content";

    View->Velocity = Vec2(0);
    View->SetProgress({0, 1});
    AdvanceFrames(1);
    Press(at);
    Move(at + Vec2(5, 8)); // a shaky finger must still be able to tap
    Release(at + Vec2(5, 8));
    EXPECT_EQ(ExpectedClicks, 1);
    EXPECT_FLOAT_EQ(Content->Place.y, 0);
}

TEST_F(Lists, StopUnderAFingerThatChoosesNothingThen) {
    int clicks = 0;
    for (const auto& button : Content->Object().InChildren<Button>()) button->Clicked.Add([&] { ++clicks; });
    Fling(10);
    const float caught = Content->Place.y;
    Press(CentreOf(*View));
    AdvanceFrames(4);
    Move(CentreOf(*View) + Vec2(0, 6)); // a finger that taps may roll a little
    Release(CentreOf(*View) + Vec2(0, 6));
    AdvanceFrames(20);
    EXPECT_FLOAT_EQ(Content->Place.y, caught) << "the list stops";
    EXPECT_EQ(clicks, 0);
    Tap(*View);
    EXPECT_EQ(clicks, 1) << "the next tap chooses";

    QueueWheel(CentreOf(*View), -1);
    AdvanceFrames(2);
    Tap(*View);
    EXPECT_EQ(clicks, 2) << "a mouse may click while the wheel still turns the list";
}

TEST_F(Lists, ChooseWhatOneTapsUnlessItFliesBy) {
    const auto row = Widget<ScrollView>("Row", {600, 112}, {}, Content); // a list in the list
    row->Content = Element("Tiles", {600, 112}, {}, row->Object().Get<Rectangle>());
    row->Down = false;
    const auto tile = Widget<Button>("Tile", {600, 112}, {}, row->Content);
    const auto arrow = Widget<Button>("Arrow", {112, 112}, {500, 0}, View->Object().Get<Rectangle>());
    std::string clicked;
    for (const auto& button : View->Object().InChildren<Button>())
        button->Clicked.Add([&clicked, name = button->Object().Name] { clicked = name; });
    const auto wait = [this](float speed) { EXPECT_TRUE(WaitUntil([&] { return glm::length(View->Velocity) < speed; })); };
    struct Case {
        const char* What;
        std::function<void()> Prepare;
        Ref<Touchable> Tapped;
        const char* Clicked;
    };
    const Case cases[] = {
        {"it flies", [&] { Fling(10); }, View, ""},
        {"the arrow beside it stands still", [&] { Fling(10); }, arrow, "Arrow"},
        {"it springs back", [&] { Fling(-10); }, First, ""},
        {"it is nearly still", [&] { Fling(10), wait(280); }, View, "Button"},
        {"it was hidden", [&] { Fling(10), View->Object().SetActive(false), View->Object().SetActive(true); }, View, "Button"},
        {"the game has moved it", [&] { Fling(10), View->SetProgress({0, 0.5f}); }, View, "Button"},
        {"it flies with a list in it", [&] { row->Object().SetSiblingIndex(5), Fling(10); }, tile, ""},
    };
    for (const Case& one : cases) {
        View->SetProgress({0, 1});
        AdvanceFrames(1);
        clicked.clear();
        one.Prepare();
        Tap(*one.Tapped);
        EXPECT_EQ(clicked, one.Clicked) << one.What;
        AdvanceTime(1);
    }
}

TEST_F(Lists, StayUnderTheFingerThatTapsInThem) {
    Fling(10);
    EXPECT_TRUE(WaitUntil([&] { return View->Velocity.y < 280; }));
    const float place = Content->Place.y;
    Press(CentreOf(*View));
    AdvanceFrames(10);
    EXPECT_FLOAT_EQ(Content->Place.y, place);
}

TEST_F(Lists, FollowTheLastOfSeveralFingers) {
    const Vec2 at = CentreOf(*View);
    Press(at);
    Move(at + Vec2(0, 40));
    const float before = Content->Place.y;
    Press(at, 1);
    Move(at + Vec2(0, 40), 1);
    Move(at + Vec2(0, 60));
    EXPECT_FLOAT_EQ(Content->Place.y, before + 40 / Unit);
    Release(at + Vec2(0, 40), 1);
    Move(at + Vec2(0, 80));
    EXPECT_GE(Content->Place.y, before + 60 / Unit) << "the first one is still there";
}

TEST_F(Lists, SpringBackFromTheirEnds) {
    const Vec2 at = CentreOf(*First);
    Press(at);
    for (int i = 1; i <= 10; ++i) Move(at - Vec2(0, 10.0f * static_cast<float>(i)));
    EXPECT_LT(Content->Place.y, -30);
    Release(at - Vec2(0, 100));
    AdvanceTime(1);
    EXPECT_FLOAT_EQ(Content->Place.y, 0);
}

TEST_F(Lists, StayStillWhenAllFits) {
    for (const auto& child : Content->Object().Children())
        if (child != Ref<SceneObject>(&First->Object())) child->SetActive(false);
    const Vec2 at = CentreOf(*First);
    Press(at);
    Move(at + Vec2(0, 100));
    Release(at + Vec2(0, 100));
    AdvanceTime(1);
    EXPECT_FLOAT_EQ(Content->Place.y, 0);
}

TEST_F(Lists, LetARowOfTilesSlideInThem) {
    const auto row = Widget<ScrollView>("Row", {600, 200}, {}, Content);
    row->Object().SetSiblingIndex(0);
    const auto tiles = Element("Tiles", {1800, 200}, {}, row->Object().Get<Rectangle>());
    tiles->AnchorMin = tiles->AnchorMax = tiles->Pivot = {0, 0.5f};
    row->Content = tiles;
    row->Down = false;
    const auto tile = Widget<Button>("Tile", {500, 200}, {-600, 0}, tiles);
    for (const Behaviour* held : {static_cast<Behaviour*>(tile.Get()), static_cast<Behaviour*>(row.Get())}) {
        View->SetProgress({0, 1});
        row->SetProgress({0, 1});
        row->Velocity = View->Velocity = Vec2(0);
        AdvanceFrames(1);
        const Vec2 at = CentreOf(*held);
        const auto drag = [&](Vec2 way) {
            Press(at);
            for (int i = 1; i <= 8; ++i) Move(at + way * static_cast<float>(i));
            Release(at + way * 8.0f);
        };
        drag({-10, 2});
        EXPECT_LT(tiles->Place.x, -60) << held->Object().Name;
        EXPECT_FLOAT_EQ(Content->Place.y, 0) << held->Object().Name;
        AdvanceTime(2);
        const float across = tiles->Place.x;
        drag({-2, 10});
        EXPECT_FLOAT_EQ(tiles->Place.x, across) << held->Object().Name;
        EXPECT_GT(Content->Place.y, 60) << held->Object().Name;
        AdvanceTime(2);
    }
}

// Lists must scroll equally far on all devices, although these report touches and draw frames at different rates.
TEST_F(Lists, AreFlungAsFarOnEveryScreen) {
    for (const auto& child : Content->Object().Children()) child->Get<Rectangle>()->Size.y = 900;
    constexpr float seconds = 0.15f, way = 250;
    for (const float told : {60, 240, 1000})
        for (const float drawn : {60, 120}) {
            View->Velocity = Vec2(0);
            View->SetProgress({0, 1});
            AdvanceFrames(2);
            const Vec2 at = CentreOf(*View);
            Press(at);
            for (float now = 0, next = 0; now < seconds; AdvanceFrames(1, 1 / drawn))
                for (now += 1 / drawn; next < std::min(now, seconds); next += 1 / told)
                    QueueTouch({TouchEvent::Phase::Moved, 0, at + Vec2(0, way * next / seconds)});
            Release(at + Vec2(0, way));
            AdvanceTime(3);
            EXPECT_NEAR(Content->Place.y, 1020, 120) << "told " << told << " times a second, drawn " << drawn;
        }
}
