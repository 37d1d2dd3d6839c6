// Whoever cannot go on with an unfinished match is told why, and loses nothing. tests/modes/EveryMode.cpp has the open ways.
#include "menus/UnfinishedMatches.h"
#include "GameTest.h"
#include "data/CGameSettings_Files.h"
#include "data/CGameSettings_Match.h"
#include "data/CGameSettings_Progress.h"
#include "data/DataManager.h"
#include "data/SerializedSave.h"
#include "flow/CGameFSM.h"
#include "flow/CGameFSMEnums.h"
#include "foundation/EUIPageId.h"
#include "foundation/GameModes.h"
#include "foundation/ModeEnums.h"
#include "foundation/ModeInfo.h"
#include "foundation/VQ_UIManager.h"
#include "match/CCheckPointData.h"
#include "match/COvers.h"
#include "match_screens/CResumeMatch.h"
#include "platform/application/Application.h"
#include "platform/core/Describe.h"
#include "platform/services/Service.h"
#include "platform/storage/Storage.h"
#include "scoring/CMatchData.h"
#include "scoring/CMatchDataVO.h"
#include "services/PlatformServices.h"
#include "services/StubServerBackend.h"

namespace S = CGameSettings;
using Mode = CGameFSM_EGameMode;

class UnfinishedMatchesTest : public GameTest {
protected:
    void SetUp() override {
        GameTest::SetUp();
        StartGameToMenu();
    }
    // As if the user had paid for a quick match and left at the toss.
    void PayForQuickMatch(S::EGameScenes ground = S::EGameScenes::GameScene_07_V1) {
        CCheckPointData setUp;
        setUp.m_GameMode = Mode::QuickMatch;
        setUp.m_CompletedCheckPoint = S::ECheckPoints::STADIUM_SELECTION_COMPLETED;
        setUp.m_UserTeamID = 40009;
        setUp.m_OppoTeamID = 40011;
        setUp.over = std::make_shared<COvers>(COvers{2, 1});
        setUp.m_SelectedStadiumScene = ground;
        S::SetCheckPointDataGameMode(setUp);
        ShowMenu("wait \"YOUR MATCH WAITS\"\npause 0.5");
    }
    static std::string SaveMatchOf(Mode mode) {
        CMatchData saved;
        saved.CurrentGameMod = mode;
        saved.m_UserMatchData = std::make_shared<CMatchDataVO>();
        saved.m_OpponentMatchData = std::make_shared<CMatchDataVO>();
        const std::string file = S::GetMatchFileNameFromGameMode(mode);
        EXPECT_TRUE(SerializedSave::Save(file, saved));
        return file;
    }
    void ShowMenu(const std::string& steps) {
        CGameFSM::S_FSM->ChangeStateToMainMenu();
        CarryOutSteps(steps);
    }
};

TEST_F(UnfinishedMatchesTest, ABarredWaySaysWhyAndTheMatchStillWaits) {
    PayForQuickMatch(static_cast<S::EGameScenes>(999));
    CarryOutSteps("tap Open\nwait \"IT WAS BEGUN WITH A NEWER VERSION OF THE GAME. IT STILL WAITS FOR YOU: UPDATE THE GAME TO GO "
                  "ON WITH IT.\"\npause 0.5\ntap GENERIC_DB/Ok\nwait \"YOUR MATCH WAITS\"");
    PayForQuickMatch();
    const std::string lists = std::exchange(DataManager::Instance()->playerAndTeamDataInfo, "");
    CarryOutSteps("tap Open\nwait \"ITS TEAMS COULD NOT BE LOADED. IT STILL WAITS FOR YOU: TRY AGAIN WHEN YOU HAVE A "
                  "CONNECTION.\"\npause 0.5\ntap GENERIC_DB/Ok\npause 0.5");
    DataManager::Instance()->playerAndTeamDataInfo = lists;
    CarryOutSteps("wait \"YOUR MATCH WAITS\"\ntap Open\nwait \"CALL THE TOSS\"");
}

TEST_F(UnfinishedMatchesTest, AMatchOfYesterdayIsOver) {
    const std::string file = SaveMatchOf(Mode::MatchOfTheDay);
    Preferences::Set("OpenMatches", file);
    Preferences::Set("MatchOfTheDaySaveDate", CGameFSM::S_FSM->m_TodayDate.Format("dd-MM-yyyy"));
    ShowMenu("wait \"YOUR MATCH WAITS\"\npause 0.5");
    Preferences::Set("MatchOfTheDaySaveDate", "01-01-2000"); // as if the menu had stayed open over midnight
    CarryOutSteps("tap Open\nwait \"THE EVENT THAT IT BELONGED TO IS OVER, SO YOU CANNOT GO ON WITH IT.\"\npause 0.5\ntap "
                  "GENERIC_DB/Ok\npause 0.5\n"
                  "gone \"YOUR MATCH WAITS\"\ntap \"MATCH OF THE DAY\"\nwait \"YOU PLAY\"");
    EXPECT_FALSE(SerializedSave::FileExist(file));
}

