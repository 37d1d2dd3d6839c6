// Tests how the teams and players of each mode are loaded, and how elevens are chosen from them.
#include "SignedInTest.h"
#include "data/CCareerModeMatchDataVO.h"
#include "data/CGameSettings_Players.h"
#include "data/CPlayerModel.h"
#include "data/CQBModelPlayer.h"
#include "data/CQBModelPlayerEnums.h"
#include "data/CQBPlayerManagement.h"
#include "data/DataManager.h"
#include "data/ExtensionMethods_Players.h"
#include "data/GameModeAssetName.h"
#include "data/PlayerAttributeDifficultyConfig.h"
#include "data/PlayerProgress.h"
#include "data/TeamBasedColorCodeData.h"
#include "data/Upgrade.h"
#include "devtools/tools/SaveConverters.h"
#include "economy/PlayerCard.h"
#include "flow/CLoadingBarPage.h"
#include "foundation/CGameManager.h"
#include "foundation/CUtilities_Text.h"
#include "foundation/EUIPageId.h"
#include "foundation/GameModes.h"
#include "foundation/ModeEnums.h"
#include "foundation/VQ_UIManager.h"
#include "platform/assets/Assets.h"
#include "platform/core/Describe.h"

namespace S = CGameSettings;
using Mode = CGameFSM::EGameMode;
using Role = CQBModelPlayer_EPlayerType;

namespace {
// A loading page that notes how a load ended: "complete" after success, otherwise the alert text
// it was given.
class Bar : public CLoadingBarPage {
public:
    std::string Message;
    void SetupAfterLoadingComplete() override { Message = "complete"; }
    void SetAlertTextIfLoadingFails(std::string_view text) override { Message = text; }
};
} // namespace
DESCRIBE(Bar)

class Modes : public SignedInTest {
protected:
    Ref<DataManager> Data;
    // Signs in before it fetches the manager and then gives it the catalogue text that names the
    // team and player lists of each mode. Tests replace that text to point a mode at other lists.
    void SetUp() override {
        SignedInTest::SetUp();
        SignIn();
        Data = DataManager::Instance();
        Data->playerAndTeamDataInfo = *Load<std::string>("catalogue/CQW_PlayerAndTeamDataInfo");
        GameModeAssetName::Instance()->m_SeasonBasedGameModeKeyList = {{Mode::ZRTAcademy, "ZRTAcademySeasonData"},
                                                                       {Mode::ZRTVault, "ZRTVaultSeasonData"}};
    }
    // Replaces all lists with one team of `size` players. Their ids and batting orders count from 1.
    void ReplaceDataWithOneTeam(int size) {
        auto team = std::make_shared<QWTeamData>();
        team->ID = 1;
        Data->playersData.clear();
        for (int id = 1; id <= size; ++id) {
            auto player = std::make_shared<QWPlayerData>();
            player->ID = player->PlayerOrder = id;
            player->TeamID = 1;
            // Inserting at the front leaves the team's ids in descending order, 14 down to 1 for a
            // size of 14. An eleven in ascending order therefore cannot come from this list as it
            // stands; it has to follow PlayerOrder.
            team->Players.insert(team->Players.begin(), id);
            Data->playersData.push_back(std::move(player));
        }
        Data->teamsData = {std::move(team)};
    }
};

TEST_F(Modes, AllTeamsAndPlayersComeWithTheirFlags) {
    ASSERT_TRUE(Data->LoadTeamDataAndPlayerDataForGameModeService(Mode::QuickMatch));
    // Loading fills only the manager's lists. This call passes them on to the state machine's
    // PlayerData, which must then hold the same number of players.
    CGameFSM::S_FSM->SetAllPlayerAndTeamData();
    EXPECT_EQ(Data->teamsData.size(), 12u);
    EXPECT_EQ(Data->playersData.size(), 180u);
    EXPECT_EQ(CGameFSM::S_FSM->PlayerData->m_lstOfPlayers.size(), 180u);
    for (const auto& team : Data->teamsData) EXPECT_TRUE(Data->GetTeamIconByID(team->ID)) << team->Name;
}

