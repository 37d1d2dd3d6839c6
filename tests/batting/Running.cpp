// Two batsmen run between the wickets, moved by the game's code and by their animation clips.
#include "GameTest.h"
#include "batting/CBatsman.h"
#include "batting/CBatsmanModuleHandler.h"
#include "batting/CBatsmenRunningModuleHandler.h"
#include "data/BallEnums.h"
#include "data/CGameSettings_Decisions.h"
#include "data/CGameSettings_Delivery.h"
#include "data/CGameSettings_Fielding.h"
#include "data/CGameSettings_Innings.h"
#include "data/CGameSettings_Running.h"
#include "data/CGameSettings_Shot.h"
#include "data/CPlayerModel.h"
#include "data/CQBModelPlayer.h"
#include "fielding/CFieldingAIData.h"
#include "fielding/CFieldingFSM.h"
#include "fielding/CFieldingModuleHandler.h"
#include "fielding/FieldingEnums.h"
#include "flow/CGameFSM.h"
#include "match/BookedBall.h"
#include "match/CGameModuleHandler.h"
#include "officials/CCameraSetting.h"
#include "officials/UmpireStates.h"
#include "platform/core/Describe.h"
#include "platform/core/StepInterpolation.h"
#include "platform/input/Input.h"
#include "scoring/CBallDataVO.h"
#include "scoring/CMatchDataVO.h"
#include "scoring/CMatchScoreManager.h"
#include "scoring/CTeamDataVO.h"

namespace S = CGameSettings;
using Input = BatsmenInputEnum;
using Hand = CPlayerModel::EPlayerHandness;
using Event = CBatsmanState_StateEvents;
using enum CBatsman_ERunningStatus;

namespace {
// Updates both modules in each frame, as CGameModuleHandler does in a match.
class ModuleUpdater : public Behaviour {
public:
    Ref<CBaseModuleHandler> Batting, Running;
    void Update() override {
        for (const auto& module : {Batting, Running})
            if (module) module->GameUpdate(Time::Delta());
    }
    void FixedUpdate() override {
        for (const auto& module : {Batting, Running})
            if (module) module->FixGameUpdate(Time::FixedStep);
    }
};
} // namespace
DESCRIBE(ModuleUpdater)

class RunningBetweenWickets : public GameTest {
protected:
    Ref<CBatsmanModuleHandler> Batting;
    Ref<CBatsmenRunningModuleHandler> Module;
    Ref<CBatsman> Striker, NonStriker;

    // requests two runs, and cancels the second when the striker turns for it
    void RequestTwoRunsAndCancelOne() {
        Module->RegisterInput(Input::Run);
        AdvanceTime(0.5f);
        Module->RegisterInput(Input::Run);
        ASSERT_TRUE(WaitUntil([&] { return Batting->GetStrikerState() == Event::ConsecutiveRun; }, 5));
        Module->RegisterInput(Input::CancelRun);
        ASSERT_TRUE(WaitUntil([&] { return Batting->GetStrikerState() == Event::CompleteRun; }, 5));
    }
    void SetUp() override {
        GameTest::SetUp();
        OpenScene("BaseScene");
        CGameFSM::S_FSM->SetEnabled(false); // the test does not go through the menu
        const auto hub = CGameModuleHandler::Instance();
        Batting = hub->BatsmanModuleHandler();
        Module = hub->BatsmenRunningModuleHandler();
        const auto side = std::make_shared<CMatchDataVO>();
        side->m_strDressName = "india";
        for (const int id : {1, 2}) {
            const auto player = side->m_TeamData.emplace_back(std::make_shared<CTeamDataVO>())->m_ModelPlayer =
                std::make_shared<CQBModelPlayer>();
            player->m_iID = id;
            player->m_strPlayerName = id == 1 ? "First" : "Second";
            player->PlayerModelDetail = std::make_shared<CPlayerModel>();
            player->PlayerModelDetail->BattingHand = id == 1 ? Hand::Right : Hand::Left;
        }
        side->m_CurrentStrikerId = 1;
        side->m_CurrentNonStrikerId = 2;
        const auto score = CGameFSM::S_FSM->MatchScoreManager = FindFirstInScenes<CMatchScoreManager>();
        score->m_UserMatchData = score->m_OpponentMatchData = side;
        S::IsPlayerBatting = true;
        S::ECurrentInning = S::EMatchInnings::FirstInning;
        Batting->Run(Batting->SetupAvatar());
        AdvanceFrames(3);
        Striker = Batting->m_Striker;
        NonStriker = Batting->m_NonStriker;
        ASSERT_TRUE(Striker && NonStriker);
        Batting->DoStart();
        Module->DoStart();
        Batting->SetDefaultResourceForBatsman();
        const auto match = SceneObject::Create("match")->Add<ModuleUpdater>();
        match->Batting = Batting;
        match->Running = Module;
        S::m_canBatsmenRun = true;
        S::ScoreScored = 0;
        AdvanceTime(0.1f);
    }
    static float Z(const Ref<CBatsman>& batsman) { return batsman->Object().Position().z; }
    static float Bat(const Ref<CBatsman>& batsman) { return batsman->m_BatBoneTip->Position().z; }
    bool WaitForRuns(int runs) {
        return WaitUntil([&] { return Batting->m_ProvisionalRuns == runs; }, 12);
    }
    void ResetForNextBall() {
        Module->OnBallResetDone();
        Batting->m_ProvisionalRuns = S::ScoreScored = 0;
        Batting->StrikerChangeStateTo(Event::None);
        Batting->NonStrikerChangeStateTo(Event::None);
        Batting->SetDefaultResourceForBatsman();
        S::m_canBatsmenRun = true;
        AdvanceTime(0.1f);
    }
};

