#pragma once

// A cup that goes where the hands of its holder go.
class HeldCup {
public:
    void Give(Ref<SceneObject> cup, SceneObject& holder);
    bool IsHeld() const { return Cup && Left && Right; }
    void Follow() const; // once everybody has moved

private:
    Ref<SceneObject> Cup, Left, Right;
};
