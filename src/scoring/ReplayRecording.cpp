#include "scoring/ReplayRecording.h"
#include "batting/CBatsman.h"
#include "bowling/BowlingEnums.h"
#include "bowling/CBall.h"
#include "bowling/CBallFSM.h"
#include "bowling/CBallModuleHandler.h"
#include "bowling/CBowler.h"
#include "bowling/CStumps.h"
#include "bowling/CStumpsModuleHandler.h"
#include "data/CGameSettings_Decisions.h"
#include "data/ResettableVariables.h"
#include "fielding/CWicketKeeper.h"
#include "flow/CGameFSM.h"
#include "foundation/ModeInfo.h"
#include "match/AIControl.h"
#include "match/CGameModuleHandler.h"
#include "match/CInGameFSM.h"
#include "match/CInGameStateEnums.h"
#include "match/CurrentPlayers.h"
#include "platform/animation/Animator.h"
#include "platform/core/Engine.h"
#include "platform/core/Time.h"
#include "platform/core/TransformRecording.h"

namespace {
// Frames a second in real time, so that slow motion is recorded in detail. `MaxFrames` take some 8 MB, and are enough for 25
// seconds. The longest balls take 15.
constexpr double MaxFramesPerSecond = 62;
constexpr size_t MaxFrames = 1536;

struct RecordedBall {
    TransformRecording Transforms;
    bool IsRecording = true;
    double LastFrameTime = 0; // in real time; all other times are those of the game
    std::optional<double> ReleaseTime;
};
std::shared_ptr<RecordedBall> LastBall;
const PerMatchVariables ResetForEachMatch{LastBall};

struct RunningReplay {
    std::optional<double> SecondsBehind; // the time now minus that of the recording; empty until the bowler runs up
    std::optional<double> ReleaseTime;
    double Error = 0; // what `SecondsBehind` was wrong by during the run-up
};
std::optional<RunningReplay> Replay;

// The recording goes on when the ball has ended, because the replay ends a little later. It stops as soon as the players leave
// their places for a cut-scene or the next ball.
bool IsBallStillShown(const RecordedBall& ball) {
    using enum CInGameState_StateEvents;
    using Flight = CBallState_StateEvents;
    const auto phases = CInGameFSM::InGameFSM();
    const auto flight = CBallFSM::Instance();
    const auto isPhase = [&phases](CInGameState_StateEvents phase) { return phases->IsCurrentState(phase); };
    if (!phases || !phases->m_currentInGameState || !flight) return false;
    if (ball.ReleaseTime && (flight->IsInState(Flight::InHand) || flight->IsInState(Flight::Idle))) return false;
    return isPhase(BattingControlState) || isPhase(BowlingControlState) || isPhase(BeforeResetForNextBall) || isPhase(PauseState);
}
void RecordFrame(RecordedBall& ball) {
    ball.IsRecording = IsBallStillShown(ball) && ball.Transforms.FrameCount() < MaxFrames;
    if (!ball.IsRecording || Time::Scale() == 0 || Time::RealNow() < ball.LastFrameTime + 1 / MaxFramesPerSecond) return;
    ball.LastFrameTime = Time::RealNow();
    ball.Transforms.AddFrame();
}
// The time of the recording that the replay shows now. Both are aligned at the release of the ball. Until then, the bowler's
// animation tells how long it will take.
double TimeInRecording(double now) {
    constexpr double correction = 0.15; // seconds after the release in which the error of the run-up disappears
    if (!Replay->ReleaseTime) {
        const auto bowler = CurrentBowler();
        const auto left = bowler && bowler->m_Animator ? bowler->m_Animator->TimeUntilEvent("AnimEventDetachBall") : std::nullopt;
        if (left) Replay->SecondsBehind = now + *left - *LastBall->ReleaseTime;
        return Replay->SecondsBehind ? now - *Replay->SecondsBehind : 0;
    }
    return now - *Replay->SecondsBehind - Replay->Error * std::max(0.0, 1 - (now - *Replay->ReleaseTime) / correction);
}

[[maybe_unused]] const bool ShowsRecording = OnFramePhase(FramePhase::Animators, 10, [](float) {
    if (ReplayRecording::IsShown()) LastBall->Transforms.Show(TimeInRecording(Time::Now()));
});
[[maybe_unused]] const bool RecordsFrames = OnFramePhase(FramePhase::FrameEnd, 10, [](float) {
    if (!LastBall) return;
    LastBall->Transforms.Hide();
    if (LastBall->IsRecording) RecordFrame(*LastBall);
});
} // namespace

void ReplayRecording::Start() {
    if (CGameSettings::ReplayMode) return;
    // online and in the nets nothing is replayed, and nobody watches a match that the AI plays against itself
    if (CurrentMode().IsPractice || CGameFSM::S_FSM->IsMultiplayerGame() || AIControl::PlaysBothSides) return LastBall.reset();
    const auto hub = CGameModuleHandler::Instance();
    std::vector<Ref<SceneObject>> objects = hub->getFieldersTransform();
    const auto add = [&objects](const auto& component) {
        if (component && std::ranges::find(objects, Ref<SceneObject>(&component->Object())) == objects.end())
            objects.emplace_back(&component->Object());
    };
    add(CurrentBowler());
    add(CurrentWicketKeeper());
    add(hub->GetStriker());
    add(hub->GetNonStriker());
    add(hub->StumpsModuleHandler()->StrikerStumps());
    add(hub->StumpsModuleHandler()->NonStrikerStumps());
    add(hub->BallModuleHandler()->Ball()); // the last one, because it may be in somebody's hand
    if (!LastBall) LastBall = std::make_shared<RecordedBall>();
    LastBall->Transforms.Start(objects);
    LastBall->IsRecording = true;
    LastBall->ReleaseTime.reset();
}
void ReplayRecording::OnFlightBegins() {
    const double now = Engine::FixedStepTime();
    if (IsShown()) {
        const double behind = now - *LastBall->ReleaseTime;
        Replay->Error = Replay->SecondsBehind.value_or(behind) - behind;
        Replay->SecondsBehind = behind;
        Replay->ReleaseTime = now;
    } else if (LastBall && LastBall->IsRecording) {
        // after a pause the ball flies again from the bowler's hand
        if (LastBall->ReleaseTime) LastBall->Transforms.CutOut(*LastBall->ReleaseTime, now);
        LastBall->ReleaseTime = now;
    }
}
void ReplayRecording::BeginReplay() { Replay.emplace(); }
void ReplayRecording::EndReplay() { Replay.reset(); }
bool ReplayRecording::IsShown() { return Replay && LastBall && LastBall->ReleaseTime; }
Vec3 ReplayRecording::BallPosition(const SceneObject& ball) {
    // objects are drawn between the last two steps, so this step's position is only reached one step later
    return IsShown() ? LastBall->Transforms.PositionAt(ball, TimeInRecording(Engine::FixedStepTime() + Time::FixedStep))
                     : ball.Position();
}
