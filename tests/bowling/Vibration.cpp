/*
 * Counts vibrations with the haptic setting on and off, first when the striker is bowled and then
 * when a boundary is scored while the user bats.
 */
#include "bowling/CStumpsFSM.h"
#include "bowling/CStumpsModuleHandler.h"
#include "data/CGameSettings_Preferences.h"
#include "fielding/FullFieldTest.h"
#include "platform/input/Input.h"

class Vibration : public FullFieldTest {
protected:
    void SetUp() override { SetUpMatch(false); } // the user bowls
};

TEST_F(Vibration, IsFeltOnlyByThoseWhoWantIt) {
    for (const bool isOn : {true, false}) {
        ResetAfterBall();
        S::SetIsHapticFeedBackOn(isOn);
        const int before = VibrationCount;
        Hub->StumpsModuleHandler()->ChangeStrikerStateTo(CStumpsState_StateEvents::StrikerBowledState);
        // The bool counts as 1 or 0, so one vibration is expected only when the setting is on.
        EXPECT_EQ(VibrationCount - before, isOn);
        S::IsPlayerBatting = true;
        Fielding->ChangeStateTo(CFieldingState_StateEvents::FielderFieldingState);
        Hub->FieldingModuleHandler()->ScoreBoundary(true, 1);
        EXPECT_EQ(VibrationCount - before, isOn ? 2 : 0);
        // Undone because the next pass expects the user to bowl again.
        S::IsPlayerBatting = false;
    }
}
