// The career: its drills, played by a simulated user, and the way from the first step to the last.
#include "batting/CBatsman.h"
#include "batting/CBatsmanModuleHandler.h"
#include "batting/CBatsmenRunningModuleHandler.h"
#include "batting/CNewBattingControlPage.h"
#include "batting/StrokeNote.h"
#include "bowling/BowlingEnums.h"
#include "bowling/CBall.h"
#include "bowling/CBallFSM.h"
#include "bowling/CBallModuleHandler.h"
#include "bowling/CBowlingData.h"
#include "bowling/CBowlingFSM.h"
#include "bowling/CBowlingInput_DPad.h"
#include "bowling/CBowlingMeter.h"
#include "bowling/CBowlingModuleHandler.h"
#include "bowling/CBowlingPrecisionMeter.h"
#include "bowling/CNewBowlingControlPage.h"
#include "bowling/MinipitchBowlingControl.h"
#include "data/BattingEnums.h"
#include "data/CGameSettings_Cards.h"
#include "data/CGameSettings_Delivery.h"
#include "data/CGameSettings_Innings.h"
#include "data/CGameSettings_Match.h"
#include "data/CGameSettings_Preferences.h"
#include "data/CGameSettings_Progress.h"
#include "data/CGameSettings_Running.h"
#include "data/CGameSettings_Sides.h"
#include "data/CPlayerModel.h"
#include "data/CPlayerModelEnums.h"
#include "data/CQBModelPlayer.h"
#include "data/CQBModelPlayerEnums.h"
#include "data/DataManager.h"
#include "data/SerializedSave.h"
#include "economy/PlayerCard.h"
#include "fielding/CFieldingModuleHandler.h"
#include "flow/CGameFSM.h"
#include "flow/CGameFSMEnums.h"
#include "flow/CSceneLoadingHandler.h"
#include "foundation/EUIPageId.h"
#include "foundation/ModeEnums.h"
#include "foundation/VQ_UIManager.h"
#include "liveops/CRewardDB.h"
#include "liveops/CRewardPopupPage.h"
#include "match/CGameModuleHandler.h"
#include "match/CInGameStateEnums.h"
#include "match/GameplayManager.h"
#include "match/WholeMatch.h"
#include "menus/SquadPages.h"
#include "modes/BasicBowlingTrainingManager.h"
#include "modes/BattingDrills.h"
#include "modes/CCareerModeManager.h"
#include "modes/CareerMap.h"
#include "modes/CareerModeScenarioData.h"
#include "modes/CareerResult.h"
#include "modes/DrillMap.h"
#include "modes/Nets.h"
#include "officials/CCameraSetting.h"
#include "platform/application/Application.h"
#include "platform/assets/Assets.h"
#include "platform/audio/Audio.h"
#include "platform/core/Describe.h"
#include "platform/core/Engine.h"
#include "platform/core/Random.h"
#include "platform/core/Scenes.h"
#include "platform/input/Input.h"
#include "platform/interface/Interface.h"
#include "platform/rendering/Rendering.h"
#include "platform/services/ServiceRequestQueue.h"
#include "platform/storage/Storage.h"
#include "presentation/CBackgroundMusic.h"
#include "presentation/CGameSoundManager.h"
#include "presentation/MenuSounds.h"
#include "scoring/CBallDataVO.h"
#include "scoring/CMatchData.h"
#include "scoring/CMatchDataVO.h"
#include "scoring/CMatchScoreManager.h"
#include "scoring/CTeamDataVO.h"
#include "scoring/ScoringEnums.h"
#include "services/PlatformServices.h"
#include "tournaments/TournamentEnums.h"

using Tavmo::Framework::PlatformServices::IUserDataService;

class Careers : public WholeMatch {
protected:
    Ref<CCareerModeManager> Manager;
    void SetUp() override {
        WholeMatch::SetUp();
        Log::IsEnabled = true;
        S::m_userPlayedTutorial = true;
        Manager = CCareerModeManager::Instance;
        ASSERT_TRUE(Manager && Manager->m_ChaptersConfig);
    }
    const Node& SelectCareerStep(int chapter, int step) {
        const Node& node = Manager->m_ChaptersConfig->GetNodeFromChapter({chapter, step});
        Manager->m_SelectedMatch = {chapter, step, node.m_Title, node.m_ObjectiveDescription};
        return node;
    }
    std::vector<std::pair<int, int>> FindChapterAndStepOfEachDrill() const { // pairs of chapter and step
        std::map<std::pair<NodeType, TrainingModeType>, std::pair<int, int>> found;
        const auto& chapters = Manager->m_ChaptersConfig->m_Chapters;
        for (size_t chapter = 0; chapter < chapters.size(); ++chapter)
            for (size_t step = 0; step < chapters[chapter].m_Nodes.size(); ++step)
                if (const Node& node = chapters[chapter].m_Nodes[step]; node.m_MatchType <= NodeType::BowlingTraining)
                    found.emplace(std::pair(node.m_MatchType, node.m_BattingTrainingMode),
                                  std::pair(static_cast<int>(chapter), static_cast<int>(step)));
        std::vector<std::pair<int, int>> drills;
        for (const auto& [kind, place] : found) drills.push_back(place);
        return drills;
    }
    static void MakeWicketKeeper(std::vector<PlayerCard>& cards, int id) {
        using Role = CQBModelPlayer_EPlayerType;
        for (PlayerCard& card : cards)
            if (card.m_PlayerId == id)
                card.m_playerType = Role::WicketKeeper;
            else if (card.m_playerType == Role::WicketKeeper)
                card.m_playerType = Role::Batsman;
    }
    void StartStep(int chapter, int step) {
        SelectCareerStep(chapter, step);
        Manager->a_PlayMatch();
    }
    static bool IsResultShown() { return Shown(Page::CAREERMODE_RESULT_PAGE) || Shown(Page::CAREERMODE_REWARD_DB); }
    static bool IsCareerMapShown() {
        return Shown(Page::CAREER_MODE_SELECTION_PAGE) && !CSceneLoadingHandler::Instance()->IsLeavingMatch();
    }
    void ReturnToCareerMap() {
        const auto press = [this](Page page, auto button) {
            ASSERT_TRUE(WaitUntil([page] { return static_cast<bool>(Shown(page)); })) << NameOf(page);
            button(Shown(page));
        };
        EXPECT_EQ(static_cast<bool>(Shown(Page::CAREERMODE_REWARD_DB)), Manager->IsSuccess);
        if (Manager->IsSuccess) {
            const int coins = S::GetUserCurrency(); // the coins have been paid before the page shows them
            const bool isPaid = Manager->HasUnlockedNextStep;
            press(Page::CAREERMODE_REWARD_DB, [](auto page) { page.template As<CRewardDB>()->OnOkClick(); });
            if (!isPaid) {
                ASSERT_TRUE(WaitUntil(IsCareerMapShown, 60));
                return AdvanceTime(1);
            }
            press(Page::REWARD_POPUP_PAGE, [](auto page) { page.template As<CRewardPopupPage>()->OnRewardButtonClick(); });
            press(Page::REWARDED_CARDS_COLLECT_PAGE,
                  [](auto page) { page.template As<CRewardedCardsCollectPage>()->OnNextButtonClick(); });
            EXPECT_EQ(S::GetUserCurrency(), coins);
        } else {
            press(Page::CAREERMODE_RESULT_PAGE,
                  [](auto page) { page.template As<CCareerModeResultPage>()->OnOkButtonClicked(); });
        }
        ASSERT_TRUE(WaitUntil(IsCareerMapShown, 60));
        AdvanceTime(1);
    }

