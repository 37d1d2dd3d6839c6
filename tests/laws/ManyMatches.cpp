// Plays matches quickly: most balls are simulated, and the others get a random result. The scorecards must always add up. The
// result, the celebration, the commentary and the prize must match the scores.
// SECONDS=600 [SEED=1] build/tests --gtest_filter=ManyMatches.* plays for that time, and includes longer matches.
#include "batting/CBatsman.h"
#include "batting/CBatsmanModuleHandler.h"
#include "bowling/BowlingEnums.h"
#include "bowling/CBallModuleHandler.h"
#include "bowling/CBowler.h"
#include "bowling/CBowlingModuleHandler.h"
#include "data/BallEnums.h"
#include "data/CGameSettings_Cards.h"
#include "data/CGameSettings_Decisions.h"
#include "data/CGameSettings_Delivery.h"
#include "data/CGameSettings_Innings.h"
#include "data/CGameSettings_Match.h"
#include "data/CGameSettings_Preferences.h"
#include "data/CGameSettings_Running.h"
#include "data/CGameSettings_Shot.h"
#include "data/CQBModelPlayer.h"
#include "devtools/BareMatch.h"
#include "flow/CGameFSM.h"
#include "foundation/EUIPageId.h"
#include "foundation/GameModes.h"
#include "foundation/ModeEnums.h"
#include "match/CGameModuleHandler.h"
#include "match/CInGameStateEnums.h"
#include "match/Overs.h"
#include "match/WholeMatch.h"
#include "match_screens/CNewWinLosePage.h"
#include "officials/CCameraModuleHandler.h"
#include "officials/CinematicBase.h"
#include "officials/CinematicHandler.h"
#include "platform/application/Application.h"
#include "platform/core/Describe.h"
#include "platform/interface/Layout.h"
#include "platform/storage/Storage.h"
#include "presentation/CCommentary.h"
#include "presentation/CommentaryManager.h"
#include "scoring/AutoPlaySim.h"
#include "scoring/CMatchDataVO.h"
#include "scoring/CMatchScoreManager.h"
#include "scoring/CPartnership.h"
#include "scoring/CTeamDataVO.h"
#include "scoring/ScoringEnums.h"
#include "tournaments/TournamentEnums.h"

#include <fmt/format.h>

namespace {
using Kind = CGameSettings_EBallType;
using Wicket = CGameSettings_EWicketType;
using Status = CWorldTourTeam_EMatchStatus;
using Phase = CInGameState_StateEvents;

struct Delivery {
    Kind Type = Kind::NORMAL_BALL;
    int Runs = 0;
    bool IsHit = true;
    Wicket Out = Wicket::NOT_OUT;
    bool IsNonStrikerOut = false,
         HaveBatsmenCrossed = false; // only for run-outs: the non-striker is out; the batsmen had crossed before
};
constexpr Delivery Deliveries[] = {
    {},
    {.Runs = 1},
    {.Runs = 2},
    {.Runs = 3},
    {.Runs = 4},
    {.Runs = 6},
    {.Runs = 1, .IsHit = false},
    {Kind::WIDE_BALL, 0, false},
    {Kind::WIDE_BALL, 1, false},
    {Kind::WIDE_BALL, 1, false, Wicket::RUNOUT},
    {Kind::NO_BALL, 1},
    {Kind::NO_BALL, 6},
    {Kind::NO_BALL, 0, true, Wicket::CATCH},
    {Kind::NO_BALL, 0, true, Wicket::RUNOUT, true},
    {.Out = Wicket::CATCH},
    {.IsHit = false, .Out = Wicket::BOWLED},
    {.Runs = 1, .Out = Wicket::RUNOUT, .IsNonStrikerOut = true},
    {.Runs = 1, .Out = Wicket::RUNOUT, .HaveBatsmenCrossed = true},
    {.Runs = 2, .Out = Wicket::RUNOUT, .IsNonStrikerOut = true, .HaveBatsmenCrossed = true},
};
// a close decision, used only for free hits: after other balls the user could ask for a review
constexpr Delivery LegBefore{.IsHit = false, .Out = Wicket::LBW};

class ManyMatches : public WholeMatch {
protected:
    struct Innings {
        bool DidUserBatInInnings = false;
        int Runs = 0, Wickets = 0, Balls = 0;
    };
    struct ScoreState { // a batsman's id is 0 if any new batsman may have come in
        int Striker = 0, NonStriker = 0, Runs = 0, Wickets = 0, Balls = 0;
        bool operator==(const ScoreState&) const = default;
        friend void PrintTo(const ScoreState& now, std::ostream* out) {
            *out << "striker " << now.Striker << ", partner " << now.NonStriker << ", " << now.Runs << "/" << now.Wickets
                 << " after " << now.Balls << " balls";
        }
    };
    Random TestRandom{1};
    bool IsTestMatch = false;
    std::vector<Innings> PlayedInnings;
    std::optional<std::pair<size_t, ScoreState>> Expected; // the number of the innings, and the score expected in it
    Status ResultAnnouncedByCommentator{}, CelebratedResult{};
    static int EnvironmentNumber(const char* name, int otherwise) {
        return std::getenv(name) ? std::atoi(std::getenv(name)) : otherwise;
    }
    const int Seconds = EnvironmentNumber("SECONDS", 0);

