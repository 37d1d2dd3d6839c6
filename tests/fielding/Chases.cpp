// Hits balls in all directions and checks how the fielders chase them. With CRICKET_HITS=500 in the environment, the test hits
// 500 balls and prints how each one ended.
#include "batting/CBatsman.h"
#include "bowling/CBallFSM.h"
#include "bowling/CStumps.h"
#include "bowling/CStumpsModuleHandler.h"
#include "data/CGameSettings_Decisions.h"
#include "data/CGameSettings_Delivery.h"
#include "data/CGameSettings_Fielding.h"
#include "data/CPlayerModel.h"
#include "data/CQBModelPlayerEnums.h"
#include "fielding/CFielder.h"
#include "fielding/CFielderSetting.h"
#include "fielding/CFieldingAIData.h"
#include "fielding/CFieldingFSM.h"
#include "fielding/CWicketKeeper.h"
#include "fielding/CWicketKeeperModuleHandler.h"
#include "fielding/FielderRecords.h"
#include "fielding/FullFieldTest.h"
#include "foundation/CUtilities_Ranges.h"
#include "match/BookedBall.h"
#include "officials/CUmpire.h"
#include "officials/CUmpireModuleHandler.h"
#include "platform/animation/Animator.h"
#include "platform/core/Describe.h"
#include "platform/core/Random.h"
#include "platform/core/StepInterpolation.h"
#include "scoring/CBallDataVO.h"
#include "scoring/CMatchData.h"

DESCRIBE(EmptyBallOverState)

class BallChaseTest : public FullFieldTest {
protected:
    void ExpectEveryHitToEnd();
};

class BallChaseByUsersTeamTest : public BallChaseTest { // the user's team fields, and the AI's batsmen run
protected:
    void SetUp() override { SetUpMatch(false); }
};

void BallChaseTest::ExpectEveryHitToEnd() {
    ASSERT_EQ(Fielding->ListOfFielder().size(), 9u) << "the others bowl and keep";
    const char* wanted = std::getenv("CRICKET_HITS");
    const int hits = wanted ? std::atoi(wanted) : 24;
    std::map<std::string, int> ends;
    for (int i = 0; i < hits; ++i) { // at other angles, the ball might hit the wicket behind the striker
        auto& chance = Random::Shared();
        const float angle = chance.Between(25.0f, 335.0f),
                    elevation = i % 2 ? chance.Between(15.0f, 60.0f) : chance.Between(-10.0f, 12.0f),
                    speed = chance.Between(6.0f, 42.0f);
        S::ShotType = i % 2 ? S::EShotType::Lofted : S::EShotType::Grounded;
        if (S::IsPlayerBatting) S::m_bBatsmanRunningStarted = i % 3 == 0;
        Hit(FromEuler({0, angle, 0}) * Vec3(0, 0, 1), elevation, speed);
        const auto state = CFieldingFSM::Instance()->m_currentState->m_stateEvent;
        const double start = Time::Now();
        EXPECT_TRUE(WaitUntil([this] { return IsBallOver(); }, 15))
            << "hit to " << angle << " at " << elevation << " degrees with " << speed;
        const auto seconds = static_cast<float>(Time::Now() - start);
        const float decided = Fielding->m_FieldingAIData->CollisionTime;
        EXPECT_LT(seconds, decided + 8) << "somebody had the ball and did not end it";
        EXPECT_GT(seconds, std::min(decided, 1.0f) - 0.5f) << "the ball before has ended it";
        const std::string end = S::m_bBoundaryHit                ? S::ScoreScored == 6 ? "six" : "four"
                                : S::WicketType == Wicket::CATCH ? "caught"
                                : S::WicketType == Wicket::RUNOUT
                                    ? "run out"
                                    : "run " + std::to_string(Hub->BatsmanModuleHandler()->m_ProvisionalRuns);
        ++ends[end];
        if (wanted)
            std::printf("%5.1f deg %5.1f up %4.1f m/s: %-28s %-8s %.1f s, decided for %.1f s\n", angle, elevation, speed,
                        NameOf(state).c_str(), end.c_str(), seconds, Fielding->m_FieldingAIData->CollisionTime);
        ResetAfterBall();
        EXPECT_EQ(Fielding->ListOfFielder().size(), 9u);
    }
    if (wanted)
        for (const auto& [end, count] : ends) std::printf("%s: %d\n", end.c_str(), count);
    EXPECT_GE(ends.size(), 3u) << "not every ball ends alike";
}

