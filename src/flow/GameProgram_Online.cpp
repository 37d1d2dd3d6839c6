// Registers the messages of online matches, and ends such a match if the user leaves the game.
#include "data/CGameSettings_Innings.h"
#include "data/CGameSettings_Online.h"
#include "flow/CGameFSMEnums.h"
#include "flow/GameProgram.h"
#include "foundation/EUIPageId.h"
#include "foundation/VQ_UIManager.h"
#include "match_screens/CNewTossPage.h"
#include "multiplayer/CRPCManager.h"
#include "multiplayer/MPMatchMakingPage.h"
#include "multiplayer/MPTimerPage.h"
#include "multiplayer/MatchMakingController.h"
#include "platform/core/Describe.h"
#include "platform/services/Relay.h"
#include "platform/services/Service.h"

using enum CGameState_StateEvents;
using Page = VQ_UIPage_EUIPageId;

// Links the state machine to online matches. `RegisterAllRPCCallBacks` is a coroutine that waits
// until the message manager exists and then registers three handlers inherited from `CGameFSM`.
// The other two functions deal with the game going to the background: one corrects the countdown
// on the visible page, the other ends the match.
Routine GameProgram::RegisterAllRPCCallBacks() {
    co_await Until([] { return static_cast<bool>(CRPCManager::Instance); });
    CRPCManager::Listen(this, "RPC_SetOpponentPlayerPicForMultiplayer", &CGameFSM::RPC_SetOpponentPlayerPicForMultiplayer);
    CRPCManager::Listen(this, "RPC_BattingSelectionNextButtonClicked", &CGameFSM::RPC_BattingSelectionNextButtonClicked);
    CRPCManager::Listen(this, "RPC_OnBowlerSelectionByUser", &CGameFSM::RPC_OnBowlerSelectionByUser);
}

// Works as a pair of calls: `true` stores the time, and `false` measures from it. If the stored
// time is 1000 seconds and the clock now shows 1012, the countdown is told about 12 seconds.
void GameProgram::SubtractPauseFromOnlineCountdowns(bool a_paused) {
    auto& since = CGameSettings::currentHaltTimerTimeForMultiplayer;
    if (a_paused) {
        since = DateTime::Local();
        return;
    }
    const auto seconds = static_cast<float>(DateTime::Local().Seconds - since.Seconds);
    const auto pages = VQ_UIManager::Instance();
    // The local clock can be set back during the pause, and a countdown must not gain time from a
    // negative difference.
    if (seconds <= 0 || !pages) return;
    if (IsCurrentState(MULTIPLAYER_MATCH_MAKING_STATE)) {
        if (const auto page = pages->GetPage<MPMatchMakingPage>(Page::MP_MATCH_MAKING_PAGE)) page->UpdateTimerAfterPause(seconds);
    } else if (const auto page = pages->GetPage<MPTimerPage>(Page::MP_TIMER_PAGE))
        page->UpdateTimerAfterPause(seconds);
}

void GameProgram::OnAppMinimiseForMultiplayer() {
    // A bot has no device to notify and no relay connection to leave. For a real opponent the
    // message goes out first, while the connection still exists.
    if (!CGameSettings::isMultiplayerMatchWithBot) {
        MatchMakingController::NotifyOpponentOfCancellation();
        Service<Relay>().Leave();
    }
    const auto controller = MatchMakingController::Instance;
    if (MatchMakingController::IsMatchUnderWay()) return controller->LoseByMinimising();
    // Before play starts, the match is cancelled with the text for a user who left. If that
    // returns false, a match against a real opponent is ended later.
    if (!controller->EndMatchBeforePlay(MatchMakingController::UserLeftText) && !CGameSettings::isMultiplayerMatchWithBot)
        controller->EndMatchWhenPossible();
}
