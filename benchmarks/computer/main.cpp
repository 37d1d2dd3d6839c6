// Plays matches in which the AI plays for both teams, several at a time, and prints their statistics beside those of real
// matches.
//   matches [--count 12] [--overs 20] [--jobs 4] [--seed 1]
//   matches --one [--overs 20] [--seed 1] [--log]      one match, ball by ball
//   matches --frames [--overs 20] [--seed 1]           one match as in a window: its slowest frames
//           [--seconds 20]                             ends after so many seconds of game time
//   matches --looks [--overs 20] [--seed 1]            one match: sliding feet, balls that miss the bat, people who jump
//   matches --test [--count 12] [--overs 10] ...       test matches with so many overs a day
#include <fmt/format.h>
#include <unistd.h>

#include <cstdlib>
#include <map>
#include <sstream>
#include <thread>

#include "Match.h"
#include "platform/application/Application.h"

namespace {
struct Ball {
    int Innings = 1, Over = 0, Runs = 0;
    std::string Type, Wicket;
    bool IsHit = false;
};
struct Side {
    int Team = 0, Runs = 0, Wickets = 0, Balls = 0, Strength = 0;
};
struct Result {
    uint64_t Seed = 0;
    std::vector<Ball> Balls;
    std::vector<Side> Sides;
    std::string Failure = "ends without a word";
    std::string Outcome; // result of a test match; empty for other matches
    double GameSeconds = 0, ProcessorSeconds = 0;
};

Result RunMatchInChildProcess(int overs, uint64_t seed, bool isTestMatch) {
    Result result{seed, {}, {}, "ends without a word"};
    const std::string command =
        fmt::format("/proc/{}/exe --one --overs {} --seed {}{} 2>/dev/null", getpid(), overs, seed, isTestMatch ? " --test" : "");
    FILE* const pipe = popen(command.c_str(), "r");
    if (!pipe) return result;
    char line[4096];
    while (std::fgets(line, sizeof line, pipe)) {
        std::istringstream words(line);
        std::string kind;
        words >> kind;
        if (kind == "ball") {
            Ball ball;
            int bowled = 0, batsman = 0, bowler = 0;
            words >> ball.Innings >> bowled >> batsman >> bowler >> ball.Type >> ball.Wicket >> ball.Runs >> ball.IsHit;
            ball.Over = (ball.Type == "NORMAL_BALL" ? bowled - 1 : bowled) / 6;
            result.Balls.push_back(ball);
        } else if (kind == "side") {
            Side& side = result.Sides.emplace_back();
            words >> side.Team >> side.Runs >> side.Wickets >> side.Balls >> side.Strength;
        } else if (kind == "result") {
            std::getline(words, result.Outcome);
        } else if (kind == "took") {
            words >> result.GameSeconds >> result.ProcessorSeconds;
        } else if (kind == "end") {
            result.Failure.clear();
        } else if (kind == "failed") {
            std::getline(words, result.Failure);
        }
    }
    pclose(pipe);
    return result;
}

struct Statistics {
    double Innings = 0, Total = 0, Wickets = 0, Balls = 0, BallsFaced = 0, Deliveries = 0, Wides = 0, NoBalls = 0,
           SumOfSquaredTotals = 0;
    std::map<int, double> BallCountByRuns;
    std::map<std::string, double> Dismissals;
    std::array<double, 3> RunsByInningsPhase{}, BallsByInningsPhase{};
    int MatchesWithFavourite = 0, StrongerTeamWins = 0, SuccessfulChases = 0, Matches = 0;
};
void AddMatch(const Result& result, Statistics& numbers) {
    const Side &first = result.Sides[0], &second = result.Sides[1];
    ++numbers.Innings;
    numbers.Total += first.Runs;
    numbers.SumOfSquaredTotals += static_cast<double>(first.Runs) * first.Runs;
    numbers.Wickets += first.Wickets;
    numbers.Balls += first.Balls;
    ++numbers.Matches;
    numbers.SuccessfulChases += second.Runs > first.Runs;
    if (first.Runs != second.Runs && first.Strength != second.Strength) {
        ++numbers.MatchesWithFavourite;
        numbers.StrongerTeamWins += (first.Runs > second.Runs) == (first.Strength > second.Strength);
    }
    for (const Ball& ball : result.Balls) {
        // Dismissals are counted in both innings, because there are few of them, and all other balls only in the first.
        if (ball.Wicket != "NOT_OUT" && ball.Wicket != "UMPIRE_NOT_OUT") ++numbers.Dismissals[ball.Wicket];
        if (ball.Innings != 1) continue;
        const bool isWide = ball.Type == "WIDE_BALL", isNoBall = ball.Type == "NO_BALL";
        ++numbers.Deliveries;
        numbers.Wides += isWide;
        numbers.NoBalls += isNoBall;
        if (!isWide) {
            ++numbers.BallsFaced;
            ++numbers.BallCountByRuns[ball.IsHit ? ball.Runs : 0];
        }
        const size_t phase = ball.Over < 6 ? 0 : ball.Over < 15 ? 1 : 2;
        numbers.RunsByInningsPhase[phase] += ball.Runs + (isWide || isNoBall);
        numbers.BallsByInningsPhase[phase] += !isWide && !isNoBall;
    }
}
void PrintStatistics(const Statistics& n, int overs) {
    const auto row = [](const char* what, const char* real, const std::string& measured) {
        fmt::print("{:<52} {:<20} {}\n", what, real, measured);
    };
    const auto share = [](double part, double whole) { return whole > 0 ? 100 * part / whole : 0; };
    const bool isLong = overs == 50, isKnown = overs == 20 || isLong;
    const double mean = n.Total / n.Innings;
    row("first innings", isKnown ? "real" : "", "measured");
    row("total, run rate, wickets",
        isLong    ? "257, 5.8, 7.6"
        : isKnown ? "182, 9.6, 6.0"
                  : "",
        fmt::format("{:.0f}, {:.1f}, {:.1f}", mean, n.Total / n.Balls * 6, n.Wickets / n.Innings));
    row("spread of the totals", "",
        fmt::format("{:.0f}", std::sqrt(std::max(0.0, n.SumOfSquaredTotals / n.Innings - mean * mean))));
    std::string brings;
    for (const int runs : {0, 1, 2, 3, 4, 6}) {
        const auto found = n.BallCountByRuns.find(runs);
        brings +=
            fmt::format("{}{:.0f}", runs ? ", " : "", share(found == n.BallCountByRuns.end() ? 0 : found->second, n.BallsFaced));
    }
    row("balls faced that bring 0, 1, 2, 3, 4, 6, in %", overs == 20 ? "34, 39, 6, 0, 14, 8" : "", brings);
    row("wides, no-balls per 100 balls", overs == 20 ? "4.0, 0.4" : "",
        fmt::format("{:.1f}, {:.1f}", share(n.Wides, n.Deliveries), share(n.NoBalls, n.Deliveries)));
    double all = 0;
    for (const auto& [how, count] : n.Dismissals) all += count;
    std::string out;
    for (const char* how : {"CATCH", "BOWLED", "LBW", "RUNOUT", "STUMPING"}) {
        const auto found = n.Dismissals.find(how);
        out += fmt::format("{}{:.0f}", out.empty() ? "" : ", ", share(found == n.Dismissals.end() ? 0 : found->second, all));
    }
    row("caught, bowled, leg before, run out, stumped, in %", overs == 20 ? "72, 15, 6, 4, 2" : "", out);
    std::string rates;
    for (size_t i = 0; i < 3; ++i)
        rates += fmt::format("{}{:.1f}", i ? ", " : "",
                             n.BallsByInningsPhase[i] > 0 ? n.RunsByInningsPhase[i] / n.BallsByInningsPhase[i] * 6 : 0);
    row("run rate in overs 1-6, 7-15, 16 and later", overs == 20 ? "9.6, 9.0, 10.9" : "", rates);
    row("the stronger side wins; the chase succeeds", "",
        fmt::format("{} of {}; {} of {}", n.StrongerTeamWins, n.MatchesWithFavourite, n.SuccessfulChases, n.Matches));
}
} // namespace

