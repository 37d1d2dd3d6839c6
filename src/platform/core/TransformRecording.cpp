/*
 * Records the places of objects and their descendants frame by frame, and shows them again at a
 * chosen time. Start builds the tracks, AddFrame extends them, and CutOut removes a stretch of
 * time. Show moves the objects to a mix of two neighbouring frames until Hide puts them back.
 * Frame numbers are indices into FrameTimes and into the values of a track, but a value that has
 * not changed so far is stored only once.
 */
#include "platform/core/TransformRecording.h"

#include "platform/core/StepInterpolation.h"

template <class V> void TransformRecording::Values<V>::Add(size_t frame, const V& value) {
    if (frame == 0) All.clear();
    // A single entry stands for all frames so far. If the value first changes in frame 5, the list
    // is filled up to five copies for frames 0 to 4, and the new value gets index 5.
    if (frame > 0 && All.size() == 1) {
        if (value == All.front()) return;
        All.resize(frame, V(All.front()));
    }
    All.push_back(value);
}

void TransformRecording::Start(const std::vector<Ref<SceneObject>>& objects) {
    // Must come first, because the tracks hold the real places that Hide restores, and they are
    // reused below.
    Hide();
    FrameTimes.clear();
    TrackCount = 0;
    for (const auto& object : objects)
        if (object) AddTracks(*object, objects);
}
// Objects in the list are recorded in world space, their descendants relative to their parents. A
// descendant that is in the list itself is skipped here, because Start gives it a track of its
// own.
void TransformRecording::AddTracks(SceneObject& object, const std::vector<Ref<SceneObject>>& separate) {
    const auto isSeparate = [&](const Ref<SceneObject>& each) { return std::ranges::find(separate, each) != separate.end(); };
    if (TrackCount == Tracks.size()) Tracks.emplace_back();
    // This reference must not be used after the recursion below, which may enlarge Tracks and move
    // its elements.
    Track& track = Tracks[TrackCount++];
    track.Object = &object;
    track.IsInWorld = isSeparate(track.Object);
    for (const auto& child : object.Children())
        if (!isSeparate(child)) AddTracks(*child, separate);
}

void TransformRecording::AddFrame() {
    // While this exists, objects stand where they are drawn, so the recording shows what was on
    // the screen.
    const ScopedInterpolation asDrawn;
    const size_t frame = FrameTimes.size();
    FrameTimes.push_back(Time::Now());
    for (size_t i = 0; i < TrackCount; ++i) {
        Track& track = Tracks[i];
        const SceneObject* const object = track.Object.Get();
        if (!object) continue;
        const Quat turn = track.IsInWorld ? object->Rotation() : object->LocalRotation();
        // Clamping keeps a part slightly above 1 from overflowing 16 bits. 0.5 becomes 16383.
        // Changes too small to alter the packed numbers count as no change.
        const auto pack = [](float part) { return static_cast<int16_t>(std::clamp(part, -1.0f, 1.0f) * 32767); };
        track.Positions.Add(frame, track.IsInWorld ? object->Position() : object->LocalPosition());
        track.Rotations.Add(frame, {pack(turn.w), pack(turn.x), pack(turn.y), pack(turn.z)});
        track.Scales.Add(frame, object->LocalScale());
    }
}
// Removes the frames after `from` up to and including `to`, and moves the earlier ones forward to
// close the gap. With frames at 1, 2, 3, 4 and 5, a cut from 2 to 4 removes 3 and 4, and the first
// two move to 3 and 4. Later frames keep their times.
void TransformRecording::CutOut(double from, double to) {
    const auto first = std::ranges::upper_bound(FrameTimes, from) - FrameTimes.begin(),
               end = std::ranges::upper_bound(FrameTimes, to) - FrameTimes.begin();
    const auto cut = [=](auto& all) { // an object that was destroyed has fewer frames
        all.erase(all.begin() + std::min(first, std::ssize(all)), all.begin() + std::min(end, std::ssize(all)));
    };
    // A single value stands for all frames, so it must survive the cut.
    const auto cutUnlessConstant = [&cut](auto& values) {
        if (values.All.size() > 1) cut(values.All);
    };
    for (size_t i = 0; i < TrackCount; ++i) {
        cutUnlessConstant(Tracks[i].Positions);
        cutUnlessConstant(Tracks[i].Rotations);
        cutUnlessConstant(Tracks[i].Scales);
    }
    cut(FrameTimes);
    for (double& time : FrameTimes)
        if (time <= from) time += to - from;
}
// Finds the last frame at or before the time, and the share of the way to the next. With frames at
// 1.0 and 1.5, the time 1.2 gives frame 0 and a share of 0.4. Times outside the recording give its
// first or last frame.
TransformRecording::Moment TransformRecording::MomentAt(double time) const {
    const auto next = std::ranges::upper_bound(FrameTimes, time);
    if (next == FrameTimes.begin()) return {0, 0};
    const auto frame = static_cast<size_t>(next - FrameTimes.begin()) - 1;
    if (next == FrameTimes.end()) return {frame, 0};
    return {frame, static_cast<float>((time - FrameTimes[frame]) / (*next - FrameTimes[frame]))};
}
Vec3 TransformRecording::Mix(const Values<Vec3>& values, Moment moment) {
    return Lerp(values.At(moment.Frame), values.At(moment.Frame + 1), moment.Share);
}
Quat TransformRecording::Mix(const Values<PackedRotation>& values, Moment moment) {
    const auto unpack = [](const PackedRotation& parts) {
        return Vec4(static_cast<float>(parts[0]), static_cast<float>(parts[1]), static_cast<float>(parts[2]),
                    static_cast<float>(parts[3]));
    };
    const Vec4 from = unpack(values.At(moment.Frame)), to = unpack(values.At(moment.Frame + 1));
    // A quaternion and its negative are the same rotation, so one is flipped if needed to turn the
    // short way. Normalizing also removes the factor of 32767 from packing.
    const Vec4 mixed = glm::normalize(glm::mix(from, glm::dot(from, to) < 0 ? -to : to, moment.Share));
    // The packed order begins with w, so `mixed.x` holds w here.
    return Quat(mixed.x, mixed.y, mixed.z, mixed.w);
}

