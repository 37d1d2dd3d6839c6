// Cut-scenes and cinematics between two balls, with all players on the field. Play continues when they end.
#include "batting/CBatsman.h"
#include "batting/CBatsmanModuleHandler.h"
#include "bowling/BowlingEnums.h"
#include "bowling/CBall.h"
#include "bowling/CBallModuleHandler.h"
#include "bowling/CBowler.h"
#include "bowling/CBowlingModuleHandler.h"
#include "data/BattingEnums.h"
#include "data/CGameSettings_CutScenes.h"
#include "data/CGameSettings_Decisions.h"
#include "data/CGameSettings_Delivery.h"
#include "data/CGameSettings_Innings.h"
#include "data/CGameSettings_Match.h"
#include "data/CGameSettings_Running.h"
#include "data/CGameSettings_Screens.h"
#include "data/CGameSettings_Shot.h"
#include "fielding/CFielder.h"
#include "fielding/CWicketKeeper.h"
#include "fielding/CWicketKeeperModuleHandler.h"
#include "fielding/FieldingEnums.h"
#include "foundation/EUIPageId.h"
#include "foundation/GameModes.h"
#include "foundation/ModeEnums.h"
#include "foundation/VQ_UIManager.h"
#include "match/CInGameModuleHandler.h"
#include "match/CInGameStateEnums.h"
#include "officials/BattingGround.h"
#include "officials/CBallFollowCameraData.h"
#include "officials/CCameraFSM.h"
#include "officials/CCameraModuleHandler.h"
#include "officials/CCinematicCutsceneState.h"
#include "officials/CCutSceneModuleHandler.h"
#include "officials/CFadeEffect.h"
#include "officials/CUmpireFSM.h"
#include "officials/CUmpireModuleHandler.h"
#include "officials/CinematicBase.h"
#include "officials/CinematicHandler.h"
#include "officials/Cinematics.h"
#include "officials/UmpireSignals.h"
#include "platform/animation/Animator.h"
#include "platform/core/Describe.h"
#include "platform/core/Engine.h"
#include "platform/interface/Interface.h"
#include "platform/rendering/Rendering.h"
#include "scoring/Milestones.h"
#include "scoring/Scores.h"

class CutScenes : public Scores {
protected:
    using Shot = CutSceneState;
    using Phase = CInGameState_StateEvents;
    Ref<CGameModuleHandler> Hub;
    Ref<CinematicHandler> Cinematics;
    void SetUp() override {
        SetUpTestInBaseScene();
        Hub = CGameModuleHandler::Instance();
        Cinematics = Hub->CameraModuleHandler()->CinematicHandler_;
        S::MaxBallToLoopAGame = 30;
        bool isReady = false;
        Hub->Run(Begin(Hub, &isReady));
        ASSERT_TRUE(WaitUntil([&] { return isReady; }));
        Cinematics->ResetCinematics();
        Hub->InGameChangeStateTo(Phase::Idle);
    }
    static Routine Begin(Ref<CGameModuleHandler> hub, bool* isReady) {
        co_await hub->SetupAllAvatar();
        co_await hub->SetupAllModuleHandler();
        hub->SetAllPlayerInitialState();
        *isReady = true;
    }
    Ref<CCutSceneModuleHandler> Shots() const {
        return CInGameFSM::InGameFSM()->GetStateByTransitionEvent<CCutSceneModuleHandler>(Phase::CCutSceneState);
    }
};

