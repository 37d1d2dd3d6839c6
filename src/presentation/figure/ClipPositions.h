// Finds where and when a clip meets, catches or releases the ball. The match aims by tables of these values. If a clip has
// changed, the test `ClipTables` prints new ones.
#pragma once

enum class Bone;
struct Clip;
// The position of `point`, which is fixed to `bone`, at a frame of the clip. It is measured from where the figure stands at the
// beginning of the clip.
Vec3 PositionInClip(const Clip& clip, float frame, Bone bone, Vec3 point = Vec3(0));
float FindEventFrame(const Clip& clip, std::string_view call); // the frame of an event, or -1 if the clip has no such event
constexpr Vec3 SweetSpot(0, -0.52f, 0); // the best point of the bat to hit with, relative to the grip bone that holds the bat
