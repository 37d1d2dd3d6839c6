/*
 * Runs the camera in cut-scenes, in one of two ways. In an ordinary scene it starts from a chosen
 * view, hides bystanders on each update and turns after the main character. In a review a second
 * camera flies along a path until the decision is made; then the main camera takes over at the
 * same place and moves to a final view. OnExit ends either way, even in the middle of a flight.
 */
#include "officials/CCameraCutSceneState.h"
#include "data/CGameSettings_CutScenes.h"
#include "data/CGameSettings_Decisions.h"
#include "fielding/CFielder.h"
#include "fielding/CFieldingModuleHandler.h"
#include "flow/CGameFSM.h"
#include "match/CGameModuleHandler.h"
#include "officials/CCutSceneModuleHandler.h"
#include "officials/CFadeEffect.h"
#include "platform/core/Describe.h"
#include "platform/core/Time.h"
#include "platform/core/Tween.h"
#include "platform/physics/Physics.h"
#include "platform/rendering/Rendering.h"
#include "scoring/CDRSState.h"

namespace S = CGameSettings;

namespace {
constexpr float ReviewCameraHeight = 1.2f, ReviewCameraFlightSeconds = 16, FinalCameraMoveSeconds = 1.2f;
// Path of the camera during a review: beside the middle of the pitch, past the players who discuss it. The first and the last
// point are repeated to shape the curve.
const std::vector<Vec3> ReviewCameraPath{{3.35f, ReviewCameraHeight, 2.5f}, {3.35f, ReviewCameraHeight, 2.5f},
                                         {5.5f, ReviewCameraHeight, 0.75f}, {5.5f, ReviewCameraHeight, -2.2f},
                                         {4, ReviewCameraHeight, -4.5f},    {4, ReviewCameraHeight, -4.5f}};
// 1 if the sun shines towards the camera, 0 if it is behind the camera or at night
float SunTowardsCamera() {
    const auto camera = CCameraFSM::Instance->CameraRef;
    const auto sun = RenderingSettings::ShadowLight;
    if (!camera || !sun || !sun->IsEnabled()) return 0;
    const auto looks = [](const SceneObject& object) { return Normalised(object.Rotation() * Vec3(0, 0, 1) * Vec3(1, 0, 1)); };
    // Only the horizontal directions count. The factor gives the full value before the two are
    // exactly opposed: 60 degrees away from that, the result is 0.5 * 1.5 = 0.75.
    return std::clamp(-glm::dot(looks(camera->Object()), looks(sun->Object())) * 1.5f, 0.0f, 1.0f);
}
const Vec3 ReviewStartRotation{0, -120, 0}, ReviewEndRotation{0, -40, 0};
} // namespace

