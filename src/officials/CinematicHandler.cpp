#include "officials/CinematicHandler.h"
#include "foundation/DebugUtils.h"
#include "match/CGameModuleHandler.h"
#include "officials/CFadeEffect.h"
#include "officials/CinematicBase.h"
#include "officials/OfficialsEnums.h"
#include "platform/animation/Director.h"
#include "platform/core/Describe.h"

namespace {
constexpr float CinematicFadeOutSeconds = 1;
}

void CinematicHandler::Initialize() {
    cinematicList.clear();
    for (const auto& child : Object().Children()) {
        const auto cinematic = child->Get<CinematicBase>();
        if (!cinematic) continue;
        cinematic->Initialize();
        cinematicList.push_back(cinematic);
    }
}
void CinematicHandler::PreloadAnimations() {
    for (const auto& cinematic : cinematicList)
        if (cinematic && cinematic->director) cinematic->director->PreloadClips();
}
Ref<CinematicBase> CinematicHandler::GetCinematic(CinematicScene scene) const {
    for (const auto& cinematic : cinematicList)
        if (cinematic && cinematic->_Scene == scene) return cinematic;
    DebugUtils::Error("cinematic scene not found");
    return {};
}

void CinematicHandler::PlayCinematics(CinematicScene scene, std::function<void()> stopped, bool staysInPicture) {
    EndCinematicHeldAtLastFrame();
    const auto cinematic = GetCinematic(scene);
    const bool isPlaying = cinematic && cinematic == currentCinematic && cinematic->active();
    if (!isPlaying) StopCinematic(CinematicScene::NONE);
    if (stopped) CinematicStopped.push_back(std::move(stopped));
    if (isPlaying) return; // the requested cinematic is already playing, and calls `stopped` at its end, too
    // `StopCinematic` has called the functions that waited for the previous cinematic, and one of them has already started
    // another.
    if (currentCinematic) return;
    if (!cinematic || !cinematic->CanPlayTrack()) return OnCinematicStopped();
    currentCinematic = cinematic;
    ShouldCinematicHoldLastFrame = staysInPicture;
    try {
        cinematic->Activate();
        // After an error, the cinematic continues with the actors that were found, because the caller waits for its end.
    } catch (...) { LogCaughtException("cinematic", cinematic.Get()); }
    CinematicStoppedListenerId = cinematic->director->Stopped.Add(this, [this](Director&) { OnCinematicStopped(); });
    cinematic->director->Play();
    Stop(std::exchange(fadeEffectRoutine, {}));
    fadeEffectRoutine = Run(FadeEffectRoutine());
}
Routine CinematicHandler::FadeEffectRoutine() {
    const auto cinematic = currentCinematic;
    if (ShouldCinematicHoldLastFrame) co_return;
    co_await Until([cinematic] {
        return !cinematic || cinematic->director->Position() > cinematic->director->Length() - CinematicFadeOutSeconds;
    });
    if (cinematic && cinematic == currentCinematic && CFadeEffect::Instance)
        CFadeEffect::Instance->FadeOut(CinematicFadeOutSeconds);
}

// The players are put back before the callbacks run, because these may start the next ball or another cinematic.
void CinematicHandler::OnCinematicStopped() {
    if (!CGameModuleHandler::Instance()) return; // the game is being closed
    const auto cinematic = std::exchange(currentCinematic, {});
    if (cinematic) {
        cinematic->director->Stopped.Remove(CinematicStoppedListenerId);
        Stop(std::exchange(fadeEffectRoutine, {}));
        if (ShouldCinematicHoldLastFrame) {
            CinematicHeldAtLastFrame = cinematic;
            cinematic->director->KeepLastPose();
        } else
            cinematic->Deactivate();
    }
    Listeners<> waiting;
    for (auto& call : std::exchange(CinematicStopped, {})) waiting.Add(std::move(call));
    waiting();
    if (cinematic && cinematic != CinematicHeldAtLastFrame && CFadeEffect::Instance)
        CFadeEffect::Instance->FadeIn(CinematicFadeOutSeconds);
}
void CinematicHandler::EndCinematicHeldAtLastFrame() {
    if (const auto scene = std::exchange(CinematicHeldAtLastFrame, {})) scene->Deactivate();
}
void CinematicHandler::StopCinematic(CinematicScene scene) {
    const auto cinematic = scene == CinematicScene::NONE ? currentCinematic : GetCinematic(scene);
    if (cinematic && cinematic->director) cinematic->director->Stop();
}
void CinematicHandler::ResetCinematics() {
    for (const auto& cinematic : cinematicList)
        if (cinematic) cinematic->ResetCameraTracks();
}

DESCRIBE(CinematicHandler)
