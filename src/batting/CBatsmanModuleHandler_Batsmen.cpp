// Roles, positions and attributes of the two batsmen.
#include "batting/Batsman_Constants.h"
#include "batting/CBatsman.h"
#include "batting/CBatsmanModuleHandler.h"
#include "bowling/BowlingEnums.h"
#include "bowling/CBowlingData.h"
#include "data/CGameSettings_Features.h"
#include "data/CGameSettings_Running.h"
#include "data/CQBModelPlayer.h"
#include "flow/CGameFSM.h"
#include "foundation/CUtilities_Ranges.h"
#include "match/CGameModuleHandler.h"
#include "match/Overs.h"
#include "match/WholeMatches.h"
#include "scoring/CMatchDataVO.h"
#include "scoring/CMatchScoreManager.h"
#include "scoring/CTeamDataVO.h"

void CBatsmanModuleHandler::SwapBatsmans() {
    std::swap(m_Striker, m_NonStriker);
    m_Striker->AssignControllerAndAvatar(true);
    m_NonStriker->AssignControllerAndAvatar(false);
    AttachBat(m_Striker);
    AttachBat(m_NonStriker);
    m_Striker->ResetStriker();
    m_NonStriker->ResetNonStriker();
}

// Puts the non-striker on the side of the stumps where the bowler does not run.
void CBatsmanModuleHandler::SetNonStrikerPositionOppositeToBowlerBowlingSide() {
    const auto hub = GameModuleHandler();
    const auto delivery = hub ? hub->BowlingData() : nullptr;
    if (!delivery) return Log("a_bData is null SetNonStrikerPositionOppositeToBowlerBowlingSide ");
    if (!m_NonStriker) return;
    using Place = Batsman_Constants::Config::NonStriker;
    switch (delivery->bowlingSide) {
    case CBowlingData::EBowlingSide::RoundTheWicket: return m_NonStriker->Object().SetPosition(Place::OverTheWicket_Position);
    case CBowlingData::EBowlingSide::OverTheWicket: return m_NonStriker->Object().SetPosition(Place::RoundTheWicket_Position);
    }
}

void CBatsmanModuleHandler::SetDefaultResourceForBatsman() {
    for (const auto& batsman : {m_Striker, m_NonStriker})
        if (batsman) batsman->SetDefaultResourceForBatsman();
}
float CBatsmanModuleHandler::GetStrikerStrength() { return m_Striker ? m_Striker->m_Power.NormalizedPower : 0; }
float CBatsmanModuleHandler::GetStrikerElevationAngle() { return m_Striker->GetStrikerElevationAngle(); }

// In a long match a batsman gets tired: the more runs he has run, the slower he runs and the softer he strikes. In an innings of
// fifty overs each run costs less, because he saves his strength.
float CBatsmanModuleHandler::StaminaOf(const CBatsman& batsman) {
    constexpr float Least = 0.6f;
    const float eachRun = std::min(0.016f, 0.42f / static_cast<float>(Overs::PerInnings()));
    const auto player = batsman.QBPlayer();
    const auto scores = CGameFSM::S_FSM->MatchScoreManager;
    const auto line = player && scores && IsLongMatch() ? scores->BattingSide()->GetPlayerByID(player->m_iID) : nullptr;
    if (!line) return 1;
    const auto run = static_cast<float>(line->m_RunsScored - 4 * line->m_Fours - 6 * line->m_Sixes);
    return std::max(Least, 1 / (1 + run * eachRun));
}
void CBatsmanModuleHandler::CalculateRunningBetweenWicketsTime() {
    for (const auto& batsman : {m_Striker, m_NonStriker})
        if (batsman && batsman->QBPlayer())
            batsman->NormalizedRunningSpeed =
                batsman->QBPlayer()->m_PlayerAttributes.NormalizedRunningSpeedWhileBatting() * StaminaOf(*batsman);
    // the batsmen run at the slower one's speed, so that a fresh batsman does not leave a tired partner behind
    const float speed = IsLongMatch() && m_NonStriker
                            ? std::min(m_Striker->NormalizedRunningSpeed, m_NonStriker->NormalizedRunningSpeed)
                            : m_Striker->NormalizedRunningSpeed;
    const Vec3 way = CGameSettings::m_CNonStrikerEndAnimationShiftPosition - m_Striker->m_FootSteps->Position();
    m_SingleRunTime = glm::length(VectorUtils::OnGround(way)) / speed + CGameSettings::m_RunCompleteAnimationTime;
}

// Sorts by the players' `PlayerOrder`. Only if `m_UsePredefinedPlayerOrder` is off, the best batsmen come first.
void CBatsmanModuleHandler::SortTeamByBattingData(CMatchDataVO& a_match) {
    auto players = a_match.m_TeamData;
    std::stable_sort(players.begin(), players.end(), [](const auto& a, const auto& b) {
        const auto rank = [](const CTeamDataVO& player) {
            if (CGameSettings::m_UsePredefinedPlayerOrder) return player.m_ModelPlayer->PlayerOrder;
            const auto& skills = player.m_ModelPlayer->m_PlayerAttributes.m_Batting;
            return -(skills.Power + skills.Range + skills.Elevation + skills.Timing);
        };
        return rank(*a) < rank(*b);
    });
    a_match.m_TeamData = std::move(players);
}
