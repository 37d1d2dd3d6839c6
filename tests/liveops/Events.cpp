// Timed events: reading their document, playing one to its reward, and the manager's results without any event.
#include "GameTest.h"
#include "liveops/CCoachBuff.h"
#include "liveops/CEventBase.h"
#include "liveops/CEventUserData.h"
#include "liveops/CEventsManager.h"
#include "liveops/CLeaderBoardInfo.h"
#include "liveops/EventConstants.h"
#include "loading/EventsData.h"
#include "platform/storage/Storage.h"
#include "services/NetworkManager.h"
#include "tournaments/CWorldTour.h"

namespace {
const std::string SummerEventJson =
    R"({"eid": "12", "startDt": "01-06-2020", "startTime": "08:00:00", "endDt": "30-06-2090", "endTime": "20:00:00",
  "currType": "SILVER", "cost": "150", "lboardname": "Summer", "lboardtyp": "Cumulative",
  "eventEntryCriteria": [{"criteriaType": "TeamTier", "critArg1": "3", "critArg2": "", "critArg3": "7"}],
  "rewards": [
    {"rewDistType": "Absolute", "rewFrom": "1", "rewTo": "2", "rewType": "Currency", "rewArg1": "GOLD", "rewArg2": "700"},
    {"rewDistType": "Percentile", "rewFrom": "1", "rewTo": "2", "rewType": "Cards", "rewArg1": "SpecificCard", "rewArg2": "1004"},
    {"rewDistType": "Absolute", "rewFrom": "2", "rewTo": "10", "rewType": "Cards", "rewArg1": "CARD_TYPE_GOLD", "rewArg2": "3"},
    {"rewDistType": "Percentile", "rewFrom": "10", "rewTo": "50", "rewType": "Inventory", "rewArg1": "", "rewArg2": "1"}]})";
const std::string WinterEventJson =
    R"({"eid": "13", "startDt": "01-12-2089", "startTime": "00:00:00", "endDt": "31-12-2089", "endTime": "00:00:00",
  "currType": "2", "cost": "0", "lboardtyp": "Default", "eventEntryCriteria": [], "rewards": []})";
std::string Document(const std::string& events) { return "{\"events\": [" + events + "]}"; }
std::string WithReplacement(std::string text, const std::string& part, const std::string& by) {
    const size_t at = text.find(part);
    EXPECT_NE(at, std::string::npos) << part;
    return text.replace(at, part.size(), by);
}

// An example of a kind of event that could be added to the game. It has three matches, and winning all of them brings the first
// rank.
class TestCupSave : public CEventSaveBase {
public:
    int Team = -1, Won = 0, Wickets = 0;
    std::vector<int> Match;
    std::shared_ptr<CWorldTourData> Tour;
    void SetCurrentMatchInfo(int stage, int match, bool) override { Match = {stage, match}; }
    std::vector<int> GetCurrentMatchInfo() const override { return Match; }
    int GetPlayingCountryId() const override { return Team; }
    void SetSelectedTeam(int team) override { Team = team; }
    int GetSelectedTeam() const override { return Team; }
    int getXP(int) const override { return 10 * Wickets; }
    void InitUserSaveWithTourInfo(const std::shared_ptr<CWorldTourData>& tour) override { Tour = tour; }
    void ResetTournament(bool) override { Won = 0; }
    void MatchStarted(bool isReplay, int stage, int match) override { SetCurrentMatchInfo(stage, match, isReplay); }
    void WicketTaken(const std::vector<std::string>&) override { ++Wickets; }
    void MatchFinished(bool isWon) override {
        CEventSaveBase::MatchFinished(isWon);
        Won += isWon;
    }
    bool CheckMatchAlreadyWon() const override { return false; }
    bool IsEventWon() const override { return Won == 3; }
    std::optional<CEventRewards> GetAchievableRewards(int event) const override {
        const auto* board = CEventsManager::Instance()->GetLeaderboardData(event);
        const auto* tier = board->GetRewards(board->GetRewardTier(IsEventWon() ? 1 : 2));
        return tier ? std::optional(tier->m_Reward) : std::nullopt;
    }
};
class TestCupUserData : public CEventUserData {
public:
    std::string ToString() const override { return std::to_string(GetMatchesPlayed(12)) + " played"; }
    std::shared_ptr<CEventSaveBase> EventSelected(int event, int type) override {
        const auto save = std::make_shared<TestCupSave>();
        save->EventSelected(event, type);
        AddSave(save);
        m_CurrentPlayedEventIds.push_back(event);
        return save;
    }
};
} // namespace

class TimedEvents : public GameTest {
protected:
    Ref<CEventsManager> Manager;
    void SetUp() override {
        GameTest::SetUp();
        Manager = CEventsManager::Instance();
    }
    int64_t CountLogLinesWith(const std::string& text) {
        return std::ranges::count_if(LogLines, [&](const std::string& line) { return line.find(text) != std::string::npos; });
    }
};

