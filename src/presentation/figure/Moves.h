// A movement is written as key poses in a file under animation/moves/. Whatever a pose leaves out is interpolated between the
// pose before and the one after. The functions here turn a movement into a clip, with every joint solved for every frame.
#pragma once
#include "platform/animation/Clips.h"

struct Posture;

struct MovePose {
    float At = 0;     // frame of the clip at which this pose is reached
    std::string Like; // the pose to start from: a name in animation/poses.xml, or "move@frame"
    std::string Name; // only for poses in poses.xml
    // The following texts contain numbers, with spaces between them. `Posture` explains the values.
    std::string Way;                   // where the figure stands on the ground: x, z and its rotation
    std::string Hips;                  // x, y and z, relative to the hips of a figure that stands upright
    std::string Pelvis, Chest, Head;   // rotation: pitch, yaw and roll
    std::string LeftFoot, RightFoot;   // x, z and direction of the toes; then, if needed, heel angle and lift
    std::string LeftKnee, RightKnee;   // degrees that the knee points outwards
    std::string LeftHand, RightHand;   // x, y and z; a hand whose position is given lets go of the bat
    std::string LeftElbow, RightElbow; // degrees that the elbow is raised
    std::string LeftPalm, RightPalm;   // the direction that the palm faces: x, y and z
    std::string LeftFist, RightFist;   // 0 (open) to 1 (closed); a second number of 1 makes the index finger point
    std::string Bat, Blade, Face;      // position of the lower hand, direction to the tip, direction that the front faces
    std::string Hold;                  // whether the left and the right hand hold the bat: 0 or 1 each
    std::string Mood;                  // facial expression: -1 (sad) to 1 (happy)
};
struct MoveSteps { // a period of walking or running, from one frame to another
    float From = 0, Until = 0;
    std::string Walk, Run;       // moves with one cycle of walking and one of running, which are repeated
    std::optional<float> Begins; // position in the walking cycle (0 to 1) at the first frame
    float Ends = 0;              // only used without `Begins`: position in the walking cycle (0 to 1) at the last frame
    std::string Keep;            // body parts that follow the poses instead of the walking cycle: "Hands", "Head"
};
struct InsertedAnimationMove { // another move that is inserted at a frame of this one
    std::string Move;
    float At = 0;
};
struct Move {
    float Frames = 0;
    std::string Like; // another move on which this one is based; its poses, steps and events are added first
    bool Loop = false;
    bool Stride = false; // the second half is the mirror image of the first
    float Length = 0;    // metres that the figure covers in one cycle
    // positions are given on the ground, not relative to the moving figure, so that feet stay where they are set
    bool Ground = false;
    bool Mirrored = false;
    std::optional<float> Meets; // metres to the right of the figure at which bat or hands meet the ball
    std::optional<float> Turns; // degrees that the figure turns between taking the ball and throwing it
    std::vector<MovePose> Poses;
    std::vector<MoveSteps> Gaits;
    std::vector<InsertedAnimationMove> Inserts;
    std::vector<AnimationEvent> Events; // a negative frame removes the event of the same name that comes from `Like`
};
std::shared_ptr<Clip> MakeClip(const Move& move);
Posture PostureAt(const Move& move, float frame);
std::vector<Posture> PosturesOf(const Move& move); // one posture for each frame