TEST_F(BallChaseTest, EveryHitBallEnds) { ExpectEveryHitToEnd(); }
TEST_F(BallChaseByUsersTeamTest, EveryHitBallEnds) { ExpectEveryHitToEnd(); }

TEST_F(BallChaseTest, ACatchIsHeldBeforeTheBallLandsAndAnyOtherBallPickedUpBehindThat) {
    S::ShotType = S::EShotType::Lofted;
    int taken[2]{};
    for (int i = 0; i < 200; ++i) {
        const float angle = static_cast<float>(i) * 37, elevation = 10 + static_cast<float>(i % 7) * 9;
        Hit(FromEuler({0, angle, 0}) * Vec3(0, 0, 1), elevation, 9 + static_cast<float>(i % 11) * 2.3f);
        const auto decision = Fielding->m_FieldingAIData;
        const auto flight = Hub->BallModuleHandler()->BallFSM;
        bool hasLanded = false, falls = false;
        for (float y = BatContactPosition.y; flight->IsInState(CBallState_StateEvents::ThirdProjectile) && !IsBallOver();
             AdvanceFrames(1)) {
            const float now = Hub->BallModuleHandler()->Ball()->Object().Position().y;
            hasLanded = hasLanded || now < 0.06f || (falls && now > y);
            if (now != y) falls = now < std::exchange(y, now);
        }
        const bool isCatch = decision->ISBallCatched || decision->IsJumpCatch;
        if (flight->IsInState(CBallState_StateEvents::FielderInHand)) {
            EXPECT_NE(hasLanded, isCatch) << angle << " degrees, " << elevation << " up";
            ++taken[isCatch];
        }
        ResetAfterBall();
    }
    EXPECT_GT(std::min(taken[0], taken[1]), 20);
}

// The batsmen complete the run that would win the match while the ball is still in the air.
TEST_F(BallChaseTest, ACatchCountsBeforeTheWinningRunUnlessItIsOffAFreeHit) {
    S::ECurrentInning = Innings::SecondInning;
    S::ShotType = S::EShotType::Lofted;
    int catches[2]{};
    for (int i = 0; i < 16; ++i) {
        const bool isFreeHit = S::m_bIsFreeHit = i % 2 != 0;
        Hit(FromEuler({0, static_cast<float>(i / 2) * 37, 0}) * Vec3(0, 0, 1), 60, 18);
        if (Fielding->m_FieldingAIData->IsGonnaCatchAfterProbability) {
            Machine->CalculateRunScored();
            EXPECT_TRUE(IsMatchWonByThisBall());
            EXPECT_TRUE(WaitUntil([this] { return IsBallOver(); }, 10));
            EXPECT_EQ(S::WicketType, isFreeHit ? Wicket::NOT_OUT : Wicket::CATCH);
            EXPECT_NE(Hub->GetStriker()->m_IsBatsmanOut, isFreeHit);
            ++catches[isFreeHit];
        }
        ResetAfterBall();
    }
    EXPECT_GT(std::min(catches[0], catches[1]), 0);
}

