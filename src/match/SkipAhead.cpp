#include "match/SkipAhead.h"
#include "data/CGameSettings_Decisions.h"
#include "flow/CGameFSM.h"
#include "match/CGameModuleHandler.h"
#include "match/CInGameFSM.h"
#include "match/CInGameStateEnums.h"
#include "match/WhoDecides.h"
#include "platform/core/Time.h"
#include "platform/core/Tween.h"
#include "platform/input/Input.h"
#include "platform/interface/Interface.h"

namespace {
// Seconds for which a press of the skip button also skips the following scenes. The next ball comes later, so it is never
// skipped.
constexpr double Reach = 2.5;
constexpr float Breath = 0.05f;
double Since = -100;

bool IsAfterBall() {
    using enum CInGameState_StateEvents;
    const auto phases = CInGameFSM::InGameFSM();
    const auto phase = phases ? phases->m_currentInGameState : Ref<CInGameState>();
    if (!phase) return false;
    for (const auto event :
         {BeforeResetForNextBall, CCutSceneState, CinematicCutsceneState, ReplayState, DRSRunoutState, BatsmanExit, BatsmanEntry})
        if (phase->m_stateEvent == event) return true;
    return false;
}
bool IsDue() { return SkipAhead::IsOn() && IsAfterBall(); }
} // namespace

void SkipAhead::Begin() { Since = IsAfterBall() ? Time::Now() : -100; }
bool SkipAhead::IsOn() { return Time::Now() - Since < Reach; }
void SkipAhead::GoOn() { Since = Time::Now(); }
bool SkipAhead::Takes() {
    const auto hub = CGameModuleHandler::Instance();
    if (!hub || !IsDue()) return false;
    Since = Time::Now();
    // a moment later, because the scene that would show the skip button has not finished its start
    Delay(&hub->Object(), Breath, [] {
        if (IsDue()) CGameFSM::S_FSM->OnSkipButtonClick();
    });
    return true;
}
bool SkipAhead::MayHurry() {
    const auto game = CGameFSM::S_FSM;
    return game && game->IsOfflineGame() && !game->PauseGame && !CGameSettings::ReplayMode && !WhoDecides::IsComputerAlone;
}
bool SkipAhead::IsFieldTapped() {
    if (!Pointer::WasPressed() || !MayHurry()) return false;
    const auto below = TouchedAt(Pointer::Pixel());
    return !below || !below->InParents<Button>();
}
