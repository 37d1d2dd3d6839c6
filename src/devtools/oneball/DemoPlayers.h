// The people of the example, in copies of templates/Figure.
#pragma once
#include "presentation/figure/AnimationSheet.h"

class DemoBall;

class DemoPlayer : public Behaviour {
public:
    SheetFigure Wears;
    std::string Begins; // the animation's state at the beginning of each ball

    virtual void TakeGuard(); // where the scene has put him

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
    void AnimEventDetachBall() { Released(); } // his clip calls it in the frame in which the hand opens
};

class DemoBatsman : public DemoPlayer {
public:
    static constexpr float BestSeconds = 0.36f; // from the tap to the ball

    void TakeGuard() override;
    Vec3 Meets() const;            // where the bat's sweet spot meets a ball
    void Swing(float secondsLeft); // until the ball is there
    void BallInBatZone();          // his clip calls it in the frame of the hit: the follow-through takes its time

protected:
    void Awake() override;
};
