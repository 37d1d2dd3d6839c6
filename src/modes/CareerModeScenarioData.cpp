/*
 * Turns a scenario that is described by data into a `CMatchData` with players, scores and bowlers.
 * Control runs from `GetMatchData` through loading to `SetupMatchData`, which only copies what
 * loading has put into the two sides. Loading fills the user's side first, then the opponent's,
 * and needs both before it can choose a kit or make up scorecards. Within a side, the order of
 * `m_TeamData` matters: the batting numbers, the fallen wickets and the made-up figures all index
 * into it.
 */
#include "modes/CareerModeScenarioData.h"
#include "bowling/BowlingEnums.h"
#include "data/CGameSettings_Cards.h"
#include "data/CGameSettings_Match.h"
#include "data/CGameSettings_Sides.h"
#include "data/CPlayerModel.h"
#include "data/CPlayerModelEnums.h"
#include "data/CQBModelPlayer.h"
#include "data/DataManager.h"
#include "data/ExtensionMethods_Players.h"
#include "data/QWTeamData.h"
#include "devtools/tools/SaveConverters.h"
#include "economy/PlayerCard.h"
#include "flow/CGameFSM.h"
#include "foundation/DebugUtils.h"
#include "foundation/ModeEnums.h"
#include "modes/CCareerModeManager.h"
#include "platform/core/Describe.h"
#include "presentation/StadiumEnums.h"
#include "presentation/figure/Kits.h"
#include "scoring/CBallDataVO.h"
#include "scoring/CMatchData.h"
#include "scoring/CMatchDataVO.h"
#include "scoring/CPartnership.h"
#include "scoring/CTeamDataVO.h"

using Kind = CQBModelPlayer_EPlayerType;
using BowlerType = CQBModelPlayer_EBowlerType;
using Side = CCareerModeMatchDataVO;

