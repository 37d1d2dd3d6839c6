#include "modes/SkillMatchConfig.h"
#include "data/BallEnums.h"
#include "data/CGameSettings_Cards.h"
#include "data/CGameSettings_Delivery.h"
#include "data/CGameSettings_Match.h"
#include "data/CGameSettings_Sides.h"
#include "data/CPlayerModel.h"
#include "data/CPlayerModelEnums.h"
#include "data/CQBModelPlayer.h"
#include "data/CQBModelPlayerEnums.h"
#include "data/DataManager.h"
#include "data/ExtensionMethods_Players.h"
#include "data/QWTeamData.h"
#include "economy/PlayerCard.h"
#include "foundation/ModeEnums.h"
#include "match/CGameModuleHandler.h"
#include "match/Overs.h"
#include "menus/SquadPages.h"
#include "modes/CCareerModeMatchObjective.h"
#include "modes/CheckCondition.h"
#include "modes/LiveOpsChallengeManager.h"
#include "modes/PlausibleScorecard.h"
#include "officials/OfficialsEnums.h"
#include "platform/core/Describe.h"
#include "presentation/StadiumEnums.h"
#include "presentation/figure/Kits.h"
#include "scoring/CBallDataVO.h"
#include "scoring/CMatchData.h"
#include "scoring/CMatchDataVO.h"
#include "scoring/CMatchScoreManager.h"
#include "scoring/CPartnership.h"
#include "scoring/CTeamDataVO.h"
#include "scoring/MatchSides.h"
#include "scoring/ScoringEnums.h"

namespace S = CGameSettings;
using Type = CQBModelPlayer_EPlayerType;
using Wicket = CGameSettings_EWicketType;
using Players = std::vector<std::shared_ptr<CTeamDataVO>>;

namespace {
constexpr size_t TeamSize = 11;

std::shared_ptr<CTeamDataVO> FindByBattingOrder(const Players& players, int order) {
    const auto found = std::ranges::find(players, order, [](const auto& player) { return player->m_ModelPlayer->PlayerOrder; });
    return found == players.end() ? nullptr : *found;
}
// `bowlerOrder`: the place in the batting order of somebody who must bowl, and so cannot keep wicket
Players LoadPlayers(const S::PlayerCards& cards, int bowlerOrder = 0) {
    Players players;
    for (const PlayerCard& card : *cards) {
        const auto record = card.m_IsInPlaying11 && players.size() < TeamSize
                                ? DataManager::Instance()->GetPlayerDataById(card.m_PlayerId)
                                : nullptr;
        if (!record) continue;
        const auto line = players.emplace_back(std::make_shared<CTeamDataVO>());
        const auto player = line->m_ModelPlayer = ExtensionMethods::CreateCQBModelPlayer(*record);
        player->m_iID = card.m_PlayerId;
        player->PlayerOrder = card.m_PlayerOrder; // a player who has come into the eleven bats in the place of the one who left
        player->m_PlayerAttributes.CalculateOverallScore();
        if (player->m_PlayerBowlerType == CQBModelPlayer::EBowlerType::None)
            player->m_PlayerBowlerType = player->PlayerModelDetail->BowlingHand == CPlayerModel::EPlayerHandness::Left
                                             ? CQBModelPlayer::EBowlerType::Medium_LH
                                             : CQBModelPlayer::EBowlerType::Medium_RH;
        line->m_BattingIndex = line->m_BowlingIndex = CTeamDataVO::IndexNotYetAssigned;
    }
    const auto bowler = FindByBattingOrder(players, bowlerOrder);
    MatchSides::ChooseWicketKeeper(players, cards, bowler ? bowler->m_ModelPlayer->m_iID : 0);
    return players;
}
Players LoadUserSide(int teamId, int bowlerOrder) {
    const auto kept = S::GetPlayerCardsFromServer(teamId);
    const auto cards = kept.IsDone() ? kept.Result() : nullptr;
    // if no cards are saved for this team, it plays with its original players
    return LoadPlayers(cards ? cards : S::DefaultCards(teamId), bowlerOrder);
}
// Always the original players, whom the match list names by their places in the batting order. The team may be the user's own in
// quick matches, with another order.
Players LoadAISide(int teamId) { return LoadPlayers(S::DefaultCards(teamId)); }
std::shared_ptr<std::vector<int>> PlayerIdsAtBattingPositions(const Players& players, const std::string& positions) {
    auto ids = std::make_shared<std::vector<int>>();
    for (const int order : SkillMatchTexts::Numbers(positions))
        if (const auto player = FindByBattingOrder(players, order)) ids->push_back(player->m_ModelPlayer->m_iID);
    return ids;
}
void SetMilestoneFlags(int runs, std::initializer_list<std::pair<int, bool*>> milestones) {
    for (const auto& [at, isReached] : milestones)
        if (runs >= at) *isReached = true;
}
} // namespace