void TransformRecording::Show(double time) {
    // Puts the objects back first, or the places shown last time would be saved below as the real
    // ones.
    Hide();
    if (FrameTimes.empty()) return;
    IsShown = true;
    const Moment moment = MomentAt(time);
    for (size_t i = 0; i < TrackCount; ++i) {
        Track& track = Tracks[i];
        if (!track.Object || track.Positions.All.empty()) continue;
        SceneObject& object = *track.Object;
        track.Real = {object.LocalPosition(), object.LocalScale(), object.LocalRotation()};
        const Vec3 place = Mix(track.Positions, moment), size = Mix(track.Scales, moment);
        const Quat turn = Mix(track.Rotations, moment);
        track.IsInWorld ? object.SetRotation(turn) : object.SetLocalRotation(turn);
        if (track.IsInWorld)
            object.SetPosition(place);
        else if (place != track.Real.Position)
            object.SetLocalPosition(place);
        if (size != track.Real.Scale) object.SetLocalScale(size);
        // Read back from the object instead of copied from the recording, because setting a world
        // position can round the local one, and Hide compares exactly.
        track.Shown = {object.LocalPosition(), object.LocalScale(), object.LocalRotation()};
    }
    // Otherwise a turn still being smoothed would be added to the recorded rotations.
    StopSmoothingTurns();
}
// Does nothing unless Show has run since the last call. Position, rotation and scale are checked
// separately, so a change by the game to one of them does not keep the others from being restored.
void TransformRecording::Hide() {
    if (!std::exchange(IsShown, false)) return;
    for (size_t i = 0; i < TrackCount; ++i) {
        const auto& [position, scale, rotation] = Tracks[i].Real;
        const Transform& shown = Tracks[i].Shown;
        SceneObject* const object = Tracks[i].Object.Get();
        if (!object || Tracks[i].Positions.All.empty()) continue;
        // what the game has moved in the meantime stays where it is
        if (object->LocalPosition() == shown.Position && position != shown.Position) object->SetLocalPosition(position);
        if (object->LocalRotation() == shown.Rotation && rotation != shown.Rotation) object->SetLocalRotation(rotation);
        if (object->LocalScale() == shown.Scale && scale != shown.Scale) object->SetLocalScale(scale);
    }
}
// Reads the recording without moving anything. An object that has no track or no recorded values
// gives its present position.
Vec3 TransformRecording::PositionAt(const SceneObject& object, double time) const {
    const auto end = Tracks.begin() + static_cast<std::ptrdiff_t>(TrackCount);
    const auto track = std::find_if(Tracks.begin(), end, [&](const Track& each) { return each.Object.Get() == &object; });
    return track == end || track->Positions.All.empty() ? object.Position() : Mix(track->Positions, MomentAt(time));
}
