#include "GameTest.h"
#include "foundation/CGenericDB.h"
#include "foundation/EUIPageId.h"
#include "foundation/VQ_UIManager.h"
#include "platform/accounts/Accounts.h"
#include "platform/assets/Assets.h"
#include "platform/core/Describe.h"
#include "platform/services/ServiceRequestQueue.h"
#include "platform/storage/Storage.h"
#include "services/PlatformServices.h"
#include "services/UserStatsKey.h"
#include <filesystem>

namespace {
using Page = VQ_UIPage_EUIPageId;
bool IsOpen(Page page) {
    const auto manager = VQ_UIManager::Instance();
    const auto shown = manager ? manager->GetPagebyID(page) : Ref<VQ_UIPage>();
    return shown && shown->Active;
}
} // namespace

// If any service fails during the start, the user must still reach the menu, or a dialog that leads there.
class Start : public GameTest, public testing::WithParamInterface<const char*> {
protected:
    void TearDown() override {
        SimulatedBackendFault = nullptr;
        ServiceRequestQueue::AreResponsesDelayed = false;
        GameTest::TearDown();
    }
    static void BreakService(const std::string& what) {
        if (what == "Silence")
            ServiceRequestQueue::AreResponsesDelayed = true;
        else if (what == "SilenceOnceHeIsKnown")
            SimulatedBackendFault = [](std::string_view request) -> std::optional<std::string> {
                if (request == "SignIn")
                    ServiceRequestQueue::AreResponsesDelayed = true; // this request is still answered, but no later one
                return std::nullopt;
            };
        else
            SimulatedBackendFault = [what](std::string_view request) -> std::optional<std::string> {
                return request == what ? std::optional<std::string>("Unavailable") : std::nullopt;
            };
    }
    static void EndSimulatedServiceFaults() {
        SimulatedBackendFault = nullptr;
        ServiceRequestQueue::AreResponsesDelayed = false;
    }
    void ReachMenu() {
        const auto isSettled = [] { return IsOpen(Page::MAIN_MENU_PAGE) || IsOpen(Page::GENERIC_DB); };
        ASSERT_TRUE(WaitUntil(isSettled, 90)) << "neither the menu nor a dialog comes";
        if (!IsOpen(Page::GENERIC_DB)) return;
        EndSimulatedServiceFaults();
        AdvanceTime(0.5f);
        // a dialog that only asked the user to wait closes by itself
        if (IsOpen(Page::GENERIC_DB)) CarryOutSteps("tap GENERIC_DB/Ok");
        AdvanceTime(1);
        if (!IsOpen(Page::MAIN_MENU_PAGE) && !WaitUntil([] { return IsOpen(Page::MAIN_MENU_PAGE); }, 30))
            CarryOutSteps("tap \"PLAY AS GUEST\"");
        EXPECT_TRUE(WaitUntil([] { return IsOpen(Page::MAIN_MENU_PAGE); }, 60)) << "the dialog leads nowhere";
    }
};

TEST_P(Start, LeadsANewPlayerToTheMenu) {
    Preferences::Set("IsGDPRTermsAccepted", true);
    OpenScene("SplashScene");
    CarryOutSteps("wait \"PLAY AS GUEST\"");
    BreakService(GetParam());
    CarryOutSteps("tap \"PLAY AS GUEST\"");
    ReachMenu();
}
// The returning user has statistics, a squad, unfinished cups and matches, progress in the academy and purchases in the vault.
TEST_P(Start, LeadsAReturningPlayerToTheMenuWithAllThatHeHas) {
    using enum std::filesystem::copy_options;
    std::filesystem::copy(TestsFolder() + "/play/older-saves/saves", Folder, recursive | overwrite_existing);
    RunInKilledProcess([this] { // an earlier run of the game, which adds to these saves
        OpenScene("SplashScene");
        CarryOutSteps("wait \"QUICK MATCH\"\npause 1");
        const auto services = PlatformServices::Instance();
        services->SetUserData(
            {{"ZRTVaultUnlocked", R"(["s0m1","s0m2"])"},
             {"AcademyProgress", R"({"m_Seasons":[{"m_SeasonKey":1,"m_ChallengeData":[{"m_ChallengeKey":0,)"
                                 R"("m_LastUnlockedMatchId":"s1c0t2","m_LastCompletedMatchId":"s1c0t1"}]}]})"}});
        services->SetUserStat(UserStatsKey::TOTAL_RUNS_MP, 321);
        CarryOutSteps("tap \"CAREER AND MORE\"\npause 0.7\ntap \"ACADEMY\"\nwait \"FAR COASTS\"\npause 1");
        Preferences::Flush();
    });
    const auto has = [this] {
        Accounts accounts("sqlite3://" + Folder + "/backend.sqlite", Assets::AssetFolder() + "/backend",
                          [](const std::string&) {});
        const std::string account = Preferences::Get(PlatformServices::PLAYER_ID, "");
        Texts all = accounts.UserData(account, {});
        all["figures"] = WriteJson(accounts.Statistics(account, {}));
        all["belongings"] = WriteJson(accounts.Inventory(account));
        return all;
    };
    Texts before = has();
    ASSERT_TRUE(before.contains("UserProfile"));
    BreakService(GetParam());
    OpenScene("SplashScene");
    ReachMenu();
    CarryOutSteps(
        "pause 1\ntap \"CAREER AND MORE\"\npause 0.7\ntap \"ACADEMY\"\nwait \"FAR COASTS\"\npause 1\nkey escape\n"
        "wait \"THE VAULT\"\npause 1\ntap \"THE VAULT\"\nwait \"HARBOUR DAYS\"\npause 1\nkey escape\n"
        "wait \"TOURNAMENTS\"\npause 1\ntap \"TOURNAMENTS\"\npause 0.7\ntap \"ALL TOURNAMENTS\"\nwait \"THE WORLD CUPS\"\npause "
        "0.5\n"
        "tap \"PLAY\"\nwait \"GO ON\"");
    EndSimulatedServiceFaults();
    AdvanceTime(10);
    Texts after = has();
    for (const auto& [key, text] : before) EXPECT_EQ(after[key], text) << key;
}
class StartNotices : public GameTest {};
TEST_F(StartNotices, ThatComeUpWhileTheGameLoadsAreStillThereInTheMenu) {
    Preferences::Set("IsGDPRTermsAccepted", true);
    OpenScene("SplashScene");
    CarryOutSteps("wait \"PLAY AS GUEST\"\ntap \"PLAY AS GUEST\"\npause 0.2");
    bool isRead = false;
    CGenericDB::ShowMessage("SAVED GAME", "A saved file could not be read", [&] { isRead = true; });
    ASSERT_TRUE(WaitUntil([] { return IsOpen(Page::MAIN_MENU_PAGE); }, 60));
    AdvanceTime(1);
    CarryOutSteps("tap GENERIC_DB/Ok");
    EXPECT_TRUE(isRead);
}

INSTANTIATE_TEST_SUITE_P(Without, Start,
                         testing::Values("SignIn", "UserData", "TitleData", "Catalogue", "Inventory", "Statistics", "Now",
                                         "Store", "Silence", "SilenceOnceHeIsKnown"),
                         [](const auto& info) { return std::string(info.param); });
