/*
 * Starts a quick match between two preset teams and reacts when innings and the match end. The end
 * of the first innings logs a timing and makes the coach available again, the second is reported
 * to CEventsManager, and the match's end resets the coach once more.
 */
#include "liveops/CDataWDS.h"
#include "data/CGameSettings_Innings.h"
#include "data/CGameSettings_Match.h"
#include "data/CGameSettings_Screens.h"
#include "flow/CGameFSM.h"
#include "foundation/DebugUtils.h"
#include "foundation/GameModes.h"
#include "foundation/ModeEnums.h"
#include "foundation/ModeInfo.h"
#include "liveops/CCoachBuff.h"
#include "liveops/CEventsManager.h"
#include "match/COvers.h"

namespace S = CGameSettings;

// GotoTossState overwrites this object in place, so whoever holds the pointer sees the new overs.
std::shared_ptr<COvers> CDataWDS::m_Covers = std::make_shared<COvers>();

void CDataWDS::GotoTossState() {
    DebugUtils::Log("WDS => GotoTossState", 0, DebugCategory::USER6);
    *m_Covers = {m_NumberOfOver, m_PowerPlayOver};
    SetCurrentMode(CGameFSM_EGameMode::QuickMatch);
    CGameFSM::S_FSM->TeamSelectionNextButtonClicked(m_UserTeamId, m_opponentTeamId, 1, m_Covers);
}
void CDataWDS::OnFirstInningComplete() {
    using Mode = CGameFSM_EGameMode;
    const Mode mode = CGameFSM::S_FSM->CurrentGameMode;
    // Takes the timing of the other role: a user marked as batting gets the bowling one.
    std::string& began = S::IsPlayerBatting ? S::playerinningTimimgBowling : S::playerinningTimimgBatting;
    char* end = nullptr;
    const double seconds = std::strtod(began.c_str(), &end);
    // The text must be a number to its last character. Empty text fails the test, so the clear()
    // below prevents a second log.
    if ((mode == Mode::QuickMatch || mode == Mode::QPLTournament) && end != began.c_str() && !*end) {
        DebugUtils::Log(std::string(S::IsPlayerBatting ? "playerinningTimimgBowling " : "playerinningTimimgBatting ") +
                        std::to_string(Time::RealNow() - seconds));
        began.clear();
    }
    DebugUtils::Log("FIrst Inning Complete", 0, DebugCategory::USER5);
    CCoachBuff::Reset();
}
void CDataWDS::OnSecondIningComplete() {
    DebugUtils::Log("WDS= => OnSecondIningComplete", 0, DebugCategory::USER6);
    CEventsManager::Instance()->EndHumanInnings(1, S::IsPlayerBatting);
}
void CDataWDS::OnMatchComplete(CWorldTourTeam_EMatchStatus) { CCoachBuff::Reset(); }
