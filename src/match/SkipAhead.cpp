#include "match/SkipAhead.h"
#include "data/CGameSettings_Decisions.h"
#include "flow/CGameFSM.h"
#include "match/AIControl.h"
#include "match/CGameModuleHandler.h"
#include "match/CInGameFSM.h"
#include "match/CInGameStateEnums.h"
#include "platform/core/Time.h"
#include "platform/core/Tween.h"
#include "platform/input/Input.h"
#include "platform/interface/Interface.h"

namespace {
// Seconds for which a press of the skip button also skips the following scenes. The next ball comes later, so it is never
// skipped.
constexpr double SecondsFollowingScenesAreSkipped = 2.5;
constexpr float SecondsUntilSceneCanBeSkipped = 0.05f;
double LastSkipTime = -100;

bool IsPhaseAfterBall() {
    using enum CInGameState_StateEvents;
    const auto phases = CInGameFSM::InGameFSM();
    const auto phase = phases ? phases->m_currentInGameState : Ref<CInGameState>();
    if (!phase) return false;
    for (const auto event :
         {BeforeResetForNextBall, CCutSceneState, CinematicCutsceneState, ReplayState, DRSRunoutState, BatsmanExit, BatsmanEntry})
        if (phase->m_stateEvent == event) return true;
    return false;
}
bool ShouldSkipCurrentPhase() { return SkipAhead::IsSkippingFollowingScenes() && IsPhaseAfterBall(); }
} // namespace

void SkipAhead::Start() { LastSkipTime = IsPhaseAfterBall() ? Time::Now() : -100; }
bool SkipAhead::IsSkippingFollowingScenes() { return Time::Now() - LastSkipTime < SecondsFollowingScenesAreSkipped; }
void SkipAhead::SkipFollowingScenes() { LastSkipTime = Time::Now(); }
bool SkipAhead::SkipSceneIfSkippingAhead() {
    const auto hub = CGameModuleHandler::Instance();
    if (!hub || !ShouldSkipCurrentPhase()) return false;
    LastSkipTime = Time::Now();
    // Skipped a moment later, because the scene has not finished its start yet.
    Delay(&hub->Object(), SecondsUntilSceneCanBeSkipped, [] {
        if (ShouldSkipCurrentPhase()) CGameFSM::S_FSM->OnSkipButtonClick();
    });
    return true;
}
bool SkipAhead::IsAllowed() {
    const auto game = CGameFSM::S_FSM;
    return game && game->IsOfflineGame() && !game->PauseGame && !CGameSettings::ReplayMode && !AIControl::PlaysBothSides;
}
bool SkipAhead::IsTappedOutsideButtons() {
    if (!Pointer::WasPressed() || !IsAllowed()) return false;
    const auto below = TouchedElementAt(Pointer::Pixel());
    return !below || !below->InParents<Button>();
}