Task<std::shared_ptr<CMatchData>> CCareerModeMatchData::GetMatchData() {
    co_await LoadPlayersAndTeamData();
    co_return SetupMatchData();
}
// Fills both sides in place, so the order of the steps counts. A choice by difficulty overwrites
// `opponentTeamId` before anything reads it, and the opponent's playing eleven is set before its
// cards are fetched.
Task<> CCareerModeMatchData::LoadPlayersAndTeamData() {
    userTeamId = CGameSettings::UserTeamID();
    if (m_SelectOpponentFromDifficulty) opponentTeamId = CCareerModeManager::GetOpponentTeamByDifficulty(m_OpponentDifficulty);
    userTeamPlaying11.clear();
    co_await LoadTeam(userTeamId, m_UserMatchData, true);
    co_await CGameFSM::S_FSM->SetInitialPlaying11(opponentTeamId);
    co_await LoadTeam(opponentTeamId, m_OpponentMatchData, false);
    // Only the opponent's kit gives way; the user's side keeps its own. Both dress names must be
    // loaded by now.
    m_OpponentMatchData.m_strDressName = ChooseKitAgainst(m_OpponentMatchData.m_strDressName, m_UserMatchData.m_strDressName);
    // Each call covers one innings, so the sides swap roles. A side that has lost no wickets is
    // left alone.
    SynthesizeScorecard(m_UserMatchData, m_OpponentMatchData);
    SynthesizeScorecard(m_OpponentMatchData, m_UserMatchData);
}
// Fills one side from its player cards. Without cards or team data it reports an error and ends
// before it changes the side. A batting side gets its two batsmen and ends early; only a bowling
// side goes on to choose bowlers.
Task<> CCareerModeMatchData::LoadTeam(int teamId, Side& side, bool isUser) {
    const auto cards = co_await CGameSettings::GetPlayerCardsFromServer(teamId);
    const auto team = DataManager::Instance()->GetTeamDataByID(teamId, CGameSettings::TeamIdMode::DefaultMode);
    if (!cards || !team) co_return DebugUtils::Error("There is no side " + std::to_string(teamId));
    side.m_TeamId = team->ID;
    side.m_TeamName = team->ScoreboardName;
    side.m_TeamFullName = team->Name;
    side.m_strDressName = team->AssetExtension;
    side.m_TeamData.clear();
    bool hasKeeper = false;
    for (const PlayerCard& card : *cards) {
        // A card outside the playing eleven, or one without player data, adds no line. The
        // remaining lines keep the order of the cards.
        const auto player = card.m_IsInPlaying11 ? DataManager::Instance()->GetPlayerDataById(card.m_PlayerId) : nullptr;
        if (!player) continue;
        auto& line = side.m_TeamData.emplace_back();
        line.m_Id = card.m_PlayerId;
        line.m_ModelPlayer = ExtensionMethods::CreateCQBModelPlayer(*player);
        if (!isUser) continue;
        // The user's side keeps one wicket-keeper. `std::exchange` returns false for the first and
        // true for later ones, which become bowlers. It runs only for keepers, because `&&` stops
        // earlier for the others.
        if (line.m_ModelPlayer->PlayerType == Kind::WicketKeeper && std::exchange(hasKeeper, true))
            line.m_ModelPlayer->PlayerType = Kind::Bowler;
        userTeamPlaying11.push_back(line.m_Id);
    }
    for (size_t i = 0; i < side.m_TeamData.size() && std::cmp_less(i, side.m_TotalWickets); ++i)
        side.m_TeamData[i].m_WicketType = CGameSettings_EWicketType::BOWLED;
    if (side.m_bIsBatting) {
        const auto id = [&](int number) { return side.m_TeamData.at(static_cast<size_t>(number - 1)).m_Id; };
        if (side.m_TotalWickets > 9) co_return DebugUtils::Error("Total Wickets are 10 or more than 10. Can't set strikers id");
        side.m_CurrentStrikerId = id(side.m_StrikerNumber);
        side.m_CurrentNonStrikerId = id(side.m_NonStrikerNumber);
        co_return;
    }
    // Sorts a copy, strongest first; equal scores keep the order of the cards. The list may hold
    // players outside the playing eleven, which `ChooseBowler` skips because they have no line in
    // the side.
    auto sorted = *cards;
    std::ranges::stable_sort(sorted, std::greater(), [](const PlayerCard& card) { return card.GetBowlingScore(); });
    std::vector<int> byStrength;
    for (const PlayerCard& card : sorted) byStrength.push_back(card.m_PlayerId);
    const auto career = CCareerModeManager::Instance;
    side.m_AiBowlingSequence.clear();
    // Each choice sees the sequence so far, which keeps one bowler from two overs in a row. If A
    // and B are the strongest of one type, three overs of that type give A, B, A.
    if (!isUser)
        for (const BowlerType type : side.m_AiBowlerTypeList)
            side.m_AiBowlingSequence.push_back(ChooseBowler(side, byStrength, type, side.m_AiBowlingSequence));
    const bool hasSequence = !side.m_AiBowlingSequence.empty();
    // The planned sequence decides who bowls now. Without one, the scenario's current bowler type
    // does, and the empty list means that nobody is barred for having bowled the over before.
    side.m_CurrentBowlerId =
        hasSequence ? side.m_AiBowlingSequence.front() : ChooseBowler(side, byStrength, side.m_CurrentBowlerType, {});
    // A null sequence replaces whatever the manager held, so a scenario without bowler types does
    // not pass on an older plan.
    if (!isUser && career)
        career->SetSkillMatchAiBowlerSequence(hasSequence ? std::make_shared<std::vector<int>>(side.m_AiBowlingSequence)
                                                          : nullptr);
}
// The first pass follows strength and needs the exact type. The second follows the order of the
// team and accepts any type except `None`, but also passes over the opponent's current bowler. It
// runs before `SetupMatchData` gives medium pace to players without a type, so they are not chosen
// here.
int CCareerModeMatchData::ChooseBowler(const Side& side, const std::vector<int>& byStrength, BowlerType type,
                                       const std::vector<int>& sequence) const {
    // Applies to both passes. The test for an empty sequence must come first, because `back` is
    // undefined on an empty vector.
    const auto canBowl = [&](const CCareerModeTeamDataVO& line) {
        return line.m_ModelPlayer->PlayerType != Kind::WicketKeeper && (sequence.empty() || line.m_Id != sequence.back());
    };
    for (const int id : byStrength) {
        const auto line = std::ranges::find(side.m_TeamData, id, &CCareerModeTeamDataVO::m_Id);
        if (line != side.m_TeamData.end() && line->m_ModelPlayer->m_PlayerBowlerType == type && canBowl(*line)) return id;
    }
    for (const auto& line : side.m_TeamData)
        if (canBowl(line) && line.m_Id != m_OpponentMatchData.m_CurrentBowlerId &&
            line.m_ModelPlayer->m_PlayerBowlerType != BowlerType::None)
            return line.m_Id;
    return -1;
}