TEST_F(TimedEvents, IsPlayedThroughItsMatchesToItsReward) {
    EventsData::Instance().LoadDataCallBack(Document(SummerEventJson + ", 7, " + WinterEventJson));
    ASSERT_EQ(Manager->m_lstEvents.size(), 2u);
    EXPECT_TRUE(Manager->IsEventStarted());
    EXPECT_FALSE(Manager->IsEventFinished());

    Manager->m_UserSaveData.push_back(std::make_shared<TestCupUserData>());
    Manager->_tourdata = std::make_shared<CWorldTourData>();
    Manager->EventSelected(Manager->GetFirstEventID(), Manager->GetType(12));
    EXPECT_EQ(Manager->GetCost(GameCurrency::SILVER), 150);
    EXPECT_EQ(Manager->GetCost(GameCurrency::GOLD), 0);
    const auto save = std::dynamic_pointer_cast<TestCupSave>(Manager->GetSaveDataFromID(12));
    ASSERT_TRUE(save);
    EXPECT_EQ(save->Tour, Manager->_tourdata);
    EXPECT_EQ(Manager->GetPlayingCountryId(), -1);
    Manager->SetSelectedTeam(7);

    EXPECT_EQ(Manager->GetUniqueMatchId(), "") << "no match has begun";
    for (const int match : {901, 200, 300}) {
        Manager->MatchStarted(false, match / 100, match);
        Manager->StartedHumanInnings(0, true);
        Manager->WicketTaken({"bowled"});
        Manager->EndHumanInnings(0, true);
        EXPECT_EQ(Manager->GetUniqueMatchId(),
                  "1207" + std::to_string(match) + "_12_" + std::to_string(Manager->GetMatchesPlayed() + 1));
        EXPECT_EQ(Manager->GetAchievableRewards()->GetCurrency(GameCurrency::GOLD), 0);
        Manager->MatchFinished(true);
        CEventsManager::SaveProfile();
        EXPECT_EQ(Manager->ObjectToJsonUserProfile(), "[\"" + std::to_string(Manager->GetMatchesPlayed()) + " played\"]");
        // The game is closed between two matches: the events and the numbers of the matches are loaded again.
        EventsData::SetInstance(nullptr);
        EventsData::Instance().LoadData();
        Manager->m_EventPlvUnq = {};
        Manager->m_EventPlvUnq.Init();
        ASSERT_EQ(Manager->GetLeaderBoardName(), "Summer");
    }
    Manager->TournamentFinished(true);
    EXPECT_TRUE(Manager->IsEventWon());
    EXPECT_EQ(Manager->GetXP(), 30);
    const auto reward = Manager->GetAchievableRewards();
    ASSERT_TRUE(reward);
    EXPECT_EQ(reward->GetCurrency(GameCurrency::GOLD), 700);
    ASSERT_EQ(reward->GetMiscItemCount(), 1) << "both rows are for the same rank";
    EXPECT_EQ(reward->m_MiscItems[0].m_CardID, 1004);
    EXPECT_EQ(CountLogLinesWith("GetLeaderboardRankingsForEvent Summer"), 5);

    Manager->EventFinished();
    EXPECT_EQ(Manager->m_EventPlvUnq.GetId(5), 1) << "the numbers begin anew";
    EventsData::Instance().LoadDataCallBack(Document(WinterEventJson));
    Manager->FlushUserEventData();
    EXPECT_FALSE(Manager->IsUserEventDataPresent(12));
}

TEST_F(TimedEvents, RewardTheRanksOfTheirLeaderboard) {
    EventsData::Instance().LoadDataCallBack(Document(SummerEventJson));
    const auto& board = Manager->m_lstEvents.at(0)->GetLeaderboardData();
    EXPECT_EQ(board.GetRewardsCount(), 3);
    for (const auto& [rank, tier] : {std::pair{0, -1}, {1, 0}, {2, 1}, {9, 1}, {10, 2}, {49, 2}, {50, -1}})
        EXPECT_EQ(board.GetRewardTier(rank), tier) << rank;
    EXPECT_EQ(board.GetRewards(0)->m_DistributionType, RewardDistribution::Absolute) << "a further row leaves it";
    const RewardCards& cards = board.GetRewards(1)->GetRewardMiscItems().at(0);
    EXPECT_EQ(std::tuple(cards.m_RewardValue.m_Quantity, cards.m_PlayerTier, cards.m_CardID), std::tuple(3, 2, 0));
    EXPECT_TRUE(board.GetRewards(2)->m_Reward.m_MiscItems.empty());
    EXPECT_FALSE(board.GetRewards(3) || board.GetRewards(-1));
}

