/*
 * Turns moves, written as sparse poses, into animation clips. The generator at the end reads a
 * clip's path and loads its move, and `MakeClip` takes frames and events at once but leaves the
 * tracks for later. `MoveBaker` gathers the poses of a move and of those it builds on as keys per
 * channel, then interpolates them into one posture per frame. `BakeTracks` solves each posture for
 * its joints and stores their rotations. All steps of the baker share its keys, and they depend on
 * their order, because hands and bat change their coordinates on the way.
 */
#include "presentation/figure/Moves.h"

#include "platform/animation/Clips.h"
#include "platform/application/Application.h"
#include "platform/assets/Assets.h"
#include "platform/core/Describe.h"
#include "presentation/figure/ClipPositions.h"
#include "presentation/figure/Posture.h"
#include "presentation/figure/Skeleton.h"

DESCRIBE(MovePose, At, Like, Name, Way, Hips, Pelvis, Chest, Head, LeftFoot, RightFoot, LeftKnee, RightKnee, LeftHand, RightHand,
         LeftElbow, RightElbow, LeftPalm, RightPalm, LeftFist, RightFist, Bat, Blade, Face, Hold, Mood)
DESCRIBE(MoveSteps, From, Until, Walk, Run, Begins, Ends, Keep)
DESCRIBE(InsertedAnimationMove, Move, At)
DESCRIBE(Move, Frames, Like, Loop, Stride, Length, Ground, Mirrored, Meets, Turns, Poses, Gaits, Inserts, Events)

namespace {
// Feet need all five values. Channels of hands and bat use three, which leaves the fourth free for
// the swing radius that `ConvertKeysToChestSpace` stores there.
constexpr size_t MaxValuesPerPoseChannel = 5;
using ChannelValues = std::array<float, MaxValuesPerPoseChannel>;

struct PoseChannelLayout {
    std::string MovePose::* Text;
    size_t Offset, Count;   // where the values are in a `Posture`, counted in floats
    size_t MirroredChannel; // index of the same channel for the other side of the body
    ChannelValues MirrorFactors;
    bool IsHandOrBatVector = false;
};
// Offsets count floats because `AsFloats` treats a whole `Posture` as one row of floats. A member
// of another type would break the copying and blending.
#define PART(member) offsetof(Posture, member) / sizeof(float)
constexpr size_t FloatsPerFoot = sizeof(Posture::Foot) / sizeof(float), FloatsPerHand = sizeof(Posture::Hand) / sizeof(float);
constexpr size_t LeftFoot = PART(Feet), RightFoot = LeftFoot + FloatsPerFoot, LeftHand = PART(Hands),
                 RightHand = LeftHand + FloatsPerHand;
// The position in this list is the channel's number. `MirroredChannel`, the constants below and
// the comparisons with 4 and 9 in `Add` rely on it, so a new row in the middle means renumbering
// them all.
const std::vector<PoseChannelLayout> channels{
    {&MovePose::Way, PART(Way), 3, 0, {-1, 1, -1}},
    {&MovePose::Hips, PART(Hips), 3, 1, {-1, 1, 1}},
    {&MovePose::Pelvis, PART(Pelvis), 3, 2, {1, -1, -1}},
    {&MovePose::Chest, PART(Chest), 3, 3, {1, -1, -1}},
    {&MovePose::Head, PART(Head), 3, 4, {1, -1, -1}},
    {&MovePose::LeftFoot, LeftFoot, 5, 6, {-1, 1, -1, 1, 1}},
    {&MovePose::RightFoot, RightFoot, 5, 5, {-1, 1, -1, 1, 1}},
    {&MovePose::LeftKnee, LeftFoot + 5, 1, 8, {1}},
    {&MovePose::RightKnee, RightFoot + 5, 1, 7, {1}},
    {&MovePose::LeftHand, LeftHand, 3, 10, {-1, 1, 1}, true},
    {&MovePose::RightHand, RightHand, 3, 9, {-1, 1, 1}, true},
    {&MovePose::LeftElbow, LeftHand + 3, 1, 12, {1}},
    {&MovePose::RightElbow, RightHand + 3, 1, 11, {1}},
    {&MovePose::LeftPalm, LeftHand + 4, 3, 14, {-1, 1, 1}, true},
    {&MovePose::RightPalm, RightHand + 4, 3, 13, {-1, 1, 1}, true},
    {&MovePose::LeftFist, LeftHand + 7, 2, 16, {1, 1}},
    {&MovePose::RightFist, RightHand + 7, 2, 15, {1, 1}},
    {&MovePose::Bat, PART(Bat), 3, 17, {-1, 1, 1}, true},
    {&MovePose::Blade, PART(Blade), 3, 18, {-1, 1, 1}, true},
    {&MovePose::Face, PART(Face), 3, 19, {-1, 1, 1}, true},
    // `Hold` has the values of both hands, so the channel of the right hand has no text
    {&MovePose::Hold, LeftHand + 9, 1, 21, {1}},
    {nullptr, RightHand + 9, 1, 20, {1}},
    {&MovePose::Mood, PART(Mood), 1, 22, {1}},
};
constexpr size_t PathChannel = 0, LeftBatGripChannel = 20, RightBatGripChannel = 21, MoodChannel = 22;

// Stops at the first text that is not a number, so "0.3 1 x 2" gives 0.3 and 1. An empty result
// tells `Add` that the pose does not mention the channel.
std::vector<float> ParseNumbers(const std::string& text) {
    std::vector<float> numbers;
    const char* at = text.c_str();
    for (char* end = nullptr;; at = end) {
        const float number = std::strtof(at, &end);
        if (end == at) break;
        numbers.push_back(number);
    }
    return numbers;
}

float* AsFloats(Posture& posture) { return reinterpret_cast<float*>(&posture); }

struct Poses { // the contents of animation/poses.xml
    std::vector<MovePose> Poses;
};
DESCRIBE(Poses, Poses)

float LengthOf(const Move& move) { // without a length of its own, a move has the length of the move on which it is based
    // The lower limit of 0.1 matters because `AddWalkingSteps` divides by this length.
    const auto other = move.Length > 0 || move.Like.empty() ? nullptr : Load<Move>("moves/" + move.Like);
    return other ? LengthOf(*other) : std::max(move.Length, 0.1f);
}

const MovePose* FindSharedPose(const std::string& name) {
    const auto poses = Load<Poses>("poses");
    if (!poses) return nullptr;
    const auto found =
        std::find_if(poses->Poses.begin(), poses->Poses.end(), [&](const MovePose& pose) { return pose.Name == name; });
    return found == poses->Poses.end() ? nullptr : &*found;
}

class MoveBaker {
public:
    enum class Content { All, Path, Events }; // what to compute; only the path or only the events is much faster
    // Keys and events are complete after construction, and all moves have been loaded. Baking
    // works on these keys alone.
    explicit MoveBaker(const Move& move, Content wanted = Content::All) : Requested(wanted) { AddKeysAndEvents(move); }

