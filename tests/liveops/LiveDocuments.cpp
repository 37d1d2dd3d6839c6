// If a document of the live-operations team is damaged, only its own feature is switched off, with one line in the log.
#include "data/CGameSettings_Features.h"
#include "flow/CGameFSM.h"
#include "foundation/EUIPageId.h"
#include "foundation/VQ_UIManager.h"
#include "liveops/NewsFeed.h"
#include "match/WholeMatch.h"
#include "menus/CMainMenu.h"
#include "menus/CMainMenuOptions.h"
#include "menus/CSendEmail.h"
#include "menus/HeaderPanelScript.h"
#include "platform/application/Application.h"
#include "platform/assets/Assets.h"
#include "platform/core/Describe.h"
#include "platform/interface/Interface.h"
#include "platform/storage/Storage.h"

#include <filesystem>
#include <fstream>

namespace fs = std::filesystem;

TEST_F(GameTest, NewsOpenTheirLinks) {
    Options options;
    options.IsOffscreen = true;
    Application::SetArguments(options);
    for (const char* kind : {"templates/NewsStory", "templates/NewsPicture"}) {
        const auto card = Instantiate(*Load<SceneObject>(kind));
        const auto news = card->Get<TemplateContentDisplay>();
        news->SetNewsInfo({.news_header = "A ground is built", .new_url = ""});
        EXPECT_FALSE(news->urlLink->IsActive()) << "there is nothing to open";
        news->SetNewsInfo(
            {.news_header = "A ground is built", .new_url = std::string(Links::OwnWebsiteDomain) + "/" + card->Name});
        EXPECT_TRUE(news->urlLink->IsActive());
        news->urlLink->Get<Button>()->Click();
        EXPECT_TRUE(HasLogged("Opens https://www.cricket.invalid/" + card->Name + "/"));
    }
}

class DamagedTitleDocument : public WholeMatch, public testing::WithParamInterface<const char*> {
protected:
    fs::path Copy;
    void SetUp() override { // creates a copy of the game's files in which one document is damaged
        Copy = fs::temp_directory_path() / ("cricket-assets-" + std::to_string(getpid()));
        const fs::path original = Assets::AssetFolder(),
                       broken = fs::path("backend") / "title" / (std::string(GetParam()) + ".json");
        fs::path place;
        for (const fs::path& part : broken) {
            fs::create_directories(Copy / place);
            for (const auto& entry : fs::directory_iterator(original / place))
                if (entry.path().filename() != part) fs::create_symlink(entry.path(), Copy / place / entry.path().filename());
            place /= part;
        }
        // the game's own files contain neither a survey nor a partner's match, so take those of the tests
        for (const char* flow : {"survey", "partner"}) {
            const fs::path own = fs::path(TestsFolder()) / "play" / flow / "assets" / "backend" / "title";
            for (const auto& entry : fs::directory_iterator(own)) {
                fs::remove(Copy / "backend" / "title" / entry.path().filename());
                fs::copy(entry.path(), Copy / "backend" / "title");
            }
        }
        const fs::path whole = fs::exists(Copy / broken) ? Copy / broken : original / broken;
        const std::string text = Assets::ReadFile(whole.string()).value();
        std::ofstream(Copy / broken) << text.substr(0, text.size() / 2);
        setenv("CRICKET_ASSETS_FOLDER", Copy.c_str(), 1);
        GameTest::SetUp();
        Preferences::Set("IsGDPRTermsAccepted", true);
        // Makes only that popup due whose document is damaged.
        const std::string document = GetParam();
        if (document == "rate_us_data") Preferences::Set("MatchCountForRateUS", 50);
        if (document == "survey_popup_data" || document == "crosspromo_data") Preferences::Set("TotalMatchesCompleted", 50);
        if (document == "crosspromo_data") Preferences::Set("survey_completed", "yes");
        OpenScene("SplashScene");
        CarryOutSteps("wait \"PLAY AS GUEST\"");
        Log::IsEnabled = true;
        CarryOutSteps("tap \"PLAY AS GUEST\"");
        ASSERT_TRUE(WaitUntil(
            [] {
                Log::IsEnabled = true; // the released game turns the log off while it starts
                return static_cast<bool>(Shown(Page::MAIN_MENU_PAGE));
            },
            90));
        Game = CGameFSM::S_FSM;
        Score = Game->MatchScoreManager;
        AdvanceTime(1);
    }
    void TearDown() override {
        WholeMatch::TearDown();
        fs::remove_all(Copy);
    }
};

TEST_P(DamagedTitleDocument, SwitchesItsFeatureOff) {
    const std::string document = GetParam();
    const auto menu = VQ_UIManager::Instance()->GetPage<CMainMenu>(Page::MAIN_MENU_PAGE);
    if (document == "ZRTAcademySeason1MatchData")
        CarryOutSteps(
            "tap \"CAREER AND MORE\"\npause 0.7\ntap \"ACADEMY\"\nwait \"NEXT DOOR\"\npause 1\ntap \"NEXT DOOR\"\nwait \"COMING "
            "SOON\"\npause 0.5\ntap Soon/Panel/Ok");
    if (document == "ZRTAcademySeasonData") EXPECT_FALSE(menu->CarrerMode->m_ButtonComponent->IsUsable);
    if (document == "ZRTVaultSeasonData") EXPECT_FALSE(menu->ZRTVault->m_ButtonComponent->IsUsable);
    EXPECT_FALSE(Shown(Page::SURVEY_POPUP));
    // if the survey's document is damaged, the partner's popup opens in its place
    EXPECT_EQ(static_cast<bool>(Shown(Page::BRIMLUX_PROMO_POPUP_PAGE)), document == "survey_popup_data");
    EXPECT_FALSE(S::m_IsRateUsPopUpVisible);
    if (document == "NewsFeedData") EXPECT_FALSE(menu->Object().InChildren<HeaderPanelScript>().at(0)->m_NewsButton->IsUsable);
    const auto told = std::ranges::count_if(LogLines, [&](const std::string& line) {
        return (line.starts_with("error: ") || line.starts_with("warning: ")) && line.find(document) != line.npos;
    });
    EXPECT_EQ(told, 1);
    for (const std::string& line : LogLines)
        if (line.starts_with("error: ") && line.find(document) == line.npos) ADD_FAILURE() << line;
    SetUpQuickMatch();
    Game->TossPlayerSelectedBattingCallback();
    PlayUntil([] { return static_cast<bool>(Shown(Page::BATTING_CONTROL_PAGE)); });
}
INSTANTIATE_TEST_SUITE_P(Live, DamagedTitleDocument,
                         testing::Values("NewsFeedData", "survey_popup_data", "rate_us_data", "crosspromo_data",
                                         "LiveChallengeMatchData", "ZRTAcademySeasonData", "ZRTAcademySeason1MatchData",
                                         "ZRTVaultSeasonData"),
                         [](const auto& document) { return std::string(document.param); });