    void Bat() override {} // empty, because the test itself sets the result of each ball
    void Bowl() override {}
    void CallRuns() override {}

    void Begin() {
        using Mode = CGameFSM::EGameMode;
        ASSERT_TRUE(BareMatch::LoadTeams(IsTestMatch ? Mode::TestMatch : Mode::QuickMatch));
        const std::array lengths = IsTestMatch ? std::array{10, 15, 50} : std::array{2, 5, 20};
        const int overs = lengths[static_cast<size_t>(Seconds ? TestRandom.Between(0, 3) : 0)];
        BareMatch::SetUpMatch(UserTeamId, OpponentTeamId, overs);
        S::SetShouldAssistGame(false);
        ASSERT_TRUE(WaitUntil(BareMatch::IsReadyForToss));
        PlayedInnings.clear();
        Expected.reset();
        ResultAnnouncedByCommentator = CelebratedResult = {};
        TestRandom.Between(0, 2) ? Game->TossPlayerSelectedBattingCallback() : Game->TossPlayerSelectedBowlingCallback();
    }
    void RecordInnings() {
        const auto innings = static_cast<size_t>(S::ECurrentInning);
        if (innings >= PlayedInnings.size()) PlayedInnings.resize(innings + 1);
        const auto &in = *Score->BattingSide(), &out = *Score->BowlingSide();
        PlayedInnings[innings] = {S::IsPlayerBatting, in.m_TotalScore, in.m_TotalWickets, out.m_BallsBowled};
    }
    int TotalRuns(bool isUsers) const {
        int runs = 0;
        for (const auto& innings : PlayedInnings) runs += innings.DidUserBatInInnings == isUsers ? innings.Runs : 0;
        return runs;
    }