    // Run this once per baker, because it rewrites the keys: a second run would convert the hands
    // to chest space twice. It pauses after each frame so that the caller can spread the work.
    SlicedWork<std::vector<Posture>> BakePostures() {
        // Has to come before the conversion, which needs the chest at the frames of the second
        // half too.
        if (IsSecondHalfMirrored) AddMirroredSecondHalfOfMove();
        ConvertKeysToChestSpace();
        co_await Yield();
        std::vector<Posture> postures;
        postures.reserve(static_cast<size_t>(LastFrame()) + 1);
        for (int frame = 0; frame <= LastFrame(); ++frame) {
            Posture posture = InterpolatePostureAt(static_cast<float>(frame), true);
            FromChestSpace(posture);
            // Done after the interpolation, so a foot with equal ground positions in two keys
            // stays exactly in place while the path moves on.
            if (UsesGroundCoordinates) GroundToFigureSpace(posture);
            postures.push_back(posture);
            co_await Yield();
        }
        KeepBatFromSpinning(postures);
        co_await Yield();
        // The ball is met before the figure is mirrored, so a mirrored move meets it on the other
        // side.
        if (ContactOffsetToRight) AdjustToBall(postures, *ContactOffsetToRight);
        MoveTurnAndMirrorPath(postures);
        co_return postures;
    }
    // Fills in only the path over the ground, which is enough for the movement of the clip's root.
    std::vector<Posture> PosturesWithPathOnly() const {
        // All other channels keep their defaults, so the result is fit only for `RootTrackOf`,
        // which reads nothing but the path.
        std::vector<Posture> postures(static_cast<size_t>(LastFrame()) + 1);
        for (size_t frame = 0; frame < postures.size() && !KeysByChannel[PathChannel].empty(); ++frame) {
            const ChannelValues value = ChannelValueAt(PathChannel, static_cast<float>(frame));
            std::copy_n(value.begin(), channels[PathChannel].Count, AsFloats(postures[frame]) + channels[PathChannel].Offset);
        }
        MoveTurnAndMirrorPath(postures);
        return postures;
    }
    std::vector<AnimationEvent> Events;
    float Frames = 0;

private:
    // Makes the path start where the figure stands. Also turns the figure for a throw and mirrors it, if the move says so.
    void MoveTurnAndMirrorPath(std::vector<Posture>& postures) const {
        // The turn comes before the mirroring below, which therefore flips it as well.
        if (ThrowTurnDegrees) TurnToThrow(postures, *ThrowTurnDegrees);
        // Holds the place and the heading, so the first frame ends up at zero in both.
        const Vec3 start = postures.front().Way;
        for (Posture& posture : postures) {
            posture.Way -= start;
            if (IsMirrored) posture = Mirrored(posture);
        }
    }

    using Keys = std::map<float, ChannelValues>;
    // The values of each channel by frame. A channel without keys leaves the default of the
    // posture untouched.
    std::array<Keys, MoodChannel + 1> KeysByChannel;
    Content Requested;
    bool Loop = false, IsSecondHalfMirrored = false, UsesGroundCoordinates = false, IsMirrored = false;
    // Empty means no adjustment. An offset of 0 is a real request: the ball passes straight in
    // front and the figure still moves to meet it.
    std::optional<float> ContactOffsetToRight, ThrowTurnDegrees;

    // Rounds up, so 30.5 frames give the postures 0 to 31.
    int LastFrame() const { return static_cast<int>(std::ceil(Frames)); }

