// With the same luck a match is the same, ball by ball, in however many pieces it is played and whatever was played before it.
// What differs is missing in the save, or has gone along from another match. The suite plays one short match.
//
//   LUCK=3 build/tests --gtest_filter=SameMatch.*    every kind of match, whole, with that luck
//   LUCK=3 MATCH=20first BREAKS=2                    only this one, with a break after two balls at the latest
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
#include "platform/application/Hand.h"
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
Routine StopAfterStep() { // so the next one is due after exactly its time
    co_await NextFixedStep();
    Time::SetScale(0);
}

class SameMatch : public WholeMatch {
protected:
    void SetUp() override { Play::SetUp(); }

    static int Number(const char* name, int otherwise) { return std::getenv(name) ? std::atoi(std::getenv(name)) : otherwise; }
    const int Luck = Number("LUCK", 1);

    struct Kind {
        std::string Name;
        std::string Begin; // to the toss, or to the first ball
        bool HasToss = true, BatsFirst = false;
        int Innings = 0; // balls, after which a side is all out; 0 for all of them
    };
    static std::vector<Kind> Kinds() {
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
    static std::vector<Kind> Others() {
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

    void Enter(const std::string& player, bool isNew) {
        Layout::UnseenEvery = 1;
        DataFolder::SetPlace(Folder + "/" + player);
        Preferences::Set("Tutorial", true);
        EnterMenu(isNew);
        Preferences::Set("HasCustomFieldingIntroPopupShown", true);
        Preferences::Set("RateUSFlowCompleted", "yes");
        S::m_userPlayedTutorial = true;
        S::SetHasShownGameAssistIntro(false);
        CGameAssistModuleHandler::SetHasShownBowlingIntro(true);
        Person = SimulatedPlayer();
        Person->Strikes = SimulatedPlayer::Strokes::Mixed;
        Person->Bowls =
            Luck % 2 ? SimulatedPlayer::Balls::Same : SimulatedPlayer::Balls::Varied; // the computer gets to know the former
    }
    void Begin(const Kind& kind) {
        if (kind.Name == "cup") ChooseWorldCup();
        const auto hand = CarryOut(kind.Begin);
        EXPECT_TRUE(Wait(
            [&] {
                Random::Shared().Seed(static_cast<uint64_t>(Luck)); // who plays whom
                return hand.IsDone();
            },
            600));
        if (hand.IsDone() && hand.Result()) FAIL() << *hand.Result();
        if (kind.HasToss) kind.BatsFirst ? Game->TossPlayerSelectedBattingCallback() : Game->TossPlayerSelectedBowlingCallback();
    }
    void PlayAndLeave(const Kind& kind) { // in mid-over, or with the ball in the air
        Begin(kind);
        const auto isOver = [] { // so soon
            return IsIn(CInGameState_StateEvents::ZRTAcademyRewardState) || Shown(Page::MAIN_MENU_PAGE);
        };
        PlayUntil([&] {
            return isOver() || (Score->m_BallDataVO && Score->m_BallDataVO->size() > 2 &&
                                (IsBallDue() || CBallFSM::Instance()->IsIn(CBallState_StateEvents::ThirdProjectile)));
        });
        const std::string agree = "    tap \"STAY\"\n    tap \"COLLECT\"\n    tap \"NOT NOW\"\n    tap \"LEAVE\"\n    tap "
                                  "\"NO\"\n    tap \"OK\"\n    tap \"NEXT\"\n";
        if (!isOver())
            Do("until \"QUIT MATCH\" 20\n    tap Pause\npause 0.5\ntap \"QUIT MATCH\"\nwait Panel/Yes\npause 0.3\ntap Panel/Yes");
        Do("until \"MATCH OF THE DAY\" 120\n" + agree + "    tap \"GO ON\"\n    tap \"HOME\"\n    tap Head/Back\n    tap Back\n");
        const auto news = CarryOut("until Nothing 3\n" + agree); // which may come or not
        Wait([&] { return news.IsDone(); });
    }

    std::string BallNumber(std::optional<S::EMatchInnings> innings = {}) const {
        const auto &one = *Score->m_UserMatchData, &other = *Score->m_OpponentMatchData;
        return fmt::format("{}.{}.{}", static_cast<int>(innings.value_or(S::ECurrentInning)),
                           one.m_BallsBowled + other.m_BallsBowled, one.m_TotalExtras + other.m_TotalExtras);
    }
    // It depends on the ball alone, in every frame anew: so nothing differs only because something drew once more before.
    void SetLuck() const {
        const auto seed = std::hash<std::string>()(BallNumber() + ":" + std::to_string(Luck));
        Random::Shared().Seed(seed);
        const auto hub = CGameModuleHandler::Instance();
        if (!hub || !hub->BowlingModuleHandler() || !hub->BatsmanModuleHandler()) return;
        for (Random* own : {&hub->BowlingModuleHandler()->random, &hub->BowlingModuleHandler()->BowlingAI()->random,
                            &hub->BatsmanModuleHandler()->m_BattingAI().random, &Score->random})
            own->Seed(seed);
    }
    // The next ball is asked for a second after it may come, when fixed steps and frames have begun together.
    bool IsWatched = false;
    std::string Due;
    int Since = 0; // frames
    void Bowl() override {
        if (!IsWatched) WholeMatch::Bowl();
    }
    void AskForBall(const Kind& kind, const std::string& name) {
        if (!IsBallDue() || S::ReplayMode) return;
        if (const std::string ball = BallNumber(); ball != Due) {
            Due = ball;
            Since = 0;
            GameplayManager::Instance()->autoTapToContinueOn = false;
            Scenes::Keeper().Run(StopAfterStep());
        }
        if (Since == 0 && Time::Scale() != 0) return;
        Time::SetScale(1);
        if (++Since != 60) return;
        if (const auto& balls = *Score->m_BallDataVO; !balls.empty() && balls.back()->m_eMatchInnings == S::ECurrentInning)
            Note(name, *balls.back());
        NoteField(name);
        if (kind.Innings && Score->GetTotalBalls() >= kind.Innings) {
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

    std::string Place(const std::string& name) const { return Folder + "/" + name; }
    std::string Balls(const std::string& name) const { // one a line, and the result
        std::ifstream file(Place(name));
        return {std::istreambuf_iterator<char>(file), {}};
    }
    // Not who fetched it: the ball leaves a hand that moves, and so a hair beside where it did. Of two men it may be the other.
    void Note(const std::string& name, const CBallDataVO& ball) {
        const std::string number = '\n' + BallNumber(ball.m_eMatchInnings) + ':';
        if (('\n' + Balls(name)).find(number) != std::string::npos) return; // it is known since before the break
        std::ofstream(Place(name), std::ios::app)
            << number.substr(1)
            << fmt::format(" {} {}, {} to {}, field {}, {} km/h, {} {}\n", ball.m_RunsScored, NameOf(ball.m_Wicket),
                           ball.m_BowlerId, ball.m_BatsmanId, ball.m_ifieldsetID, ball.BowlingData_Speed, NameOf(ball.m_ShotType),
                           NameOf(ball.BatsmanAnimation));
    }
    void NoteField(const std::string& name) { // who waits where for the next one, in metres
        const std::string number = '\n' + BallNumber() + " next:";
        if (('\n' + Balls(name)).find(number) != std::string::npos) return;
        std::ofstream file(Place(name), std::ios::app);
        file << number.substr(1);
        for (const auto& fielder : CGameModuleHandler::Instance()->FieldingModuleHandler()->ListOfFielder())
            file << fmt::format(" {},{}", std::lround(fielder->Object().Position().x),
                                std::lround(fielder->Object().Position().z));
        file << '\n';
    }
    // With a break after so many balls at the latest; 0 for none
    void PlayWhole(const std::string& name, const Kind& kind, int breaks, const std::vector<Kind>& before = {}) {
        Random chance(static_cast<uint64_t>(Luck));
        for (int run = 0; !std::filesystem::exists(Place(name + "-ended")) && !HasFailure(); ++run) {
            const int end = breaks ? chance.Between(1, breaks + 1) : 100000;
            // Or while what follows the ball is still told and shown: so many frames after the umpires have begun
            const int behindBall = chance.Between(0, 3) == 0 ? chance.Between(0, 600) : -1;
            UntilKilled([&] {
                SCOPED_TRACE(fmt::format("{}, run {}", name, run));
                Enter(name + "-player", run == 0);
                for (const auto& other : before) PlayAndLeave(other);
                if (run == 0)
                    Begin(kind);
                else
                    Do("wait \"YOUR MATCH WAITS\"\npause 0.5\ntap \"GO ON\"");
                IsWatched = true;
                Layout::UnseenEvery = 30;
                std::set<std::string> seen;
                int told = -1;
                PlayUntil([&] {
                    for (const char* button : {"Panel/Buttons/Yes", "Panel/Buttons/Ok"}) // the others follow on
                        BareMatch::Press(Page::GENERIC_DB, button);
                    if (!Score->m_BallDataVO || !Score->m_UserMatchData) return false; // the match that waits is on its way
                    SetLuck();
                    AskForBall(kind, name);
                    if (IsBallDue()) seen.insert(BallNumber());
                    const auto isBetweenBalls = [&] {
                        if (IsBallDue() && !S::ReplayMode && (behindBall < 0 || told >= 0)) return Time::Scale() != 0;
                        // Not behind an over or an innings: the computer draws bowlers and no-balls at another moment then.
                        const bool isLast = (Score->GetTotalBalls() + 1) % 6 == 0 || Score->GetTotalWickets() == 9;
                        if (told < 0 && IsIn(CInGameState_StateEvents::BeforeResetForNextBall) && !isLast) told = 0;
                        return told >= 0 && behindBall >= 0 && ++told > behindBall;
                    };
                    return S::bMatchEnded || (std::ssize(seen) > end && isBetweenBalls());
                });
                if (S::bMatchEnded) {
                    std::ofstream(Place(name + "-ended"));
                    for (const auto& side : {Score->m_UserMatchData, Score->m_OpponentMatchData})
                        std::ofstream(Place(name), std::ios::app)
                            << fmt::format("{}/{}\n", side->m_TotalScore, side->m_TotalWickets);
                }
                WriteAll();
            });
        }
    }
};

TEST_F(SameMatch, InPiecesAndAfterOthers) {
    const char* wanted = std::getenv("MATCH");
    auto others = Others();
    for (const auto& kind : Kinds()) others.push_back(kind);
    for (const auto& kind : Kinds()) {
        if (wanted ? kind.Name != wanted : std::getenv("LUCK") ? kind.Innings > 0 : kind.Innings == 0) continue;
        const auto other = [&](int which) { // not of this kind, which would go on
            const auto& found = others[static_cast<size_t>(which) % others.size()];
            return found.Name == kind.Name ? others.front() : found;
        };
        PlayWhole(kind.Name, kind, 0);
        PlayWhole(kind.Name + " in pieces", kind, Number("BREAKS", 10));
        PlayWhole(kind.Name + " after others", kind, 0, {other(Luck), other(Luck + 5)});
        EXPECT_FALSE(Balls(kind.Name).empty());
        for (const char* how : {" in pieces", " after others"}) {
            std::istringstream one(Balls(kind.Name)), same(Balls(kind.Name + how));
            for (std::string ball, again; std::getline(one, ball); again.clear()) {
                std::getline(same, again);
                ASSERT_EQ(again, ball) << kind.Name << how;
            }
        }
        if (std::getenv("LUCK")) std::cout << kind.Name << ": " << std::ranges::count(Balls(kind.Name), '\n') / 2 << " balls\n";
    }
}
} // namespace
