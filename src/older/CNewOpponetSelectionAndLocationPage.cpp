#include "older/CNewOpponetSelectionAndLocationPage.h"

#include "data/CGameSettings_Match.h"
#include "data/CGameSettings_Screens.h"
#include "data/CGameSettings_Sides.h"
#include "data/CQBTeam.h"
#include "data/CQBTeamEnums.h"
#include "data/CQBTeamManagement.h"
#include "flow/CGameFSM.h"
#include "match_screens/MatchPages.h"
#include "platform/core/Describe.h"
#include "platform/core/Time.h"
#include "platform/interface/Interface.h"
#include "platform/rendering/Rendering.h"

namespace {
constexpr std::array OverOptions{2, 5, 10, 20};
COvers LengthOfShortestMatch() {
    COvers length;
    length.m_NumberOfOver = 2;
    length.m_PowerPlayOver = 1;
    return length;
}
} // namespace

void CNewOpponetSelectionAndLocationPage::Start() {
    m_ListTeamsData.clear();
    if (const auto& teams = GameFSM()->m_TeamData)
        for (const auto& team : teams->ListOfTeams())
            if (team->m_ModeType() == CQBTeam::ETeamModeType::QPL) m_ListTeamsData.push_back(team);
    OnOverSelectionButtonClick(2);
    playerTeamId = CGameSettings::UserTeamID();
    opponentTeamId = 40001;
    ShowTeamName(m_userTeamName, playerTeamId);
    ShowTeamName(m_oppentTeamName, opponentTeamId);
}
void CNewOpponetSelectionAndLocationPage::ShowTeamName(const Ref<Label>& label, int teamId) {
    for (const auto& team : m_ListTeamsData)
        if (team->ID() == teamId) return MatchPages::WriteText(label, team->TeamName());
}
void CNewOpponetSelectionAndLocationPage::OnOverSelectionButtonClick(int count) {
    for (const auto& image : m_lstOfOversImage) image->Shown = normalSprite;
    over = LengthOfShortestMatch();
    const auto at = static_cast<size_t>(std::ranges::find(OverOptions, count) - OverOptions.begin());
    if (at >= OverOptions.size() || at >= m_ListNoOfOversTest.size()) return;
    over = m_ListNoOfOversTest[at];
    if (at < m_lstOfOversImage.size()) m_lstOfOversImage[at]->Shown = pressSprite;
}
void CNewOpponetSelectionAndLocationPage::oversClicked(int button) {
    const std::array images{over1, over2, over3, over4};
    for (const auto& image : images)
        if (image) image->Tint = black;
    if (button < 0 || button >= std::ssize(images)) return;
    const auto at = static_cast<size_t>(button);
    if (images[at]) images[at]->Tint = green;
    overs = static_cast<uint8_t>(OverOptions[at]);
}
void CNewOpponetSelectionAndLocationPage::ChangeOpponentBy(int by) {
    const int count = static_cast<int>(m_ListTeamsData.size());
    // Tries every team at most once, because the list may contain only the user's own team.
    for (int i = 0; i < count; ++i) {
        currentselectedID = (currentselectedID + by + count) % count;
        const auto& team = m_ListTeamsData[static_cast<size_t>(currentselectedID)];
        if (team->ID() == playerTeamId) continue;
        opponentTeamId = team->ID();
        return MatchPages::WriteText(m_oppentTeamName, team->TeamName());
    }
}
void CNewOpponetSelectionAndLocationPage::OnNextButtonClicked() {
    if (playerTeamId != -1 && opponentTeamId != -1)
        GameFSM()->TeamSelectionNextButtonClicked(playerTeamId, opponentTeamId, 1,
                                                  std::make_shared<COvers>(LengthOfShortestMatch()));
    CGameSettings::QuickstartTimimg = std::to_string(Time::RealNow());
}

DESCRIBE(CNewOpponetSelectionAndLocationPage, m_ListNoOfOversTest, m_lstOfOversImage, normalSprite, pressSprite, over1, over2,
         over3, over4, m_userTeamName, m_oppentTeamName)
DESCRIBE_ACTIONS(CNewOpponetSelectionAndLocationPage, OnTeamNext_ButtonClick, OnTeamPervious_ButtonClick, OnNextButtonClicked,
                 OnBackButtonClick)
