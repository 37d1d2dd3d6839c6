#include "devtools/oneball/DemoPlayers.h"

#include "devtools/oneball/DemoBall.h"
#include "platform/animation/Animator.h"
#include "platform/animation/Clips.h"
#include "platform/assets/Assets.h"
#include "platform/core/Describe.h"
#include "platform/physics/Physics.h"
#include "presentation/figure/Moments.h"
#include "presentation/figure/Skeleton.h"

DESCRIBE(DemoPlayer, Wears, Begins)
DESCRIBE(DemoBowler, Ball)
DESCRIBE_ACTIONS(DemoBowler, AnimEventDetachBall)
DESCRIBE(DemoBatsman)
DESCRIBE_ACTIONS(DemoBatsman, BallInBatZone)

namespace {
// The stroke is a blend of two clips: one for a ball close to the body, the other for a wide ball.
constexpr const char *Stroke = "H3_StraightShot_Loft", *NearClip = "clips/loft_straight 0.05",
                     *WideClip = "clips/loft_straight 0.72";
constexpr float Reach = 0.35f;
} // namespace

void DemoPlayer::Awake() {
    Dress(Object(), Wears);
    Mark = Object().Position();
    Turn = Object().Rotation();
}

void DemoPlayer::TakeGuard() {
    Object().SetPosition(Mark);
    Object().SetRotation(Turn);
    Body()->Speed = 1;
    Body()->Play(Begins);
}

void DemoBowler::TakeGuard() {
    DemoPlayer::TakeGuard();
    Ball->Hold(Object().Find("RightPalm"));
}
void DemoBowler::RunUp() { Body()->SetTrigger("BL_tFastBowler_Right"); }

void DemoBatsman::Awake() {
    DemoPlayer::Awake();
    const auto bat = Object().Find("Bat");
    bat->Layer = LayerNamed("Bat");
    const auto blade = bat->Add<BoxCollider>();
    blade->Centre = {0, -0.42f, 0};
    blade->Size = {0.12f, 0.6f, 0.1f};
    blade->IsTrigger = true;
}

void DemoBatsman::TakeGuard() {
    DemoPlayer::TakeGuard();
    Body()->SetFloat("BT_BlendTreeWeight", Reach);
}

Vec3 DemoBatsman::Meets() const {
    const auto place = [](const char* name) {
        const auto clip = Load<Clip>(name);
        return PlaceInClip(*clip, FrameOf(*clip, "BallInBatZone"), Bone::RightGrip, SweetSpot);
    };
    return Vec3(Object().LocalToWorld() * Vec4(Lerp(place(NearClip), place(WideClip), Reach), 1));
}

void DemoBatsman::Swing(float secondsLeft) {
    const auto clip = Load<Clip>(NearClip);
    const float down = FrameOf(*clip, "BallInBatZone") / Clip::FramesPerSecond;
    // limited, so that the batsman misses if the tap was far too early or too late
    Body()->Speed = down / std::clamp(secondsLeft, 0.2f, 0.55f);
    Body()->Play(Stroke);
}

void DemoBatsman::BallInBatZone() { Body()->Speed = 1; }