    // Later keys overwrite earlier ones at the same frame only. If the base has hips at 0 and 10
    // and this move at 5 and 10, then 0 stays, 5 is new and 10 is replaced. Loop, stride and
    // ground can be switched on by any move in the chain, but not off again.
    void AddKeysAndEvents(const Move& move) {
        // The base goes first so that everything below can override it. A chain of `Like` must
        // end, since each link is followed.
        if (!move.Like.empty())
            if (const auto other = Load<Move>("moves/" + move.Like)) AddKeysAndEvents(*other);
        if (move.Frames > 0) Frames = move.Frames;
        Loop = Loop || move.Loop;
        IsSecondHalfMirrored = IsSecondHalfMirrored || move.Stride;
        UsesGroundCoordinates = UsesGroundCoordinates || move.Ground;
        // Only keys and events are taken from an inserted move. Its length, loop and mirroring
        // have no effect here.
        for (const InsertedAnimationMove& insert : move.Inserts) {
            const auto other = Load<Move>("moves/" + insert.Move);
            if (!other) continue;
            // The inserted move replaces all poses in its period, so all its channels are needed, even if only the path was
            // requested.
            const MoveBaker inserted(*other, Requested == Content::Events ? Requested : Content::All);
            // The last key of any channel ends the period. Inserted at 10 with a last key at 20,
            // it clears keys after 10 and up to 30. Poses of this move itself are added later and
            // so survive.
            float last = 0;
            for (const Keys& keys : inserted.KeysByChannel)
                if (!keys.empty()) last = std::max(last, keys.rbegin()->first);
            for (Keys& keys : KeysByChannel)
                // removes the poses that the inserted move replaces
                keys.erase(keys.upper_bound(insert.At), keys.upper_bound(insert.At + last));
            for (size_t i = 0; i < KeysByChannel.size(); ++i)
                for (const auto& [frame, numbers] : inserted.KeysByChannel[i]) KeysByChannel[i][frame + insert.At] = numbers;
            for (const AnimationEvent& event : inserted.Events) ReplaceEvent({event.Frame + insert.At, event.Call});
        }
        if (Requested != Content::Events)
            for (const MovePose& pose : move.Poses) Add(pose, pose.At);
        if (Requested == Content::All)
            // steps are added after the poses, because they follow the path that the poses describe
            for (const MoveSteps& steps : move.Gaits) AddWalkingSteps(steps);
        for (const AnimationEvent& event : move.Events) ReplaceEvent(event);
        if (move.Meets) ContactOffsetToRight = move.Meets;
        if (move.Turns) ThrowTurnDegrees = move.Turns;
        // Two mirrored moves in a chain cancel each other out.
        IsMirrored = IsMirrored != move.Mirrored;
    }

    // Replaces an earlier event of the same name. A negative frame only removes the earlier event.
    void ReplaceEvent(const AnimationEvent& event) {
        std::erase_if(Events, [&](const AnimationEvent& known) { return known.Call == event.Call; });
        if (event.Frame >= 0) Events.push_back(event);
    }

    // `Like` is applied first, so the pose's own texts override it channel by channel. The frame
    // is passed separately because a named pose is used at the time of the pose that refers to it.
    void Add(const MovePose& pose, float frame) {
        if (!pose.Like.empty()) {
            // "move@frame" copies a posture of that move, except for its place on the ground and the facial expression; other
            // texts are names of poses
            if (const size_t sign = pose.Like.find('@'); sign != std::string::npos) {
                // Skipped when only the path is wanted, because a copied posture brings no path.
                // Otherwise the other move is baked completely to get one posture.
                if (const auto other = Requested == Content::All ? Load<Move>("moves/" + pose.Like.substr(0, sign)) : nullptr)
                    Add(PostureAt(*other, std::strtof(pose.Like.c_str() + sign + 1, nullptr)), frame, "Way");
            } else if (const MovePose* named = FindSharedPose(pose.Like))
                Add(*named, frame);
            else
                Log::Write(LogLevel::Error, "There is no pose \"" + pose.Like + "\" in animation/poses.xml");
        }
        for (size_t i = 0; i < channels.size(); ++i) {
            if (!channels[i].Text || (Requested == Content::Path && i != PathChannel)) continue;
            const auto numbers = ParseNumbers(pose.*channels[i].Text);
            if (numbers.empty()) continue;
            // With fewer numbers than the channel holds, the rest keep what this frame already
            // had, from `Like` or an earlier move, or zero in a new key.
            ChannelValues& key = KeysByChannel[i][frame];
            std::copy_n(numbers.begin(), std::min(numbers.size(), channels[i].Count), key.begin());
            // "1 0" lets the left hand hold the bat and the right one let go. A single number
            // counts for both hands.
            if (i == LeftBatGripChannel) KeysByChannel[RightBatGripChannel][frame] = {numbers.back()};
        }
        // Without `Hold`, both hands hold the bat in a pose that gives the bat's position. A hand with its own position lets go.
        if (pose.Hold.empty()) {
            // The order matters: a pose with a bat and a left hand first gets 1 for both grips,
            // then 0 for the left, which leaves the bat in the right hand.
            if (!pose.Bat.empty()) KeysByChannel[LeftBatGripChannel][frame] = KeysByChannel[RightBatGripChannel][frame] = {1};
            if (!pose.LeftHand.empty()) KeysByChannel[LeftBatGripChannel][frame] = {0};
            if (!pose.RightHand.empty()) KeysByChannel[RightBatGripChannel][frame] = {0};
        }
    }