    static void StoreQuickMatchTeam(int teamId) { // stores the team as the team selection of a quick match does
        const auto mode = std::exchange(S::m_CurrentTeamIdMode, S::TeamIdMode::QuickMatch);
        S::SetUserTeamID(teamId);
        S::m_CurrentTeamIdMode = mode;
    }
    // India plays the career's scripted matches, with the eleven that the user chose when it was his own team.
    static constexpr int India = 40009;
    void StoreElevenOfIndia(const S::PlayerCards& cards) const {
        S::m_CurrentTeamIdMode = S::TeamIdMode::QuickMatch;
        StoreQuickMatchTeam(India);
        S::SetPlayerCardsOnServer(India, cards);
        StoreQuickMatchTeam(UserTeamId);
    }
    void UnlockCareerStepsUpTo(int chapter, int step) { // as if the user had won all steps before this one
        CMProgressData before = CMProgressData::CreateForNewUser();
        for (int i = 0; i <= chapter; ++i) {
            if (i > 0) before.chapters.push_back({i, Career::Status::Unlocked, {{0, i, Career::Status::Unlocked}}});
            const int last = i < chapter ? Manager->m_ChaptersConfig->GetNodeCountInChapter(i) - 1 : step;
            for (int open = 1; open <= last; ++open)
                before.chapters.back().matches.push_back({open, i, Career::Status::Unlocked});
        }
        S::SetCareermodeProgressData(WriteJson(before));
        Manager->InitializeProgressData();
    }
    std::string LoadCareerProgressFromServer() {
        std::optional<std::string> text;
        bool isHere = false;
        PlatformServices::Instance()->GetService<IUserDataService>()->FetchUpdatedUserDataAndCall(
            "m_CareerModeProgressKey", [&](std::optional<std::string> found) {
                text = std::move(found);
                isHere = true;
            });
        EXPECT_TRUE(WaitUntil([&] { return isHere; }));
        return text.value_or("");
    }