// Shares the innings equally among the dismissed batsmen. For 100 runs, 3 wickets and 50 balls,
// each gets 33 runs and 16 balls; the remainders of 1 run and 2 balls are added once afterwards.
void CCareerModeMatchData::SynthesizeScorecard(Side& batting, Side& bowling) {
    const int wickets = batting.m_TotalWickets, total = batting.m_TotalScore, balls = bowling.m_BallsBowled;
    // The wickets are a divisor below, and the size of the bowling side is used in a modulo, so
    // neither may be zero.
    if (wickets < 1 || bowling.m_TeamData.empty()) return;
    // Holds pointers into `batting.m_TeamData`, which must not grow or shrink while they are in
    // use.
    std::vector<CCareerModeTeamDataVO*> out;
    for (auto& line : batting.m_TeamData)
        if (line.m_Id != batting.m_CurrentStrikerId && line.m_Id != batting.m_CurrentNonStrikerId)
            out.push_back(&line);
        else
            line.m_WicketType = {}; // a batsman at the crease is not out, wherever he is in the batting order
    const int count = std::min(wickets, static_cast<int>(out.size()));
    const auto add = [](int16_t& value, int more) { value = static_cast<int16_t>(value + more); };
    for (int i = 0; i < count; ++i) {
        auto& line = *out[static_cast<size_t>(i)];
        line.m_RunsScored = static_cast<int16_t>(total / wickets);
        line.m_BallsFaced = static_cast<int16_t>(balls / wickets);
        line.m_WicketType = CGameSettings_EWicketType::BOWLED;
        // Wickets go round the bowling side in team order, and the modulo wraps if it has fewer
        // lines than there are wickets. In the example above, the first three lines each take one
        // wicket for 33 runs in 6 balls.
        auto& bowler = bowling.m_TeamData[static_cast<size_t>(i) % std::min<size_t>(11, bowling.m_TeamData.size())];
        line.m_WicketString = "b " + bowler.m_ModelPlayer->m_strPlayerName;
        add(bowler.m_RunsGiven, total / wickets);
        add(bowler.m_BallsBowled, 6);
        add(bowler.m_WicketsGained, 1);
    }
    auto& last = batting.m_TeamData[static_cast<size_t>(count - 1)];
    add(last.m_RunsScored, total % wickets);
    add(last.m_BallsFaced, balls % wickets);
    // The leftover runs are charged to the bowling side too, so its figures add up to the same
    // runs as the batsmen's.
    add(bowling.m_TeamData.front().m_RunsGiven, total % wickets);
}

