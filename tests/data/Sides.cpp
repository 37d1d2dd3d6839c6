// Checks the lists of teams and players, which are edited by hand, for everything that a match relies on.
#include <filesystem>

#include "GameTest.h"
#include "data/CPlayerModel.h"
#include "data/CPlayerModelEnums.h"
#include "data/CQBModelPlayer.h"
#include "data/CQBModelPlayerEnums.h"
#include "data/CQBPlayerManagement.h"
#include "data/CQBTeam.h"
#include "data/CQBTeamManagement.h"
#include "data/ExtensionMethods_Players.h"
#include "data/PlayerAttributeDifficultyConfig.h"
#include "data/QWPlayerData.h"
#include "data/QWTeamData.h"
#include "data/TeamBasedColorCodeData.h"
#include "data/Upgrade.h"
#include "loading/EconomyValues.h"
#include "platform/assets/Assets.h"
#include "platform/core/Describe.h"
#include "platform/rendering/Rendering.h"

namespace {
using Role = CQBModelPlayer_EPlayerType;

// Reads a JSON file below the asset folder; the path is given without its extension. A missing
// file is recorded as a failure but does not stop the test: the caller gets an empty text to parse
// instead of an empty optional to dereference.
std::string ReadJsonAsset(const std::string& path) {
    const auto text = Assets::ReadFile(Assets::AssetFolder() + "/" + path + ".json");
    EXPECT_TRUE(text) << "there is no " << path;
    return text.value_or("");
}

// Each mode names one file of teams and one of players. The fixture finds those names through
// Modes, reads the lists on demand and keeps them in All, so a test can either look at one mode or
// load everything and then walk over All.
class Sides : public GameTest {
protected:
    struct Lists {
        QWTeamDataList Teams;
        QWPlayerDataList Players;
        // Returns the first team with this id, or null. The check for duplicate ids below depends
        // on this: a second team with the same id gets the pointer of the first one back. The
        // pointer is borrowed from the list and must not outlive it.
        const QWTeamData* Team(int id) const {
            for (const auto& team : Teams)
                if (team->ID == id) return team.get();
            return nullptr;
        }
        const QWPlayerData* Player(int id) const {
            for (const auto& player : Players)
                if (player->ID == id) return player.get();
            return nullptr;
        }
    };
    // A std::map does not move its elements, so the references that LoadLists hands out stay valid
    // while further lists are added.
    std::map<std::string, Lists> All; // the key is the name of the list of teams