    // Plays a drill like a user who has read its goal. With `isUserIdle`, the user does nothing in batting drills.
    void PlayDrill(int chapter, int step, bool isUserIdle = false) {
        const Node& node = SelectCareerStep(chapter, step);
        Manager->a_PlayMatch();
        PlayToResult(node, isUserIdle);
    }
    void PlayToResult(const Node& node, bool isAsleep = false) {
        if (node.m_MatchType == NodeType::SkillMatch) return PlayUntil(IsResultShown);
        const auto hub = CGameModuleHandler::Instance();
        bool hasBowled = false;
        int running = 0;
        for (int frame = 0; frame < 60 * 60 * 10 && !IsResultShown(); ++frame) {
            AdvanceFrames(1);
            ASSERT_FALSE(IsInPhase(CInGameState_StateEvents::CinematicCutsceneState)) << "a scene interrupts the drill";
            if (isAsleep && S::IsPlayerBatting) continue;
            if (Shown(Page::BATTING_CONTROL_PAGE)) Strike(node);
            if (node.m_BattingTrainingMode == TrainingModeType::MoveBatsmanAlongPitchMarker) AlignBatsmanWithBowlingMarker();
            if (S::m_IsBallDetached)
                ASSERT_EQ(S::IsBowlerSpinner, CBowlingModuleHandler::IsSpinnerBowler(S::CurrentBowlerType)) << "bounces wrongly";
            running = S::m_bBallHit && S::m_canBatsmenRun ? running + 1 : 0;
            using Input = BatsmenInputEnum;
            if (Manager->IsBatsmenRunningDrill() && hub->GetNonStriker()) {
                if (running == 10 || (node.m_RunningTrainingData.m_RunsOnOneBall > 1 && running == 120))
                    hub->BatsmenRunningModuleHandler()->RegisterInput(Input::Run);
                if (running == 50 && node.m_BattingTrainingMode == TrainingModeType::CancelRunTraining)
                    hub->BatsmenRunningModuleHandler()->RegisterInput(Input::CancelRun);
            }
            const bool isReady = Shown(Page::BOWLING_CONTROL_PAGE) && CBowlingFSM::Instance()->m_currentState->m_stateEvent ==
                                                                          CBowlingState_EStateEvents::BowlingIdleState;
            if (!isReady) hasBowled = false;
            if (isReady && frame % 60 == 0 && !std::exchange(hasBowled, true)) BowlForDrill(node);
        }
        ASSERT_TRUE(IsResultShown()) << node.m_Title << " has no end";
    }
    // In matches, the simulated batsman plays into the widest gap, and runs while no fielder is near the ball.
    void Bat() override {
        Vec3 best(0, 0, -1);
        float widest = 0;
        for (int turn = -90; turn <= 90; turn += 5) {
            const float angle = glm::radians(static_cast<float>(turn));
            const Vec3 way(std::sin(angle), 0, -std::cos(angle));
            float gap = 0.7f;
            for (const auto& fielder : CGameModuleHandler::Instance()->getFieldersTransform()) {
                if (!fielder) continue;
                const float cosine = glm::dot(way, Normalised(fielder->Position() - Vec3(0, 0, 9)));
                gap = std::min(gap, std::acos(std::clamp(cosine, -1.0f, 1.0f)));
            }
            if (gap > widest) widest = gap, best = way;
        }
        Strike(best, false);
    }
    void CallRuns() override {
        const auto hub = CGameModuleHandler::Instance();
        if (!S::m_bBallHit || !S::m_canBatsmenRun || !S::IsPlayerBatting || !hub->GetNonStriker()) {
            FramesSinceHit = 0;
            return;
        }
        if (FramesSinceHit++ % 110 != 15) return;
        const Vec3 ball = hub->BallModuleHandler()->Ball()->Object().Position();
        float nearest = 1000;
        for (const auto& fielder : hub->getFieldersTransform())
            if (fielder) nearest = std::min(nearest, glm::distance(fielder->Position(), ball));
        if (nearest > MinFielderDistanceToRun) hub->BatsmenRunningModuleHandler()->RegisterInput(BatsmenInputEnum::Run);
    }
    int FramesSinceHit = 0;
    float MinFielderDistanceToRun = 12;
    void Bowl() override {
        const auto bowler = CBowlingFSM::Instance()->m_currentState;
        if (!bowler || bowler->m_stateEvent != CBowlingState_EStateEvents::BowlingIdleState) return;
        CBowlingInput_DPad::OnInputComplete({0, 0, 6}, 0.5f, 0.7f);
    }
    // Position of the ball along the pitch at which the simulated user hits it, and its largest random error, in metres.
    float BallZAtStroke = 2, MaxRandomTimingErrorMetres = 0;
    // Degrees by which the stroke misses its aim: drawn for each ball, at most `MaxRandomShotErrorDegrees` to either side.
    float ShotErrorDegrees = 0, MaxRandomShotErrorDegrees = 0;
    void Strike(const Node& node) {
        Vec3 way(-0.4f, 0, -1);
        if (const auto drill = FindFirstInScenes<RegionTrainingManager>(); drill && !drill->regionidList.empty()) {
            const float turn =
                glm::radians(static_cast<float>(drill->regionidList[drill->regionidList.size() / 2]) * 30 + 15 - 180);
            way = {std::sin(turn), 0, std::cos(turn)};
        }
        if (const auto targets = FindFirstInScenes<ObjectHitTrainingManager>(); targets && !targets->m_HitObjectsList.empty())
            way = Normalised(targets->m_HitObjectsList.front()->Object().Position() - Vec3(0, 0, 9));
        Strike(way, node.m_BattingTrainingMode == TrainingModeType::BoundryHit &&
                        node.m_BoundryTrainingData.m_BoundryType == CBallDataVO_eBallBoundryType::six);
    }
    void Strike(Vec3 way, bool wantsSix) {
        const auto page = Shown(Page::BATTING_CONTROL_PAGE).As<CNewBattingControlPage>();
        way = FromEuler({0, ShotErrorDegrees, 0}) * way;
        page->JoystickDirection = CCameraSetting::m_SwitchInGameCamera ? Vec2(way.x, way.z) : Vec2(-way.x, -way.z);
        const auto ball = CGameModuleHandler::Instance()->BallModuleHandler()->Ball();
        const auto flight = CBallFSM::Instance() ? CBallFSM::Instance()->CurrentState() : Ref<CBallState>();
        const bool isBowled = ball && flight && flight->m_stateEvent == CBallState_StateEvents::BowlingProjectile;
        if (!isBowled) {
            HasPlayedStroke = false;
            BallZAtStroke = 2 + Random::Shared().Between(-MaxRandomTimingErrorMetres, MaxRandomTimingErrorMetres);
            ShotErrorDegrees = Random::Shared().Between(-MaxRandomShotErrorDegrees, MaxRandomShotErrorDegrees);
        }
        if (!isBowled || HasPlayedStroke || ball->Object().Position().z < BallZAtStroke) return;
        HasPlayedStroke = true;
        wantsSix ? page->OnLoftButtonClicked() : page->OnStrokeButtonClicked();
    }
    static void AlignBatsmanWithBowlingMarker() {
        const auto marker = GameplayManager::Instance()->bowlingMarkerObject;
        const auto striker = CGameModuleHandler::Instance()->GetStriker();
        if (!marker || !striker) return;
        const float way = (marker->Position().x + 0.375f - striker->Object().Position().x) *
                          (CCameraSetting::m_SwitchInGameCamera ? -1.0f : 1.0f);
        SetControl("Keyboard/rightArrow", way < -0.03f);
        SetControl("Keyboard/leftArrow", way > 0.03f);
    }
    void BowlForDrill(const Node& node) {
        const auto& record = node.m_BasicBowlingTrainingData;
        const auto hub = CGameModuleHandler::Instance();
        const auto drill = FindFirstInScenes<BasicBowlingTrainingManager>();
        Vec3 at = record.m_CheckWicket ? Vec3(-0.1f, 0, 8.4f) : Vec3(0, 0, 6);
        // aims at the middle of the marked length
        if (!drill->LengthRangesLeftToBowl.empty())
            at.z = (drill->LengthRangesLeftToBowl.front().first + drill->LengthRangesLeftToBowl.front().second) / 2;
        EXPECT_LE(at.z, 8.6f) << "the pointer of the small pitch does not go so far";
        if (const auto& side = drill->m_CurrentBowlingSideToCheck) {
            hub->BowlingData()->bowlingSide = side->m_BowlingSide;
            const auto& goal = Shown(Page::Nets_Mode_HUD).As<CNetsModeScoreBoardHUD>()->m_MatchObjective->Text;
            EXPECT_EQ(goal.starts_with("Now over"), side->m_BowlingSide == CBowlingData_EBowlingSide::OverTheWicket) << goal;
        }
        const bool isLeg = drill->ballsCount % 2;
        BowlWithControls(at, record.m_SpinTypesToCheck.empty() ? 0 : isLeg ? -0.8f : 0.8f);
    }
    // Bowls with the selected controls. `swing` is the side to which the ball moves after it has pitched, as the user sees it.
    void BowlWithControls(Vec3 at, float swing) {
        const auto page = Shown(Page::BOWLING_CONTROL_PAGE).As<CNewBowlingControlPage>();
        const auto draw = [this](std::initializer_list<Vec2> line) {
            using Phase = TouchEvent::Phase;
            QueueTouch({Phase::Pressed, 0, *line.begin()});
            for (const Vec2 pixel : line) {
                AdvanceFrames(2);
                QueueTouch({Phase::Moved, 0, pixel});
            }
            AdvanceFrames(2);
            QueueTouch({Phase::Released, 0, *std::prev(line.end())});
            AdvanceFrames(2);
        };
        if (S::BowlingControlType == BowlingControlType::Touch_MiniPitch) {
            const auto control = page->_MinipitchBowlingControl;
            const auto pixel = [](const auto& place) { return Vec2(place->Object().Position()); };
            const Rect far = control->TopPitchingRegion->ScreenArea(), near = control->BottomPitchingRegion->ScreenArea();
            const float wanted = near.Y + at.z / 11.2f * (far.Y + far.Height - near.Y);
            control->PitchPointer->Place.y = (wanted - far.Y - far.Height) / far.Height * control->TopPitchingRegion->Extent().y;
            control->OnPointerStop();
            AdvanceFrames(1);
            const auto across = [&](float x) { return far.X + far.Width * (x + 1.2f) / 2.4f; };
            const bool isOver =
                CGameModuleHandler::Instance()->BowlingData()->bowlingSide == CBowlingData_EBowlingSide::OverTheWicket;
            draw({{across(isOver ? -0.4f : 0.4f), pixel(control->bowlingCrease).y - 10},
                  {across(at.x), pixel(control->PitchMarker).y},
                  {across(at.x + swing / 2), pixel(control->battingCrease).y + 10}});
            AdvanceTime(1.1f);
            control->m_PrecisionMeterUI->MovePointerToPerfect();
            control->m_PrecisionMeterButton->Get<Button>()->Click();
        } else if (S::BowlingControlType == BowlingControlType::Touch_BowlingPitch) {
            const Vec2 landing = Vec2(Camera::Main()->ToViewport(at)) * Device::ScreenSize();
            draw({landing, landing + Vec2(swing * 200, 200)});
            CBowlingPrecisionMeter::OnPrecisionPointerStop(100, BowlingPrecisionRegion::Perfect);
        } else {
            CBowlingInput_DPad::OnInputComplete(at, swing, 0.7f);
        }
    }
};

// Measures how often the simulated user wins the steps of a chapter.
// MEASURE=chapter [STEP=3] [TRIES=3] [MISJUDGES=1.5] [MISAIMS=4] [ASLEEP=1] [CONTROL=2] build/tests
// --gtest_filter=Careers.Measure
TEST_F(Careers, Measure) {
    const char* wanted = std::getenv("MEASURE");
    if (!wanted) GTEST_SKIP() << "for the authors of the career";
    const int chapter = std::atoi(wanted) - 1, tries = std::getenv("TRIES") ? std::atoi(std::getenv("TRIES")) : 1;
    if (const char* misjudges = std::getenv("MISJUDGES")) MaxRandomTimingErrorMetres = static_cast<float>(std::atof(misjudges));
    if (const char* misaims = std::getenv("MISAIMS")) MaxRandomShotErrorDegrees = static_cast<float>(std::atof(misaims));
    if (const char* control = std::getenv("CONTROL")) S::BowlingControlType = static_cast<BowlingControlType>(std::atoi(control));
    const char* own = std::getenv("OWN"); // the id of the user's team
    StoreQuickMatchTeam(own ? std::atoi(own) : India);
    const int only = std::getenv("STEP") ? std::atoi(std::getenv("STEP")) - 1 : -1;
    for (int step = 0; step < Manager->m_ChaptersConfig->GetNodeCountInChapter(chapter); ++step) {
        const Node& node = SelectCareerStep(chapter, step);
        if (only >= 0 && step != only) continue;
        const bool isWhole = node.m_MatchType == NodeType::CompleteMatch;
        for (int i = 0; i < tries; ++i) {
            if (isWhole) {
                StartStep(chapter, step);
                ChooseToBatFirst();
                PlayUntil([] { return IsCareerMapShown() || IsResultShown(); });
            } else {
                PlayDrill(chapter, step, std::getenv("ASLEEP"));
            }
            const auto own = Score->m_UserMatchData, theirs = Score->m_OpponentMatchData;
            if (node.m_MatchType >= NodeType::CompleteMatch)
                std::cout << own->m_TotalScore << "/" << own->m_TotalWickets << " (" << own->m_BallsBowled << ") "
                          << theirs->m_TotalScore << "/" << theirs->m_TotalWickets << " (" << theirs->m_BallsBowled << ") ";
            std::cout << chapter + 1 << "." << step + 1 << " " << node.m_Title << ": " << (Manager->IsSuccess ? "won" : "lost")
                      << ", " << Manager->taskDone << " of " << Manager->totalTaskToDo << " in " << Manager->ballCount << " balls"
                      << std::endl;
            if (IsResultShown()) ReturnToCareerMap();
        }
    }
}

