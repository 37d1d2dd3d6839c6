// Between the toss and the first ball, and between two innings: who opens, with the bat and with the ball.
#pragma once
#include "flow/CGameState.h"

class CNewBattingSelection;
class SuperOverManager;
struct CMatchDataVO;
struct RelayValue;

class CInningEntryState : public CGameState {
public:
    int m_StrikerIndex = 0, m_NonStrikerIndex = 0; // places in the batting side's list, in an online match
    void SetBatsmanIndices(int striker, int nonStriker);
    virtual void BatsmanSelected(int striker, int nonStriker);
    virtual void BowlerSelected(int playerId);
    void OnEnter() override;

    // InningEntryStates_Online.cpp: each player chooses on his own device, and both begin together
    using Message = std::vector<RelayValue>;
    void RPC_BatsmanSelected(const Message& values);
    void RPC_BowlerSelected(const Message& values);
    void RPC_StartMultiplayerGame(const Message& values);

protected:
    explicit CInningEntryState(StateEvents id) : Id(id) {}
    void Initialize() override { m_stateEvent = Id; }
    using Receiver = void (CInningEntryState::*)(const Message&);
    Routine RegisterAllRPCCallBacks(std::vector<std::pair<std::string, Receiver>> receivers);
    void Tell(const char* what, bool isForAll, const Message& values) const;
    static void Prepare();
    static void ApplyBatsmen(CMatchDataVO& side, int striker, int nonStriker);
    virtual void ApplyBowler(CMatchDataVO& side, int playerId);

    bool HasChosen = false, HasConfirmed = false; // online: on a slow line one presses again

private:
    StateEvents Id;
};

class COpeningInningEntryState : public CInningEntryState { // the first innings, and the third of a test match
public:
    Ref<SuperOverManager> m_SuperOverManager; // none outside the super overs
    void OnEnter() override;
    void OnExit() override;
    void SetUpUiAfterToss();
    void SetUI() { SetUpUiAfterToss(); }
    void destroyUI();
    void OnBattingSelectionPageCreated(); // the pair has been chosen there
    void OnBowlingSelectionPageCreated();
    void ResumeMatch_BatsmanSelected();
    void ResumeMatch_BowlerSelected() { ResumeMatch_BatsmanSelected(); }
    void UpdateBatsmanSelectedForMultiplayer(); // the bowler stands fast: now the pair counts
    void ProcessUpdateBatsmanSelectedForMultiplayer();
    void RPC_UpdateBatsmanSelectedForMultiplayer(const Message& values);
    void RPC_TriggerGameStartAnalyticsEvent(const Message&) {} // each device has reported its own start
    void ReportStart();                                        // InningEntryStates_Analytics.cpp
    void ReportGameStart();                                    // whoever bowls first tells this as well, in every mode

protected:
    using CInningEntryState::CInningEntryState;

private:
    Routine AskWhoOpens();
    Routine OpenWithTheFirstTwo();
    void RecordSuperOverBowler(int place);
};
class CFirstInningEntryState : public COpeningInningEntryState {
public:
    CFirstInningEntryState();

protected:
    void Initialize() override;
};
class CThirdInningEntryState : public COpeningInningEntryState {
public:
    CThirdInningEntryState();
};

class CReplyInningEntryState : public CInningEntryState { // the second and the fourth
public:
    void OnEnter() override;
    void OnExit() override;
    void SetUI();
    void destroyUI();
    using CInningEntryState::BatsmanSelected;
    void BatsmanSelected(const CNewBattingSelection& page);
    void BattingSelected();
    void ProcessBatsmanSelected();
    void RPC_BattingSelected(const Message& values);

protected:
    using CInningEntryState::CInningEntryState;
    void ApplyBowler(CMatchDataVO& side, int playerId) override;
};
class CSecondInningEntryState : public CReplyInningEntryState {
public:
    CSecondInningEntryState();
    void OnEnter() override;

protected:
    void Initialize() override;
};
class CFourthInningEntryState : public CReplyInningEntryState {
public:
    CFourthInningEntryState();
};