TEST_F(CutScenes, CinematicsEndByThemselvesAndWhenStopped) {
    const auto striker = Hub->GetStriker();
    const auto parent = striker->Object().Parent();
    const Vec3 place = striker->Object().Position();
    for (const auto& cinematic : std::vector(Cinematics->cinematicList))
        for (const bool isSkipped : {false, true}) {
            int told = 0;
            Cinematics->PlayCinematics(cinematic->_Scene, [&] { ++told; });
            EXPECT_EQ(told, 0) << NameOf(cinematic->_Scene);
            AdvanceTime(0.3f);
            if (isSkipped)
                Cinematics->StopCinematic(CinematicScene::NONE);
            else
                WaitUntil([&] { return told > 0; }, 12);
            EXPECT_EQ(told, 1) << NameOf(cinematic->_Scene);
            EXPECT_FALSE(Cinematics->currentCinematic);
            EXPECT_FALSE(cinematic->active());
            EXPECT_EQ(striker->Object().Parent(), parent) << NameOf(cinematic->_Scene);
            EXPECT_EQ(striker->Object().Position(), place) << NameOf(cinematic->_Scene);
        }
    EXPECT_EQ(Cinematics->cinematicList.size(), 14u);

    // a second request for the same cinematic shares its end; a request for another one stops it
    std::vector<int> told;
    Cinematics->PlayCinematics(CinematicScene::InningsBreak, [&] { told.push_back(1); });
    Cinematics->PlayCinematics(CinematicScene::InningsBreak, [&] { told.push_back(2); });
    Cinematics->PlayCinematics(CinematicScene::BatsmanCentury_02, [&] { told.push_back(3); });
    EXPECT_EQ(told, (std::vector{1, 2}));
    WaitUntil([&] { return told.size() == 3; }, 12);
    EXPECT_EQ(told.size(), 3u);
}

TEST_F(CutScenes, EndInBlackUnlessTheirLastPictureStays) {
    const auto black = [] { return CFadeEffect::Instance->m_FaderImage->Tint.A; };
    for (const bool stays : {false, true}) {
        bool isOver = false;
        Cinematics->PlayCinematics(CinematicScene::BatsmanCommunicating, [&] { isOver = true; }, stays);
        AdvanceTime(0.5f);
        EXPECT_LT(black(), 0.05f);
        float darkest = 0;
        while (!isOver) AdvanceFrames(1), darkest = std::max(darkest, black());
        EXPECT_NEAR(darkest, stays ? 0 : 1, 0.1f);
        AdvanceTime(1.2f);
        EXPECT_LT(black(), 0.05f) << "it clears again";
    }
}

TEST_F(CutScenes, TheUmpireGivesASecondSignalInTheLight) {
    const auto cameras = Hub->CameraModuleHandler();
    cameras->ChangeStateTo(CCameraState_StateEvents::CameraIdleState);
    for (const bool isSecond : {false, true}) {
        cameras->SetCameraForUmpire();
        EXPECT_NEAR(CFadeEffect::Instance->m_FaderImage->Tint.A, isSecond ? 0 : 1, 0.05f);
        AdvanceTime(1.2f);
    }
}

TEST_F(CutScenes, AWholeSideWalksIn) {
    Cinematics->PlayCinematics(CinematicScene::BowlingTeamEntry, {});
    AdvanceFrames(2);
    size_t men = 0;
    for (const auto& anchor : Cinematics->currentCinematic->Object().Children())
        men += anchor->Name.starts_with("Fielder") && !anchor->Children().empty();
    EXPECT_EQ(men, 11u);
}

TEST_F(CutScenes, WinnersStandTogetherThoughTheLastBallIsClearedAway) {
    using enum CinematicScene;
    for (const auto scene : {BattingTeamWinCelebration_01, BowlingTeamWinCelebration_01}) {
        Cinematics->PlayCinematics(scene, {});
        // in the same frame all players are sent to their positions
        Hub->AfterEveryBallBowlerRest();
        Hub->AfterEveryBallBatsmanRest();
        Hub->AfterEveryBallFielderRest();
        // tries to remove the black cover, as every change of the camera position does
        CFadeEffect::Instance->StopAllEffects();
        for (int i = 0; i < 4; ++i) {
            AdvanceFrames(1);
            EXPECT_GT(CFadeEffect::Instance->m_FaderImage->Tint.A, 0.9f) << "nobody sees them come, frame " << i;
        }
        AdvanceTime(0.5f);
        ASSERT_TRUE(Cinematics->currentCinematic);
        const auto& winner =
            scene == BattingTeamWinCelebration_01 ? Hub->GetStriker()->Object() : Hub->BowlingModuleHandler()->Bowler()->Object();
        EXPECT_LT(glm::distance(winner.Position(), Cinematics->currentCinematic->Object().Position()), 3) << NameOf(scene);
        Cinematics->StopCinematic(NONE);
    }
}

