#include "batting/CBatsman.h"
#include "data/CGameSettings_Innings.h"
#include "data/CGameSettings_Progress.h"
#include "flow/CGameFSM.h"
#include "foundation/Choices.h"
#include "foundation/EUIPageId.h"
#include "foundation/GameModes.h"
#include "foundation/VQ_UIManager.h"
#include "match_screens/CNewInGameScoreHud.h"
#include "match_screens/CNewIngameEventPopups.h"
#include "match_screens/CNewOverCompleteIndicator.h"
#include "platform/core/Describe.h"
#include "platform/interface/Interface.h"
#include "scoring/Milestones.h"
#include "scoring/Scores.h"

using Id = VQ_UIPage_EUIPageId;

class ScoreDisplayTest : public Scores {
protected:
    Ref<CNewInGameScoreHud> Board;
    void SetUp() override {
        Scores::SetUp();
        SceneObject::Create("Pages")->Add<VQ_UIManager>();
        OpenScene("GameplayUIScene", true);
        for (const auto& [batsman, place] : {std::pair(Batsmen->m_Striker, 0), std::pair(Batsmen->m_NonStriker, 1)})
            batsman->SetQBPlayer(ScoreManager->m_UserMatchData->m_TeamData[static_cast<size_t>(place)]->m_ModelPlayer);
        VQ_UIManager::Instance()->ShowPage(Id::INGAME_SCORE_HUD_PAGE);
        Board = VQ_UIManager::Instance()->GetPage<CNewInGameScoreHud>(Id::INGAME_SCORE_HUD_PAGE);
        Board->InitBatsmanInformation();
    }
    void Score(int striker, int nonStriker, int total) {
        auto& side = *ScoreManager->m_UserMatchData;
        side.m_TeamData[0]->m_RunsScored = static_cast<int16_t>(striker);
        side.m_TeamData[1]->m_RunsScored = static_cast<int16_t>(nonStriker);
        side.m_TotalScore = static_cast<int16_t>(total);
        Board->UpdateInGameScoreHUD();
    }
};

TEST_F(ScoreDisplayTest, TellsTheMatch) {
    ScoreManager->m_UserMatchData->m_TotalWickets = 3;
    ScoreManager->m_OpponentMatchData->m_BallsBowled = 27;
    ScoreManager->m_OpponentMatchData->m_TeamData[1]->m_BallsBowled = 14;
    *ScoreManager->m_CurrentOverData = {"1", "1", "0", "4", "1WD", "NB", "6", "1", "2", "1", "1", "WK"};
    Score(37, 12, 87);
    EXPECT_EQ(Board->m_Score->Text, "87/3");
    EXPECT_EQ(Board->m_Overs->Text, "4.3");
    EXPECT_EQ(Board->m_BowlerOver->Text, "(2.2)");
    EXPECT_EQ(Board->m_BatsmanOne.m_RunsScored->Text, "37");
    ASSERT_EQ(Board->oversObject.size(), 10U) << "only the last ten balls have room";
    EXPECT_TRUE(Board->oversObject[0]->Dot->IsActive());
    EXPECT_EQ(Board->oversObject[9]->Run->Text, "W");

    *ScoreManager->m_CurrentOverData = std::vector<std::string>(10, "4NB");
    Score(37, 12, 87);
    AdvanceTime(0.1f);
    const auto rightOf = [](const SceneObject& object) {
        const Rect place = object.Get<Rectangle>()->ScreenArea();
        return place.X + place.Width;
    };
    const auto& newest = Board->oversObject[9]->Object();
    EXPECT_TRUE(newest.IsActive());
    EXPECT_LE(rightOf(newest), rightOf(*Board->m_OverContent) + 1) << "it lies over the other side's flag";
}

