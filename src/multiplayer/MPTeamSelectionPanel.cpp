/*
 * Lets the user pick a team for an online match from a ring of flags and then starts the search
 * for an opponent. Init turns the ring to a proposed team and clears the selection; the next fixed
 * step notices the difference and fills in the name, the levels and the border. From then on the
 * ring is the source of the choice, and m_SelectedTeamID follows it. Confirming stores the team,
 * starts matchmaking and changes the state.
 */
#include "multiplayer/MPTeamSelectionPanel.h"

#include "data/CGameSettings_Match.h"
#include "data/CGameSettings_Online.h"
#include "data/DataManager.h"
#include "flow/CGameFSM.h"
#include "flow/CGameFSMEnums.h"
#include "flow/CGameState.h"
#include "foundation/CGenericDB.h"
#include "foundation/CUtilities_Text.h"
#include "foundation/EUIPageId.h"
#include "foundation/ModeEnums.h"
#include "foundation/ModeInfo.h"
#include "foundation/VQ_UIManager.h"
#include "match/CGameModuleHandler.h"
#include "match_screens/MatchPages.h"
#include "multiplayer/MatchMakingController.h"
#include "multiplayer/TeamPickers.h"
#include "platform/core/Describe.h"
#include "platform/interface/Interface.h"
#include "platform/storage/Storage.h"
#include "presentation/MenuSounds.h"
#include "services/PlayfabManager.h"

namespace S = CGameSettings;
constexpr const char* ChosenTeamKey = "OnlineTeam";

int MPTeamSelectionPanel::TeamIdAt(int teamIndex) const {
    const auto& teams = DataManager::Instance()->teamsData;
    return teamIndex >= 0 && teamIndex < std::ssize(teams) ? teams[static_cast<size_t>(teamIndex)]->ID : -1;
}
void MPTeamSelectionPanel::Awake() {
    CTeamSelection_UIPage::Awake();
    // The ring and the flag list drive each other: picking a flag turns the ring, and a ring that
    // has come to rest scrolls the flags.
    m_CircularList->Filled.Add(this, [this](const Ref<SceneObject>& box, int content) { ShowFlagInBox(box, content); });
    m_Flags->SelectedTeamChanged = [ring = m_CircularList](int side) { ring->Select(side); };
    m_CircularList->Settled.Add(this, [flags = m_Flags](int side) { flags->ScrollTo(side); });
}
void MPTeamSelectionPanel::ShowFlagInBox(Ref<SceneObject> box, int content) {
    const auto flags = box->InChildren<Picture>();
    if (!flags.empty()) flags.back()->Shown = DataManager::Instance()->GetTeamIconByID(TeamIdAt(content));
}
// Proposes the team that the user has chosen last. For a new user, the team depends on the user's id, so that two new users
// rarely meet with the same team.
int MPTeamSelectionPanel::FindPreselectedTeamIndex() const {
    constexpr std::array equals{40009, 40010, 40011, 40012, 40014, 40015, 40089}; // teams of about the same strength
    // The remainder picks one of the 7 entries, the same one for the same id: a hash of 16 leaves
    // 2, which gives 40011. A stored choice takes precedence over it, and an id that is not among
    // the teams leads to index 0.
    const int drawn = equals[std::hash<std::string>()(PlayfabManager::PlayfabId) % equals.size()];
    const auto& teams = DataManager::Instance()->teamsData;
    const auto known =
        std::ranges::find(teams, Preferences::Get(ChosenTeamKey, drawn), [](const auto& team) { return team->ID; });
    return known == teams.end() ? 0 : static_cast<int>(known - teams.begin());
}
void MPTeamSelectionPanel::Init() {
    int shown = FindPreselectedTeamIndex();
    // Taken before the next lines can replace shown, because OnConfirmButtonClicked compares with
    // the proposal to decide whether to store the choice.
    PreselectedTeamId = TeamIdAt(shown);
    if (HasUserComeBack() && m_SelectedTeamID > 0)
        shown = std::max(0, DataManager::GetIndexOfFrom(DataManager::Instance()->teamsData, m_SelectedTeamID));
    m_Flags->lastSelectedPanID = shown;
    CTeamSelection_UIPage::Init();
    TeamNames.clear();
    for (const auto& team : DataManager::Instance()->teamsData) TeamNames.push_back(team->Name);
    // Reset after the check above has used the old value. 0 stands for no selection, so
    // OnFixGameUpdate selects afresh, and confirming has no effect until it has done so.
    m_SelectedTeamID = 0;
    m_CircularList->SetContentCount(static_cast<int>(TeamNames.size()));
    m_CircularList->Select(shown);
}
void MPTeamSelectionPanel::DeInit() {
    CTeamSelection_UIPage::DeInit();
    m_PreviousSelectedBox = {};
}
void MPTeamSelectionPanel::OnFixGameUpdate(float a_fDeltaTime) {
    CTeamSelection_UIPage::OnFixGameUpdate(a_fDeltaTime);
    const auto centre = m_CircularList->Centre();
    if (centre && TeamIdAt(m_CircularList->ContentIndexOf(centre)) != m_SelectedTeamID) SetDataForSelectedTeam(centre);
}
void MPTeamSelectionPanel::SetDataForSelectedTeam(Ref<SceneObject> box) {
    const int at = m_CircularList->ContentIndexOf(box);
    m_SelectedTeamID = TeamIdAt(at);
    if (m_SelectedTeamID < 0) return;
    MatchPages::WriteText(My_Team_Text, CUtilities::ToUpper(TeamNames.at(static_cast<size_t>(at))));
    ShowTeamSkillLevels(m_SelectedTeamID);
    if (m_PreviousSelectedBox) m_PreviousSelectedBox->Get<Picture>()->Border = ThemeColour("edge");
    box->Get<Picture>()->Border = m_SelectedColor;
    m_PreviousSelectedBox = box;
}
Task<> MPTeamSelectionPanel::ShowTeamSkillLevels(int teamId) {
    const Ref<MPTeamSelectionPanel> self(this);
    const auto levels = co_await RateTeam(teamId, m_TotalPlayerInTeam, false); // the user's upgrades do not count online
    // The user may have turned the ring while the rating was awaited. A late result for another
    // team is dropped, so the levels belong to the team shown.
    if (self && self->m_SelectedTeamID == teamId)
        self->SetAttributes(levels.m_OverAll, levels.m_Batting, levels.m_Bowling, levels.m_Fielding);
}
// The overall value is ignored and passed on as 0. The others lose their fraction without
// rounding: 78.9 becomes 78.
void MPTeamSelectionPanel::SetAttributes(float, float batting, float bowling, float fielding) {
    SetPlayerTeamAttributes({0, std::trunc(batting), std::trunc(bowling), std::trunc(fielding)});
}