// Raises the three upgrade steps together from 0 to 4 and compares each player's skills with those
// of the step before. Equal values are allowed, lower ones are not.
TEST_F(Modes, NoUpgradeMakesAnybodyWorse) {
    ASSERT_TRUE(Data->LoadTeamDataAndPlayerDataForGameModeService(Mode::QuickMatch));
    CGameFSM::S_FSM->SetAllPlayerAndTeamData();
    // Puts the ten skills in one array, so that a single loop can compare them and the index in a
    // failure message tells which one fell.
    const auto values = [](const CPlayerAttributes& skills) {
        const auto& [batting, bowling, fielding] = std::tie(skills.m_Batting, skills.m_Bowling, skills.m_Fielding);
        return std::array<int, 10>{batting.Power, batting.Range,     batting.Elevation, batting.Timing,   bowling.Speed,
                                   bowling.Swing, bowling.Precision, bowling.Accuracy,  fielding.Agility, fielding.Endurance};
    };
    for (const auto& player : CGameFSM::S_FSM->PlayerData->m_lstOfPlayers)
        for (int step = 1; step < 5; ++step) {
            const auto before = values(PlayerProgress::Attributes(*player, {step - 1, step - 1, step - 1})),
                       after = values(PlayerProgress::Attributes(*player, {step, step, step}));
            for (size_t i = 0; i < before.size(); ++i)
                EXPECT_GE(after[i], before[i]) << player->m_strPlayerName << ", step " << step << ", value " << i;
        }
}

TEST_F(Modes, AModeWithoutListsKeepsTheOldOnes) {
    EXPECT_TRUE(Data->LoadTeamDataAndPlayerDataForGameModeService(Mode::QPLTournament, "wc_2023"));
    // A copy of the list of pointers. Comparing it later also notices a reload that produced equal
    // teams as new objects.
    const auto teams = Data->teamsData;
    // Covers an unknown match key of a known mode as well as modes for which no lists can be
    // loaded with an empty key.
    for (const auto& [mode, match] :
         {std::pair{Mode::QPLTournament, "nothing"}, {Mode::Nets, ""}, {Mode::ZRTVault, ""}, {Mode::ZRTAcademy, ""}}) {
        EXPECT_FALSE(Data->LoadTeamDataAndPlayerDataForGameModeService(mode, match));
        EXPECT_EQ(Data->teamsData, teams);
    }
    // The team entry names something that is not a list of teams. That fails the whole load, and
    // the log gives the key.
    Data->playerAndTeamDataInfo = R"({"QuickMatch": {"TeamData": "app_min_version_gp", "PlayerData": "QuickMatchPlayerData"}})";
    EXPECT_FALSE(Data->LoadTeamDataAndPlayerDataForGameModeService(Mode::QuickMatch));
    EXPECT_TRUE(HasLogged("\"app_min_version_gp\" cannot be read"));
    // The catalogue text itself may be unreadable, which must also end in false and leave the
    // lists alone.
    Data->playerAndTeamDataInfo = "rubbish";
    EXPECT_FALSE(Data->LoadTeamDataAndPlayerDataForGameModeService(Mode::QuickMatch));
    EXPECT_EQ(Data->teamsData, teams);
    EXPECT_EQ(Data->playersData.size(), 180u);
}

