// With the same random seed a match must be the same, ball by ball, even if it is interrupted or played after other matches. A
// difference means that a value is missing in the save, or was left over from another match. By default the test plays one short
// match.
// LUCK=3 build/tests --gtest_filter=ReproducibleMatchTest.*    all kinds of matches in full length, with seed 3
// LUCK=3 MATCH=20first BREAKS=2                    only this kind, interrupted after at most two balls
#include "batting/CBatsmanModuleHandler.h"
#include "batting/CBattingAI.h"
#include "batting/CNewBattingControlPage.h"
#include "bowling/BowlingEnums.h"
#include "bowling/CBallFSM.h"
#include "bowling/CBowlingAI.h"
#include "bowling/CBowlingModuleHandler.h"
#include "data/BallEnums.h"
#include "data/CGameSettings_Decisions.h"
#include "data/CGameSettings_Innings.h"
#include "data/CGameSettings_Preferences.h"
#include "data/CGameSettings_Progress.h"
#include "devtools/BareMatch.h"
#include "fielding/CFielder.h"
#include "fielding/CFieldingModuleHandler.h"
#include "flow/CGameFSM.h"
#include "foundation/EUIPageId.h"
#include "match/CGameModuleHandler.h"
#include "match/CInGameStateEnums.h"
#include "match/GameplayManager.h"
#include "match/WholeMatch.h"
#include "modes/CGameAssistModuleHandler.h"
#include "platform/application/ScriptedInput.h"
#include "platform/core/Describe.h"
#include "platform/core/Random.h"
#include "platform/core/Scenes.h"
#include "platform/core/Time.h"
#include "platform/interface/Layout.h"
#include "platform/storage/Storage.h"
#include "scoring/CBallDataVO.h"
#include "scoring/CMatchDataVO.h"
#include "scoring/CMatchScoreManager.h"

#include <filesystem>
#include <fmt/format.h>
#include <fstream>

namespace {
// stops the time right after a fixed step, so that the next one comes after exactly one interval
Routine StopTimeAfterFixedStep() {
    co_await NextFixedStep();
    Time::SetScale(0);
}

class ReproducibleMatchTest : public WholeMatch {
protected:
    void SetUp() override { GameTest::SetUp(); }

    static int EnvironmentNumber(const char* name, int otherwise) {
        return std::getenv(name) ? std::atoi(std::getenv(name)) : otherwise;
    }
    const int Seed = EnvironmentNumber("LUCK", 1);

    struct MatchKind {
        std::string Name;
        std::string Begin; // input steps that lead from the menu to the toss, or to the first ball
        bool StartsWithToss = true, DoesUserBatFirst = false;
        int BallsUntilInningsEnds = 0; // the test ends the innings after this number of balls; 0 for no limit
    };
    static std::vector<MatchKind> Kinds() {
        const auto quick = [](int overs) {
            return fmt::format("tap \"QUICK MATCH\"\nuntil \"AGAINST\" 20\n    tap \"NEW MATCH\"\npause 0.5\ntap \"{}\"\n"
                               "tap \"NEXT\"\nwait Bench\ntap \"NEXT\"\nwait \"CHOOSE THE GROUND\"\npause 0.5\ntap \"PLAY\"\n"
                               "wait \"HEADS\"",
                               overs);
        };
        return {
            {"short", quick(10), true, false, 20},
            {"2first", quick(2), true, true},
            {"2second", quick(2)},
            {"5first", quick(5), true, true},
            {"5second", quick(5)},
            {"20first", quick(20), true, true},
            {"20second", quick(20)},
            {"cup",
             "wait \"TEAM SELECTION\"\ntap \"2\"\ntap \"NEXT\"\nwait \"YOUR MATCHES\"\npause 0.5\ntap \"NEXT MATCH\"\n"
             "wait \"CHOOSE THE GROUND\"\npause 0.5\ntap \"PLAY\"\nwait \"CALL THE TOSS\"",
             true, true},
            {"test",
             "tap \"CAREER AND MORE\"\nwait \"TEST MATCH\"\npause 0.5\ntap \"TEST MATCH\"\nwait \"OVERS A DAY\"\npause 0.5\n"
             "tap \"NEXT\"\nwait Playing\ntap \"NEXT\"\nwait \"CHOOSE THE GROUND\"\ntap \"PLAY\"\nwait \"HEADS\"",
             true, true},
            {"challenge", "tap \"LIVE CHALLENGE\"\nwait \"A TRY COSTS\"\npause 0.5\ntap LiveChallenge/Play", false},
        };
    }
    static std::vector<MatchKind> MatchKindsBeforeComparedMatch() {
        return {
            {"nets", "tap \"NETS\"\nwait \"BOWL\"\npause 0.5\ntap \"BOWL\"", false},
            {"super over",
             "tap \"SUPER OVER\"\nwait \"YOUR OWN TIE\"\npause 0.5\ntap \"YOUR OWN TIE\"\nwait \"CHOOSE YOUR SIDE\"\npause 1\n"
             "tap Play\nwait \"CHOOSE THE GROUND\"\npause 0.5\ntap \"PLAY\"\nwait \"NEXT\"\npause 1\ntap \"NEXT\"",
             false},
            {"academy",
             "tap \"CAREER AND MORE\"\npause 1\ntap \"ACADEMY\"\nwait \"NEXT DOOR\"\npause 1\ntap \"NEXT DOOR\"\n"
             "wait \"THIN AIR\"\npause 0.5\ntap c0\nwait \"TASK 1/3\"\npause 0.5\ntap Info/Play",
             false},
            {"online",
             "tap \"CAREER AND MORE\"\npause 1\ntap \"MULTIPLAYER\"\nwait \"ONE AGAINST ONE\"\npause 0.5\n"
             "tap \"ONE AGAINST ONE\"\ntap \"NEXT\"\nwait \"FIND OPPONENT\"\npause 1\ntap \"FIND OPPONENT\"\n"
             "wait \"GET READY\"\npause 3\ntap \"GET READY\"",
             false},
        };
    }

