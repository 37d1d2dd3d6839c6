#include "match/CCheckPointData.h"

#include "match/COvers.h"
#include "platform/core/Describe.h"
#include "services/CRemoteConfigItems.h"

DESCRIBE(CCheckPointData, m_GameMode, m_CompletedCheckPoint, m_TournamentMode, m_UserTeamID, m_OppoTeamID, m_Match_Entry_Fee_GC,
         m_Match_Entry_Fee_PC, m_NumberOfOver, m_PowerPlayOver, m_CurrentStadiumID, m_winItemType, m_looseItemType, itemDataWIN,
         itemDataLoose, m_Reward_Win_QuickMatch, m_Reward_Loss_QuickMatch, over, MATCH_CONDITIONS, m_SelectedStadiumItemID,
         m_EntryFeeAlreadyDeducted, m_LineUp, m_InPlaceOf)
DESCRIBE_ELEMENT(CCheckPointData, PitchType, "m_PitchType")
