#include "tournaments/CTournamentTeamSelection.h"

#include "data/CGameSettings_Cards.h"
#include "data/CGameSettings_Match.h"
#include "data/CGameSettings_Progress.h"
#include "data/CGameSettings_Sides.h"
#include "data/DataManager.h"
#include "flow/CGameFSM.h"
#include "flow/CGameState.h"
#include "foundation/CUtilities_Text.h"
#include "foundation/ModeEnums.h"
#include "foundation/NumberAndNoun.h"
#include "match_screens/MatchPages.h"
#include "menus/FigurePicture.h"
#include "menus/SquadPages.h"
#include "platform/core/Describe.h"
#include "platform/interface/Interface.h"
#include "presentation/MenuSounds.h"
#include "tournaments/CWorldTour.h"
#include "tournaments/CupPlan.h"
#include "tournaments/Tournaments.h"
#include <fmt/format.h>

namespace S = CGameSettings;
using MatchPages::Show, MatchPages::WriteText;

namespace {
constexpr std::array<int16_t, 5> OversChoices{2, 5, 10, 20, 50};
int16_t PowerPlayOversFor(int16_t overs) {
    return overs == 2 ? 1 : overs == 5 || overs == 10 || overs == 20 ? 2 : overs == 50 ? 3 : 0;
}
// The duration of a match, in which both teams bowl all overs. A ball takes a quarter of a minute.
std::string MatchDurationText(int overs) {
    const int minutes = overs * 2 * 6 / 4;
    return minutes < 60    ? NumberAndNoun(minutes, "minute")
           : minutes == 60 ? "an hour"
                           : fmt::format("{:.1f} hours", minutes / 60.0f);
}
} // namespace

void CTournamentTeamSelection::Init() {
    CTeamSelection_UIPage::Init();
    TeamIds = Tournaments::Sides(S::m_CurrentTournamentMode);
    if (m_OversTabList) {
        const auto tabs = m_OversTabList->Children();
        for (size_t i = 0; i < tabs.size() && i < OversChoices.size(); ++i)
            tabs[i]->SetActive(IsOversChoiceAvailable(OversChoices[i]));
    }
    const bool isBack = HasUserComeBack();
    ResetOversPanel(isBack ? m_Overs : AffordableDefaultOvers());
    ShowTeamTiles();
    if (TeamIds.empty()) return;
    for (const int proposed : {isBack ? m_SelectedTeamID : 0, S::QuickMatchTeamID(), S::UserTeamID(), TeamIds.front()})
        if (std::ranges::count(TeamIds, proposed) > 0) return SetDataForSelectedTeam(proposed);
}
Task<> CTournamentTeamSelection::ShowTeamTiles() {
    if (!m_SideList || !m_SideTile) co_return;
    const Ref<CTournamentTeamSelection> self(this);
    SquadPages::DestroyChildren(m_SideList);
    m_Tiles.clear();
    for (const int id : TeamIds) {
        const auto team = DataManager::Instance()->GetTeamDataByID(id, S::TeamIdMode::DefaultMode);
        if (!team) continue;
        const auto tile = MatchPages::AddRow<CTournamentSideTile>(m_SideTile, m_SideList);
        tile->TeamId = id;
        tile->Object().Name = team->Name;
        tile->OnClicked = [this, id] {
            MenuSounds::PlayClick();
            SetDataForSelectedTeam(id);
        };
        MatchPages::ShowFlag(tile->m_Flag, id);
        WriteText(tile->m_Name, team->ScoreboardName);
        m_Tiles.push_back(tile);
    }
    for (const auto& tile : std::vector(m_Tiles)) {
        const int overall = co_await S::GetTeamStrength(tile->TeamId);
        if (!self) co_return;
        if (tile) WriteText(tile->m_Overall, overall);
    }
}
int16_t CTournamentTeamSelection::AffordableDefaultOvers() const {
    const auto* cup = Tournaments::CurrentCup();
    const auto usual = static_cast<int16_t>(m_DefaultSelectedOver);
    if (!cup) return usual;
    const int balance = cup->IsInCash ? S::GetUserPremiumCurrency() : S::GetUserCurrency();
    int longest = cup->Overs.front();
    for (const int overs : cup->Overs) // the prize is only paid at the end, so the user must be able to pay for all matches
        if (overs <= usual && Tournaments::TotalFeesToWinCup(*cup, overs) <= balance) longest = overs;
    return static_cast<int16_t>(longest);
}
bool CTournamentTeamSelection::IsOversChoiceAvailable(int16_t overs) const {
    const auto* cup = Tournaments::CurrentCup();
    return !cup || std::ranges::count(cup->Overs, overs) > 0;
}
void CTournamentTeamSelection::OnArrow(Ref<SceneObject> arrow) {
    MenuSounds::PlayClick();
    if (TeamIds.empty()) return;
    const auto at = static_cast<size_t>(std::ranges::find(TeamIds, m_SelectedTeamID) - TeamIds.begin());
    SetDataForSelectedTeam(TeamIds[(at + (arrow->SiblingIndex() == 1 ? 1 : TeamIds.size() - 1)) % TeamIds.size()]);
}
void CTournamentTeamSelection::SetDataForSelectedTeam(int teamId) {
    m_SelectedTeamID = teamId;
    const auto team = DataManager::Instance()->GetTeamDataByID(teamId, S::TeamIdMode::DefaultMode);
    if (!team) return;
    WriteText(My_Team_Text, CUtilities::ToUpper(team->Name));
    MatchPages::ShowFlag(m_Flag, teamId);
    if (m_Figure) m_Figure->Show(teamId, CUtilities::ToLower(team->AssetExtension), false);
    ShowRating(true, teamId);
    for (const auto& tile : m_Tiles) Show(tile->m_Chosen, tile->TeamId == teamId);
}