TEST_F(BallChaseTest, ADroppedCatchFallsIntoTheGrass) {
    S::ShotType = S::EShotType::Lofted;
    const auto balls = Hub->BallModuleHandler();
    const auto isIn = [&](CBallState_StateEvents state) { return balls->BallFSM->IsInState(state); };
    int drops = 0;
    for (int i = 0; i < 40; ++i) {
        Hit(FromEuler({0, static_cast<float>(i) * 37, 0}) * Vec3(0, 0, 1), 10 + static_cast<float>(i % 7) * 9, 18);
        const auto decision = Fielding->m_FieldingAIData;
        while (decision->ISBallCatched && isIn(CBallState_StateEvents::ThirdProjectile) && !IsBallOver()) {
            Fielding->ListOfFielder()[static_cast<size_t>(decision->FielderID)]->m_IsGonnaCatchAfterProbability = false;
            AdvanceFrames(1);
        }
        if (isIn(CBallState_StateEvents::BallMissCatch)) {
            float lowest = 9;
            for (; isIn(CBallState_StateEvents::BallMissCatch) && !IsBallOver(); AdvanceFrames(1))
                lowest = std::min(lowest, balls->Ball()->Object().Position().y);
            EXPECT_LT(lowest, 0.05f) << "he holds it, and nobody is out";
            EXPECT_TRUE(isIn(CBallState_StateEvents::FielderInHand)) << "nobody picks it up";
            ++drops;
        }
        ResetAfterBall();
    }
    EXPECT_GT(drops, 3);
}

TEST_F(BallChaseTest, TheBowlerDivesForADriveThatPassesHim) {
    const auto bowler = Hub->BowlingModuleHandler()->Bowler();
    bowler->Object().SetPosition({-0.9f, 0, -8});
    bowler->Object().SetRotation(FromEuler({0, 0, 0}));
    bowler->EnableAllAttemptTriggers();
    Hit(Normalised(Vec3(-0.3f, 0, -16)), 1, 34);
    int frames = 0;
    for (; !IsBallOver(); AdvanceFrames(1)) frames += bowler->m_Animator->State()->Name.starts_with("CatchAttempt");
    EXPECT_GT(frames, 60) << "his run to the stumps ends the dive";
}

// If the clip takes the ball earlier than the throw arrives, the ball jumps into the hands.
TEST_F(BallChaseTest, AThrowFliesIntoTheHands) {
    int taken = 0;
    for (int i = 0; i < 40; ++i) {
        Hit(FromEuler({0, static_cast<float>(i) * 37, 0}) * Vec3(0, 0, 1), 3, 24);
        const auto balls = Hub->BallModuleHandler();
        Vec3 before{0};
        for (bool isThrown = false; !IsBallOver(); AdvanceFrames(1)) {
            const Vec3 now = balls->Ball()->Object().Position();
            if (isThrown && !balls->BallFSM->IsInState(CBallState_StateEvents::Throw)) {
                EXPECT_LT(glm::distance(now, before), 1.8f) << i;
                ++taken;
            }
            isThrown = balls->BallFSM->IsInState(CBallState_StateEvents::Throw);
            before = now;
        }
        ResetAfterBall();
    }
    EXPECT_GT(taken, 5);
}

TEST_F(BallChaseTest, NobodyIsAtABallThatGoesForFour) {
    float nearest = 99;
    int fours = 0;
    for (int i = 0; i < 250; ++i) {
        S::ShotType = S::EShotType::Lofted;
        Hit(FromEuler({0, 100 + static_cast<float>(i * 37 % 160), 0}) * Vec3(0, 0, 1), static_cast<float>(i % 9) * 5,
            24 + static_cast<float>(i % 7) * 2);
        const bool isFour = Fielding->m_FieldingAIData->IsFour;
        const double react = Time::Now() + 1;
        for (fours += isFour; isFour && !IsBallOver(); AdvanceFrames(1)) {
            const Vec3 ball = Hub->BallModuleHandler()->Ball()->Object().Position();
            for (const auto& fielder : Fielding->ListOfFielder())
                if (ball.y < 1.5f && Time::Now() > react)
                    nearest = std::min(nearest, glm::distance(ball, fielder->Object().Position()));
        }
        ResetAfterBall();
    }
    EXPECT_GT(fours, 30);
    EXPECT_GT(nearest, 1.5f) << "he lets it pass";
}

