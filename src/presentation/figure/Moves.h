// Movement is written as key poses in files under animation/moves/: what a pose does not mention goes on undisturbed from the
// pose before to the one after. Here they become clips, with every joint solved for every frame.
#pragma once
#include "platform/animation/Clips.h"

struct Posture;

struct MovePose {
    float At = 0;     // frame
    std::string Like; // a pose of animation/poses.xml, or "move@frame"
    std::string Name; // in poses.xml
    // Numbers, in the order of their meaning:
    std::string Way;                   // x z turn
    std::string Hips;                  // x y z, away from upright
    std::string Pelvis, Chest, Head;   // pitch yaw roll
    std::string LeftFoot, RightFoot;   // x z toes [heel [lift]]
    std::string LeftKnee, RightKnee;   // outwards
    std::string LeftHand, RightHand;   // x y z; lets go of the bat
    std::string LeftElbow, RightElbow; // raised
    std::string LeftPalm, RightPalm;   // x y z that it faces
    std::string LeftFist, RightFist;   // 0 open to 1 [1: the first finger points]
    std::string Bat, Blade, Face;      // x y z; x y z that the blade points to; x y z that it faces
    std::string Hold;                  // left right: 0 or 1
    std::string Mood;                  // -1 sorry to 1 glad
};
struct MoveSteps { // walking and running
    float From = 0, Until = 0;
    std::string Walk, Run;       // cycles
    std::optional<float> Begins; // share of the cycle at the beginning, or else
    float Ends = 0;              // at the end
    std::string Keep;            // what the poses go on to decide: "Hands", "Head"
};
struct MoveInsert { // another move that begins at a frame of this one
    std::string Move;
    float At = 0;
};
struct Move {
    float Frames = 0;
    std::string Like; // poses, steps and events of another move, before its own
    bool Loop = false;
    bool Stride = false; // the second half is the mirror image of the first
    float Length = 0;    // metres that a cycle carries
    bool Ground = false; // places are told on the ground and not from the moving figure, so that feet stay where they are set
    bool Mirrored = false;
    std::optional<float> Meets; // metres to the right where bat or hands meet the ball
    std::optional<float> Turns; // degrees between taking the ball and throwing it
    std::vector<MovePose> Poses;
    std::vector<MoveSteps> Gaits;
    std::vector<MoveInsert> Inserts;
    std::vector<StateCall> Events; // one before frame 0 takes away that of the other move
};
std::shared_ptr<Clip> MakeClip(const Move& move);
Posture PostureAt(const Move& move, float frame);
std::vector<Posture> PosturesOf(const Move& move); // one for each frame