void CTournamentTeamSelection::OnOversTab(Ref<Toggle> tab) {
    SetOvers(OversChoices[std::min(static_cast<size_t>(tab->Object().SiblingIndex()), OversChoices.size() - 1)], tab->Value());
}
void CTournamentTeamSelection::SetOvers(int16_t overs, bool isOn) {
    if (isOn) m_Overs = overs;
    if (isOn)
        WriteText(m_Note, "A match takes about <color=accent>" + MatchDurationText(overs) +
                              "</color>. Side and length stay the same to the end");
    if (const auto* cup = Tournaments::CurrentCup(); cup && isOn) {
        const int match = Tournaments::MatchFeeOf(*cup, "QUALIFIER", overs), all = Tournaments::TotalFeesToWinCup(*cup, overs);
        const bool isShort = cup->IsInCash && all > S::GetUserPremiumCurrency();
        const std::string end = std::to_string(all) + " to the end";
        WriteText(m_Cost, "The first match costs " + std::to_string(match) +
                              (cup->IsInCash ? " cash, the cup " : " coins, the cup ") +
                              (isShort ? "<color=bad>" + end + ", more than you have</color>" : end));
    }
    const auto tabs = m_OversTabList ? m_OversTabList->InChildren<Toggle>() : std::vector<Ref<Toggle>>();
    if (m_PlayButton)
        m_PlayButton->IsUsable = tabs.empty() || std::ranges::any_of(tabs, [](const auto& tab) { return tab->Value(); });
}
void CTournamentTeamSelection::ResetOversPanel(int16_t overs) {
    const auto tabs = m_OversTabList ? m_OversTabList->Children() : std::vector<Ref<SceneObject>>();
    for (size_t i = 0; i < tabs.size() && i < OversChoices.size(); ++i)
        if (const auto tab = tabs[i]->Get<Toggle>()) tab->SetSilently(OversChoices[i] == overs);
    SetOvers(overs, true);
}

void CTournamentTeamSelection::SaveTeamAndOvers() {
    auto& game = *GameFSM();
    const auto* cup = Tournaments::CurrentCup();
    S::SetUserTeamID(m_SelectedTeamID);
    if (!cup) return;
    if (const auto& tour = Tournaments::CurrentTour(game, *cup)) {
        tour->m_Overs = m_Overs;
        tour->m_PowerPlayOvers = PowerPlayOversFor(m_Overs);
        tour->m_UserTeamId = m_SelectedTeamID;
    }
    Tournaments::SaveProgress(game, *cup);
    game.SetAllPlayerAndTeamData();
}
void CTournamentTeamSelection::OnPlayButtonClicked() {
    SaveTeamAndOvers();
    MenuSounds::PlayClick();
    GameFSM()->SetInitialPlaying11(S::UserTeamID());
    GameFSM()->DisplayTournamentNextPage();
    S::SetTournamentTeamSelection(false);
}

DESCRIBE(CTournamentSideTile, m_Flag, m_Name, m_Overall, m_Chosen)
DESCRIBE_ACTIONS(CTournamentSideTile, OnClick)
DESCRIBE(CTournamentTeamSelection, m_DefaultSelectedOver, m_OversTabList, m_PlayButton, m_Flag, m_Figure, m_SideTile, m_SideList,
         m_Cost, m_Note)
DESCRIBE(CVplTeamSelection)
DESCRIBE_ACTIONS(CTournamentTeamSelection, OnArrow, OnOversTab, OnPlayButtonClicked)
