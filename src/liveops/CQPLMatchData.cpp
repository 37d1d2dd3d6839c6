/*
 * Turns the JSON of one over of a live scenario into the state from which a match can be played.
 * Read parses the text and gathers the numbered player fields into lists. LoadData then scans the
 * lists for status codes to find the players in action and the user's side, and writes teams,
 * targets and innings into CGameFSM and CGameSettings. FillData and the setInning functions copy
 * the figures of an innings into the match data of a side. The lists must be filled before the
 * status functions and FillData run, since these do not look at the numbered fields.
 */
#include "liveops/CQPLMatchData.h"
#include "data/BallEnums.h"
#include "data/CGameSettings_Innings.h"
#include "data/CGameSettings_Match.h"
#include "data/CQBModelPlayer.h"
#include "data/CQBTeam.h"
#include "data/CQBTeamManagement.h"
#include "flow/CGameFSM.h"
#include "foundation/CUtilities_Text.h"
#include "foundation/DebugUtils.h"
#include "menus/SquadPages.h"
#include "platform/core/Describe.h"
#include "scoring/CMatchDataVO.h"
#include "scoring/CTeamDataVO.h"

namespace S = CGameSettings;

namespace {
int PlayerIdOf(const CInningPlayers& player) { return CUtilities::ParseInteger<int>(player.playerID); }
int16_t ParseNumber(const std::string& number) { return CUtilities::ParseInteger<int16_t>(number); }
int TeamIdOf(const CInningPlayers& player) {
    const auto team = CGameFSM::S_FSM->m_TeamData->GetTeamByPlayerID(PlayerIdOf(player));
    // LoadData catches this and gives up the scenario.
    if (!team) throw std::runtime_error("no side has the player " + player.playerID);
    return team->ID();
}
std::shared_ptr<CTeamDataVO> FindPlayerScore(const CMatchDataVO& side, const CInningPlayers& player) {
    // An empty id marks a slot without a player. The result is then null, and FillData skips the
    // slot.
    const auto line = player.playerID.empty() ? nullptr : side.GetPlayerByID(PlayerIdOf(player));
    // The line gets its own copy of the squad's model, so replacing or changing the line's model
    // does not alter the squad's object. A player unknown to SquadPages keeps the model the line
    // already had.
    if (const auto known = line ? SquadPages::FindPlayer(PlayerIdOf(player)) : nullptr)
        line->m_ModelPlayer = std::make_shared<CQBModelPlayer>(*known);
    return line;
}
} // namespace

void CInning::AddBattingPlayerData() {
    const auto& b = BattingPlayers;
    // Position in the list equals the number of the field. Assigning the whole list also means
    // that a second call does not add the players twice.
    m_lstofBattingPlayers = {b.batsman_0, b.batsman_1, b.batsman_2, b.batsman_3, b.batsman_4, b.batsman_5,
                             b.batsman_6, b.batsman_7, b.batsman_8, b.batsman_9, b.batsman_10};
}
void CInning::AddBowlingPlayerData() {
    const auto& b = BowlingPlayers;
    m_lstofBowlingPlayers = {b.bowler_0, b.bowler_1, b.bowler_2, b.bowler_3, b.bowler_4, b.bowler_5,
                             b.bowler_6, b.bowler_7, b.bowler_8, b.bowler_9, b.bowler_10};
}
void CInning::SetCurrentBowlerAndBatsman(CQPLMatchData& over) const {
    // The digit tells the striker (1) from the non-striker (2). Codes with x and y are treated
    // alike here; only GetUserMatchStatus tells them apart. If no code matches, the id in `over`
    // stays as it was, and a match in a later innings replaces an earlier one.
    for (const auto& batsman : m_lstofBattingPlayers) {
        if (batsman.status == "x1" || batsman.status == "y1") over.currentStrikerID = PlayerIdOf(batsman);
        if (batsman.status == "x2" || batsman.status == "y2") over.currentNonStrikerID = PlayerIdOf(batsman);
    }
    for (const auto& bowler : m_lstofBowlingPlayers)
        if (bowler.status == "x" || bowler.status == "y") over.currentBolwerID = PlayerIdOf(bowler);
}
// Only codes with x count here, as they mark the user's players: a bowler "x" facing a batsman
// "y1" means that the user bowls. The batsmen are scanned last, so they decide if both lists
// contain such a code.
void CInning::GetUserMatchStatus(CQPLMatchData& over) {
    for (const auto& bowler : m_lstofBowlingPlayers)
        if (bowler.status == "x") {
            // TeamIdOf may throw, so it runs before the flags for this player are set. A player
            // handled earlier may already have changed IsPlayerBatting, which is why LoadData
            // restores it.
            over.m_Current_BowlingTeam_ID = TeamIdOf(bowler);
            S::IsPlayerBatting = false;
            m_currentPlayingInning = true;
        }
    for (const auto& batsman : m_lstofBattingPlayers)
        if (batsman.status == "x1" || batsman.status == "x2") {
            over.m_Current_BattingTeam_ID = TeamIdOf(batsman);
            S::IsPlayerBatting = true;
            m_currentPlayingInning = true;
        }
}
void CInning::FillData(CMatchDataVO& side) const {
    // Both lists are tried against the same side, and players for whom FindPlayerScore returns
    // null are passed over. An innings therefore fills in the batting or the bowling figures,
    // depending on which of its players belong to `side`.
    for (const auto& batsman : m_lstofBattingPlayers)
        if (const auto line = FindPlayerScore(side, batsman)) {
            line->m_RunsScored = ParseNumber(batsman.totalRuns);
            line->m_BallsFaced = ParseNumber(batsman.totalBalls);
            line->m_Sixes = ParseNumber(batsman.sixes);
            line->m_Fours = ParseNumber(batsman.fours);
            line->m_WicketString = batsman.wicketDescription;
        }
    for (const auto& bowler : m_lstofBowlingPlayers)
        if (const auto line = FindPlayerScore(side, bowler)) {
            line->m_RunsGiven = ParseNumber(bowler.totalRuns);
            line->m_BallsBowled = ParseNumber(bowler.totalBalls);
            line->m_Sixes = ParseNumber(bowler.sixes);
            line->m_Fours = ParseNumber(bowler.fours);
            line->m_WicketsGained = ParseNumber(bowler.wickets);
        }
}
void CInning::setInningData(CMatchDataVO& own, CMatchDataVO&) const {
    own.m_TotalScore = TotalRuns;
    own.m_TotalWickets = TotalWickets;
}
void CInning::setInningBattingData(CMatchDataVO& own, CMatchDataVO& opponent) const {
    setInningData(own, opponent);
    own.m_TotalExtras = TotalExtras;
    // The balls of an innings are bowled by the side that is not batting. An innings of 120 runs
    // for 4 wickets in 90 balls gives `own` 120 and 4, and `opponent` 90 balls bowled.
    opponent.m_BallsBowled = TotalBalls;
}

