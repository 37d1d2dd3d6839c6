// Starts the two super-over modes, or offers to resume an unfinished match.
#include "data/CGameSettings_Files.h"
#include "data/CGameSettings_Progress.h"
#include "data/SerializedSave.h"
#include "flow/CGameFSM.h"
#include "flow/CGameFSMEnums.h"
#include "foundation/GameModes.h"
#include "match/CCheckPointData.h"
#include "match/CGameModuleHandler.h"
#include "modes/SuperOverManager.h"
#include "platform/core/Describe.h"
#include "scoring/CMatchData.h"

using enum CGameState_StateEvents;
namespace S = CGameSettings;

namespace {
bool OfferUnfinishedMatch(CGameFSM& game, CGameFSM::EGameMode mode) {
    const auto series = game.GetCurrentSuperOverManager();
    const std::string file = S::GetMatchFileNameFromGameMode(mode);
    if (!series || !SerializedSave::FileExist(file) || !series->PrepareSavedMatch()) return false;
    SerializedSave::Load(file, game.ModuleHandler()->m_matchdata);
    game.TransitionTo(MATCH_RESUME_STATE);
    return true;
}
void ClearSuperOverProgress(const CGameFSM& game) {
    const auto series = game.GetCurrentSuperOverManager();
    if (!series) return;
    series->ClearAllPlayerPrefList();
    series->ClearAllBatingAndBowlingList();
}
} // namespace
void CGameFSM::FlashBackSuperOverButtonClicked() {
    if (OfferUnfinishedMatch(*this, EGameMode::FlashbackSuperOver)) return;
    ClearSuperOverProgress(*this);
    ChangeStateToFlashBackSuperOver();
}
void CGameFSM::ChangeStateToFlashBackSuperOver() { PushScreen(FLASHBACK_SUPER_OVER_STATE); }
void CGameFSM::CustomSuperOverButtonClicked() {
    if (OfferUnfinishedMatch(*this, EGameMode::CustomSuperOver)) return;
    if (!S::GetData(S::CUSTOM_SUPEROVER_CHECKPOINT_DATA).empty() && S::GetCheckPointData(EGameMode::CustomSuperOver))
        return TransitionTo(MATCH_RESUME_STATE);
    SetCustomSuperOverState();
}
void CGameFSM::SetCustomSuperOverState() {
    ClearSuperOverProgress(*this);
    ChangeStateToCustomSuperOver();
}
void CGameFSM::ChangeStateToCustomSuperOver() { PushScreen(CUSTOM_SUPER_OVER_STATE); }
