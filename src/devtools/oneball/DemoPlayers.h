// The players and the umpire of the one-ball demo, in copies of templates/Figure.
#pragma once
#include "presentation/figure/AnimationSheet.h"

class DemoBall;

class DemoPlayer : public Behaviour {
public:
    SheetFigure Wears;
    std::string Begins; // the animation state at the start of each ball

    virtual void TakeGuard(); // returns the player to the position that the scene has set

protected:
    void Awake() override;
    Ref<::Animator> Body() const { return Object().Get<::Animator>(); }

private:
    Vec3 Mark{0};
    Quat Turn{1, 0, 0, 0};
};

class DemoBowler : public DemoPlayer {
public:
    Ref<DemoBall> Ball;
    Listeners<> Released;

    void TakeGuard() override;
    void RunUp();
    // the bowling clip calls this function in the frame in which the hand releases the ball
    void AnimEventDetachBall() { Released(); }
};

class DemoBatsman : public DemoPlayer {
public:
    static constexpr float BestSeconds = 0.36f; // best time between the tap and the contact

    void TakeGuard() override;
    Vec3 Meets() const;            // where the bat's sweet spot meets the ball
    void Swing(float secondsLeft); // `secondsLeft` is the time until the ball reaches the bat
    // the batting clip calls this function in the frame of the contact; the rest of the clip plays at normal speed
    void BallInBatZone();

protected:
    void Awake() override;
};
