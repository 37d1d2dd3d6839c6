#include "SignedInTest.h"
#include "data/CGameSettings_Cards.h"
#include "data/CGameSettings_Features.h"
#include "data/CGameSettings_Files.h"
#include "data/CGameSettings_Match.h"
#include "data/CGameSettings_Online.h"
#include "data/CGameSettings_Players.h"
#include "data/CGameSettings_Preferences.h"
#include "data/CGameSettings_Progress.h"
#include "data/CGameSettings_Screens.h"
#include "data/CGameSettings_Sides.h"
#include "data/CPlayerModel.h"
#include "data/CQBModelPlayerEnums.h"
#include "data/DataManager.h"
#include "data/QWPlayerData.h"
#include "economy/PlayerCard.h"
#include "foundation/GameModes.h"
#include "foundation/ModeEnums.h"
#include "match/CCheckPointData.h"
#include "match/COvers.h"
#include "platform/core/Describe.h"
#include "presentation/CommentaryManager.h"
#include "presentation/CommentaryManagerEnums.h"
#include "presentation/StadiumEnums.h"

namespace S = CGameSettings;
using Mode = S::TeamIdMode;
using Game = CGameFSM::EGameMode;
using Tour = S::ETournamentMode;

class Settings : public SignedInTest {};

namespace {
std::string Text(bool value) { return value ? "true" : "false"; }
std::string Text(int value) { return std::to_string(value); }
std::string Text(float value) { return std::to_string(value).substr(0, 4); }
std::string Text(const std::string& value) { return value; }
template <class E>
    requires std::is_enum_v<E>
std::string Text(E value) {
    return std::to_string(static_cast<int>(value));
}
template <class T> std::string StoredPreferenceText(const char* key) { return Text(Preferences::Get(key, T{})); }
} // namespace