TEST_F(ScoreDisplayTest, EachBannerStandsEveryTime) {
    using Banner = CNewIngameEventPopups_eInGamePopUp;
    const auto popups = VQ_UIManager::Instance()->GetPage<CNewIngameEventPopups>(Id::INGAME_EVENT_POPUPS_PAGE);
    for (int time = 1; time <= 3; ++time)
        for (const auto& banner : popups->EventPopUps) {
            bool isOver = false;
            popups->InitializeEventPopUp(banner.PopUpType, [&](Banner) { isOver = true; }, {});
            VQ_UIManager::Instance()->ShowPage(Id::INGAME_EVENT_POPUPS_PAGE);
            int seen = 0;
            for (int frame = 0; frame < 100 && !isOver; ++frame) {
                AdvanceFrames(1, 0.05f);
                seen += !isOver && banner.Object->IsActive() && banner.Object->Get<Group>()->Alpha > 0.9f;
            }
            EXPECT_TRUE(isOver);
            EXPECT_GE(seen, 3) << NameOf(banner.PopUpType) << ", time " << time;
            VQ_UIManager::Instance()->HidePage(Id::INGAME_EVENT_POPUPS_PAGE);
        }
}

TEST_F(ScoreDisplayTest, ABannerEndsNoOther) {
    using Banner = CNewIngameEventPopups_eInGamePopUp;
    const auto popups = VQ_UIManager::Instance()->GetPage<CNewIngameEventPopups>(Id::INGAME_EVENT_POPUPS_PAGE);
    const auto hide = [](Banner) { VQ_UIManager::Instance()->HidePage(Id::INGAME_EVENT_POPUPS_PAGE); };
    bool mayGoOn = false;
    popups->InitializeEventPopUp(Banner::NoBall, hide, [&](Banner) { mayGoOn = true; });
    popups->ShowPage();
    ASSERT_TRUE(WaitUntil([&] { return mayGoOn; }));
    VQ_UIManager::Instance()->HideAllpages();
    popups->InitializeEventPopUp(Banner::FreeHit, hide, {});
    popups->ShowPage();
    AdvanceTime(1);
    EXPECT_TRUE(popups->m_PopUpToShow->IsActiveInScene());
    AdvanceTime(2);
    EXPECT_FALSE(popups->m_PopUpToShow->IsActiveInScene());
}

TEST_F(ScoreDisplayTest, OneMilestoneABall) {
    auto& reached = *ScoreManager->m_UserMatchData->m_Century;
    Score(54, 30, 100);
    EXPECT_TRUE(reached.teamhalfcentury && !reached.teamcentury);
    EXPECT_TRUE(reached.Strikerquatercentury && !reached.NonStrikerquatercentury && !reached.Strikerhalfcentury);
    Score(54, 30, 100);
    EXPECT_TRUE(reached.teamcentury && reached.NonStrikerquatercentury && !reached.Strikerhalfcentury);
}

TEST_F(ScoreDisplayTest, EveryBatsmansFiftyIsToldOnce) {
    const auto told = [&](int place) {
        const auto& side = *ScoreManager->m_UserMatchData;
        return !Milestones::IsAnnouncementDue(*side.m_TeamData[static_cast<size_t>(place)], 50);
    };
    Score(49, 0, 49);
    Score(50, 0, 50);
    Score(50, 0, 50);
    EXPECT_TRUE(told(0));
    const int experience = S::GetPlayerXp();
    Batsmen->m_Striker->SetQBPlayer(ScoreManager->m_UserMatchData->m_TeamData[1]->m_ModelPlayer); // the batsmen have changed ends
    Batsmen->m_NonStriker->SetQBPlayer(ScoreManager->m_UserMatchData->m_TeamData[0]->m_ModelPlayer);
    Score(51, 0, 51);
    EXPECT_EQ(S::GetPlayerXp(), experience) << "he is praised again at the other end";
    Batsmen->m_Striker->SetQBPlayer(ScoreManager->m_UserMatchData->m_TeamData[2]->m_ModelPlayer);
    ScoreManager->m_UserMatchData->m_TeamData[2]->m_RunsScored = 49;
    Score(51, 0, 100);
    ScoreManager->m_UserMatchData->m_TeamData[2]->m_RunsScored = 50;
    EXPECT_FALSE(told(2));
    Score(51, 0, 101);
    EXPECT_TRUE(told(2)) << "the third man's is no less";
}

TEST_F(ScoreDisplayTest, WhatTheComputerReachedIsNotToldLater) {
    auto& side = *ScoreManager->m_UserMatchData;
    side.m_TotalScore = 103; // the computer has played on from 0, as AutoPlaySim does
    Board->InitBatsmanInformation();
    EXPECT_TRUE(side.m_Century->teamhalfcentury && side.m_Century->teamcentury) << "'Fifty up for the team', at 103";
    EXPECT_FALSE(side.m_Century->teamdoublecentury);
}