std::shared_ptr<CQPLMatchData> CQPLMatchData::Read(const std::string& json) {
    auto over = std::make_shared<CQPLMatchData>();
    std::string problem;
    if (!ReadJson(json, *over, &problem)) {
        DebugUtils::Error("An over of a live scenario is left out: " + problem);
        return nullptr;
    }
    // Set only after parsing has succeeded, so an over that is returned carries the text it was
    // read from.
    over->m_json = json;
    for (CInning* innings : {&over->FirstInningData, &over->SecondInningData}) {
        innings->AddBattingPlayerData();
        innings->AddBowlingPlayerData();
    }
    return over;
}
std::shared_ptr<CQPLMatchData> CQPLMatchData::LoadData(const std::string& json) {
    const auto over = Read(json);
    if (!over) return nullptr;
    auto &first = over->FirstInningData, &second = over->SecondInningData;
    // IsPlayerBatting is the one setting that changes inside the try block, so restoring it is
    // enough to leave CGameSettings as it was when the scenario fails.
    const bool wasBatting = S::IsPlayerBatting;
    try {
        for (CInning* innings : {&first, &second}) innings->SetCurrentBowlerAndBatsman(*over);
        for (CInning* innings : {&first, &second}) innings->GetUserMatchStatus(*over);
    } catch (const std::exception& error) {
        S::IsPlayerBatting = wasBatting;
        DebugUtils::Error("A live scenario cannot be played: " + std::string(error.what()));
        return nullptr;
    }
    // From here on shared state is overwritten, which is why this waits until both innings have
    // been examined without an exception.
    CGameFSM::S_FSM->SetUserTeamID(over->MatchData.userTeamID);
    CGameFSM::S_FSM->SetOppositionTeamID(over->MatchData.opponentTeamID);
    S::LiveScenarioTargetScore = over->MatchData.totalRunsRemaining;
    S::LiveScenarioTargetWicket = over->MatchData.totalWicketsRemaining;
    // The match lasts only as long as the balls that remain: with 30 left, the limit is 30,
    // whatever was bowled before.
    S::MaxBallToLoopAGame = over->MatchData.totalBallsRemaining;
    // The second innings is also chosen when neither innings contains a player marked with x.
    S::ECurrentInning = first.m_currentPlayingInning ? S::EMatchInnings::FirstInning : S::EMatchInnings::SecondInning;
    return over;
}

// The player lists and m_currentPlayingInning are not among the members described for CInning,
// because they are derived after reading. A new player field has to be added both here and to the
// function that builds the list.
DESCRIBE(CInningBatsmanPlayer, playerID, playerName, sixes, fours, status, totalBalls, totalRuns, wicketDescription)
DESCRIBE(CInningBowlerPlayer, playerID, playerName, sixes, fours, status, totalBalls, totalRuns, wickets)
DESCRIBE(BattingPlayerContents, batsman_0, batsman_1, batsman_2, batsman_3, batsman_4, batsman_5, batsman_6, batsman_7, batsman_8,
         batsman_9, batsman_10)
DESCRIBE(BowlingPlayerContents, bowler_0, bowler_1, bowler_2, bowler_3, bowler_4, bowler_5, bowler_6, bowler_7, bowler_8,
         bowler_9, bowler_10)
DESCRIBE(CInningData, userTeamID, opponentTeamID, playerID, totalRunsRemaining, totalWicketsRemaining, totalBallsRemaining,
         totalSixes, totalFours)
DESCRIBE(CInning, BattingPlayers, BowlingPlayers, TotalExtras, TotalRuns, TotalBalls, TotalWickets)
DESCRIBE(CQPLMatchData, MatchData, FirstInningData, SecondInningData)
