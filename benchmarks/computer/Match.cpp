/*
 * Plays one complete match in a process of its own, prints it as lines of text and ends the
 * process with 0 or 1. `PlayMatch` prepares a separate data folder, the random numbers and a log
 * listener. `Match` then goes through the menus, chooses the sides, answers the toss and steps
 * frames until the result page opens or the time limit is reached. Each new ball is stored on the
 * way, and the end is a profile, a visual check or a check of the scores. Exceptions and the first
 * serious log message both end up in one error text, which decides the exit code.
 */
#include "Match.h"
#include "AnimationChecks.h"
#include "FrameProfiler.h"

#include <fmt/format.h>
#include <unistd.h>

#include <filesystem>
#include <thread>

#include "bowling/BallPath.h"
#include "data/CGameSettings_Delivery.h"
#include "data/CGameSettings_Innings.h"
#include "data/CGameSettings_Match.h"
#include "data/CGameSettings_Shot.h"
#include "data/CQBModelPlayer.h"
#include "data/CQBTeam.h"
#include "data/CQBTeamManagement.h"
#include "data/DataManager.h"
#include "devtools/BareMatch.h"
#include "fielding/CFieldingAIData.h"
#include "flow/CGameFSM.h"
#include "flow/CGameFSMEnums.h"
#include "flow/CSceneLoadingHandler.h"
#include "foundation/CGenericDB.h"
#include "foundation/EUIPageId.h"
#include "foundation/GameModes.h"
#include "foundation/ModeEnums.h"
#include "foundation/VQ_UIManager.h"
#include "match/AIControl.h"
#include "match/CGameModuleHandler.h"
#include "match/CInGameFSM.h"
#include "platform/application/Application.h"
#include "platform/application/ScriptedInput.h"
#include "platform/application/Window.h"
#include "platform/assets/Assets.h"
#include "platform/core/Describe.h"
#include "platform/core/Log.h"
#include "platform/core/Random.h"
#include "platform/core/Scenes.h"
#include "platform/interface/Interface.h"
#include "platform/interface/Layout.h"
#include "platform/rendering/Rendering.h"
#include "platform/storage/Storage.h"
#include "scoring/CBallDataVO.h"
#include "scoring/CMatchDataVO.h"
#include "scoring/CMatchScoreManager.h"
#include "scoring/CTeamDataVO.h"
#include "tournaments/TournamentEnums.h"

