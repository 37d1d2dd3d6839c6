// Plays the situations that laws.txt describes, and compares the results.
#include "batting/CBatsman.h"
#include "batting/CBatsmenRunningModuleHandler.h"
#include "bowling/CBallFSM.h"
#include "bowling/CBowlingData.h"
#include "bowling/CStumpsFSM.h"
#include "bowling/CStumpsModuleHandler.h"
#include "data/CGameSettings_Decisions.h"
#include "data/CGameSettings_Delivery.h"
#include "data/CGameSettings_Fielding.h"
#include "data/CPlayerModel.h"
#include "data/CQBModelPlayer.h"
#include "data/CQBModelPlayerEnums.h"
#include "fielding/CFielder.h"
#include "fielding/CFieldingAIData.h"
#include "fielding/FullFieldTest.h"
#include "laws/BallDescription.h"
#include "laws/Table.h"
#include "match/CGameModuleHandler.h"
#include "platform/core/Describe.h"
#include "scoring/CMatchData.h"

#include <fmt/format.h>

namespace {
using Hand = CPlayerModel_EPlayerHandness;
using Type = CGameSettings_EBallType;
using Out = CGameSettings_EWicketType;
using Verdict = CBallModuleHandler_eLBWStates;

const std::map<std::string, Hand> HandsByDescription{
    {"right-handed", Hand::Right}, {"left-handed", Hand::Left}, {"nobody", Hand::Right}};
float Metres(const std::string& text) { return std::stof(text); }

class Laws : public FullFieldTest {
protected:
    static constexpr float Stumps = 10; // z of the striker's wicket
    void SetUp() override {
        FullFieldTest::SetUp();
        Machine->PlayerData = nullptr; // the loaded player lists do not contain the players of this test
    }

