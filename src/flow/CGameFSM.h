// The top-level state machine: what the game is doing, from its start to a match and back.
#pragma once
#include "flow/CGameFSMEnums.h"
#include "foundation/CFSM.h"

class CQBPlayerManagement;
struct COvers;

class CGameFSM : public CFSM {
public:
    using EGameMode = CGameFSM_EGameMode;
    static Ref<CGameFSM> S_FSM;

    EGameMode CurrentGameMode = EGameMode::None;
    bool resetTournament = false; // the tournament starts anew
    int m_QMDefaultOpponentTeamId = 40011;
    std::shared_ptr<CQBPlayerManagement> PlayerData; // of the mode being played
    std::vector<int> PlayerIds;                      // of the user's side

    void SetDifficultySettingConfig(int level);
    void SetUserTeamPlayerData();
    Task<> SetInitialPlaying11(int teamId);
    void TeamSelectionNextButtonClicked(int userTeam, int opponentTeam, int stadium, std::shared_ptr<COvers> overs);

protected:
    void Awake() override { S_FSM = this; }
};
