#include "GameTest.h"
#include "foundation/Choices.h"
#include "foundation/EUIPageId.h"
#include "foundation/HorizontalScrollSnap.h"
#include "foundation/ListView.h"
#include "foundation/NewUIManager.h"
#include "foundation/Paging.h"
#include "foundation/TableAsset.h"
#include "foundation/UIToast.h"
#include "foundation/VQ_UIManager.h"
#include "older/CommandBinder.h"
#include "older/ScrollRectAdvanced.h"
#include "older/UIEffects.h"
#include "platform/assets/Assets.h"
#include "platform/core/Describe.h"
#include "platform/input/Input.h"
#include "platform/rendering/Rendering.h"

class Widgets : public GameTest {};

TEST_F(Widgets, AnswerToTaps) {
    OpenScene("scenes/Widgets");
    CarryOutSteps(*Assets::ReadFile(TestsFolder() + "/scenes/widgets.do"));
}

TEST_F(Widgets, ToastsWaitTheirTurn) {
    const auto object = SceneObject::Create("toast");
    const auto toast = object->Add<UIToast>();
    toast->m_CanvasGroup = object->Add<Group>();
    toast->m_Text = object->Add<Label>();
    const auto bus = std::make_shared<SignalBus>();
    toast->Construct(bus);
    bus->Fire(UIShowToastSignal{"one", 0});
    bus->Fire(UIShowToastSignal{"two", 2});
    AdvanceTime(0.9f);
    EXPECT_EQ(toast->m_Text->Text, "one");
    EXPECT_FLOAT_EQ(toast->m_CanvasGroup->Alpha, 1);
    AdvanceTime(0.9f); // the first message has faded in, stayed for a second and faded out
    EXPECT_EQ(toast->m_Text->Text, "two");
    AdvanceTime(1.5f);
    EXPECT_FLOAT_EQ(toast->m_CanvasGroup->Alpha, 1);
    AdvanceTime(0.6f);
    EXPECT_FLOAT_EQ(toast->m_CanvasGroup->Alpha, 0);
    DestroyNow(object);
    bus->Fire(UIShowToastSignal{"nobody listens", 0});
}

TEST_F(Widgets, AToastDoesNotHideTheResult) {
    const auto pages = SceneObject::Create("pages")->Add<VQ_UIManager>();
    const auto result = SceneObject::Create("result")->Add<VQ_UIPage>();
    result->m_PageId = VQ_UIPage_EUIPageId::RESULT_PAGE;
    result->Object().SetActive(false);
    pages->AddUIPage(result);
    const auto object = SceneObject::Create("toast");
    const auto toast = object->Add<UIToast>();
    toast->m_CanvasGroup = object->Add<Group>();
    toast->m_Text = object->Add<Label>();
    toast->m_NotOver = {VQ_UIPage_EUIPageId::RESULT_PAGE};
    toast->OnShowToast({"reached", 1});
    AdvanceTime(0.5f);
    EXPECT_FLOAT_EQ(toast->m_CanvasGroup->Alpha, 1);
    result->Object().SetActive(true);
    AdvanceTime(3);
    EXPECT_FLOAT_EQ(toast->m_CanvasGroup->Alpha, 0);
    result->Object().SetActive(false);
    AdvanceTime(0.5f);
    EXPECT_FLOAT_EQ(toast->m_CanvasGroup->Alpha, 1) << "what nobody could read is told later";
    result->Object().SetActive(true);
    AdvanceTime(1);
    result->Object().SetActive(false);
    AdvanceTime(1);
    EXPECT_FLOAT_EQ(toast->m_CanvasGroup->Alpha, 0) << "but not again and again";
    toast->m_Over = {VQ_UIPage_EUIPageId::MAIN_MENU_PAGE};
    toast->OnShowToast({"reached", 1});
    AdvanceTime(0.5f);
    EXPECT_FLOAT_EQ(toast->m_CanvasGroup->Alpha, 0) << "no page leaves it room";
    toast->CancelPendingToasts("reached");
    toast->m_Over.clear();
    AdvanceTime(0.5f);
    EXPECT_FLOAT_EQ(toast->m_CanvasGroup->Alpha, 0) << "he has found out by himself";
    toast->OnShowToast({"next", 1});
    AdvanceTime(0.5f);
    EXPECT_FLOAT_EQ(toast->m_CanvasGroup->Alpha, 1);
}