    void CheckScorecardTotals() {
        const auto &in = *Score->BattingSide(), &out = *Score->BowlingSide();
        int batted = in.m_TotalExtras, isOut = 0, runOuts = 0, faced = 0, given = 0, taken = 0, bowled = 0, noBalls = 0;
        for (const auto& man : in.m_TeamData) {
            batted += man->m_RunsScored;
            faced += man->m_BallsFaced;
            isOut += man->m_WicketType != Wicket::NOT_OUT;
            runOuts += man->m_WicketType == Wicket::RUNOUT;
        }
        for (const auto& man : out.m_TeamData) {
            given += man->m_RunsGiven;
            taken += man->m_WicketsGained;
            bowled += man->m_BallsBowled;
            noBalls += man->m_NoBall;
            if (!IsTestMatch) EXPECT_LE(man->m_BallsBowled, CBowlingModuleHandler::MaxOversPerBowler() * 6) << "his share";
        }
        int together = 0;
        for (const auto& pair : *Score->m_lstOfPartnership)
            if (in.GetPlayerByID(pair->m_iBatsmanID1)) together += pair->m_iRunScored;
        EXPECT_EQ((std::array{batted, given, together}), (std::array{+in.m_TotalScore, +in.m_TotalScore, +in.m_TotalScore}));
        EXPECT_EQ((std::array{isOut, taken + runOuts}), (std::array{+in.m_TotalWickets, +in.m_TotalWickets}));
        EXPECT_EQ((std::array{bowled, faced - noBalls}), (std::array{+out.m_BallsBowled, +out.m_BallsBowled}));
    }
    // The players on the field must be those of the scorecard, and the match must not be over yet.
    void ExpectPlayersMatchScorecard() {
        const auto &in = *Score->BattingSide(), &out = *Score->BowlingSide();
        const auto hub = CGameModuleHandler::Instance();
        EXPECT_EQ(hub->GetStriker()->QBPlayer()->m_iID, in.m_CurrentStrikerId);
        EXPECT_EQ(hub->BowlingModuleHandler()->Bowler()->QBPlayer()->m_iID, out.m_CurrentBowlerId);
        EXPECT_NE(in.m_CurrentStrikerId, in.m_CurrentNonStrikerId);
        for (const int id : {in.m_CurrentStrikerId, in.m_CurrentNonStrikerId})
            EXPECT_EQ(in.GetPlayerByID(id)->m_WicketType, Wicket::NOT_OUT) << "who is out bats";
        EXPECT_LT(in.m_TotalWickets, 10);
        EXPECT_FALSE(IsTestMatch && S::m_bIsFreeHit) << "only limited overs have free hits";
        EXPECT_LT(IsTestMatch ? S::t_DayBallsPlayedCount_TestMatch : out.m_BallsBowled, S::MaxBallToLoopAGame);
        if (PlayedInnings.size() == (IsTestMatch ? 4 : 2))
            EXPECT_LE(TotalRuns(S::IsPlayerBatting), TotalRuns(!S::IsPlayerBatting)) << "it is won";
        if (!Expected || Expected->first != PlayedInnings.size()) return;
        ScoreState now{in.m_CurrentStrikerId, in.m_CurrentNonStrikerId, in.m_TotalScore, in.m_TotalWickets, out.m_BallsBowled};
        if (!Expected->second.Striker) now.Striker = 0;
        if (!Expected->second.NonStriker) now.NonStriker = 0;
        EXPECT_EQ(now, Expected->second);
    }

