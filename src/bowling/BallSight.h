#pragma once
#include "bowling/ClosePass.h"

// Draws the ball larger when it is far away, because a real ball would be too small to see, and scales its trail and shadow to
// match. The ball moves half a metre in each fixed step and may skip the bat, so around the contact it is drawn at the bat's
// blade. In the same way it is drawn on its way into the hands that take it.
class BallSight : public Behaviour {
public:
    static constexpr float RealBallWidth = 0.072f; // metres, the real diameter
    float LeastPart = 0.0135f;                     // the smallest drawn diameter, as a share of the screen's height
    float RimPart = 0.4f; // width of the rim (both sides together), as a share of the smallest drawn diameter
    Ref<SceneObject> Rim; // dark ring around the ball, because a white ball is hard to see on a pale pitch
    static float DrawnBallWidth() { return CurrentBallWidth; } // diameter in metres, as drawn in this frame

protected:
    void FixedUpdate() override;
    void LateUpdate() override;

private:
    void DrawBallAtBat(SceneObject& ball, bool isHit);
    void DrawBallOnWayToCatcher(SceneObject& ball, bool isBowled);
    void KeepBallFromLeaping(SceneObject& ball);
    Vec3 Velocity{0}, PositionInLastStep{0}; // of the ball; metres a second
    float SecondsOfBending = 0;              // how long before the catch its path has begun to be bent; 0 if nobody catches it
    Vec3 ContactPosition{0};                 // the centre of the blade at the last contact
    double LastBatContactTime = 0;           // game time in seconds
    bool IsMissForeseen = false;             // as far as one could tell until the bat came down
    struct Picture {
        Vec3 Ball{0};
        float Speed = 0;  // metres a second
        double Time = -1; // game time in seconds
    } LastPicture, ThisPicture;
    int DrawnFrames = 0;
    double LastFlightTime = -1; // game time in seconds
    ClosePass Pass;
    int PreviousState = -1;
    static float CurrentBallWidth;
};