TEST_F(Widgets, APatientToastLiesOverNoText) {
    const auto screen = SceneObject::Create("screen");
    screen->Add<Rectangle>();
    screen->Add<Canvas>();
    const auto add = [&](const char* name, Vec2 place) {
        const auto object = SceneObject::Create(name, screen);
        object->Add<Rectangle>()->Place = place;
        object->Add<Label>()->Text = name;
        return object;
    };
    const auto object = add("toast", {0, 0}), text = add("text", {60, 0});
    add("far away", {0, 300});
    const auto toast = object->Add<UIToast>();
    toast->m_CanvasGroup = object->Add<Group>();
    toast->m_CanvasGroup->Alpha = 0;
    toast->m_Text = object->Get<Label>();
    toast->m_IsPatient = true;
    toast->OnShowToast({"reached", 3});
    AdvanceTime(4);
    EXPECT_FLOAT_EQ(toast->m_CanvasGroup->Alpha, 0) << "a text lies there";
    text->SetActive(false);
    AdvanceTime(1);
    EXPECT_FLOAT_EQ(toast->m_CanvasGroup->Alpha, 0) << "the next page may be about to come";
    AdvanceTime(2);
    EXPECT_FLOAT_EQ(toast->m_CanvasGroup->Alpha, 1);
    text->SetActive(true);
    AdvanceTime(0.5f);
    EXPECT_FLOAT_EQ(toast->m_CanvasGroup->Alpha, 0);
}

TEST_F(Widgets, ADragAcrossTheListMovesTheOneAround) {
    const struct {
        Vec2 DragDelta;
        bool IsDragRoutedToParent;
    } cases[] = {{{1, 5}, true}, {{5, 1}, false}, {{3, 3}, false}};
    for (const auto& drag : cases) {
        const auto outer = SceneObject::Create("outer"), inner = SceneObject::Create("inner", outer);
        const auto around = outer->Add<ScrollView>();
        const auto list = inner->Add<ScrollRectAdvanced>();
        list->Down = false;
        for (const auto& view : {around, Ref<ScrollView>(list)}) {
            const auto content = SceneObject::Create("content", &view->Object());
            view->Content = content->Add<Rectangle>();
            view->Content->Size = Vec2(500);
        }
        list->OnDragBegin({0, Vec2(0), Vec2(0)});
        list->OnDrag({0, Vec2(0), drag.DragDelta});
        EXPECT_EQ(list->routeToParent, drag.IsDragRoutedToParent) << drag.DragDelta.x;
        EXPECT_EQ(around->Content->Place.y != 0, drag.IsDragRoutedToParent) << drag.DragDelta.x;
        list->OnDragEnd({0, Vec2(0), Vec2(0)});
        EXPECT_FALSE(list->routeToParent);
    }
}

