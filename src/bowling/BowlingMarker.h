#pragma once
#include "platform/maths/Maths.h"

class BoxCollider;
class Label;

class BowlingMarker : public Behaviour { // marks the point where the ball will land
public:
    Ref<SceneObject> Marker;
    Ref<BoxCollider> Collider;
    Vec3 BaseScale{1};
    bool IsEnabled = true;
    float Timer = 0;
    Ref<Label> m_PitchLength, m_PositionDebug;
    void EnableMarker(bool enable) { Object().SetActive(enable); }
    static void BowlingRegionUpdate(const std::string& region); // stores in the preferences which region a drill asks for

protected:
    void Awake() override;
    void OnEnable() override;
    void Start() override;
    void Update() override;
    void OnDestroy() override;
};

class CBowlingMarkerHandler : public Behaviour { // debugging aid: moves the marker to where the developer touches the pitch
public:
    Ref<SceneObject> Marker;
    static constexpr Vec3 MarkerDefaultPosition{0, 0.1f, 3.5f};
    Vec3 TargetMarkerPosition = MarkerDefaultPosition;
    float MarkerMoveSpeed = 5; // metres a second

protected:
    void Start() override;
    void Update() override;
};
