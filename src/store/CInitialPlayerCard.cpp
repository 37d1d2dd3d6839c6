/*
 * Fills a small player card, either from parts that the caller supplies or from a PlayerCard,
 * whose id is used to look up the same parts for the first overload. A rewarded card also passes
 * itself to a callback on a click.
 */
#include "store/CInitialPlayerCard.h"

#include "data/CPlayerAttributes.h"
#include "flow/CGameFSM.h"
#include "match_screens/MatchPages.h"
#include "menus/SquadPages.h"
#include "platform/core/Describe.h"
#include "platform/interface/Interface.h"

void CInitialPlayerCard::SetPlayerCardInfo(const std::string& name, std::shared_ptr<const Sprite> picture,
                                           std::shared_ptr<const Sprite> type) {
    MatchPages::WriteText(m_TxtPlayerName, name);
    if (m_PlayerImage) {
        // The test for null has to come before the move, which empties the pointer.
        m_PlayerImage->Object().SetActive(picture != nullptr);
        m_PlayerImage->Shown = std::move(picture);
    }
    // Unlike a missing picture, a missing type keeps the image already shown.
    if (m_PlayerTypeImage && type) m_PlayerTypeImage->Shown = std::move(type);
}
void CInitialPlayerCard::SetPlayerCardInfo(const PlayerCard& card) {
    const auto& game = *CGameFSM::S_FSM;
    SetPlayerCardInfo(SquadPages::NameOf(card.m_PlayerId), game.GetPlayerImageById(card.m_PlayerId),
                      game.GetPlayerType(card.m_PlayerId));
    auto skills = FindSkills(card.m_PlayerId, true); // only the user's own players have such cards
    // The cast drops any fraction, so 71.8 would show as 71.
    MatchPages::WriteText(m_TxtPlayerOverallScore, skills ? static_cast<int>(skills->CalculateOverallScore()) : 0);
}
void CRewardedPlayerCard::OnUpgradeClick() {
    if (OnUpgradeClickCallback) OnUpgradeClickCallback(m_PlayerCard);
}

DESCRIBE(CInitialPlayerCard, m_TxtPlayerName, m_TxtPlayerRank, m_TxtPlayerOverallScore, m_PlayerImage, m_PlayerTypeImage)
DESCRIBE(CRewardedPlayerCard, m_UpgradeButton, m_TxtCollectedCards)
DESCRIBE_ACTIONS(CRewardedPlayerCard, OnUpgradeClick)
