// The touch surface over the pitch: where the ball shall land, then a swipe.
#pragma once
#include "platform/core/Listeners.h"
#include "platform/interface/DrawingFinger.h"
#include "platform/physics/Layers.h"

struct RayHit;

class CBowlingPitch : public Behaviour {
public:
    static Listeners<Vec3> OnPitchDragBegin;
    static Listeners<Vec3, Vec3, Vec3, float> OnPitchDragEnd; // place, where the finger began and ended, speed
    static Listeners<Ref<CBowlingPitch>> OnPitchLoaded;

    Vec3 BallPitchPosition{0}, DragBeginPosition{0}, DragEndPosition{0}, DragPosition{0};
    bool EnableInput = false, StartTimer = false, InputCancelled = false;
    float Timer = 0;
    LayerMask PitchLayer = 0;
    Vec3 pitchPosition{0}; // the surface's own place, below the ground's root

    void GetInput();
    void SwitchSide(float yRot);
    float GetDragSpeed() const;
    Vec3 GetCurrentPitchDragPosition() const { return DragPosition; }
    bool IsInputCancelled() const { return InputCancelled; }
    static std::optional<RayHit> TouchedAt(Vec2 pixel, std::initializer_list<std::string_view> layers);
    static Vec3 OnPitch(Vec3 point); // the nearest place where a ball may land

protected:
    void Start() override;

private:
    Routine GetInputFromPitch();
    RoutineHandle Input;
    DrawingFinger Finger;
};
