/*
 * Colours a player's tile by its state and passes taps on to the selection page; without such a
 * page, a tap does nothing.
 */
#include "menus/PlayerTile.h"
#include "menus/COrderPlayerSelectionPage.h"
#include "platform/core/Describe.h"
#include "platform/interface/Interface.h"

void PlayerTile::Update() {
    const Colour grey{0.5f, 0.5f, 0.5f, 1}, green{0, 144 / 255.0f, 87 / 255.0f, 1}, blue{0, 8 / 255.0f, 98 / 255.0f, 1};
    // Disabled takes precedence over selected. The tints are set anew on each update, so other
    // code need only change the flags.
    if (FadeImage) FadeImage->Tint = m_Disabled ? grey : m_Selected ? green : blue;
    if (playerImage) playerImage->Tint.A = m_Disabled ? 128 / 255.0f : 1;
}
void PlayerTile::onClick() {
    if (_cOrderPlayerSelectionPageRef) _cOrderPlayerSelectionPageRef->OnClick(*this);
}

DESCRIBE(PlayerTile, FadeImage, playerImage, playerType, playerCostBG, coinImage, m_playerCost, m_playerFirstName,
         m_playerLastName, m_playerOverall, freeText, airplaneImage)
DESCRIBE_ACTIONS(PlayerTile, onClick)