    // Reads a pair of files once. Only the name of the team list is the key, so modes that share a
    // team list also share the players that were read with it first. A text that can't be parsed
    // gives an empty list here, without a failure of its own.
    const Lists& LoadLists(const std::string& teams, const std::string& players) {
        if (!All.contains(teams))
            All[teams] = {ReadTeamList(ReadJsonAsset(teams)).value_or(QWTeamDataList()),
                          ReadPlayerList(ReadJsonAsset(players)).value_or(QWPlayerDataList())};
        return All[teams];
    }
    // For each mode, the names of its files with teams and players. A tournament's key is its mode and its id.
    std::map<std::string, QWPlayerAndTeamDataInfo> Modes() {
        // The catalogue is nested text: the value of each mode is itself a JSON document and has
        // to be parsed again.
        std::map<std::string, std::string> document, tournaments;
        EXPECT_TRUE(ReadJson(ReadJsonAsset("catalogue/CQW_PlayerAndTeamDataInfo"), document));
        EXPECT_TRUE(document.contains("ZRTAcademy") && document.contains("ZRTVault"));
        // The tournaments are nested one level deeper, from id to text. They are lifted to the
        // level of the modes, so id 3 would become "QPLTournament 3", and only then can the parent
        // entry be erased.
        EXPECT_TRUE(ReadJson(document["QPLTournament"], tournaments));
        for (const auto& [id, keys] : tournaments) document["QPLTournament " + id] = keys;
        // these modes store the names of their lists elsewhere
        for (const char* other : {"QPLTournament", "ZRTAcademy", "ZRTVault", "LiveChallenge"}) document.erase(other);
        std::map<std::string, QWPlayerAndTeamDataInfo> modes;
        // The entry is created even if its text can't be read, so a bad mode is reported by name
        // and the others are still read.
        for (const auto& [mode, keys] : document) EXPECT_TRUE(ReadJson(keys, modes[mode])) << mode;
        return modes;
    }
    const Lists& LoadModeLists(const QWPlayerAndTeamDataInfo& info) {
        return LoadLists("backend/title/" + info.TeamData, "backend/title/" + info.PlayerData);
    }
    const Lists& Tutorial() {
        return LoadLists("resources/CQWData/CQW_Tutorial_TeamData", "resources/CQWData/CQW_Tutorial_PlayerData");
    }
};

// A wicket keeper never counts as a bowler here, even if his record names a bowling type.
bool CanBowl(const QWPlayerData& player) {
    return player.PlayerType != Role::WicketKeeper && player.BowlerType != CQWBowlerType::None;
}

// The values must rise strictly and end at exactly 100: 0, 50, 100 passes, while 0, 50, 50, 100
// fails. The ASSERT leaves only this function, so callers continue after it and must check for
// failure before they use the steps.
template <class T> void ExpectRisingUpgradeValues(const std::optional<std::vector<T>>& steps, const std::string& whose) {
    ASSERT_TRUE(steps && steps->size() >= 2) << whose;
    for (size_t i = 1; i < steps->size(); ++i) EXPECT_LT((*steps)[i - 1].UpgradeValue, (*steps)[i].UpgradeValue) << whose;
    EXPECT_EQ(steps->back().UpgradeValue, 100) << whose;
}

void ExpectValidPlayer(const QWPlayerData& player) {
    const std::string who = player.Name + " (" + std::to_string(player.ID) + ")";
    // The binding goes by position, so it depends on the order in which the attributes are
    // declared.
    const auto& [batting, bowling, fielding, overall] = player.PlayerAttributes;
    for (const int value : {batting.Power, batting.Range, batting.Elevation, batting.Timing, bowling.Speed, bowling.Swing,
                            bowling.Precision, bowling.Accuracy, fielding.Agility, fielding.Endurance})
        EXPECT_TRUE(value >= 30 && value <= 100) << who << " has a skill of " << value;
    EXPECT_FALSE(player.Name.empty() || player.DisplayName.empty() || player.BioDetails.empty()) << who;
    EXPECT_TRUE(player.PlayerType < Role::Fielder) << who << " has no role in an eleven";
    // A record without the flag counts as playing, so a player with order 12 needs an explicit
    // false, while one with order 11 may leave it out.
    EXPECT_EQ(player.IsPlaying11.value_or(true), player.PlayerOrder <= 11) << who;
    ExpectRisingUpgradeValues(player.ListOfBattingUpgrade, who);
    ExpectRisingUpgradeValues(player.ListOfBowlingUpgrade, who);
    ExpectRisingUpgradeValues(player.ListOfFieldingUpgrade, who);
    // Guards the dereferences below, as a list of steps may be absent or empty. HasFailure looks
    // at the whole test so far, so after a failure anywhere the comparisons below are left out for
    // later players too.
    if (testing::Test::HasFailure()) return;
    const auto& bat = player.ListOfBattingUpgrade->front();
    const auto& ball = player.ListOfBowlingUpgrade->front();
    const auto& field = player.ListOfFieldingUpgrade->front();
    // Matches take the skills from the upgrade steps, so the first step must equal the skills in the player's record.
    EXPECT_EQ((std::array{bat.m_BattingPower, bat.m_BattingAbility, bat.m_BattingElevation, bat.m_BattingAccuracy}),
              (std::array{batting.Power, batting.Range, batting.Elevation, batting.Timing}))
        << who;
    // The two records name the skills differently: power is compared with speed, and ability with
    // swing.
    EXPECT_EQ((std::array{ball.m_BowlingPower, ball.m_BowlingAbility, ball.m_BowlingPrecision, ball.m_BowlingAccuracy}),
              (std::array{bowling.Speed, bowling.Swing, bowling.Precision, bowling.Accuracy}))
        << who;
    // Here running speed is compared with agility, and catching with endurance.
    EXPECT_EQ((std::array{field.m_FieldingRunningSpeed, field.m_FieldingCatching}),
              (std::array{fielding.Agility, fielding.Endurance}))
        << who;
}
} // namespace