TEST_F(Widgets, TheSnappingListRestsOnWholeItems) {
    OpenScene("scenes/Widgets");
    AdvanceTime(0.3f);
    const auto list = FindFirstInScenes<HorizontalScrollSnap>();
    ASSERT_EQ(list->moveStep, 444);
    list->SetSelected(99);
    EXPECT_EQ(list->selectedIndex, 5);
    AdvanceTime(1.5f);
    const float end = list->Content->Place.x;
    EXPECT_NEAR(end, list->scrollRange, 0.2f);
    EXPECT_TRUE(list->leftButton->IsUsable);
    EXPECT_FALSE(list->rightButton->IsUsable) << "it leads nowhere from the end";
    list->SetSelected(0);
    list->SetSelected(4); // this item is visible already, so the list stays at its end
    AdvanceTime(1);
    EXPECT_NEAR(list->Content->Place.x, end, 0.2f);
    list->OnDragBegin({});
    list->Content->Place.x = -1.5f * list->moveStep; // halfway between two items
    list->Velocity = Vec2(0);
    list->OnDragEnd({});
    AdvanceTime(1);
    EXPECT_NEAR(list->Content->Place.x, std::max(-2 * list->moveStep, list->scrollRange), 0.2f);

    list->OnDragBegin({0});
    list->OnDragBegin({1});
    list->OnDragEnd({0});
    list->Content->Place.x = -0.7f * list->moveStep;
    AdvanceTime(1);
    EXPECT_NEAR(list->Content->Place.x, -0.7f * list->moveStep, 0.2f) << "a second finger still holds the list";
    list->OnDragEnd({1});
    AdvanceTime(1);
    EXPECT_NEAR(list->Content->Place.x, -list->moveStep, 0.2f);
    CarryOutSteps("drag Snap/Bar 30 0\npause 1");
    EXPECT_NEAR(std::remainder(list->Content->Place.x, list->moveStep), 0, 0.2f) << "the scroll bar was dragged";

    list->SetSelected(0);
    AdvanceTime(1.5f);
    const Rect area = list->Window->ScreenArea();
    Vec2 thumb(area.X + area.Width / 2, area.Y + area.Height / 2);
    const auto move = [&](TouchEvent::Phase phase, float pixels) {
        QueueTouch({phase, 3, thumb += Vec2(pixels, 0)});
        AdvanceFrames(1);
    };
    move(TouchEvent::Phase::Pressed, 0);
    while (list->Content->Place.x > -list->moveStep) move(TouchEvent::Phase::Moved, -20);
    for (int i = 0; i < 30; ++i) move(TouchEvent::Phase::Moved, i % 2 ? 1 : -1); // a thumb is never quite still
    const float before = list->Content->Place.x;
    list->OnRightButtonClicked();
    for (int i = 0; i < 60; ++i) move(TouchEvent::Phase::Moved, i % 2 ? 1 : -1);
    EXPECT_LT(list->Content->Place.x, before - list->moveStep / 2) << "the arrows go on from what one sees";
    while (list->Content->Place.x < -1) move(TouchEvent::Phase::Moved, 20);
    move(TouchEvent::Phase::Released, 0);
    AdvanceTime(1.5f);
    EXPECT_NEAR(list->Content->Place.x, 0, 0.2f) << "the thumb can take the list over again";

    // With `fitsItems`, a list that has stopped between two items must move to a whole one, even if the selected item is
    // already completely visible.
    list->fitsItems = true;
    list->Content->Place.x = -0.3f * list->moveStep;
    list->SetSelected(1);
    AdvanceTime(1);
    EXPECT_NEAR(list->Content->Place.x, 0, 0.2f);

    list->SetSelected(0);
    AdvanceTime(1);
    list->OnDragBegin({});
    list->Content->Place.x = -2 * list->moveStep;
    list->OnDragEnd({});
    AdvanceTime(1);
    list->Window->Margins.x += 100; // the window of the game has become narrower
    AdvanceTime(1);
    const float visible = (list->Window->Extent().x + list->spacing) / list->moveStep;
    EXPECT_NEAR(visible, std::round(visible), 0.01f);
    EXPECT_NEAR(-list->Content->Place.x / list->moveStep, 2, 0.01f) << "he sees the same items as before";
}

TEST_F(Widgets, TheSnappingListKnowsItemsThatComeLater) {
    OpenScene("scenes/Widgets");
    const auto list = FindFirstInScenes<HorizontalScrollSnap>();
    const Ref<SceneObject> content(&list->Content->Object());
    const auto tile = content->Children().front();
    for (const auto& item : content->Children()) item->SetParent({});
    AdvanceTime(0.3f);
    for (int count = 0; count < 9; ++count) {
        Instantiate(*tile, content);
        if (count == 4) AdvanceTime(0.3f);
    }
    AdvanceTime(0.3f);
    EXPECT_EQ(list->moveStep, 444);
    list->OnDragBegin({});
    list->Content->Place.x = -9999;
    list->OnDragEnd({});
    AdvanceTime(2);
    EXPECT_NEAR(list->Content->Place.x, list->Window->Extent().x - list->Content->Extent().x, 0.2f);
}