// Needs the ids and lines from `LoadPlayersAndTeamData`. Scores are copied, but each player's
// model is shared with the scenario, so the bowler type set below shows in both although this
// method is const.
std::shared_ptr<CMatchData> CCareerModeMatchData::SetupMatchData() const {
    const auto match = std::make_shared<CMatchData>();
    const auto take = [](const Side& from, bool isUser) {
        const auto side = std::make_shared<CMatchDataVO>();
        side->m_TeamId = from.m_TeamId;
        side->m_TeamFullName = from.m_TeamFullName;
        side->m_TeamName = from.m_TeamName;
        side->m_bIsBatting = from.m_bIsBatting;
        side->m_BallsBowled = from.m_BallsBowled;
        side->m_TotalScore = from.m_TotalScore;
        side->m_CurrentStrikerId = from.m_CurrentStrikerId;
        side->m_CurrentNonStrikerId = from.m_CurrentNonStrikerId;
        side->m_CurrentBowlerId = from.m_CurrentBowlerId;
        side->m_TotalWickets = from.m_TotalWickets;
        side->m_strDressName = from.m_strDressName;
        for (const auto& line : from.m_TeamData) {
            const auto& player = side->m_TeamData.emplace_back(std::make_shared<CTeamDataVO>());
            player->m_ModelPlayer = line.m_ModelPlayer;
            player->m_WicketType = line.m_WicketType;
            player->m_RunsScored = line.m_RunsScored;
            player->m_BallsFaced = line.m_BallsFaced;
            player->m_WicketString = line.m_WicketString;
            player->m_BallsBowled = line.m_BallsBowled;
            player->m_RunsGiven = line.m_RunsGiven;
            player->m_WicketsGained = line.m_WicketsGained;
            if (!isUser || line.m_ModelPlayer->m_PlayerBowlerType != BowlerType::None) continue;
            // Players without a bowling type bowl medium pace, because the user's team may otherwise lack bowlers for the last
            // overs.
            const auto& body = line.m_ModelPlayer->PlayerModelDetail;
            // A player without model details counts as right-handed.
            line.m_ModelPlayer->m_PlayerBowlerType =
                body && body->BowlingHand == CPlayerModel_EPlayerHandness::Left ? BowlerType::Medium_LH : BowlerType::Medium_RH;
        }
        return side;
    };
    match->m_UserMatchData = take(m_UserMatchData, true);
    match->m_OpponentMatchData = take(m_OpponentMatchData, false);
    // The user's flag alone decides which team bats; the opponent's flag is copied but not
    // consulted here.
    const bool isUserBatting = m_UserMatchData.m_bIsBatting;
    match->m_Current_BattingTeam_ID = (isUserBatting ? m_UserMatchData : m_OpponentMatchData).m_TeamId;
    match->m_Current_BowlingTeam_ID = (isUserBatting ? m_OpponentMatchData : m_UserMatchData).m_TeamId;
    match->CurrentGameMod = CurrentGameMod;
    match->PitchType = PitchType;
    match->OutfieldType = OutfieldType;
    match->OverCount = OverCount;
    match->currentMatchInning = currentMatchInning;
    const auto ball = std::make_shared<CBallDataVO>();
    ball->m_eMatchInnings = currentMatchInning;
    // The ball list starts with one entry that carries the current innings, while the list of
    // partnerships exists but is empty.
    match->m_BallDataVO = std::make_shared<std::vector<std::shared_ptr<CBallDataVO>>>(1, ball);
    match->m_lstOfPartnership = std::make_shared<std::vector<std::shared_ptr<CPartnership>>>();
    match->m_SwitchInGameCamera = true;
    return match;
}

// These are the inputs of a scenario. Team names, ids, player lines and the bowling sequence are
// not listed, because `LoadTeam` fills them in.
DESCRIBE(CCareerModeMatchDataVO, m_bIsBatting, m_BallsBowled, m_TotalScore, m_TotalWickets, m_StrikerNumber, m_NonStrikerNumber,
         m_AiBowlerTypeList, m_CurrentBowlerType, m_UseFixedPitchRegion, m_PitchRegion)
DESCRIBE(CCareerModeMatchData, m_UserMatchData, m_OpponentMatchData, currentMatchInning, OverCount, m_FielderSetting_ID,
         m_CurrentBowlingSide, CurrentGameMod, m_SwitchInGameCamera, PitchType, OutfieldType, opponentTeamId,
         m_SelectOpponentFromDifficulty, m_OpponentDifficulty)
DESCRIBE(CareerModeScenarioData, m_CareerModeMatchData)