TEST_F(RunningBetweenWickets, TheyStandReadyWithTheirBats) {
    EXPECT_LT(glm::distance(Striker->Object().Position(), Vec3(0.4f, 0, 8.9f)), 0.05f);
    EXPECT_LT((Striker->Object().Rotation() * Vec3(0, 0, 1)).z, -0.99f) << "he faces the bowler";
    EXPECT_NEAR(Z(NonStriker), -9, 0.05f);
    for (const auto& batsman : {Striker, NonStriker}) {
        ASSERT_TRUE(batsman->m_BatBoneTip);
        EXPECT_LT(batsman->m_BatBoneTip->Position().y, 0.5f) << batsman->Object().Name;
    }
    const auto holds = [](const Ref<CBatsman>& batsman, const Ref<SceneObject>& hand) {
        return batsman->m_BatBoneTip->Parent()->Parent() == hand;
    };
    EXPECT_TRUE(holds(Striker, Striker->m_RightHandBone));
    EXPECT_TRUE(holds(NonStriker, NonStriker->m_LeftHandBone));
    Batting->SwapBatsmans();
    AdvanceTime(0.1f);
    EXPECT_LT(glm::distance(NonStriker->Object().Position(), Vec3(-0.4f, 0, 8.9f)), 0.05f) << "the left-hander's guard";
}

TEST_F(RunningBetweenWickets, TheStrikerMovesAlongHisCrease) {
    for (const bool isLeft : {false, true}) {
        if (isLeft) Batting->SwapBatsmans();
        CCameraSetting::m_SwitchInGameCamera = isLeft; // from the bowler's end, left and right are exchanged
        for (const auto& [key, seen] : {std::pair{"Keyboard/rightArrow", -1.0f}, {"Keyboard/leftArrow", 1.0f}}) {
            const float way = isLeft ? -seen : seen;
            Batting->StrikerChangeStateTo(Event::None);
            AdvanceTime(0.1f);
            Batting->StrikerChangeStateTo(Event::Alert);
            AdvanceTime(1);
            const float from = Batting->m_Striker->Object().Position().x;
            SetControl(key, 1);
            AdvanceTime(0.4f);
            EXPECT_GT((Batting->m_Striker->Object().Position().x - from) * way, 0.05f) << key << isLeft;
            AdvanceTime(5);
            SetControl(key, 0);
            const float x = Batting->m_Striker->Object().Position().x;
            EXPECT_NEAR(x, 0.9f * way, 0.1f) << key << isLeft;
            EXPECT_NEAR(Z(Batting->m_Striker), 8.9f, 0.1f);
        }
    }
}