TEST_F(TimedEvents, ADocumentWithAMistakeIsLeftOutWithOneLine) {
    EventsData::Instance().LoadDataCallBack(Document(SummerEventJson));
    for (const auto& [part, by] : {std::pair{"\"12\"", "12"},
                                   {"\"12\"", "\"\""},
                                   {"01-06-2020", "06/01/2020"},
                                   {"SILVER", "Silver"},
                                   {"TeamTier", "Tier"},
                                   {"\"7\"", "\"x\""},
                                   {"\"GOLD\"", "\"\""},
                                   {"CARD_TYPE_GOLD", "GOLD"},
                                   {"\"rewards\"", "\"reward\""}}) {
        SCOPED_TRACE(std::string(part) + " -> " + by);
        LogLines.clear();
        EventsData::Instance().LoadDataCallBack(Document(WinterEventJson + "," + WithReplacement(SummerEventJson, part, by)));
        EXPECT_EQ(CountLogLinesWith("error: "), 1);
        ASSERT_EQ(EventsData::Instance().m_lstEvents.size(), 1u);
        EXPECT_EQ(Manager->GetFirstEventID(), 12) << "what was there stays";
    }
    EventsData::Instance().LoadDataCallBack(R"({"other": []})");
    EXPECT_FALSE(Manager->IsEventAvailable());
}

TEST_F(TimedEvents, AnswerWhenThereAreNone) {
    EXPECT_EQ(Manager->GetFirstEventID(), -1);
    EXPECT_FALSE(Manager->IsEventStarted());
    EXPECT_TRUE(Manager->IsEventFinished());
    EXPECT_EQ(Manager->GetLeaderBoardName(), "testLeaderBoard");
    EXPECT_EQ(std::pair(Manager->GetMinTier(), Manager->GetMaxTier()), std::pair(0, 15));
    EXPECT_FALSE(Manager->GetStartTime() || Manager->GetRewards(0) || Manager->GetEventRewards(eEventRewardsTypes::MatchWin, 1));

    // No kind of event saves its data yet, so every selection creates a new record.
    for (int i = 0; i < 2; ++i) Manager->EventSelected(12, 1);
    EXPECT_EQ(CountLogLinesWith("event data not created :1 ID:12"), 2);
    EXPECT_EQ(Manager->ObjectToJsonUserProfile(), R"(["Not Implemented"])");
    EXPECT_EQ(std::pair(Manager->GetMatchesPlayed(), Manager->GetTrophiesWon()), std::pair(-2, 0));
    Manager->MatchFinished(true);
    Manager->m_UserSaveData[0]->m_CurrentPlayedEventIds = {12}; // this record names an event that has no saved data
    EXPECT_EQ(std::pair(Manager->GetMatchesPlayed(), Manager->GetTrophiesWon()), std::pair(-1, -99));
    EXPECT_EQ(Manager->GetPlayingCountryId(), -1);
}

TEST_F(TimedEvents, BeginTheirTourAnew) {
    auto season = std::make_shared<CSeason>();
    for (int i = 0; i < 5; ++i) {
        const auto match = std::make_shared<CWorldTourTeam>();
        match->m_team1ID = match->m_team2ID = match->m_winningTeamID = 3;
        season->m_lstOfFixtures.push_back(std::make_shared<CFixtures>());
        season->m_lstOfFixtures[i]->m_lstOfTeam = {match};
    }
    Manager->ResetWDSTourData(); // there is no tour yet, so this does nothing
    Manager->_tourdata = std::make_shared<CWorldTourData>();
    Manager->_tourdata->Tour = std::make_shared<CWorldTour>();
    Manager->_tourdata->Tour->m_lstOfSeason = {season};
    Manager->ResetWDSTourData();
    std::string left;
    for (const auto& stage : season->m_lstOfFixtures)
        left +=
            std::to_string(stage->m_lstOfTeam[0]->m_team1ID) + "/" + std::to_string(stage->m_lstOfTeam[0]->m_winningTeamID) + " ";
    EXPECT_EQ(left, "3/-1 0/-1 0/-1 0/-1 3/3 ");
}

TEST_F(TimedEvents, LetTheCoachHelpOnceAnInnings) {
    EXPECT_EQ(std::tuple(CCoachBuff::GetGoldCost(0), CCoachBuff::GetGoldCost(2), CCoachBuff::GetGoldCostBalling(0),
                         CCoachBuff::GetGoldCostBalling(2)),
              std::tuple(50, 150, 40, 120));
    CCoachBuff::SetBuffBoughtBatting(false);
    EXPECT_FALSE(CCoachBuff::IsCoachAvailable());
    CCoachBuff::SetBuffBoughtBowling(true);
    CCoachBuff::Reset();
    EXPECT_TRUE(CCoachBuff::IsCoachAvailable());
    EXPECT_FALSE(CCoachBuff::IsBuffBoughtBatting() || CCoachBuff::IsBuffBoughtBowling());
}
