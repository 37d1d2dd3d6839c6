// The ways into both super-over modes, and back to one that was interrupted.
#include "data/CGameSettings_Files.h"
#include "data/CGameSettings_Progress.h"
#include "data/SerializedSave.h"
#include "flow/CGameFSM.h"
#include "flow/CGameFSMEnums.h"
#include "flow/GameModes.h"
#include "match/CCheckPointData.h"
#include "match/CGameModuleHandler.h"
#include "modes/SuperOverManager.h"
#include "scoring/CMatchData.h"

using enum CGameState_StateEvents;
namespace S = CGameSettings;

void CGameFSM::SetSuperOverBattingAndBowlingList() {
    if (const auto series = GetCurrentSuperOverManager()) series->ReadLists();
}
void CGameFSM::FlashBackSuperOverButtonClicked() {
    const auto series = GetCurrentSuperOverManager();
    const std::string file = S::GetMatchFileNameFromGameMode(EGameMode::FlashbackSuperOver);
    if (series && SerializedSave::FileExist(file) && series->TakeUpAgain()) {
        SerializedSave::Load(file, ModuleHandler()->m_matchdata);
        return TransitionTo(MATCH_RESUME_STATE);
    }
    if (series) {
        series->ClearAllPlayerPrefList();
        series->ClearAllBatingAndBowlingList();
    }
    ChangeStateToFlashBackSuperOver();
}
void CGameFSM::ChangeStateToFlashBackSuperOver() {
    if (m_FlashbackSuperOverManager) m_FlashbackSuperOverManager->m_ForceQuit = false;
    Open(FLASHBACK_SUPER_OVER_STATE);
}
void CGameFSM::CustomSuperOverButtonClicked() {
    const auto series = GetCurrentSuperOverManager();
    const std::string file = S::GetMatchFileNameFromGameMode(EGameMode::CustomSuperOver);
    if (series && SerializedSave::FileExist(file) && series->TakeUpAgain()) {
        SerializedSave::Load(file, ModuleHandler()->m_matchdata);
        return TransitionTo(MATCH_RESUME_STATE);
    }
    if (!S::GetData(S::CUSTOM_SUPEROVER_CHECKPOINT_DATA).empty() && S::GetCheckPointData(EGameMode::CustomSuperOver))
        return TransitionTo(MATCH_RESUME_STATE);
    SetCustomSuperOverState();
}
void CGameFSM::SetCustomSuperOverState() {
    if (const auto series = GetCurrentSuperOverManager()) {
        series->ClearAllPlayerPrefList();
        series->ClearAllBatingAndBowlingList();
    }
    ChangeStateToCustomSuperOver();
}
void CGameFSM::ChangeStateToCustomSuperOver() {
    if (m_CustomSuperOverManager) m_CustomSuperOverManager->m_ForceQuit = false;
    Open(CUSTOM_SUPER_OVER_STATE);
}
