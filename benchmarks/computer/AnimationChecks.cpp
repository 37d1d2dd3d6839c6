/*
 * Measures at the end of each frame how people, the bat and the ball have moved since the frame
 * before, and sums up what looks wrong. A frame callback finds the animated people, decides
 * whether the camera has cut, compares every tracked person with the values stored one frame
 * earlier, and then measures the ball against the blade. The results gather in the variables at
 * the top of the namespace, which the report reads. So the callback has to be registered before
 * the frames of interest, and the report belongs after them.
 */
#include "AnimationChecks.h"

#include <fmt/format.h>

#include "batting/CBatsman.h"
#include "bowling/BowlingEnums.h"
#include "bowling/CBall.h"
#include "bowling/CBallFSM.h"
#include "bowling/CBallModuleHandler.h"
#include "match/CGameModuleHandler.h"
#include "officials/CCameraFSM.h"
#include "platform/animation/Animator.h"
#include "platform/core/Engine.h"
#include "platform/core/Objects.h"
#include "platform/core/StepInterpolation.h"
#include "platform/rendering/Rendering.h"

namespace {
constexpr float MaxPlantedAnkleHeight = 0.095f; // metres above the ground; a foot whose ankle is lower stands on the ground
// `Hips` stays empty until both feet are found in the skeleton. People without it are skipped by
// all checks.
struct TrackedPerson {
    Ref<Animator> Body;
    std::array<Ref<SceneObject>, 2> Feet;
    std::array<Vec3, 2> PreviousFootPositions{};
    Ref<SceneObject> Hips;
    Vec3 LastPosition{0}, LastFacingDirection{0};
    std::string AnimationStateInPreviousFrame;
    // False before the first measurement and again while the body is inactive, so that no jump is
    // computed from an outdated position.
    bool WasTrackedInPreviousFrame = false;
};
struct Slide {
    double Metres = 0, Seconds = 0;
};
struct BatAndBallPositions {
    Vec3 Ball{0}, BladeTop{0}, BladeToe{0};
};
// The key is the address of the animated object. An entry is dropped once its `Body` reference is
// empty.
std::map<const SceneObject*, TrackedPerson> TrackedPeople;
std::map<std::string, Slide> FootSlides;
std::map<std::string, int> SuddenMovementCounts;
// Holds the last ten measured frames at most, oldest first.
std::vector<BatAndBallPositions> RecentPositions;
// for each hit: smallest distance between ball and blade in metres; number of frames with the ball behind the bat
std::vector<float> ContactDistances, BehindBatFrameCounts;
int Frame = 0, FramesSinceHit = 0, HitBallFlightFrames = 0, StalledBallFrames = 0;
Vec3 CameraPosition{0};
Ref<CCameraState> CameraState;

// Projects the point onto the segment and clamps the result to its ends. For a segment from (0, 0,
// 0) to (0, 1, 0) and the point (0, 3, 0), `at` is 3, clamped to 1, and the distance is 2. The
// lower limit of 0.0001 prevents a division by zero if both ends coincide.
float DistanceToSegment(Vec3 point, Vec3 from, Vec3 to) {
    const float at =
        std::clamp(glm::dot(point - from, to - from) / std::max(glm::dot(to - from, to - from), 0.0001f), 0.0f, 1.0f);
    return glm::distance(point, Lerp(from, to, at));
}

void CheckMotionOfPerson(TrackedPerson& person, float seconds, bool isCut) {
    const AnimationState* state = person.Body->State();
    const std::string name = state ? state->Name : "-";
    // The factor (1, 0, 1) removes the vertical part, so that leaning forward or back does not
    // count as a turn.
    const Vec3 place = person.Hips->Position(), ahead = Normalised((person.Hips->Rotation() * Vec3(0, 0, 1)) * Vec3(1, 0, 1));
    const std::array feet{person.Feet[0]->Position(), person.Feet[1]->Position()};
    if (person.WasTrackedInPreviousFrame) {
        const float jump = glm::distance(place, person.LastPosition), turn = Angle(ahead, person.LastFacingDirection);
        // Skips cuts and people 60 m or more from the camera. A move of 0.35 m in one frame would
        // be 21 m/s at 60 frames per second.
        if (!isCut && glm::distance(CameraPosition, place) < 60 && (jump > 0.35f || turn > 45)) {
            const std::string what =
                fmt::format("{} {} to {}", jump > 0.35f ? "jumps" : "turns", person.AnimationStateInPreviousFrame, name);
            // Prints only the first case of each kind at once. The others are counted for the
            // report.
            if (++SuddenMovementCounts[what] == 1)
                fmt::print("{:.2f} s: {} {}, {:.2f} m, {:.0f} degrees\n", Time::Now(), person.Body->Object().Name, what, jump,
                           turn);
        }
        for (size_t i = 0; i < 2; ++i) {
            // The foot must be low in both frames, since otherwise it is being lifted or put down.
            // A jump of the whole body is left out because it would count as a long slide.
            if (feet[i].y > MaxPlantedAnkleHeight || person.PreviousFootPositions[i].y > MaxPlantedAnkleHeight || jump > 0.35f)
                continue;
            FootSlides[name].Metres +=
                glm::length(Vec2(feet[i].x - person.PreviousFootPositions[i].x, feet[i].z - person.PreviousFootPositions[i].z));
            // Time is added for each foot: two planted feet give two seconds within one second.
            // Metres divided by seconds is therefore the mean speed of a single foot.
            FootSlides[name].Seconds += seconds;
        }
    }
    person.LastPosition = place;
    person.LastFacingDirection = ahead;
    person.PreviousFootPositions = feet;
    person.AnimationStateInPreviousFrame = name;
    person.WasTrackedInPreviousFrame = true;
}

void MeasureBatToBallErrors(CGameModuleHandler& hub) {
    const auto striker = hub.GetStriker();
    const auto balls = hub.BallModuleHandler();
    // Without a bat or a ball nothing is stored, and the hit counter keeps its value.
    if (!striker || !striker->m_BatBoneTip || !balls || !balls->Ball()) return;
    const Vec3 toe = striker->m_BatBoneTip->Position(), handle = striker->m_BatBoneTip->Parent()->Position();
    // The top of the blade is taken to lie a quarter of the way from the parent bone to the tip.
    RecentPositions.push_back({balls->Ball()->Object().Position(), Lerp(handle, toe, 0.25f), toe});
    if (RecentPositions.size() > 10) RecentPositions.erase(RecentPositions.begin());
    const auto states = CBallFSM::Instance();
    const bool isHit = states && states->IsInState(CBallState_StateEvents::ThirdProjectile);
    if (!isHit) FramesSinceHit = 0;
    // The counter is raised only further down, so it still holds the value of the previous frame
    // here: the tenth frame of a flight is the first to be examined. Two distances need three
    // positions.
    if (FramesSinceHit > 8 && RecentPositions.size() > 2) { // counts frames in which the hit ball nearly stops in flight
        const size_t last = RecentPositions.size() - 1;
        const float now = glm::distance(RecentPositions[last].Ball, RecentPositions[last - 1].Ball),
                    before = glm::distance(RecentPositions[last - 1].Ball, RecentPositions[last - 2].Ball);
        ++HitBallFlightFrames;
        // After a step of 0.5 m, a step of 0.1 m counts as a halt because it is below 0.2 m. A
        // ball that was already almost at rest is left out.
        StalledBallFrames += before > 0.05f && now < 0.4f * before;
    }
    // The counter rises only while the ball is in the hit state, so the code below runs once for
    // each hit, in its fourth frame. By then the stored positions cover the time before and after
    // the contact.
    if (!isHit || ++FramesSinceHit != 4) return;
    float nearest = 99, behind = 0;
    for (size_t i = 1; i < RecentPositions.size(); ++i) {
        const BatAndBallPositions &now = RecentPositions[i], &before = RecentPositions[i - 1];
        for (float t = 0; t < 1; t += 0.1f) // ten steps for each frame, because the ball moves far within a frame
            nearest = std::min(nearest, DistanceToSegment(Lerp(before.Ball, now.Ball, t), Lerp(before.BladeTop, now.BladeTop, t),
                                                          Lerp(before.BladeToe, now.BladeToe, t)));
        // leaves out the last four positions: they are from after the hit, when the ball may be behind the bat
        if (i + 4 < RecentPositions.size()) behind += now.Ball.z > std::max(now.BladeTop.z, now.BladeToe.z) + 0.12f;
    }
    ContactDistances.push_back(nearest);
    BehindBatFrameCounts.push_back(behind);
    if (behind > 1)
        fmt::print("{:.2f} s: the ball is behind the bat for {} frames, {}\n", Time::Now(), behind, striker->animationName);
}

void CheckFrameForVisualErrors(float seconds) {
    const auto hub = CGameModuleHandler::Instance();
    const auto camera = Camera::Main();
    // between two balls the game's time runs faster, which makes people seem to jump
    if (!hub || !camera || Time::Delta() <= 0 || Time::Scale() > 1) return;
    const ScopedInterpolation between;
    // Searches for people only in every 60th checked frame, beginning with the first. Those whose
    // feet were not found are tried again at the next search.
    if (Frame++ % 60 == 0)
        for (const auto& body : FindAllInScenes<Animator>(Search::Active)) {
            TrackedPerson& person = TrackedPeople[&body->Object()];
            if (person.Hips) continue;
            person = {body,
                      {body->Object().Find("Root/Hips/LeftThigh/LeftShin/LeftFoot"),
                       body->Object().Find("Root/Hips/RightThigh/RightShin/RightFoot")}};
            // The three parents above the foot are the shin, the thigh and the hips.
            if (person.Feet[0] && person.Feet[1]) person.Hips = person.Feet[0]->Parent()->Parent()->Parent();
        }
    const auto view = CCameraFSM::Instance ? CCameraFSM::Instance->m_CurrentState : Ref<CCameraState>();
    const Vec3 eye = camera->Object().Position();
    // Must be worked out before the next two lines overwrite the values of the previous frame.
    const bool isCut = view != CameraState || glm::distance(eye, CameraPosition) > 2.5f;
    CameraState = view;
    CameraPosition = eye;
    // Has to precede the loop, which uses `Body` of every person who has hips.
    std::erase_if(TrackedPeople, [](const auto& entry) { return !entry.second.Body; });
    for (auto& [object, person] : TrackedPeople) {
        if (!person.Hips) continue;
        if (person.Body->IsActiveAndEnabled())
            CheckMotionOfPerson(person, seconds, isCut);
        else
            person.WasTrackedInPreviousFrame = false;
    }
    MeasureBatToBallErrors(*hub);
}
} // namespace

