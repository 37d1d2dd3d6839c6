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
// how far the ball has come in the region for an early or a late shot, from 0 to 1; 1 if the timing is perfect
class CBallTimingPositionHandler {
public:
    float GetRelativeValues(Vec3 position) const { return CHitRegionInUse::Instance().GetRelativeValues(position.z); }
};