TEST_F(RunningBetweenWickets, ASidestepEndsBeforeTheReplay) {
    Batting->StrikerChangeStateTo(Event::Alert);
    AdvanceTime(1);
    SetControl("Keyboard/rightArrow", 1);
    AdvanceTime(0.2f);
    Batting->StrikerChangeStateTo(Event::None); // the ball ended while he was still stepping aside
    SetControl("Keyboard/rightArrow", 0);
    S::ReplayMode = true;
    Batting->StrikerChangeStateTo(Event::Alert);
    AdvanceTime(2);
    EXPECT_NEAR(Batting->m_Striker->Object().Position().x, 0.4f, 0.05f);
}

TEST_F(RunningBetweenWickets, ARunCountsOnceBothAreHome) {
    Module->RegisterInput(Input::Run);
    ASSERT_TRUE(WaitUntil([&] { return Module->IsCrossoverDone(); }, 5));
    EXPECT_EQ(Batting->m_ProvisionalRuns, 0);
    S::ScoreScored = 0;
    ASSERT_TRUE(WaitForRuns(1));
    AdvanceTime(2);
    EXPECT_EQ(Batting->m_ProvisionalRuns, 1);
    EXPECT_EQ(S::ScoreScored, 1);
    EXPECT_EQ(Striker->ERunningStatus, ReachedNonStrikerEnd);
    EXPECT_EQ(NonStriker->ERunningStatus, ReachedStrikerEnd);
    EXPECT_LT(Z(Striker), -9);
    EXPECT_GT(Z(NonStriker), 9);
    Module->RegisterInput(Input::Run); // the second run takes both batsmen back to the ends where they started
    ASSERT_TRUE(WaitForRuns(2));
    AdvanceTime(2);
    EXPECT_GT(Z(Striker), 9);
}

TEST_F(RunningBetweenWickets, TheNextRunIsAskedForDuringThisOne) {
    Module->RegisterInput(Input::Run);
    AdvanceTime(0.5f);
    Module->RegisterInput(Input::Run);
    Module->RegisterInput(Input::Run); // ignored, because one more run is requested already
    EXPECT_EQ(Striker->PendingInput().size(), 1u);
    ASSERT_TRUE(WaitForRuns(2));
    AdvanceTime(4);
    EXPECT_EQ(Batting->m_ProvisionalRuns, 2);
    EXPECT_GT(Z(Striker), 9);

    Module->RegisterInput(Input::Run);
    AdvanceTime(0.5f);
    Module->RegisterInput(Input::Run);
    ASSERT_TRUE(WaitUntil([&] { return Batting->GetStrikerState() == Event::ConsecutiveRun; }, 5));
    Module->RegisterInput(Input::CancelRun); // too late to cancel the current run, but it cancels the next one
    AdvanceTime(6);
    EXPECT_EQ(Batting->m_ProvisionalRuns, 3);

    RequestTwoRunsAndCancelOne();
    Module->RegisterInput(Input::Run);
    AdvanceTime(8);
    EXPECT_EQ(Batting->m_ProvisionalRuns, 5);
    EXPECT_LT(Z(Striker) * Z(NonStriker), 0) << "both at one end";
}

TEST_F(RunningBetweenWickets, BothAreAskedForAsManyRuns) {
    Module->RegisterInput(Input::Run);
    AdvanceTime(0.5f);
    Module->RegisterInput(Input::Run);
    // waits until only one of the two batsmen has turned for the next run
    ASSERT_TRUE(WaitUntil([&] { return Striker->m_ProvisionalRuns != NonStriker->m_ProvisionalRuns; }, 5));
    Module->RegisterInput(Input::Run);
    ASSERT_TRUE(WaitUntil([&] { return Striker->m_ProvisionalRuns == NonStriker->m_ProvisionalRuns; }, 2));
    AdvanceTime(0.3f);
    Module->RegisterInput(Input::CancelRun);
    AdvanceTime(8);
    EXPECT_LT(Z(Striker) * Z(NonStriker), 0) << "both at one end";
}

// A fresh batsman completes his third run before his tired partner has completed the second.
TEST_F(RunningBetweenWickets, EveryRunCountsHoweverFarOneIsAhead) {
    Striker->NormalizedRunningSpeed = 7;
    NonStriker->NormalizedRunningSpeed = 4.2f;
    for (int calls = 0; calls < 3; ++calls) {
        Module->RegisterInput(Input::Run);
        WaitUntil([&] { return Striker->PendingInput().empty() && NonStriker->PendingInput().empty(); });
    }
    AdvanceTime(10);
    EXPECT_EQ(Striker->m_ProvisionalRuns, 3);
    EXPECT_EQ(S::ScoreScored, 3);
}

