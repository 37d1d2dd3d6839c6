// Tests the introduction for new users, and for whom it is left out.
#include "GameTest.h"
#include "data/BattingEnums.h"
#include "data/CGameSettings_Cards.h"
#include "data/CGameSettings_Match.h"
#include "data/CGameSettings_Preferences.h"
#include "loading/CUserProfileJW.h"
#include "modes/CFTUEManager.h"
#include "modes/FTUEPages.h"
#include "modes/NewUserIntroduction.h"
#include "modes/TutorialManager.h"
#include "platform/core/Describe.h"
#include "platform/interface/Interface.h"
#include "platform/storage/Storage.h"

namespace S = CGameSettings;
using Stage = NewUserIntroduction::Stage;

class NewUserFirstSteps : public GameTest {
protected:
    void Begin() {
        Preferences::Set("IsGDPRTermsAccepted", true);
        OpenScene("SplashScene");
        CarryOutSteps("wait \"PLAY AS GUEST\"\ntap \"PLAY AS GUEST\"");
    }
};

TEST_F(NewUserFirstSteps, AreNotForWhoeverHasBeenInTheMenu) {
    Begin();
    CarryOutSteps("wait \"MATCH OF THE DAY\"\npause 1\ngone HintQuick\ngone \"TAKE IT\"");
    // Older versions never changed the stage, so the profile of an experienced user may still say "Start". The game must
    // correct this.
    EXPECT_EQ(NewUserIntroduction::CurrentStage(), Stage::Complete);
    EXPECT_TRUE(CUserProfileJW::Instance().JWProfileData().FTUECardsGranted());
}
// The lessons pause the game several times: skipping them must end each pause.
TEST_F(NewUserFirstSteps, WaitForNoAnswerOfTheMatch) {
    Preferences::Delete("Tutorial");
    Begin();
    CarryOutSteps("wait \"WELCOME!\"\ntap \"LET ME TRY\"\nwait Lessons/Card\nhold Crease/Arrows/Right 0.6\n"
                  "hold Crease/Arrows/Left 0.9\nwait Map/Wanted\npause 3");
    EXPECT_EQ(Time::Scale(), 0);
    CarryOutSteps("tap Lessons/Skip\nwait \"YOUR FIRST SQUAD\"");
    EXPECT_EQ(Time::Scale(), 1);
    EXPECT_TRUE(S::GetUserPlayerTutorial());
}

TEST_F(NewUserFirstSteps, AreAlsoTakenWithSwipes) {
    Preferences::Delete("Tutorial");
    S::BattingControlType = BattingControlType::Touch;
    Begin();
    CarryOutSteps(
        "wait \"WELCOME!\"\ntap \"LET ME TRY\"\nwait Lessons/Card\ndrag Crease/Strip 200 0\npause 0.3\n"
        "drag Crease/Strip -200 0\npause 0.3\ndrag Crease/Strip -200 0\nwait Lessons/Hand\nwait Swipes\nswipe Swipes -60 -200\n"
        "wait \"RUN\"\nwait Lessons/Ring\ntap \"RUN\"\nwait \"TAP TO BAT\"\ntap \"TAP TO BAT\"\ngone Lessons/Ring\n"
        "wait Lessons/Ring\ntap Strokes/Loft\nwait Lessons/Hand\npause 0.5\nswipe Swipes -60 -200\nwait \"GO ON\"");
    S::BattingControlType = BattingControlType::D_Pad;
}

TEST_F(NewUserFirstSteps, NobodyIsTooPoorForAMatch) {
    Begin();
    CarryOutSteps("wait \"MATCH OF THE DAY\"\nwait \"INDIA\"");
    S::DeductUserCurrency(S::GetUserCurrency(), {});
    ASSERT_TRUE(WaitUntil([] { return S::GetUserCurrency() == 0; }, 5));
    CarryOutSteps("tap \"QUICK MATCH\"\nwait \"AGAINST\"\nexpect Price/Fee \"Free\"\ntap \"NEXT\"\npause 1\ntap \"NEXT\"\nwait "
                  "\"CHOOSE THE "
                  "GROUND\"\n"
                  "tap \"PLAY\"\nwait \"CALL THE TOSS\"");
}
TEST_F(NewUserFirstSteps, HintsHideThemselvesAndAPackOfCardsIsGranted) {
    OpenScene("BaseScene");
    const auto hint = SceneObject::Create("Hint")->Add<FTUE_BATSMAN_TIMING_PAGE>();
    EXPECT_FALSE(hint->Object().IsActive());
    EXPECT_EQ(hint->m_PageId, CUIPage_EUIPageId::FTUE_BATSMAN_TIMING);
    const auto pack = SceneObject::Create("Pack")->Add<CFTUEStarterPackState>();
    pack->TapToOpenClicked();
    EXPECT_TRUE(CUserProfileJW::Instance().JWProfileData().FTUECardsGranted());
}

class Tour : public GameTest {
protected:
    struct Manager : TutorialManager {
        static inline std::vector<TutorialUIStateConfig> Steps;
        Manager() { m_TutorialUIStateConfig = Steps; }
    };
    Ref<SceneObject> Shown = SceneObject::Create("Hint"), Hidden = SceneObject::Create("Other");
    Ref<Button> DisabledButton = SceneObject::Create("Free")->Add<Button>();
    void SetUp() override {
        GameTest::SetUp();
        S::SetHasUserSelectedTeam(true);
        Shown->SetActive(false);
        Manager::Steps = {{"First", {Shown}, {Hidden}, {}, {DisabledButton}}, {"Second", {}, {Shown}, {}, {}}};
        Restart();
    }
    static void Restart() { SceneObject::Create("Tour")->Add<Manager>(); }
};
TEST_F(Tour, ShowsAStepOnceAndPutsEverythingBack) {
    EXPECT_FALSE(TutorialManager::CompleteStepIfCurrent("Second"));
    TutorialManager::StartTutorialStepIfCurrent("First");
    TutorialManager::StartTutorialStepIfCurrent("First");
    EXPECT_TRUE(Shown->IsActive());
    EXPECT_FALSE(Hidden->IsActive());
    EXPECT_FALSE(DisabledButton->IsUsable);
    EXPECT_TRUE(TutorialManager::CompleteStepIfCurrent("First"));
    EXPECT_FALSE(Shown->IsActive());
    EXPECT_TRUE(Hidden->IsActive());
    EXPECT_TRUE(DisabledButton->IsUsable);
}
TEST_F(Tour, GoesOnAfterARestartAndEndsForGood) {
    TutorialManager::CompleteStepIfCurrent("First");
    Restart();
    EXPECT_TRUE(TutorialManager::IsCurrentStep("Second"));
    TutorialManager::CompleteStepIfCurrent("Second");
    EXPECT_FALSE(TutorialManager::IsCurrentStep("Second"));
    Restart();
    EXPECT_TRUE(TutorialManager::Instance->IsTutorialComplete());
}
