// The career: its drills with a hand that plays them, and the way from the first step to the last.
#include "batting/CBatsmanModuleHandler.h"
#include "batting/CBatsmenRunningModuleHandler.h"
#include "bowling/CBowlingData.h"
#include "match/WholeMatch.h"
#include "modes/BasicBowlingTrainingManager.h"
#include "modes/BattingDrills.h"
#include "modes/CCareerModeManager.h"
#include "modes/CareerMap.h"
#include "modes/CareerResult.h"
#include "officials/CCameraSetting.h"
#include "platform/rendering/Rendering.h"

class Careers : public WholeMatch {
protected:
    Ref<CCareerModeManager> Manager;
    void SetUp() override {
        WholeMatch::SetUp();
        Log::IsOn = true;
        S::m_userPlayedTutorial = true;
        Manager = CCareerModeManager::Instance;
        ASSERT_TRUE(Manager && Manager->m_ChaptersConfig);
    }
    const Node& Choose(int chapter, int step) {
        const Node& node = Manager->m_ChaptersConfig->GetNodeFromChapter({chapter, step});
        Manager->m_SelectedMatch = {chapter, step, node.m_Title, node.m_ObjectiveDescription};
        return node;
    }
    void Begin(int chapter, int step) {
        Choose(chapter, step);
        Manager->a_PlayMatch();
    }
    static bool HasResult() { return static_cast<bool>(Shown(Page::CAREERMODE_RESULT_PAGE)); }
    static bool IsOnTheMap() {
        return Shown(Page::CAREER_MODE_SELECTION_PAGE) && !CSceneLoadingHandler::Instance()->IsLeavingMatch();
    }
    void BackToTheMap() {
        Shown(Page::CAREERMODE_RESULT_PAGE).As<CCareerModeResultPage>()->OnOkButtonClicked();
        ASSERT_TRUE(Wait(IsOnTheMap, 60));
        Pass(1);
    }

