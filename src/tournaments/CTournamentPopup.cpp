#include "tournaments/CTournamentPopup.h"

#include "data/CGameSettings_Match.h"
#include "data/ModeEnums.h"
#include "foundation/CUtilities_Text.h"
#include "foundation/VQ_UIManager.h"
#include "match_screens/MatchPages.h"
#include "platform/core/Describe.h"
#include "platform/interface/Interface.h"
#include "platform/rendering/Rendering.h"
#include "presentation/MenuSounds.h"

void CTournamentPopup::SetData(const std::string& title, const std::string& information) {
    MatchPages::Write(m_Title, title);
    MatchPages::Write(m_Information, CUtilities::ToUpper(information));
    if (title == "RELEGATED!" || title == "DRAW!" || title == "CONGRATULATIONS!") MatchPages::Show(m_FlashImage, title == "CONGRATULATIONS!");
    using enum CGameSettings_TeamIdMode;
    const auto show = [this](const Cup& cup) {
        if (m_TrophyImage) m_TrophyImage->Shown = cup;
    };
    switch (CGameSettings::m_CurrentTeamIdMode) {
    case WorldCup2019RR:
    case Vadudo_Dov_Round_Robin: return show(m_WorldCup2019Trphy);
    case T20WorldCup2016GM: return show(m_T20WorldCup2016Trophy);
    case ChampionsTrophy2013: return show(m_ChampionsTrophy2013Trophy);
    case ChampionsTrophy2022: return show(m_ChampionsTrophy2022Trophy);
    default: return;
    }
}
void CTournamentPopup::OnCancelClick() {
    MenuSounds::Button();
    VQ_UIManager::Instance()->HidePage(m_PageId);
}

DESCRIBE(CTournamentPopup, m_Title, m_Information, m_FlashImage, m_TrophyImage, m_WorldCup2019Trphy, m_T20WorldCup2016Trophy,
         m_ChampionsTrophy2013Trophy, m_ChampionsTrophy2022Trophy)
DESCRIBE_ACTIONS(CTournamentPopup, OnCancelClick)