void CCameraCutSceneState::OnEnter() {
    CCameraState::OnEnter();
    IsActiveState = true;
    // A review sets its own camera and light fade, so none of the steps below apply to it.
    if (S::IsDRSCutscene()) return StartReviewCameraFlight();
    CGameFSM::S_FSM->AddSkipPage();
    SetCameraPropertyValues();
    StartFromView(StartAt);
    // Depends on the camera's direction, so the start view has to be set first.
    LightFaces(0.6f * SunTowardsCamera());
    // Hides bystanders at once instead of at the next regular update.
    GameUpdate(0);
}
void CCameraCutSceneState::GameUpdate(float a_fDeltaTime) {
    CCameraState::GameUpdate(a_fDeltaTime);
    constexpr float behind = 9; // metres; people further behind the main character may stay visible
    if (S::IsDRSCutscene() || !CameraRef) return;
    // Repeated on each update, because people may walk into the picture during the scene.
    if (const auto hero = CCutSceneModuleHandler::MainCharacter(S::currentExecutingcutscene))
        Bystanders.Hide(*CameraRef, {hero}, behind);
}
// turns the camera with a character who walks
void CCameraCutSceneState::LateUpdate() {
    if (S::IsDRSCutscene() || !IsActiveState || !CameraRef) return;
    const auto hero = CCutSceneModuleHandler::MainCharacter(S::currentExecutingcutscene);
    if (!hero) return;
    // The camera turns only after the character has come this far from the middle of the picture: 0 is the middle, 1 the edge.
    constexpr float free = 0.4f;
    const Vec3 seen = CameraRef->ToViewport(hero->Position());
    if (seen.z <= 0) return;
    // half the picture's width at a distance of one metre
    const float x = 2 * seen.x - 1, half = 1 / CameraRef->Projection()[0][0];
    // Within the free zone both angles are equal and the camera rests. In a picture 90 degrees
    // wide, a character at 0.8 gives 38.7 - 21.8, a turn of about 17 degrees, which brings him
    // back to 0.4.
    const float turn = std::atan(x * half) - std::atan(std::clamp(x, -free, free) * half);
    // Multiplied from the left, the turn is about the world's vertical axis, so the horizon does
    // not tilt.
    CameraRef->Object().SetRotation(FromEuler({0, glm::degrees(turn), 0}) * CameraRef->Object().Rotation());
}
void CCameraCutSceneState::SetCameraPropertyValues() {
    // The two winning scenes set only a start view, so they must not inherit the transition time
    // of an earlier scene.
    TransitionTime = 0;
    switch (S::currentExecutingcutscene) {
    case CutSceneState::FirstInningsEnded:
    case CutSceneState::DayEnded:
        StartAt = {{-33, 2.4f, 70}, {0, 197, 0}, 30};
        EndAt = {{-16, 4.7f, 38}, {0, 308, 0}, 35};
        TransitionTime = 4;
        if (CFadeEffect::Instance) CFadeEffect::Instance->FadeIn(3);
        return;
    case CutSceneState::BattingTeamWins: StartAt = {{-7, 2, 6}, {8, -70, 0}, 50}; return;
    case CutSceneState::FieldingTeamWins: StartAt = {{32.56f, 5.5f, -0.6f}, {8.9f, -71.49f, 0}, 6.7f}; return;
    default:
        StartAt = {S::cameraPositionStartAt, S::cameraRotationStartAt, S::cameraStartAtFOV};
        EndAt = {S::cameraPositionEndAt, S::cameraRotationEndAt, S::cameraEndAtFOV};
        TransitionTime = S::cameraTransitiontime;
    }
}

void CCameraCutSceneState::StartReviewCameraFlight() {
    if (!CameraRef) return;
    FadeTime = 1;
    if (CFadeEffect::Instance) CFadeEffect::Instance->FadeIn(FadeTime);
    // Created once and reused by later reviews.
    if (!TempCam) {
        const auto copy = SceneObject::Create("DRSCamera", CameraRef->Object().Parent());
        TempCam = copy->Add<Camera>();
        TempCam->Near = CameraRef->Near;
        TempCam->Far = CameraRef->Far;
        TempCam->Shows = CameraRef->Shows;
    }
    TempCam->Object().SetActive(true);
    CameraRef->Object().SetActive(false);
    TempCam->FieldOfView = S::IsDRSPromptForBattingSide ? 70 : 38;
    TempCam->Object().SetPosition(ReviewCameraPath.front());
    TempCam->Object().SetRotation(FromEuler(ReviewStartRotation));
    // Fielders are moved before the flight starts, so that the camera does not pass through them.
    RemovePlayersFromCameraMovementPath(ReviewCameraPath);
    ReviewFlightRoutine = Run(CameraMovement());
}
void CCameraCutSceneState::RemovePlayersFromCameraMovementPath(const std::vector<Vec3>& path) {
    const auto hub = CGameModuleHandler::Instance();
    const auto fielding = hub ? hub->FieldingModuleHandler() : Ref<CFieldingModuleHandler>();
    if (!fielding) return;
    // Fielders who stand less than half a metre from the path are moved aside.
    for (const auto& fielder : fielding->ListOfFielder()) {
        if (!fielder) continue;
        for (size_t i = 1; i < path.size(); ++i) {
            const Vec3 way = path[i] - path[i - 1], place = fielder->Object().Position();
            const float length = glm::length(way);
            // The repeated end points give segments without length, by which the next line would
            // divide.
            if (length < 0.01f) continue;
            // Uses the path's height instead of the fielder's, so that only the distance on the
            // ground counts.
            const Vec3 ahead = way / length, since = Vec3(place.x, path[i].y, place.z) - path[i - 1];
            // Limited to the segment, so that a fielder beyond its end is measured from the end
            // point.
            const float along = std::clamp(glm::dot(since, ahead), 0.0f, length);
            if (glm::length(since - ahead * along) > 0.5f) continue;
            // Two metres at a right angle to the path. On this path that leads away from the
            // pitch: beside the middle segment, a fielder at x = 5.5 goes to 7.5. He is moved once
            // at most.
            fielder->Object().SetPosition(place + 2.0f * glm::cross(Vec3(0, 1, 0), -ahead));
            break;
        }
    }
}
Routine CCameraCutSceneState::CameraMovement() {
    const bool isForBatsmen = S::IsDRSPromptForBattingSide;
    if (isForBatsmen) coRot_3 = Run(FocusInTime(TempCam, TempCam->FieldOfView, 30, 5));
    Tween path = TweenPath(&TempCam->Object(), ReviewCameraPath, ReviewCameraFlightSeconds);
    coRot_2 = Run(RotateInTime(TempCam, ReviewStartRotation, ReviewEndRotation, ReviewCameraFlightSeconds));
    // The decision may take longer than the flight; the camera then waits at the end of the path.
    // A review that no longer exists also ends the wait.
    co_await Until([review = CDRSState::Instance()] { return !review || review->DRSDecisionMade; });
    // All movement of the flying camera stops before its view is copied; otherwise the main camera
    // would not start exactly where the flight ended.
    path.Cancel();
    StopCameraRoutines();
    const CCameraProperties here{TempCam->Object().Position(), ToEuler(TempCam->Object().Rotation()), TempCam->FieldOfView};
    SetProperties(here);
    CameraRef->Object().SetActive(true);
    TempCam->Object().SetActive(false);
    co_await EndOfFrame();
    // From here the three handles belong to moves of the main camera.
    coRot_1 = Run(TraverseInTime(CameraRef, here.Position, {5, ReviewCameraHeight, -7.35f}, FinalCameraMoveSeconds));
    coRot_2 = Run(RotateInTime(CameraRef, here.Rotation, {2.5f, isForBatsmen ? -33 : -33.5f, 0}, FinalCameraMoveSeconds));
    coRot_3 = Run(FocusInTime(CameraRef, here.FOV, isForBatsmen ? 15 : 28, FinalCameraMoveSeconds));
}

