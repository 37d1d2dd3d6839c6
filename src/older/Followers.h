// Objects that keep to the camera or to a player.
#pragma once

class BallRingLookAtCamera : public Behaviour { // the ring around the ball faces the viewer
protected:
    void LateUpdate() override;
};
class FollowPlayer : public Behaviour { // on the ground below somebody
public:
    float height = 0.3f;
    Ref<SceneObject> parentObj;

protected:
    void LateUpdate() override;
};
