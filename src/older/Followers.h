// Objects that follow the camera or a player.
#pragma once

class BallRingLookAtCamera : public Behaviour { // turns the ring around the ball towards the camera
protected:
    void LateUpdate() override;
};
class FollowPlayer : public Behaviour { // stays on the ground below a player
public:
    float height = 0.3f;
    Ref<SceneObject> parentObj;

protected:
    void LateUpdate() override;
};