namespace {
namespace S = CGameSettings;
using BareMatch::Page, BareMatch::FindOpenPage;

// Ends the match from any depth. `PlayMatch` catches it and prints its text as the reason.
struct Failure : std::runtime_error {
    using runtime_error::runtime_error;
};

// The limit counts frames and not real time: 120 seconds are 7200 frames at 60 per second. The
// condition is tested before each frame, so one that already holds costs no frame.
void WaitFor(const char* what, const std::function<bool()>& holds, float seconds = 120) {
    for (int frame = 0; frame < seconds * 60; ++frame) {
        if (holds()) return;
        Application::StepFrame();
        // the database of the accounts works on another thread and needs real time
        std::this_thread::sleep_for(std::chrono::milliseconds(1));
    }
    throw Failure(std::string("waits in vain for ") + what);
}
// Plays scripted input while the frames go on. The result is read only after the script is done,
// and a text in it is the reason why a step failed.
void CarryOutSteps(const std::string& steps) {
    const auto hand = RunInputSteps(steps);
    WaitFor("the menu", [&] { return hand.IsDone(); });
    if (hand.Result()) throw Failure(*hand.Result());
}
int TeamStrength(const CMatchDataVO& side) { // sum of the six best batting and the five best bowling skills
    std::vector<int> batting, bowling;
    for (const auto& player : side.m_TeamData) {
        batting.push_back(player->m_ModelPlayer->m_PlayerAttributes.m_Batting.GetOverAllBatting());
        bowling.push_back(player->m_ModelPlayer->m_PlayerAttributes.m_Bowling.GetOverAllBowling());
    }
    std::ranges::sort(batting, std::greater());
    std::ranges::sort(bowling, std::greater());
    int sum = 0;
    // Both lists have one entry per player, so one index serves both. They are sorted separately,
    // so a good all-rounder can count in both sums.
    for (size_t i = 0; i < batting.size(); ++i) sum += (i < 6 ? batting[i] : 0) + (i < 5 ? bowling[i] : 0);
    return sum;
}

// The game logs these messages as errors although nothing is wrong.
bool IsHarmlessError(std::string_view text) {
    // Compares only the beginning, so the rest of such a message may vary.
    return text.starts_with("Enabled keyword") || text.starts_with("Disabled keyword") || text.starts_with("GC clear");
}

// Direction of the shot in degrees: 0 is straight down the pitch, 90 the off side of a right-handed batsman.
float ShotDirection(const CBallDataVO& ball) {
    const auto& way = ball.m_vecDirection;
    // Both signs are turned: x = 0, z = -10 gives 0 degrees, and x = -10, z = 0 gives 90. A ball
    // without a direction also gives 0.
    return way ? glm::degrees(std::atan2(-way->m_Position_X, -way->m_Position_Z)) : 0;
}

// Speed and elevation of the shot, distance and time at which a fielder reaches the ball, and whether the fielder tries to catch
// it.
std::string DescribeShotAndFielding(const CBallDataVO& ball) {
    const auto decision = ball.getFieldingAIData();
    // Five dashes stand for the five values below, so that each line has the same number of
    // columns.
    if (!decision || ball.m_ShotStrength <= 0) return "- - - - -";
    // The distance ignores the height and is measured from the origin of the field's coordinates.
    return fmt::format("{:.1f} {:.0f} {:.0f} {:.1f} {}", ball.m_ShotStrength, ball.m_ShotElevation,
                       glm::length(Vec2(decision->CollisionPoint.x, decision->CollisionPoint.z)), decision->CollisionTime,
                       decision->ISBallCatched || decision->IsJumpCatch ? "catch" : "-");
}

// `Game` and `Score` are empty until `PrepareMatch` has passed the menus, so it has to run before
// the other methods.
class Match {
public:
    explicit Match(const SimulatedMatchOptions& order) : Setup(order) {}
    void Play() {
        PrepareMatch();
        Random::Shared().Seed(Setup.Seed); // seeds again, because the menus have used random numbers
        // Draws 0 or 1. The answer is kept because the report needs to know which side has batted
        // first.
        const bool batsFirst = Random::Shared().Between(0, 2) == 0;
        batsFirst ? Game->TossPlayerSelectedBattingCallback() : Game->TossPlayerSelectedBowlingCallback();
        while (!FindOpenPage(Page::RESULT_PAGE) && (Setup.MaxGameSeconds <= 0 || Time::Now() < Setup.MaxGameSeconds)) Step();
        // Each of these two modes replaces the report of balls and scores. If both are set, only
        // the profile is printed.
        if (Setup.ShouldDrawFrames) return FrameProfiler::PrintReport();
        if (Setup.ShouldCheckVisuals) {
            if (!AnimationChecks::PrintReport()) throw Failure("the ball passes the bat");
            return;
        }
        Setup.IsTestMatch ? PrintTestMatchResult() : PrintBallsAndScores(batsFirst);
    }

private:
    void PrepareMatch() {
        // Both preferences are set before the first scene is loaded, so that it already finds
        // them.
        Preferences::Set("IsGDPRTermsAccepted", true);
        Preferences::Set("Tutorial", true);
        const auto load = Scenes::Load("SplashScene", false);
        CarryOutSteps("wait \"PLAY AS GUEST\"\ntap \"PLAY AS GUEST\"");
        // Waits for the page and for the state of the game, because either can be reached before
        // the other.
        WaitFor("the menu", [] {
            return FindOpenPage(Page::MAIN_MENU_PAGE) && CGameFSM::S_FSM->IsCurrentState(CGameState_StateEvents::MAINMENU_STATE);
        });
        for (int frame = 0; frame < 60; ++frame) Application::StepFrame();
        Log::IsEnabled = true; // the game switches its log off at start-up, but here an error in the log fails the match
        Game = CGameFSM::S_FSM;
        Score = Game->MatchScoreManager;
        S::testMatchDay = 1;
        S::t_DayBallsPlayedCount_TestMatch = 0;
        using Mode = CGameFSM::EGameMode;
        if (!BareMatch::LoadTeams(Setup.IsTestMatch ? Mode::TestMatch : Mode::QuickMatch)) throw Failure("there are no sides");
        // A generator of its own makes the choice of sides depend on the seed alone, and not on
        // how many random numbers the menus have used.
        Random lot(Setup.Seed);
        const auto& teams = Game->m_TeamData->ListOfTeams();
        // The offset lies between 1 and `count` - 1, so a side never plays against itself. With 8
        // sides, `own` 6 and offset 5, `other` is 11 % 8 = 3.
        const int count = static_cast<int>(teams.size()), own = lot.Between(0, count),
                  other = (own + lot.Between(1, count)) % count;
        // 50 overs give 10 overs of power play and 20 give 6. For 2 overs the division gives 0,
        // which is raised to 1.
        S::PowerPlayOvers = static_cast<int16_t>(Setup.Overs >= 50 ? Setup.Overs / 5 : std::max(1, Setup.Overs * 3 / 10));
        AIControl::PlaysBothSides = AIControl::AppliesDifficultyToBothTeams = true;
        if (!Setup.ShouldDrawFrames) Layout::UndrawnFramesPerLayoutUpdate = 30;
        // Both tools start after the menus, so their figures cover only the match and its loading.
        // The profiler samples the thread that calls it, which is also the one that steps the
        // frames.
        if (Setup.ShouldDrawFrames) FrameProfiler::Start();
        if (Setup.ShouldCheckVisuals) AnimationChecks::Start();
        BareMatch::SetUpMatch(teams[static_cast<size_t>(own)]->ID(), teams[static_cast<size_t>(other)]->ID(), Setup.Overs);
        WaitFor("the sides", BareMatch::IsReadyForToss);
    }
    // Advances the match by one frame. The ball is recorded in every frame, while pages and
    // buttons are handled only in every 30th.
    void Step() {
        Application::StepFrame();
        ++Frame;
        RecordBall();
        // 18000 frames, or five minutes at 60 per second, without a new ball count as a
        // standstill. Without this limit a stuck match could run forever.
        if (Frame - LastRecordedBallFrame > 60 * 60 * 5) throw Failure("hangs in " + BareMatch::CurrentMatchPhaseName());
        if (Frame % 30) return;
        if (FindOpenPage(Page::SKIP_PAGE)) Game->OnSkipButtonClick();
        // The dialog asks whether to enforce the follow-on. The answer is random.
        if (FindOpenPage(Page::GENERIC_DB)) AnswerDialog(Random::Shared().Between(0, 2) == 0);
        // The page can stay open for several checks, so the stored day makes sure that each day is
        // printed once. This happens before its button is pressed below.
        if (FindOpenPage(Page::TEST_MATCH_DAY_END_PAGE) && S::testMatchDay > LastPrintedTestMatchDay) {
            LastPrintedTestMatchDay = S::testMatchDay;
            fmt::print("day {} innings {} balls {}: {}-{} and {}-{}\n", LastPrintedTestMatchDay,
                       static_cast<int>(S::ECurrentInning) + 1, S::t_DayBallsPlayedCount_TestMatch,
                       Score->BattingSide()->m_TotalScore, Score->BattingSide()->m_TotalWickets,
                       Score->BowlingSide()->m_TotalScore, Score->BowlingSide()->m_TotalWickets);
        }
        BareMatch::PressContinueButtons();
        BareMatch::PressButton(Page::TEST_MATCH_DAY_END_PAGE, "Next");
    }
    static void AnswerDialog(bool isYes) {
        const auto dialog = CGenericDB::Get();
        const auto button = isYes ? dialog->m_BtnYes : dialog->m_BtnNo;
        // Falls back to the OK button if the chosen one is missing or inactive. If that is missing
        // as well, nothing is pressed.
        if (const auto found = button && button->IsActive() ? button : dialog->m_BtnOk) found->Get<Button>()->Click();
    }
    // Stores each ball as soon as it is entered into the score, because the score manager deletes the balls of earlier overs.
    // Only a shared pointer is stored, so a later review still changes the last ball.
    void RecordBall() {
        const auto& balls = Score->m_BallDataVO;
        // A ball is new if its pointer differs from the last one stored. This makes it harmless to
        // call the method in every frame.
        if (!balls || balls->empty() || (!Balls.empty() && Balls.back().Data == balls->back())) return;
        const auto bowling = Score->BowlingSide();
        const Vec3 atWicket = CGameModuleHandler::Instance()->GetBallPointInTrajectoryForZ(10).m_position;
        // Everything except the shared pointer is copied now, because the settings are global and
        // will describe a later ball when the report is printed. An empty grid name becomes a dash
        // to keep the number of columns.
        Balls.push_back(
            {balls->back(), static_cast<int>(S::ECurrentInning) + 1, bowling->m_BallsBowled, balls->back()->BallCanBeHit,
             fmt::format("{} {} {} {} {:.2f} {:.2f}", NameOf(S::CurrentBowlerType), NameOf(S::CurrentBallPitchingRegion),
                         NameOf(S::m_ShotStrategy), S::m_ExpectedBattingGridName.empty() ? "-" : S::m_ExpectedBattingGridName,
                         atWicket.x, atWicket.y)});
        // Restarts the count that `Step` uses to detect a standstill.
        LastRecordedBallFrame = Frame;
    }
    // Prints one line per ball with its values separated by spaces, then one line per side, and
    // only then checks the result. So the figures are there even if the check fails.
    void PrintBallsAndScores(bool batsFirst) const {
        for (const auto& ball : Balls)
            fmt::print("ball {} {} {} {} {} {} {} {} {} {} {:.0f} {:.1f} {} {}\n", ball.Innings, ball.Bowled,
                       ball.Data->m_BatsmanId, ball.Data->m_BowlerId, NameOf(ball.Data->m_BallType), NameOf(ball.Data->m_Wicket),
                       ball.Data->m_RunsScored, ball.IsHit ? 1 : 0, ball.Data->m_ifieldsetID, NameOf(ball.Data->m_ShotType),
                       ShotDirection(*ball.Data), ball.Data->m_bouncePos ? ball.Data->m_bouncePos->m_Position_Z : 0,
                       DescribeShotAndFielding(*ball.Data), ball.Delivery);
        // Puts the sides in batting order. The rest of the method does not need to know which of
        // them is the user's.
        const CMatchDataVO &first = *(batsFirst ? Score->m_UserMatchData : Score->m_OpponentMatchData),
                           &second = *(batsFirst ? Score->m_OpponentMatchData : Score->m_UserMatchData);
        // The balls a side has faced are counted at the other side, as the balls that one has
        // bowled.
        for (const auto& [in, out] : {std::pair(&first, &second), {&second, &first}})
            fmt::print("side {} {} {} {} {}\n", in->m_TeamId, in->m_TotalScore, in->m_TotalWickets, out->m_BallsBowled,
                       TeamStrength(*in));
        CheckResult(first, second, batsFirst);
    }
    // Expects at least one recorded ball, because the number of innings comes from the last one.
    void PrintTestMatchResult() const {
        using enum CWorldTourTeam_EMatchStatus;
        fmt::print("result {} on day {} in innings {}: {}\n", NameOf(Score->MatchResult), S::testMatchDay, Balls.back().Innings,
                   Score->MatchResultDescription);
        // Any other status means that the game has not decided the match, for example because the
        // time limit ended the loop.
        if (Score->MatchResult != WIN && Score->MatchResult != LOSE && Score->MatchResult != DRAW)
            throw Failure("the match ends without a result");
        if (S::testMatchDay > 5) throw Failure("there are only five days");
        // Before the fifth day a match needs at least three innings to be decided: a side can lose
        // by an innings only after batting twice.
        if (Balls.back().Innings < 3 && S::testMatchDay < 5) throw Failure("the match ends too early");
    }
    // Recomputes from the totals what the game has decided, and throws at the first contradiction.
    void CheckResult(const CMatchDataVO& first, const CMatchDataVO& second, bool batsFirst) const {
        // An innings is complete when the wickets are used up or the other side has bowled all its
        // balls.
        const auto isOver = [](const CMatchDataVO& in, const CMatchDataVO& out) {
            return in.m_TotalWickets >= S::m_MaxWickets || out.m_BallsBowled >= S::MaxBallToLoopAGame;
        };
        if (!isOver(first, second)) throw Failure("the first innings ends too early");
        // The second side may also stop early once it has more runs: 151 against 150 ends the
        // match, 150 against 150 does not.
        if (!isOver(second, first) && second.m_TotalScore <= first.m_TotalScore) throw Failure("the match ends too early");
        using enum CWorldTourTeam_EMatchStatus;
        // Turns the difference to the user's point of view. With 150 against 151 and the user
        // batting second, -1 becomes 1, so the status must be `WIN`. Equal scores must give
        // `DRAW`.
        const int lead = (first.m_TotalScore - second.m_TotalScore) * (batsFirst ? 1 : -1);
        if (Score->MatchResult != (lead > 0 ? WIN : lead < 0 ? LOSE : DRAW)) throw Failure("the wrong side has won");
        for (const auto* side : {&first, &second}) {
            // The runs of all players and the extras must give the total: 142 from the bat and 8
            // extras make 150.
            int runs = side->m_TotalExtras;
            for (const auto& player : side->m_TeamData) runs += player->m_RunsScored;
            if (runs != side->m_TotalScore) throw Failure("a card does not add up");
        }
    }