SkillMatchConfig::SkillMatchConfig(Ref<LiveOpsChallengeManager> manager, SkillMatchList matches)
    : m_SkillMatchData(std::move(matches)), m_LiveOpsChallengeManager(manager) {}
SkillMatchConfig::~SkillMatchConfig() { Clear(); }

std::vector<std::string> SkillMatchConfig::ProblemsWithTeams(const SkillMatchData& match) {
    std::vector<std::string> problems;
    const auto say = [&](const std::string& field, const std::string& wrong) { problems.push_back(field + ": " + wrong); };
    const Players user = LoadUserSide(match.UserTeamId, match.UserBowlerOrder.value_or(0)),
                  opponent = LoadAISide(match.OpponentTeamId);
    if (user.size() < TeamSize) say("UserTeamId", std::to_string(match.UserTeamId) + " is no side of eleven in this mode");
    if (opponent.size() < TeamSize)
        say("OpponentTeamId", std::to_string(match.OpponentTeamId) + " is no side of eleven in this mode");
    if (!problems.empty() || match.MatchType == MatchType::CompleteMatch) return problems;

    const auto plays = [&](const char* field, const Players& side, std::optional<int> order, bool mustBowl = false) {
        if (order.value_or(0) < 1) return;
        const auto player = FindByBattingOrder(side, *order);
        if (!player)
            say(field, "nobody in the side has the order " + std::to_string(*order));
        else if (mustBowl && player->m_ModelPlayer->PlayerType == Type::WicketKeeper)
            say(field, player->m_ModelPlayer->m_strPlayerName + " keeps wicket");
    };
    plays("UserStrikerOrder", user, match.UserStrikerOrder);
    plays("UserNonStrikerOrder", user, match.UserNonStrikerOrder);
    plays("OpponentStrikerOrder", opponent, match.OpponentStrikerOrder);
    plays("OpponentNonStrikerOrder", opponent, match.OpponentNonStrikerOrder);
    if (!match.IsUserBatting()) plays("UserBowlerOrder", user, match.UserBowlerOrder, true);
    if (match.IsUserBatting())
        for (const int order : SkillMatchTexts::Numbers(match.OpponentBowlingOrder))
            plays("OpponentBowlingOrder", opponent, order, true);
    if (match.IsUserBatting() ? match.UserStrikerOrder == match.UserNonStrikerOrder
                              : match.OpponentStrikerOrder == match.OpponentNonStrikerOrder)
        say(match.IsUserBatting() ? "UserNonStrikerOrder" : "OpponentNonStrikerOrder", "he is the striker already");

    const auto belongs = [&](const char* field, const Players& side, int id) {
        if (std::ranges::none_of(side, [&](const auto& player) { return player->m_ModelPlayer->m_iID == id; }))
            say(field, "the player " + std::to_string(id) + " is not in that side");
    };
    const auto card = [&](const char* batting, const char* bowling, const std::string& batsmen, const std::string& bowlers,
                          const Players& side, const Players& others) {
        for (const auto& batsman : SkillMatchTexts::Batsmen(batsmen)) {
            belongs(batting, side, batsman.Id);
            for (const int id : {batsman.Bowler, batsman.Fielder})
                if (id > 0) belongs(batting, others, id);
        }
        for (const auto& bowler : SkillMatchTexts::Bowlers(bowlers)) belongs(bowling, side, bowler.Id);
    };
    card("UserBattingScore", "UserBowlingScore", match.UserBattingScore, match.UserBowlingScore, user, opponent);
    card("AIBattingScore", "AIBowlingScore", match.AIBattingScore, match.AIBowlingScore, opponent, user);
    if (match.OpponentPlayerIDToCheckWicket)
        belongs("OpponentPlayerIDToCheckWicket", opponent, *match.OpponentPlayerIDToCheckWicket);
    return problems;
}

