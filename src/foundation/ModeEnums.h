// The enums that describe the game outside of a match: modes, difficulty levels, scenes. Saved games and messages to the other
// device of an online match contain their numbers, so existing values must not change.
#pragma once

enum class CGameSettings_ETournamentMode {
    None,
    RoundRobin,
    GroupFixture,
    ChampionsTrophy2013,
    ChampionsTrophy2022,
    VadudoDovRoundRobin,
    VornPremierLeagure,
    WorldCup2023
};
enum class CGameSettings_ECheckPoints {
    NONE,
    TEAM_SELECTION_COMPLETED,
    STADIUM_SELECTION_COMPLETED,
    TOSS_SELECTION_COMPLETED,
    FIXTURE_PAGE_CONTINUE_CLICKED
};
enum class CGameSettings_DifficultySettings { ROOKIE, PRO, LEGEND };
enum class CGameSettings_eTokenType { Amateur, Beginner, Pro, Legendry };
enum class CGameSettings_EResolution { Res_4_3, Res_16_9 };
enum class CGameSettings_eBuildType { Dev, Production, QA };
enum class CGameSettings_TeamIdMode {
    QuickMatch,
    CareerMode,
    WorldCup2019RR,
    T20WorldCup2016GM,
    ChampionsTrophy2013,
    ChampionsTrophy2022,
    Vadudo_Dov_Round_Robin,
    MatchOfTheDay,
    LiveChallenge,
    ZRTVault,
    ZRTAcademy,
    Multiplayer,
    DefaultMode,
    FlashbackSuperOver,
    CustomSuperOver,
    Vorn_Premier_League,
    VPLMultiplayer,
    TestMatch,
    NONE,
    Worldcup2023
};

// The numbers of the scenes. Each value has the name of its scene.
enum class CGameSettings_EGameScenes {
    None = -1,
    SplashScene = 0,
    BaseScene,
    EmptyScene,
    LoadingScene,
    MenuSceneUI,
    GameSceneUI,
    MenuSceneUI_4x3,
    GameSceneUI_4x3,
    LoadingScene_4x3,
    GameScene_00 = 15,
    GameScene_01,
    GameScene_02,
    GameScene_03,
    GameScene_04,
    GameScene_05,
    GameScene_06,
    GameScene_07_V1,
    GameScene_08,
    GameScene_09,
    GameScene_10 = 28,
    GameScene_11 = 30,
    GameScene_12 = 32,
    GameScene_13 = 34,
    GameScene_14 = 36,
    GameScene_15 = 38,
    GameScene_16 = 40,
    GameScene_17 = 42,
    GameScene_18 = 44,
    GameScene_19 = 46,
    GameScene_20 = 48,
    GameScene_21 = 50,
    GameScene_22 = 52,
    GameScene_23 = 54,
    GameScene_24 = 56,
    GameScene_25 = 58,
    GameScene_26 = 60,
    GameScene_27 = 62,
    GameScene_28 = 64,
    GameScene_29 = 66,
    GameScene_30 = 68,
    MultiplayerMain = 70
};

namespace CGameSettings {
using ETournamentMode = CGameSettings_ETournamentMode;
using ECheckPoints = CGameSettings_ECheckPoints;
using DifficultySettings = CGameSettings_DifficultySettings;
using eTokenType = CGameSettings_eTokenType;
using EResolution = CGameSettings_EResolution;
using eBuildType = CGameSettings_eBuildType;
using TeamIdMode = CGameSettings_TeamIdMode;
using EGameScenes = CGameSettings_EGameScenes;
} // namespace CGameSettings