TEST_F(CutScenes, NobodyWaitsForABallBehindTheWinners) {
    using enum CinematicScene;
    const auto keeper = Hub->WicketKeeperModuleHandler()->m_WicketKeeperInstance;
    const std::vector<Ref<SceneObject>> players{&Hub->GetStriker()->Object(), &Hub->GetNonStriker()->Object(),
                                                &Hub->BowlingModuleHandler()->Bowler()->Object(), &keeper->Object()};
    for (const auto name : {BattingTeamWinCelebration_01, BowlingTeamWinCelebration_01, PrizeDistribution_02})
        // The cinematic is played once for each of its camera tracks.
        for (const auto scene = Cinematics->GetCinematic(name); !scene->unUsedCameraTrack.empty();) {
            Cinematics->PlayCinematics(name, {});
            AdvanceTime(0.5f);
            const auto eyes = scene->Object().InChildren<Camera>(Search::Active);
            ASSERT_FALSE(eyes.empty());
            for (const auto& player : players) {
                const Vec3 seen = eyes.front()->ToViewport(player->Position());
                const bool isActor = player->Parent() && player->Parent()->Parent() == Ref<SceneObject>(&scene->Object());
                const bool isInPicture = player->IsActive() && seen.z > 0 && seen.x > 0 && seen.x < 1;
                EXPECT_TRUE(isActor || !isInPicture) << NameOf(name) << ": " << player->Name;
            }
            Cinematics->StopCinematic(NONE);
            for (const auto& player : players) EXPECT_TRUE(player->IsActive()) << player->Name;
        }
}

// The last run may continue during a cinematic, and batsmen at rest return to their creases with a delay of one frame. Neither
// may move them out of the picture.
TEST_F(CutScenes, BatsmenAreWhereOneLooks) {
    const auto striker = Hub->GetStriker(), partner = Hub->GetNonStriker();
    striker->NormalizedRunningSpeed = partner->NormalizedRunningSpeed = 6;
    // Without a run, the striker would go back to his guard position during the cinematic.
    for (const bool runs : {false, true}) {
        S::isFrontFootAnimation = true;
        Hub->FieldingChangeStateTo(CFieldingState_StateEvents::FielderThrowingState);
        if (runs) Hub->StrikerChangeStateTo(CBatsmanState_StateEvents::Run);
        if (runs) Hub->NonStrikerChangeStateTo(CBatsmanState_StateEvents::Run);
        AdvanceTime(0.3f);
        Cinematics->PlayCinematics(CinematicScene::BatsmanCommunicating, {});
        for (int i = 0; i < 3; ++i) {
            AdvanceTime(1);
            EXPECT_LT(glm::distance(striker->Object().Position(), partner->Object().Position()), 3) << "they talk";
        }
        Cinematics->StopCinematic(CinematicScene::NONE);
    }

    Hub->AfterEveryBallBatsmanRest();
    striker->m_IsBatsmanOut = true;
    Hub->BatsmanModuleHandler()->OnBatsmanExit();
    for (int i = 0; i < 4; ++i) {
        AdvanceFrames(1);
        EXPECT_GT(glm::length(striker->Object().Position()), 50) << "he walks off, frame " << i;
    }
}

TEST_F(CutScenes, TheLastPictureStaysUntilAPageCoversIt) {
    const auto& bowler = Hub->BowlingModuleHandler()->Bowler()->Object();
    const auto parent = bowler.Parent();
    const auto scene = Cinematics->GetCinematic(CinematicScene::BowlingTeamWinCelebration_01);
    int told = 0;
    Cinematics->PlayCinematics(scene->_Scene, [&] { ++told; }, true);
    AdvanceTime(0.5f);
    Cinematics->StopCinematic(CinematicScene::NONE);
    EXPECT_EQ(told, 1);
    Hub->InGameChangeStateTo(Phase::ResultState);
    const Vec3 place = bowler.Position(), ahead = bowler.Rotation() * Vec3(0, 0, 1);
    AdvanceTime(0.15f);
    EXPECT_FALSE(scene->Object().InChildren<Camera>(Search::Active).empty());
    EXPECT_EQ(bowler.Position(), place);
    EXPECT_GT(glm::dot(bowler.Rotation() * Vec3(0, 0, 1), ahead), 0.99f);
    Hub->InGameChangeStateTo(Phase::Idle);
    EXPECT_FALSE(scene->active());
    EXPECT_EQ(bowler.Parent(), parent);
}