    void LaunchToMainMenuAs(const std::string& player, bool isNew) {
        Layout::UndrawnFramesPerLayoutUpdate = 1;
        GameDataFolder::SetPath(Folder + "/" + player);
        Preferences::Set("Tutorial", true);
        LaunchToMainMenu(isNew);
        Preferences::Set("HasCustomFieldingIntroPopupShown", true);
        Preferences::Set("RateUSFlowCompleted", "yes");
        S::m_userPlayedTutorial = true;
        S::SetShouldShowGameAssistIntro(false);
        CGameAssistModuleHandler::SetHasShownBowlingIntro(true);
        SimulatedUser = SimulatedPlayer();
        SimulatedUser->StrokeStyle = SimulatedPlayer::Strokes::Mixed;
        SimulatedUser->BowlingStyle =
            // two styles, because the AI adapts to a bowler whose balls are always the same
            Seed % 2 ? SimulatedPlayer::Balls::Same : SimulatedPlayer::Balls::Varied;
    }
    void Begin(const MatchKind& kind) {
        if (kind.Name == "cup") ChooseWorldCup();
        const auto hand = RunInputSteps(kind.Begin);
        EXPECT_TRUE(WaitUntil(
            [&] {
                // opponents are drawn at random at some moment in the menu, so each frame starts from the same seed
                Random::Shared().Seed(static_cast<uint64_t>(Seed));
                return hand.IsDone();
            },
            600));
        if (hand.IsDone() && hand.Result()) FAIL() << *hand.Result();
        if (kind.StartsWithToss)
            kind.DoesUserBatFirst ? Game->TossPlayerSelectedBattingCallback() : Game->TossPlayerSelectedBowlingCallback();
    }
    void PlayAndQuitMatch(const MatchKind& kind) { // leaves the match in the middle of an over, or while the ball is in the air
        Begin(kind);
        const auto isOver = [] { // short matches may have ended already
            return IsInPhase(CInGameState_StateEvents::ZRTAcademyRewardState) || Shown(Page::MAIN_MENU_PAGE);
        };
        PlayUntil([&] {
            return isOver() || (Score->m_BallDataVO && Score->m_BallDataVO->size() > 2 &&
                                (IsBallDue() || CBallFSM::Instance()->IsInState(CBallState_StateEvents::ThirdProjectile)));
        });
        const std::string agree = "    tap \"STAY\"\n    tap \"COLLECT\"\n    tap \"NOT NOW\"\n    tap \"LEAVE\"\n    tap "
                                  "\"NO\"\n    tap \"OK\"\n    tap \"NEXT\"\n";
        if (!isOver())
            CarryOutSteps("until \"QUIT MATCH\" 20\n    tap Pause\npause 0.5\ntap \"QUIT MATCH\"\nwait Panel/Yes\npause 0.3\ntap "
                          "Panel/Yes");
        CarryOutSteps("until \"MATCH OF THE DAY\" 120\n" + agree +
                      "    tap \"GO ON\"\n    tap \"HOME\"\n    tap Head/Back\n    tap Back\n");
        const auto news = RunInputSteps("until Nothing 3\n" + agree); // closes dialogs that sometimes appear in the menu
        WaitUntil([&] { return news.IsDone(); });
    }