TEST_F(Modes, EverybodyIsFoundOrMissedWithoutHarm) {
    ASSERT_TRUE(Data->LoadTeamDataAndPlayerDataForGameModeService(Mode::QuickMatch));
    const auto& team = *Data->GetTeamDataByID(40009, S::TeamIdMode::DefaultMode);
    const int captain = *Data->GetCaptainId(40009);
    EXPECT_EQ(Data->GetPlayersOfTeam(40009), team.Players);
    EXPECT_EQ(Data->GetPlayerDataById(captain)->TeamID, 40009);
    EXPECT_EQ(Get(Data->GetCaptainIdFromPlayerCards(40009)), captain);
    // Each pick may also return an all-rounder, so the role is checked against a set of two. The
    // member pointers let one loop test the three methods in the same way.
    for (const auto& [pick, roles] : {std::pair{&DataManager::GetBatsManFromTeam, std::set{Role::Batsman, Role::AllRounder}},
                                      {&DataManager::GetBowlerFromTeam, std::set{Role::Bowler, Role::AllRounder}},
                                      {&DataManager::GetWicketKeeperFromTeam, std::set{Role::WicketKeeper, Role::AllRounder}}}) {
        const auto player = Get(((*Data).*pick)(40009));
        ASSERT_TRUE(player);
        EXPECT_TRUE(roles.contains(player->PlayerType) && player->TeamID == 40009) << player->Name;
        // There is no team 1, so the pick comes back empty instead of failing.
        EXPECT_FALSE(Get(((*Data).*pick)(1)));
    }

    // Unknown ids give null or empty results here, while the lookup of a captain through the
    // player cards answers -1.
    EXPECT_FALSE(Data->GetTeamDataByID(1, S::TeamIdMode::DefaultMode) || Data->GetPlayerDataById(1) || Data->GetCaptainId(1));
    EXPECT_TRUE(Data->GetPlayersOfTeam(1).empty() && Data->GetPlayerBioDetailsByID(1).empty());
    EXPECT_EQ(Get(Data->GetCaptainIdFromPlayerCards(1)), -1);

    EXPECT_FALSE(Data->GetTeamDataByID(40009, S::TeamIdMode::MatchOfTheDay)) << "not kept yet";
    // Keeps the loaded teams under the match of the day's own key, apart from `teamsData`.
    Data->SetTeamDataInDictionary(Mode::MatchOfTheDay, S::TeamIdMode::MatchOfTheDay);
    // With the current list empty, the next lookup can succeed only from the teams kept above.
    Data->teamsData.clear();
    EXPECT_TRUE(Data->GetTeamDataByID(40009, S::TeamIdMode::MatchOfTheDay));
    Data->ReSetTeamDataInDictionary(S::TeamIdMode::MatchOfTheDay);
    EXPECT_FALSE(Data->GetTeamDataByID(40009, S::TeamIdMode::MatchOfTheDay));

    // One channel at 1 is taken as the sign of white, both here and for an unknown team below.
    EXPECT_EQ(Data->GetTeamColorCodeByTeamName("india").G, 1) << "white before the colours are there";
    const auto colours = Load<TeamBasedColorCodeData>("catalogue/TeamBasedColorCodeData");
    Data->_teamBasedColorCodeData = colours;
    const TeamColorCode& row = colours->teamsColorCode.front();
    // The table's name is put in lower case first, to show that the lookup ignores case.
    EXPECT_EQ(Data->GetTeamColorCodeByTeamName(CUtilities::ToLower(row.teamName)).B, row.color.B);
    EXPECT_EQ(Data->GetTeamColorCodeByTeamName("nobody").B, 1);
}

TEST_F(Modes, SidesPlayWithElevenWhereTheyHaveThem) {
    // One size above eleven, one exactly eleven and one below. A squad of nine gives a side of
    // nine, without gaps or repeats.
    for (const int size : {14, 11, 9}) {
        SCOPED_TRACE(size);
        ReplaceDataWithOneTeam(size);
        // The user's and the computer's side must come out alike, in batting order, although the
        // team lists its ids backwards.
        for (const auto& eleven :
             {ExtensionMethods::GetUsersInitialPlaying11(*Data->teamsData[0]), ExtensionMethods::GetAIPlaying11(1, {1, 2, 3})}) {
            std::vector<int> inOrder;
            for (int id = 1; id <= std::min(size, 11); ++id) inOrder.push_back(id);
            EXPECT_EQ(eleven, inOrder);
        }
    }
    ReplaceDataWithOneTeam(14);
    // 0: no place in the batting order, so that only nine players have one
    for (int id = 10; id <= 14; ++id) Data->GetPlayerDataById(id)->PlayerOrder = 0;
    const auto eleven = ExtensionMethods::GetUsersInitialPlaying11(*Data->teamsData[0]);
    // A set drops repeats, so a size of 11 proves that nobody was picked twice.
    EXPECT_EQ(std::set(eleven.begin(), eleven.end()).size(), 11u);
    // Those with a place come first and in order, which puts player 9 at index 8. Who follows is
    // left open.
    EXPECT_EQ(eleven[8], 9);
}