    // Plays every line of a table, each from the same start, and compares the result with the column that `outcome` names.
    void TestCasesInTable(const std::string& table, const std::string& outcome,
                          const std::function<std::string(const LawsTableRow&)>& play) {
        for (const auto& row : ReadLawsTable(table)) {
            ResetAfterBall();
            std::string ends;
            try {
                ends = play(row);
            } catch (const std::exception& problem) { ends = problem.what(); }
            EXPECT_EQ(ends, row[outcome]) << "laws.txt:" << row.Line << " (" << table << ")";
        }
    }
    void SetBallType(const std::string& kind) {
        S::m_bIsFreeHit = kind == "free hit";
        S::m_EBallType = ParseTableWord<Type>(
            kind, {{"fair", Type::NORMAL_BALL}, {"no-ball", Type::NO_BALL}, {"free hit", Type::NORMAL_BALL}});
    }
    std::string FinishAndDescribeBall() {
        if (!WaitUntil([this] { return IsBallOver(); }, 20)) return "the ball never ends";
        ScoreManager->GameEventTesting();
        ScoreManager->SetCurrentBallData();
        return DescribeBall(*ScoreManager->m_BallDataVO->back());
    }
    float XDirectionOfSide(const std::string& side, Hand hand) const { // -1 or 1: the direction along x in which this side lies
        return ParseTableWord<float>(side, {{"off", -1.0f}, {"leg", 1.0f}}) * (hand == Hand::Left ? -1.0f : 1.0f);
    }
    void SetStrikerHand(const std::string& who) {
        const auto striker = Hub->GetStriker();
        striker->QBPlayer()->PlayerModelDetail->BattingHand = ParseTableWord(who, HandsByDescription);
        if (who == "nobody") striker->Object().SetPosition({3, 0, 9});
    }
    // Sets the ball's path: from the bowler's hand to the place where it pitches, past the striker's wicket, and on to the
    // wicketkeeper.
    void SetBallPath(Vec3 bounce, Vec3 atWicket, float speed = 30) {
        const auto path = std::make_shared<CGameModuleHandler::BallPathByZ>();
        const Vec3 hand{0, 2, -9};
        const auto along = [](Vec3 from, Vec3 to, float z) { return from + (to - from) * ((z - from.z) / (to.z - from.z)); };
        for (float time = 0; hand.z + time * speed < 18; time += 0.02f) {
            const float z = hand.z + time * speed;
            (*path)[z] = {z < bounce.z ? along(hand, bounce, z) : along(bounce, atWicket, z), time};
        }
        Machine->ProcessSetTrajectory(path);
        Hub->BowlingData()->SetBouncePosition(bounce);
    }
};

TEST_F(Laws, Strokes) {
    const Vec3 way = FromEuler({0, 262, 0}) * Vec3(0, 0, 1);
    TestCasesInTable("strokes", "scored", [&](const LawsTableRow& row) {
        SetBallType(row["ball"]);
        const auto stroke = SplitText(row["stroke"], ','), fielder = SplitText(row["fielder"], ',');
        const auto& men = Fielding->ListOfFielder();
        for (size_t i = 0; i < men.size(); ++i) men[i]->Object().SetPosition({75, 0, 30 + 3 * static_cast<float>(i)});
        if (fielder[0] != "nobody") {
            men[0]->Object().SetPosition(Vec3(BatContactPosition.x, 0, BatContactPosition.z) + way * Metres(fielder[0]));
            men[0]->Object().SetRotation(LookRotation(-way));
            men[0]->m_CatchProbability = ParseTableWord<float>(fielder[1], {{"holds it", 100.0f}, {"drops it", 0.0f}});
        }
        const bool isInTheAir = ParseTableWord<bool>(stroke[0], {{"in the air", true}, {"along the ground", false}});
        S::ShotType = isInTheAir ? S::EShotType::Lofted : S::EShotType::Grounded;
        // A ball in the air is hit at 45 degrees, with the speed that makes it land at this distance.
        if (isInTheAir) {
            const float away = Metres(stroke[1]);
            Hit(way, 45, away * std::sqrt(std::abs(S::m_GravityVector.y) / (away + BatContactPosition.y)));
        } else {
            Hit(way, 0, 40);
        }
        const auto ends = FinishAndDescribeBall();
        const auto decision = S::m_FieldingAIData; // the fielders' prediction, which the commentator uses, too
        const bool isSix = ends.ends_with("six"), isFour = ends.ends_with("four");
        if (!decision || decision->IsSix != isSix || decision->IsFour != isFour) return ends + ", but the fielders saw otherwise";
        return ends;
    });
}

// Byes that reach the boundary count four, even after a ball that was hit for six: the game must forget where the six landed.
TEST_F(Laws, ByesOverTheRopeAreFourAfterASix) {
    Hit(FromEuler({0, 262, 0}) * Vec3(0, 0, 1), 45, 36);
    EXPECT_EQ(FinishAndDescribeBall(), "six");
    ResetAfterBall();
    Hub->BallModuleHandler()->Ball()->Object().SetPosition({0, S::m_ballRadius, S::m_BoundaryCheck + 1});
    Hub->CalculateRunScored(false);
    EXPECT_EQ(S::ScoreScored, 4);
}

// The wicketkeeper stands up to the stumps for a spinner, and dives in vain. The user calls for a bye in the same frame, when the
// ball has not yet passed the stumps.
TEST_F(Laws, BothRunAByeThatIsCalledAtOnce) {
    Hub->BowlingModuleHandler()->Bowler()->QBPlayer()->m_PlayerBowlerType = CQBModelPlayer::EBowlerType::OffSpin_RH;
    for (const bool isStrokeTriedToo : {false, true}) {
        ResetAfterBall();
        SetBallPath({3, S::m_ballRadius, 3}, {3, 1.6f, Stumps}, 18);
        Hub->BallModuleHandler()->Reparent();
        Hub->BallModuleHandler()->ChangeStateTo(CBallState_StateEvents::BowlingProjectile);
        ASSERT_TRUE(WaitUntil([] { return S::m_canBatsmenRun; }, 3));
        ASSERT_LT(Hub->BallModuleHandler()->Ball()->Object().Position().z, Stumps + 0.6f)
            << "the frame that this is about is gone";
        Hub->BatsmenRunningModuleHandler()->RegisterInput(BatsmenInputEnum::Run);
        if (isStrokeTriedToo) Hub->InitiateBattingInput(true, {0, 0, -1});
        AdvanceTime(3.5f);
        EXPECT_LT(Hub->GetStriker()->FeetPosition().z, -8) << isStrokeTriedToo;
        EXPECT_GT(Hub->GetNonStriker()->FeetPosition().z, 8) << isStrokeTriedToo;
    }
}

TEST_F(Laws, BallsLetGo) {
    TestCasesInTable("balls let go", "scored", [&](const LawsTableRow& row) {
        SetBallType(row["ball"]);
        SetStrikerHand(row["striker"]);
        const std::string& passes = row["passes"];
        Vec3 atWicket{0, 0.4f, Stumps};
        if (passes == "over the middle stump")
            atWicket.y = 1.2f;
        else if (passes != "hits the middle stump")
            atWicket.x = Metres(passes) * XDirectionOfSide(passes.substr(passes.rfind(' ') + 1),
                                                           ParseTableWord(row["striker"], HandsByDescription));
        SetBallPath({atWicket.x * 0.7f, S::m_ballRadius, 3}, atWicket);
        Hub->BallModuleHandler()->Reparent();
        Hub->BallModuleHandler()->ChangeStateTo(CBallState_StateEvents::BowlingProjectile);
        return FinishAndDescribeBall();
    });
}

TEST_F(Laws, LegBefore) {
    const std::map<std::string, float> heights{{"on the shin", 0.3f}, {"on the hip", 0.95f}};
    TestCasesInTable("leg before", "umpire", [&](const LawsTableRow& row) -> std::string {
        SetBallType(row["ball"]);
        SetStrikerHand(row["striker"]);
        const Hand hand = ParseTableWord(row["striker"], HandsByDescription);
        const float leg = XDirectionOfSide("leg", hand);
        const std::map<std::string, float> lines{{"in line", 0.0f}, {"outside off", -0.6f * leg}, {"outside leg", 0.6f * leg}};
        const auto pads = SplitText(row["hits him"], ',');
        const Vec3 hit{ParseTableWord(pads[0], lines), ParseTableWord(pads[1], heights), 8.6f};
        const Vec3 wicket = ParseTableWord<Vec3>(row["would go on"], {{"to the middle stump", {0, 0.4f, Stumps}},
                                                                      {"over the stumps", {0, 1, Stumps}},
                                                                      {"past leg stump", {0.8f * leg, 0.4f, Stumps}},
                                                                      {"close to leg stump", {0.4f * leg, 0.4f, Stumps}}});
        SetBallPath({ParseTableWord(row["pitches"], lines), S::m_ballRadius, 3}, wicket);
        const auto balls = Hub->BallModuleHandler();
        balls->Reparent();
        balls->Ball()->Object().SetPosition(hit);
        const bool isClose = balls->CheckForLBW() == Verdict::Close;
        Hub->CheckForLBW();
        const bool isInDanger = S::WicketType != Out::NOT_OUT || Hub->GetStriker()->m_IsBatsmanOut;
        const auto ends = FinishAndDescribeBall();
        if (isClose && isInDanger) return "umpire's call"; // close decisions are random, so both results are right
        return ends == "leg before" ? "out" : "not out";
    });
}

TEST_F(Laws, Bouncers) {
    const std::map<std::string, float> heights{
        {"good length", 0.8f}, {"bouncer", 1.7f}, {"bouncer let go", 1.7f}, {"far over his head and let go", 2.2f}};
    const std::map<Type, std::string> calls{{Type::NORMAL_BALL, "fair"}, {Type::NO_BALL, "no-ball"}, {Type::WIDE_BALL, "wide"}};
    TestCasesInTable("bouncers", "called", [&](const LawsTableRow& row) {
        Hub->ChangeToNewBowler();
        std::vector<std::string> called;
        for (const auto& ball : SplitText(row["balls"], ',')) {
            if (ball == "next over") {
                Hub->ChangeToNewBowler();
                called.push_back("-");
                continue;
            }
            S::m_EBallType = Type::NORMAL_BALL;
            S::BallCanBeHit = !ball.ends_with("let go");
            SetBallPath({0, S::m_ballRadius, -2}, {0, ParseTableWord(ball, heights), Hub->GetBatsmanPosition().z});
            Hub->BallModuleHandler()->CheckIfBouncerBall();
            called.push_back(calls.at(S::m_EBallType));
        }
        return fmt::format("{}", fmt::join(called, ", "));
    });
    S::m_EBallType = Type::NORMAL_BALL;
    S::CurrentBallPitchingRegion = CGameSettings_eBallPitchingRegion::Full_Toss;
    Hub->BowlingModuleHandler()->CheckNoBallWaistLineFullToss({0, 1.5f, 0});
    EXPECT_EQ(S::m_EBallType, Type::NO_BALL);
}

TEST_F(Laws, RunOuts) {
    using enum CBatsman_ERunningStatus;
    TestCasesInTable("run outs", "he is", [&](const LawsTableRow& row) -> std::string {
        const bool isStrikers = row["wicket"] == "striker's";
        const float shortBy = row["bat"] == "grounded" ? -0.3f : Metres(row["bat"]), end = isStrikers ? 1.0f : -1.0f;
        const auto place = [](const Ref<CBatsman>& batsman, float bat) {
            const auto tip = batsman->m_BatBoneTip ? batsman->m_BatBoneTip : Ref<SceneObject>(&batsman->Object());
            batsman->Object().SetPosition(batsman->Object().Position() + Vec3(0, 0, bat - tip->Position().z));
        };
        const auto runner = Hub->GetNonStriker(), other = Hub->GetStriker();
        runner->ERunningStatus = isStrikers ? RunningForStrikerEnd : RunningForNonStrikerEnd;
        other->ERunningStatus = isStrikers ? RunningForNonStrikerEnd : RunningForStrikerEnd;
        place(runner, (9 - shortBy) * end);
        place(other, -20 * end);
        S::AfterBall = {};
        const auto wickets = Hub->StumpsModuleHandler();
        if (isStrikers)
            wickets->ChangeStrikerStateTo(CStumpsState_StateEvents::StrikerDirectHitState);
        else
            wickets->ChangeNonStrikerStateTo(CStumpsState_StateEvents::NonStrikerDirectHitState);
        if (S::ThirdUmpireFor() == Out::RUNOUT) return "referred to the third umpire";
        const auto ends = FinishAndDescribeBall();
        return ends == "no run" ? "in" : ends;
    });
}

class Overs : public Scores {};
} // namespace

