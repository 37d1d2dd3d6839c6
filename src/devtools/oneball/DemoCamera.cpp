/*
 * Blends the camera from its start to a place behind the hit ball, with SecondsFollowingBall as
 * the only clock. ReturnToStart sets the clock to -1, which makes LateUpdate idle, and FollowBall
 * sets it to 0.
 */
#include "devtools/oneball/DemoCamera.h"

#include "platform/core/Describe.h"
#include "platform/core/Tween.h"
#include "platform/rendering/Rendering.h"

DESCRIBE(DemoCamera, Focus, Ball, Arrival, ArrivalSeconds, Narrow, Wide)

void DemoCamera::Awake() {
    StartPosition = Object().Position();
    FocusStartPosition = Focus->Position();
}

void DemoCamera::FlyIn() {
    ReturnToStart();
    TweenPath(&Object(), Arrival, ArrivalSeconds).Eased(Ease::InOutSine);
}

void DemoCamera::ReturnToStart() {
    SecondsFollowingBall = -1;
    Object().SetPosition(StartPosition);
    Focus->SetPosition(FocusStartPosition);
    Object().Get<VirtualCamera>()->FieldOfView = Narrow;
}

void DemoCamera::LateUpdate() {
    if (SecondsFollowingBall < 0) return;
    SecondsFollowingBall += Time::Delta();
    const Vec3 ball = Ball->Position(),
               behind = ball + Normalised(Vec3(StartPosition.x - ball.x, 0, StartPosition.z - ball.z)) * 22.0f;
    Vec3 goal(behind.x, std::max(2.3f, ball.y * 0.6f + 2), behind.z);
    // A goal at x = 60, z = 80 is 100 m from the origin, so both are scaled by 0.74 to 44.4 and
    // 59.2; the height stays.
    if (const float away = glm::length(Vec2(goal.x, goal.z)); away > 74)
        goal *= Vec3(74 / away, 1, 74 / away); // keeps the camera out of the stands
    // The camera looks at the batsman until the stroke is finished.
    Focus->SetPosition(Lerp(FocusStartPosition, ball, SmoothStep(0, 1, (SecondsFollowingBall - 0.2f) / 1.5f)));
    // The changes overlap: the zoom ends after 0.6 s, the focus moves from 0.2 to 1.7 s and the
    // camera from 0.7 to 3.3 s.
    Object().Get<VirtualCamera>()->FieldOfView = SmoothStep(Narrow, Wide, SecondsFollowingBall / 0.6f);
    Object().SetPosition(Lerp(StartPosition, goal, SmoothStep(0, 1, (SecondsFollowingBall - 0.7f) / 2.6f)));
}
