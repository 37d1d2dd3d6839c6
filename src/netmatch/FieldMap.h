#pragma once
#include "platform/maths/Maths.h"

namespace tAvmo::CricketGame {
// Shows the ground from above, with the bowler's end at the bottom.
class FieldMap : public Behaviour {
public:
    Ref<SceneObject> m_BallSprite, m_StrikerSprite, m_BowlerSprite, m_WicketKeeperSprite;
    std::vector<Ref<SceneObject>> m_FieldersSprites;
    // the radius of the ground in metres, and the radius of the map in layout units
    float m_GroundRadius = 99, m_MiniMapRadius = 180;

protected:
    void LateUpdate() override;

private:
    void MoveIcon(const Ref<SceneObject>& sprite, Vec3 where) const;
};
} // namespace tAvmo::CricketGame
