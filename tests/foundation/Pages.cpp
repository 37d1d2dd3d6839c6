#include "GameTest.h"
#include "foundation/CGameManager.h"
#include "foundation/CGenericDB.h"
#include "foundation/EUIPageId.h"
#include "foundation/VQ_UIManager.h"
#include "older/InstructionPages.h"
#include "platform/application/Application.h"
#include "platform/application/Window.h"
#include "platform/assets/Assets.h"
#include "platform/core/Describe.h"
#include "platform/interface/Interface.h"
#include "platform/rendering/Rendering.h"

#include <numeric>

namespace {
std::vector<std::string> PageEvents;
class TestPage : public VQ_UIPage {
public:
    void Init() override { PageEvents.push_back(NameOf(m_PageId) + " in"); }
    void DeInit() override { PageEvents.push_back(NameOf(m_PageId) + " out"); }
    void OnGameUpdate(float) override { ++Ticks; }
    int Ticks = 0;
};
} // namespace
DESCRIBE(TestPage)

class Pages : public GameTest {
protected:
    Ref<VQ_UIManager> Manager;
    Ref<TestPage> Add(VQ_UIPage::EUIPageId id) {
        const auto page = SceneObject::Create("page")->Add<TestPage>();
        page->m_PageId = id;
        page->Object().SetActive(false);
        return page;
    }
    static void OpenWindow(Colour background) {
        Options options;
        options.IsOffscreen = true;
        options.Width = 160, options.Height = 90;
        Application::SetArguments(options);
        ASSERT_TRUE(Window::Open());
        SceneObject::Create("field")->Add<Camera>()->Background = background;
    }
    static void StretchToWindow(SceneObject& object) {
        const auto area = object.Add<Rectangle>();
        area->AnchorMin = Vec2(0), area->AnchorMax = Vec2(1);
    }
    double MeasureBrightness() {
        AdvanceFrames(1);
        const auto pixels = Window::CaptureFrame();
        return std::accumulate(pixels.begin(), pixels.end(), 0.0) / static_cast<double>(pixels.size());
    }
};

TEST_F(Pages, AreShownHiddenAndTickedByTheirId) {
    using enum VQ_UIPage_EUIPageId;
    PageEvents.clear();
    const auto menu = Add(MAIN_MENU_PAGE), pause = Add(PAUSE_PAGE);
    const auto managers = SceneObject::Create("managers");
    Manager = managers->Add<VQ_UIManager>();
    managers->Add<CGameManager>()->DoStart();
    Manager->ShowPage(MAIN_MENU_PAGE);
    Manager->ShowPage(MAIN_MENU_PAGE); // has no effect, because the page is open already
    int called = 0;
    Manager->ShowPage(MAIN_MENU_PAGE, [&](VQ_UIPage&) { ++called; });
    Manager->ShowPage(STORE_PAGE, [&](VQ_UIPage&) { called += 100; });
    EXPECT_EQ(called, 1);
    CGameManager::S_GameManager->GameUpdate(0.1f);
    EXPECT_EQ(menu->Ticks, 1);
    EXPECT_EQ(pause->Ticks, 0);
    Manager->ShowPage(PAUSE_PAGE);
    Manager->HideAllpages();
    EXPECT_FALSE(menu->Active);
    EXPECT_TRUE(pause->Object().IsActive());
    Manager->HidePage(MAIN_MENU_PAGE); // has no effect, because the page is hidden already
    EXPECT_EQ(PageEvents, (std::vector<std::string>{"MAIN_MENU_PAGE in", "PAUSE_PAGE in", "MAIN_MENU_PAGE out"}));
    DestroyNow(&menu->Object());
    Manager->ShowPage(MAIN_MENU_PAGE); // the page was destroyed, so this must do nothing
}

TEST_F(Pages, APauseLeavesWhatLiesBelowInSight) {
    ASSERT_NO_FATAL_FAILURE(OpenWindow({0, 0, 0, 1}));
    const auto controls = SceneObject::Create("controls");
    StretchToWindow(*controls);
    controls->Add<Picture>();
    const auto page = Add(VQ_UIPage_EUIPageId::PAUSE_PAGE);
    StretchToWindow(page->Object());
    page->Object().Add<Group>();
    Instantiate(*Load<SceneObject>("scenes/GameplayUIScene/PAUSE_PAGE"))->Find("Match")->SetParent(Ref(&page->Object()));
    const double before = MeasureBrightness();
    EXPECT_GT(before, 200);
    page->ShowPage();
    for (int frame = 0; frame < 20; ++frame) EXPECT_NEAR(MeasureBrightness(), before, 2) << frame;
    Window::Close();
}