    // Plays a drill as somebody who has read its goal.
    void PlayDrill(int chapter, int step, bool isAsleep = false) {
        const Node& node = Choose(chapter, step);
        Manager->a_PlayMatch();
        const auto hub = CGameModuleHandler::Instance();
        bool hasBowled = false;
        int running = 0;
        for (int frame = 0; frame < 60 * 60 * 10 && !HasResult(); ++frame) {
            Frames(1);
            if (isAsleep && S::IsPlayerBatting) continue;
            if (Shown(Page::BATTING_CONTROL_PAGE)) Strike(node);
            running = S::m_bBallHit && S::m_canBatsmenRun ? running + 1 : 0;
            using Input = BatsmenInputEnum;
            if (Manager->IsRunningDrill() && hub->GetNonStriker()) {
                if (running == 10 || (node.m_RunningTrainingData.m_RunsOnOneBall > 1 && running == 120))
                    hub->BatsmenRunningModuleHandler()->RegisterInput(Input::Run);
                if (running == 50 && node.m_BattingTrainingMode == TrainingModeType::CancelRunTraining)
                    hub->BatsmenRunningModuleHandler()->RegisterInput(Input::CancelRun);
            }
            const bool isReady = Shown(Page::BOWLING_CONTROL_PAGE) && CBowlingFSM::Instance()->m_currentState->m_stateEvent ==
                                                                          CBowlingState_EStateEvents::BowlingIdleState;
            if (!isReady) hasBowled = false;
            if (isReady && frame % 60 == 0 && !std::exchange(hasBowled, true)) BowlAsAsked(node);
        }
        ASSERT_TRUE(HasResult()) << node.m_Title << " has no end";
    }
    void Strike(const Node& node) {
        const auto page = Shown(Page::BATTING_CONTROL_PAGE).As<CNewBattingControlPage>();
        Vec3 way(-0.4f, 0, -1);
        if (const auto drill = FindFirst<RegionTrainingManager>(); drill && !drill->regionidList.empty()) {
            const float turn =
                glm::radians(static_cast<float>(drill->regionidList[drill->regionidList.size() / 2]) * 30 + 15 - 180);
            way = {std::sin(turn), 0, std::cos(turn)};
        }
        if (const auto targets = FindFirst<ObjectHitTrainingManager>(); targets && !targets->m_HitObjectsList.empty())
            way = Normalised(targets->m_HitObjectsList.front()->Object().Position() - Vec3(0, 0, 9));
        page->JoystickDirection = CCameraSetting::m_SwitchInGameCamera ? Vec2(way.x, way.z) : Vec2(-way.x, -way.z);
        const bool wantsSix = node.m_BattingTrainingMode == TrainingModeType::BoundryHit &&
                              node.m_BoundryTrainingData.m_BoundryType == CBallDataVO_eBallBoundryType::six;
        const auto ball = CGameModuleHandler::Instance()->BallModuleHandler()->Ball();
        const auto flight = CBallFSM::Instance() ? CBallFSM::Instance()->CurrentState() : Ref<CBallState>();
        const bool isBowled = ball && flight && flight->m_stateEvent == CBallState_StateEvents::BowlingProjectile;
        if (!isBowled) HasStruck = false;
        if (!isBowled || HasStruck || ball->Object().Position().z < 3) return;
        HasStruck = true;
        wantsSix ? page->OnLoftButtonClicked() : page->OnStrokeButtonClicked();
    }
    void BowlAsAsked(const Node& node) {
        const auto& record = node.m_BasicBowlingTrainingData;
        const auto hub = CGameModuleHandler::Instance();
        const auto drill = FindFirst<BasicBowlingTrainingManager>();
        Vec3 at(0, 0, 6);
        if (!record.m_PitchRegionsToCheck.empty())
            for (float z = 0; z < 12; z += 0.1f)
                if (BasicBowlingTrainingManager::GetPitchRegion(record.m_BowlerType, {0, 0, z}) ==
                        record.m_PitchRegionsToCheck.front().m_PitchRegion &&
                    BasicBowlingTrainingManager::GetPitchRegion(record.m_BowlerType, {0, 0, z + 0.3f}) ==
                        record.m_PitchRegionsToCheck.front().m_PitchRegion) {
                    at.z = z + 0.15f;
                    break;
                }
        if (drill->m_CurrentBowlingSideToCheck)
            hub->BowlingData()->bowlingSide = drill->m_CurrentBowlingSideToCheck->m_BowlingSide;
        const bool isLeg = drill->ballsCount % 2;
        CBowlingInput_DPad::OnInputComplete(at, record.m_SpinTypesToCheck.empty() ? 0 : isLeg ? -0.8f : 0.8f, 0.7f);
    }
};

// Which steps does the hand reach, and how? MEASURE=chapter [STEP=3] [TRIES=3] build/tests --gtest_filter=Careers.Measure
TEST_F(Careers, Measure) {
    const char* wanted = std::getenv("MEASURE");
    if (!wanted) GTEST_SKIP() << "for the authors of the career";
    const int chapter = std::atoi(wanted) - 1, tries = std::getenv("TRIES") ? std::atoi(std::getenv("TRIES")) : 1;
    const int only = std::getenv("STEP") ? std::atoi(std::getenv("STEP")) - 1 : -1;
    for (int step = 0; step < Manager->m_ChaptersConfig->GetNodeCountInChapter(chapter); ++step) {
        const Node& node = Choose(chapter, step);
        if ((only >= 0 && step != only) || node.m_MatchType == NodeType::CompleteMatch) continue;
        for (int i = 0; i < tries; ++i) {
            if (node.m_MatchType == NodeType::SkillMatch) {
                Begin(chapter, step);
                PlayUntil(HasResult);
            } else {
                PlayDrill(chapter, step);
            }
            std::cout << chapter + 1 << "." << step + 1 << " " << node.m_Title << ": " << (Manager->IsSuccess ? "won" : "lost")
                      << ", " << Manager->taskDone << " of " << Manager->totalTaskToDo << " in " << Manager->ballCount << " balls"
                      << std::endl;
            BackToTheMap();
        }
    }
}

