// The main menu's carousel: its bullets, and the marks on modes that the user has not tried yet.
#include "GameTest.h"
#include "foundation/VQ_UIManager.h"
#include "menus/CMainMenu.h"
#include "menus/IntMainmenuListBank.h"
#include "menus/IntMainmenuListBox.h"
#include "platform/interface/Interface.h"

class Carousel : public GameTest {
protected:
    Ref<CMainMenu> Menu;
    std::vector<Ref<Button>> Modes;
    void SetUp() override {
        GameTest::SetUp();
        const auto page = SceneObject::Create("Menu");
        page->SetActive(false);
        Menu = page->Add<CMainMenu>();
        Menu->m_BulletsPanel = SceneObject::Create("Bullets", page);
        for (int i = 0; i < 2; ++i) AddHighlight(SceneObject::Create("Bullet", Menu->m_BulletsPanel)->Add<Toggle>()->Object());
    }
    static void AddHighlight(SceneObject& on) { SceneObject::Create("Selected", &on)->SetActive(false); }
    static bool IsHighlighted(const SceneObject& object) { return object.Find("Selected")->IsActive(); }
    Ref<IntMainmenuListBox> AddModeBox(const std::vector<const char*>& modes) {
        const auto box = SceneObject::Create("Box", &Menu->Object())->Add<IntMainmenuListBox>();
        box->m_Mainmenu_Page_ID = 1;
        for (const char* name : modes) {
            Modes.push_back(SceneObject::Create(name, &box->Object())->Add<Button>());
            AddHighlight(Modes.back()->Object());
        }
        box->ListOfNewGameModes = Modes;
        return box;
    }
};

TEST_F(Carousel, MarksModesUntilTheyHaveBeenTried) {
    const auto box = AddModeBox({"Nets", "Career", "Later"});
    Modes[2]->IsUsable = false; // this mode is not available yet
    const auto bullets = Menu->PageBullets();
    const auto marks = [&] {
        return std::vector<bool>{IsHighlighted(Modes[0]->Object()), IsHighlighted(Modes[1]->Object()),
                                 IsHighlighted(Modes[2]->Object()), IsHighlighted(bullets[0]->Object()),
                                 IsHighlighted(bullets[1]->Object())};
    };
    for (const auto& mode : Modes) box->HighlightGameMode(mode);
    EXPECT_EQ(marks(), (std::vector{true, true, false, false, true}));
    box->RemoveHighlightGameMode(Modes[0]);
    EXPECT_EQ(marks(), (std::vector{false, true, false, false, true}));
    box->RemoveHighlightGameMode(Modes[1]);
    EXPECT_EQ(marks(), (std::vector{false, false, false, false, false}));
    box->gameModeHighlightCheck = false; // as the page does when it opens again
    for (const auto& mode : Modes) box->HighlightGameMode(mode);
    EXPECT_EQ(marks(), (std::vector{false, false, false, false, false}));
}