    // Sets the result of a ball, as the fielding code would.
    void SetBallResult(const Delivery& ball) {
        const auto hub = CGameModuleHandler::Instance();
        const bool isLegal = ball.Type == Kind::NORMAL_BALL, isRunOut = ball.Out == Wicket::RUNOUT;
        const bool isOut = isRunOut || (ball.Out != Wicket::NOT_OUT && isLegal && !S::m_bIsFreeHit);
        S::m_EBallType = ball.Type;
        S::ScoreScored = static_cast<int16_t>(ball.Runs);
        S::m_bBallHit = ball.IsHit;
        S::m_bBoundaryHit = ball.Runs >= 4;
        S::m_EMajorShot = ball.Runs == 4 ? S::EMajorShot::FourHit : ball.Runs == 6 ? S::EMajorShot::SixHit : S::EMajorShot::None;
        S::TempWicketType = ball.Out;
        S::WicketType = isOut ? ball.Out : Wicket::NOT_OUT;
        S::m_bBatsmanCrossOverDone = ball.HaveBatsmenCrossed;
        hub->BatsmanModuleHandler()->m_ProvisionalRuns = ball.Runs;
        if (isOut) (ball.IsNonStrikerOut ? hub->GetNonStriker() : hub->GetStriker())->m_IsBatsmanOut = true;

        const auto &in = *Score->BattingSide(), &out = *Score->BowlingSide();
        ScoreState next{in.m_CurrentStrikerId, in.m_CurrentNonStrikerId, in.m_TotalScore + ball.Runs + !isLegal,
                        in.m_TotalWickets + isOut, out.m_BallsBowled + isLegal};
        if (isOut) (ball.IsNonStrikerOut ? next.NonStriker : next.Striker) = 0;
        const bool isOverDone = isLegal && next.Balls % 6 == 0, haveChanged = (ball.Runs % 2 != 0) != ball.HaveBatsmenCrossed;
        if (haveChanged != isOverDone) std::swap(next.Striker, next.NonStriker);
        Expected = {PlayedInnings.size(), next};
        if (ball.Out != Wicket::LBW) return hub->SetGameReadyForReset(false);
        hub->DecideLBW(CBallModuleHandler_eLBWStates::Close);
        AdvanceTime(1.1f); // waits for the umpire's decision, which is random here
    }
    void SimulateBalls(int balls) {
        Expected.reset();
        const auto sim = std::make_shared<AutoPlaySim>(Score->BattingSide(), Score->BowlingSide(), Overs::PerInnings());
        const int16_t& bowled = Score->BowlingSide()->m_BallsBowled;
        const int last = bowled + std::min<int>(balls, sim->GetNoOfBallsToSimulate(EAutoPlayType::Day));
        while (bowled < last && !sim->IsInningEnd()) {
            sim->SimulateAutoPlay(1, bowled + 1 == last);
            CheckScorecardTotals();
        }
        sim->UpdateAvatars();
        sim->SimulationComplete();
    }
    void CheckAndPlayNextBall() {
        if (!S::bMatchEnded) RecordInnings();
        if (Shown(Page::GENERIC_DB)) { // the question about the follow-on, or the message that the opponent enforces it
            for (const char* button : {TotalRuns(true) % 2 ? "Panel/Buttons/Yes" : "Panel/Buttons/No", "Panel/Buttons/Ok"})
                BareMatch::PressButton(Page::GENERIC_DB, button);
            return;
        }
        BareMatch::PressContinueButtons();
        EXPECT_FALSE(Shown(Page::DRS_POPUP)) << "what is there to review?";
        if (!IsBallDue() || !(IsInPhase(Phase::BattingControlState) || IsInPhase(Phase::BowlingControlState))) return;
        CheckScorecardTotals();
        ExpectPlayersMatchScorecard();
        // the test sets the results, so no ball is played on the field
        CGameModuleHandler::Instance()->InGameChangeStateTo(Phase::None);
        // restarts the shared generator, because each frame may have used some of its numbers
        Random::Shared().Seed(TestRandom.Next());
        // Some test matches jump to the last over of the last day: at random, or when that over may bring the last wicket of a
        // team that would lose by an innings. Such a team loses a wicket with most balls.
        const int left = 6 - Score->GetTotalBalls() % 6;
        const bool isBehind = PlayedInnings.size() == 3 && TotalRuns(S::IsPlayerBatting) < TotalRuns(!S::IsPlayerBatting);
        if (isBehind ? Score->GetTotalWickets() + left >= 10 : PlayedInnings.size() > 2 && TestRandom.Between(0, 30) == 0) {
            S::testMatchDay = 5;
            S::t_DayBallsPlayedCount_TestMatch = static_cast<int16_t>(S::MaxBallToLoopAGame - left);
        }
        if (isBehind && TestRandom.Between(0, 4)) return SetBallResult({.Out = Wicket::CATCH});
        if (S::m_bIsFreeHit && TestRandom.Between(0, 2)) return SetBallResult(LegBefore);
        TestRandom.Between(0, 3) ? SetBallResult(Deliveries[TestRandom.Between(0, std::size(Deliveries))])
                                 : SimulateBalls(TestRandom.Between(1, S::MaxBallToLoopAGame));
    }
    void RecordAnnouncedResults() {
        if (!S::bMatchEnded) return;
        const auto won = [](bool isSideIn) { return isSideIn == S::IsPlayerBatting ? Status::WIN : Status::LOSE; };
        if (const auto line = CommentaryManager::lastplayed)
            for (const auto& [part, status] :
                 {std::pair("_win_", Status::WIN), {"_lose_", Status::LOSE}, {"_draw_", Status::DRAW}})
                if (line->Object().Name.find(part) != std::string::npos) ResultAnnouncedByCommentator = status;
        const auto cameras = CGameModuleHandler::Instance()->CameraModuleHandler();
        const auto scene = cameras ? cameras->CinematicHandler_->currentCinematic : Ref<CinematicBase>();
        if (scene)
            CelebratedResult = scene->_Scene == CinematicScene::BattingTeamWinCelebration_01   ? won(true)
                               : scene->_Scene == CinematicScene::BowlingTeamWinCelebration_01 ? won(false)
                                                                                               : Status::DRAW;
    }
    void CheckResult() {
        RecordInnings();
        const int lead = TotalRuns(true) - TotalRuns(false);
        const Innings& last = PlayedInnings.back();
        const bool isByAnInnings = PlayedInnings.size() == 3 && last.Wickets == 10 &&
                                   TotalRuns(last.DidUserBatInInnings) < TotalRuns(!last.DidUserBatInInnings);
        const bool hadTime = last.Wickets == 10 || last.Balls >= S::MaxBallToLoopAGame || last.DidUserBatInInnings == (lead > 0);
        const bool isDecided = lead != 0 && (!IsTestMatch || (PlayedInnings.size() == 4 && hadTime) || isByAnInnings);
        const Status result = !isDecided ? Status::DRAW : lead > 0 ? Status::WIN : Status::LOSE;
        EXPECT_EQ(NameOf(Score->MatchResult), NameOf(result));
        EXPECT_EQ(NameOf(ResultAnnouncedByCommentator), NameOf(result)) << "the commentator";
        EXPECT_EQ(NameOf(CelebratedResult), NameOf(result)) << "who celebrates";
        const auto& winner = lead > 0 ? Score->m_UserMatchData : Score->m_OpponentMatchData;
        const std::string margin = isByAnInnings                            ? fmt::format("an innings and {} run", std::abs(lead))
                                   : last.DidUserBatInInnings == (lead > 0) ? fmt::format("{} wicket", 10 - last.Wickets)
                                                                            : fmt::format("{} run", std::abs(lead));
        const std::string& text = Score->MatchResultDescription;
        if (isDecided)
            EXPECT_TRUE(text.starts_with(winner->m_TeamFullName + " won the match by " + margin)) << text << ", not " << margin;
    }
};
} // namespace