std::shared_ptr<CMatchData> SkillMatchConfig::CreateAndGetMatchScenarioData(std::shared_ptr<SkillMatchData> match,
                                                                            MatchEndCallback onEnd,
                                                                            WinnerCutSceneCallback onWinner) {
    m_CallbackForMatchEnd = std::move(onEnd);
    m_CallbackForWiningTeamCutscene = std::move(onWinner);
    SetUpSkillMatch(std::move(match));
    return m_MatchData;
}
void SkillMatchConfig::SetUpSkillMatch(std::shared_ptr<SkillMatchData> match) {
    auto problems = ProblemsOf(*match);
    if (problems.empty()) problems = ProblemsWithTeams(*match);
    if (!problems.empty()) throw std::runtime_error(problems.front());
    m_CurrentSkillMatchData = std::move(match);
    SetUpFieldingPreset();
    m_LiveOpsChallengeManager->InitAIFieldingIdsList();
    SetupStadiumScene(*m_CurrentSkillMatchData);
    CreateDataForMatchResume();
    SetupExtraConditions();
}
std::vector<int> SkillMatchConfig::SavedCounters() const {
    std::vector<int> counts;
    for (const auto& condition : m_CheckSkillMatchConditionList)
        for (const int* count : static_cast<CheckCondition&>(*condition).SavedCounters()) counts.push_back(*count);
    return counts;
}
void SkillMatchConfig::RestoreGoalConditions(const std::vector<int>& counts) {
    // sets up the start of the match again, because the goals count from the score at the start
    CreateDataForMatchResume();
    SetupExtraConditions();
    size_t next = 0;
    for (const auto& condition : m_CheckSkillMatchConditionList)
        for (int* count : static_cast<CheckCondition&>(*condition).SavedCounters())
            if (next < counts.size()) *count = counts[next++];
}
void SkillMatchConfig::RestoreMatch(std::shared_ptr<SkillMatchData> match, const CMatchData& saved, MatchEndCallback onEnd,
                                    WinnerCutSceneCallback onWinner) {
    m_CurrentSkillMatchData = std::move(match);
    m_CallbackForMatchEnd = std::move(onEnd);
    m_CallbackForWiningTeamCutscene = std::move(onWinner);
    RestoreGoalConditions(saved.m_GoalCounts);
    const auto& record = *m_CurrentSkillMatchData;
    const bool bats = record.IsUserBatting();
    const auto& bowling = bats ? saved.m_OpponentMatchData : saved.m_UserMatchData;
    if (!bowling) return;
    const int overs =
        Overs::CompletedIn(bowling->m_BallsBowled) - (bats ? record.OversFacedByUser : record.OversFacedByOpponent).value_or(0);
    SetUpFieldingPreset();
    for (int i = 0; i < overs; ++i) m_LiveOpsChallengeManager->RemoveCurrentFieldingPresetType();
    if (!bats || record.OpponentBowlingOrder.empty()) return;
    m_AiBowlingSequence = PlayerIdsAtBattingPositions(bowling->m_TeamData, record.OpponentBowlingOrder);
    if (m_AiBowlingSequence->empty()) return;
    m_LiveOpsChallengeManager->SetSkillMatchAIBowlerSequence(m_AiBowlingSequence);
    const auto last = saved.GetLastBallData();
    const bool isInOver = !Overs::IsBetweenOvers(bowling->m_BallsBowled) || (last && last->IsExtra());
    // between two overs, the bowler of the next over may not have been chosen yet
    const int now = isInOver || bowling->isNextBowlerSelected ? overs : overs - 1;
    m_LiveOpsChallengeManager->m_SkillMatchAiBowlerIndex = std::max(0, now) % static_cast<int>(m_AiBowlingSequence->size());
}
void SkillMatchConfig::SetUpFieldingPreset() {
    m_LiveOpsChallengeManager->SetFieldingPresetTypeList(SkillMatchTexts::Split(m_CurrentSkillMatchData->FieldingPresetList));
}
void SkillMatchConfig::SetupStadiumScene(const SkillMatchData& match) {
    if (match.m_GameScene) S::m_SelectedStadiumScene = *match.m_GameScene;
    if (match.PitchType) S::PitchType = *match.PitchType;
    if (match.DayMode) S::m_SelectedDayMode = *match.DayMode;
}