TEST_F(RunningBetweenWickets, WhoIsFarBehindFollowsHisPartnerToTheOtherEnd) {
    Striker->NormalizedRunningSpeed = 7;
    NonStriker->NormalizedRunningSpeed = 4;
    for (int calls = 0; calls < 3; ++calls) {
        WaitUntil([&] { return Striker->PendingInput().empty() && NonStriker->PendingInput().empty(); });
        Module->RegisterInput(Input::Run);
    }
    ASSERT_TRUE(WaitUntil([&] { return Striker->CurrentAction() == Input::None; }));
    ASSERT_FALSE(NonStriker->PendingInput().empty());
    S::m_canBatsmenRun = false; // the ball is over
    AdvanceTime(8);
    EXPECT_LT(Z(Striker) * Z(NonStriker), 0) << "both at one end";
}

TEST_F(RunningBetweenWickets, WhoHasGroundedHisBatIsHomeAlsoIfTheNextRunIsCalledOff) {
    // At these speeds the bat is only just over the crease when the second run is cancelled.
    for (const float speed : {7.56f, 7.64f, 7.72f, 7.8f}) {
        Striker->NormalizedRunningSpeed = speed;
        RequestTwoRunsAndCancelOne();
        AdvanceFrames(2);
        EXPECT_EQ(Striker->ERunningStatus, ReachedNonStrikerEnd) << speed;
        AdvanceTime(3);
        EXPECT_EQ(Batting->m_ProvisionalRuns, 1) << speed;
        Module->OnBallResetDone();
        Batting->m_ProvisionalRuns = 0;
        Batting->StrikerChangeStateTo(Event::None);
        Batting->NonStrikerChangeStateTo(Event::None);
        AdvanceTime(0.1f);
    }
}

TEST_F(RunningBetweenWickets, NobodyBeginsARunOnceTheBallIsOver) {
    Module->RegisterInput(Input::Run);
    AdvanceTime(0.5f);
    Module->RegisterInput(Input::Run);
    AdvanceTime(0.5f);
    S::m_canBatsmenRun = false;
    AdvanceTime(8);
    EXPECT_EQ(Batting->m_ProvisionalRuns, 1);
}

// One batsman has already turned for the next run when the ball is over. He must go back, because both would end up at the same
// end.
TEST_F(RunningBetweenWickets, WhoHasTurnedComesBackIfTheBallIsOver) {
    for (const bool isCalledEarly : {false, true}) {
        Striker->NormalizedRunningSpeed = 7.5f;
        NonStriker->NormalizedRunningSpeed = 7;
        Module->RegisterInput(Input::Run);
        AdvanceTime(0.5f);
        if (isCalledEarly) Module->RegisterInput(Input::Run);
        ASSERT_TRUE(WaitUntil([&] { return Striker->m_ProvisionalRuns > NonStriker->m_ProvisionalRuns; }, 5));
        if (!isCalledEarly) Module->RegisterInput(Input::Run);
        AdvanceFrames(2);
        ASSERT_GT(Striker->m_ProvisionalRuns, NonStriker->m_ProvisionalRuns);
        S::m_canBatsmenRun = false;
        AdvanceTime(5);
        EXPECT_EQ(S::ScoreScored, 1) << isCalledEarly;
        EXPECT_LT(Bat(Striker), -9) << isCalledEarly;
        EXPECT_GT(Bat(NonStriker), 9) << isCalledEarly;
        ResetForNextBall();
    }
}

// GO BACK and DIVE are visible while one batsman has turned for the next run and the other is still on the way.
TEST_F(RunningBetweenWickets, TheNextRunCanStillBeCalledOffOnceOneHasTurned) {
    for (const Input tap : {Input::CancelRun, Input::Dive}) {
        Striker->NormalizedRunningSpeed = 7;
        NonStriker->NormalizedRunningSpeed = 5;
        Module->RegisterInput(Input::Run);
        AdvanceTime(0.5f);
        Module->RegisterInput(Input::Run);
        ASSERT_TRUE(WaitUntil([&] { return Striker->m_ProvisionalRuns > NonStriker->m_ProvisionalRuns; }, 5));
        AdvanceTime(0.3f);
        Module->RegisterInput(tap);
        EXPECT_EQ(Batting->GetNonStrikerState() == Event::Dive, tap == Input::Dive);
        AdvanceTime(5);
        EXPECT_EQ(S::ScoreScored, 1);
        EXPECT_LT(Bat(Striker), -9);
        EXPECT_GT(Bat(NonStriker), 9);
        ResetForNextBall();
    }
}