// The drill must also work as the first thing that is played after the start of the game.
TEST_F(Careers, ABowlerMayBeginWithNobodyBeforeHim) {
    PlayDrill(0, 2);
    EXPECT_TRUE(Manager->IsSuccess);
}

// The team's own bowler is left-handed, but this drill asks for a right-handed one.
TEST_F(Careers, TheBallLeavesTheHandThatBowls) {
    StartStep(0, 0);
    ASSERT_TRUE(WaitUntil([] { return S::m_IsBallDetached; }, 60));
    EXPECT_GT(CGameModuleHandler::Instance()->BowlingData()->startPosition.y, 1.5f);
}

TEST_F(Careers, WhoeverDoesWellWhatADrillAsksWinsIt) {
    const auto play = [this](int chapter, int step) {
        PlayDrill(chapter, step);
        EXPECT_TRUE(Manager->IsSuccess) << Manager->m_SelectedMatch.m_Title;
        EXPECT_EQ(Manager->ballCount, Manager->totalTaskToDo)
            << Manager->m_SelectedMatch.m_Title << ": every ball was a good one";
        ReturnToCareerMap();
    };
    play(3, 1); // a drill for two runs after a good stroke
    using enum BowlingControlType;
    for (const auto control : {Touch_BowlingPitch, Touch_MiniPitch, D_Pad}) {
        SCOPED_TRACE(static_cast<int>(control));
        S::BowlingControlType = control;
        play(2, 3); // a drill for bowling from both sides of the stumps
        play(3, 3); // a drill for swing
        play(4, 3); // a drill for bowling at marked lengths
    }
}

TEST_F(Careers, WhoeverStandsBesideTheBallIsToldSoHoweverWellHeHitsIt) {
    const Node& node = SelectCareerStep(0, 1);
    Manager->a_PlayMatch();
    int told = 0;
    bool isTold = false;
    for (int frame = 0; frame < 60 * 60 * 3 && !IsResultShown(); ++frame) {
        AdvanceFrames(1);
        if (Shown(Page::BATTING_CONTROL_PAGE)) Strike(node);
        const auto note = StrokeNote::Instance;
        const bool isShown =
            note && note->m_Panel->IsActive() && note->m_Text->Text == "MOVE UNTIL YOUR BAT IS BEHIND THE RED SPOT";
        told += isShown && !std::exchange(isTold, isShown);
        isTold = isShown;
    }
    ASSERT_TRUE(IsResultShown());
    EXPECT_GT(told, 0);
    EXPECT_EQ(told, Manager->ballCount - Manager->taskDone);
}

TEST_F(Careers, WhatIsOutOfReachIsBowledAgain) {
    const auto hub = CGameModuleHandler::Instance();
    for (const int step : {4, 0}) { // three boards in four balls, and a drill in which every ball must be hit
        const Node& node = SelectCareerStep(4, step);
        Manager->a_PlayMatch();
        Manager->m_UseRandomSpinAngle = false;
        Manager->trainingModeAISpinAngle = 15;
        ASSERT_TRUE(WaitUntil(
            [&] {
                BallZAtStroke = 8; // a late stroke, in vain
                if (Shown(Page::BATTING_CONTROL_PAGE)) Strike(node);
                const auto ball = hub->m_matchdata ? hub->m_matchdata->GetLastBallData() : nullptr;
                return ball && ball->m_BallType == S::EBallType::WIDE_BALL;
            },
            60));
        Manager->trainingModeAISpinAngle = 0;
        HasPlayedStroke = false;
        BallZAtStroke = 2;
        const int before = Manager->ballCount;
        ASSERT_TRUE(WaitUntil([] { return !S::m_IsBallDetached; }) && WaitUntil([] { return S::m_IsBallDetached; }));
        EXPECT_EQ(Manager->ballCount, before) << node.m_Title;
        CarryOutSteps("expect \"That was a wide. It does not count\"");
        PlayToResult(node);
        EXPECT_TRUE(Manager->IsSuccess) << node.m_Title;
        ReturnToCareerMap();
    }
}

TEST_F(Careers, ADeadBallIsNotCounted) {
    StartStep(0, 2);
    PlayUntil([this] { return Manager->ballCount == 1 && Shown(Page::BOWLING_CONTROL_PAGE); });
    CGameModuleHandler::Instance()->BowlingModuleHandler()->ChangeStateTo(CBowlingState_EStateEvents::BowlingCancelState);
    ASSERT_TRUE(WaitUntil([] { return S::IsLastBallStateDeadBallNetsMode; }, 20));
    ASSERT_TRUE(WaitUntil([] { return static_cast<bool>(Shown(Page::BOWLING_CONTROL_PAGE)); }, 20));
    AdvanceTime(2);
    EXPECT_EQ(Manager->ballCount, 1) << "the ball before it was counted again";
}

TEST_F(Careers, NoCaptainMovesTheFieldersOfADrill) {
    StartStep(4, 1);
    ASSERT_TRUE(WaitUntil([] { return static_cast<bool>(Shown(Page::BATTING_CONTROL_PAGE)); }, 60));
    const auto fielding = CGameModuleHandler::Instance()->FieldingModuleHandler();
    const int field = fielding->m_ifieldsetID;
    const auto single = std::make_shared<CBallDataVO>();
    single->m_RunsScored = 1;
    single->m_vecDirection = std::make_shared<CBallPosition>(-1.0f, 0.0f, 0.0f);
    Score->m_BallDataVO->assign(3, single);
    fielding->CheckForFieldingUpdate();
    EXPECT_EQ(fielding->m_ifieldsetID, field);
}

