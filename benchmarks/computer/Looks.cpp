/*
 * Compares each frame of a match with the one before to find sliding feet, sudden moves and hits
 * in which ball and bat do not meet. `Watch` registers a callback for the end of the frame, which
 * refreshes the list of people, detects camera cuts and passes each active person and then the bat
 * to their own checks. These add to shared totals and print striking cases at once. `Tell` reads
 * the totals after the match and turns them into a verdict.
 */
#include "Looks.h"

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
constexpr float Ankle = 0.095f; // metres above the ground; a foot whose ankle is lower stands on the ground
// Keeps what the next frame is compared with. A person takes part only once `Hips` is set, which
// requires both feet.
struct Person {
    Ref<Animator> Body;
    std::array<Ref<SceneObject>, 2> Feet;
    std::array<Vec3, 2> FeetBefore{};
    Ref<SceneObject> Hips;
    Vec3 Place{0}, Ahead{0};
    std::string State;
    bool IsKnown = false;
};
// Adds up path and time of planted feet for one animation state, so that their quotient is a mean
// speed.
struct Slide {
    double Metres = 0, Seconds = 0;
};
struct Moment { // where the ball and the bat's blade are in one frame
    Vec3 Ball{0}, Top{0}, Toe{0};
};
std::map<const SceneObject*, Person> People;
std::map<std::string, Slide> Slides;
std::map<std::string, int> Jumps;
// A sliding window over the last ten frames, which still holds the approach of the ball when a hit
// is examined.
std::vector<Moment> Moments;
// for each hit: smallest distance between ball and blade in metres; number of frames with the ball behind the bat
std::vector<float> Misses, Behind;
// `AfterHit` counts the frames of the current hit, while `Flown` and `Halts` add up over all hits.
int Frame = 0, AfterHit = 0, Flown = 0, Halts = 0;
Vec3 Eye{0};
Ref<CCameraState> View;

float Away(Vec3 point, Vec3 from, Vec3 to) { // distance of a point from the line between two others
    // The position along the line is limited to 0 to 1, so a point past an end is measured from
    // that end. If both ends are equal, the divisor becomes 0.0001 instead of zero.
    const float at =
        std::clamp(glm::dot(point - from, to - from) / std::max(glm::dot(to - from, to - from), 0.0001f), 0.0f, 1.0f);
    return glm::distance(point, Lerp(from, to, at));
}

void WatchPerson(Person& person, float seconds, bool isCut) {
    const AnimationState* state = person.Body->State();
    // The dash stands for a body without a current state, so that its results still have a key.
    const std::string name = state ? state->Name : "-";
    const Vec3 place = person.Hips->Position(), ahead = Normalised((person.Hips->Rotation() * Vec3(0, 0, 1)) * Vec3(1, 0, 1));
    const std::array feet{person.Feet[0]->Position(), person.Feet[1]->Position()};
    if (person.IsKnown) {
        const float jump = glm::distance(place, person.Place), turn = Angle(ahead, person.Ahead);
        // Uses `Eye` of the current frame, which `Look` has stored before. On a cut, moves are not
        // reported, but the new values are still stored below.
        if (!isCut && glm::distance(Eye, place) < 60 && (jump > 0.35f || turn > 45)) {
            const std::string what = fmt::format("{} {} to {}", jump > 0.35f ? "jumps" : "turns", person.State, name);
            // The text is also the key, so each pair of states is printed once in detail and
            // afterwards only counted.
            if (++Jumps[what] == 1)
                fmt::print("{:.2f} s: {} {}, {:.2f} m, {:.0f} degrees\n", Time::Now(), person.Body->Object().Name, what, jump,
                           turn);
        }
        for (size_t i = 0; i < 2; ++i) {
            // A foot counts only if it was on the ground in both frames. If it comes down from 0.2
            // m to 0.05 m, for example, its path is ignored.
            if (feet[i].y > Ankle || person.FeetBefore[i].y > Ankle || jump > 0.35f) continue;
            Slides[name].Metres += glm::length(Vec2(feet[i].x - person.FeetBefore[i].x, feet[i].z - person.FeetBefore[i].z));
            Slides[name].Seconds += seconds;
        }
    }
    person.Place = place;
    person.Ahead = ahead;
    person.FeetBefore = feet;
    person.State = name;
    person.IsKnown = true;
}