TEST_F(UnfinishedMatchesTest, AMatchWhoseSeasonIsGoneHidesNoOther) {
    PayForQuickMatch();
    const std::string quickMatch = S::GetMatchFileNameFromGameMode(Mode::QuickMatch), academy = SaveMatchOf(Mode::ZRTAcademy);
    Preferences::Set("OpenMatches", quickMatch + '\n' + academy + "\ts99");
    ShowMenu("wait \"YOUR MATCH WAITS\"\npause 0.5\ntap Open\nwait \"THE EVENT THAT IT BELONGED TO IS OVER, SO YOU CANNOT GO ON "
             "WITH IT.\"\npause 0.5\ntap GENERIC_DB/Ok\npause 0.5\nwait \"YOUR MATCH WAITS\"\ntap Open\nwait \"CALL THE TOSS\"");
}

TEST_F(UnfinishedMatchesTest, WhatCannotBeReadIsNotOver) {
    const std::string file = SaveMatchOf(Mode::WorldCup23);
    const auto usual = std::exchange(ServiceSlot<Backend>(), std::make_shared<StubServerBackend>()); // its documents are empty
    bool isRead = false;
    std::dynamic_pointer_cast<Tavmo::Framework::PlatformServices::IGameService>(PlatformServices::TitleData())
        ->Initialize([&](bool) { isRead = true; });
    ASSERT_TRUE(WaitUntil([&] { return isRead; }, 5));
    ServiceSlot<Backend>() = usual;
    CGameFSM::S_FSM->CurrentGameMode = Mode::WorldCup23;
    UnfinishedMatches::Offer();
    EXPECT_TRUE(SerializedSave::FileExist(file));
}

TEST_F(UnfinishedMatchesTest, TheMatchThatWasLeftLastIsOffered) {
    PayForQuickMatch();
    CCheckPointData test = *S::GetPaidMatchSetup(ModeInfoOf(Mode::QuickMatch).MatchSetUpKey);
    test.m_GameMode = Mode::TestMatch;
    S::SetCheckPointDataGameMode(test);
    Preferences::Set("OpenMatches",
                     S::GetMatchFileNameFromGameMode(Mode::QuickMatch) + '\n' + S::GetMatchFileNameFromGameMode(Mode::TestMatch));
    const auto offered = [] { return UnfinishedMatches::ModeOf(UnfinishedMatches::FindLastUnfinishedMatch().value()); };
    EXPECT_EQ(offered(), Mode::TestMatch);
    ShowMenu("tap \"QUICK MATCH\"\nwait \"YOUR LAST MATCH\"\npause 0.5\ntap \"GO ON\"\nwait \"CALL THE TOSS\"\npause 0.5\ntap "
             "Home\nwait \"YOUR MATCH WAITS\"");
    EXPECT_EQ(offered(), Mode::QuickMatch);
}

TEST_F(UnfinishedMatchesTest, ADamagedSaveIsNotOffered) {
    GameDataFolder::Write(S::GetMatchFileNameFromGameMode(Mode::QuickMatch), "CMatchData\nhalf a fi");
    CarryOutSteps("tap \"QUICK MATCH\"\nwait \"A SAVED FILE COULD NOT BE READ. IT WAS SET ASIDE, AND THE GAME GOES ON WITHOUT "
                  "IT.\"\npause 0.5\ntap GENERIC_DB/Ok\nwait \"AGAINST\"");
}

TEST_F(UnfinishedMatchesTest, SomeWaysCostAnAdvert) {
    VQ_UIManager::Instance()
        ->GetPage<CResumeMatch>(VQ_UIPage_EUIPageId::RESUME_MATCH_PAGE)
        ->m_WatchAdRetryModes.push_back({Mode::QuickMatch, "go_on"});
    PayForQuickMatch();
    const auto watch = [this](bool isThere) {
        Options options = Application::Arguments();
        options.HasRewardedAdverts = isThere;
        Application::SetArguments(options);
        CarryOutSteps("tap Open\nwait \"WATCH A VIDEO?\"\npause 0.5\ntap \"YES\"\npause 1");
    };
    watch(false);
    CarryOutSteps("wait \"NO VIDEO\"\ntap GENERIC_DB/Ok\npause 0.5\nwait \"YOUR MATCH WAITS\"");
    watch(true);
    CarryOutSteps("wait \"CALL THE TOSS\"");
}