TEST_F(CutScenes, ActorsFaceEachOtherBeforeACamera) {
    Cinematics->PlayCinematics(CinematicScene::BattingEntry, {});
    Cinematics->ResetCinematics(); // resets the camera tracks while a cinematic is playing
    AdvanceTime(0.3f);
    EXPECT_FALSE(Cinematics->currentCinematic->Object().InChildren<Camera>(Search::Active).empty()) << "one sees an empty ground";
    Cinematics->StopCinematic(CinematicScene::NONE);

    S::WicketType = Wicket::BOWLED;
    Hub->FieldingChangeStateTo(CFieldingState_StateEvents::FielderIdleState);
    // fielders look at the ball, as after every hit; the cinematic must end this
    for (const auto& fielder : Hub->GetFieldersList()) fielder->LookSmoothlyAtBall(&Hub->BallModuleHandler()->Ball()->Object());
    Hub->InGameChangeStateTo(Phase::CinematicCutsceneState);
    AdvanceTime(1);
    ASSERT_TRUE(Cinematics->currentCinematic);
    int actors = 0;
    for (const auto& fielder : Hub->GetFieldersList()) {
        const auto anchor = fielder ? fielder->Object().Parent() : Ref<SceneObject>();
        if (!anchor || anchor->Parent() != Ref<SceneObject>(&Cinematics->currentCinematic->Object())) continue;
        ++actors;
        EXPECT_GT(glm::dot(fielder->Object().Rotation() * Vec3(0, 0, 1), anchor->Rotation() * Vec3(0, 0, 1)), 0.9f);
    }
    EXPECT_GE(actors, 2);
}

TEST_F(CutScenes, WhatTheUmpireSignalsAfterAReviewCanBeSkipped) {
    using Signal = CUmpireState_StateEvents;
    OpenScene("GameplayUIScene", true);
    const auto page = VQ_UIManager::Instance()->GetPagebyID(VQ_UIPage_EUIPageId::SKIP_PAGE);
    ASSERT_TRUE(page);
    for (const bool stands : {true, false}) {
        S::IsRealLBWDecision_Out = !stands;
        Hub->UmpireAfterDRS(Signal::NotOut, [](Signal) {});
        AdvanceTime(0.3f);
        EXPECT_EQ(CUmpireFSM::Instance()->m_currentState->m_stateEvent, stands ? Signal::NotOut : Signal::RevokeLastDecision);
        EXPECT_TRUE(page->Active) << (stands ? "the decision stands" : "he takes it back");
        Hub->UmpireModuleHandler()->ChangeState(Signal::Alert);
    }
}

TEST_F(CutScenes, TheGameMayBeClosedInTheMiddleOfOne) {
    for (const auto& cinematic : std::vector(Cinematics->cinematicList)) {
        Cinematics->PlayCinematics(cinematic->_Scene, {});
        AdvanceTime(0.3f);
        if (cinematic.As<InningBreakCinematics>()) break;
        Cinematics->StopCinematic(CinematicScene::NONE);
    }
    ASSERT_TRUE(Cinematics->currentCinematic);
    Engine::DestroyAllScenes(); // no exception may be thrown here
}