TEST_F(Sides, EveryListCanBePlayedWith) {
    Tutorial();
    for (const auto& [mode, info] : Modes()) LoadModeLists(info);
    // The tutorial has a list of its own under another folder, so all the modes together must use
    // exactly two different lists of teams.
    ASSERT_EQ(All.size(), 3u);

    const auto colours = Load<TeamBasedColorCodeData>("catalogue/TeamBasedColorCodeData");
    ASSERT_TRUE(colours);
    std::map<int, std::string> records; // a player who stands in several lists must have the same record in all of them
    for (const auto& [name, lists] : All) {
        SCOPED_TRACE(name);
        std::set<int> ids;
        std::set<std::string> names;
        for (const auto& player : lists.Players) {
            EXPECT_TRUE(ids.insert(player->ID).second) << player->ID << " stands here twice";
            EXPECT_TRUE(names.insert(player->Name).second) << player->Name << " stands here twice";
            EXPECT_TRUE(lists.Team(player->TeamID)) << player->Name << " has no team";
            const std::string text = WriteJson(*player);
            // try_emplace stores the text at the first sight of an id and otherwise leaves the
            // stored one alone. In both cases it returns the stored entry, so every later record
            // is compared with the first.
            EXPECT_EQ(records.try_emplace(player->ID, text).first->second, text);
            ExpectValidPlayer(*player);
        }
        for (const auto& team : lists.Teams) {
            SCOPED_TRACE(team->Name);
            EXPECT_EQ(lists.Team(team->ID), team.get()) << "an id for two teams";
            EXPECT_FALSE(team->ScoreboardName.empty() || team->Flag.empty() || team->AssetExtension.empty());
            EXPECT_EQ(team->AssetExtension.find(' '), std::string::npos) << "a bowler's clothes would not be found";
            EXPECT_TRUE(Load<Sprite>("Country/TeamSelection/" + team->Flag));
            EXPECT_TRUE(
                std::ranges::any_of(colours->teamsColorCode, [&](const auto& row) { return row.teamName == team->Name; }));

            // Orders and shirt numbers must be unique in the whole squad, reserves included.
            // Roles, bowlers and overseas players are counted for the first eleven only.
            std::set<int> orders, shirts;
            std::map<Role, int> roles;
            int bowlers = 0, pace = 0, spin = 0, overseas = 0;
            bool hasMedium = false;
            for (const int id : team->Players) {
                const QWPlayerData* player = lists.Player(id);
                ASSERT_TRUE(player) << id;
                // Membership is stored twice, in the team's list of ids and in the player's
                // TeamID, and both must agree.
                EXPECT_EQ(player->TeamID, team->ID) << player->Name;
                EXPECT_TRUE(orders.insert(player->PlayerOrder).second) << player->Name;
                EXPECT_TRUE(shirts.insert(player->ModelData->JerseyNumber).second) << player->Name;
                // Stands before the jump for reserves, so a medium bowler outside the eleven is
                // enough.
                hasMedium |= player->BowlerType == CQWBowlerType::Medium;
                if (player->PlayerOrder > 11) continue;
                ++roles[player->PlayerType];
                overseas += player->IsOverseas;
                if (!CanBowl(*player)) continue;
                ++bowlers;
                // Whoever gets here has a bowling type, so anything other than fast or medium is
                // counted as spin.
                ++(player->BowlerType == CQWBowlerType::Fast || player->BowlerType == CQWBowlerType::Medium ? pace : spin);
            }
            // The next line steps ten places into the set, which needs at least eleven elements.
            ASSERT_GE(orders.size(), 11u);
            // The set is sorted and has no duplicates, so if the first order is 1 and the eleventh
            // is 11, every number between them is present.
            EXPECT_TRUE(*orders.begin() == 1 && *std::next(orders.begin(), 10) == 11) << "eleven orders from 1";
            const auto isBetween = [&](Role role, int least, int most) { return roles[role] >= least && roles[role] <= most; };
            EXPECT_TRUE(isBetween(Role::Batsman, 4, 6) && isBetween(Role::WicketKeeper, 1, 2) && isBetween(Role::Bowler, 3, 5));
            // An all-rounder counts for both sums. Four batsmen, two all-rounders, four bowlers
            // and a keeper make eleven and give 6 in each.
            EXPECT_GE(roles[Role::Batsman] + roles[Role::AllRounder], 5) << "the squad page refuses this eleven";
            EXPECT_GE(roles[Role::Bowler] + roles[Role::AllRounder], 5) << "the squad page refuses this eleven";
            // Counts everybody in the eleven who can bowl, whatever his role, so a batsman with a
            // bowling type helps here but not in the sum above.
            EXPECT_GE(bowlers, 6) << "five may end with only the bowler of the last over left";
            EXPECT_TRUE(pace > 0 && spin > 0 && hasMedium);
            EXPECT_LE(overseas, 4);
            // The order of the conditions matters: the id is checked before it is used, and the
            // player before his team and order are read.
            EXPECT_TRUE(team->CaptainID && lists.Player(*team->CaptainID) && lists.Player(*team->CaptainID)->TeamID == team->ID &&
                        lists.Player(*team->CaptainID)->PlayerOrder <= 11);
        }
    }
    // Errors that were only logged, while lists or pictures were loaded, fail the test here too.
    for (const std::string& line : LogLines) EXPECT_FALSE(line.starts_with("error: ")) << line;
}

