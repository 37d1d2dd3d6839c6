#pragma once

// A trophy that follows the hands of the player who holds it.
class TrophyInHands {
public:
    void Attach(Ref<SceneObject> cup, SceneObject& holder);
    bool IsHeld() const { return Cup && Left && Right; }
    void FollowHands() const; // call this after the holder has moved in this frame

private:
    Ref<SceneObject> Cup, Left, Right;
};