void AnimationChecks::Start() {
    OnFramePhase(FramePhase::FrameEnd, 999, [](float) { CheckFrameForVisualErrors(Time::Delta()); });
}

// A state is reported only if its feet were planted for more than a second in total, so that a few
// frames do not decide its mean speed.
bool AnimationChecks::PrintReport() {
    for (const auto& [state, slide] : FootSlides)
        if (slide.Seconds > 1 && slide.Metres / slide.Seconds > 0.3)
            fmt::print("planted feet slide by {:.2f} m/s in {} ({:.0f} s)\n", slide.Metres / slide.Seconds, state, slide.Seconds);
    for (const auto& [what, count] : SuddenMovementCounts) fmt::print("{} times somebody {}\n", count, what);
    const auto past = [](const std::vector<float>& values, float limit) {
        return std::ranges::count_if(values, [&](float value) { return value > limit; });
    };
    fmt::print(
        "{} hits: the ball never comes nearer than 12 cm to the blade in {}, and lies behind it for two frames or more in {}\n",
        ContactDistances.size(), past(ContactDistances, 0.12f), past(BehindBatFrameCounts, 1));
    fmt::print("the struck ball stands nearly still in {} of {} frames\n", StalledBallFrames, HitBallFlightFrames);
    // Whole-number division makes this strict for few hits: 40 hits allow two bad ones, 19 allow
    // none. A hit that is bad in both respects counts twice.
    return !ContactDistances.empty() &&
           past(ContactDistances, 0.12f) + past(BehindBatFrameCounts, 1) <= static_cast<long>(ContactDistances.size()) / 20;
}