    // `Data` shares ownership with the game, so the ball stays alive after the score manager has
    // dropped it.
    struct Ball {
        std::shared_ptr<CBallDataVO> Data;
        int Innings = 1, Bowled = 0;
        bool IsHit = false;
        std::string Delivery; // bowler type, length, the striker's shot and aim, and where the ball passes the wicket
    };
    SimulatedMatchOptions Setup;
    Ref<CGameFSM> Game;
    Ref<CMatchScoreManager> Score;
    std::vector<Ball> Balls;
    int Frame = 0, LastRecordedBallFrame = 0, LastPrintedTestMatchDay = 0;
};
} // namespace

// Returns only if no window can be opened. Otherwise the process ends in the last line, with 0 for
// success and 1 for a failure.
int PlayMatch(const SimulatedMatchOptions& order) {
    // The process number keeps the saves of matches that run at the same time apart.
    const auto folder = std::filesystem::temp_directory_path() / ("cricket-match-" + std::to_string(getpid()));
    std::error_code ignored;
    std::filesystem::remove_all(folder, ignored); // deletes the saves of a killed match whose process had the same id
    GameDataFolder::SetPath(folder.string());
    Random::Shared().Seed(order.Seed);
    if (order.ShouldDrawFrames) {
        if (!Window::Open()) return 1;
        RenderingSettings::SetQuality(1); // the quality level that a device without a graphics card gets
    }
    std::string error;
    // Keeps only the first error, since later ones are often its consequences. The listener refers
    // to local variables, which is possible because this function does not return once the match
    // has begun.
    Log::Written.Add([&](LogLevel level, std::string text) {
        if (level == LogLevel::Error && error.empty() && !IsHarmlessError(text)) error = text;
        // The log goes to the error stream, so that the standard output holds only the results.
        if (order.ShouldPrintLog) fmt::print(stderr, "{}{}\n", level == LogLevel::Error ? "error: " : "", text);
    });
    // An exception replaces an error that was logged before, so the printed reason is the one that
    // has stopped the match.
    try {
        Match(order).Play();
    } catch (const std::exception& failure) { error = failure.what(); }
    // Prints the game's time and then the processor time of the whole process, both in seconds.
    fmt::print("took {} {}\n", Time::Now(), static_cast<double>(std::clock()) / CLOCKS_PER_SEC);
    if (error.empty())
        fmt::print("end\n");
    else
        fmt::print("failed {}\n", error);
    // Needed because `_exit` does not write out buffered output, which would lose the last lines
    // when the output goes to a pipe or a file.
    std::fflush(stdout);
    std::filesystem::remove_all(folder, ignored);
    _exit(error.empty() ? 0 : 1); // skips all clean-up, because every match has a process of its own
}
