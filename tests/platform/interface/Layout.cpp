#include "platform/application/Application.h"
#include "platform/interface/Pages.h"

namespace {
// `area` is in pixels, `wanted` in layout units of 2/3 of a pixel
void ExpectLayoutArea(const Rect& area, Rect wanted, const std::string& what) {
    constexpr float unit = 2.0f / 3;
    EXPECT_NEAR(area.X, wanted.X * unit, 0.05f) << what;
    EXPECT_NEAR(area.Y, wanted.Y * unit, 0.05f) << what;
    EXPECT_NEAR(area.Width, wanted.Width * unit, 0.05f) << what;
    EXPECT_NEAR(area.Height, wanted.Height * unit, 0.05f) << what;
}
} // namespace

TEST_F(Pages, FitWidthOrHeight) {
    for (const auto& [screen, scale] : {std::pair(Vec2(1280, 720), 2.0f / 3),
                                        {Vec2(1990, 1000), 1000.0f / 1080},
                                        {Vec2(2000, 1000), 1000.0f / 1080},
                                        {Vec2(1024, 768), 1024.0f / 1920}})
        EXPECT_FLOAT_EQ(Canvas::ScaleToFit(screen), scale) << screen.x << " x " << screen.y;
}

TEST_F(Pages, StandWhereTheirAnchorsAre) {
    struct Case {
        Vec2 AnchorMin, AnchorMax, Pivot, Place, Size;
        Vec4 Margins;
        Rect ExpectedArea;
    };
    const Case cases[] = {
        {{0.5f, 0.5f}, {0.5f, 0.5f}, {0.5f, 0.5f}, {0, 0}, {200, 100}, {}, {860, 490, 200, 100}},
        {{0, 1}, {0, 1}, {0, 1}, {80, -50}, {200, 100}, {}, {80, 930, 200, 100}},
        {{1, 0}, {1, 0}, {0.5f, 0.5f}, {-100, 60}, {200, 100}, {}, {1720, 10, 200, 100}},
        {{0, 0}, {1, 1}, {0.5f, 0.5f}, {0, 0}, {}, {10, 20, 30, 40}, {10, 20, 1880, 1020}},
        {{0, 1}, {1, 1}, {0.5f, 1}, {0, -10}, {0, 120}, {80, 0, 80, 0}, {80, 950, 1760, 120}},
    };
    for (const Case& one : cases) {
        const auto element = Element("Element", one.Size, one.Place);
        element->AnchorMin = one.AnchorMin;
        element->AnchorMax = one.AnchorMax;
        element->Pivot = one.Pivot;
        element->Margins = one.Margins;
        ExpectLayoutArea(element->ScreenArea(), one.ExpectedArea, "case " + std::to_string(&one - cases));
    }
}

TEST_F(Pages, FollowWhoeverMovesTheObjectItself) {
    const auto element = Element("Element", {100, 100}, {30, 40});
    AdvanceFrames(1);
    // a layout unit is 2/3 of a pixel, and the centre of the screen is at 640, 360
    EXPECT_EQ(element->Object().Position(), Vec3(640 + 20, 360 + 26.666666f, 0));
    element->Object().SetPosition(Vec3(100, 100, 0));
    AdvanceFrames(1);
    ExpectLayoutArea(element->ScreenArea(), {100, 100, 100, 100}, "moved");
    EXPECT_NEAR(element->Place.x, 150 - 960, 0.01f);

    const auto copy = Instantiate(element->Object(), &Root->Object())->Get<Rectangle>();
    AdvanceFrames(1);
    ExpectLayoutArea(copy->ScreenArea(), {100, 100, 100, 100}, "a copy stands where the original does");
}