TEST_F(BallChaseTest, AKeeperWhoSlidStillRunsToTheBall) {
    const auto keeper = Hub->WicketKeeperModuleHandler()->m_WicketKeeperInstance;
    S::ShotType = S::EShotType::Grounded;
    keeper->CanMove(true);
    keeper->MoveWicketKeeper(0.9f, 0.8f); // the wicketkeeper slides to take the delivery
    AdvanceFrames(6);
    Hit({-0.9f, 0, 0.44f}, 5, 7);
    ASSERT_TRUE(Fielding->IsWicketKeeperFielding());
    for (Vec3 place = keeper->Object().Position(); !IsBallOver(); AdvanceFrames(1)) {
        ASSERT_LT(glm::distance(keeper->Object().Position(), place), 0.5f) << "in one frame";
        place = keeper->Object().Position();
    }
}

TEST_F(BallChaseTest, AKeeperWhoHasThrownTheBallDoesNotThrowItAgainForALateRun) {
    S::ShotType = S::EShotType::Grounded;
    Hit(FromEuler({0, 296, 0}) * Vec3(0, 0, 1), 5, 6);
    ASSERT_TRUE(Fielding->IsWicketKeeperFielding());
    const auto balls = Hub->BallModuleHandler();
    ASSERT_TRUE(WaitUntil([&] { return balls->BallFSM->IsInState(CBallState_StateEvents::Throw); }, 10));
    AdvanceFrames(6);
    S::m_bBatsmanRunningStarted = true;
    AdvanceFrames(2);
    EXPECT_TRUE(balls->BallFSM->IsInState(CBallState_StateEvents::Throw)) << "it leaps back into his hand";
}

TEST_F(BallChaseTest, NobodyShootsAcrossTheGrass) {
    constexpr float most = 12; // no fielder runs faster than this, in metres per second
    for (int i = 0; i < 80; ++i) {
        S::ShotType = i % 2 ? S::EShotType::Lofted : S::EShotType::Grounded;
        Hit(FromEuler({0, static_cast<float>(25 + i * 37 % 310), 0}) * Vec3(0, 0, 1), i % 2 ? static_cast<float>(i % 50) : 5,
            static_cast<float>(6 + i % 17));
        const auto& fielders = Fielding->ListOfFielder();
        const auto places = [&] {
            std::vector<Vec3> now;
            for (const auto& fielder : fielders) now.push_back(fielder ? fielder->Object().Position() : Vec3(0));
            return now;
        };
        for (auto was = places(); !IsBallOver(); AdvanceFrames(2)) {
            const auto now = places();
            for (size_t man = 0; man < std::min(was.size(), now.size()); ++man)
                ASSERT_LT(glm::distance(was[man], now[man]), most / 30) << "hit " << i << ", fielder " << man;
            was = now;
        }
        ResetAfterBall();
    }
}

TEST_F(BallChaseTest, WhoRunsGoesAroundWhoeverStandsThere) {
    const auto man = Fielding->ListOfFielder().at(0);
    for (const auto& other : {&Hub->UmpireModuleHandler()->GetUmpire()->Object(), &Hub->GetStriker()->Object(),
                              &Hub->StumpsModuleHandler()->StrikerStumps()->Object()}) {
        const Vec3 there = other->Position();
        constexpr float step = 0.15f, before = 7, beside = 0.05f;
        float nearest = before;
        man->Object().SetPosition(there + Vec3(beside, 0, -before));
        man->ResetLookAndAvoidance();
        for (float ran = 0; ran < 3 * before; ran += step) {
            man->MoveAroundObstacles({0, 0, step});
            nearest = std::min(nearest, glm::distance(man->Object().Position(), there));
        }
        EXPECT_GT(nearest, 0.5f) << other->Name;
        EXPECT_NEAR(man->Object().Position().x, there.x + beside, 0.05f) << "he is back on his way";
    }
}

TEST_F(BallChaseTest, ABallThatTouchesTheRopeIsAFourAlsoWhileSomebodyReachesForIt) {
    S::ShotType = S::EShotType::Grounded;
    Hit(FromEuler({0, 60, 0}) * Vec3(0, 0, 1), 5, 20);
    ASSERT_TRUE(WaitUntil([] { return CFieldingFSM::Instance()->IsInState(CFieldingState_StateEvents::FielderThrowingState); }));
    Hub->BallModuleHandler()->ChangeStateTo(CBallState_StateEvents::RopeBounceState);
    AdvanceFrames(3);
    EXPECT_TRUE(S::m_bBoundaryHit);
    EXPECT_EQ(S::ScoreScored, 4);
}