// Both bats cross the crease in the same fixed step. Before the next step, the score is recorded or the user taps GO BACK. The
// run must count in both cases.
TEST_F(RunningBetweenWickets, ARunCountsAsSoonAsBothBatsAreOverTheLine) {
    for (const bool isBooked : {false, true}) {
        Module->RegisterInput(Input::Run);
        ASSERT_TRUE(WaitUntil([&] { return Bat(Striker) <= -9 && Bat(NonStriker) >= 9; }, 5));
        ASSERT_EQ(S::ScoreScored, 0) << "the frame that this is about is gone";
        isBooked ? Module->UpdateRunStatesNow() : Module->RegisterInput(Input::CancelRun);
        EXPECT_EQ(S::ScoreScored, 1) << isBooked;
        AdvanceTime(3);
        EXPECT_LT(Bat(Striker), -9) << isBooked;
        ResetForNextBall();
    }
}

// The umpire decides "not out", for example after a catch off a free hit, while the batsmen are still running.
TEST_F(RunningBetweenWickets, HeRunsOnWhenTheUmpireSaysNotOut) {
    Module->RegisterInput(Input::Run);
    AdvanceTime(1);
    FindFirstInScenes<CUmpireNotOutState>()->OnEnter();
    EXPECT_TRUE(WaitForRuns(1));
    EXPECT_EQ(S::ScoreScored, 1);
}

TEST_F(RunningBetweenWickets, NoRunLastsIntoTheNextBall) {
    Module->RegisterInput(Input::Run);
    AdvanceTime(1);
    Module->OnBallResetDone();
    AdvanceTime(5);
    EXPECT_EQ(Striker->m_ProvisionalRuns + NonStriker->m_ProvisionalRuns, 0);
}

TEST_F(RunningBetweenWickets, WhoTurnsBackScoresNothing) {
    Module->RegisterInput(Input::Run);
    AdvanceTime(0.8f);
    // The user taps GO BACK twice within one frame. The batsmen must turn only once.
    for (int taps = 0; taps < 2; ++taps) Module->RegisterInput(Input::CancelRun);
    EXPECT_TRUE(S::m_bCancelTheRunNow);
    AdvanceFrames(2);
    EXPECT_FALSE(S::m_bBatsmanCrossOverDone);
    ASSERT_TRUE(WaitUntil(
        [&] { return Striker->ERunningStatus == ReachedStrikerEnd && NonStriker->ERunningStatus == ReachedNonStrikerEnd; }, 8));
    EXPECT_EQ(Batting->m_ProvisionalRuns, 0);
    AdvanceTime(1);
    Module->RegisterInput(Input::Run);
    EXPECT_TRUE(WaitForRuns(1));
}

TEST_F(RunningBetweenWickets, WhoTurnsBackIsSeenTurning) {
    // After 0.3 s the batsmen are still near the crease. After 0.8 s an animation clip turns them.
    for (const float seconds : {0.3f, 0.8f}) {
        Module->RegisterInput(Input::Run);
        AdvanceTime(seconds);
        std::array<Vec3, 2> looked{};
        for (int frame = 0; frame < 120; ++frame) {
            {
                const ScopedInterpolation drawn;
                for (const bool isStriker : {true, false}) {
                    const Vec3 looks = (isStriker ? Striker : NonStriker)->m_PlayerBody->Rotation() * Vec3(0, 0, 1);
                    const Vec3 before = std::exchange(looked[isStriker], looks);
                    if (frame > 0)
                        EXPECT_LT(Angle(before, looks), 40) << isStriker << " after " << seconds << ", frame " << frame;
                }
            }
            if (frame == 0) Module->RegisterInput(Input::CancelRun);
            AdvanceFrames(1);
        }
        ResetForNextBall();
    }
}

