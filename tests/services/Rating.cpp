// Tests when the game asks the player for a rating and for feedback.
#include "GameTest.h"
#include "data/CGameSettings_Features.h"
#include "foundation/GameModes.h"
#include "liveops/CSurveyPopUpDataManager.h"
#include "menus/RateUS.h"
#include "platform/core/Time.h"
#include "platform/storage/Storage.h"

using Mode = CGameFSM_EGameMode;

class Rating : public GameTest {
protected:
    Ref<RateUS> Panel;
    void SetUp() override {
        GameTest::SetUp();
        CGameSettings::m_IsRateUsPopUpVisible = false;
        Panel = SceneObject::Create("Rating")->Add<RateUS>();
        Panel->Conditions = {{.MinMatchCount = 2, .GameModes = {Mode::QuickMatch}},
                             {.isBasedOnMatchCount = false, .MinDaysCount = 2},
                             {.isBasedOnContinueWin = true, .MinMatchCount = 2}};
        Panel->repetRole = {.isBasedOnMatchCount = false, .MinDaysCount = 1, .ConditionToRepet = 2};
    }
    // Does what the main menu does when it opens: it may ask for a rating.
    bool IsRatingAskedInMenu() {
        Panel->ShowRateUsScreen();
        return std::exchange(CGameSettings::m_IsRateUsPopUpVisible, false);
    }
    bool IsRatingAskedAfterMatch(bool isWon, Mode mode = Mode::QuickMatch) {
        Panel->completeMatch(mode, isWon);
        return IsRatingAskedInMenu();
    }
    // `hours`: the time since the player last opened the game.
    bool IsRatingAskedAfterHours(int hours) {
        DateTime then = DateTime::Utc();
        then.Seconds -= hours * 3600;
        Preferences::Set("RateUs_lastTime", then.Format("dd-MM-yyyy HH:mm:ss"));
        Panel->addContinuousLogin();
        return IsRatingAskedInMenu();
    }
};

TEST_F(Rating, IsAskedForAsSeldomAsItsConditionsSay) {
    EXPECT_FALSE(IsRatingAskedInMenu());
    EXPECT_FALSE(IsRatingAskedAfterMatch(true));
    EXPECT_FALSE(IsRatingAskedAfterMatch(true, Mode::TestMatch)) << "this mode does not count";
    EXPECT_TRUE(IsRatingAskedAfterMatch(false));
    EXPECT_FALSE(IsRatingAskedAfterMatch(true)) << "now days count";
    EXPECT_FALSE(IsRatingAskedAfterHours(25));
    EXPECT_FALSE(IsRatingAskedAfterHours(5));
    EXPECT_FALSE(IsRatingAskedAfterHours(60)) << "not in a row";
    EXPECT_FALSE(IsRatingAskedAfterHours(25));
    EXPECT_TRUE(IsRatingAskedAfterHours(30));
    EXPECT_FALSE(IsRatingAskedAfterMatch(true));
    EXPECT_FALSE(IsRatingAskedAfterMatch(false)) << "the defeat begins the count anew";
    EXPECT_FALSE(IsRatingAskedAfterMatch(true));
    EXPECT_TRUE(IsRatingAskedAfterMatch(true));
    EXPECT_TRUE(IsRatingAskedAfterHours(25)) << "all are met: once more";
    EXPECT_FALSE(IsRatingAskedAfterMatch(true));
    EXPECT_TRUE(IsRatingAskedAfterMatch(true)) << "the last condition counts again";
    EXPECT_FALSE(IsRatingAskedAfterHours(25)) << "the repetition comes once";
}
TEST_F(Rating, IsNeverAskedForAgainOnceItIsGiven) {
    IsRatingAskedAfterMatch(true);
    EXPECT_TRUE(IsRatingAskedAfterMatch(true));
    Panel->selectStar(2); // the player first presses the wrong star, then the right one
    AdvanceTime(0.5f);
    Panel->selectStar(5);
    AdvanceTime(0.7f);
    EXPECT_EQ(Preferences::Get("RateUSFlowCompleted", "no"), "no") << "the first star decided";
    AdvanceTime(0.5f);
    EXPECT_EQ(Preferences::Get("RateUSFlowCompleted", "no"), "yes");
    for (int i = 0; i < 20; ++i) EXPECT_FALSE(IsRatingAskedAfterMatch(true));
}

TEST_F(Rating, SurveyComesOnceADay) {
    const auto shownBefore = [](int hours) {
        DateTime then = DateTime::Utc();
        then.Seconds -= hours * 3600;
        Preferences::Set(CSurveyPopUpDataManager::SHOWED_LAST_TIME_SURVEY_POPUP, then.Format("dd-MM-yyyy HH:mm:ss"));
        return CSurveyPopUpDataManager::CanShowSurveyPopUpNow();
    };
    EXPECT_TRUE(CSurveyPopUpDataManager::CanShowSurveyPopUpNow());
    EXPECT_FALSE(shownBefore(1));
    EXPECT_FALSE(shownBefore(23));
    EXPECT_TRUE(shownBefore(24));
}