TEST_F(Modes, RandomSidesKeepToRolesAndOverseasPlayers) {
    ReplaceDataWithOneTeam(20); // one wicketkeeper, two all-rounders, ten batsmen, seven bowlers
    for (const auto& player : Data->playersData) {
        const int id = player->ID;
        // Ids 1, 2 to 3, 4 to 13 and 14 to 20 are the keeper, the all-rounders, the batsmen and
        // the bowlers.
        player->PlayerType = id == 1 ? Role::WicketKeeper : id <= 3 ? Role::AllRounder : id <= 13 ? Role::Batsman : Role::Bowler;
        // Makes the keeper, both all-rounders and six of the ten batsmen overseas players, so that
        // the limit of four really restricts the choice.
        player->IsOverseas = id <= 9;
    }
    const auto count = [&](const std::vector<int>& ids, Role role) {
        return std::ranges::count_if(ids, [&](int id) { return Data->GetPlayerDataById(id)->PlayerType == role; });
    };
    // The numbers ask for one keeper, two all-rounders, five batsmen and three bowlers. The first
    // three are all from overseas, which leaves room for one more: the four home batsmen and one
    // overseas batsman just make five.
    const auto chosen = ExtensionMethods::FilterPlayers(Data->playersData, 1, 2, 5, 3, true);
    EXPECT_EQ(chosen.size(), 11u);
    EXPECT_EQ(count(chosen, Role::Bowler), 3);
    EXPECT_LE(std::ranges::count_if(chosen, [&](int id) { return Data->GetPlayerDataById(id)->IsOverseas; }), 4);
    // Without overseas players the limit cannot affect the next choice, which is about a missing
    // role only.
    for (const auto& player : Data->playersData) player->IsOverseas = false;
    // Three all-rounders are asked for but only two exist, so the three bowlers become four.
    EXPECT_EQ(count(ExtensionMethods::FilterPlayers(Data->playersData, 1, 3, 4, 3, true), Role::Bowler), 4)
        << "a bowler stands in for the all-rounder who is missing";
}

TEST_F(Modes, ListsAndObjectsAlsoComeFromTheCatalogue) {
    // Answers requests for texts whose key begins with "Own". The last branch serves "OwnPlayers",
    // whose one player belongs to the one team of "OwnTeams".
    Assets::AddGenerator(typeid(std::string), "Own", [](const std::string& key) {
        return std::make_shared<std::string>(key == "OwnExtra"   ? "more"
                                             : key == "OwnTeams" ? R"([{"ID":1,"Players":[5]}])"
                                                                 : R"([{"ID":5,"TeamID":1}])");
    });
    Assets::AddGenerator(typeid(SceneObject), "Sign", [](const std::string& key) { return MakeTemplate(key); });
    // The page has to exist, with its id set, before the managers start, because that is when it
    // is registered. It starts inactive so that the load can be seen to open it.
    const auto page = SceneObject::Create("page")->Add<Bar>();
    page->m_PageId = VQ_UIPage_EUIPageId::GAME_ENTRY_LOADING_PAGE;
    page->Object().SetActive(false);
    const auto managers = SceneObject::Create("managers");
    managers->Add<VQ_UIManager>();
    managers->Add<CGameManager>()->DoStart(); // starting the managers registers `page`, too

    // Nothing provides "Nowhere", so the second mode has an entry in the catalogue but its load
    // must fail.
    Data->playerAndTeamDataInfo = R"({"QuickMatch": {"TeamData": "OwnTeams", "PlayerData": "OwnPlayers"},
                                      "TestMatch": {"TeamData": "Nowhere", "PlayerData": "Nowhere"}})";
    std::string extra;
    Data->LoadGameModeSpecificPlayerAndTeamData(Mode::QuickMatch, "", "OwnExtra", [&](const std::string& text) { extra = text; });
    // The page opens within the call itself, whereas the lists and the extra text arrive later and
    // have to be waited for.
    EXPECT_TRUE(page->Object().IsActive());
    EXPECT_TRUE(WaitUntil([&] { return page->Message == "complete"; }, 5));
    EXPECT_EQ(extra, "more");
    EXPECT_EQ(Data->GetPlayersOfTeam(1), std::vector{5});
    EXPECT_TRUE(Data->GetPlayerDataById(5));
    // A failed load shows its message and then closes the page. The lists of the earlier load stay
    // in use.
    Data->LoadGameModeSpecificPlayerAndTeamData(Mode::TestMatch);
    EXPECT_TRUE(WaitUntil([&] { return !page->Object().IsActive(); }, 5)) << "nobody leaves a page whose load has failed";
    EXPECT_EQ(page->Message, "Resources failed to download");
    EXPECT_EQ(Data->GetPlayersOfTeam(1), std::vector{5});

    const auto signs = Get(DataManager::CreateAssetsAddToList({"Sign1", "Nothing", "Sign2"}));
    ASSERT_EQ(signs.size(), 3u);
    // A key that cannot be loaded leaves a null in its place, so results still match the keys by
    // position.
    EXPECT_TRUE(signs[0] && !signs[1] && signs[2]);
    std::string failure;
    Ref<SceneObject> made;
    // Failures are reported through this event with the text passed to the call, successes through
    // the callback. One key of each kind is loaded below, and the wait ends when both have
    // answered.
    Data->OnAddressableLoadedFail.Add([&](const std::string& text) { failure = text; });
    for (const char* key : {"Nothing", "Sign3"})
        Data->LoadSelectedAddressableGameObject(key, page->m_PageId, "no sign", [&](Ref<SceneObject> sign) { made = sign; });
    EXPECT_TRUE(WaitUntil([&] { return made && failure == "no sign"; }, 5));
}

