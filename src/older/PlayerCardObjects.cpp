/*
 * Looks up player images, and ties the lifetime of a card to its owner.
 */
#include "older/PlayerCardObjects.h"
#include "platform/core/Describe.h"

std::shared_ptr<const Texture> PlayerCardIcons::GetPlayerIcon(const std::string& playerId) const {
    // `find` adds no entry for an unknown id, which yields null.
    const auto icon = m_lstPlayerIcons.find(playerId);
    return icon == m_lstPlayerIcons.end() ? nullptr : icon->second;
}
void CplayerCard::Start() {
    // Without a template no card is created, and `OnDestroy` has nothing to destroy.
    if (!m_playerCardPrefab) return;
    m_playerCardInstance = Instantiate(*m_playerCardPrefab);
    m_playerCardInstance->SetLocalScale(Vec3(1));
}
void CplayerCard::OnDestroy() {
    if (m_playerCardInstance) Destroy(m_playerCardInstance);
}

DESCRIBE(CplayerCard, m_playerCardPrefab)