int main(int count, char** words) {
    std::map<std::string, long> asked{{"--count", 12}, {"--overs", 0}, {"--jobs", 4}, {"--seed", 1}, {"--seconds", 0}};
    bool isOne = false, isWordy = false, isTest = false, isDrawn = false, isWatched = false;
    for (int i = 1; i < count; ++i) {
        const std::string word = words[i];
        if (word == "--one")
            isOne = true;
        else if (word == "--frames")
            isOne = isDrawn = true;
        else if (word == "--looks")
            isOne = isWatched = true;
        else if (word == "--log")
            isWordy = true;
        else if (word == "--test") {
            isTest = true;
        } else if (asked.contains(word) && i + 1 < count && std::atol(words[i + 1]) > 0)
            asked[word] = std::atol(words[++i]);
        else {
            fmt::print(stderr, "unknown: {}\n", word);
            return 2;
        }
    }
    const int overs = asked["--overs"] > 0 ? static_cast<int>(asked["--overs"]) : isTest ? 10 : 20;
    const auto seed = static_cast<uint64_t>(asked["--seed"]);
    setenv("SDL_VIDEODRIVER", "offscreen", 0);
    setenv("ALSOFT_DRIVERS", "null", 0);
    Options silent;
    silent.IsOffscreen = true;
    if (isDrawn) {
        silent.IsOffscreen = false; // draws every frame, as in a window
        silent.Width = 320;
        silent.Height = 180;
        setenv("GALLIUM_NOOP", "1", 0); // the OpenGL driver renders nothing, so that only the game's own work counts
    }
    Application::SetArguments(silent);
    if (isOne) return PlayMatch({overs, seed, isWordy, isTest, isDrawn, isWatched, static_cast<float>(asked["--seconds"])});

    std::vector<Result> results(static_cast<size_t>(asked["--count"]));
    std::atomic<size_t> next = 0;
    std::vector<std::thread> players;
    for (long i = 0; i < asked["--jobs"]; ++i)
        players.emplace_back([&] {
            for (size_t at = next++; at < results.size(); at = next++)
                results[at] = RunMatchInChildProcess(overs, seed + at, isTest);
        });
    for (auto& player : players) player.join();

    Statistics numbers;
    int failed = 0;
    double played = 0, worked = 0;
    for (const Result& result : results) {
        played += result.GameSeconds;
        worked += result.ProcessorSeconds;
        if (result.Sides.size() == 2) AddMatch(result, numbers);
        if (!result.Outcome.empty()) fmt::print("match {}:{}\n", result.Seed, result.Outcome);
        if (result.Failure.empty()) continue;
        ++failed;
        fmt::print("match {}: {}\n", result.Seed, result.Failure);
    }
    if (numbers.Innings > 0) PrintStatistics(numbers, overs);
    if (worked > 0) fmt::print("{:.0f} times as fast as real time on one core\n", played / worked);
    fmt::print("{} matches of {} overs, {} failed\n", results.size(), overs, failed);
    return failed ? 1 : 0;
}
