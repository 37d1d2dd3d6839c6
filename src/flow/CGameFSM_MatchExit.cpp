// The next innings, or back to the menu.
#include "flow/CGameFSM.h"
#include "match/GameplayManager.h"

void CGameFSM::ScoreClickSkipCallback() { NOT_BUILT(); }
void CGameFSM::AfterMatchOver() { NOT_BUILT(); }
void CGameFSM::FielderCupCeremonyCompleted() { NOT_BUILT(); }
void CGameFSM::ShowCelebrationCutscene() { GameplayManager::Instance()->ShowCelebrationCutscene(); }
void CGameFSM::SetupMatchExit() { NOT_BUILT(); }
void CGameFSM::QuitToGame() { NOT_BUILT(); }
void CGameFSM::QuitMatchFromPause() { NOT_BUILT(); }
void CGameFSM::ReStartMatch(int, int) { NOT_BUILT(); }
void CGameFSM::OnScoreBackClick() { NOT_BUILT(); }
void CGameFSM::ResultClickSkipCallback() { NOT_BUILT(); }
void CGameFSM::StadiumViewClickSkipCallback() { NOT_BUILT(); }
void CGameFSM::OnReplayButtonClicked() { NOT_BUILT(); }
void CGameFSM::OnQuitToMenuButtonClicked() { NOT_BUILT(); }
void CGameFSM::OnQuitToGameButtonClicked() { NOT_BUILT(); }
void CGameFSM::DestroyGameRelatedAssets() { NOT_BUILT(); }
void CGameFSM::DestroyMultiplayerRoom() { NOT_BUILT(); }
void CGameFSM::StopRunningCommentry() { NOT_BUILT(); }
void CGameFSM::ResetIsUserInGameBool() { NOT_BUILT(); }
void CGameFSM::SetObjectiveAfterMatch() { NOT_BUILT(); }
void CGameFSM::UpdateWorldCupDailyLeaderboard(float, std::function<void()>) { NOT_BUILT(); }