// A user who does nothing loses every batting drill, then tries again and gives up. No setting of the drill may remain.
TEST_F(Careers, LostAndLeftDrillsLeaveNothingBehind) {
    const auto isUntouched = [this] {
        return !FindFirstInScenes<BaseTrainingManager>() && !Manager->isFieldingEnabled &&
               Manager->CurrentNodeType == NodeType::None && Manager->currentShotType == ShotType::None &&
               Manager->IsBattingEnabled && Time::Scale() == 1;
    };
    const bool camera = CCameraSetting::m_SwitchInGameCamera;
    for (const auto& [chapter, step] : FindChapterAndStepOfEachDrill()) {
        const Node& node = Manager->m_ChaptersConfig->GetNodeFromChapter({chapter, step});
        SCOPED_TRACE(node.m_Title);
        if (node.m_MatchType == NodeType::BattingTraining) {
            PlayDrill(chapter, step, true);
            EXPECT_FALSE(Manager->IsSuccess);
            EXPECT_TRUE(isUntouched());
            Engine::NotifyAppFocused(false);
            AdvanceFrames(2);
            Engine::NotifyAppFocused(true);
            EXPECT_FALSE(Shown(Page::PAUSE_PAGE)) << "it would lie over the result";
        }
        if (const auto lost = Shown(Page::CAREERMODE_RESULT_PAGE)) {
            // as if the next ball had been in preparation when the drill ended
            GameplayManager::Instance()->EnableBowlingMarker(true);
            lost.As<CCareerModeResultPage>()->OnRetryButtonClick();
        } else {
            if (IsResultShown()) ReturnToCareerMap();
            StartStep(chapter, step);
        }
        ASSERT_TRUE(WaitUntil([] { return Shown(Page::BATTING_CONTROL_PAGE) || Shown(Page::BOWLING_CONTROL_PAGE); }, 60));
        EXPECT_EQ(Manager->ballCount, 0);
        EXPECT_FALSE(GameplayManager::Instance()->bowlingMarkerObject->IsActiveInScene()) << "where an earlier ball came down";
        EXPECT_TRUE(Game->MainCamera()->IsEnabled()) << "nothing is seen of the second try";
        EXPECT_TRUE(FindFirstInScenes<BaseTrainingManager>());
        if (const auto map = FindFirstInScenes<CDrillMap>()) {
            const auto places = FindFirstInScenes<RegionTrainingManager>();
            const auto boards = FindFirstInScenes<ObjectHitTrainingManager>();
            const size_t asked = places ? places->regionidList.size() : boards ? boards->m_HitObjectsList.size() : 0;
            EXPECT_EQ(map->Object().InChildren<Picture>(Search::Active).size(), asked) << "the map does not show what is asked";
        }
        AdvanceTime(1);
        Engine::NotifyAppFocused(false); // the drill must pause when the app loses the focus
        AdvanceFrames(2);
        Engine::NotifyAppFocused(true);
        CarryOutSteps("wait \"QUIT MATCH\"\ntap \"QUIT MATCH\"\nwait Panel/Yes\ntap Panel/Yes");
        ASSERT_TRUE(WaitUntil(IsCareerMapShown, 60));
        AdvanceTime(1);
        EXPECT_TRUE(isUntouched());
        EXPECT_EQ(CCameraSetting::m_SwitchInGameCamera, camera);
    }
}

TEST_F(Careers, MenuMusicRestsDuringADrillOnly) {
    const auto isHeard = [] {
        return std::ranges::any_of(CGameSoundManager::Instance->m_BackgroundMusics,
                                   [](const auto& track) { return track->GetAudioSource()->IsPlaying(); });
    };
    for (const bool isShuffled : {false, true}) {
        CGameSettings::SetIsMusicShuffleToggleOn(isShuffled);
        if (isShuffled) MenuSounds::Shuffle();
        EXPECT_TRUE(isHeard());
        StartStep(0, 1);
        PlayUntil([] { return static_cast<bool>(Shown(Page::BATTING_CONTROL_PAGE)); });
        AdvanceTime(2);
        EXPECT_FALSE(isHeard());
        Manager->IsSuccess = false;
        CGameModuleHandler::Instance()->InGameChangeStateTo(CInGameState_StateEvents::CareerModeResultState);
        EXPECT_TRUE(isHeard()) << (isShuffled ? "a shuffled list" : "one track");
        ReturnToCareerMap();
        EXPECT_TRUE(isHeard());
    }
}

TEST_F(Careers, ABoardSendsTheBallBack) {
    const Node& node = SelectCareerStep(1, 2);
    ASSERT_EQ(node.m_BattingTrainingMode, TrainingModeType::ObjectHit);
    const float away = glm::distance(node.m_ObjectHitTrainingData.m_HitObjectData.front().m_Position, Vec3(0, 0, 9));
    Manager->a_PlayMatch();
    bool isStruck = false;
    float farthest = 0;
    for (int frame = 0; frame < 60 * 120 && !IsResultShown(); ++frame) {
        AdvanceFrames(1);
        if (Shown(Page::BATTING_CONTROL_PAGE)) Strike(node);
        const auto drill = FindFirstInScenes<ObjectHitTrainingManager>();
        isStruck = isStruck || (drill && !drill->m_HitObjectsList.empty() && drill->m_HitObjectsList.front()->hit > 0);
        if (isStruck && S::m_bBallHit)
            farthest =
                std::max(farthest, glm::distance(CGameModuleHandler::Instance()->BallModuleHandler()->Ball()->Object().Position(),
                                                 Vec3(0, 0, 9)));
    }
    ASSERT_TRUE(isStruck);
    EXPECT_LT(farthest, away + 2) << "it went on through the board";
}

TEST_F(Careers, WhoRunsCanStillReadTheHint) {
    StartStep(1, 1);
    ASSERT_TRUE(Manager->IsBatsmenRunningDrill());
    PlayUntil([] { return S::m_bBallHit && Shown(Page::RUNNING_CONTROL_PAGE); });
    const auto area = [](const Ref<SceneObject>& part) { return part->Get<Rectangle>()->ScreenArea(); };
    const Rect hint = area(Shown(Page::Nets_Mode_HUD).As<CNetsModeScoreBoardHUD>()->m_HowToPanel),
               button = area(Shown(Page::RUNNING_CONTROL_PAGE)->Object().Find("Cancel"));
    EXPECT_GT(hint.Y, button.Y + button.Height) << "GO BACK lies over it";
}

TEST_F(Careers, TheOlderWayLeadsToTheNetsToo) {
    OpenScene("scenes/OlderNets", true);
    CarryOutSteps("wait \"OLD WAY TO A MATCH\"\ntap \"OLD WAY TO A MATCH\"\nwait \"PRACTICE\"\npause 0.5\ntap \"PRACTICE\"");
    CarryOutSteps("wait \"BOWLING\"\ntap Head/Back\nwait \"SINGLE MATCH\"\ntap \"PRACTICE\"\nwait \"BATTING\"\ntap \"BATTING\"");
    CarryOutSteps("wait Strokes\nexpect \"PLAY AS YOU LIKE\"");
    EXPECT_TRUE(S::IsPlayerBatting);
    EXPECT_EQ(Manager->totalTaskToDo, 0);
}

// The camera shows the ball until it has crossed the rope or lies still, and the next ball follows soon after.
TEST_F(Careers, OneSeesWhereTheBallOfTheNetsGoes) {
    using Boundary = CBallDataVO_eBallBoundryType;
    Manager->StartFreePractice(true);
    Manager->m_UseBowlerPitchPosition = false; // every ball lands where it can be hit for six
    Manager->TrainingModeAIPitchPosition = {-0.3f, 0, 7};
    for (const bool wantsSix : {true, false, true}) {
        SCOPED_TRACE(wantsSix);
        ASSERT_TRUE(WaitUntil(
            [&] {
                if (Shown(Page::BATTING_CONTROL_PAGE)) Strike({-0.4f, 0, -1}, wantsSix);
                return S::m_bBallHit;
            },
            60));
        EXPECT_EQ(S::NetsModeBoundryType, Boundary::none) << "the ball before is still told";
        AdvanceTime(1);
        CarryOutSteps("tap Pause\nwait Resume\npause 0.3\ntap Resume\npause 0.1");
        EXPECT_FALSE(Shown(Page::RUNNING_CONTROL_PAGE)) << "nobody runs here";
        const auto ball = CGameModuleHandler::Instance()->BallModuleHandler()->Ball();
        int frames = 0, beside = 0, over = 0;
        bool isTold = false;
        Boundary boundary{};
        for (; S::m_bBallHit && frames < 60 * 20; ++frames) {
            AdvanceFrames(1);
            const Vec3 place = Camera::Main()->ToViewport(ball->Object().Position());
            if (S::m_bBallHit && S::NetsModeBoundryType == Boundary::none)
                beside += place.z < 0 || place.x < 0 || place.x > 1 || place.y < 0 || place.y > 1;
            over += S::NetsModeBoundryType != Boundary::none;
            isTold = isTold || Shown(Page::INGAME_EVENT_POPUPS_PAGE);
            if (S::m_bBallHit) boundary = S::NetsModeBoundryType;
        }
        EXPECT_EQ(beside, 0) << "frames without the ball";
        EXPECT_EQ(isTold, boundary != Boundary::none);
        if (wantsSix) EXPECT_EQ(boundary, Boundary::six);
        EXPECT_LT(frames, 60 * 12);
        EXPECT_LT(over, 60 * 4) << "he waits";
    }
}

