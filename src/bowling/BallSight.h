#pragma once

// Far away the ball would be a speck. It is drawn so large that the eye can follow it, with a trail and a shadow to match.
// It moves half a metre from one step to the next: where it meets the bat, it is drawn at the blade.
class BallSight : public Behaviour {
public:
    static constexpr float BallWidth = 0.072f; // metres, as it is
    float LeastPart = 0.0135f;                 // of the picture's height
    float RimPart = 0.4f;                      // of that, both sides together
    Ref<SceneObject> Rim;                      // around the ball: a white one would be lost on a pale pitch
    static float Width() { return Seen; }      // metres, as it is drawn now

protected:
    void LateUpdate() override;

private:
    void ShowAtBat(SceneObject& ball, bool isHit);
    Vec3 MetAt{0};      // the blade
    double LastMet = 0; // when
    int LastState = -1;
    static float Seen;
};
