// Touch input on the pitch itself: the user touches the landing point, then swipes towards the batsman.
#pragma once
#include "platform/core/Listeners.h"
#include "platform/interface/DrawingFingerTracker.h"
#include "platform/physics/Layers.h"

struct RayHit;

class CBowlingPitch : public Behaviour {
public:
    static Listeners<Vec3> OnPitchDragBegin;
    // Arguments: the landing point, the first and the last pixel of the swipe, and the speed from 0.1 to 1.
    static Listeners<Vec3, Vec3, Vec3, float> OnPitchDragEnd;
    static Listeners<Ref<CBowlingPitch>> OnPitchLoaded;

    Vec3 BallPitchPosition{0}, DragBeginPosition{0}, DragEndPosition{0}, DragPosition{0};
    bool EnableInput = false, StartTimer = false, InputCancelled = false;
    float Timer = 0;
    LayerMask PitchLayer = 0;
    Vec3 pitchPosition{0}; // position of the touch surface, relative to its parent

    void GetInput();
    void SwitchSide(float yRot);
    float GetDragSpeed() const;
    Vec3 GetCurrentPitchDragPosition() const { return DragPosition; }
    bool IsInputCancelled() const { return InputCancelled; }
    static std::optional<RayHit> RaycastPixel(Vec2 pixel, std::initializer_list<std::string_view> layers);
    static Vec3 ClampToStrikersHalf(Vec3 point); // the nearest point where a ball may land

protected:
    void Start() override;

private:
    Routine GetInputFromPitch();
    RoutineHandle Input;
    DrawingFingerTracker Finger;
};
