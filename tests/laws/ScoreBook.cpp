// Plays a match of a simulated user against the AI, and compares every ball with score-book.txt. Any change of the rules, the
// physics or the AI shows here. If the change is intended, write the file again:
// CRICKET_ANEW=1 build/tests --gtest_filter='ScoreBookTest.*'
#include "batting/CBatsmanModuleHandler.h"
#include "batting/CBattingAI.h"
#include "batting/CNewBattingControlPage.h"
#include "bowling/CBowlingAI.h"
#include "bowling/CBowlingModuleHandler.h"
#include "data/CGameSettings_Innings.h"
#include "data/CGameSettings_Shot.h"
#include "flow/CGameFSM.h"
#include "foundation/EUIPageId.h"
#include "laws/BallDescription.h"
#include "match/CGameModuleHandler.h"
#include "match/WholeMatch.h"
#include "platform/core/Random.h"
#include "scoring/CMatchDataVO.h"
#include "scoring/CMatchScoreManager.h"

#include <fmt/format.h>

#include <fstream>

namespace {
class ScoreBookTest : public WholeMatch {
protected:
    ScoreBookTest() { UserTeamId = 40009; } // India has played the kept match
    std::vector<std::string> Lines;
    std::shared_ptr<CBallDataVO> LastRecordedBall;

    // Seeds all random generators with the ball's number, again in each frame. So an event between two balls, or an additional
    // random number, does not change the later balls.
    void SeedRandomGenerators() {
        const uint64_t seed = Lines.size() + 1;
        Random::Shared().Seed(seed);
        const auto hub = CGameModuleHandler::Instance();
        const auto bowling = hub->BowlingModuleHandler();
        for (Random* chance : {&bowling->random, &bowling->BowlingAI()->random,
                               &hub->BatsmanModuleHandler()->m_BattingAI().random, &Score->random})
            chance->Seed(seed);
    }
    // Aims all around the ground, and hits every third ball into the air.
    void AimNextStroke() {
        const auto controls = Shown(Page::BATTING_CONTROL_PAGE).As<CNewBattingControlPage>();
        if (!controls) return;
        const float angle = static_cast<float>(Lines.size()) * 2.4f;
        controls->JoystickDirection = {std::cos(angle), std::sin(angle)};
        S::loftOn = Lines.size() % 3 == 1;
    }
    void RecordBall() {
        const auto& balls = Score->m_BallDataVO;
        if (!balls || balls->empty() || balls->back() == LastRecordedBall) return;
        LastRecordedBall = balls->back();
        const auto &batting = *Score->BattingSide(), &bowling = *Score->BowlingSide();
        Lines.push_back(fmt::format("{} {}.{}  {:<20} {}/{}", S::ECurrentInning == S::EMatchInnings::FirstInning ? "1st" : "2nd",
                                    bowling.m_BallsBowled / S::m_ballsPerOver, bowling.m_BallsBowled % S::m_ballsPerOver,
                                    DescribeBall(*LastRecordedBall), batting.m_TotalScore, batting.m_TotalWickets));
    }
};

TEST_F(ScoreBookTest, IsThatOfTheKeptMatch) {
    SeedRandomGenerators();
    SetUpQuickMatch();
    S::MaxBallToLoopAGame = static_cast<int16_t>(3 * S::m_ballsPerOver);
    Game->TossPlayerSelectedBattingCallback();
    PlayUntil([this] {
        RecordBall();
        SeedRandomGenerators();
        AimNextStroke();
        return static_cast<bool>(Shown(Page::RESULT_PAGE));
    });
    const std::string file = TestsFolder() + "/laws/score-book.txt";
    if (std::getenv("CRICKET_ANEW")) {
        std::ofstream book(file);
        for (const auto& line : Lines) book << line << '\n';
        return;
    }
    std::ifstream book(file);
    std::string kept;
    for (size_t i = 0; i < Lines.size() || book.peek() != EOF; ++i) {
        const bool isKept = static_cast<bool>(std::getline(book, kept));
        ASSERT_EQ(i < Lines.size() ? Lines[i] : "the match is over", isKept ? kept : "the match is over")
            << "is the first ball that goes another way (score-book.txt:" << i + 1
            << "). Where that is meant: CRICKET_ANEW=1 build/tests --gtest_filter='ScoreBookTest.*'";
    }
}
} // namespace
