// A match between the teams 1 and 2, whose players are 101 to 111 and 201 to 211. Team 1 is the user's and bats first: 101 faces
// the bowler 202, and 201 keeps wicket.
#pragma once
#include "GameTest.h"
#include "batting/CBatsmanModuleHandler.h"
#include "data/BallEnums.h"
#include "data/CGameSettingsEnums.h"
#include "data/CGameSettings_Cards.h"
#include "data/CGameSettings_Decisions.h"
#include "data/CQBModelPlayer.h"
#include "flow/CGameFSM.h"
#include "match/CGameModuleHandler.h"
#include "scoring/CBallDataVO.h"
#include "scoring/CMatchDataVO.h"
#include "scoring/CMatchScoreManager.h"
#include "scoring/CPartnership.h"
#include "scoring/CTeamDataVO.h"

namespace S = CGameSettings;

class Scores : public GameTest {
protected:
    using Ball = CGameSettings_EBallType;
    using Wicket = CGameSettings_EWicketType;
    using Innings = CGameSettings_EMatchInnings;
    using Mode = CGameFSM_EGameMode;
    Ref<CGameFSM> Machine;
    Ref<CMatchScoreManager> ScoreManager;
    Ref<CBatsmanModuleHandler> Batsmen;
    void SetUp() override;
    void StartMatch();
    // Replaces `SetUp` in tests that need the game's real BaseScene. `hasPages` also opens the pages of the match.
    void SetUpTestInBaseScene(bool hasPages = false);
    // Records a ball with runs off the bat, and returns its symbol on the scoreboard.
    std::string RecordBall(Ball type, int runs, Wicket wicket = Wicket::NOT_OUT);
    void RecordOver(const std::vector<int>& runs) {
        for (const int run : runs) RecordBall(Ball::NORMAL_BALL, run);
    }
    void SetBowler(int id) { ScoreManager->m_OpponentMatchData->m_CurrentBowlerId = id; }
    static std::shared_ptr<CMatchDataVO> CreateTeam(int id, const std::string& name);
};