TEST_F(CutScenes, CinematicsFitTheMoment) {
    const auto shown = [this] {
        Hub->InGameChangeStateTo(Phase::CinematicCutsceneState);
        const auto state = CInGameFSM::InGameFSM()->GetCurrentState<CCinematicCutsceneState>();
        const auto playing = Cinematics->currentCinematic;
        EXPECT_EQ(state->IsCinematicStopped, !playing);
        const auto scene = playing ? playing->_Scene : CinematicScene::NONE;
        Machine->OnSkipButtonClick();
        EXPECT_TRUE(state->IsCinematicStopped);
        EXPECT_FALSE(Cinematics->currentCinematic);
        Hub->InGameChangeStateTo(Phase::Idle);
        return scene;
    };
    const auto isOneOf = [](CinematicScene scene, std::initializer_list<CinematicScene> scenes) {
        return std::ranges::find(scenes, scene) != scenes.end();
    };
    using enum CinematicScene;
    ScoreManager->m_OpponentMatchData->m_BallsBowled = 1;
    EXPECT_EQ(shown(), NONE);
    for (const auto wicket : {Wicket::CATCH, Wicket::BOWLED, Wicket::STUMPING}) {
        S::WicketType = wicket;
        EXPECT_TRUE(isOneOf(shown(), {WicketCelebrationFielders_01, WicketCelebrationFielders_02}));
    }
    S::WicketType = Wicket::RUNOUT;
    EXPECT_EQ(shown(), NONE);
    S::m_bIsFreeHit = true;
    EXPECT_TRUE(isOneOf(shown(), {WicketCelebrationFielders_01, WicketCelebrationFielders_02}));
    S::m_bIsFreeHit = false;
    S::WicketType = Wicket::NOT_OUT;
    ScoreManager->m_UserMatchData->GetPlayerByID(101)->m_RunsScored = 51;
    EXPECT_TRUE(isOneOf(shown(), {BatsmanCentury_02, BatsmanCentury_03}));
    Milestones::MarkAnnounced(*ScoreManager->m_UserMatchData->GetPlayerByID(101), 50);
    EXPECT_EQ(shown(), NONE);
    S::IsFirstInningsEnded = true;
    EXPECT_EQ(shown(), InningsBreak);
    S::IsSecondInningsEnded = true;
    ScoreManager->m_UserMatchData->m_TotalScore = 10;
    EXPECT_TRUE(isOneOf(shown(), {BattingTeamWinCelebration_01, BowlingTeamWinCelebration_01, InningsBreak}));
    S::m_DisableCutscenes = true;
    EXPECT_EQ(shown(), NONE);
}

TEST_F(CutScenes, WhoSkipsThemAtOnceLeavesTheBallWithTheBowler) {
    const auto bowling = Hub->BowlingModuleHandler();
    for (const Shot shot : {Shot::BowlerdisappointmentForFieldercatchmiss, Shot::BowlerdisappointmentForNoball}) {
        Hub->AfterEveryBall_BallRest();
        S::currentExecutingcutscene = shot;
        bowling->ChangeStateTo(CBowlingState_EStateEvents::BowlerCutSceneState);
        AdvanceFrames(1);
        Hub->EndTimersOfBall(); // as the reset for the next ball does
        bowling->ChangeStateTo(CBowlingState_EStateEvents::BowlingIdleState);
        AdvanceTime(0.2f);
        EXPECT_TRUE(Hub->BallModuleHandler()->CheckIfBallInBowlersHand());
        EXPECT_TRUE(bowling->Bowler()->m_Animator->IsEnabled());
    }
}

TEST_F(CutScenes, ShotsAlwaysEnd) {
    const auto shots = Shots();
    for (auto& sequence : shots->cutSceneSequences) sequence.probabilityofPlayingCutScene = 100;
    const auto begin = [&] {
        S::CutSceneStateExecuted = false;
        Hub->InGameChangeStateTo(Phase::CCutSceneState);
    };
    S::m_EBallType = Ball::DEAD_BALL;
    begin();
    EXPECT_FALSE(S::CutSceneStateExecuted);
    EXPECT_TRUE(WaitUntil([&] { return S::CutSceneStateExecuted; }, 12)) << "by itself";
    EXPECT_EQ(S::currentExecutingcutscene, Shot::BallcancelStriker);
    begin();
    WaitUntil([&] { return shots->m_CurrentCutSceneState == Shot::BallcancelStriker; }, 5);
    Machine->OnSkipButtonClick();
    EXPECT_TRUE(S::CutSceneStateExecuted) << "skipped";

    S::m_EBallType = Ball::WIDE_BALL;
    begin();
    EXPECT_TRUE(S::CutSceneStateExecuted) << "nothing to show";
    S::m_EBallType = Ball::DEAD_BALL;
    ScoreManager->m_OpponentMatchData->m_BallsBowled = S::MaxBallToLoopAGame;
    begin();
    EXPECT_TRUE(S::CutSceneStateExecuted) << "the innings' last ball";
    Machine->CurrentGameMode = CGameFSM_EGameMode::TestMatch;
    begin();
    EXPECT_TRUE(WaitUntil([&] { return shots->m_CurrentCutSceneState == Shot::BallcancelStriker; }, 5)) << "it goes on for days";
}