TEST_F(ScoreDisplayTest, LinesFollowEachOther) {
    GameStatus lines;
    lines.m_FirstInning.SetRunRate("7.25");
    lines.m_FirstInning.SetProjectedScore(5.4f);
    EXPECT_EQ(lines.m_FirstInning.GetStatus(), "PROJECTED SCORE <b>05</b>");
    EXPECT_EQ(lines.m_FirstInning.GetStatus(), "RUN RATE <b>7.25</b>");
    S::ECurrentInning = Innings::SecondInning;
    ScoreManager->m_OpponentMatchData->m_TotalScore = 150;
    ScoreManager->m_OpponentMatchData->m_BallsBowled = 60;
    ScoreManager->m_UserMatchData->m_TotalScore = 120;
    Board->UpdateMatchDescription();
    EXPECT_EQ(Board->m_MatchDescriptions->Text, "SCORE <b>31</b> RUNS FROM <b>60</b> BALLS");
    // In the third and fourth innings of a test match, one of the lines shown in turn tells how many overs are left today.
    CGameFSM::S_FSM->CurrentGameMode = CGameFSM::EGameMode::TestMatch;
    S::ECurrentInning = Innings::ThirdInning;
    S::MaxBallToLoopAGame = 60;
    for (const auto& [played, left] : {std::pair<int16_t, const char*>(0, "10 overs"), {24, "6 overs"}, {55, "1 over"}}) {
        S::t_DayBallsPlayedCount_TestMatch = played;
        Board->UpdateMatchDescription();
        EXPECT_EQ(Board->m_GameStats.m_ThirdInning.status.back(), std::string("Remaining ") + left);
    }
    // In the last innings, the bowling user reads what the batting side still needs.
    S::ECurrentInning = Innings::FourthInning;
    S::IsPlayerBatting = false;
    ScoreManager->m_UserMatchData->m_TotalScore = 150;
    ScoreManager->m_OpponentMatchData->m_TotalScore = 120;
    Board->UpdateMatchDescription();
    EXPECT_TRUE(Board->m_GameStats.m_FourthInning.status.front().ends_with("THEY NEED <b>31</b>"));
}

TEST_F(ScoreDisplayTest, OverEndsWithWhatIsNeeded) {
    *ScoreManager->m_CurrentOverData = {"1", "4", "WK1"};
    // After a wicket with the last ball of an over, the next batsman comes in before the page opens. This clears the over's
    // symbols, but the page must still show them.
    ScoreManager->ResetThisOverData(false);
    VQ_UIManager::Instance()->ShowPage(Id::OVER_COMPLETE_INDICATOR_PAGE);
    const auto page = VQ_UIManager::Instance()->GetPage<CNewOverCompleteIndicator>(Id::OVER_COMPLETE_INDICATOR_PAGE);
    ASSERT_EQ(page->m_RunTemplateList.size(), 3U);
    EXPECT_EQ(page->m_RunTemplateList[2]->Run->Text, "W1");
    const auto sumUp = [&](int total) {
        ScoreManager->m_UserMatchData->m_TotalScore = static_cast<int16_t>(total);
        page->SetValues({}, 10, "A", "Right Arm Fast", 0, 0, 0, 0, "B", "Right Arm Fast", 0, 0, 50, 50);
    };
    ScoreManager->m_OpponentMatchData->m_BallsBowled = 60;
    ScoreManager->m_CurrentRunRate = "7.2";
    sumUp(72);
    EXPECT_EQ(page->m_ProjectedRPO_3->Text, "11 AN OVER: 182");
    S::ECurrentInning = Innings::SecondInning;
    ScoreManager->m_OpponentMatchData->m_TotalScore = 150;
    sumUp(120);
    EXPECT_EQ(page->m_RunsRequired->Text + page->lbl_RunsRequired->Text, "31RUNS FROM");
    sumUp(150);
    EXPECT_EQ(page->m_RunsRequired->Text + page->lbl_RunsRequired->Text, "1RUN FROM");
    sumUp(153);
    EXPECT_FALSE(page->m_PanelRunsRequired->IsActive());
    EXPECT_EQ(page->txt_Lead_Runs->Text + page->lbl_Lead_Runs->Text, "2RUNS");
}