    // Makes keys from a finished posture. `except` is searched for the words "Way", "Hands" and
    // "Head", and those parts keep the keys they have.
    void Add(Posture posture, float frame, std::string_view except) {
        for (size_t i = 0; i < channels.size(); ++i) {
            if (i == PathChannel && except.find("Way") != std::string_view::npos) continue;
            if (i == MoodChannel) continue; // steps and copied postures keep the facial expression
            // From 9 on, the channels are hands, elbows, palms, fists, bat and grips.
            if (i >= 9 && except.find("Hands") != std::string_view::npos) continue;
            if (i == 4 && except.find("Head") != std::string_view::npos) continue;
            std::copy_n(AsFloats(posture) + channels[i].Offset, channels[i].Count, KeysByChannel[i][frame].begin());
        }
    }

    // Adds steps that are as long as the figure's path requires, so that the feet do not slide over the ground.
    void AddWalkingSteps(const MoveSteps& steps) {
        struct GaitCycle {
            std::vector<Posture> Postures;
            float Length = 1;
            // Counts in cycles and ignores whole ones. With 25 postures, 1.25 is frame 6, and
            // -0.25 is the same as 0.75, which the backward run needs. There must be at least two
            // postures.
            Posture InterpolatePostureAt(float share) const {
                const float frame = (share - std::floor(share)) * static_cast<float>(Postures.size() - 1);
                // Rounding can turn the share of a tiny negative number into exactly 1. The limit
                // keeps the posture after it inside the list.
                const size_t before = std::min(static_cast<size_t>(frame), Postures.size() - 2);
                Posture a = Postures[before], b = Postures[before + 1];
                for (size_t i = 0; i < FloatsPerPosture; ++i)
                    AsFloats(a)[i] += (AsFloats(b)[i] - AsFloats(a)[i]) * (frame - static_cast<float>(before));
                return a;
            }
        };
        // References into a map stay valid when more cycles are added, and `run` is still in use
        // while `walk` is loaded.
        static std::map<std::string, GaitCycle> cycles; // cached, because all moves with steps share a few cycles
        const auto load = [](const std::string& name) -> const GaitCycle& {
            const auto known = cycles.find(name);
            if (known != cycles.end()) return known->second;
            const auto move = Load<Move>("moves/" + name);
            // A missing move becomes two default postures, so the figure glides without steps
            // instead of failing.
            return cycles[name] = move ? GaitCycle{PosturesOf(*move), LengthOf(*move)} : GaitCycle{std::vector<Posture>(2), 1};
        };
        const GaitCycle &run = load(steps.Run), &walk = steps.Walk.empty() ? run : load(steps.Walk);
        const auto wayAt = [&](float frame) { return ChannelValueAt(PathChannel, frame); };
        // With `Begins`, steps are laid forward from the first frame. Otherwise they are laid
        // backward from the last one, so that the figure arrives at the phase in `Ends`, for
        // instance with the right foot in front for the next action. The path must have at least
        // one key.
        const bool isForward = steps.Begins.has_value();
        float share = isForward ? *steps.Begins : steps.Ends;
        for (float frame = isForward ? steps.From : steps.Until; frame >= steps.From && frame <= steps.Until;
             frame += isForward ? 1.0f : -1.0f) {
            // Half a frame to each side gives the distance covered in one frame, centred on this
            // one.
            const ChannelValues after = wayAt(frame + 0.5f), before = wayAt(frame - 0.5f), now = wayAt(frame);
            const float metres = std::hypot(after[0] - before[0], after[1] - before[1]),
                        speed = metres * Clip::AnimationFramesPerSecond;
            // A pure walk up to 1.6 metres per second, a pure run from 4, and half of each at 2.8.
            const float running = std::clamp((speed - 1.6f) / 2.4f, 0.0f, 1.0f);
            Posture posture = walk.InterpolatePostureAt(share);
            Posture fast = run.InterpolatePostureAt(share);
            for (size_t i = 0; i < FloatsPerPosture; ++i)
                AsFloats(posture)[i] += (AsFloats(fast)[i] - AsFloats(posture)[i]) * running;
            // Cycle postures are relative to the figure, but the keys of this move lie on the
            // ground. `GroundToFigureSpace` takes the added place away again.
            if (UsesGroundCoordinates) MoveOverGround(posture, {now[0], now[1], 0});
            Add(posture, frame, steps.Keep + " Way");
            // The cycle advances by distance, not by time: 0.1 m with a cycle of 2 m is a
            // twentieth of a cycle. A standing figure therefore stops stepping.
            share += (isForward ? metres : -metres) / Lerp(walk.Length, run.Length, running);
        }
    }