TEST_F(Pages, LineChildrenUp) {
    struct LayoutChild {
        Vec2 Preferred, Minimum;
        float Stretch;
    };
    struct Case {
        const char* What;
        std::vector<LayoutChild> Children;
        bool SpreadsOut;
        std::vector<float> Widths;
    };
    const Case cases[] = {
        {"as wide as they want", {{{100, -1}, {}, 0}, {{200, -1}, {}, 0}}, false, {100, 200}},
        {"the rest to whoever stretches", {{{100, -1}, {}, 0}, {{200, -1}, {}, 1}}, false, {100, 470}},
        {"shared", {{{100, -1}, {}, 0}, {{200, -1}, {}, 0}}, true, {235, 335}},
        {"shrunk towards the minimum", {{{600, -1}, {200, 0}, 0}, {{400, -1}, {400, 0}, 0}}, false, {200, 400}},
        {"shrunk in proportion", {{{400, -1}, {100, 0}, 0}, {{400, -1}, {250, 0}, 0}}, false, {247, 323}},
    };
    for (const Case& one : cases) {
        const auto row = Widget<Row>("Row", {600, 100});
        row->Insets = {10, 0, 10, 0};
        row->Spacing = 10;
        row->SpreadsOut = one.SpreadsOut;
        float at = 660 + 10;
        std::vector<Ref<Rectangle>> children;
        for (const LayoutChild& child : one.Children) {
            children.push_back(Element("Child", {50, 50}, {}, row->Object().Get<Rectangle>()));
            const auto preferred = children.back()->Object().Add<Preferred>();
            preferred->Size = child.Preferred;
            preferred->Minimum = child.Minimum;
            preferred->Stretch = child.Stretch;
        }
        for (size_t i = 0; i < children.size(); ++i) {
            EXPECT_NEAR(children[i]->Extent().x, one.Widths[i], 0.5f) << one.What;
            EXPECT_NEAR(children[i]->ScreenArea().X, at * Unit, 0.5f) << one.What;
            at += one.Widths[i] + 10;
        }
    }
}

TEST_F(Pages, GrowWithTheirContent) {
    const auto column = Widget<Row>("Column", {400, 1});
    column->IsUpright = column->FitsContent = true;
    column->Spacing = 20;
    const auto columnShape = column->Object().Get<Rectangle>();
    const auto text = Widget<Label>("Text", {0, 0}, {}, columnShape);
    const auto shape = text->Object().Get<Rectangle>();
    shape->AnchorMin = {0, 0.5f};
    shape->AnchorMax = {1, 0.5f};
    text->Text = "A sentence that does not fit into one line of this column, nor into two";
    text->Wraps = true;
    const auto cells = Widget<Cells>("Cells", {400, 1}, {}, columnShape);
    cells->Cell = {100, 90};
    cells->Spacing = {0, 10};
    for (int i = 0; i < 4; ++i) Element("Cell", {100, 90}, {}, cells->Object().Get<Rectangle>());

    const float line = text->Size * text->LineHeight;
    EXPECT_NEAR(columnShape->Extent().y, line * 3 + 20 + 190, 1);
    text->Text = "Short";
    EXPECT_NEAR(columnShape->Extent().y, line + 20 + 190, 1);
    cells->Object().SetActive(false);
    EXPECT_NEAR(columnShape->Extent().y, line, 1);
}

TEST_F(Pages, KeepClearOfNotches) {
    Device::SetSafeAreaInsets({60, 0, 0, 20});
    // a page of 1920 layout units must fit into the width that the notches leave
    EXPECT_FLOAT_EQ(Canvas::ScreenScale(), 1220.0f / 1920);
    const auto fill = [](Ref<Rectangle> element) { element->AnchorMin = Vec2(0), element->AnchorMax = Vec2(1); };
    const auto backdrop = Element("Backdrop", {}), content = Element("Content", {});
    fill(backdrop);
    fill(content);
    content->KeepsInSafeArea = true;
    const auto below = Element("Below", {}, {}, content);
    fill(below);
    ExpectLayoutArea(backdrop->ScreenArea(), {0, 0, 1920, 1080}, "the backdrop");
    for (const auto& element : {content, below})
        ExpectLayoutArea(element->ScreenArea(), {90, 0, 1830, 1050}, element->Object().Name);
    Root->KeepsInSafeArea = true;
    for (const auto& element : {backdrop, content, below})
        ExpectLayoutArea(element->ScreenArea(), {90, 0, 1830, 1050}, element->Object().Name);
}
