// Cheap shadows of people, for night matches and for devices that are too slow for shadow maps.
#pragma once
#include "foundation/CObjectBehaviour.h"

// Four flat shadows under each leg, because floodlights shine from the four corners of the ground.
class CNightShadowManager : public CObjectBehaviour {
public:
    Ref<SceneObject> shadow_left_leg_front_side, shadow_left_leg_back_side, shadow_left_leg_left_side, shadow_left_leg_right_side;
    Ref<SceneObject> shadow_right_leg_front_side, shadow_right_leg_back_side, shadow_right_leg_left_side,
        shadow_right_leg_right_side;
    Ref<SceneObject> m_PlayerLeftLegRef, m_PlayerRightLegRef;
    Vec3 m_TargetPosition{0}, m_LookAtDirection{0};

    void OnGameUpdate(float a_fDeltaTime) override;
    Quat GetLookAtRotation(Vec3 a_ObjectPosition, Vec3 a_TargetPosition);
};

class CBlobNightShadow : public Behaviour {
public:
    Ref<SceneObject> m_BlobNightShadow, m_Target;
    Vec3 m_OffsetFromTarget{0};

protected:
    void Start() override;
    void Update() override;
};

// A shadow shape on the ground that shrinks while its character jumps.
class CShadowCaster : public Behaviour {
public:
    Ref<SceneObject> m_MainCharacter, m_ShadowModel, m_SelfTransform;
    float m_MaxJumpHeight = 1.5f, m_MinHeightScale = 0.5f;

protected:
    void Update() override;
};

class CShadowParent : public Behaviour {
public:
    Ref<SceneObject> TrueParent;
};