TEST_F(Widgets, RowsAreUsedAgain) {
    OpenScene("scenes/Widgets");
    AdvanceFrames(2);
    const auto list = FindFirstInScenes<tAvmo::Foundation::UI::ListView>();
    const size_t objects = list->m_ContentRoot->Children().size();
    list->GetRow(1)->Toggle()->Set(true);
    EXPECT_EQ(list->CurrentSelection(), 1);
    list->RemoveRowAt(1);
    EXPECT_EQ(list->CurrentSelection(), -1);
    EXPECT_EQ(list->GetRow(1)->Text(), "Player 3");
    list->GetRow(1)->Toggle()->Set(true); // the toggle still reports the row's original index
    EXPECT_EQ(list->CurrentSelection(), 2);
    list->ClearSelection();
    EXPECT_EQ(list->CurrentSelection(), -1);
    list->ClearRows();
    for (int i = 0; i < 8; ++i) list->AddRow()->SetText(std::to_string(i));
    EXPECT_EQ(list->m_ContentRoot->Children().size(), objects);
    EXPECT_EQ(list->m_ContentRoot->Children()[7]->Name, "row=7");
    EXPECT_FALSE(list->GetRow(2)->Toggle()->Value());
}

TEST_F(Widgets, BulletsFollowTheBar) {
    const auto object = SceneObject::Create("bullets");
    const auto bullets = object->Add<CBulletButton>();
    std::array<Ref<SceneObject>, 3> slides;
    for (auto& slide : slides) slide = SceneObject::Create("slide", object);
    bullets->firstSlide = slides[0], bullets->SecondSlide = slides[1], bullets->thirdSlide = slides[2];
    const auto lit = [&] {
        std::string text;
        for (const auto& slide : slides) text += slide->IsActive() ? '1' : '0';
        return text;
    };
    bullets->ScrollbalSpriteUpdate(0.05f);
    EXPECT_EQ(lit(), "100");
    bullets->ScrollbalSpriteUpdate(0.3f);
    EXPECT_EQ(lit(), "100");
    bullets->ScrollbalSpriteUpdate(0.55f);
    EXPECT_EQ(lit(), "010");
    bullets->ScrollbalSpriteUpdate(1);
    EXPECT_EQ(lit(), "001");
}

TEST_F(Widgets, ASwitchGoesWhereTheFingerPushesIt) {
    const auto object = SceneObject::Create("switch");
    const auto button = object->Add<CToggleButton>();
    for (auto* part : {&button->m_thumbObject, &button->m_OnObject, &button->m_OffObject})
        *part = SceneObject::Create("part", object);
    AdvanceFrames(1);
    EXPECT_TRUE(button->GetButtonState());
    const struct {
        float DragPixels;
        int DragFrames;
        bool IsOnAfterDrag;
    } pushes[] = {{-20, 5, false}, {0, 5, false}, {20, 100, true}, {-20, 100, false}};
    for (const auto& push : pushes) {
        using enum TouchEvent::Phase;
        QueueTouch({Pressed, 0, {200, 100}});
        button->ToggleButtonPressed();
        AdvanceFrames(1);
        QueueTouch({Moved, 0, {200 + push.DragPixels, 100}});
        AdvanceFrames(push.DragFrames);
        QueueTouch({Released, 0, {200 + push.DragPixels, 100}});
        button->ToggleButtonReleased();
        AdvanceTime(0.3f);
        EXPECT_EQ(button->GetButtonState(), push.IsOnAfterDrag) << push.DragPixels;
        EXPECT_EQ(button->m_OnObject->IsActive(), push.IsOnAfterDrag) << push.DragPixels;
        EXPECT_EQ(button->m_thumbObject->LocalPosition(),
                  push.IsOnAfterDrag ? button->rightMostPosition : button->leftMostPosition);
    }
}

TEST_F(Widgets, EffectsEndWhereTheyShould) {
    const auto tile = SceneObject::Create("tile"), coin = SceneObject::Create("coin"), looping = SceneObject::Create("looping");
    UIEffects::highlightElement(tile, Vec3(2), 1);
    UIEffects::squashElement(looping, Vec3(1), 0.5f, 0.1f, true);
    SceneObject::Create("pages")->Add<VQ_UIManager>()->playBerzirEffectRandom(coin, {10, 20, 30}, {400, 500, 60});
    AdvanceTime(0.2f);
    EXPECT_NEAR(tile->LocalScale().x, 2, 0.1f);
    EXPECT_TRUE(coin->IsActive());
    AdvanceTime(1.4f);
    EXPECT_NEAR(tile->LocalScale().x, 1, 1e-4f);
    EXPECT_FALSE(coin->IsActive());
    EXPECT_LT(glm::length(coin->LocalScale()), 1e-4f);
    EXPECT_LT(glm::distance(coin->Position(), Vec3(400, 500, 60)), 0.1f);
    const Vec3 before = looping->LocalScale();
    AdvanceFrames(2);
    EXPECT_NE(looping->LocalScale(), before);
    Destroy(looping);
    AdvanceTime(0.3f);
}