void SkillMatchConfig::CreateDataForMatchResume() {
    const auto& match = *m_CurrentSkillMatchData;
    m_MatchData = std::make_shared<CMatchData>();
    const auto user = m_MatchData->m_UserMatchData = std::make_shared<CMatchDataVO>();
    const auto opponent = m_MatchData->m_OpponentMatchData = std::make_shared<CMatchDataVO>();
    S::SetUserTeamID(match.UserTeamId);
    S::SetOppoTeamID(match.OpponentTeamId);
    SetUpTeamData(match.UserTeamId, user);
    SetUpTeamData(match.OpponentTeamId, opponent);
    opponent->m_strDressName = ChooseKitAgainst(opponent->m_strDressName, user->m_strDressName);
    SetUpBattingScore(user, match.UserBattingScore);
    SetUpBattingScore(opponent, match.AIBattingScore);
    SetUpBowlingScore(user, match.UserBowlingScore);
    SetUpBowlingScore(opponent, match.AIBowlingScore);

    const auto batting = user->m_bIsBatting ? user : opponent, bowling = user->m_bIsBatting ? opponent : user;
    MarkPlayersWhoBatted(*batting, !(user->m_bIsBatting ? match.UserBattingScore : match.AIBattingScore).empty(),
                         batting->m_TotalWickets);
    std::vector<int> yetToBowl{bowling->m_CurrentBowlerId};
    if (m_AiBowlingSequence && bowling == opponent)
        yetToBowl.insert(yetToBowl.end(), m_AiBowlingSequence->begin(), m_AiBowlingSequence->end());
    if (match.UserBattingScore.empty() && match.AIBowlingScore.empty() && !match.UserStrikerCurrentScore)
        PlausibleScorecard::InventScores(*user, *opponent, user == batting, user == batting ? yetToBowl : std::vector<int>());
    if (match.AIBattingScore.empty() && match.UserBowlingScore.empty())
        PlausibleScorecard::InventScores(*opponent, *user, opponent == batting,
                                         opponent == batting ? yetToBowl : std::vector<int>());
    if (const auto bowler = bowling->GetPlayerByID(bowling->m_CurrentBowlerId);
        bowler && bowler->m_BowlingIndex == CTeamDataVO::IndexNotYetAssigned)
        bowling->SetBowlingIndex(bowling->m_CurrentBowlerId);
    m_MatchData->m_Current_BattingTeam_ID = batting->m_TeamId;
    m_MatchData->m_Current_BowlingTeam_ID = bowling->m_TeamId;
    CheckForCenturyScoredInSkillMatch(*batting);

    m_MatchData->CurrentGameMod = m_LiveOpsChallengeManager->m_GameMode;
    m_MatchData->OverCount = match.TotalOvers;
    m_MatchData->CurrentStadiumID = 1;
    static_cast<MatchConditions&>(*m_MatchData) = S::Conditions;
    m_MatchData->OutfieldType = OutfieldType::None;
    m_MatchData->m_lstOfPartnership = std::make_shared<std::vector<std::shared_ptr<CPartnership>>>();
    m_MatchData->m_SwitchInGameCamera = true;
    m_MatchData->currentMatchInning =
        match.DoesStartInSecondInnings() ? S::EMatchInnings::SecondInning : S::EMatchInnings::FirstInning;
    const auto ball = std::make_shared<CBallDataVO>();
    ball->m_eMatchInnings = m_MatchData->currentMatchInning;
    m_MatchData->m_BallDataVO = std::make_shared<std::vector<std::shared_ptr<CBallDataVO>>>(1, ball);
}

