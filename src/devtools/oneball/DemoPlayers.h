// The players and the umpire of the one-ball demo, in copies of templates/Figure.
#pragma once
#include "presentation/figure/AnimationSheet.h"

class DemoBall;

class DemoPlayer : public Behaviour {
public:
    FigureSettings Wears; // the player's outfit and head
    std::string Begins;   // the animation state at the start of each ball

    virtual void ResetForBall(); // returns the player to the position and animation at the start of a ball

protected:
    void Awake() override;
    Ref<::Animator> BodyAnimator() const { return Object().Get<::Animator>(); }

private:
    Vec3 StartPosition{0};
    Quat StartRotation{1, 0, 0, 0};
};

class DemoBowler : public DemoPlayer {
public:
    Ref<DemoBall> Ball;
    Listeners<> BallReleased;

    void ResetForBall() override;
    void StartRunUp();
    // the bowling clip calls this function in the frame in which the hand releases the ball
    void AnimEventDetachBall() { BallReleased(); }
};

class DemoBatsman : public DemoPlayer {
public:
    static constexpr float BestSecondsToContact = 0.36f; // time between a perfectly timed tap and the contact

    void ResetForBall() override;
    Vec3 ContactPoint() const;     // where the bat's sweet spot meets the ball
    void Swing(float secondsLeft); // `secondsLeft` is the time until the ball reaches the bat
    // the batting clip calls this function in the frame of the contact; the rest of the clip plays at normal speed
    void BallInBatZone();

protected:
    void Awake() override;
};