TEST_F(Overs, AreBooked) {
    for (const auto& row : ReadLawsTable("overs")) {
        StartMatch();
        const auto snapshot = CGameModuleHandler::Instance()->m_matchdata = std::make_shared<CMatchData>();
        snapshot->m_BallDataVO = ScoreManager->m_BallDataVO;
        CMatchDataVO &batting = *ScoreManager->m_UserMatchData, &bowling = *ScoreManager->m_OpponentMatchData;
        Batsmen->m_Striker->m_IsBatsmanOut = true; // after a run-out, the score reads from this flag which batsman is out
        int next = 103;
        for (const auto& ball : SplitText(row["balls"], ',')) {
            const auto words = SplitText(ball, ' ');
            const bool isWide = words[0] == "wide", isNoBall = words[0] == "no-ball", isBye = ball.ends_with("byes");
            const bool isWicket = Wickets.contains(ball);
            const std::string& runs = words[(isWide || isNoBall) && words.size() > 1 ? 1 : 0];
            S::m_EBallType = isWide ? Type::WIDE_BALL : isNoBall ? Type::NO_BALL : Type::NORMAL_BALL;
            S::ScoreScored = std::isdigit(runs[0]) ? static_cast<int16_t>(std::stoi(runs)) : int16_t(0);
            S::WicketType = isWicket ? Wickets.at(ball) : Out::NOT_OUT;
            S::m_bBallHit = !isWide && !isBye;
            ScoreManager->GameEventTesting();
            const int wickets = batting.m_TotalWickets;
            ScoreManager->SetCurrentBallData();
            if (batting.m_TotalWickets > wickets) batting.m_CurrentStrikerId = next++;
            S::OverComplete = false;
            ScoreManager->TestOverComplete();
        }
        std::vector<std::string> stands, more;
        for (const auto& stand : *ScoreManager->m_lstOfPartnership) stands.push_back(std::to_string(stand->m_iRunScored));
        if (!S::OverComplete) more.push_back("over not complete");
        if (bowling.noOfMaidenOvers > 0) more.push_back("maiden");
        if (bowling.noOfHattricks > 0) more.push_back("hat-trick");
        if (S::m_bIsFreeHit) more.push_back("free hit next");
        const std::string where = "laws.txt:" + std::to_string(row.Line) + " (overs)";
        EXPECT_EQ(fmt::format("{}/{}", batting.m_TotalScore, batting.m_TotalWickets), row["score"]) << where;
        EXPECT_EQ(std::to_string(batting.m_TotalExtras), row["extras"]) << where;
        EXPECT_EQ(fmt::format("{}", fmt::join(stands, ", ")), row["stands"]) << where;
        EXPECT_EQ(fmt::format("{}", fmt::join(more, ", ")), row["and"]) << where;
    }
}