void SkillMatchConfig::SetUpTeamData(int teamId, const Side& side) {
    const auto& match = *m_CurrentSkillMatchData;
    side->m_TeamId = teamId;
    if (const auto team = DataManager::Instance()->GetTeamDataByID(teamId, S::TeamIdMode::DefaultMode)) {
        side->m_TeamName = team->ScoreboardName;
        side->m_TeamFullName = team->Name;
        side->m_strDressName = team->AssetExtension;
    }
    const bool isUsers = teamId == S::UserTeamID();
    side->m_TeamData = isUsers ? LoadUserSide(teamId, match.UserBowlerOrder.value_or(0)) : LoadAISide(teamId);
    side->m_bIsBatting = match.IsUserBatting() == isUsers;
    // this team has bowled the overs that the other team has faced
    const auto balls = isUsers ? match.OversFacedByOpponent : match.OversFacedByUser;
    side->m_BallsBowled = static_cast<int16_t>(6 * balls.value_or(0));
    side->m_TotalScore = (isUsers ? match.UserScore : match.OpponentScore).value_or(0);
    side->m_TotalWickets = (isUsers ? match.UserWickets : match.OpponentWickets).value_or(0);
    const auto place = [&](SkillMatchData::Short order) {
        return order.value_or(0) > 0 ? FindByBattingOrder(side->m_TeamData, *order) : nullptr;
    };
    const auto striker = place(isUsers ? match.UserStrikerOrder : match.OpponentStrikerOrder);
    const auto nonStriker = place(isUsers ? match.UserNonStrikerOrder : match.OpponentNonStrikerOrder);
    if (striker) side->m_CurrentStrikerId = striker->m_ModelPlayer->m_iID;
    if (nonStriker) side->m_CurrentNonStrikerId = nonStriker->m_ModelPlayer->m_iID;
    if (isUsers && striker) {
        striker->m_RunsScored = match.UserStrikerCurrentScore.value_or(0);
        InitStrikerCenturyFlags(*striker, *side);
    }
    if (isUsers && nonStriker) {
        nonStriker->m_RunsScored = match.UserNonStrikerCurrentScore.value_or(0);
        InitNonStrikerCenturyFlags(*nonStriker, *side);
    }
    if (side->m_bIsBatting) return;
    if (isUsers) {
        if (const auto bowler = place(match.UserBowlerOrder)) side->m_CurrentBowlerId = bowler->m_ModelPlayer->m_iID;
    } else if (!match.OpponentBowlingOrder.empty()) {
        m_AiBowlingSequence = PlayerIdsAtBattingPositions(side->m_TeamData, match.OpponentBowlingOrder);
        m_LiveOpsChallengeManager->SetSkillMatchAIBowlerSequence(m_AiBowlingSequence);
        side->m_CurrentBowlerId = m_AiBowlingSequence->front();
        side->isNextBowlerSelected = true;
    }
}

void SkillMatchConfig::SetUpBattingScore(const Side& side, const std::string& text) {
    for (const auto& batsman : SkillMatchTexts::Batsmen(text)) {
        const auto player = side->GetPlayerByID(batsman.Id);
        if (!player) continue; // the player has left this team since the match list was written
        player->m_RunsScored = batsman.Runs;
        if (batsman.Id == side->m_CurrentStrikerId) InitStrikerCenturyFlags(*player, *side);
        if (batsman.Id == side->m_CurrentNonStrikerId) InitNonStrikerCenturyFlags(*player, *side);
        player->m_BallsFaced = batsman.Balls;
        PlausibleScorecard::InventBoundaries(*player);
        player->m_WicketType = batsman.Wicket;
        player->m_WicketString =
            batsman.Wicket == Wicket::NOT_OUT ? "not out" : GetWicketInformation(batsman.Wicket, batsman.Bowler, batsman.Fielder);
        player->m_BattingIndex = side->lastBattingIndex++;
        player->m_bStillToBat = false;
    }
}
void SkillMatchConfig::SetUpBowlingScore(const Side& side, const std::string& text) {
    for (const auto& bowler : SkillMatchTexts::Bowlers(text)) {
        const auto player = side->GetPlayerByID(bowler.Id);
        if (!player) continue;
        player->m_RunsGiven = bowler.Runs;
        player->m_BallsBowled = bowler.Balls;
        player->m_WicketsGained = bowler.Wickets;
        player->m_BowlingIndex = side->lastBowlingIndex++;
    }
}
// Marks the two batsmen at the crease as no longer waiting to bat. Without a scorecard, the first players of the batting order
// are marked as out, too.
void SkillMatchConfig::MarkPlayersWhoBatted(CMatchDataVO& side, bool hasScores, int wickets) {
    const auto isIn = [&](const CTeamDataVO& player) {
        const int id = player.m_ModelPlayer->m_iID;
        return id == side.m_CurrentStrikerId || id == side.m_CurrentNonStrikerId;
    };
    auto players = side.m_TeamData;
    std::ranges::stable_sort(players, {}, [](const auto& player) { return player->m_ModelPlayer->PlayerOrder; });
    for (const auto& player : players) {
        const bool isOut = !hasScores && !isIn(*player) && wickets-- > 0;
        if (!isIn(*player) && !isOut) continue;
        player->m_bStillToBat = false;
        if (isOut) player->m_WicketType = Wicket::BOWLED;
        if (player->m_BattingIndex == CTeamDataVO::IndexNotYetAssigned) side.SetBattingIndex(player->m_ModelPlayer->m_iID);
    }
}