TEST_F(Sides, TheTeamsThatModesBeginWithAreThere) {
    // These ids must exist in the list of the mode; a mode that the catalogue lacks makes at()
    // throw, which also fails the test.
    for (const int id : {40009, 40010, 40011, 40015}) EXPECT_TRUE(LoadModeLists(Modes().at("QuickMatch")).Team(id)) << id;
    for (const int id : {40009, 40089}) EXPECT_TRUE(LoadModeLists(Modes().at("TestMatch")).Team(id)) << id;
    for (const int id : {40009, 40010, 50001, 50002}) {
        ASSERT_TRUE(Tutorial().Team(id)) << id;
        // Before the user has played the tutorial, the game chooses only right-handed fast bowlers.
        EXPECT_TRUE(std::ranges::any_of(Tutorial().Players, [id](const auto& player) {
            return player->TeamID == id && player->PlayerOrder <= 11 && player->PlayerType != Role::WicketKeeper &&
                   player->BowlerType == CQWBowlerType::Fast &&
                   player->ModelData->BowlingHand == CPlayerModel::EPlayerHandness::Right;
        })) << id;
    }
}

TEST_F(Sides, LevelsOfDifficultyAreAllThereAndTheMiddleOneIsFair) {
    std::vector<PlayerAttributeDifficultyConfig> levels;
    ASSERT_TRUE(ReadJson(ReadJsonAsset("backend/title/DifficultySettingsData"), levels));
    ASSERT_EQ(levels.size(), 3u);
    // The position in the file must equal the type of the level, which is why levels[1] below can
    // be taken as the middle one.
    for (int i = 0; i < 3; ++i) EXPECT_EQ(levels[static_cast<size_t>(i)].DifficultyType, i);
    const auto& pro = levels[1];
    // Elevation is left out on purpose: it is the one setting that must differ from zero in the
    // middle level, as checked below.
    EXPECT_TRUE(!pro.Speed && !pro.Spin && !pro.Agility && !pro.Endurance && !pro.Power && !pro.Range);
    // The AI times every shot perfectly. Only lofted shots that are too flat can be caught, and without such catches no total
    // could be defended.
    EXPECT_LT(levels[0].Elevation, pro.Elevation);
    // Together the three comparisons demand a rising row below zero: -3, -2, -1 passes, while -2,
    // -1, 0 fails at the last step.
    EXPECT_LT(pro.Elevation, levels[2].Elevation);
    EXPECT_LT(levels[2].Elevation, 0);
}

TEST_F(Sides, AListFillsTheDatabasesOfAMode) {
    const Lists& lists = LoadModeLists(Modes().at("QuickMatch"));
    const CQBTeamManagement teams(lists.Teams);
    CQBPlayerManagement players;
    // The lists hold the records as read from the files, while the databases hold the models that
    // matches use, so each player is converted first.
    for (const auto& player : lists.Players) players.m_lstOfPlayers.push_back(ExtensionMethods::CreateCQBModelPlayer(*player));
    ASSERT_EQ(teams.m_lstOfTeams.size(), 12u);
    for (const auto& team : teams.m_lstOfTeams) {
        EXPECT_EQ(team->Players().size(), 15u);
        for (const int id : team->Players()) {
            // Looks the team up from the player's side and expects the very same object, so a
            // player listed by two teams would fail for one of them.
            EXPECT_EQ(teams.GetTeamByPlayerID(id), team);
            const auto player = players.GetPlayerData(id);
            EXPECT_GT(player->m_PlayerAttributes.overallScore, 30) << player->m_strPlayerName;
            EXPECT_EQ(player->m_PlayerBowlerType == CQBModelPlayer::EBowlerType::None,
                      lists.Player(id)->BowlerType == CQWBowlerType::None);
        }
    }

    std::map<Role, int> roles; // how many players of each role a new user's first eleven has
    for (const int id : EconomyValues::Instance().m_FirstElevenIDS) ++roles[players.GetPlayerData(id)->PlayerType];
    // All-rounders again count on both sides, as in the check of the squads above.
    EXPECT_TRUE(roles[Role::WicketKeeper] >= 1 && roles[Role::Batsman] + roles[Role::AllRounder] >= 5 &&
                roles[Role::Bowler] + roles[Role::AllRounder] >= 5);
}
