/*
 * Shows a card for the user's team and one for the opponent, and finds the teams before and after
 * a given one in the page's list. The cards look teams up in the page's `teamData`, so `Init`
 * fills that list before it initialises them. Choices go both to the running game and to the
 * settings. Ratings arrive later than the rest of a card, through a coroutine that drops outdated
 * results.
 */
#include "menus/TeamSelectionPage.h"
#include <charconv>

#include "data/CGameSettings_Match.h"
#include "data/CGameSettings_Progress.h"
#include "data/CGameSettings_Sides.h"
#include "data/DataManager.h"
#include "flow/CGameFSM.h"
#include "foundation/CUtilities_Text.h"
#include "foundation/DebugUtils.h"
#include "match_screens/MatchPages.h"
#include "menus/CTeamSelection_UIPage.h"
#include "menus/FigurePicture.h"
#include "platform/core/Describe.h"
#include "platform/core/Random.h"
#include "platform/interface/Interface.h"
#include "presentation/MenuSounds.h"

using MatchPages::WriteText;

int Team::userId() { return CGameFSM::S_FSM->UserTeamID(); }
void Team::SetUserId(int teamId) {
    CGameFSM::S_FSM->SetUserTeamID(teamId);
    CGameFSM::S_FSM->m_NetsTeamID = teamId;
    SetTeamID(true, teamId);
}
int Team::opponentId() { return CGameFSM::S_FSM->OppositionTeamID(); }
void Team::SetOpponentId(int teamId) {
    CGameFSM::S_FSM->SetOppositionTeamID(teamId);
    SetTeamID(false, teamId);
}
// Writes the setting alone. Go through `SetUserId` or `SetOpponentId` to keep the running game in
// step with it.
void Team::SetTeamID(bool isUser, int teamId) {
    CGameSettings::SetTeamIdfor(isUser ? "CareerModeUserTeamId" : "CareerModeOpponentTeamId", teamId);
}

// The team must be in the page's list: `at` throws for an index outside it, and a negative index
// becomes a huge `size_t`, which is caught in the same way.
void Team::SetProfileInformation(int teamId) {
    const auto& team = *Teams().at(static_cast<size_t>(DataManager::GetIndexOfFrom(Teams(), teamId)));
    WriteText(name, CUtilities::ToUpper(team.Name));
    if (icone) icone->Shown = DataManager::Instance()->GetTeamIconByID(teamId);
    if (figure) figure->Show(teamId, CUtilities::ToLower(team.AssetExtension), false);
    if (batting) ShowRatingWhenComputed(teamId);
}
Task<> Team::ShowRatingWhenComputed(int teamId) {
    const Ref<Team> self(this);
    // Noted before the wait, so that a later request overwrites it. If team 3 and then team 5 are
    // requested, the rating of 3 finds 5 here and is dropped. `self` is tested as well, because
    // the card may be gone by then.
    RatingRequestTeamId = teamId;
    const auto rating = co_await RateTeam(teamId, 11, teamSelectionPage->MyProfile == self);
    // Cuts off the fraction instead of rounding: 78.9 is shown as 78.
    const auto whole = [](float level) { return static_cast<int>(level); };
    // The user may have chosen another team while this rating was computed.
    if (self && self->RatingRequestTeamId == teamId)
        self->SetAttributes(
            {whole(rating.m_OverAll), whole(rating.m_Batting), whole(rating.m_Bowling), whole(rating.m_Fielding)});
}
void Team::SetAttributes(const Attributes& ratings) {
    WriteText(batting, ratings.batting);
    WriteText(bowling, ratings.bowling);
    WriteText(fielding, ratings.fielding);
}

const QWTeamDataList& Team::Teams() const { return teamSelectionPage->teamData; }
// Wraps around: in a list of three, index 2 gives 3, which is past the end, so the first team
// follows. An empty list gives 0 before any element is read.
int Team::GetNextTeamId(int teamId) const {
    const auto& teams = Teams();
    const auto next = static_cast<size_t>(DataManager::GetIndexOfFrom(teams, teamId) + 1);
    return teams.empty() ? 0 : teams[next < teams.size() ? next : 0]->ID;
}
int Team::GetPreviousTeamId(int teamId) const {
    const auto& teams = Teams();
    const int index = DataManager::GetIndexOfFrom(teams, teamId);
    return teams.empty() ? 0 : index > 0 ? teams[static_cast<size_t>(index - 1)]->ID : teams.back()->ID;
}
// Does not wrap, unlike the two functions above. Index 4 gives the team at 3, and index 0 the one
// at 1. If the list has just one team, 1 is out of range and the result is 0.
int Team::GetSiblingTeamIdOf(int teamId) const {
    const auto& teams = Teams();
    const int index = DataManager::GetIndexOfFrom(teams, teamId);
    const auto sibling = static_cast<size_t>(index > 0 ? index - 1 : index + 1);
    return sibling < teams.size() ? teams[sibling]->ID : 0;
}
int Team::GetRandomOpponentId() const {
    std::vector<int> others;
    for (const auto& team : Teams())
        if (team->ID != userId()) others.push_back(team->ID);
    // Without another team, 0 is returned before a random number is drawn.
    return others.empty() ? 0 : others[static_cast<size_t>(Random::Shared().Between(0, static_cast<int>(others.size())))];
}

void TeamSelectionPage::Init() {
    VQ_UIPage::Init();
    teamData = DataManager::Instance()->teamsData;
    for (const auto& card : {MyProfile, OpponentProfile})
        if (card) card->Initialize();
}
void TeamSelectionPage::OnStart() {
    VQ_UIPage::OnStart();
    Assigne();
}
void TeamSelectionPage::Assigne() {
    if (selectButton)
        selectButton->Clicked.Add(this, [] {
            // No team ids are passed on here, so the choice must have been stored before the tap.
            MenuSounds::PlayClick();
            CGameFSM::S_FSM->OnLoginComplete();
        });
}

// The label is read at each tap, not when the handler is added, so a text changed later counts.
void CNewTeam::OnChangeUserTeamclicked() {
    n_Button->Clicked.Add(this, [this] {
        const auto labels = n_Button->Object().InChildren<Label>();
        if (labels.empty()) return;
        int id = 0;
        const std::string& text = labels.front()->Text;
        const auto [end, error] = std::from_chars(text.data(), text.data() + text.size(), id);
        // The whole text must be a number: "12" is accepted, while "12a" stops early and an empty
        // text gives an error, and both leave the user's team as it was.
        if (error == std::errc() && end == text.data() + text.size()) CGameSettings::SetUserTeamID(id);
        DebugUtils::Log("SwlTeamId:" + labels.front()->Object().Name + std::to_string(id));
        DebugUtils::Log("UserTeamId:" + std::to_string(CGameSettings::UserTeamID()));
    });
}

DESCRIBE(Team, teamSelectionPage, name, batting, bowling, fielding, icone, figure, next, previous)
DESCRIBE(TeamSelectionPage, selectButton, MyProfile, OpponentProfile)
DESCRIBE(CNewTeam, n_Button)
