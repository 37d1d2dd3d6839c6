#include "bowling/CStumpsFSM.h"
#include "bowling/CStumpsModuleHandler.h"
#include "data/CGameSettings_Preferences.h"
#include "fielding/WholeField.h"
#include "platform/input/Input.h"

class Vibration : public WholeField {
protected:
    void SetUp() override { Begin(false); } // false: the user bowls
};

TEST_F(Vibration, IsFeltOnlyByThoseWhoWantIt) {
    for (const bool isOn : {true, false}) {
        Rest();
        S::SetIsHapticFeedBackOn(isOn);
        const int before = PulseCount;
        Hub->StumpsModuleHandler()->ChangeStrikerStateTo(CStumpsState_StateEvents::StrikerBowledState);
        EXPECT_EQ(PulseCount - before, isOn);
        S::IsPlayerBatting = true;
        Fielding->ChangeStateTo(CFieldingState_StateEvents::FielderFieldingState);
        Hub->FieldingModuleHandler()->ScoreBoundary(true, 1);
        EXPECT_EQ(PulseCount - before, isOn ? 2 : 0);
        S::IsPlayerBatting = false;
    }
}