TEST_F(BallChaseByUsersTeamTest, NobodyRunsAfterAReplayThatWasSkipped) {
    S::ShotType = S::EShotType::Grounded;
    for (const bool isSkipped : {false, true}) {
        Hit(FromEuler({0, 60, 0}) * Vec3(0, 0, 1), 5, 20);
        if (isSkipped) Hub->EndTimersOfBall();
        AdvanceTime(1);
        EXPECT_NE(Hub->GetStriker()->CurrentAction() == BatsmenInputEnum::Run, isSkipped);
        ResetAfterBall();
    }
}

TEST_F(BallChaseTest, AFourIsReplayedAsOneAlsoIfSomebodyStandsNearerNow) {
    S::ShotType = S::EShotType::Grounded;
    const auto way = [](float angle) { return FromEuler({0, angle, 0}) * Vec3(0, 0, 1); };
    float angle = 90;
    const auto hit = [&] {
        Hit(way(angle), 4, 42);
        return Fielding->m_FieldingAIData;
    };
    while (angle < 270 && !hit()->IsFour) {
        ResetAfterBall();
        angle += 5;
    }
    const auto decision = Fielding->m_FieldingAIData;
    ASSERT_TRUE(decision->IsFour);
    const auto ball = std::make_shared<CBallDataVO>();
    ball->setFieldingAIData(decision.get());
    Hub->m_matchdata = std::make_shared<CMatchData>();
    Hub->m_matchdata->m_BallDataVO = std::make_shared<std::vector<std::shared_ptr<CBallDataVO>>>(1, ball);
    ResetAfterBall();
    Fielding->ListOfFielder().at(0)->Object().SetPosition(way(angle) * 40.0f + Vec3(0, 0, 9));
    S::ReplayMode = true;
    hit();
    S::ReplayMode = false;
    EXPECT_EQ(CFieldingFSM::Instance()->m_currentState->m_stateEvent, CFieldingState_StateEvents::FielderFourSixState);
}

// The wicketkeeper has left the stumps, and another fielder runs there. The throw arrives before this fielder. The chase lasts
// longer than 12 seconds, after which the ball would be dead if nobody had picked it up.
TEST_F(BallChaseTest, TheWicketIsBrokenByWhoeverGetsThereLate) {
    Hub->FieldingChangeStateTo(CFieldingState_StateEvents::FielderFieldingState);
    AdvanceTime(12.4f);
    const auto fielder = Fielding->ListOfFielder().at(0);
    fielder->Object().SetPosition({-9, 0, 14});
    Fielding->m_FielderGoingToStrikerStumpsForStumping = fielder;
    const Vec3 goal = CFieldingSetting::m_FielderStrikerEndStumpingPosition = {0, 0, 11.4f};
    fielder->SendFielderToStumpsForStumping(CFieldingModuleHandler_EStumpingPosition::STRIKER_END);
    S::m_bBatsmanRunningStarted = true;
    ASSERT_TRUE(WaitUntil([&] { return glm::distance(fielder->Object().Position(), goal) < 1.5f; }, 3));
    Hub->BallModuleHandler()->ChangeStateTo(CBallState_StateEvents::FielderInHand, fielder->m_FielderHandTransform);
    fielder->StartStumping();
    EXPECT_TRUE(WaitUntil([this] { return IsBallOver(); }, 5));
    const Vec3 ball = Hub->BallModuleHandler()->Ball()->Object().Position();
    EXPECT_LT(glm::distance(Vec2(ball.x, ball.z), Vec2(0, 10)), 0.4f) << "he brings it to the wicket";
}

