#pragma once
#include "platform/maths/Maths.h"

class BowlingMarker : public Behaviour { // shows where the ball shall pitch
public:
    Ref<SceneObject> Marker;
    Vec3 BaseScale{1};
    float Timer = 0;
    void EnableMarker(bool enable) { Object().SetActive(enable); }

protected:
    void Start() override;
    void Update() override;
};