TEST_F(Careers, AWholeMatchLeadsBackToTheMap) {
    StartStep(0, 7);
    ChooseToBatFirst();
    PlayUntil([] { return static_cast<bool>(Shown(Page::CAREERMODE_INSTRUCTION_PAGE)); });
    EXPECT_EQ(Time::Scale(), 0) << "the match does not wait";
    CarryOutSteps("expect \"FIRST MATCH\"\nexpect \"WIN THE MATCH\"");
    PlayUntil([] { return IsCareerMapShown() || IsResultShown(); });
    if (IsResultShown()) ReturnToCareerMap();
    EXPECT_EQ(Manager->IsSuccess, Score->MatchResult == CWorldTourTeam_EMatchStatus::WIN);
    EXPECT_GE(Score->m_OpponentMatchData->m_BallsBowled, 1);
    StartStep(1, 0);
    ASSERT_TRUE(WaitUntil([] { return static_cast<bool>(Shown(Page::BATTING_CONTROL_PAGE)); }, 60));
    AdvanceTime(1);
    GameplayManager::Instance()->OnPauseButtonClicked();
    EXPECT_TRUE(Shown(Page::PAUSE_PAGE)) << "the drill after the match cannot be left";
}

TEST_F(Careers, HisOwnSideTakesPart) {
    constexpr int australia = 40010, ireland = 40013, nepal = 40019;
    for (const auto& [own, opponent] : {std::pair(australia, nepal), {nepal, ireland /* no other team is as weak as Nepal */}}) {
        StoreQuickMatchTeam(own);
        StartStep(0, 7);
        EXPECT_EQ(S::UserTeamID(), own);
        EXPECT_EQ(S::OppoTeamID(), opponent);
    }
    StoreQuickMatchTeam(40012); // South Africa, a team without a leg-spinner
    StartStep(2, 0);
    EXPECT_EQ(Game->m_NetsTeamID, 40012);
    Game->SetNetsData(0, 0, 0, 0, static_cast<int>(CQWBowlerType::LegSpin));
    EXPECT_EQ(Game->GetBowlerModelForNets()->m_PlayerBowlerType, CQBModelPlayer_EBowlerType::LegSpin_RH);
}

TEST_F(Careers, ScriptedMatchesArePlayedByTheUsersEleven) {
    constexpr int third = 1003, substitute = 1012, keeper = 1001;
    auto cards = S::DefaultCards(India);
    ASSERT_TRUE(SquadPages::SwapPlayers(cards, third, substitute));
    MakeWicketKeeper(*cards, keeper);
    StoreElevenOfIndia(cards);
    StartStep(0, 6); // the third batsman is in
    EXPECT_EQ(Score->m_UserMatchData->m_CurrentStrikerId, substitute);
    EXPECT_EQ(Score->m_UserMatchData->GetWicketKeeperId(), keeper);
}
TEST_F(Careers, AWonScriptedMatchBringsANewPlayerOfTheUsersOwnTeam) {
    const auto before = SquadPages::LoadSquadCards(UserTeamId).Result(),
               indiansBefore = SquadPages::LoadSquadCards(India).Result();
    const int missing = before->back().m_PlayerId;
    before->pop_back();
    S::SetPlayerCardsOnServer(UserTeamId, before);
    UnlockCareerStepsUpTo(0, 6);
    StartStep(0, 6);
    PlayUntil([] { return static_cast<bool>(Shown(Page::BATTING_CONTROL_PAGE)); });
    Score->BattingSide()->m_TotalScore = static_cast<int16_t>(Score->GetTargetScore() + 1);
    PlayUntil(IsResultShown);
    ASSERT_TRUE(Manager->HasUnlockedNextStep);
    EXPECT_EQ(SquadPages::LoadSquadCards(India).Result()->size(), indiansBefore->size());
    S::m_CurrentTeamIdMode = S::TeamIdMode::QuickMatch; // as when he plays with his own team again
    EXPECT_TRUE(SquadPages::FindCard(SquadPages::LoadSquadCards(UserTeamId).Result(), missing));
}
// The match list names the AI's bowlers by their places in the original batting order.
TEST_F(Careers, AScriptedMatchAgainstTheUsersOwnTeamCanBePlayed) {
    constexpr int nepal = 40019;
    StoreQuickMatchTeam(nepal);
    const auto cards = SquadPages::LoadSquadCards(nepal).Result();
    for (PlayerCard& card : *cards) // the user's wicketkeeper bats at number nine
        if (card.m_PlayerOrder == 5 || card.m_PlayerOrder == 9) card.m_PlayerOrder = 14 - card.m_PlayerOrder;
    S::SetPlayerCardsOnServer(nepal, cards);
    UnlockCareerStepsUpTo(0, 6);
    StartStep(0, 6);
    PlayUntil([] { return static_cast<bool>(Shown(Page::BATTING_CONTROL_PAGE)); });
    EXPECT_EQ(Score->m_OpponentMatchData->m_TeamId, nepal);
}
TEST_F(Careers, AWicketkeeperWhoMustBowlGivesHisGlovesAway) {
    auto cards = S::DefaultCards(India);
    const int ninth = std::ranges::find(*cards, 9, &PlayerCard::m_PlayerOrder)->m_PlayerId;
    MakeWicketKeeper(*cards, ninth);
    StoreElevenOfIndia(cards);
    StartStep(4, 6); // the ninth of the order has the ball
    EXPECT_EQ(Score->m_UserMatchData->m_CurrentBowlerId, ninth);
    EXPECT_NE(Score->m_UserMatchData->GetWicketKeeperId(), ninth);
}

TEST_F(Careers, TheLastVictoryIsCelebrated) {
    const int chapter = Manager->m_ChaptersConfig->GetChapterCount() - 1,
              step = Manager->m_ChaptersConfig->GetNodeCountInChapter(chapter) - 1;
    UnlockCareerStepsUpTo(chapter, step);
    StartStep(chapter, step);
    ChooseToBatFirst();
    const auto endInnings = [this] { Score->BowlingSide()->m_BallsBowled = static_cast<int16_t>(S::MaxBallToLoopAGame - 1); };
    PlayUntil([] { return static_cast<bool>(Shown(Page::BATTING_CONTROL_PAGE)); });
    Score->BattingSide()->m_TotalScore = 40;
    endInnings();
    PlayUntil([] { return static_cast<bool>(Shown(Page::BOWLING_CONTROL_PAGE)); });
    endInnings();
    PlayUntil([] { return IsInPhase(CInGameState_StateEvents::CupceremonyState) || IsResultShown() || IsCareerMapShown(); });
    ASSERT_TRUE(IsInPhase(CInGameState_StateEvents::CupceremonyState));
    AdvanceTime(2);
    Game->OnSkipButtonClick();
    CarryOutSteps("wait \"THE CAP IS YOURS\"\npause 1");
    ReturnToCareerMap();
}