TEST_F(BallChaseTest, WhoStillTurnsAwayAsAWicketFallsIsSeenTurningToItOnce) {
    const auto man = Fielding->FielderAt(3);
    const Vec3 place = man->Object().Position(), wicket = S::m_StrikerEndCreasePosition;
    man->TurnTo(2.0f * place - wicket, 0.5f);
    AdvanceTime(0.3f);
    S::WicketType = Wicket::CATCH;
    Hub->FieldingChangeStateTo(CFieldingState_StateEvents::FielderCelebrationState);
    std::vector<float> left; // degrees between the fielder's facing direction and the wicket, frame by frame
    for (int frame = 0; frame < 30; ++frame) {
        AdvanceFrames(1);
        const ScopedInterpolation drawn;
        left.push_back(Angle(man->Object().Rotation() * Vec3(0, 0, 1), VectorUtils::OnGround(wicket - place)));
    }
    EXPECT_GT(left.front(), 60) << "at once";
    EXPECT_LT(left.back(), 5);
    EXPECT_TRUE(std::ranges::is_sorted(left, std::greater())) << "to and fro";
}

TEST_F(BallChaseTest, NobodySlowsDownWhoHasNotRun) {
    Hit({1, 0, 0}, 5, 20);
    ASSERT_TRUE(WaitUntil([this] { return IsBallOver(); }, 15));
    const int fetched = Fielding->m_FieldingAIData->FielderID;
    ResetAfterBall();
    S::m_bBallHit = false;
    Hub->FieldingChangeStateTo(CFieldingState_StateEvents::FielderSlowDownState); // bowled off a no-ball
    AdvanceFrames(3);
    EXPECT_NE(Fielding->FielderAt(fetched)->m_Animator->State()->Name, "fielder_run_slow_down");
}

TEST_F(BallChaseTest, TheFieldIsMirroredForLeftHanders) {
    const auto striker = Hub->BatsmanModuleHandler()->m_Striker = SceneObject::Create("striker")->Add<CBatsman>();
    striker->SetQBPlayer(std::make_shared<CQBModelPlayer>());
    const auto places = [this] {
        std::vector<float> across;
        for (const auto& fielder : Fielding->ListOfFielder()) across.push_back(fielder->Object().Position().x);
        return across;
    };
    Fielding->SetFielderPosition();
    auto mirrored = places();
    striker->QBPlayer()->PlayerModelDetail->BattingHand = CPlayerModel::EPlayerHandness::Left;
    Fielding->SetFielderPosition();
    for (float& x : mirrored) x = -x;
    EXPECT_EQ(places(), mirrored);
}

TEST_F(BallChaseTest, InAPowerPlayOnlyItsFieldsCanBeChosen) {
    S::PowerPlayOvers = 2;
    const auto& fields = Fielding->m_fieldSetting->GetListOfPresetFromGameMode();
    Fielding->m_fieldSetting->m_UseOverwiseFieldingSystem = false;
    for (size_t i = 0; i < fields.size(); ++i) {
        Fielding->SetNextFieldingPosition();
        EXPECT_TRUE(Fielding->IsPowerPlayFielding(Fielding->m_ifieldsetID)) << Fielding->m_ifieldsetID;
    }
    for (const auto& [mode, overs] : {std::pair(Mode::QuickMatch, 0), {Mode::TestMatch, 2}}) { // a test match has no power play
        Machine->CurrentGameMode = mode;
        S::PowerPlayOvers = static_cast<int16_t>(overs);
        Fielding->SetfieldsetID(2); // the next preset would not be allowed in a power play
        Fielding->SetNextFieldingPosition();
        EXPECT_EQ(Fielding->m_ifieldsetID, 3) << overs;
    }
}