TEST_F(Widgets, TheObjectManagerShowsEveryPageWithTheId) {
    const auto manager = SceneObject::Create("manager")->Add<NewUIManager>();
    manager->m_lstOfPagesObject = {SceneObject::Create("no page"), Ref<SceneObject>()};
    for (const auto id : {NewUIPages::EUIPageId::SKIP, NewUIPages::EUIPageId::Loading, NewUIPages::EUIPageId::SKIP}) {
        manager->m_lstOfPagesObject.push_back(SceneObject::Create("page"));
        manager->m_lstOfPagesObject.back()->Add<NewUIPages>()->pageid = id;
        manager->m_lstOfPagesObject.back()->SetActive(false);
    }
    int created = 0;
    manager->ShowPage(NewUIPages::EUIPageId::SKIP, [&](NewUIPages&) { ++created; });
    EXPECT_EQ(created, 2);
    EXPECT_FALSE(manager->GetPagebyID(NewUIPages::EUIPageId::Loading)->Object().IsActive());
    manager->HidePage(NewUIPages::EUIPageId::SKIP);
    EXPECT_FALSE(manager->GetPagebyID(NewUIPages::EUIPageId::SKIP)->Object().IsActive());
}

namespace {
struct Side {
    int Id = 0;
    std::string Name;
    int Key() const { return Id; }
};
using Sides = tAvmo::Foundation::TableAsset<int, Side>;
struct TossSignal {
    int Face = 0;
};
struct TossCommand : tAvmo::Foundation::ICommand<TossSignal> {
    static inline std::vector<int> Called;
    static inline int CreatedCount = 0;
    TossCommand() { ++CreatedCount; }
    void Execute(const TossSignal& toss) override { Called.push_back(toss.Face); }
};
} // namespace
DESCRIBE(Side, Id, Name)
DESCRIBE(Sides, m_Rows)

TEST_F(Widgets, TablesAreReadByKeyAndPlace) {
    Sides loaded;
    EXPECT_TRUE(ReadJson(R"({"m_Rows": [{"Id": 7}, {"Id": 3, "Name": "c"}]})", loaded));
    EXPECT_EQ(loaded.Lookup(3).Name, "c");
    Sides table;
    table.SetRowObjects({Side{7, "g"}, Side{3, "c"}, Side{9, "i"}});
    EXPECT_EQ(table.IndexOf(3), 1);
    EXPECT_EQ(table.Lookup(9).Name, "i");
    Side side{5, "old"};
    EXPECT_FALSE(table.TryLookup(4, side));
    EXPECT_EQ(side.Id, 0);
    try {
        table.Lookup(4);
        FAIL();
    } catch (const std::runtime_error& error) { EXPECT_STREQ(error.what(), "Row with id=4 not found!"); }
    EXPECT_THROW(table.SetRowObjects({Side{7}, Side{7}}), std::invalid_argument);
}

TEST_F(Widgets, ASignalIsCarriedOutByItsCommand) {
    DiContainer container;
    EXPECT_THROW(container.Bus.Fire(TossSignal{1}), std::logic_error);
    tAvmo::Foundation::CommandBinder(container).Bind<TossSignal, TossCommand>();
    container.Bus.Fire(TossSignal{1});
    container.Bus.Fire(TossSignal{2});
    EXPECT_EQ(TossCommand::Called, (std::vector<int>{1, 2}));
    EXPECT_EQ(TossCommand::CreatedCount, 1);
    EXPECT_EQ(container.Resolve<tAvmo::Foundation::ICommand<TossSignal>>(), container.Resolve<TossCommand>());
    tAvmo::Foundation::CommandBinder::UnBind<TossSignal, TossCommand>(container);
    container.Bus.Fire(TossSignal{3});
    EXPECT_EQ(TossCommand::Called.size(), 2u);
}