TEST_F(RunningBetweenWickets, WhoDivesBackIsNotTurnedRoundAgain) {
    // After 0.7 s he is so near his crease that he slides before he has turned.
    for (const float seconds : {0.7f, 0.8f}) {
        Module->RegisterInput(Input::Run);
        AdvanceTime(seconds);
        // The user taps GO BACK and DIVE twice each within one frame.
        for (const Input tap : {Input::CancelRun, Input::Dive, Input::CancelRun, Input::Dive}) Module->RegisterInput(tap);
        AdvanceTime(1);
        EXPECT_GT(Bat(Striker), 9) << seconds;
        AdvanceTime(4);
        EXPECT_EQ(S::ScoreScored, 0);
        EXPECT_GT(Z(Striker), 6);
        EXPECT_LT(Z(NonStriker), -6);
        ResetForNextBall();
    }
}

TEST_F(RunningBetweenWickets, NobodyIsSentBackToHisPartner) {
    Striker->NormalizedRunningSpeed = 8;
    NonStriker->NormalizedRunningSpeed = 5;
    Module->RegisterInput(Input::Run);
    ASSERT_TRUE(WaitUntil([&] { return Striker->ERunningStatus == ReachedNonStrikerEnd; }, 8));
    ASSERT_EQ(NonStriker->ERunningStatus, RunningForStrikerEnd);
    Module->RegisterInput(Input::CancelRun);
    ASSERT_TRUE(WaitForRuns(1));
    EXPECT_EQ(NonStriker->ERunningStatus, ReachedStrikerEnd);
}

TEST_F(RunningBetweenWickets, TheOneInDangerDives) {
    Module->RegisterInput(Input::Run);
    AdvanceTime(1.2f);
    S::m_eThrowAt = S::EFielderThrowAtEnd::StrikerEndDirectHit;
    Module->RegisterInput(Input::Dive);
    EXPECT_EQ(Batting->GetNonStrikerState(), Event::Dive);
    EXPECT_EQ(Batting->GetStrikerState(), Event::Run);
    float lowest = 0;
    for (int frame = 0; frame < 180; ++frame) { // long enough for the batsman to stand up again
        AdvanceFrames(1);
        lowest = std::min(lowest, NonStriker->m_BatBoneTip->Position().y);
    }
    EXPECT_GT(lowest, -0.2f) << "he sticks his bat into the ground";
    EXPECT_TRUE(WaitForRuns(1));
    Module->RegisterInput(Input::Run);
    AdvanceTime(4);
    EXPECT_LT(Z(Striker) * Z(NonStriker), 0) << "both at one end";
}

TEST_F(RunningBetweenWickets, WhoeverIsCalledBackAtTheTurnStopsBehindHisCrease) {
    Module->RegisterInput(Input::Run);
    AdvanceTime(0.5f);
    Module->RegisterInput(Input::Run);
    ASSERT_TRUE(WaitUntil([&] { return Striker->m_ProvisionalRuns + NonStriker->m_ProvisionalRuns == 2; }, 8));
    Module->RegisterInput(Input::CancelRun);
    AdvanceTime(3);
    EXPECT_NEAR(Z(Striker), -11, 3);
    EXPECT_NEAR(Z(NonStriker), 11, 3);
}

// After a possible run-out, the batsmen go on running while the third umpire decides. The score must not change any more.
TEST_F(RunningBetweenWickets, NeitherRunNorCrossingIsChangedOnceSomebodyWasShort) {
    for (const bool hasCalledAnother : {false, true}) {
        Module->RegisterInput(Input::Run);
        AdvanceTime(0.5f);
        if (hasCalledAnother) Module->RegisterInput(Input::Run);
        ASSERT_TRUE(WaitUntil([&] { return Striker->m_BatBoneTip->Position().z < -8.4f; }, 5));
        S::ScoreScored = 0;
        CGameModuleHandler::Instance()->CheckIfBatsmanRunOutOrNot(false);
        EXPECT_TRUE(S::IsRunoutCloseCall);
        AdvanceTime(4);
        EXPECT_EQ(S::ScoreScored, 0) << hasCalledAnother;
        EXPECT_TRUE(S::m_bBatsmanCrossOverDone) << hasCalledAnother;
        Module->OnBallResetDone();
        Batting->m_ProvisionalRuns = 0;
        Batting->StrikerChangeStateTo(Event::None);
        Batting->NonStrikerChangeStateTo(Event::None);
        AdvanceTime(0.1f);
    }
}