TEST_F(Careers, ALostWholeMatchOffersAnotherTry) {
    StartStep(0, 7);
    ChooseToBatFirst();
    MaxRandomTimingErrorMetres = 1000; // so far off that the simulated user never hits a ball
    PlayUntil([] {
        ServiceRequestQueue::AreResponsesDelayed = S::bMatchEnded;
        return IsCareerMapShown() || IsResultShown();
    });
    EXPECT_FALSE(SerializedSave::FileExist(Manager->MatchSaveFileName()))
        << "a lost match cannot go on, whatever the server does";
    ServiceRequestQueue::AreResponsesDelayed = false;
    ASSERT_FALSE(Manager->IsSuccess);
    ASSERT_TRUE(Shown(Page::CAREERMODE_RESULT_PAGE)) << "he is back on the map without a word";
    Shown(Page::CAREERMODE_RESULT_PAGE).As<CCareerModeResultPage>()->OnRetryButtonClick();
    CarryOutSteps("wait \"HEADS\"");
    EXPECT_TRUE(Scenes::IsLoaded(NameOf(S::m_SelectedStadiumScene))) << "the toss has no stadium";
    ChooseToBatFirst();
    PlayUntil([] { return static_cast<bool>(Shown(Page::CAREERMODE_INSTRUCTION_PAGE)); });
}

// Leaves a scripted and a complete match of the career, and resumes them. Winning the resumed match must count for the
// career.
TEST_F(Careers, AMatchGoesOnWhereItWasLeft) {
    CMProgressData progress = CMProgressData::CreateForNewUser();
    for (int step = 1; step < 8; ++step) progress.chapters[0].matches.push_back({step, 0, Career::Status::Unlocked});
    S::SetCareermodeProgressData(WriteJson(progress));
    Manager->InitializeProgressData();
    for (const int step : {6, 7}) {
        SCOPED_TRACE(step);
        StartStep(0, step);
        if (step == 7) {
            CarryOutSteps("wait \"HEADS\"\npause 1");
            ChooseToBatFirst();
        }
        const auto plays = [] { return Shown(Page::BATTING_CONTROL_PAGE) || Shown(Page::BOWLING_CONTROL_PAGE); };
        PlayUntil(plays);
        const int bowled = Score->GetTotalBalls();
        PlayUntil([&] { return Score->GetTotalBalls() > bowled && plays(); });
        const int score = Score->GetTotalScore(), balls = Score->GetTotalBalls();
        const std::string own = Score->m_UserMatchData->m_TeamFullName, opponent = Score->m_OpponentMatchData->m_TeamFullName;
        Game->SetupMatchExit();
        ASSERT_TRUE(WaitUntil(IsCareerMapShown, 60));
        SelectCareerStep(1, step);
        EXPECT_FALSE(SerializedSave::FileExist(Manager->MatchSaveFileName())) << "it waits in another chapter";
        SelectCareerStep(0, step);
        StoreQuickMatchTeam(40010); // the resumed match must keep the team that began it
        CarryOutSteps(
            step == 6
                ? "pause 1\nexpect \"Your match waits where you left it\"\ntap \"PLAY\"\nwait \"GO ON\"\npause 0.5\ntap \"GO ON\""
                : "pause 1\ntap Back\nwait \"YOUR MATCH WAITS\"\npause 0.7\ntap \"GO ON\"");
        PlayUntil(plays);
        EXPECT_EQ(Score->GetTotalScore(), score);
        EXPECT_EQ(Score->GetTotalBalls(), balls);
        EXPECT_EQ(Score->m_UserMatchData->m_TeamFullName, own);
        EXPECT_EQ(Score->m_OpponentMatchData->m_TeamFullName, opponent);
        if (step == 7) { // as if the user batted in the second innings
            S::ECurrentInning = S::EMatchInnings::SecondInning;
            S::IsPlayerBatting = true;
        }
        const int coins = S::GetUserCurrency();
        Score->BattingSide()->m_TotalScore = static_cast<int16_t>(Score->GetTargetScore() + 1);
        PlayUntil([] { return ServiceRequestQueue::AreResponsesDelayed = S::bMatchEnded; });
        PlayUntil(IsResultShown);
        EXPECT_TRUE(SerializedSave::FileExist(Manager->MatchSaveFileName())) << "who closes the game now has not won";
        ServiceRequestQueue::AreResponsesDelayed = false;
        AdvanceTime(1);
        EXPECT_TRUE(Manager->IsSuccess);
        EXPECT_EQ(S::GetUserCurrency() > coins, step == 7) << "only the newest step pays";
        ReturnToCareerMap();
        EXPECT_FALSE(SerializedSave::FileExist(Manager->MatchSaveFileName())) << "it waits although it is over";
    }
    EXPECT_TRUE(Manager->GetProgressData().IsUnlocked(1, 0));
    const int coins = S::GetUserCurrency(), experience = S::GetPlayerXp();
    const auto page = VQ_UIManager::Instance()->GetPage<CRewardPopupPage>(Page::REWARD_POPUP_PAGE);
    for (int win = 0; win < 2; ++win) { // as if the app had been killed before it saved the progress
        page->Grant(eMatchCompletionMode::AcademyNodeComplete, "the same step");
        AdvanceTime(1);
    }
    EXPECT_GE(S::GetUserCurrency() - coins, 300);
    EXPECT_LE(S::GetUserCurrency() - coins, 500);
    EXPECT_GT(S::GetPlayerXp(), experience) << "the account does not keep the experience";
}

// The simulated user plays the whole career, one chapter in each test. Every step is repeated until it is won.
class CareerChaptersTest : public Careers, public testing::WithParamInterface<int> {
protected:
    void StartStepFromMap(int chapter, int step) {
        const auto map = Shown(Page::CAREER_MODE_SELECTION_PAGE).As<CCareerModeSelection>();
        map->m_AllChapters.at(static_cast<size_t>(chapter))->OnClick();
        map->m_MatchesPool.at(static_cast<size_t>(step))->OnClick();
        ASSERT_TRUE(map->m_PlayCareerMode->IsUsable) << "it is locked";
        EXPECT_EQ(Manager->m_SelectedMatch.m_Match, step);
        map->OnClickPlay();
    }
};
INSTANTIATE_TEST_SUITE_P(All, CareerChaptersTest, testing::Range(0, 5));
TEST_P(CareerChaptersTest, ArePlayedFromTheFirstStepToTheLast) {
    const int chapter = GetParam();
    ASSERT_EQ(Manager->m_ChaptersConfig->m_Chapters.size(), 5);
    UnlockCareerStepsUpTo(chapter, 0);
    Game->ChangeStateToCareerMode();
    ASSERT_TRUE(WaitUntil(IsCareerMapShown));
    const auto& nodes = Manager->m_ChaptersConfig->GetChapter(chapter).m_Nodes;
    ASSERT_GE(nodes.size(), 8);
    for (int step = 0; step < std::ssize(nodes); ++step) {
        const Node& node = nodes[static_cast<size_t>(step)];
        SCOPED_TRACE(node.m_Title);
        for (int tries = 1;; ++tries) {
            // The simulated user always bowls the same ball, and so defends a total in only one of seven tries.
            ASSERT_LT(tries, 60) << "nobody gets past it";
            StartStepFromMap(chapter, step);
            if (HasFatalFailure()) return;
            if (node.m_MatchType == NodeType::CompleteMatch) {
                ChooseToBatFirst();
                PlayUntil([this] {
                    if (IsInPhase(CInGameState_StateEvents::CupceremonyState)) Game->OnSkipButtonClick();
                    return IsCareerMapShown() || IsResultShown();
                });
                if (IsResultShown()) ReturnToCareerMap();
                AdvanceTime(1);
            } else {
                PlayToResult(node);
                ReturnToCareerMap();
            }
            if (Manager->IsSuccess) break;
        }
        EXPECT_EQ(LoadCareerProgressFromServer(), S::GetCareermodeProgressData()) << "whoever closes the game now loses it";
    }
    EXPECT_TRUE(Manager->GetProgressData().IsUnlocked(chapter + 1));
}

