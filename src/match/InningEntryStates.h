// The start of an innings, before its first ball: the users or the AI choose the first two batsmen and the first bowler.
#pragma once
#include "flow/CGameState.h"

class CNewBattingSelection;
class SuperOverManager;
struct CMatchDataVO;
struct RelayValue;

class CInningEntryState : public CGameState {
public:
    int m_StrikerIndex = 0, m_NonStrikerIndex = 0; // online only: indices into the batting side's players
    void SetBatsmanIndices(int striker, int nonStriker);
    virtual void BatsmanSelected(int striker, int nonStriker);
    virtual void BowlerSelected(int playerId);
    void OnEnter() override;

    // Defined in InningEntryStates_Online.cpp: each user chooses on their own device, and both begin the innings together
    using Message = std::vector<RelayValue>;
    void RPC_BatsmanSelected(const Message& values);
    void RPC_BowlerSelected(const Message& values);
    void RPC_StartMultiplayerGame(const Message& values);

protected:
    explicit CInningEntryState(StateEvents id) : Id(id) {}
    void Initialize() override { m_stateEvent = Id; }
    using RPCHandler = void (CInningEntryState::*)(const Message&);
    Routine RegisterAllRPCCallBacks(std::vector<std::pair<std::string, RPCHandler>> receivers);
    void SendRPC(const char* what, bool isForAll, const Message& values) const;
    static void MarkInningsStart();
    static void SetCurrentBatsmen(CMatchDataVO& side, int striker, int nonStriker);
    virtual void SetCurrentBowler(CMatchDataVO& side, int playerId);

    // online: set when the message has been sent, so that a second press on a slow connection does not send it again
    bool HasSentBowler = false, HasSentBatsmen = false;

private:
    StateEvents Id;
};

class CFirstOrThirdInningEntryState : public CInningEntryState { // the first innings, and the third of a test match
public:
    Ref<SuperOverManager> m_SuperOverManager; // null if the match is not a super over
    void OnEnter() override;
    void OnExit() override;
    void SetUpUiAfterToss();
    void SetUI() { SetUpUiAfterToss(); }
    void destroyUI();
    void OnBattingSelectionPageCreated(); // in spite of its name, called when the user has chosen the first two batsmen
    void OnBowlingSelectionPageCreated();
    void ResumeMatch_BatsmanSelected();
    void ResumeMatch_BowlerSelected() { ResumeMatch_BatsmanSelected(); }
    // called online when the bowler has been chosen: from now on the chosen batsmen are final
    void UpdateBatsmanSelectedForMultiplayer();
    void ProcessUpdateBatsmanSelectedForMultiplayer();
    void RPC_UpdateBatsmanSelectedForMultiplayer(const Message& values);
    void RPC_TriggerGameStartAnalyticsEvent(const Message&) {} // ignored, because each device reports its own start to analytics
    void SendModeStartAnalytics();                             // defined in InningEntryStates_Analytics.cpp
    // an additional event for users who bowl first, sent in every game mode
    void ReportGameStartToAnalytics();

protected:
    using CInningEntryState::CInningEntryState;

private:
    Routine AskForOpeners();
    Routine SelectOpenersWithoutUser();
    void RecordSuperOverBowler(int playerIndex);
};
class CFirstInningEntryState : public CFirstOrThirdInningEntryState {
public:
    CFirstInningEntryState();

protected:
    void Initialize() override;
};
class CThirdInningEntryState : public CFirstOrThirdInningEntryState {
public:
    CThirdInningEntryState();
};

class CSecondOrFourthInningEntryState : public CInningEntryState { // the second innings, and the fourth of a test match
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
    void SetCurrentBowler(CMatchDataVO& side, int playerId) override;
};
class CSecondInningEntryState : public CSecondOrFourthInningEntryState {
public:
    CSecondInningEntryState();
    void OnEnter() override;

protected:
    void Initialize() override;
};
class CFourthInningEntryState : public CSecondOrFourthInningEntryState {
public:
    CFourthInningEntryState();
};