std::string SkillMatchConfig::GetWicketInformation(Wicket wicket, int bowlerId, int fielderId) {
    const std::string bowler = SquadPages::NameOf(bowlerId);
    switch (wicket) {
    case Wicket::BOWLED: return "b " + bowler;
    case Wicket::LBW: return "lbw b " + bowler;
    case Wicket::RUNOUT: return "run out (" + SquadPages::NameOf(fielderId) + ")";
    case Wicket::CATCH: {
        if (fielderId == -1 || fielderId == bowlerId) return "c & b " + bowler;
        const std::string fielder = SquadPages::NameOf(fielderId);
        return fielder.empty() ? "" : "c " + fielder + " b " + bowler;
    }
    default: return "";
    }
}

void SkillMatchConfig::InitStrikerCenturyFlags(const CTeamDataVO& player, CMatchDataVO& side) {
    auto& flags = *side.m_Century;
    SetMilestoneFlags(player.m_RunsScored, {{25, &flags.Strikerquatercentury},
                                            {50, &flags.Strikerhalfcentury},
                                            {100, &flags.Strikercentury},
                                            {200, &flags.Strikerdoublecentury}});
}
void SkillMatchConfig::InitNonStrikerCenturyFlags(const CTeamDataVO& player, CMatchDataVO& side) {
    auto& flags = *side.m_Century;
    SetMilestoneFlags(player.m_RunsScored, {{25, &flags.NonStrikerquatercentury},
                                            {50, &flags.NonStrikerhalfcentury},
                                            {100, &flags.NonStrikercentury},
                                            {200, &flags.NonStrikerdoublecentury}});
}
void SkillMatchConfig::CheckForCenturyScoredInSkillMatch(CMatchDataVO& side) {
    auto& flags = *side.m_Century;
    SetMilestoneFlags(side.m_TotalScore, {{50, &flags.teamhalfcentury},
                                          {100, &flags.teamcentury},
                                          {200, &flags.teamdoublecentury},
                                          {300, &flags.teamtripelcentury}});
}

// --- The conditions that decide the match

void SkillMatchConfig::SetCallback(CheckCondition& condition) {
    condition.SetCallbacks(m_CallbackForMatchEnd, m_CallbackForWiningTeamCutscene);
}
void SkillMatchConfig::SetupExtraConditions() {
    using Boundary = CBallDataVO_eBallBoundryType;
    const auto& match = *m_CurrentSkillMatchData;
    const bool bats = m_MatchData->m_UserMatchData->m_bIsBatting;
    m_CheckSkillMatchConditionList.clear();
    const auto add = [this](std::shared_ptr<CheckCondition> condition) {
        SetCallback(*condition);
        m_CheckSkillMatchConditionList.push_back(std::move(condition));
    };
    const auto& now = *m_MatchData;
    if (match.CheckUserPartnership) add(std::make_shared<CheckPartnership>(match, now));
    if (match.CheckStrikerTargetScore) add(std::make_shared<CheckBatsmanTargetScore>(match, now));
    if (match.CheckWicketsFor == eCheckWicketsFor::User && match.NumOfWicketsToCheck)
        add(std::make_shared<CheckUserBattingWickets>(match, now));
    if (match.NumOfFourToCheck && bats)
        add(std::make_shared<CheckUserBoundry>(Boundary::four, *match.NumOfFourToCheck, match.BallsLimitToCheckFours.value(),
                                               now));
    if (match.NumOfSixToCheck && bats)
        add(std::make_shared<CheckUserBoundry>(Boundary::six, *match.NumOfSixToCheck, match.BallsLimitToCheckSix.value(), now));
    if (match.NumOfWideBallsToCheck && !bats) add(std::make_shared<CheckWideBallDelivery>(match, now));
    if (match.UserBattingRunsToScore && bats) add(std::make_shared<CheckUserBattingRunsToScore>(match, now));
    if (match.OpponentPlayerIDToCheckWicket && !bats) add(std::make_shared<CheckOpponentPredifendBatsmanWicket>(match, now));
    if (match.CheckWicketsFor == eCheckWicketsFor::Opponent && !bats)
        add(std::make_shared<CheckOpponentBattingWickets>(match, now));
    if (match.UserTargetRunRate.value_or(0) > 0) add(std::make_shared<CheckRunRate>(match, now));
    if (m_CheckSkillMatchConditionList.empty()) return;
    auto& balls = CGameModuleHandler::Instance()->OnBeforeBallResetDone;
    balls.Remove(BallResetSubscription); // this object may still be subscribed from an earlier try
    BallResetSubscription = balls.Add(m_LiveOpsChallengeManager, [this] { OnBallResetDone(); });
    m_LiveOpsChallengeManager->m_HasCustomGoal = true;
}
void SkillMatchConfig::OnBallResetDone() {
    if (S::IsLastBallStateDeadBall) return; // a dead ball is bowled again, and the ball before it has already been checked
    const auto conditions = m_CheckSkillMatchConditionList;
    for (const auto& condition : conditions) {
        if (m_LiveOpsChallengeManager->m_WinningTeamForCutscene != CutSceneState::None) return;
        condition->OnBallResetDone();
    }
}
void SkillMatchConfig::Clear() {
    if (const auto hub = CGameModuleHandler::Instance()) hub->OnBeforeBallResetDone.Remove(BallResetSubscription);
    BallResetSubscription = 0;
    m_CheckSkillMatchConditionList.clear();
    m_MatchData = nullptr;
    if (m_AiBowlingSequence) m_AiBowlingSequence->clear();
}