// Every kind of drill can be won by somebody who does what it asks for.
TEST_F(Careers, DrillsAreWon) {
    std::set<std::pair<NodeType, TrainingModeType>> seen;
    const auto& chapters = Manager->m_ChaptersConfig->m_Chapters;
    for (size_t chapter = 0; chapter < chapters.size(); ++chapter)
        for (size_t step = 0; step < chapters[chapter].m_Nodes.size(); ++step) {
            const Node& node = chapters[chapter].m_Nodes[step];
            if (node.m_MatchType > NodeType::BowlingTraining ||
                !seen.emplace(node.m_MatchType, node.m_BattingTrainingMode).second)
                continue;
            SCOPED_TRACE(node.m_Title);
            for (int i = 0; i < 8; ++i) {
                PlayDrill(static_cast<int>(chapter), static_cast<int>(step));
                const bool isWon = Manager->IsSuccess;
                BackToTheMap();
                if (isWon) break;
                ASSERT_LT(i, 7) << "the hand never reaches its goal";
            }
        }
    EXPECT_EQ(seen.size(), 9);
}

TEST_F(Careers, ALostDrillIsTriedAgainAndALeftOneLeavesNothingBehind) {
    const auto isUntouched = [this] {
        return !FindFirst<BaseTrainingManager>() && !Manager->isFieldingEnabled && Manager->CurrentNodeType == NodeType::None &&
               Manager->currentShotType == ShotType::None && Manager->IsBattingEnabled && Time::Scale() == 1;
    };
    const bool camera = CCameraSetting::m_SwitchInGameCamera;
    PlayDrill(0, 0, true);
    EXPECT_FALSE(Manager->IsSuccess);
    EXPECT_TRUE(isUntouched());
    Shown(Page::CAREERMODE_RESULT_PAGE).As<CCareerModeResultPage>()->OnRetryButtonClick();
    ASSERT_TRUE(Wait([] { return static_cast<bool>(Shown(Page::BATTING_CONTROL_PAGE)); }, 60));
    EXPECT_EQ(Manager->ballCount, 0);
    EXPECT_TRUE(Game->MainCamera()->IsEnabled()) << "nothing is seen of the second try";
    EXPECT_TRUE(FindFirst<BaseTrainingManager>());
    Pass(1);
    GameplayManager::Instance()->OnPauseButtonClicked();
    Do("wait \"QUIT MATCH\"\ntap \"QUIT MATCH\"\nwait Panel/Yes\ntap Panel/Yes");
    ASSERT_TRUE(Wait(IsOnTheMap, 60));
    Pass(1);
    EXPECT_TRUE(isUntouched());
    EXPECT_EQ(CCameraSetting::m_SwitchInGameCamera, camera);
    EXPECT_FALSE(Manager->GetProgressData().IsUnlocked(0, 1));
}

TEST_F(Careers, AWholeMatchLeadsBackToTheMap) {
    Begin(0, 7);
    ASSERT_TRUE(Wait([this] {
        return Game->IsCurrentState(CGameState_StateEvents::TOSS_STATE) && Score->m_OpponentMatchData->m_TeamData.size() == 11 &&
               VQ_UIManager::Instance()->GetPagebyID(Page::BattingSelection_PAGE);
    }));
    Game->TossPlayerSelectedBattingCallback();
    PlayUntil(IsOnTheMap);
    EXPECT_EQ(Manager->IsSuccess, Score->MatchResult == CWorldTourTeam_EMatchStatus::WIN);
    EXPECT_GE(Score->m_OpponentMatchData->m_BallsBowled, 1);
}

