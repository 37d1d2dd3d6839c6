#include "scoring/Scores.h"

#include "batting/CBatsman.h"
#include "data/CGameSettings_Decisions.h"
#include "data/CGameSettings_Delivery.h"
#include "data/CGameSettings_Innings.h"
#include "data/CGameSettings_Running.h"
#include "data/CGameSettings_Shot.h"
#include "data/CPlayerModel.h"
#include "data/CQBModelPlayerEnums.h"
#include "foundation/GameModes.h"
#include "foundation/ModeEnums.h"
#include "platform/core/Describe.h"

namespace {
class TestGameFSM : public CGameFSM {
protected:
    void Start() override {}
};
class TestBatsman : public CBatsman {
protected:
    void Awake() override {}
};
class TestBatsmanModuleHandler : public CBatsmanModuleHandler {};
} // namespace
DESCRIBE(TestGameFSM)
DESCRIBE(TestBatsman)
DESCRIBE(TestBatsmanModuleHandler)

void Scores::SetUp() {
    GameTest::SetUp();
    Machine = SceneObject::Create("Machine")->Add<TestGameFSM>();
    Machine->CurrentGameMode = Mode::QuickMatch;
    const auto hub = SceneObject::Create("Hub")->Add<CGameModuleHandler>();
    Batsmen = SceneObject::Create("Batsmen")->Add<TestBatsmanModuleHandler>();
    Batsmen->m_Striker = SceneObject::Create("Striker")->Add<TestBatsman>();
    Batsmen->m_NonStriker = SceneObject::Create("Non-striker")->Add<TestBatsman>();
    hub->AddModuleHandlerToList(Batsmen);
    ScoreManager = Machine->MatchScoreManager = SceneObject::Create("Score keeper")->Add<CMatchScoreManager>();
    StartMatch();
}
void Scores::SetUpTestInBaseScene(bool hasPages) {
    GameTest::SetUp();
    OpenScene("BaseScene");
    if (hasPages) OpenScene("GameplayUIScene", true);
    Machine = CGameFSM::S_FSM;
    Machine->CurrentGameMode = Mode::QuickMatch;
    ScoreManager = Machine->MatchScoreManager;
    StartMatch();
    S::m_userPlayedTutorial = true;
}
void Scores::StartMatch() {
    S::IsPlayerBatting = true;
    S::ECurrentInning = Innings::FirstInning;
    S::m_ballsPerOver = 6;
    S::MaxBallToLoopAGame = 120;
    S::m_MaxWickets = 10;
    S::m_bIsFreeHit = S::OverComplete = false;
    ScoreManager->m_BallDataVO = std::make_shared<std::vector<std::shared_ptr<CBallDataVO>>>();
    ScoreManager->m_lstOfPartnership = std::make_shared<std::vector<std::shared_ptr<CPartnership>>>();
    ScoreManager->m_CurrentOverData->clear();
    ScoreManager->m_UserMatchData = CreateTeam(1, "Reds");
    ScoreManager->m_OpponentMatchData = CreateTeam(2, "Blues");
    ScoreManager->m_UserMatchData->m_CurrentStrikerId = 101;
    ScoreManager->m_UserMatchData->m_CurrentNonStrikerId = 102;
    SetBowler(202);
}
std::shared_ptr<CMatchDataVO> Scores::CreateTeam(int id, const std::string& name) {
    const auto side = std::make_shared<CMatchDataVO>();
    side->m_TeamId = id;
    side->m_TeamFullName = name;
    for (int i = 1; i <= 11; ++i) {
        const auto& line = side->m_TeamData.emplace_back(std::make_shared<CTeamDataVO>());
        const auto player = line->m_ModelPlayer = std::make_shared<CQBModelPlayer>();
        player->m_iID = id * 100 + i;
        player->m_strPlayerName = "Player " + std::to_string(i);
        player->PlayerType = i == 1 ? CQBModelPlayer::EPlayerType::WicketKeeper : CQBModelPlayer::EPlayerType::Bowler;
        player->m_PlayerBowlerType = CQBModelPlayer::EBowlerType::Fast_RH;
    }
    return side;
}
std::string Scores::RecordBall(Ball type, int runs, Wicket wicket) {
    S::m_EBallType = type;
    S::ScoreScored = static_cast<int16_t>(runs);
    S::WicketType = wicket;
    S::m_bBallHit = type != Ball::WIDE_BALL;
    ScoreManager->GameEventTesting();
    ScoreManager->SetCurrentBallData();
    return ScoreManager->m_CurrentOverData->back();
}