TEST_F(Pages, FollowEachOtherWithoutABlink) {
    ASSERT_NO_FATAL_FAILURE(OpenWindow({1, 1, 1, 1})); // white, like a sunny field, so that any gap between two pages is noticed
    const auto whole = [&](VQ_UIPage::EUIPageId id) {
        const auto page = Add(id);
        StretchToWindow(page->Object());
        page->Object().Add<Group>();
        Instantiate(*Load<SceneObject>("templates/Backdrop"), Ref(&page->Object()));
        return page;
    };
    const auto brightest = [&](int frames) {
        double most = 0;
        for (; frames > 0; --frames) most = std::max(most, MeasureBrightness());
        return most;
    };
    auto now = whole(VQ_UIPage_EUIPageId::MAIN_MENU_PAGE), next = whole(VQ_UIPage_EUIPageId::STORE_PAGE);
    now->ShowPage();
    EXPECT_GT(brightest(1), 180) << "over the field it fades in";
    AdvanceTime(0.3f);
    const double dark = brightest(1);
    EXPECT_LT(dark, 150);
    // number of frames in which both pages are open; -1 means that the first page is opened and closed again in between
    for (const int together : {0, 3, -1}) {
        if (together >= 0) next->ShowPage(), brightest(together);
        now->HidePage();
        if (together < 0) now->ShowPage(), now->HidePage(), next->ShowPage();
        EXPECT_NEAR(brightest(20), dark, 3) << together;
        std::swap(now, next);
    }
    now->HidePage();
    EXPECT_GT(brightest(1), 200) << "and nothing stays";
    Window::Close();
}

TEST_F(Pages, ComeAndGoWithTheirScene) {
    using enum VQ_UIPage_EUIPageId;
    const auto managers = SceneObject::Create("managers");
    Manager = managers->Add<VQ_UIManager>();
    managers->Add<CGameManager>()->DoStart();
    const auto first = Add(STORE_PAGE), second = Add(NEWS_FEED);
    const auto scene = SceneObject::Create("scene")->Add<AdditionalUIPages>();
    Manager->ShowPage(STORE_PAGE);
    Manager->GameUpdate(0.1f);
    EXPECT_EQ(first->Ticks, 1);
    scene->RemoveUIPages();
    EXPECT_FALSE(Manager->GetPagebyID(STORE_PAGE));
    EXPECT_EQ(second->m_eStateInternal, CObjectBehaviour::GameBehaviourState::Idle);
    Manager->ShowPage(static_cast<VQ_UIPage_EUIPageId>(200));
    EXPECT_TRUE(LogLines.back().ends_with("add it to the scene : 200"));
}

TEST_F(Pages, TheDialogIsAnsweredWithTaps) {
    OpenScene("scenes/Dialog");
    CarryOutSteps(*Assets::ReadFile(TestsFolder() + "/scenes/dialog.do"));
}

TEST_F(Pages, AnUnansweredQuestionIsNotLost) {
    OpenScene("scenes/Dialog");
    AdvanceFrames(2);
    std::string answers;
    CGenericDB::AskYesNo("FIRST", "one", [&] { answers += "1"; });
    CGenericDB::ShowMessage("SECOND", "two", [&] {
        answers += "2";
        CGenericDB::ShowMessage("THIRD", "three", [&] { answers += "3"; });
    });
    CarryOutSteps(
        "expect GENERIC_DB ONE\ntap \"YES\"\nexpect GENERIC_DB TWO\ntap \"OK\"\nexpect GENERIC_DB THREE\ntap \"OK\"\ngone "
        "GENERIC_DB");
    EXPECT_EQ(answers, "123");
}

TEST_F(Pages, ComeAndGoWithAnInstruction) {
    using enum VQ_UIPage_EUIPageId;
    const auto menu = Add(MAIN_MENU_PAGE), pause = Add(PAUSE_PAGE);
    const auto hint = SceneObject::Create("Hint", Ref<SceneObject>(&pause->Object()));
    hint->SetActive(false);
    const auto managers = SceneObject::Create("managers");
    Manager = managers->Add<VQ_UIManager>();
    managers->Add<CGameManager>()->DoStart();
    Manager->ShowPage(MAIN_MENU_PAGE);
    CInstructionPages instruction;
    instruction.m_OnDisplayActivateUI = {{PAUSE_PAGE, {"Hint"}, {}}};
    instruction.m_OnDisplayDeactivateUI = {MAIN_MENU_PAGE};
    instruction.m_OnExitDeActivateUI = {PAUSE_PAGE};
    instruction.Display();
    EXPECT_TRUE(pause->Object().IsActive() && hint->IsActive());
    EXPECT_FALSE(menu->Object().IsActive());
    instruction.Exit();
    EXPECT_FALSE(pause->Object().IsActive());
}
