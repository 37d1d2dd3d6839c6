#include "tournaments/CTournamentPopup.h"

#include "foundation/CUtilities_Text.h"
#include "foundation/VQ_UIManager.h"
#include "match_screens/MatchPages.h"
#include "platform/assets/Assets.h"
#include "platform/core/Describe.h"
#include "platform/interface/Interface.h"
#include "platform/rendering/Rendering.h"
#include "presentation/MenuSounds.h"
#include "tournaments/CupPlan.h"
#include "tournaments/Tournaments.h"

void CTournamentPopup::SetData(const std::string& title, const std::string& information) {
    MatchPages::WriteText(m_Title, title);
    MatchPages::WriteText(m_Information, CUtilities::ToUpper(information));
    MatchPages::Show(m_FlashImage, title == "CONGRATULATIONS!");
    const auto* cup = Tournaments::CurrentCup();
    if (cup && m_TrophyImage) m_TrophyImage->Shown = Load<Sprite>(cup->Trophy);
}
void CTournamentPopup::OnCancelClick() {
    MenuSounds::PlayClick();
    VQ_UIManager::Instance()->HidePage(m_PageId);
}

DESCRIBE(CTournamentPopup, m_Title, m_Information, m_FlashImage, m_TrophyImage)
DESCRIBE_ACTIONS(CTournamentPopup, OnCancelClick)
