#include "platform/interface/Pages.h"

TEST_F(Pages, ChooseOneToggleOfAGroup) {
    const auto group = Root->Object().Add<ToggleGroup>();
    std::array<Ref<Toggle>, 3> toggles;
    std::string heard;
    for (int i = 0; i < 3; ++i) {
        toggles[i] = Widget<Toggle>("Toggle", {100, 100}, {i * 200.0f, 0});
        toggles[i]->Among = group;
        toggles[i]->Changed.Add([&heard, i](bool isOn) { heard += std::to_string(i) + (isOn ? "+" : "-"); });
    }
    Tap(*toggles[0]);
    Tap(*toggles[2]);
    Tap(*toggles[2]);
    EXPECT_EQ(heard, "0+0-2+") << "a second tap must not leave the group without a choice";
    toggles[1]->Set(true);
    toggles[0]->SetSilently(true);
    EXPECT_EQ(heard, "0+0-2+2-1+");
    group->MayBeEmpty = true;
    Tap(*toggles[1]);
    EXPECT_EQ(heard, "0+0-2+2-1+1-");
}

TEST_F(Pages, SlideAValue) {
    const auto slider = Widget<Slider>("Slider", {400, 112});
    slider->Min = 10;
    slider->Max = 20;
    slider->IsWhole = true;
    std::vector<float> heard;
    slider->Changed.Add([&](float value) { heard.push_back(value); });
    const Vec2 at = CentreOf(*slider);
    Press(at);
    Move(at + Vec2(1, 0));
    Move(at + Vec2(1000, 0));
    Release(at);
    EXPECT_EQ(heard, (std::vector<float>{15, 20}));
}

TEST_F(Pages, WriteIntoATextField) {
    const auto field = Widget<TextField>("Field", {400, 112});
    const auto other = Widget<Button>("Other", {100, 112}, {600, 0});
    field->MostLetters = 4;
    std::string ended;
    field->Ended.Add([&](std::string text) { ended = text; });
    QueueText("lost");
    Tap(*field);
    // some keyboards send whole words at once
    for (const char* letter : {"Z", "o", "\xC3\xA9", "\b", "\xC3\xAB", "!x", "x"}) QueueText(letter);
    AdvanceFrames(1);
    EXPECT_EQ(field->Value(), "Zo\xC3\xAB!");
    EXPECT_EQ(ended, "");
    Tap(*other);
    EXPECT_EQ(ended, "Zo\xC3\xAB!") << "a touch elsewhere ends the writing";
    QueueText("more");
    AdvanceFrames(1);
    EXPECT_EQ(field->Value(), "Zo\xC3\xAB!");
    QueueTouch({TouchEvent::Phase::Pressed, 0, CentreOf(*field)});
    Release(CentreOf(*field)); // on a slow device, a quick tap may begin and end in the same frame
    QueueText("\b");
    AdvanceFrames(1);
    EXPECT_EQ(field->Value(), "Zo\xC3\xAB");
}

TEST_F(Pages, TurnARing) {
    const auto ring = Widget<RingList>("Ring", {1200, 300});
    for (int i = 0; i < 5; ++i) Element("Box", {300, 300}, {}, ring->Object().Get<Rectangle>());
    ring->Count = 12;
    int settled = -1;
    ring->Settled.Add([&](int content) { settled = content; });
    AdvanceFrames(2);
    EXPECT_EQ(ring->ContentIndexOf(ring->Centre()), 0);
    ring->Select(11);
    AdvanceTime(1);
    EXPECT_EQ(settled, 11);
    EXPECT_EQ(ring->ContentIndexOf(ring->Centre()), 11);
    EXPECT_NEAR(CentreOf(*ring->Centre()->Get<Rectangle>()).x, 640, 1);
    std::set<int> contents;
    for (const auto& box : ring->Object().Children()) contents.insert(ring->ContentIndexOf(box));
    EXPECT_EQ(contents, (std::set<int>{9, 10, 11, 0, 1})) << "the neighbours, the short way round";
    const Vec2 at = CentreOf(*ring);
    Press(at);
    for (int i = 1; i <= 20; ++i) Move(at - Vec2(static_cast<float>(i) * 400 * Unit / 20, 0));
    AdvanceTime(0.2f);
    Release(at - Vec2(400 * Unit, 0));
    AdvanceTime(1);
    EXPECT_EQ(settled, 0);
}

TEST_F(Pages, TapABoxOfARing) {
    const auto part = Element("Part", {2500, 300});
    part->Object().SetLocalScale(Vec3(0.5f));
    const auto ring = Widget<RingList>("Ring", {2500, 300}, {}, part);
    for (int i = 0; i < 5; ++i) Element("Box", {300, 300}, {}, ring->Object().Get<Rectangle>());
    ring->Count = 12;
    int settled = -1;
    ring->Settled.Add([&](int content) { settled = content; });
    AdvanceFrames(2);
    const Vec2 centre = CentreOf(*ring);
    const auto boxAt = [&](float boxes) { return centre + Vec2(boxes * ring->Distance * Unit / 2, 0); };
    struct Case {
        const char* What;
        float Pressed;                // counted in boxes from the centre
        std::vector<float> Movements; // of the finger, in pixels from there
        int Chosen;
    };
    for (const Case& c : {Case{"the centre", 0.2f, {}, 5},
                          {"the neighbour", 1, {}, 6},
                          {"the far edge of the last box", -2.3f, {}, 3},
                          {"beside the boxes", 2.7f, {}, 5},
                          {"a shaky finger", 1, {-3, 4, -2}, 6},
                          {"a short and quick swipe", -1, {-15, -40}, 6},
                          {"a finger that comes back", 1, {-6, -12, -6, 0}, 5}}) {
        SCOPED_TRACE(c.What);
        ring->Select(5);
        AdvanceTime(2);
        const Vec2 at = boxAt(c.Pressed);
        Press(at);
        for (const float way : c.Movements) Move(at + Vec2(way, 0));
        Release(at + Vec2(c.Movements.empty() ? 0 : c.Movements.back(), 0));
        AdvanceTime(2);
        EXPECT_EQ(settled, c.Chosen);
    }
    ring->Select(8);
    AdvanceFrames(6);
    const auto boxes = ring->Object().Children();
    const auto box = *std::ranges::find(boxes, 7, [&](const auto& any) { return ring->ContentIndexOf(any); });
    const Vec2 at = CentreOf(*box->Get<Rectangle>());
    Press(at);
    AdvanceFrames(6);
    Release(at);
    AdvanceTime(2);
    EXPECT_EQ(settled, 7) << "the box that was under the finger while the ring still turned";
}
