// What is seen of the ball besides itself.
#pragma once
#include "batting/CHitRegionInUse.h"
#include "foundation/CObjectBehaviour.h"

class Material;

class CBallShadow : public CObjectBehaviour { // on the pitch, below a delivery
public:
    Ref<SceneObject> BallTransform;
    bool updatePosition = false;
    float MaxSize = 2, MinSize = 1, MaxHeightToTest = 1.64f, MinHeightToTest = 0.032f; // the higher the ball, the larger

    void OnStart() override;
    void OnLateGameUpdate(float a_fDeltaTime) override;
    void EnableShadow();
    void DisableShadow();
    void SetBallReference(Ref<SceneObject> ball) { BallTransform = ball; }
    void UpdateSizeOfShadow();
    void UpdatePositionOfShadow();

private:
    void Show(bool isSeen);
    void Follow();
};
class CBallTextureUpdater : public Behaviour { // red in a test match, white otherwise
public:
    std::shared_ptr<Material> whiteBallMaterial, redBallMaterial;

protected:
    void Awake() override;
};
class CBallTimingPositionHandler { // how far into the timing regions a ball has come
public:
    float GetRelativeValues(Vec3 position) const { return CHitRegionInUse::Instance().GetRelativeValues(position.z); }
};