TEST_F(Settings, EveryPreferenceHasItsKeyDefaultAndValue) {
    Preferences::Delete("Tutorial");
    struct Case {
        const char* Key;
        std::function<std::string()> Read;
        const char* Default;
        std::function<void()> Write;
        const char* Written;
        std::string (*Stored)(const char* key);
    };
#define BOOL_SETTING_CASE(key, get, set, otherwise, value)                                                                       \
    {key, [] { return Text(S::get()); }, #otherwise, [] { S::set(value); }, #value, StoredPreferenceText<bool>}
#define INT_SETTING_CASE(key, get, set, otherwise, value)                                                                        \
    {key, [] { return Text(S::get()); }, #otherwise, [] { S::set(value); }, #value, StoredPreferenceText<int>}
#define TEXT_SETTING_CASE(key, get, set)                                                                                         \
    {key, [] { return S::get(); }, "", [] { S::set("a"); }, "a", StoredPreferenceText<std::string>}
#define PLAYER_SETTING_CASE(key, get, set, T, otherwise, value)                                                                  \
    {"1203" key, [] { return Text(S::get(1203)); }, otherwise, [] { S::set(1203, value); }, #value, StoredPreferenceText<T>}
    const Case cases[] = {
        BOOL_SETTING_CASE("IsHapticFeedBackOn", IsHapticFeedBackOn, SetIsHapticFeedBackOn, true, false),
        BOOL_SETTING_CASE("SoundOn", m_CanPlaySfx, SetCanPlaySfx, true, false),
        BOOL_SETTING_CASE("MusicOn", m_CanPlayMusic, SetCanPlayMusic, true, false),
        BOOL_SETTING_CASE("MusicToggleOn", m_IsMusicShuffleToggleOn, SetIsMusicShuffleToggleOn, false, true),
        BOOL_SETTING_CASE("Commentary", m_CanPlayCommentary, SetCanPlayCommentary, true, false),
        BOOL_SETTING_CASE("GameAssistOn", shouldAssistGame, SetShouldAssistGame, true, false),
        BOOL_SETTING_CASE("RemindOfGameAssist", remindOfGameAssist, SetRemindOfGameAssist, true, false),
        BOOL_SETTING_CASE("HasShownGameAssistIntro", hasShownGameAssistIntro, SetShouldShowGameAssistIntro, true, false),
        BOOL_SETTING_CASE("IsGDPRTermsAccepted", isGDPRTermsAccepted, SetIsGDPRTermsAccepted, false, true),
        BOOL_SETTING_CASE("HasUserSelectedTeam", HasUserSelectedTeam, SetHasUserSelectedTeam, false, true),
        BOOL_SETTING_CASE("StadiumLayoutCutscenePlayed", StadiumLayoutCutscenePlayed, SetStadiumLayoutCutscenePlayed, false,
                          true),
        BOOL_SETTING_CASE("Tutorial", GetUserPlayerTutorial, SetUserPlayerTutorial, false, true),
        INT_SETTING_CASE("TotalMatchesPlayed", totalMatchesPlayed, SetTotalMatchesPlayed, 0, 7),
        INT_SETTING_CASE("LastAcademySeasonCount", ZRTAcademyLastSeasonCount, SetZRTAcademySeenSeasonCount, 0, 3),
        INT_SETTING_CASE("LastVaultSeasonCount", ZRTVaultLastSeasonCount, SetZRTVaultSeenSeasonCount, 0, 4),
        INT_SETTING_CASE("UserTeamID", UserTeamID, SetUserTeamID, 40009, 40012),
        INT_SETTING_CASE("OppoTeamID", OppoTeamID, SetOppoTeamID, 40011, 40013),
        TEXT_SETTING_CASE("LastPlayedAcademySeason", ZRTAcademyLastPlayedSeason, SetZRTAcademyLastPlayedSeason),
        TEXT_SETTING_CASE("LastPlayedVaultSeason", ZRTVaultLastPlayedSeason, SetZRTVaultLastPlayedSeason),
        TEXT_SETTING_CASE("TouchControlPopupDisplayTime", GetTouchControlPopupDisplayTime, SetTouchControlPopupDisplayTime),
        TEXT_SETTING_CASE("CommentaryPopupDisplayTime", GetCommentaryPopupDisplayTime, SetCommentaryPopupDisplayTime),
        {"Commentator", [] { return Text(S::GetSelectedCommentator()); }, "2",
         [] { S::SetCommentaryData(CommentaryManager_Commentator::Ezro_Quarnel, S::GetSelectedCommentryLanguage()); }, "1",
         StoredPreferenceText<int>},
        {"CommentryLanguage", [] { return Text(S::GetSelectedCommentryLanguage()); }, "3",
         [] { S::SetCommentaryData(S::GetSelectedCommentator(), CommentaryManager_LanguageType::Hindi); }, "1",
         StoredPreferenceText<int>},
        {"touchcontrolpopupdisplayCount", [] { return Text(S::GetTouchTutorialPopupDisplayCount()); }, "0",
         [] { S::SetTouchTutorialPopupDisplayCount(12); }, "12", StoredPreferenceText<std::string>},
        PLAYER_SETTING_CASE("_BT", GetPlayerBT, SetPlayerBT, int, "0", 1),
        PLAYER_SETTING_CASE("_BO", GetPlayerBO, SetPlayerBO, int, "0", 2),
        PLAYER_SETTING_CASE("_FD", GetPlayerFD, SetPlayerFD, int, "0", 3),
        PLAYER_SETTING_CASE("_Current_BT", GetPlayerCurrentBTUpgrade, SetPlayerCurrentBTUpgrade, int, "0", 4),
        PLAYER_SETTING_CASE("_Current_BO", GetPlayerCurrentBOUpgrade, SetPlayerCurrentBOUpgrade, int, "0", 5),
        PLAYER_SETTING_CASE("_Current_FD", GetPlayerCurrentFDUpgrade, SetPlayerCurrentFDUpgrade, int, "0", 6),
        PLAYER_SETTING_CASE("_SH", GetPlayerSH, SetPlayerSH, int, "1",
                            4), // the test has set the batting level to 1, and the shot tier is never lower than that
        PLAYER_SETTING_CASE("_FT", GetPlayerCurrentFatigue, SetPlayerCurrentFatigue, float, "0.00", 0.25),
        PLAYER_SETTING_CASE("_InFT", GetIsPlayerFatigue, SetIsPlayerFatigue, bool, "false", true),
        PLAYER_SETTING_CASE("_InFTMoneySpent", GetPlayerFTMoney, SetPlayerFTMoney, int, "0", 250),
        PLAYER_SETTING_CASE("_PartofEleven", GetPlayerPartofEleven, SetPlayerPartofEleven, bool, "false", true),
        {"1203_FStartTime", [] { return S::GetPlayerStartFatigueTime(1203); }, "",
         [] { S::SetPlayerStartFatigueTime(1203, "a"); }, "a", StoredPreferenceText<std::string>},
        {"1203_FEndTime", [] { return S::GetPlayerEndFatigueTime(1203); }, "", [] { S::SetPlayerEndFatigueTime(1203, "b"); }, "b",
         StoredPreferenceText<std::string>},
    };
    for (const Case& one : cases) {
        EXPECT_EQ(one.Read(), one.Default) << one.Key;
        one.Write();
        EXPECT_EQ(one.Read(), one.Written) << one.Key;
        EXPECT_EQ(one.Stored(one.Key), one.Written) << one.Key;
    }
}

TEST_F(Settings, SwitchesTellWhoListens) {
    std::string heard;
    S::m_SFXStatusChanged.Add([&](bool on) { heard += on ? "sound " : "silence "; });
    S::m_MusicStatusChanged.Add([&](bool on) { heard += on ? "music " : "no music "; });
    S::SetCanPlaySfx(false);
    S::SetCanPlayMusic(true);
    EXPECT_EQ(heard, "silence music ");
}

TEST_F(Settings, DifficultyIsProWhereThereIsNoChoice) {
    S::SetDifficultySetting(S::DifficultySettings::LEGEND);
    EXPECT_EQ(S::DifficultySetting(), S::DifficultySettings::PRO);
    EXPECT_EQ(Preferences::Get("DifficultySettings", -1), 1);
    S::m_EnableDifficultySettings = true;
    CGameFSM::S_FSM->CurrentGameMode = Game::QuickMatch;
    S::SetDifficultySetting(S::DifficultySettings::LEGEND);
    EXPECT_EQ(S::DifficultySetting(), S::DifficultySettings::LEGEND);
    CGameFSM::S_FSM->CurrentGameMode = Game::TestMatch;
    EXPECT_EQ(S::DifficultySetting(), S::DifficultySettings::PRO);
}

TEST_F(Settings, TeamsAreKeptWhereTheModeKeepsThem) {
    S::m_CurrentTeamIdMode = Mode::QuickMatch;
    S::SetUserTeamID(40020);
    S::m_CurrentTeamIdMode = Mode::CareerMode;
    S::SetUserTeamID(40030);
    EXPECT_EQ(S::UserTeamID(), 40030);
    S::m_CurrentTeamIdMode = Mode::VPLMultiplayer;
    EXPECT_EQ(S::UserTeamID(), 40009);
    S::SetUserTeamID(40040);
    EXPECT_EQ(Preferences::Get("MultiplayerMatchUserTeamId", 0), 40040);
    S::m_CurrentTeamIdMode = Mode::QuickMatch;
    S::ResetMultiplayerRelatedVariables(); // the main menu calls this function when it opens
    EXPECT_EQ(S::UserTeamID(), 40020) << "the menu lost the player's favourite team";
    EXPECT_EQ(Preferences::Get("MultiplayerMatchUserTeamId", 0), 40009);
}

TEST_F(Settings, OnlineNamesGoToTheSlotsOfMasterAndOther) {
    S::SetOpponentProfileNameWhenBotIsPlayingInMultiplayer("bot"); // has no effect, because no online mode is selected
    EXPECT_EQ(S::m_OpponentNameForMultiplayer, "");
    S::m_CurrentTeamIdMode = Mode::Multiplayer;
    // the room's master is the other device, so this user's name goes to the second slot
    EXPECT_EQ(S::SetPlayerProfileNameWhenBotIsPlayingInMultiplayer(), "USER X");
    EXPECT_EQ(S::m_OpponentNameForMultiplayer, "USER X");
    S::isMultiplayerMatchWithBot = true;
    // markup is removed from the name, because the other device would interpret it
    Preferences::Set("GUEST_USER_NAME", "<b>cdefghijk");
    S::SetPlayerProfileNameWhenBotIsPlayingInMultiplayer();
    S::SetOpponentProfileNameWhenBotIsPlayingInMultiplayer("Zoë Åkerström");
    EXPECT_EQ(S::m_UserNameForMultiplayer, "BCDEFGHI");
    EXPECT_EQ(S::m_OpponentNameForMultiplayer, "ZOË ÅKER");
}

TEST_F(Settings, ScreensHaveWholeRatios) {
    const std::pair<Vec2, const char*> cases[] = {
        {{1920, 1080}, "16:9"}, {{2340, 1080}, "13:6"}, {{1024, 768}, "4:3"},
        {{500, 500}, "1:1"},    {{0, 0}, "0:0"},        {{300, 0}, "0:0"},
    };
    for (const auto& [size, ratio] : cases) EXPECT_EQ(S::AspectRatioOf(size), ratio);
    EXPECT_EQ(S::RemovePlatform("a_Android_Android"), "a");
    EXPECT_EQ(S::RandomString(0), "");
    EXPECT_EQ(S::RandomString(12).find_first_not_of("ABCDEFGHIJKLMNOPQRSTUVWXYZ0123456789"), std::string::npos);
}

TEST_F(Settings, EveryKindOfMatchHasItsOwnSaveAndCheckPoint) {
    struct Case {
        Game GameMode;
        Tour Kind;
        const char *File, *CheckPointKey, *TournamentCheckPointKey;
    };
    const Case cases[] = {
        {Game::QuickMatch, Tour::None, "CurrentQuickMatchData", "QUICKMATCH_CHECKPOINT_DATA", "QUICKMATCH_CHECKPOINT_DATA"},
        {Game::TestMatch, Tour::None, "TestMatchData", "TESTMATCH_CHECKPOINT_DATA", "TESTMATCH_CHECKPOINT_DATA"},
        {Game::CustomSuperOver, Tour::None, "CustomSuperData", "CUSTOM_SUPEROVER_CHECKPOINT_DATA", "QUICKMATCH_CHECKPOINT_DATA"},
        {Game::FlashbackSuperOver, Tour::None, "FlashbackSuperData", "QUICKMATCH_CHECKPOINT_DATA", "QUICKMATCH_CHECKPOINT_DATA"},
        {Game::MatchOfTheDay, Tour::None, "MatchOfTheDayMatchData", "QUICKMATCH_CHECKPOINT_DATA", "QUICKMATCH_CHECKPOINT_DATA"},
        {Game::ZRTAcademy, Tour::None, "AcademyMatchData", "QUICKMATCH_CHECKPOINT_DATA", "QUICKMATCH_CHECKPOINT_DATA"},
        {Game::Nets, Tour::None, "", "QUICKMATCH_CHECKPOINT_DATA", "QUICKMATCH_CHECKPOINT_DATA"},
        {Game::QPLTournament, Tour::RoundRobin, "RR_MatchData", "QUICKMATCH_CHECKPOINT_DATA",
         "TOURNAMENT_ROUNDROBIN_CHECKPOINT_DATA"},
        {Game::QPLTournament, Tour::GroupFixture, "Group_MatchData", "QUICKMATCH_CHECKPOINT_DATA",
         "TOURNAMENT_GROUP_FIXTURE_CHECKPOINT_DATA"},
        {Game::QPLTournament, Tour::ChampionsTrophy2013, "ChampionsTrophy2013_MatchData", "QUICKMATCH_CHECKPOINT_DATA",
         "TOURNAMENT_CHAMPIONS_TROPHY2013_CHECKPOINT_DATA"},
        {Game::QPLTournament, Tour::ChampionsTrophy2022, "ChampionsTrophy2022_MatchData", "QUICKMATCH_CHECKPOINT_DATA",
         "TOURNAMENT_CHAMPIONS_TROPHY2022_CHECKPOINT_DATA"},
        {Game::QPLTournament, Tour::VadudoDovRoundRobin, "VadudoDov_MatchData", "QUICKMATCH_CHECKPOINT_DATA",
         "TOURNAMENT_VADUDODOV_ROUNDROBIN_CHECKPOINT_DATA"},
        {Game::QPLTournament, Tour::VornPremierLeagure, "VornPremierLeague_MatchData", "QUICKMATCH_CHECKPOINT_DATA",
         "TOURNAMENT_VORN_PREMIER_LEAGUE_CHECKPOINT_DATA"},
        {Game::QPLTournament, Tour::WorldCup2023, "WorldCup2023_MatchData", "QUICKMATCH_CHECKPOINT_DATA",
         "TOURNAMENT_WORLDCUP2023_CHECKPOINT_DATA"},
    };
    for (const Case& one : cases) {
        CGameFSM::S_FSM->CurrentGameMode = one.GameMode;
        S::m_CurrentTournamentMode = one.Kind;
        EXPECT_EQ(S::GetMatchFileName(), one.File);
        EXPECT_EQ(S::GetCheckPointKey(one.GameMode), one.CheckPointKey) << one.File;
        EXPECT_EQ(S::GetCheckPointKey(one.Kind), one.TournamentCheckPointKey) << one.File;
        EXPECT_EQ(S::GetFileNameFromTournamentMode(one.Kind), one.Kind == Tour::None ? "None" : one.File);
    }
    Preferences::Set(PlatformServices::PLAYER_ID, "somebody");
    // matches of another account have file names of their own
    EXPECT_EQ(S::GetMatchFileName(), "WorldCup2023_MatchData_somebody");
}

TEST_F(Settings, CardsCoinsAndCheckPointSurviveARestart) {
    S::SetUserPlayerTutorial(true);
    SignIn();
    // null, because nothing is stored yet; the caller then creates the first cards
    EXPECT_EQ(Get(S::GetPlayerCardsFromServer(40009)), nullptr);
    S::SetPlayerCardsOnServer(40009, std::make_shared<std::vector<PlayerCard>>(std::vector<PlayerCard>{
                                         {2, "Second", 2, CQBModelPlayer_EPlayerType::Bowler, false, false},
                                         {1, "First", 1, CQBModelPlayer_EPlayerType::Batsman, true, true}}));
    std::optional<bool> isPaid, isRefused;
    const int coins = S::GetUserCurrency();
    S::DeductUserCurrency(300, [&](bool success) { isPaid = success; });
    S::DeductUserCurrency(5'000'000'000, [&](bool success) { isRefused = !success; });
    ASSERT_TRUE(WaitUntil([&] { return isPaid && isRefused && S::GetUserCurrency() == coins - 300; }, 5));
    EXPECT_TRUE(*isPaid && *isRefused);
    CCheckPointData record;
    record.m_CompletedCheckPoint = S::ECheckPoints::STADIUM_SELECTION_COMPLETED;
    record.m_CurrentStadiumID = 3;
    record.m_SelectedStadiumScene = S::EGameScenes::GameScene_12;
    record.over = std::make_shared<COvers>(COvers{10, 3});
    S::SetCheckPointData(record);
    for (int i = 0; i < 3; ++i) S::SetTeamTotalMatchesPlayed();
    for (int i = 0; i < 2; ++i) S::SetTeamTotalMatchesWon();
    AdvanceTime(0.2f);

    SignIn();
    EXPECT_EQ(S::GetUserCurrency(), coins - 300);
    const auto cards = Get(S::GetPlayerCardsFromServer(40009));
    ASSERT_TRUE(cards && cards->size() == 2);
    EXPECT_EQ(cards->front().m_PlayerName, "First");
    EXPECT_TRUE(cards->front().m_IsCaptain);
    EXPECT_EQ(Get(S::GetPlayerCardsFromServer(40009)), cards); // the cards are loaded once and shared
    const auto kept = S::GetCheckPointData(Tour::None);
    ASSERT_TRUE(kept && kept->over);
    EXPECT_EQ(kept->m_CurrentStadiumID, 3);
    EXPECT_EQ(kept->m_SelectedStadiumScene, S::EGameScenes::GameScene_12);
    EXPECT_EQ(kept->over->m_NumberOfOver, 10);
    EXPECT_EQ(S::CalculateTeamWinPercentage(), 67);
    CGameFSM::S_FSM->resetTournament = true;
    EXPECT_EQ(S::GetCheckPointData(Tour::None), nullptr);
}

TEST_F(Settings, AMatchSetUpGoesOnWhereItWasLeft) {
    Preferences::Delete("Tutorial"); // as long as the tutorial is not finished, restoring a set-up opens no page
    CCheckPointData record;
    record.m_CompletedCheckPoint = S::ECheckPoints::TEAM_SELECTION_COMPLETED;
    record.m_UserTeamID = 40015;
    record.m_CurrentStadiumID = 3;
    record.m_PitchType = PitchType::Green;
    record.m_SelectedDayMode = DayMode::Night;
    record.over = std::make_shared<COvers>(COvers{5, 2});
    S::SetCheckPointDataWithGameSettings(record);
    EXPECT_EQ(S::UserTeamID(), 40015);
    EXPECT_EQ(S::CurrentStadiumID, 3);
    EXPECT_EQ(S::m_SelectedDayMode, DayMode::Night);
    EXPECT_EQ(S::PitchType, PitchType::Green);
    // the account's other devices may have an older version, which only knows this name
    EXPECT_NE(WriteJson(record).find("\"m_PitchType\":3"), std::string::npos);
    EXPECT_FALSE(Preferences::Has("PitchType")); // this set-up ends before the stadium is chosen
    record.m_CompletedCheckPoint = S::ECheckPoints::STADIUM_SELECTION_COMPLETED;
    S::SetCheckPointDataWithGameSettings(record);
    EXPECT_EQ(Preferences::Get("PitchType", 0), 3);
}

TEST_F(Settings, CardsOfOlderGamesAndDamagedTextsAreRead) {
    S::SetUserPlayerTutorial(true);
    SignIn();
    const std::string key = "40009_QuickMatch_OwnedPlayers";
    const auto australian = std::make_shared<QWPlayerData>(); // he has changed teams since the cards were saved
    australian->ID = 7;
    australian->TeamID = 40010;
    DataManager::Instance()->playersData.push_back(australian);
    S::SetData(key,
               R"([{"m_PlayerId":5,"m_PlayerOrder":2},{"m_PlayerId":6,"m_PlayerOrder":1},{"m_PlayerId":7,"m_PlayerOrder":3}])");
    const auto cards = Get(S::GetPlayerCardsFromServer(40009));
    ASSERT_TRUE(cards && cards->size() == 3) << "a card is lost";
    EXPECT_EQ(cards->front().m_PlayerId, 6);
    EXPECT_TRUE(DecompressBase64(S::GetData(key))) << "still unpacked";

    S::m_CachedPlayerCards.clear();
    S::SetData(key, "rubbish");
    EXPECT_NE(Get(S::GetPlayerCardsFromServer(40009)), nullptr); // falls back to the built-in team
    Get(S::GetPlayerCardsFromServer(40009));
    EXPECT_EQ(CountLogLinesWith("cannot be read; the team starts anew"), 1);
    S::SetData("PlayerXp", "many");
    EXPECT_EQ(S::GetPlayerXp() + S::GetPlayerXp(), 0);
    EXPECT_EQ(CountLogLinesWith("PlayerXp cannot be read"), 1);
}

TEST_F(Settings, KeptCardsOfAClubHaveTheNamesOfToday) {
    S::SetUserPlayerTutorial(true);
    SignIn();
    S::m_CurrentTeamIdMode = Mode::Vorn_Premier_League;
    S::SetUserTeamID(41001);
    const auto player = std::make_shared<QWPlayerData>();
    player->ID = 60001;
    player->Name = "Of Today";
    DataManager::Instance()->playersData.push_back(player);
    S::SetData("41001_Vorn_Premier_League_OwnedPlayers",
               R"([{"m_PlayerId":60001,"m_PlayerName":"Of Yesterday","m_IsInPlaying11":true}])");
    const auto cards = Get(S::GetPlayerCardsFromServer(41001));
    ASSERT_TRUE(cards && cards->size() == 1);
    EXPECT_EQ(cards->front().m_PlayerName, "Of Today");
    EXPECT_TRUE(cards->front().m_IsInPlaying11);
}

TEST_F(Settings, WhatIsWrittenBeforeSigningInIsSentLater) {
    S::SetUserGameName("Ada");
    S::SetTeamTotalMatchesPlayed();
    EXPECT_EQ(S::GetUserGameName(), "Ada");
    SignIn();
    EXPECT_EQ(S::GetUserGameName(), "Ada");
    EXPECT_EQ(PlatformServices::Instance()->GetUserData("PlayerName"), "Ada");
    EXPECT_EQ(S::GetTeamTotalMatchesPlayed(), 1);
    EXPECT_EQ(CountLogLinesWith("Ada"), 0);
}