// --- Information about the matches of the list

namespace {
int AmountOf(const SkillMatchList& matches, std::string_view matchId, SkillMatchData::Number SkillMatchData::* amount) {
    const auto found = std::ranges::find(matches, matchId, [](const auto& match) { return match->MatchId; });
    return found == matches.end() ? 0 : ((**found).*amount).value_or(0);
}
} // namespace
int SkillMatchConfig::GetSoftCurrencyBet(std::string_view matchId) const {
    return AmountOf(m_SkillMatchData, matchId, &SkillMatchData::SoftCurrencyBet);
}
int SkillMatchConfig::GetSoftCurrencyReward(std::string_view matchId) const {
    return AmountOf(m_SkillMatchData, matchId, &SkillMatchData::SoftCurrencyReward);
}
int SkillMatchConfig::GetCashCurrencyBet(std::string_view matchId) const {
    return AmountOf(m_SkillMatchData, matchId, &SkillMatchData::CashCurrencyBet);
}
int SkillMatchConfig::GetCashCurrencyReward(std::string_view matchId) const {
    return AmountOf(m_SkillMatchData, matchId, &SkillMatchData::CashCurrencyReward);
}
std::vector<std::string> SkillMatchConfig::GetPlayerNames(const SkillMatchData& match) {
    std::vector<std::string> names;
    for (const int id : SkillMatchTexts::Numbers(match.PlayerNameIds)) names.push_back(SquadPages::NameOf(id));
    return names;
}
bool SkillMatchConfig::HasScoreChangedSinceStart(const CMatchScoreManager& score) const {
    const auto at = [](const CMatchDataVO& side) {
        return std::tuple(side.m_TotalScore, side.m_TotalWickets, side.m_BallsBowled);
    };
    return m_MatchData && (at(*m_MatchData->m_UserMatchData) != at(*score.m_UserMatchData) ||
                           at(*m_MatchData->m_OpponentMatchData) != at(*score.m_OpponentMatchData));
}
std::shared_ptr<CCareerModeMatchObjective> SkillMatchConfig::GetObjective() const {
    if (!m_CurrentSkillMatchData) return nullptr;
    const auto& match = *m_CurrentSkillMatchData;
    const auto objective = std::make_shared<CCareerModeMatchObjective>(
        match.MatchTitle, match.MatchDescription, match.MatchObjective, match.UserTeamId, match.OpponentTeamId);
    if (!match.Inning || !m_MatchData) return objective;
    const auto &user = m_MatchData->m_UserMatchData, &opponent = m_MatchData->m_OpponentMatchData;
    if (match.IsUserBatting())
        objective->m_LiveOpsBattingObjective = std::make_shared<CLiveOpsBattingObjective>(
            user, opponent, match.OversFacedByUser, match.UserScore, match.UserWickets, match.UserBattingScore);
    else
        objective->m_LiveOpsBowlingObjective = std::make_shared<CLiveOpsBowlingObjective>(
            user, opponent, match.OversFacedByOpponent, match.OpponentScore, match.OpponentWickets);
    return objective;
}