    std::string BallNumber(std::optional<S::EMatchInnings> innings = {}) const {
        const auto &one = *Score->m_UserMatchData, &other = *Score->m_OpponentMatchData;
        return fmt::format("{}.{}.{}", static_cast<int>(innings.value_or(S::ECurrentInning)),
                           one.m_BallsBowled + other.m_BallsBowled, one.m_TotalExtras + other.m_TotalExtras);
    }
    // Seeds all random generators by the number of the ball, in each frame again. So an additional draw earlier in the match
    // changes nothing.
    void SeedRandomGenerators() const {
        const auto seed = std::hash<std::string>()(BallNumber() + ":" + std::to_string(Seed));
        Random::Shared().Seed(seed);
        const auto hub = CGameModuleHandler::Instance();
        if (!hub || !hub->BowlingModuleHandler() || !hub->BatsmanModuleHandler()) return;
        for (Random* own : {&hub->BowlingModuleHandler()->random, &hub->BowlingModuleHandler()->BowlingAI()->random,
                            &hub->BatsmanModuleHandler()->m_BattingAI().random, &Score->random})
            own->Seed(seed);
    }
    bool IsRecordingBalls = false;
    std::string DueBallNumber;
    int FramesSinceBallDue = 0;
    void Bowl() override {
        if (!IsRecordingBalls) WholeMatch::Bowl();
    }
    // Lets the next ball be bowled 60 frames after it has become possible. The count begins when a fixed step and a frame begin
    // at the same moment, so that it always takes equally long.
    void BowlDueBallAfterFixedDelay(const MatchKind& kind, const std::string& name) {
        if (!IsBallDue() || S::ReplayMode) return;
        if (const std::string ball = BallNumber(); ball != DueBallNumber) {
            DueBallNumber = ball;
            FramesSinceBallDue = 0;
            GameplayManager::Instance()->autoTapToContinueOn = false;
            Scenes::RoutineHost().Run(StopTimeAfterFixedStep());
        }
        if (FramesSinceBallDue == 0 && Time::Scale() != 0) return;
        Time::SetScale(1);
        if (++FramesSinceBallDue != 60) return;
        if (const auto& balls = *Score->m_BallDataVO; !balls.empty() && balls.back()->m_eMatchInnings == S::ECurrentInning)
            RecordBall(name, *balls.back());
        RecordFielderPositions(name);
        if (kind.BallsUntilInningsEnds && Score->GetTotalBalls() >= kind.BallsUntilInningsEnds) {
            Score->BattingSide()->m_TotalWickets = 9;
            const auto hub = CGameModuleHandler::Instance();
            hub->CallThirdUmpireFor(CGameSettings_EWicketType::RUNOUT, true, hub->GetNonStriker());
            hub->SetGameReadyForReset(false);
        } else if (const auto page = Shown(Page::BATTING_CONTROL_PAGE).As<CNewBattingControlPage>()) {
            page->OnReadyClicked();
        } else {
            WholeMatch::Bowl();
        }
    }

