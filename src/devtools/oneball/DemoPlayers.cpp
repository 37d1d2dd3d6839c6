/*
 * Plays the clips of the figures and reacts to the events in them, which release the ball and mark
 * the contact. The batsman finds the place of the bat at the contact from the clips, so that the
 * ball can be bowled to it, and Swing adapts the playing speed so that bat and ball arrive
 * together. ResetForBall undoes the changes of the previous ball.
 */
#include "devtools/oneball/DemoPlayers.h"

#include "devtools/oneball/DemoBall.h"
#include "platform/animation/Animator.h"
#include "platform/animation/Clips.h"
#include "platform/assets/Assets.h"
#include "platform/core/Describe.h"
#include "platform/physics/Physics.h"
#include "presentation/figure/ClipPositions.h"
#include "presentation/figure/Skeleton.h"

DESCRIBE(DemoPlayer, Wears, Begins)
DESCRIBE(DemoBowler, Ball)
DESCRIBE_ACTIONS(DemoBowler, AnimEventDetachBall)
DESCRIBE(DemoBatsman)
DESCRIBE_ACTIONS(DemoBatsman, BallInBatZone)

namespace {
// The stroke is a blend of two clips: one for a ball close to the batsman's body, the other for a ball further away.
constexpr const char *StrokeState = "H3_StraightShot_Loft", *CloseBallStrokeClip = "clips/loft_straight 0.05",
                     *FarBallStrokeClip = "clips/loft_straight 0.72";
constexpr float FarBallClipWeight = 0.35f;
} // namespace

void DemoPlayer::Awake() {
    Dress(Object(), Wears);
    StartPosition = Object().Position();
    StartRotation = Object().Rotation();
}

void DemoPlayer::ResetForBall() {
    Object().SetPosition(StartPosition);
    Object().SetRotation(StartRotation);
    BodyAnimator()->Speed = 1;
    BodyAnimator()->Play(Begins);
}

void DemoBowler::ResetForBall() {
    DemoPlayer::ResetForBall();
    Ball->PlaceInHand(Object().Find("RightPalm"));
}
void DemoBowler::StartRunUp() { BodyAnimator()->SetTrigger("BL_tFastBowler_Right"); }

void DemoBatsman::Awake() {
    DemoPlayer::Awake();
    const auto bat = Object().Find("Bat");
    // DemoBall recognises the bat by this layer.
    bat->Layer = LayerNumber("Bat");
    const auto blade = bat->Add<BoxCollider>();
    blade->Centre = {0, -0.42f, 0};
    blade->Size = {0.12f, 0.6f, 0.1f};
    blade->IsTrigger = true;
}

void DemoBatsman::ResetForBall() {
    DemoPlayer::ResetForBall();
    // ContactPoint blends with the same weight; if the two differed, the ball would be bowled past
    // the bat.
    BodyAnimator()->SetFloat("BT_BlendTreeWeight", FarBallClipWeight);
}

Vec3 DemoBatsman::ContactPoint() const {
    const auto place = [](const char* name) {
        // Samples the sweet spot in the frame of the contact event, relative to the figure.
        const auto clip = Load<Clip>(name);
        return PositionInClip(*clip, FindEventFrame(*clip, "BallInBatZone"), Bone::RightGrip, SweetSpot);
    };
    return Vec3(Object().LocalToWorld() * Vec4(Lerp(place(CloseBallStrokeClip), place(FarBallStrokeClip), FarBallClipWeight), 1));
}

void DemoBatsman::Swing(float secondsLeft) {
    const auto clip = Load<Clip>(CloseBallStrokeClip);
    // Seconds from the start of the clip to the contact. If this were 0.9 s with 0.36 s left, the
    // clip would play 2.5 times as fast.
    const float down = FindEventFrame(*clip, "BallInBatZone") / Clip::AnimationFramesPerSecond;
    // limited, so that the batsman misses if the tap was far too early or too late
    BodyAnimator()->Speed = down / std::clamp(secondsLeft, 0.2f, 0.55f);
    BodyAnimator()->Play(StrokeState);
}

void DemoBatsman::BallInBatZone() { BodyAnimator()->Speed = 1; }
