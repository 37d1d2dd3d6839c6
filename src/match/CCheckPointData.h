// The choices and fees of a match that has been set up but not begun. Saved with the account, so that the user can continue on
// any device.
#pragma once
#include "data/CGameSettings_Match.h"

enum class CGameFSM_EGameMode;
struct CItemData;
struct COvers;

struct CCheckPointData : MatchConditions {
    CGameFSM_EGameMode m_GameMode{};
    CGameSettings_ECheckPoints m_CompletedCheckPoint{};
    CGameSettings_ETournamentMode m_TournamentMode{};
    int m_UserTeamID = 0, m_OppoTeamID = 0;
    int m_Match_Entry_Fee_GC = 0, m_Match_Entry_Fee_PC = 0;
    int m_NumberOfOver = 0, m_PowerPlayOver = 0;
    int m_CurrentStadiumID = 0;
    int m_winItemType = 0, m_looseItemType = 0;
    std::shared_ptr<CItemData> itemDataWIN, itemDataLoose;
    int m_Reward_Win_QuickMatch = 0, m_Reward_Loss_QuickMatch = 0;
    std::shared_ptr<COvers> over;
    std::string m_SelectedStadiumItemID; // stadium that was rented for one match; used up when the match starts
    bool m_EntryFeeAlreadyDeducted = false;
    std::string m_LineUp;    // the user's eleven, saved here because no other save contains it
    std::string m_InPlaceOf; // if the user plays a lost match again: the id of the lost match

    CCheckPointData() : MatchConditions(CGameSettings::Conditions) {} // takes over the current conditions
};