    std::string PathInTestFolder(const std::string& name) const { return Folder + "/" + name; }
    // The file has a line for each ball, one for the fielders' positions before each ball, and the final scores.
    std::string ReadRecordedBalls(const std::string& name) const {
        std::ifstream file(PathInTestFolder(name));
        return {std::istreambuf_iterator<char>(file), {}};
    }
    // Records a ball. The fielder who fetched it is left out: tiny differences when the ball is released may send another
    // fielder.
    void RecordBall(const std::string& name, const CBallDataVO& ball) {
        const std::string number = '\n' + BallNumber(ball.m_eMatchInnings) + ':';
        if (('\n' + ReadRecordedBalls(name)).find(number) != std::string::npos)
            return; // this ball was recorded before the last interruption
        std::ofstream(PathInTestFolder(name), std::ios::app)
            << number.substr(1)
            << fmt::format(" {} {}, {} to {}, field {}, {} km/h, {} {}\n", ball.m_RunsScored, NameOf(ball.m_Wicket),
                           ball.m_BowlerId, ball.m_BatsmanId, ball.m_ifieldsetID, ball.BowlingData_Speed, NameOf(ball.m_ShotType),
                           NameOf(ball.BatsmanAnimation));
    }
    void RecordFielderPositions(const std::string& name) { // for the next ball, in metres
        const std::string number = '\n' + BallNumber() + " next:";
        if (('\n' + ReadRecordedBalls(name)).find(number) != std::string::npos) return;
        std::ofstream file(PathInTestFolder(name), std::ios::app);
        file << number.substr(1);
        for (const auto& fielder : CGameModuleHandler::Instance()->FieldingModuleHandler()->ListOfFielder())
            file << fmt::format(" {},{}", std::lround(fielder->Object().Position().x),
                                std::lround(fielder->Object().Position().z));
        file << '\n';
    }
    // Plays a whole match; `breaks` is the largest number of balls between two interruptions, or 0 for none.
    void PlayAndRecordMatch(const std::string& name, const MatchKind& kind, int breaks,
                            const std::vector<MatchKind>& before = {}) {
        Random chance(static_cast<uint64_t>(Seed));
        for (int run = 0; !std::filesystem::exists(PathInTestFolder(name + "-ended")) && !HasFailure(); ++run) {
            const int end = breaks ? chance.Between(1, breaks + 1) : 100000;
            // The number of frames between the end of a ball and the interruption; -1 interrupts between two balls instead.
            const int behindBall = chance.Between(0, 3) == 0 ? chance.Between(0, 600) : -1;
            RunInKilledProcess([&] {
                SCOPED_TRACE(fmt::format("{}, run {}", name, run));
                LaunchToMainMenuAs(name + "-player", run == 0);
                for (const auto& other : before) PlayAndQuitMatch(other);
                if (run == 0)
                    Begin(kind);
                else
                    CarryOutSteps("wait \"YOUR MATCH WAITS\"\npause 0.5\ntap \"GO ON\"");
                IsRecordingBalls = true;
                Layout::UndrawnFramesPerLayoutUpdate = 30;
                std::set<std::string> seen;
                int told = -1;
                PlayUntil([&] {
                    // answers the question about the follow-on
                    for (const char* button : {"Panel/Buttons/Yes", "Panel/Buttons/Ok"})
                        BareMatch::PressButton(Page::GENERIC_DB, button);
                    // waits while the unfinished match is still being loaded
                    if (!Score->m_BallDataVO || !Score->m_UserMatchData) return false;
                    SeedRandomGenerators();
                    BowlDueBallAfterFixedDelay(kind, name);
                    if (IsBallDue()) seen.insert(BallNumber());
                    const auto isBetweenBalls = [&] {
                        if (IsBallDue() && !S::ReplayMode && (behindBall < 0 || told >= 0)) return Time::Scale() != 0;
                        // No interruption after the last ball of an over or an innings: the AI would then choose its bowler and
                        // its no-balls with other random numbers.
                        const bool isLast = (Score->GetTotalBalls() + 1) % 6 == 0 || Score->GetTotalWickets() == 9;
                        if (told < 0 && IsInPhase(CInGameState_StateEvents::BeforeResetForNextBall) && !isLast) told = 0;
                        return told >= 0 && behindBall >= 0 && ++told > behindBall;
                    };
                    return S::bMatchEnded || (std::ssize(seen) > end && isBetweenBalls());
                });
                if (S::bMatchEnded) {
                    std::ofstream(PathInTestFolder(name + "-ended"));
                    for (const auto& side : {Score->m_UserMatchData, Score->m_OpponentMatchData})
                        std::ofstream(PathInTestFolder(name), std::ios::app)
                            << fmt::format("{}/{}\n", side->m_TotalScore, side->m_TotalWickets);
                }
                FlushSaves();
            });
        }
    }
};

TEST_F(ReproducibleMatchTest, InPiecesAndAfterOthers) {
    const char* wanted = std::getenv("MATCH");
    auto others = MatchKindsBeforeComparedMatch();
    for (const auto& kind : Kinds()) others.push_back(kind);
    for (const auto& kind : Kinds()) {
        if (wanted ? kind.Name != wanted : std::getenv("LUCK") ? kind.BallsUntilInningsEnds > 0 : kind.BallsUntilInningsEnds == 0)
            continue;
        // another kind of match, because one of the same kind would be resumed instead of starting anew
        const auto other = [&](int which) {
            const auto& found = others[static_cast<size_t>(which) % others.size()];
            return found.Name == kind.Name ? others.front() : found;
        };
        PlayAndRecordMatch(kind.Name, kind, 0);
        PlayAndRecordMatch(kind.Name + " in pieces", kind, EnvironmentNumber("BREAKS", 10));
        PlayAndRecordMatch(kind.Name + " after others", kind, 0, {other(Seed), other(Seed + 5)});
        EXPECT_FALSE(ReadRecordedBalls(kind.Name).empty());
        for (const char* how : {" in pieces", " after others"}) {
            std::istringstream one(ReadRecordedBalls(kind.Name)), same(ReadRecordedBalls(kind.Name + how));
            for (std::string ball, again; std::getline(one, ball); again.clear()) {
                std::getline(same, again);
                ASSERT_EQ(again, ball) << kind.Name << how;
            }
        }
        if (std::getenv("LUCK"))
            std::cout << kind.Name << ": " << std::ranges::count(ReadRecordedBalls(kind.Name), '\n') / 2 << " balls\n";
    }
}
} // namespace