void WatchBat(CGameModuleHandler& hub) {
    const auto striker = hub.GetStriker();
    const auto balls = hub.BallModuleHandler();
    // Leaves before anything is stored, so the window contains only frames with both a bat and a
    // ball.
    if (!striker || !striker->m_BatBoneTip || !balls || !balls->Ball()) return;
    const Vec3 toe = striker->m_BatBoneTip->Position(), handle = striker->m_BatBoneTip->Parent()->Position();
    Moments.push_back({balls->Ball()->Object().Position(), Lerp(handle, toe, 0.25f), toe});
    if (Moments.size() > 10) Moments.erase(Moments.begin());
    const auto states = CBallFSM::Instance();
    const bool isHit = states && states->IsIn(CBallState_StateEvents::ThirdProjectile);
    if (!isHit) AfterHit = 0;
    // `AfterHit` has not been raised for this frame yet, so nine frames of the flight pass before
    // the first one is judged.
    if (AfterHit > 8 && Moments.size() > 2) { // the hit ball is in flight: counts frames in which it nearly stops
        const size_t last = Moments.size() - 1;
        const float now = glm::distance(Moments[last].Ball, Moments[last - 1].Ball),
                    before = glm::distance(Moments[last - 1].Ball, Moments[last - 2].Ball);
        ++Flown;
        // Adds 1 if the ball covers less than 40 percent of its previous step: from 1 m to 0.3 m
        // counts, from 1 m to 0.5 m does not.
        Halts += before > 0.05f && now < 0.4f * before;
    }
    // Evaluates each hit once, in its fourth frame. `AfterHit` returns to zero when the ball
    // leaves the hit state, which makes the next hit count again.
    if (!isHit || ++AfterHit != 4) return;
    float nearest = 99, behind = 0;
    // Starts at 1 because each step needs the position before it. In a full window of ten, only
    // positions 1 to 5 are tested for a ball behind the bat.
    for (size_t i = 1; i < Moments.size(); ++i) {
        const Moment &now = Moments[i], &before = Moments[i - 1];
        for (float t = 0; t < 1; t += 0.1f) // also checks ten positions between two frames, because the ball moves far in one
            nearest = std::min(nearest,
                               Away(Lerp(before.Ball, now.Ball, t), Lerp(before.Top, now.Top, t), Lerp(before.Toe, now.Toe, t)));
        // counts only frames before the hit
        if (i + 4 < Moments.size()) behind += now.Ball.z > std::max(now.Top.z, now.Toe.z) + 0.12f;
    }
    Misses.push_back(nearest);
    Behind.push_back(behind);
    if (behind > 1)
        fmt::print("{:.2f} s: the ball is behind the bat for {} frames, {}\n", Time::Now(), behind, striker->animationName);
}

// Returns early without a match or a camera and while time stands still, so the stored values then
// stay those of the last checked frame.
void Look(float seconds) {
    const auto hub = CGameModuleHandler::Instance();
    const auto camera = Camera::Main();
    // time runs faster between two balls, which makes people seem to jump
    if (!hub || !camera || Time::Delta() <= 0 || Time::Scale() > 1) return;
    const InterpolatedMoves between;
    // The search covers all active bodies and is therefore repeated only every 60 checked frames.
    // A newcomer can stay unwatched until then.
    if (Frame++ % 60 == 0)
        for (const auto& body : FindAll<Animator>(Search::Active)) {
            Person& person = People[&body->Object()];
            if (person.Hips) continue;
            person = {body,
                      {body->Object().Find("Root/Hips/LeftThigh/LeftShin/LeftFoot"),
                       body->Object().Find("Root/Hips/RightThigh/RightShin/RightFoot")}};
            if (person.Feet[0] && person.Feet[1]) person.Hips = person.Feet[0]->Parent()->Parent()->Parent();
        }
    const auto view = CCameraFSM::Instance ? CCameraFSM::Instance->m_CurrentState : Ref<CCameraState>();
    const Vec3 eye = camera->Object().Position();
    // A new camera state or a leap of more than 2.5 m counts as a cut. The comparison needs the
    // old `View` and `Eye`, so it comes before their assignment.
    const bool isCut = view != View || glm::distance(eye, Eye) > 2.5f;
    View = view;
    Eye = eye;
    // Removes people whose body no longer exists, before the loop below calls it.
    std::erase_if(People, [](const auto& entry) { return !entry.second.Body; });
    for (auto& [object, person] : People) {
        if (!person.Hips) continue;
        if (person.Body->IsActiveAndEnabled())
            WatchPerson(person, seconds, isCut);
        else
            person.IsKnown = false;
    }
    WatchBat(*hub);
}
} // namespace

void Looks::Watch() {
    OnTurn(Turn::FrameEnd, 999, [](float) { Look(Time::Delta()); });
}

bool Looks::Tell() {
    // Short states are left out: one second of planted feet is the least that counts.
    for (const auto& [state, slide] : Slides)
        if (slide.Seconds > 1 && slide.Metres / slide.Seconds > 0.3)
            fmt::print("planted feet slide by {:.2f} m/s in {} ({:.0f} s)\n", slide.Metres / slide.Seconds, state, slide.Seconds);
    for (const auto& [what, count] : Jumps) fmt::print("{} times somebody {}\n", count, what);
    const auto past = [](const std::vector<float>& values, float limit) {
        return std::ranges::count_if(values, [&](float value) { return value > limit; });
    };
    fmt::print(
        "{} hits: the ball never comes nearer than 12 cm to the blade in {}, and lies behind it for two frames or more in {}\n",
        Misses.size(), past(Misses, 0.12f), past(Behind, 1));
    fmt::print("the struck ball stands nearly still in {} of {} frames\n", Halts, Flown);
    // Allows one bad result in twenty, rounded down: none for 19 hits, one for 20, three for 60.
    // Without any hit the verdict is false, because then nothing was tested.
    return !Misses.empty() && past(Misses, 0.12f) + past(Behind, 1) <= static_cast<long>(Misses.size()) / 20;
}