namespace {
// Calls `show` once per frame with the finished share of the time. The share is limited to 1, so a
// move ends exactly at its target even if the last frame is long. With zero seconds `show` is not
// called.
Routine AnimateFor(float seconds, std::function<void(float)> show) {
    co_await Seconds(0.05f);
    for (float passed = 0; passed < seconds;) {
        passed += Time::Delta();
        show(std::min(passed / seconds, 1.0f));
        co_await NextFrame();
    }
}
} // namespace
Routine CCameraCutSceneState::TraverseInTime(Ref<Camera> camera, Vec3 from, Vec3 to, float seconds) {
    // The values are copied, because the animation outlives this call. The camera is tested in
    // each step, since it may disappear meanwhile.
    return AnimateFor(seconds, [=](float done) {
        if (camera) camera->Object().SetPosition(Slerp(from, to, done));
    });
}
Routine CCameraCutSceneState::RotateInTime(Ref<Camera> camera, Vec3 from, Vec3 to, float seconds) {
    return AnimateFor(seconds, [=](float done) {
        // Interpolates rotations instead of angles. The review turns from -120 to -40 degrees in
        // 16 seconds, 5 degrees per second.
        if (camera) camera->Object().SetRotation(Slerp(FromEuler(from), FromEuler(to), done));
    });
}
Routine CCameraCutSceneState::FocusInTime(Ref<Camera> camera, float from, float to, float seconds) {
    return AnimateFor(seconds, [=](float done) {
        if (camera) camera->FieldOfView = Lerp(from, to, done);
    });
}
void CCameraCutSceneState::StopCameraRoutines() {
    for (auto* move : {&coRot_1, &coRot_2, &coRot_3}) Stop(std::exchange(*move, {}));
}
void CCameraCutSceneState::OnExit() {
    if (TempCam) CancelTweens(&TempCam->Object());
    IsActiveState = false;
    LightFaces(0);
    Bystanders.ShowHiddenPeople();
    CCameraState::OnExit();
    // If it went on waiting, this routine would still move the main camera after a later decision.
    Stop(std::exchange(ReviewFlightRoutine, {}));
    StopCameraRoutines();
    // The flight may have been interrupted while the main camera was off, so both cameras are set
    // back here.
    if (TempCam) TempCam->Object().SetActive(false);
    if (CameraRef) CameraRef->Object().SetActive(true);
    CGameFSM::S_FSM->RemoveSkipPage();
}

DESCRIBE(CCameraCutSceneState)
