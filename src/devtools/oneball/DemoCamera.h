// A camera that flies into the stadium, waits behind the batsman and follows the ball after a hit.
#pragma once

class DemoCamera : public Behaviour {
public:
    Ref<SceneObject> Focus, Ball; // `Focus` is the point at which the camera looks: first the pitch, then the ball
    std::vector<Vec3> Arrival;    // the path into the stadium; its first and last points only shape the curve
    float ArrivalSeconds = 3.4f, Narrow = 24, Wide = 38; // `Narrow` and `Wide` are fields of view, in degrees

    void FlyIn();
    void ReturnToStart(); // returns to the position behind the batsman
    void FollowBall() { SecondsFollowingBall = 0; }

protected:
    void Awake() override;
    void LateUpdate() override;

private:
    Vec3 StartPosition{0}, FocusStartPosition{0};
    float SecondsFollowingBall = -1; // seconds since the camera started to follow the ball; negative while it waits
};
