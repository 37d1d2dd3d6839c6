#include "data/CGameSettings_Innings.h"
#include "data/CGameSettings_Screens.h"
#include "flow/CGameFSM.h"
#include "foundation/DebugUtils.h"
#include "liveops/CCoachBuff.h"
#include "liveops/CDataWDS.h"

void CDataWDS::OnFirstInningComplete() {
    using Mode = CGameFSM_EGameMode;
    const Mode mode = CGameFSM::S_FSM->CurrentGameMode;
    if (mode == Mode::QuickMatch || mode == Mode::QPLTournament) {
        std::string& began =
            CGameSettings::IsPlayerBatting ? CGameSettings::playerinningTimimgBowling : CGameSettings::playerinningTimimgBatting;
        DebugUtils::Log("Innings took " + std::to_string(Time::RealNow() - std::strtod(began.c_str(), nullptr)) + " s");
        began.clear();
    }
    DebugUtils::Log("FIrst Inning Complete");
    CCoachBuff::Reset();
}
