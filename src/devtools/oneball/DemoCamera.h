// Comes down into the ground, waits behind the batsman and goes with the ball that he hits.
#pragma once

class DemoCamera : public Behaviour {
public:
    Ref<SceneObject> Focus, Ball;                        // what it looks at: first the pitch, then the ball
    std::vector<Vec3> Arrival;                           // the way to its place; the first and the last point shape its ends
    float ArrivalSeconds = 3.4f, Narrow = 24, Wide = 38; // degrees

    void Arrive();
    void Wait(); // at its place
    void Follow() { Followed = 0; }

protected:
    void Awake() override;
    void LateUpdate() override;

private:
    Vec3 Place{0}, Pitch{0};
    float Followed = -1; // seconds
};
