#pragma once
#include "match/CInGameFSM.h"

class CBowler;
enum class CPlayerModel_EPlayerHandness;
enum class CQBModelPlayer_EBowlerType;

// Shows a summary of the over after the AI has bowled it, and introduces the next bowler.
class COverCompleteIndicatorState : public CInGameState {
public:
    int m_OverNumber = 0;
    std::string m_OldBowlerName, m_OldBowlerType;
    int m_RunsThisOver = 0, m_TotalRunsInThisOver = 0, m_WicketsThisOver = 0, m_NoBallsThisOver = 0, m_WideBallsThisOver = 0,
        m_ByesThisOver = 0;
    int m_OldBowlerLevel = 0, m_NewBowlerLevel = 0;
    std::string m_NewBowlerName, m_NewBowlerType;

    void Initialize() override;
    Task<> SetOldBowlerData(Ref<CBowler> bowler); // must be called before the next bowler is chosen
    Task<> SetNewBowlerData(Ref<CBowler> bowler);
    void OnEnter() override;
    void GameUpdate(float a_fDeltaTime) override;
    void OnExit() override;
    void OnCloseClicked();
    static std::string GetType(CQBModelPlayer_EBowlerType type, CPlayerModel_EPlayerHandness hand);

private:
    void SetOverData();
    void Refresh();
};
