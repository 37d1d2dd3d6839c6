// Effects that belong to the ball: its shadow, its colour, and the timing of the shot.
#pragma once
#include "batting/CHitRegionInUse.h"
#include "foundation/CObjectBehaviour.h"

class Material;

class CBallShadow : public CObjectBehaviour { // soft round shadow below the ball while nobody holds it
public:
    Ref<SceneObject> BallTransform;
    bool updatePosition = false;
    // the higher the ball (in metres), the larger its shadow
    float MaxSize = 2, MinSize = 1, MaxHeightToTest = 1.64f, MinHeightToTest = 0.032f;

    void OnStart() override;
    void OnLateGameUpdate(float a_fDeltaTime) override;
    void EnableShadow();
    void DisableShadow();
    void SetBallReference(Ref<SceneObject> ball) { BallTransform = ball; }
    void UpdateSizeOfShadow();
    void UpdatePositionOfShadow();

private:
    void Show(bool isSeen);
    void FollowBall();
};
class CBallTextureUpdater : public Behaviour { // the ball is red in a test match and white otherwise
public:
    std::shared_ptr<Material> whiteBallMaterial, redBallMaterial;

protected:
    void Awake() override;
};
// Tells how far the ball has come in the timing zone that it has reached: 0 to 1 in the early and in the late zone, always 1 in
// the perfect one, and 0 outside of these zones.
class CBallTimingPositionHandler {
public:
    float GetRelativeValues(Vec3 position) const { return CHitRegionInUse::Instance().GetRelativeValues(position.z); }
};
