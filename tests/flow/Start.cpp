#include "Play.h"
#include "foundation/CGenericDB.h"
#include "foundation/EUIPageId.h"
#include "foundation/VQ_UIManager.h"
#include "platform/services/ServiceHost.h"
#include "platform/storage/Storage.h"
#include <sys/wait.h>
#include <unistd.h>

namespace {
using Page = VQ_UIPage_EUIPageId;
bool IsOpen(Page page) {
    const auto manager = VQ_UIManager::Instance();
    const auto shown = manager ? manager->GetPagebyID(page) : Ref<VQ_UIPage>();
    return shown && shown->Active;
}
} // namespace

// Whatever does not answer on the way to the menu, the player is never left on a page that stays.
class Start : public Play, public testing::WithParamInterface<const char*> {
protected:
    void TearDown() override {
        BackendFault = nullptr;
        ServiceHost::IsHeld = false;
        Play::TearDown();
    }
    static void Break(const std::string& what) {
        if (what == "Silence")
            ServiceHost::IsHeld = true;
        else
            BackendFault = [what](std::string_view request) -> std::optional<std::string> {
                return request == what ? std::optional<std::string>("Unavailable") : std::nullopt;
            };
    }
    static void Mend() {
        BackendFault = nullptr;
        ServiceHost::IsHeld = false;
    }
    void ReachMenu() {
        const auto isSettled = [] { return IsOpen(Page::MAIN_MENU_PAGE) || IsOpen(Page::GENERIC_DB); };
        ASSERT_TRUE(Wait(isSettled, 90)) << "neither the menu nor a dialog comes";
        if (!IsOpen(Page::GENERIC_DB)) return;
        Mend();
        Pass(0.5f);
        Do("tap GENERIC_DB/Ok");
        Pass(1);
        if (!IsOpen(Page::MAIN_MENU_PAGE) && !Wait([] { return IsOpen(Page::MAIN_MENU_PAGE); }, 30)) Do("tap \"PLAY AS GUEST\"");
        EXPECT_TRUE(Wait([] { return IsOpen(Page::MAIN_MENU_PAGE); }, 60)) << "the dialog leads nowhere";
    }
};

TEST_P(Start, LeadsANewPlayerToTheMenu) {
    Preferences::Set("IsGDPRTermsAccepted", true);
    Open("SplashScene");
    Do("wait \"PLAY AS GUEST\"");
    Break(GetParam());
    Do("tap \"PLAY AS GUEST\"");
    ReachMenu();
}
TEST_P(Start, LeadsAReturningPlayerToTheMenu) {
    if (const pid_t before = fork(); before == 0) { // an earlier run of the game
        Preferences::Set("IsGDPRTermsAccepted", true);
        Open("SplashScene");
        Do("wait \"PLAY AS GUEST\"\ntap \"PLAY AS GUEST\"");
        const bool hasArrived = Wait([] { return IsOpen(Page::MAIN_MENU_PAGE); }, 60);
        Preferences::Flush();
        _exit(hasArrived ? 0 : 1);
    } else {
        int state = 1;
        waitpid(before, &state, 0);
        ASSERT_EQ(state, 0);
    }
    Break(GetParam());
    Open("SplashScene");
    ReachMenu();
}
class Notices : public Play {};
TEST_F(Notices, ThatComeUpWhileTheGameLoadsAreStillThereInTheMenu) {
    Preferences::Set("IsGDPRTermsAccepted", true);
    Open("SplashScene");
    Do("wait \"PLAY AS GUEST\"\ntap \"PLAY AS GUEST\"\npause 0.2");
    bool isRead = false;
    CGenericDB::Notice("SAVED GAME", "A saved file could not be read", [&] { isRead = true; });
    ASSERT_TRUE(Wait([] { return IsOpen(Page::MAIN_MENU_PAGE); }, 60));
    Pass(1);
    Do("tap GENERIC_DB/Ok");
    EXPECT_TRUE(isRead);
}

INSTANTIATE_TEST_SUITE_P(Without, Start,
                         testing::Values("SignIn", "UserData", "TitleData", "Catalogue", "Inventory", "Statistics", "Now",
                                         "Silence"),
                         [](const auto& info) { return std::string(info.param); });