TEST_F(ManyMatches, AddUp) {
    Layout::UndrawnFramesPerLayoutUpdate = 1000;
    Log::IsEnabled = false;
    SimulatedUser = SimulatedPlayer(); // with a simulated user, `PlayUntil` skips every scene
    // prevents questions in the menu between the matches
    Preferences::Set("MenuLastAsked", DateTime::Utc().Format("dd-MM-yyyy HH:mm:ss"));
    const auto begun = std::chrono::steady_clock::now();
    std::map<std::string, std::pair<int, int>> kinds; // the prize for each kind of match, and the number of such matches
    for (int match = 0; Seconds ? std::chrono::steady_clock::now() - begun < std::chrono::seconds(Seconds) : match < 30;
         ++match) {
        const int seed = match + EnvironmentNumber("SEED", 1);
        SCOPED_TRACE(fmt::format("{}SEED={} plays it again", Seconds ? "SECONDS=1 " : "", seed));
        TestRandom.Seed(static_cast<uint64_t>(seed));
        Random::Shared().Seed(TestRandom.Next());
        IsTestMatch = seed % 3 == 0;
        const int coins = S::GetUserCurrency();
        Begin();
        PlayUntil([this] {
            CheckAndPlayNextBall();
            RecordAnnouncedResults();
            return HasFailure() || Shown(Page::RESULT_PAGE);
        });
        if (!HasFailure()) CheckResult();
        if (HasFailure()) break;
        PlayUntil([] { return static_cast<bool>(Shown(Page::MAIN_MENU_PAGE)); });
        AdvanceTime(0.5f);
        std::string kind =
            fmt::format("{} over {} {}", Overs::PerInnings(), IsTestMatch ? "test" : "match", NameOf(Score->MatchResult));
        if (!IsTestMatch && Score->MatchResult == Status::LOSE)
            kind += fmt::format(", paid as {}", CNewWinLosePage::OversForDefeatReward());
        const int prize = S::GetUserCurrency() - coins;
        auto& [usual, count] = kinds.emplace(kind, std::pair(prize, 0)).first->second;
        EXPECT_EQ(prize, usual) << kind;
        ++count;
    }
    for (const auto& [kind, known] : kinds) std::cout << known.second << " x " << kind << ": " << known.first << " coins\n";
}
