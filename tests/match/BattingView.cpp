// The batting user sees each ball from the end that is chosen in the settings.
#include "batting/CBatsman.h"
#include "batting/CNewBattingControlPage.h"
#include "data/CGameSettings_Innings.h"
#include "data/CGameSettings_Match.h"
#include "flow/CGameFSM.h"
#include "foundation/EUIPageId.h"
#include "match/CGameModuleHandler.h"
#include "match/WholeMatch.h"
#include "officials/CCameraSetting.h"
#include "platform/input/Input.h"
#include "platform/rendering/Rendering.h"
#include "scoring/CMatchScoreManager.h"

namespace {
class BattingView : public WholeMatch {
protected:
    // one letter for each ball that the user has played at: B = seen from the bowler's end, H = from behind the batsman
    std::string ViewOfEachBall;
    void Bat() override {
        const bool hadStruck = HasPlayedStroke;
        WholeMatch::Bat();
        if (hadStruck || !HasPlayedStroke) return;
        const bool isFromBowlersEnd = Camera::Main()->Object().LocalToWorld()[2].z > 0;
        ViewOfEachBall += isFromBowlersEnd ? 'B' : 'H';
        EXPECT_EQ(CCameraSetting::m_SwitchInGameCamera, isFromBowlersEnd) << "map and aim are turned the other way";
    }
};

TEST_F(BattingView, HoldsAfterAnOverAndWhenTheMatchGoesOn) {
    SetUpQuickMatch();
    S::MaxBallToLoopAGame = 18;
    Game->TossPlayerSelectedBattingCallback();
    PlayUntil([this] { return Score->GetTotalBalls() == 1 && IsBallDue(); });
    CarryOutSteps(
        "pause 1\ntap Pause\nwait \"QUIT MATCH\"\npause 0.5\ntap \"QUIT MATCH\"\nwait Panel/Yes\npause 0.3\ntap Panel/Yes\n"
        "wait \"QUICK MATCH\"\npause 1\ntap Settings\nwait \"BEHIND HIM\"\npause 0.5\ntap \"BEHIND HIM\"\nkey escape\n"
        "wait \"QUICK MATCH\"\npause 0.5\ntap \"QUICK MATCH\"\nwait \"GO ON\"\npause 0.5\ntap \"GO ON\"");
    PlayUntil([this] { return Score->GetTotalBalls() == 7; });
    EXPECT_EQ(ViewOfEachBall.front(), 'B');
    EXPECT_EQ(ViewOfEachBall.substr(1), std::string(ViewOfEachBall.size() - 1, 'H'));
    EXPECT_GE(ViewOfEachBall.size(), 7u);
}
TEST_F(BattingView, HeStepsAsideAsSoonAsTheArrowsAreThere) {
    SetUpQuickMatch();
    Game->TossPlayerSelectedBattingCallback();
    const auto page = [] { return Shown(Page::BATTING_CONTROL_PAGE).As<CNewBattingControlPage>(); };
    PlayUntil([&] { return page() && page()->strikerMovements->IsActive(); });
    const auto place = [] { return CGameModuleHandler::Instance()->GetStriker()->Object().Position().x; };
    const float from = place();
    SetControl("Keyboard/leftArrow", 1);
    AdvanceTime(0.5f);
    SetControl("Keyboard/leftArrow", 0);
    EXPECT_GT(std::abs(place() - from), 0.1f);
}
} // namespace
