#pragma once
#include "foundation/CObjectBehaviour.h"

// Names the skeleton that each of the five roles uses. The match finds this component by the tag "AvatarController".
class CAvatarController : public CObjectBehaviour {
public:
    std::string m_BatsmanAvatar, m_BowlerAvatar, m_WicketkeeperAvatar, m_FielderAvatar, m_UmpireAvatar;
};

// Turns its object about the vertical axis by the same angle in every frame, however long the frame takes.
class CRotateBody : public Behaviour {
public:
    Ref<SceneObject> m_transform;
    float m_speed = 0;

protected:
    void Awake() override;
    void Update() override;
};