// Each step begins and can be played; it is then decided, so that the next one opens.
TEST_F(Careers, LeadFromTheFirstStepToTheLast) {
    const auto& chapters = Manager->m_ChaptersConfig->m_Chapters;
    ASSERT_GE(chapters.size(), 5);
    Game->ChangeStateToCareerMode();
    ASSERT_TRUE(Wait(IsOnTheMap));
    for (size_t chapter = 0; chapter < chapters.size(); ++chapter) {
        ASSERT_GE(chapters[chapter].m_Nodes.size(), 8);
        for (size_t step = 0; step < chapters[chapter].m_Nodes.size(); ++step) {
            const auto map = Shown(Page::CAREER_MODE_SELECTION_PAGE).As<CCareerModeSelection>();
            ASSERT_TRUE(map);
            map->m_AllChapters.at(chapter)->OnClick();
            map->m_MatchesPool.at(step)->OnClick();
            const Node& node = chapters[chapter].m_Nodes[step];
            SCOPED_TRACE(node.m_Title);
            ASSERT_TRUE(map->m_PlayCareerMode->IsUsable) << "it is locked";
            EXPECT_EQ(Manager->m_SelectedMatch.m_Match, static_cast<int>(step));
            map->OnClickPlay();
            if (node.m_MatchType == NodeType::CompleteMatch) {
                ASSERT_TRUE(Wait([this] { return Game->IsCurrentState(CGameState_StateEvents::TOSS_STATE); }, 60));
                ASSERT_TRUE(Wait([this] {
                    return Score->m_OpponentMatchData->m_TeamData.size() == 11 &&
                           VQ_UIManager::Instance()->GetPagebyID(Page::BattingSelection_PAGE);
                }));
                Game->TossPlayerSelectedBattingCallback();
            }
            PlayUntil([] {
                return !Shown(Page::CAREERMODE_INSTRUCTION_PAGE) &&
                       (Shown(Page::BATTING_CONTROL_PAGE) || Shown(Page::BOWLING_CONTROL_PAGE));
            });
            Pass(0.5f);
            if (node.m_MatchType <= NodeType::BowlingTraining) {
                Manager->OnTrainingEnd(true);
            } else {
                Manager->OnMatchEnd(CWorldTourTeam_EMatchStatus::WIN);
                CGameModuleHandler::Instance()->InGameChangeStateTo(CInGameState_StateEvents::CareerModeResultState);
            }
            ASSERT_TRUE(Wait(HasResult));
            BackToTheMap();
        }
    }
    EXPECT_TRUE(Manager->GetProgressData().IsUnlocked(static_cast<int>(chapters.size())));
}

TEST_F(Careers, OnlyTheNewestStepOpensAnother) {
    const auto win = [this](int chapter, int step) {
        Manager->m_CurrentChapterIndex = chapter;
        Manager->m_CurrentMatchIndex = step;
        CCareerModeManager::SetActive(chapter, step);
        Manager->OnMatchEnd(CWorldTourTeam_EMatchStatus::WIN);
    };
    EXPECT_TRUE(Manager->GetProgressData().IsUnlocked(0, 0));
    EXPECT_EQ(S::GetCareermodeProgressData(),
              R"({"chapters":[{"Id":0,"status":1,"matches":[{"Id":0,"ChapterId":0,"status":1}]}]})");
    win(0, 0);
    EXPECT_TRUE(Manager->GetProgressData().IsUnlocked(0, 1));
    EXPECT_EQ(CCareerModeManager::ActiveMatchId(), 1);
    win(0, 0);
    EXPECT_FALSE(Manager->GetProgressData().IsUnlocked(0, 2));
    for (int step = 1; step < 8; ++step) win(0, step);
    EXPECT_TRUE(Manager->GetProgressData().IsUnlocked(1, 0));
    const std::string before = S::GetCareermodeProgressData();
    win(0, 7);
    EXPECT_EQ(S::GetCareermodeProgressData(), before);
    S::SetCareermodeProgressData("{ not a career");
    win(1, 0);
    EXPECT_TRUE(Manager->GetProgressData().IsUnlocked(0, 0));
    EXPECT_EQ(Preferences::Get("UnreadableCareerProgress", ""), "{ not a career");
}

TEST(CareerDrills, KnowRegionsAndLengths) {
    RegionType regions;
    regions.R0 = regions.R3 = true;
    EXPECT_EQ(RegionTrainingManager::IdsOf(regions, CPlayerModel_EPlayerHandness::Right), (std::vector<int16_t>{0, 3}));
    EXPECT_EQ(RegionTrainingManager::IdsOf(regions, CPlayerModel_EPlayerHandness::Left), (std::vector<int16_t>{11, 8}));
    using enum CGameSettings_eBallPitchingRegion;
    const struct {
        bool IsFast;
        int Cell;
        bool IsBeyond;
        CGameSettings_eBallPitchingRegion Region;
    } cases[] = {{true, 0, false, Very_Short}, {true, 8, false, Full},   {false, 8, false, Yorker},    {true, 10, false, Yorker},
                 {true, 12, false, Full_Toss}, {false, 11, false, Good}, {false, 11, true, Full_Toss}, {true, -1, false, Good}};
    for (const auto& [isFast, cell, isBeyond, region] : cases)
        EXPECT_EQ(BasicBowlingTrainingManager::RegionOfCell(isFast, cell, isBeyond), region) << isFast << " " << cell;
}