    // A foot stores x, z and its turn, so it is unpacked into a point at height 0 and packed
    // again. The turn is left alone, and so are directions such as the blade.
    template <class Change> static void ForEachPosition(Posture& posture, const Change& change) {
        change(posture.Hips);
        change(posture.Bat);
        for (auto& hand : posture.Hands) change(hand.Place);
        for (auto& foot : posture.Feet) {
            Vec3 place(foot.Place.x, 0, foot.Place.y);
            change(place);
            foot.Place = {place.x, place.z, foot.Place.z};
        }
    }

    static void MoveOverGround(Posture& posture, Vec3 way) {
        ForEachPosition(posture, [&](Vec3& place) { place += Vec3(way.x, 0, way.y); });
    }

    // Positions lose the figure's place and heading, directions only the heading, and turns are
    // reduced by its degrees. With a heading of 90, a foot turned to 100 on the ground ends up at
    // 10.
    static void GroundToFigureSpace(Posture& posture) { // converts positions on the ground to positions relative to the figure
        const Quat back = FromEuler({0, -posture.Way.z, 0});
        ForEachPosition(posture, [&](Vec3& place) { place = back * (place - Vec3(posture.Way.x, 0, posture.Way.y)); });
        for (Vec3* way : {&posture.Blade, &posture.Face, &posture.Hands[0].PalmDirection, &posture.Hands[1].PalmDirection})
            *way = back * *way;
        for (Vec3* turn : {&posture.Pelvis, &posture.Chest, &posture.Head}) turn->y -= posture.Way.z;
        for (auto& foot : posture.Feet) foot.Place.z -= posture.Way.z;
    }

    void AddMirroredSecondHalfOfMove() {
        const float half = Frames / 2;
        // Writes go to a copy, so that new keys are not mirrored again and the test below sees
        // only the original ones. In a move of 24 frames, the left foot's key at 3 gives the right
        // foot one at 15.
        auto mirrored = KeysByChannel;
        for (size_t i = 0; i < channels.size(); ++i) {
            const Keys& other = KeysByChannel[channels[i].MirroredChannel];
            // a channel that has poses of its own in the second half gets no mirrored ones
            if (i == PathChannel || (!other.empty() && other.rbegin()->first >= half)) continue;
            for (const auto& [frame, numbers] : KeysByChannel[i]) {
                ChannelValues& key = mirrored[channels[i].MirroredChannel][frame + half];
                for (size_t n = 0; n < MaxValuesPerPoseChannel; ++n) key[n] = numbers[n] * channels[i].MirrorFactors[n];
            }
        }
        KeysByChannel = std::move(mirrored);
    }

    // The harmonic mean stays near the flatter slope, so the curve does not overshoot its keys: 1
    // and 3 give 1.5. Where the direction changes or one side is flat, the result is 0, which also
    // avoids a division by zero.
    static float TangentSlope(float slopeBefore, float slopeAfter) {
        return slopeBefore * slopeAfter <= 0 ? 0 : 2 * slopeBefore * slopeAfter / (slopeBefore + slopeAfter);
    }

    // A smooth curve through the keys, which must not be empty. Outside the keys, a channel that
    // does not loop holds its first or last value.
    ChannelValues ChannelValueAt(size_t channel, float frame) const {
        const Keys& keys = KeysByChannel[channel];
        // The path does not wrap around, because a looping walk has to end farther on than it
        // began.
        const bool isRound = Loop && channel != PathChannel;
        // The next key after a frame, or the last key up to it. In a loop, the search goes on at the other end.
        const auto neighbour = [&](float from, bool isAfter) -> std::pair<float, const ChannelValues*> {
            if (isAfter) {
                const auto next = keys.upper_bound(from);
                // In a loop, a key at the last frame is passed over, since that is the moment of
                // frame 0. With 24 frames and a first key at 2, the key after 20 is found at 26.
                if (next != keys.end() && (!isRound || next->first < Frames)) return {next->first, &next->second};
                if (isRound) return {keys.begin()->first + Frames, &keys.begin()->second};
                return {keys.rbegin()->first, &keys.rbegin()->second};
            }
            auto next = keys.upper_bound(from);
            if (next != keys.begin()) return {std::prev(next)->first, &std::prev(next)->second};
            if (isRound) {
                // With 24 frames and a last key at 20, the key before frame 1 is found at -4.
                const auto last = std::prev(keys.lower_bound(Frames));
                return {last->first - Frames, &last->second};
            }
            return {keys.begin()->first, &keys.begin()->second};
        };
        if (keys.size() == 1) return keys.begin()->second;
        const auto [start, a] = neighbour(frame, false);
        const auto [end, b] = neighbour(frame, true);
        // Both searches gave the same key, so there is nothing to blend and the span would be
        // zero.
        if (end <= start) return *a;
        // the key before or after the given one; in a loop, the first key follows the last
        const auto beyond = [&](float key, bool isAfter) {
            // A neighbour found at 26 is looked up at 2, and the result is moved by 24 again: a
            // next key at 10 becomes 34. The 0.001 keeps the backward search from finding the key
            // itself.
            const float around = !isRound ? 0 : key < 0 ? -Frames : key >= Frames ? Frames : 0;
            auto found = neighbour(isAfter ? key - around : key - around - 0.001f, isAfter);
            found.first += around;
            return found;
        };
        const auto [earlier, before] = beyond(start, false);
        const auto [later, after] = beyond(end, true);
        const float span = end - start, t = std::clamp((frame - start) / span, 0.0f, 1.0f), t2 = t * t, t3 = t2 * t;
        ChannelValues value{};
        for (size_t i = 0; i < MaxValuesPerPoseChannel; ++i) {
            const float way = ((*b)[i] - (*a)[i]) / span;
            // Without a key farther out, the slope is 0 and the motion eases in or out there.
            const float in = earlier < start ? TangentSlope(((*a)[i] - (*before)[i]) / (start - earlier), way) : 0;
            const float out = later > end ? TangentSlope(way, ((*after)[i] - (*b)[i]) / (later - end)) : 0;
            value[i] = (*a)[i] * (2 * t3 - 3 * t2 + 1) + in * span * (t3 - 2 * t2 + t) + (*b)[i] * (3 * t2 - 2 * t3) +
                       out * span * (t3 - t2);
        }
        return value;
    }

