// The introduction for new users, and who does not need it.
#include "Play.h"
#include "data/BattingEnums.h"
#include "data/CGameSettings_Cards.h"
#include "data/CGameSettings_Match.h"
#include "data/CGameSettings_Preferences.h"
#include "loading/CUserProfileJW.h"
#include "modes/CFTUEManager.h"
#include "modes/FTUEPages.h"
#include "modes/FirstRun.h"
#include "modes/TutorialManager.h"
#include "platform/core/Describe.h"
#include "platform/interface/Interface.h"
#include "platform/storage/Storage.h"

namespace S = CGameSettings;
using Stage = FirstRun::Stage;

class FirstSteps : public Play {
protected:
    void Begin() {
        Preferences::Set("IsGDPRTermsAccepted", true);
        Open("SplashScene");
        Do("wait \"PLAY AS GUEST\"\ntap \"PLAY AS GUEST\"");
    }
};

TEST_F(FirstSteps, AreNotForWhoeverHasBeenInTheMenu) {
    Begin();
    Do("wait \"MATCH OF THE DAY\"\npause 1\ngone HintQuick\ngone \"TAKE IT\"");
    EXPECT_EQ(FirstRun::Now(), Stage::Complete); // the profile said "Start", because older versions never changed the stage
    EXPECT_TRUE(CUserProfileJW::Instance().JWProfileData().FTUECardsGranted());
}
// The lessons pause the game several times: skipping them must end each pause.
TEST_F(FirstSteps, WaitForNoAnswerOfTheMatch) {
    Preferences::Delete("Tutorial");
    Begin();
    Do("wait \"WELCOME!\"\ntap \"LET ME TRY\"\nwait Lessons/Card\nhold Crease/Arrows/Right 0.6\n"
       "hold Crease/Arrows/Left 0.9\nwait Map/Wanted\npause 3");
    EXPECT_EQ(Time::Scale(), 0);
    Do("tap Lessons/Skip\nwait \"YOUR FIRST SQUAD\"");
    EXPECT_EQ(Time::Scale(), 1);
    EXPECT_TRUE(S::GetUserPlayerTutorial());
}

TEST_F(FirstSteps, AreAlsoTakenWithSwipes) {
    Preferences::Delete("Tutorial");
    S::BattingControlType = BattingControlType::Touch;
    Begin();
    Do("wait \"WELCOME!\"\ntap \"LET ME TRY\"\nwait Lessons/Card\ndrag Crease/Strip 200 0\npause 0.3\n"
       "drag Crease/Strip -200 0\npause 0.3\ndrag Crease/Strip -200 0\nwait Lessons/Hand\nwait Swipes\nswipe Swipes -60 -200\n"
       "wait \"RUN\"\nwait Lessons/Ring\ntap \"RUN\"\nwait \"TAP TO BAT\"\ntap \"TAP TO BAT\"\ngone Lessons/Ring\n"
       "wait Lessons/Ring\ntap Strokes/Loft\nwait Lessons/Hand\npause 0.5\nswipe Swipes -60 -200\nwait \"GO ON\"");
    S::BattingControlType = BattingControlType::D_Pad;
}

TEST_F(FirstSteps, NobodyIsTooPoorForAMatch) {
    Begin();
    Do("wait \"MATCH OF THE DAY\"\nwait \"INDIA\"");
    S::DeductUserCurrency(S::GetUserCurrency(), {});
    ASSERT_TRUE(Wait([] { return S::GetUserCurrency() == 0; }, 5));
    Do("tap \"QUICK MATCH\"\nwait \"AGAINST\"\nexpect Price/Fee \"Free\"\ntap \"NEXT\"\npause 1\ntap \"NEXT\"\nwait \"CHOOSE THE "
       "GROUND\"\n"
       "tap \"PLAY\"\nwait \"CALL THE TOSS\"");
}
TEST_F(FirstSteps, HintsHideThemselvesAndAPackOfCardsIsGranted) {
    Open("BaseScene");
    const auto hint = SceneObject::Create("Hint")->Add<FTUE_BATSMAN_TIMING_PAGE>();
    EXPECT_FALSE(hint->Object().IsActive());
    EXPECT_EQ(hint->m_PageId, CUIPage_EUIPageId::FTUE_BATSMAN_TIMING);
    const auto pack = SceneObject::Create("Pack")->Add<CFTUEStarterPackState>();
    pack->TapToOpenClicked();
    EXPECT_TRUE(CUserProfileJW::Instance().JWProfileData().FTUECardsGranted());
}

class Tour : public Play {
protected:
    struct Manager : TutorialManager {
        static inline std::vector<TutorialUIStateConfig> Steps;
        Manager() { m_TutorialUIStateConfig = Steps; }
    };
    Ref<SceneObject> Shown = SceneObject::Create("Hint"), Hidden = SceneObject::Create("Other");
    Ref<Button> Free = SceneObject::Create("Free")->Add<Button>();
    void SetUp() override {
        Play::SetUp();
        S::SetHasUserSelectedTeam(true);
        Shown->SetActive(false);
        Manager::Steps = {{"First", {Shown}, {Hidden}, {}, {Free}}, {"Second", {}, {Shown}, {}, {}}};
        Restart();
    }
    static void Restart() { SceneObject::Create("Tour")->Add<Manager>(); }
};
TEST_F(Tour, ShowsAStepOnceAndPutsEverythingBack) {
    EXPECT_FALSE(TutorialManager::Complete("Second"));
    TutorialManager::Begin("First");
    TutorialManager::Begin("First");
    EXPECT_TRUE(Shown->IsActive());
    EXPECT_FALSE(Hidden->IsActive());
    EXPECT_FALSE(Free->IsUsable);
    EXPECT_TRUE(TutorialManager::Complete("First"));
    EXPECT_FALSE(Shown->IsActive());
    EXPECT_TRUE(Hidden->IsActive());
    EXPECT_TRUE(Free->IsUsable);
}
TEST_F(Tour, GoesOnAfterARestartAndEndsForGood) {
    TutorialManager::Complete("First");
    Restart();
    EXPECT_TRUE(TutorialManager::IsCurrent("Second"));
    TutorialManager::Complete("Second");
    EXPECT_FALSE(TutorialManager::IsCurrent("Second"));
    Restart();
    EXPECT_TRUE(TutorialManager::Instance->IsTutorialComplete());
}
