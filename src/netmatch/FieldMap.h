#pragma once
#include "platform/maths/Maths.h"

namespace tAvmo::CricketGame {
class FieldMap : public Behaviour { // the ground from above, the bowler's end below
public:
    Ref<SceneObject> m_BallSprite, m_StrikerSprite, m_BowlerSprite, m_WicketKeeperSprite;
    std::vector<Ref<SceneObject>> m_FieldersSprites;
    float m_GroundRadius = 99, m_MiniMapRadius = 180; // metres, and layout units

protected:
    void LateUpdate() override;

private:
    void Place(const Ref<SceneObject>& sprite, Vec3 where) const;
};
} // namespace tAvmo::CricketGame