TEST_F(CutScenes, WhoHasJustChosenTheBowlerSeesTheNextSceneComeOutOfTheDark) {
    for (auto& sequence : Shots()->cutSceneSequences) sequence.probabilityofPlayingCutScene = 100;
    for (const bool bats : {true, false}) {
        S::IsPlayerBatting = bats;
        S::OverCompleteCutsceneEnded = true;
        Hub->InGameChangeStateTo(Phase::CCutSceneState);
        AdvanceFrames(2);
        EXPECT_EQ(CFadeEffect::Instance->m_FaderImage->Tint.A > 0.8f, !bats) << "between page and curtain the field flashes up";
        Hub->InGameChangeStateTo(Phase::Idle);
    }
}

TEST_F(CutScenes, OnlineACurtainFallsOverNoPageThatAsksWhoIsNext) {
    S::m_CurrentTeamIdMode = CGameSettings_TeamIdMode::Multiplayer;
    const auto falls = [&] {
        Hub->InGameChangeStateTo(Phase::CCutSceneState);
        return !std::exchange(Shots()->m_arrayOfStepsToExecute, {}).empty();
    };
    RecordOver({1});
    EXPECT_TRUE(falls());
    RecordBall(Ball::NORMAL_BALL, 0, Wicket::BOWLED);
    EXPECT_FALSE(falls()) << "who comes in";
    RecordOver({0, 0, 0, 0});
    EXPECT_FALSE(falls()) << "who bowls";
    S::m_EBallType = Ball::DEAD_BALL;
    EXPECT_TRUE(falls()) << "the same man bowls again";
}

TEST_F(CutScenes, TheBowlerWalksToHisMarkAfterAMissedBall) {
    const auto shots = Shots();
    for (auto& sequence : shots->cutSceneSequences) sequence.probabilityofPlayingCutScene = 100;
    S::CutSceneStateExecuted = S::m_bBallHit = S::m_BallnotHitOverEndCheck = false;
    Hub->InGameChangeStateTo(Phase::CCutSceneState);
    ASSERT_TRUE(WaitUntil([&] { return shots->m_CurrentCutSceneState == Shot::BallnotHitBowlerFocus; }, 3));
    AdvanceTime(1);
    const auto bowler = Hub->BowlingModuleHandler()->Bowler();
    ASSERT_TRUE(bowler && bowler->m_Animator && bowler->m_Animator->State());
    EXPECT_EQ(bowler->m_Animator->State()->Name, "BL_OverEndWalk") << "the others' idling has stopped him";
}

TEST_F(CutScenes, TheNewBowlerWalksToHisMarkFromTheFirstPicture) {
    const auto bowling = Hub->BowlingModuleHandler();
    S::currentExecutingcutscene = Shot::BowlerOverEnds;
    bowling->ChangeStateTo(CBowlingState_EStateEvents::BowlingIdleState); // as soon as he is chosen
    bowling->ChangeStateTo(CBowlingState_EStateEvents::BowlerCutSceneState);
    AdvanceFrames(3);
    EXPECT_LT((bowling->Bowler()->Object().Rotation() * Vec3(0, 0, 1)).z, 0) << "he stands at his mark and walks to the wicket";
}