TEST_F(BallChaseTest, TheCaptainSendsADeepManWhereTheStrokesGo) {
    S::PowerPlayOvers = 0;
    for (const Vec3 way : {Vec3(0, 0, -1), Vec3(0.5f, 0, -0.87f), Vec3(-1, 0, 0)}) {
        Fielding->ChooseFieldForShotDirection(way, CQBModelPlayer_EBowlerType::Fast_RH);
        EXPECT_TRUE(std::ranges::any_of(Fielding->ListOfFielder(),
                                        [&](const auto& fielder) {
                                            const Vec3 place = fielder->Object().Position();
                                            return glm::length(place) > 45 && Angle(place - Vec3(0, 0, 10), way) < 15;
                                        }))
            << way.x << " " << way.z;
    }
}
TEST_F(BallChaseByUsersTeamTest, TheFieldOpensAfterThePowerPlayUnlessHeHasOneOfHisOwn) {
    S::PowerPlayOvers = 1;
    const auto isClose = [this] { return Fielding->IsPowerPlayFielding(Fielding->m_ifieldsetID); };
    for (const auto& [balls, opens] : {std::pair(3, false), {12, false}, {6, true}}) {
        Fielding->SetfieldsetID(0);
        ASSERT_TRUE(isClose());
        ScoreManager->m_UserMatchData->m_BallsBowled = static_cast<int16_t>(balls);
        S::IsCustomPresetActive = true; // the user has moved a fielder
        Fielding->SpreadFieldAfterPowerPlay();
        EXPECT_EQ(isClose(), !opens) << balls;
        EXPECT_EQ(S::IsCustomPresetActive, !opens) << "or the map names the old field";
    }
    Fielding->SetfieldsetID(0);
    Fielding->m_fieldSetting->GetListOfPresetFromGameMode()[0].m_FieldersPosition[0] =
        CFielderSetting::EFieldingPositionName::ShortCover;
    Fielding->SpreadFieldAfterPowerPlay();
    EXPECT_TRUE(isClose()) << "the user has chosen where they stand";
}

TEST_F(BallChaseByUsersTeamTest, OnlyTheLimitsOfFiftyOversEndAFieldOfHisOwn) {
    // 300 balls are an innings of 50 overs, or a day of a test match. Only the innings of 50 overs has limits for the field.
    S::MaxBallToLoopAGame = 300;
    ScoreManager->m_UserMatchData->m_BallsBowled = 60;
    for (const bool isTest : {true, false}) {
        Machine->CurrentGameMode = isTest ? Mode::TestMatch : Mode::QuickMatch;
        S::IsCustomPresetActive = true;
        Fielding->ResetCustomPresetOnPowerPlay();
        EXPECT_EQ(S::IsCustomPresetActive, isTest);
    }
    S::IsCustomPresetActive = true;
    Fielding->ResetFieldSetWithBackUp(); // each innings begins with this call
    EXPECT_FALSE(S::IsCustomPresetActive) << "or the map names the old field";
}
TEST_F(BallChaseByUsersTeamTest, TheComputerRunsUntilTheMatchIsWon) {
    ScoreManager->m_UserMatchData->m_TotalScore = 100;
    for (const auto& [mode, innings, score, runs] : {std::tuple(Mode::QuickMatch, Innings::SecondInning, 97, 3),
                                                     {Mode::QuickMatch, Innings::SecondInning, 99, 2},
                                                     // in the second innings of a test match a lead does not win yet
                                                     {Mode::TestMatch, Innings::SecondInning, 120, 3},
                                                     {Mode::TestMatch, Innings::FourthInning, 100, 1}}) {
        Machine->CurrentGameMode = mode;
        S::ECurrentInning = innings;
        ScoreManager->m_OpponentMatchData->m_TotalScore = static_cast<int16_t>(score);
        S::m_BattingAIRuns = 3;
        CFieldingFSM::CheckIfAIIsWinningTheMatchWithinTheseRuns();
        EXPECT_EQ(S::m_BattingAIRuns, runs) << score;
    }
}

TEST(ComputersRuns, AreAsManyAsTheThrowGivesTimeFor) {
    for (const auto& [seconds, one, runs] :
         {std::tuple(4.0f, 3.0f, 1), {3.5f, 3.0f, 0}, {4.5f, 1.0f, 4}, {6.1f, 3.0f, 2}, {2.0f, 3.0f, 0}})
        EXPECT_EQ(CFieldingFSM::RunsWithin(seconds, one), runs) << seconds << " s, " << one << " s for one";
}