TEST_F(Modes, BoughtStepsMakeAPlayersSkills) {
    // `mine` supplies the id under which bought steps are stored, `theirs` the table of values
    // that those steps select from.
    CQBModelPlayer mine, theirs;
    mine.m_iID = 1203;
    for (const int16_t skill : {40, 50, 60}) {
        BattingUpgrade batting;
        batting.m_BattingPower = batting.m_BattingElevation = skill;
        // The offsets of 1 and 2 show which upgrade value feeds which skill: ability ends up as
        // Range and accuracy as Timing.
        batting.m_BattingAbility = skill + 1;
        batting.m_BattingAccuracy = skill + 2;
        BowlingUpgrade bowling;
        bowling.m_BowlingPower = bowling.m_BowlingAbility = bowling.m_BowlingAccuracy = bowling.m_BowlingPrecision = skill;
        theirs.ListOfBattingUpgrade.push_back(batting);
        theirs.ListOfBowlingUpgrade.push_back(bowling);
        theirs.ListOfFieldingUpgrade.emplace_back();
    }
    // A function rather than a value, because the skills must be worked out again after each
    // change of the stored steps.
    const auto skills = [&] { return ExtensionMethods::RetrieveAIPlayerAttributeBasedOnUserUpgradeValues(theirs, mine); };
    // Before this test stores any steps, batting takes the first row, 40, but bowling takes the
    // second, 50.
    EXPECT_EQ(skills().m_Batting.Power, 40);
    EXPECT_EQ(skills().m_Bowling.Precision, 50);
    S::SetPlayerID_Prefs(1203);
    S::SetPlayerBT(1203, 7); // higher than the last upgrade step
    S::SetPlayerBO(1203, 0);
    // Step 7 is beyond the three rows, so the last one is used. Bowling at step 0 takes the first,
    // 40.
    EXPECT_EQ(skills().m_Batting.Power, 60);
    EXPECT_EQ(skills().m_Batting.Range, 61);
    EXPECT_EQ(skills().m_Batting.Timing, 62);
    EXPECT_EQ(skills().m_Bowling.Precision, 40);
    EXPECT_EQ(ExtensionMethods::RetrievePlayerAttributeBasedOnUpgradeValues(theirs).m_Batting.Power, 40) << "he bought none";

    using Kind = CQBModelPlayer_EBowlerType;
    // LegSpin names no hand and reads as right arm, and a player without a bowling type gets an
    // empty text.
    for (const auto& [kind, text] : {std::pair{Kind::LegSpin, "RIGHT ARM LEG SPIN"},
                                     {Kind::OffSpin_RH, "RIGHT ARM OFF SPIN"},
                                     {Kind::Fast_LH, "LEFT ARM FAST"},
                                     {Kind::Medium_LH, "LEFT ARM MEDIUM FAST"},
                                     {Kind::None, ""}}) {
        mine.m_PlayerBowlerType = kind;
        EXPECT_EQ(ExtensionMethods::GetBowlerTypeString(mine), text);
    }

    CCareerModeMatchDataVO side;
    for (const auto& [role, skill] :
         {std::pair{Role::Bowler, 90}, {Role::Batsman, 40}, {Role::WicketKeeper, 50}, {Role::Batsman, 60}}) {
        CCareerModeTeamDataVO& line = side.m_TeamData.emplace_back();
        // The skill doubles as the id, so the sorted ids can be read as batting strengths.
        line.m_Id = skill;
        line.m_ModelPlayer = std::make_shared<CQBModelPlayer>();
        line.m_ModelPlayer->PlayerType = role;
        line.m_ModelPlayer->m_PlayerAttributes.m_Batting.Power = static_cast<int16_t>(skill);
    }
    ExtensionMethods::SortPlaying11(side);
    std::vector<int> order;
    for (const auto& line : side.m_TeamData) order.push_back(line.m_Id);
    // Role comes before strength: batsmen first, the stronger one ahead, then the keeper with 50
    // although a batsman has 40. The bowler goes last in spite of his 90.
    EXPECT_EQ(order, (std::vector{60, 40, 50, 90}));
}