TEST_F(CutScenes, ABallPastTheKeeperIsSeenFromThePitch) {
    // The data of the previous hit are still there: that ball was hit back past the bowler.
    Hub->SetBallBatHitdata({Vec3(0, 0.6f, 8), Vec3(0, 0, -1), 10, 20});
    S::m_bBallHit = false;
    const auto ball = Hub->BallModuleHandler()->m_ball;
    ball->Object().SetPosition({3, 0.04f, 60});
    Hub->CameraModuleHandler()->ChangeStateTo(CCameraState_StateEvents::CameraStaticBallBatHitState);
    AdvanceTime(1.5f);
    EXPECT_LT(CCameraFSM::Instance->CameraRef->Object().Position().z, 40)
        << "or it looks down at grass as the ball comes below it";
}

TEST_F(CutScenes, AnotherViewChosenInAPauseWaitsForTheNextBall) {
    using enum CCameraState_StateEvents;
    const auto cameras = Hub->CameraModuleHandler();
    S::IsPlayerBatting = true;
    CCameraSetting::m_SwitchInGameCamera = false;
    for (const auto [shown, after] :
         {std::pair(CameraIdleState, CameraUserBattingState), std::pair(CameraBowlerFollowState, CameraUserBattingState),
          std::pair(CameraStaticBallBatHitState, CameraStaticBallBatHitState), std::pair(CameraReplayState, CameraReplayState),
          std::pair(CameraUmpireState, CameraUmpireState)}) {
        cameras->ChangeStateTo(shown);
        cameras->ShowChosenView();
        EXPECT_TRUE(cameras->m_CameraFSM->IsInState(after)) << NameOf(shown);
    }
}

TEST_F(CutScenes, ACurtainHidesThatAllReturnToTheirPlacesUnlessTheViewChanges) {
    using enum CCameraState_StateEvents;
    const auto cameras = Hub->CameraModuleHandler();
    S::IsPlayerBatting = true;
    for (const auto [seen, isHidden] : {std::pair(CameraUserBattingState, 1), std::pair(CameraUmpireState, 0)}) {
        cameras->ChangeStateTo(seen);
        AdvanceTime(2);
        cameras->SetCamera(); // everybody is reset
        Hub->CameraStateCheck();
        EXPECT_NEAR(CFadeEffect::Instance->m_FaderImage->Tint.A, isHidden, 0.05f) << NameOf(seen);
    }
}

TEST_F(CutScenes, TheCameraFollowsAHitBall) {
    using enum CCameraState_StateEvents;
    const auto cameras = Hub->CameraModuleHandler();
    const auto eye = CCameraFSM::Instance->CameraRef;
    const auto ball = Hub->BallModuleHandler()->m_ball;
    const auto expectInPicture = [&](Vec3 place) {
        ball->Object().SetPosition(place);
        AdvanceTime(1.5f);
        // both the ball and the ground below it must be in the picture
        for (const Vec3 point : {place, Vec3(place.x, 0, place.z)}) {
            const Vec3 seen = eye->ToViewport(point);
            EXPECT_GT(seen.z, 0);
            EXPECT_NEAR(seen.x, 0.5f, 0.45f) << point.x;
            EXPECT_NEAR(seen.y, 0.5f, 0.45f) << point.y;
        }
    };
    cameras->ChangeStateTo(CameraStaticBallBatHitState);
    expectInPicture({-40, 1, 20});
    expectInPicture({50, 12, -10});
    cameras->ChangeStateTo(CameraIdleState);
    const Vec3 idle = eye->Object().Position();
    cameras->ChangeStateTo(CameraStaticBallBatHitState);
    AdvanceTime(0.1f);
    cameras->ChangeStateTo(CameraIdleState);
    AdvanceTime(0.5f);
    EXPECT_EQ(eye->Object().Position(), idle) << "left before it began";

    for (int division = 0; division < static_cast<int>(GroundDivision::None); ++division) {
        const auto* views = cameras->GetReplayCameraByGroundDivision(static_cast<GroundDivision>(division));
        ASSERT_TRUE(views) << division;
        EXPECT_GE(views->Options.size(), 2u);
        for (size_t option = 0; option < views->Options.size(); ++option)
            EXPECT_TRUE(views->Options.contains(std::to_string(option))) << views->Sector;
    }
}