void MPTeamSelectionPanel::OnConfirmButtonClicked() {
    // the page has only just opened: the next fixed step selects the team in the ring's centre
    if (m_SelectedTeamID <= 0) return;
    if (MatchMakingController::IsConnectionTooSlow()) // a slow connection would end the match at once, for the opponent as well
        return CGenericDB::ShowMessage("SLOW CONNECTION", "Your connection is too slow for an online match now.");
    m_SelectedTeamID = TeamIdAt(m_CircularList->Selected()); // the ring may still be turning to the chosen team
    const auto game = CGameFSM::S_FSM;
    game->ModuleHandler()->LoadAllAssetsAsync();
    S::m_PlayerTeamIDForMultiplayer = m_SelectedTeamID;
    // A proposal that the user merely accepts is not stored, since FindPreselectedTeamIndex would
    // arrive at it again in the same way.
    if (m_SelectedTeamID != PreselectedTeamId) Preferences::Set(ChosenTeamKey, m_SelectedTeamID);
    MenuSounds::PlayClick();
    SetCurrentMode(ModeInfoOf(S::m_CurrentTeamIdMode).Mode);
    VQ_UIManager::Instance()->HidePage(EUIPageId::MAIN_MENU_PAGE);
    HidePage();
    MatchMakingController::Instance->StartMatchMaking(game->CurrentGameMode);
    // Records the current state before TransitionTo changes it, so that the match start state
    // knows the one from which the user came.
    if (const auto room = game->GetStateByTransitionEvent(CGameState_StateEvents::MULTIPAYER_MATCH_START_STATE))
        room->m_lastState = game->CurrentState;
    game->TransitionTo(CGameState_StateEvents::MULTIPLAYER_MATCH_MAKING_STATE);
}
void MPTeamSelectionPanel::OnCloseClicked() {
    HidePage();
    MatchMakingController::LogIncompleteMatch(AnalyticsParameters::EMultiplayerMatchDisconnectionReasons::team_selection_cancel);
    CGameFSM::S_FSM->ChangeStateToMultiplayerModeSelection();
}

DESCRIBE(MPTeamSelectionPanel, m_CircularList, m_Flags, m_SelectedColor)
DESCRIBE_ACTIONS(MPTeamSelectionPanel, OnConfirmButtonClicked, OnCloseClicked)
