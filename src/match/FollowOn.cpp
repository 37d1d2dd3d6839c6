#include "match/FollowOn.h"
#include "data/BallEnums.h"
#include "data/CGameSettings_Innings.h"
#include "foundation/CGenericDB.h"
#include "foundation/CUtilities_Text.h"
#include "foundation/ModeInfo.h"
#include "foundation/NumberAndNoun.h"
#include "match/AIControl.h"
#include "scoring/CMatchData.h"
#include "scoring/CMatchDataVO.h"

void FollowOn::Decide(const CMatchDataVO& trailing, const CMatchDataVO& leading, bool isUserAhead,
                      std::function<void(bool isEnforced)> then) {
    const int lead = leading.m_TotalScore - trailing.m_TotalScore;
    if (isUserAhead && !AIControl::PlaysBothSides)
        return CGenericDB::AskToDecide(
            "FOLLOW-ON",
            CUtilities::ToUpper(trailing.m_TeamFullName) + " TRAIL BY " + NumberAndNoun(lead, "RUN") +
                ".\nENFORCE THE FOLLOW-ON?",
            [then] { then(true); }, [then] { then(false); });
    // the AI enforces the follow-on if its lead is at least as large as the trailing side's score
    const bool isEnforced = lead >= trailing.m_TotalScore;
    if (!isEnforced || AIControl::PlaysBothSides) return then(isEnforced);
    CGenericDB::ShowMessage("FOLLOW-ON",
                            CUtilities::ToUpper(leading.m_TeamFullName) + " LEAD BY " + NumberAndNoun(lead, "RUN") +
                                " AND ENFORCE THE FOLLOW-ON.\nYOU BAT AGAIN.",
                            [then] { then(true); });
}
bool FollowOn::ResumeDecision(std::shared_ptr<CMatchData> saved, std::function<void()> then) {
    const auto& test = saved->testMatchData;
    if (!ModeInfoOf(saved->CurrentGameMod).IsTestMatch || !test || test->isFollowOnDecided ||
        saved->currentMatchInning != CGameSettings::EMatchInnings::SecondInning)
        return false;
    const bool isUserIn = saved->m_Current_BattingTeam_ID == saved->m_UserMatchData->m_TeamId;
    const auto &batting = isUserIn ? saved->m_UserMatchData : saved->m_OpponentMatchData,
               &bowling = isUserIn ? saved->m_OpponentMatchData : saved->m_UserMatchData;
    const bool isOver = batting->m_TotalWickets >= 10 || batting->isInningsDeclared;
    if (!isOver || batting->m_TotalScore >= bowling->m_TotalScore) return false;
    Decide(*batting, *bowling, !isUserIn, [saved, then](bool isEnforced) {
        saved->testMatchData->recIsFollowOn = isEnforced;
        saved->testMatchData->isFollowOnDecided = true;
        then();
    });
    return true;
}
