/*
 * Runs a callback at once if its page is active, and otherwise leaves a routine with the game's
 * state machine that waits for the page. The routine gives up without a call when the page is
 * gone, the game is offline or the score has moved on.
 */
#include "multiplayer/OnlineChoice.h"

#include "data/CGameSettings_Innings.h"
#include "flow/CGameFSM.h"
#include "foundation/VQ_UIPage.h"
#include "scoring/CMatchScoreManager.h"

namespace {
// Serves as a fingerprint of the moment: after a ball without runs, {0, 11, 85} becomes {0, 12,
// 85}.
std::array<int, 3> CurrentInningsBallsAndScore() {
    const auto& score = *CGameFSM::S_FSM->MatchScoreManager;
    return {static_cast<int>(CGameSettings::ECurrentInning), score.GetTotalBalls(), score.GetTotalScore()};
}
Routine ApplyOpponentsChoiceWhenShown(Ref<VQ_UIPage> page, std::function<void()> take) {
    const auto said = CurrentInningsBallsAndScore();
    const auto isVoid = [=] { return !page || CurrentInningsBallsAndScore() != said || CGameFSM::S_FSM->IsOfflineGame(); };
    co_await Until([=] { return isVoid() || page->Active; });
    // The wait also ends when the choice has become void, so this must be checked again.
    if (!isVoid()) take();
}
} // namespace

void OnlineChoice::ApplyWhenShown(Ref<VQ_UIPage> page, std::function<void()> take) {
    if (page && page->Active)
        take();
    else
        CGameFSM::S_FSM->Run(ApplyOpponentsChoiceWhenShown(page, std::move(take)));
}