    // Without arms, only the body is computed, which is what the conversion to chest space needs.
    // With arms, the keys of hands and bat must already be in chest space.
    Posture InterpolatePostureAt(float frame, bool hasArms) const {
        static const Posture hanging = [] { // arms that no pose mentions hang down from the chest
            Posture upright;
            MoveHandsAndBatToChestSpace(upright, FindChestTransform(upright));
            return upright;
        }();
        Posture posture = hasArms ? hanging : Posture();
        for (size_t i = 0; i < channels.size(); ++i) {
            if (KeysByChannel[i].empty() || (channels[i].IsHandOrBatVector && !hasArms)) continue;
            const ChannelValues value = ChannelValueAt(i, frame);
            std::copy_n(value.begin(), channels[i].Count, AsFloats(posture) + channels[i].Offset);
            // a hand swings around its shoulder, and the bat around the chest, instead of moving through the body
            if (const auto centre = SwingCentreOfHandOrBat(i)) {
                Vec3& place = *reinterpret_cast<Vec3*>(AsFloats(posture) + channels[i].Offset);
                // A straight line between two keys cuts the corner near the shoulder. If the
                // radius is 0.5 but the point is only 0.3 away, it is pushed out by the root of
                // 0.25 - 0.09, which is 0.4. The push goes mainly along z and to the shoulder's
                // own side. At a key the radius fits and nothing moves.
                const Vec3 away = place - *centre;
                const float missing = value[3] * value[3] - glm::dot(away, away);
                if (missing > 0) place += Normalised(Vec3(centre->x * 3, -0.1f, 0.85f)) * std::sqrt(missing);
            }
        }
        return posture;
    }

    void ConvertKeysToChestSpace() { // makes the positions of hands and bat relative to the chest
        struct Moment {
            Posture PostureWithoutHands;
            ChestTransform Chest;
        };
        std::map<float, Moment> moments; // cached, because hands and bat mostly have their keys at the same frames
        const auto momentAt = [&](float frame) -> const Moment& {
            const auto [entry, isNew] = moments.try_emplace(frame);
            if (isNew) {
                // The body without arms does not depend on the keys rewritten below, so the
                // channels can be converted in any order.
                entry->second.PostureWithoutHands = InterpolatePostureAt(frame, false);
                entry->second.Chest = FindChestTransform(entry->second.PostureWithoutHands);
            }
            return entry->second;
        };
        for (size_t i = 0; i < channels.size(); ++i) {
            if (!channels[i].IsHandOrBatVector) continue;
            for (auto& [frame, numbers] : KeysByChannel[i]) {
                // In a loop, a key at or after the end belongs to the body at the start of the
                // next round.
                const Moment& moment = momentAt(Loop && frame >= Frames ? frame - Frames : frame);
                // A fresh copy per key: the whole posture is converted, but just this channel is
                // read back.
                Posture posture = moment.PostureWithoutHands;
                std::copy_n(numbers.begin(), channels[i].Count, AsFloats(posture) + channels[i].Offset);
                MoveHandsAndBatToChestSpace(posture, moment.Chest);
                std::copy_n(AsFloats(posture) + channels[i].Offset, channels[i].Count, numbers.begin());
                // The radius is interpolated along with the position, so it changes smoothly
                // between keys with different reach.
                if (const auto centre = SwingCentreOfHandOrBat(i))
                    numbers[3] = glm::distance(Vec3(numbers[0], numbers[1], numbers[2]), *centre);
            }
        }
    }

    // The point around which the hands or the bat swing, relative to the chest.
    static std::optional<Vec3> SwingCentreOfHandOrBat(size_t channel) {
        const Vec3 chest = PositionOf(Bone::UpperChest);
        if (channels[channel].Text == &MovePose::LeftHand) return PositionOf(Bone::LeftArm) - chest;
        if (channels[channel].Text == &MovePose::RightHand) return PositionOf(Bone::RightArm) - chest;
        if (channels[channel].Text == &MovePose::Bat) return Vec3(0, 0.1f, 0);
        return {};
    }