TEST_F(Careers, OnlyTheNewestStepOpensAnother) {
    const auto win = [this](int chapter, int step) {
        Manager->m_CurrentChapterIndex = chapter;
        Manager->m_CurrentMatchIndex = step;
        CCareerModeManager::SetActiveStep(chapter, step);
        Manager->OnMatchEnd(CWorldTourTeam_EMatchStatus::WIN);
    };
    EXPECT_TRUE(Manager->GetProgressData().IsUnlocked(0, 0));
    EXPECT_EQ(S::GetCareermodeProgressData(),
              R"({"chapters":[{"Id":0,"status":1,"matches":[{"Id":0,"ChapterId":0,"status":1}]}]})");
    win(0, 0);
    EXPECT_TRUE(Manager->GetProgressData().IsUnlocked(0, 1));
    EXPECT_EQ(CCareerModeManager::ActiveStepIndex(), 1);
    win(0, 0);
    EXPECT_FALSE(Manager->GetProgressData().IsUnlocked(0, 2));
    const auto winAndGetPaid = [&](int chapter, int step) {
        AdvanceTime(0.5f);
        const int coins = S::GetUserCurrency();
        win(chapter, step);
        EXPECT_TRUE(WaitUntil([&] { return S::GetUserCurrency() >= coins + 300; }, 2)) << chapter << "." << step;
    };
    for (int step = 1; step < 8; ++step) winAndGetPaid(0, step);
    EXPECT_TRUE(Manager->GetProgressData().IsUnlocked(1, 0));
    EXPECT_EQ(std::pair(CCareerModeManager::ActiveChapterIndex(), CCareerModeManager::ActiveStepIndex()), std::pair(1, 0))
        << "what the map opens on";
    const std::string before = S::GetCareermodeProgressData();
    win(0, 7);
    EXPECT_EQ(S::GetCareermodeProgressData(), before);
    winAndGetPaid(1, 0);
    S::SetCareermodeProgressData("{ not a career");
    win(1, 1);
    EXPECT_TRUE(Manager->GetProgressData().IsUnlocked(0, 0));
    EXPECT_EQ(Preferences::Get("UnreadableCareerProgress", ""), "{ not a career");
}

TEST_F(Careers, ScenariosGoOnWhereTheyStand) {
    Game->CurrentGameMode = CGameFSM::EGameMode::QuickMatch;
    S::m_CurrentTeamIdMode = S::TeamIdMode::QuickMatch;
    ASSERT_TRUE(DataManager::Instance()->LoadTeamDataAndPlayerDataForGameModeService(Game->CurrentGameMode));
    Game->SetAllPlayerAndTeamData();
    S::m_SelectedStadiumScene = S::EGameScenes::GameScene_07_V1;
    const auto scenarios = Load<CareerModeScenarioData>("CareerMode/Scenarios");
    ASSERT_TRUE(scenarios);
    std::shared_ptr<CMatchData> match;
    for (size_t i = scenarios->m_CareerModeMatchData.size(); i-- > 0;) {
        SCOPED_TRACE(i);
        const auto& authored = scenarios->m_CareerModeMatchData[i];
        const auto task = scenarios->GetMatchData(static_cast<int>(i));
        ASSERT_TRUE(WaitUntil([&] { return task.IsDone(); }));
        match = task.Result();
        const bool isBatting = authored.m_UserMatchData.m_bIsBatting;
        const auto& batting = isBatting ? match->m_UserMatchData : match->m_OpponentMatchData;
        const auto& bowling = isBatting ? match->m_OpponentMatchData : match->m_UserMatchData;
        EXPECT_NE(match->m_UserMatchData->m_TeamId, match->m_OpponentMatchData->m_TeamId);
        EXPECT_TRUE(bowling->GetPlayerByID(bowling->m_CurrentBowlerId));
        int runs = 0, out = 0;
        for (const auto& player : batting->m_TeamData) {
            runs += player->m_RunsScored;
            out += player->m_WicketType == CGameSettings_EWicketType::BOWLED;
        }
        EXPECT_EQ(runs, batting->m_TotalScore);
        EXPECT_EQ(out, batting->m_TotalWickets);
        for (const int id : {batting->m_CurrentStrikerId, batting->m_CurrentNonStrikerId})
            EXPECT_NE(batting->GetPlayerByID(id)->m_WicketType, CGameSettings_EWicketType::BOWLED);
    }
    const auto& bowlers = scenarios->m_CareerModeMatchData[0].m_OpponentMatchData.m_AiBowlingSequence;
    ASSERT_EQ(bowlers.size(), 2);
    EXPECT_NE(bowlers[0], bowlers[1]);
    CGameModuleHandler::Instance()->m_matchdata = match;
    Score->ResumeMatch(match);
    S::ResumeMatch = true;
    Game->TransitionTo(CGameState_StateEvents::FIRST_INNING_ENTRY_STATE);
    PlayUntil([] { return static_cast<bool>(Shown(Page::BATTING_CONTROL_PAGE)); });
    EXPECT_EQ(Score->GetTotalScore(), 34);
    EXPECT_EQ(Score->GetTargetScore(), 52);
}
TEST(CareerScenarios, ShareTheRunsOut) {
    CCareerModeMatchDataVO batting, bowling;
    for (int i = 1; i <= 11; ++i)
        for (auto* side : {&batting, &bowling}) {
            auto& line = side->m_TeamData.emplace_back();
            line.m_Id = side == &batting ? i : 100 + i;
            line.m_ModelPlayer = std::make_shared<CQBModelPlayer>();
            line.m_ModelPlayer->m_strPlayerName = "Player " + std::to_string(i);
        }
    batting.m_TotalScore = 103;
    batting.m_TotalWickets = 4;
    batting.m_CurrentStrikerId = 5;
    batting.m_CurrentNonStrikerId = 6;
    bowling.m_BallsBowled = 37;
    CCareerModeMatchData::SynthesizeScorecard(batting, bowling);
    CCareerModeMatchData::SynthesizeScorecard(bowling, batting); // no scores are invented for an innings without wickets
    for (size_t i = 0; i < 5; ++i) {
        const auto &batsman = batting.m_TeamData[i], &bowler = bowling.m_TeamData[i];
        SCOPED_TRACE(i);
        EXPECT_EQ(batsman.m_RunsScored, i == 4 ? 0 : i == 3 ? 28 : 25);
        EXPECT_EQ(batsman.m_BallsFaced, i == 4 ? 0 : i == 3 ? 10 : 9);
        EXPECT_EQ(batsman.m_WicketString, i == 4 ? "" : "b Player " + std::to_string(i + 1));
        EXPECT_EQ(bowler.m_RunsGiven, i == 4 ? 0 : i == 0 ? 28 : 25);
        EXPECT_EQ(bowler.m_BallsBowled, i == 4 ? 0 : 6);
    }
}
TEST(CareerDrills, KnowRegions) {
    RegionType regions;
    regions.R0 = regions.R3 = true;
    EXPECT_EQ(RegionTrainingManager::RegionIdsOf(regions, CPlayerModel_EPlayerHandness::Right), (std::vector<int16_t>{0, 3}));
    EXPECT_EQ(RegionTrainingManager::RegionIdsOf(regions, CPlayerModel_EPlayerHandness::Left), (std::vector<int16_t>{11, 8}));
}
