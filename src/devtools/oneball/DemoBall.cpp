/*
 * Moves the ball in two ways: along a stored path while it is bowled, and by physics after a hit.
 * Bowl computes the whole path in advance, and FixedUpdate puts the ball on one point in each
 * fixed step, so the time until contact is simply the number of points left. A filled path also
 * marks the ball as live: triggers count only then, and both PlaceInHand and HitAway clear it.
 */
#include "devtools/oneball/DemoBall.h"

#include "platform/animation/Animator.h"
#include "platform/assets/Assets.h"
#include "platform/audio/Audio.h"
#include "platform/core/Describe.h"
#include "platform/physics/Physics.h"
#include "platform/rendering/MeshBuilder.h"

DESCRIBE(DemoBall, OnGround, OnBat, OnStumps)
DESCRIBE(DemoStumps)
DESCRIBE(DemoRope)

namespace {
constexpr float BallRadius = 0.036f, Gravity = 9.81f;

// Adds the points of a flight from `from` to `to`, one for each fixed step. `to` is the last one; `from` is left out.
void AddBallPathPoints(std::vector<Vec3>& path, Vec3 from, Vec3 to, float speed) {
    // The duration comes from the distance along z alone, rounded to whole steps and at least one,
    // so that the flight ends exactly on `to`. With a fixed step of 0.02 s, 10 m at 25 m/s take
    // 0.4 s, which is 20 steps.
    const float steps = std::max(1.0f, std::round(std::abs(to.z - from.z) / speed / Time::FixedStep)),
                seconds = steps * Time::FixedStep;
    // The upward speed at the start that brings the ball to the height of `to` after `seconds`,
    // despite gravity.
    const float climb = (to.y - from.y) / seconds + Gravity * seconds / 2;
    for (float step = 1; step <= steps; ++step) {
        const float t = step * Time::FixedStep;
        Vec3 point = Lerp(from, to, step / steps);
        point.y = from.y + climb * t - Gravity * t * t / 2;
        path.push_back(point);
    }
}
} // namespace

void DemoBall::Awake() {
    MeshBuilder mesh;
    mesh.Sphere(Vec3(0), BallRadius, {0.62f, 0.05f, 0.06f}, 20);
    for (const float side : {-0.006f, 0.0f, 0.006f})
        mesh.Lathe({{BallRadius + 0.0006f, side - 0.0012f}, {BallRadius + 0.0006f, side + 0.0012f}}, {0.95f, 0.92f, 0.85f}, 24);
    const auto renderer = SceneObject::Create("Seen", &Object())->Add<Renderer>();
    renderer->Shape = mesh.Finish();
    renderer->UniqueMaterial().Set("_Gloss", 0.7f);
    BallModel = &renderer->Object();
}

// Draws a distant ball larger, because it would otherwise be too small to see.
void DemoBall::LateUpdate() {
    // Up to 16 m the scale is 1, at 48 m it is 3, and from 96 m on it stays at 6.
    if (const auto camera = Camera::Main())
        BallModel->SetLocalScale(
            Vec3(std::clamp(glm::distance(camera->Object().Position(), Object().Position()) / 16, 1.0f, 6.0f)));
}

void DemoBall::PlaceInHand(Ref<SceneObject> hand) {
    Path.clear();
    NextPointIndex = 0;
    Object().Get<Body>()->SetKinematic(true);
    Object().Get<Trail>()->SetEnabled(false);
    Object().SetParent(hand, KeepTransform::Local);
    Object().SetLocalPosition(Vec3(0));
}

void DemoBall::Bowl(Vec3 bounce, Vec3 meet, float speed) {
    Object().SetParent({});
    Object().Get<Trail>()->SetEnabled(true);
    Path.clear();
    NextPointIndex = 0;
    bounce.y = BallRadius;
    AddBallPathPoints(Path, Object().Position(), bounce, speed);
    const Vec3 up = Path.back();
    AddBallPathPoints(Path, up, meet, speed * 0.88f);
    // One past the contact point, so the ball meets the bat at index ContactPointIndex - 1.
    ContactPointIndex = Path.size();
    // if the batsman misses, the ball flies on behind the bat
    const Vec3 step = Path[ContactPointIndex - 1] - Path[ContactPointIndex - 2];
    for (int i = 1; i <= 20; ++i) {
        Vec3 point = Path[ContactPointIndex - 1] + step * static_cast<float>(i);
        // `step` repeats the last movement, and gravity adds 1 + 2 + ... + i further drops, which
        // is i * (i + 1) / 2. The ball does not sink below its radius, so it rolls on along the
        // ground.
        point.y =
            std::max(BallRadius, point.y - Gravity * Time::FixedStep * Time::FixedStep * static_cast<float>(i * (i + 1)) / 2);
        Path.push_back(point);
    }
}

float DemoBall::SecondsUntilContact() const {
    return Path.empty() || NextPointIndex >= ContactPointIndex
               ? -1
               : static_cast<float>(ContactPointIndex - NextPointIndex) * Time::FixedStep;
}

void DemoBall::FixedUpdate() {
    if (NextPointIndex < Path.size()) Object().SetPosition(Path[NextPointIndex++]);
}

void DemoBall::HitAway(Vec3 velocity) {
    const auto body = Object().Get<Body>();
    // back to the point of contact, because the ball has already passed the bat in this fixed step
    Object().SetPosition(Path[ContactPointIndex - 1]);
    // Cleared only after the contact point has been read. From here FixedUpdate leaves the ball to
    // the physics, and further triggers are ignored.
    Path.clear();
    BouncedAfterHit = false;
    body->SetKinematic(false);
    body->AddVelocity(velocity);
}

void DemoBall::OnTriggerEnter(Collider& other) {
    if (Path.empty()) return; // the bowler still holds the ball, or it has been hit
    if (other.Object().Layer == LayerNumber("Bat")) {
        PlaySound(OnBat);
        BatHit();
    } else if (const auto stumps = other.Object().Get<DemoStumps>()) {
        PlaySound(OnStumps);
        stumps->Fall();
        StumpsHit();
    }
}

void DemoBall::OnCollision(Collider&) {
    // HitAway resets this flag, so that only contacts after the hit decide between four and six.
    BouncedAfterHit = true;
    PlaySound(OnGround);
}

void DemoBall::PlaySound(const std::shared_ptr<const AudioClip>& clip) {
    const auto source = Object().Get<AudioSource>();
    source->Sound = clip;
    source->Play();
}

void DemoStumps::StandUp() { Object().Get<Animator>()->Rebind(); }
void DemoStumps::Fall() { Object().Get<Animator>()->SetTrigger("ST_bStrikerBowled"); }