    // Between two poses, the direction of the bat's front may come close to that of the blade, and the bat would spin. The
    // front then keeps the direction that it had in the frame before.
    static void KeepBatFromSpinning(std::vector<Posture>& postures) {
        for (size_t i = 0; i < postures.size(); ++i) {
            Posture& posture = postures[i];
            const Vec3 blade = posture.Blade = Normalised(posture.Blade);
            // The part of the front at right angles to the blade. The shorter it is, the less it
            // says about where the front points.
            const Vec3 across = posture.Face - blade * glm::dot(posture.Face, blade);
            if (i == 0) {
                posture.Face = Normalised(across);
                continue;
            }
            // Uses the corrected front of the frame before, so frames must be handled in order.
            const Vec3 last = postures[i - 1].Face, kept = Normalised(last - blade * glm::dot(last, blade));
            // Below a length of 0.1 the old front decides alone, from 0.6 on the new one, and at
            // 0.35 both count equally.
            const float sure = SmoothStep(0, 1, (glm::length(across) - 0.1f) / 0.5f);
            const Vec3 wanted = Normalised(Normalised(across) * sure + kept * (1 - sure));
            const float angle = Angle(kept, wanted);
            // The front turns by at most 40 degrees per frame. If the wanted one is 120 degrees
            // away, it goes a third of the way and catches up later.
            posture.Face = angle > 40 ? Normalised(Slerp(kept, wanted, 40 / angle)) : wanted;
        }
    }

    // Takes the first match in the order in which events were added, which need not be the
    // earliest frame. Without a match, the middle of the move serves.
    float FrameOfFirstEvent(std::initializer_list<std::string_view> calls) const {
        for (const AnimationEvent& event : Events)
            if (std::find(calls.begin(), calls.end(), event.Call) != calls.end()) return event.Frame;
        return Frames / 2;
    }

    // Moves feet, hips and arms so that bat or hands meet a ball that passes `x` metres to the right.
    void AdjustToBall(std::vector<Posture>& postures, float x) const {
        // At least 1, because the shares of time below are divided by it.
        const float hit = std::max(FrameOfFirstEvent({"BallInBatZone", "AnimEventCatchTheBall"}), 1.0f);
        // This has to stay a reference: the second call of `away` must see what `move` changed.
        const Posture& met = postures[std::min(static_cast<size_t>(hit), postures.size() - 1)];
        const auto away = [&] { // how many metres the bat or the hands miss the ball sideways
            const Joints joints = Solve(met);
            const auto grip = [&](Bone bone, Vec3 point) {
                return joints.Positions[static_cast<size_t>(bone)].x + (joints.Rotations[static_cast<size_t>(bone)] * point).x;
            };
            // The grip of the right hand decides whether the sweet spot of the bat or the middle
            // between both hands should meet the ball.
            const bool isBat = met.Hands[1].BatGripWeight > 0.5f;
            return x - (isBat ? grip(Bone::RightGrip, SweetSpot)
                              : (grip(Bone::LeftGrip, Vec3(0)) + grip(Bone::RightGrip, Vec3(0))) / 2);
        };
        const float first = away();
        const bool makesRoom = first < 0; // the ball comes close to the body, so hips and feet have to move farther
        const auto move = [&](float arms, float hips, float left, float right) {
            for (size_t i = 0; i < postures.size(); ++i) {
                const float frame = static_cast<float>(i);
                // With a hit at frame 20, hips and feet move from frame 4 to 14 and then stay.
                // Arms and bat move from 10 to 20, hold until 23 and are back by 37.
                const float step = SmoothStep(0, 1, (frame / hit - 0.2f) / 0.5f);
                const float meet = SmoothStep(0, 1, (frame / hit - 0.5f) / 0.5f) * SmoothStep(1, 0, (frame - hit - 3) / 14);
                Posture& posture = postures[i];
                posture.Bat.x += arms * meet;
                for (auto& hand : posture.Hands) hand.Place.x += arms * meet;
                posture.Hips.x += hips * step;
                posture.Feet[0].Place.x += left * step;
                posture.Feet[1].Place.x += right * step;
            }
        };
        // For a ball 0.5 m farther right, the arms move 0.5, the hips 0.2, the left foot 0.3 and
        // the right foot 0.125.
        move(first, first * (makesRoom ? 0.85f : 0.4f), first * (makesRoom ? 0.9f : 0.6f), first * (makesRoom ? 0.75f : 0.25f));
        const float rest = away(); // the whole body moves by the distance that the arms could not reach
        move(rest, rest, rest, rest);
    }

    void TurnToThrow(std::vector<Posture>& postures, float degrees) const {
        // The turn starts two frames after the catch and is complete three before the throw. With
        // a catch at 10 and a throw at 31, it runs from 12 to 28 and is half done at 20. The
        // events must be more than five frames apart.
        const float take = FrameOfFirstEvent({"AnimEventCatchBall"}) + 2, leave = FrameOfFirstEvent({"AnimEventThrowBall"}) - 3;
        for (size_t i = 0; i < postures.size(); ++i)
            postures[i].Way.z += degrees * SmoothStep(0, 1, (static_cast<float>(i) - take) / (leave - take));
    }
};
} // namespace

std::vector<Posture> PosturesOf(const Move& move) { return MoveBaker(move).BakePostures().RunRemainingSlices(); }