TEST_F(RunningBetweenWickets, NothingCountsAfterTheRunThatWins) {
    const auto hub = CGameModuleHandler::Instance();
    const auto score = CGameFSM::S_FSM->MatchScoreManager;
    score->m_OpponentMatchData = std::make_shared<CMatchDataVO>();
    S::ECurrentInning = S::EMatchInnings::SecondInning;
    const auto fielding = hub->FieldingModuleHandler();
    fielding->m_FieldingFSM->Init();
    for (const auto& [ball, isCaught] :
         {std::pair{S::EBallType::NORMAL_BALL, false}, {S::EBallType::NO_BALL, false}, {S::EBallType::NORMAL_BALL, true}}) {
        fielding->ChangeStateTo(CFieldingState_StateEvents::FielderIdleState);
        fielding->m_FieldingAIData = std::make_shared<QB::CFieldingAIData>();
        fielding->m_FieldingAIData->IsGonnaCatchAfterProbability = isCaught;
        const int penalty = PenaltyRunsOf(S::m_EBallType = ball);
        score->m_OpponentMatchData->m_TotalScore = static_cast<int16_t>(1 + penalty); // the user needs two runs to win
        S::ScoreScored = 0;
        S::WicketType = S::EWicketType::NOT_OUT;
        Module->RegisterInput(Input::Run);
        AdvanceTime(0.5f);
        EXPECT_FALSE(IsMatchWonByThisBall());
        Module->RegisterInput(Input::Run);
        ASSERT_TRUE(WaitForRuns(1));
        ASSERT_TRUE(WaitUntil([&] { return Module->IsCrossoverDone(); }, 5));
        Module->RegisterInput(Input::Run);
        EXPECT_TRUE(Striker->PendingInput().empty()) << "what for?";
        ASSERT_TRUE(WaitForRuns(2));
        EXPECT_NE(fielding->m_FieldingFSM->IsInState(CFieldingState_StateEvents::FielderSlowDownState), isCaught)
            << "they go on only for a catch, which takes the runs back";
        // The throw breaks the wicket while the striker is out of his crease again. The match is won already, so he is not run
        // out.
        Striker->Object().SetPosition({0, 0, 3});
        Striker->ERunningStatus = RunningForStrikerEnd;
        hub->CheckIfBatsmanRunOutOrNot(true);
        EXPECT_EQ(S::WicketType, S::EWicketType::NOT_OUT);
        AdvanceTime(3);
        EXPECT_EQ(S::ScoreScored, 2);
        Module->OnBallResetDone();
        Batting->m_ProvisionalRuns = 0;
        Batting->StrikerChangeStateTo(Event::None);
        Batting->NonStrikerChangeStateTo(Event::None);
        AdvanceTime(0.1f);
    }
}

TEST_F(RunningBetweenWickets, TheComputerRunsAsOftenAsItMeansTo) {
    for (const int runs : {1, 3}) {
        S::m_BattingAIRuns = runs;
        Batting->m_ProvisionalRuns = 0;
        Module->StartAIRunning();
        EXPECT_TRUE(WaitForRuns(runs));
        AdvanceTime(5);
        EXPECT_EQ(Batting->m_ProvisionalRuns, runs);
        Module->OnBallResetDone();
        Batting->StrikerChangeStateTo(Event::None);
        Batting->NonStrikerChangeStateTo(Event::None);
        AdvanceTime(0.1f);
    }
}

// On a slow device the user can tap twice within one frame: the second tap still hits the button that the first one has removed.
TEST_F(RunningBetweenWickets, NobodyTurnsRoundBehindTheCrossing) {
    Module->RegisterInput(Input::Run);
    ASSERT_TRUE(WaitUntil([&] { return Module->IsCrossoverDone(); }, 5));
    Module->RegisterInput(Input::Run);
    for (int taps = 0; taps < 2; ++taps) Module->RegisterInput(Input::CancelRun);
    ASSERT_TRUE(WaitForRuns(1));
    AdvanceTime(3);
    EXPECT_EQ(S::ScoreScored, 1) << "the next one was taken back";
    EXPECT_LT(Bat(Striker), -9);
    EXPECT_GT(Bat(NonStriker), 9);
}
