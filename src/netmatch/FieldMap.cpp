/*
 * Places the icons of the small map from the positions of the active players and the ball. Each
 * LateUpdate searches the scenes afresh, so no link between a player and an icon is kept.
 */
#include "netmatch/FieldMap.h"

#include "netmatch/BallEntity.h"
#include "netmatch/PlayerEntity.h"
#include "platform/core/Describe.h"
#include "platform/interface/Interface.h"

namespace tAvmo::CricketGame {
DESCRIBE(FieldMap, m_BallSprite, m_StrikerSprite, m_BowlerSprite, m_WicketKeeperSprite, m_FieldersSprites, m_GroundRadius,
         m_MiniMapRadius)

void FieldMap::MoveIcon(const Ref<SceneObject>& sprite, Vec3 where) const {
    // With the default radii the scale is 180 / 99, about 1.82 units per metre, so a player at z =
    // 49.5 appears 90 units above the centre. Height is dropped.
    const float scale = m_MiniMapRadius / m_GroundRadius;
    sprite->Get<Rectangle>()->Place = Vec2(where.x, where.z) * scale;
}
void FieldMap::LateUpdate() {
    // Fielders take icons in the order of the search, and those beyond the end of the list get
    // none.
    size_t fielder = 0;
    for (const auto& player : FindAllInScenes<Entities::PlayerEntity>(Search::Active)) {
        const Vec3 where = player->Position();
        if (player->m_Bats) {
            // the icon marks the batsman at the striker's end, though the batsmen may have changed ends
            if (where.z > 0) MoveIcon(m_StrikerSprite, where);
        } else if (player->PlayerData.PlayerType == Data::PlayerType::WicketKeeper)
            MoveIcon(m_WicketKeeperSprite, where);
        else if (player->PlayerData.PlayerType == Data::PlayerType::Bowler)
            MoveIcon(m_BowlerSprite, where);
        else if (fielder < m_FieldersSprites.size())
            MoveIcon(m_FieldersSprites[fielder++], where);
    }
    const auto ball = FindFirstInScenes<Entities::BallEntity>();
    m_BallSprite->SetActive(static_cast<bool>(ball));
    if (ball) MoveIcon(m_BallSprite, ball->CurrentPosition());
}
} // namespace tAvmo::CricketGame