// Bakes the whole move for one posture. Fractions are cut off, and frames outside the move give
// the first or last posture.
Posture PostureAt(const Move& move, float frame) {
    const auto postures = PosturesOf(move);
    return postures[std::min(static_cast<size_t>(std::max(frame, 0.0f)), postures.size() - 1)];
}

template <class Values> void ReduceConstantTrack(Values& values) { // keeps a single value for a track that never changes
    if (!values.empty() && std::all_of(values.begin(), values.end(), [&](const auto& value) { return value == values.front(); }))
        values.resize(1);
}
// Used for the full tracks and for the root alone, so both build the root in the same way.
static JointTrack RootTrackOf(const std::vector<Posture>& postures) {
    JointTrack root{JointNumberOf(Bone::Root)};
    for (const Posture& posture : postures) {
        root.Positions.push_back({posture.Way.x, 0, posture.Way.y});
        root.Rotations.push_back(FromEuler({0, posture.Way.z, 0}));
    }
    ReduceConstantTrack(root.Positions);
    ReduceConstantTrack(root.Rotations);
    return root;
}
// Takes its own copy of the baker, because baking changes the keys and the coroutine outlives the
// call that started it.
static Clip::TrackBaking BakeTracks(MoveBaker baker) {
    std::optional<std::vector<Posture>> posed;
    // Each unfinished slice of the posing is passed on as a pause of this coroutine.
    for (auto posing = baker.BakePostures(); !(posed = posing.Resume());) co_await Yield();
    const std::vector<Posture>& postures = *posed;
    std::vector<JointTrack> tracks(BoneCount);
    for (size_t bone = 0; bone < BoneCount; ++bone) {
        tracks[bone].Joint = JointNumberOf(static_cast<Bone>(bone));
        tracks[bone].Rotations.reserve(postures.size());
    }
    JointTrack &hips = tracks[static_cast<size_t>(Bone::Hips)], &mouth = tracks[static_cast<size_t>(Bone::Mouth)];
    tracks[static_cast<size_t>(Bone::Root)] = RootTrackOf(postures);
    for (const Posture& posture : postures) {
        const Joints joints = Solve(posture);
        // Starts at 1 because the root, bone 0, already has its track from the path.
        for (size_t bone = 1; bone < BoneCount; ++bone) tracks[bone].Rotations.push_back(joints.LocalRotations[bone]);
        hips.Positions.push_back(joints.Hips);
        // The sign of the mood picks the offset and its size the strength, so -0.5 is half a
        // frown.
        mouth.Positions.push_back(PositionOf(Bone::Mouth) - PositionOf(Bone::Head) +
                                  (posture.Mood > 0 ? SmileOffset : FrownOffset) * std::abs(posture.Mood));
        co_await Yield();
    }
    for (JointTrack& track : tracks) {
        ReduceConstantTrack(track.Rotations);
        ReduceConstantTrack(track.Positions);
    }
    // Comes last, because until here a bone's number is its index in `tracks`, and erasing moves
    // the entries and ends the use of `hips` and `mouth`.
    std::erase_if(tracks, [](const JointTrack& track) {
        return track.Joint == JointNumberOf(Bone::LeftGrip) || track.Joint == JointNumberOf(Bone::RightGrip);
    });
    co_return tracks;
}

std::shared_ptr<Clip> MakeClip(const Move& move) {
    // Reads events and length without collecting any pose, so making a clip stays cheap until its
    // tracks are needed.
    const MoveBaker calls(move, MoveBaker::Content::Events);
    auto clip = std::make_shared<Clip>();
    clip->Frames = calls.Frames;
    clip->Events = calls.Events;
    clip->IsWholeBodyClip = true;
    // The move is copied because both functions run after this call. The outer one loads all that
    // the baker needs, and the inner one only computes, on a copy of the baker, so it can be
    // called again.
    clip->PrepareTrackBaking = [move] { return [baker = MoveBaker(move)] { return BakeTracks(baker); }; };
    clip->BakeRoot = [move] { return RootTrackOf(MoveBaker(move, MoveBaker::Content::Path).PosturesWithPathOnly()); };
    return clip;
}

// Initialising this value registers the generator when the program starts.
static const bool isRegistered =
    Assets::AddGenerator(typeid(Clip), "clips/", [](const std::string& path) -> std::shared_ptr<void> {
        // Examples: "cut 0.3" is a cut to a ball 0.3 m to the right, "pick_up turn 90" ends in a throw to the right.
        const size_t end = std::min(path.find(' '), path.size());
        // The prefix "clips/" has 6 characters. "clips/cut 0.3" splits into "cut" and " 0.3", with
        // the space kept for the test below.
        const std::string name = path.substr(6, end - 6), change = path.substr(end);
        const auto move = Assets::FindFile("moves/" + name, ".xml") ? Load<Move>("moves/" + name) : nullptr;
        if (!move || change.empty()) return move ? MakeClip(*move) : nullptr;
        Move shifted;
        // A small move on top of the named one inherits all its poses and events and adds just the
        // turn or the ball's offset.
        shifted.Like = name;
        if (change.starts_with(" turn "))
            shifted.Turns = std::strtof(change.c_str() + 6, nullptr);
        else
            shifted.Meets = std::strtof(change.c_str(), nullptr);
        return MakeClip(shifted);
    });
