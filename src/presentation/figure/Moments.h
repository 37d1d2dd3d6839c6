// Where a clip has the ball met, caught or let go: the tables by which play aims are written from here.
#pragma once

enum class Bone;
struct Clip;
// A point of a bone's own space, seen from where the figure stood when the clip began.
Vec3 PlaceInClip(const Clip& clip, float frame, Bone bone, Vec3 point = Vec3(0));
float FrameOf(const Clip& clip, std::string_view call); // -1 without such an event
constexpr Vec3 SweetSpot(0, -0.52f, 0);                 // of the bat, in the grip that holds it
