#include "menus/CPlayerSelectionTile.h"
#include "data/CQBModelPlayer.h"
#include "data/CQBModelPlayerEnums.h"
#include "data/DataManager.h"
#include "data/ExtensionMethods_Players.h"
#include "economy/PlayerCard.h"
#include "flow/CGameFSM.h"
#include "foundation/MenuRecords.h"
#include "match_screens/MatchPages.h"
#include "menus/SquadPages.h"
#include "platform/core/Describe.h"

using MatchPages::Show, MatchPages::WriteText;
using Role = CQBModelPlayer_EPlayerType;

namespace {
constexpr const char* WicketKeeperMark = "(WK)";
void Remove(std::string& text, std::string_view mark) {
    for (size_t at; (at = text.find(mark)) != std::string::npos;) text.erase(at, mark.size());
}
} // namespace

void CPlayerSelectionTile::Initialize(const PlayerCard& card, Colour teamColour) {
    if (m_OverSeasIcon) m_OverSeasIcon->Tint = teamColour;
    for (size_t i = 1; i < m_ImageSelectionElements.size(); ++i)
        if (m_ImageSelectionElements[i].m_ChangeColor) m_ImageSelectionElements[i].m_UnSelectedColor = teamColour;
    OnUnselect(false);
    UpdatePlayerDetails(card);
}
void CPlayerSelectionTile::UpdatePlayerDetails(const PlayerCard& card) {
    const auto model = SquadPages::FindPlayer(card.m_PlayerId);
    std::string name = model ? model->m_strPlayerName : card.m_PlayerName;
    for (const char* mark : {"(C)", WicketKeeperMark, "(C&WK)"}) Remove(name, mark);
    WriteText(m_TxtPlayerName, name);
    m_IsSelected = false;
    const auto game = CGameFSM::S_FSM;
    if (m_PlayerTypeIcon) m_PlayerTypeIcon->Shown = game->GetPlayerTypeIcon(card.m_playerType);
    if (m_Face) m_Face->Shown = game->GetPlayerImageById(card.m_PlayerId);
    const bool isAllRounder = card.m_playerType == Role::AllRounder;
    for (const auto& object : {m_AllRounderObj, m_AllRounderScorePanel}) Show(object, isAllRounder);
    if (m_TxtPlayerDetails) m_TxtPlayerDetails->Object().SetActive(!isAllRounder);

    const auto record = DataManager::Instance()->GetPlayerDataById(card.m_PlayerId);
    if (m_OverSeasIcon) m_OverSeasIcon->Object().SetActive(record && record->IsOverseas);
    const std::string bats = record ? ExtensionMethods::GetBatsmanHandnessText(*record) : "";
    const std::string bowls = model ? ExtensionMethods::GetBowlerTypeString(*model) : "";
    if (isAllRounder) {
        WriteText(m_TxtAllRounderBatsman, bats);
        WriteText(m_TxtAllRounderBowler, bowls);
        WriteText(m_TxtAllRounderScore2, card.GetBowlingScore());
        WriteText(m_TxtOverallAttributes, card.GetBattingScore());
        WriteText(m_TxtSkill, "BAT");
    } else if (card.m_playerType == Role::Bowler) {
        WriteText(m_TxtPlayerDetails, bowls);
        WriteText(m_TxtOverallAttributes, card.GetBowlingScore());
        WriteText(m_TxtSkill, "BOWL");
    } else if (card.m_playerType == Role::Batsman || card.m_playerType == Role::WicketKeeper) {
        WriteText(m_TxtPlayerDetails, bats);
        WriteText(m_TxtOverallAttributes, card.GetBattingScore());
        WriteText(m_TxtSkill, "BAT");
    }
}
void CPlayerSelectionTile::ScaleBackground(float scale) {
    if (!m_ImageSelectionElements.empty()) m_ImageSelectionElements.front().m_Image->Object().SetLocalScale({scale, 1, 1});
}
void CPlayerSelectionTile::OnSelect(bool doScaling) {
    CUiUpdateButtonElements::OnSelect(doScaling);
    ScaleBackground(1.05f);
    m_IsSelected = true;
}
void CPlayerSelectionTile::OnUnselect(bool doScaling) {
    CUiUpdateButtonElements::OnUnselect(doScaling);
    ScaleBackground(1);
    m_IsSelected = false;
}

void CPlaying11SelectionTile::UpdatePlayerDetails(const PlayerCard& card) {
    CPlayerSelectionTile::UpdatePlayerDetails(card); // writes the name without the mark (WK)
    if (m_ForceShowWicketKeeperIcon && m_PlayerTypeIcon)
        m_PlayerTypeIcon->Shown = CGameFSM::S_FSM->GetPlayerTypeIcon(Role::Batsman);
    else if (card.m_playerType == Role::WicketKeeper && m_TxtPlayerName)
        m_TxtPlayerName->Text += std::string(" ") + WicketKeeperMark;
}
void CPlaying11SelectionTile::SetCaptainDisplay(const PlayerCard& card) { Show(m_CaptainObj, card.m_IsCaptain); }

DESCRIBE(CPlayerSelectionTile, m_TxtPlayerName, m_TxtOverallAttributes, m_TxtSkill, m_TxtPlayerDetails, m_PlayerTypeIcon, m_Face,
         m_OverSeasIcon, m_AllRounderObj, m_AllRounderScorePanel, m_TxtAllRounderBatsman, m_TxtAllRounderBowler,
         m_TxtAllRounderScore2)
DESCRIBE(CPlaying11SelectionTile, m_CaptainObj)
