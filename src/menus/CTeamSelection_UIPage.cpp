/*
 * Rates teams by the skills of their players and shows two teams side by side with name, flag,
 * banner and figure. ShowTeam fills in what is at hand and then starts ShowRating, which waits for
 * RateTeam and writes the labels of one side. The flag `isUser` picks the side throughout, and
 * each side remembers its latest request, so that a late result for an earlier choice is dropped.
 */
#include "menus/CTeamSelection_UIPage.h"
#include "data/CGameSettings_Match.h"
#include "data/CGameSettings_Sides.h"
#include "data/DataManager.h"
#include "data/PlayerAttributeDifficultyConfig.h"
#include "economy/PlayerCard.h"
#include "foundation/CUtilities_Text.h"
#include "foundation/ModeEnums.h"
#include "match_screens/MatchPages.h"
#include "menus/FigurePicture.h"
#include "platform/core/Describe.h"
#include "platform/interface/Interface.h"
#include "platform/rendering/Rendering.h"

Task<TeamAttribute> CTeamSelection_UIPage::GetTeamAttribute(int teamId) const {
    // Here the upgrades depend on whether the id is that of the user's team, while ShowRating goes
    // by the side on which the team stands.
    return RateTeam(teamId, m_TotalPlayerInTeam, teamId == CGameSettings::UserTeamID());
}
Task<TeamAttribute> RateTeam(int teamId, int playerCount, bool isUsers) {
    // At least 1, because the sums are divided by this number.
    const int counted = std::max(1, playerCount);
    auto players = DataManager::Instance()->GetPlayersOfTeam(teamId);
    // Only ever shortens the list: a team with fewer players keeps its size and is not padded with
    // empty ids.
    players.resize(std::min(players.size(), static_cast<size_t>(counted)));
    float batting = 0, bowling = 0, fielding = 0;
    for (const int id : players)
        if (const auto worth = FindSkills(id, isUsers)) {
            batting += worth->m_Batting.GetOverAllBatting();
            bowling += worth->m_Bowling.GetOverAllBowling();
            fielding += worth->m_Fielding.GetOverAllFielding();
        }
    // Rounded as on the other pages that show this rating.
    const auto mean = [counted](float sum) { return std::round(sum / static_cast<float>(counted)); };
    // A player without skills adds nothing to the sums, yet the divisor stays the same. With 11
    // counted and ten players at 80, the mean is 800 / 11 = 72.7, shown as 73.
    TeamAttribute rating{0, mean(batting), mean(bowling), mean(fielding)};
    // Built from the rounded means and not rounded itself: 80, 75 and 71 give 75.33.
    rating.m_OverAll = (rating.m_Batting + rating.m_Bowling + rating.m_Fielding) / 3;
    co_return rating;
}

namespace {
// Labels that the layout lacks are skipped. The overall rating is not written here.
void Write(const TeamAttribute& rating, const Ref<Label>& batting, const Ref<Label>& bowling, const Ref<Label>& fielding) {
    for (const auto& [label, value] :
         {std::pair(batting, rating.m_Batting), {bowling, rating.m_Bowling}, {fielding, rating.m_Fielding}})
        if (label) label->Text = Describing::NumberToText(value);
}
} // namespace
void CTeamSelection_UIPage::SetPlayerTeamAttributes(const TeamAttribute& rating) {
    Write(rating, User_TeamBattingLevel_Text, User_TeamBowlingLevel_Text, User_TeamFieldingLevel_Text);
}
void CTeamSelection_UIPage::SetOpponentTeamAttributes(const TeamAttribute& rating) {
    Write(rating, Opponent_TeamBattingLevel_Text, Opponent_TeamBowlingLevel_Text, Opponent_TeamFieldingLevel_Text);
}
std::shared_ptr<const Sprite> CTeamSelection_UIPage::GetTeamBannerSpriteByID(int teamId) const {
    // If a team is listed twice, the first row wins.
    const auto row = std::ranges::find(m_TeamBannersInfo, teamId, &TeamBannersData::TeamID);
    return row == m_TeamBannersInfo.end() ? nullptr : row->TeamBannerImg;
}
// Both lists share their order, so one index fits the id and the name. They are emptied first,
// which lets a caller fill the same lists again.
void CTeamSelection_UIPage::ListTeams(std::vector<int>& ids, std::vector<std::string>& names) {
    ids.clear();
    names.clear();
    for (const auto& team : DataManager::Instance()->teamsData) {
        ids.push_back(team->ID);
        names.push_back(team->ScoreboardName);
    }
}
// The request is noted before the wait and compared after it. If the user picks team 3 and then
// team 5, the rating of team 3 meets a request for 5 and is discarded. The two sides have separate
// requests and do not cancel each other.
Task<> CTeamSelection_UIPage::ShowRating(bool isUser, int teamId) {
    const Ref<CTeamSelection_UIPage> self(this);
    (isUser ? RatingRequestUserTeamId : RatingRequestOpponentTeamId) = teamId;
    const auto rating = co_await RateTeam(teamId, m_TotalPlayerInTeam, isUser);
    // The user may have chosen another team while this rating was computed.
    if (!self || teamId != (isUser ? self->RatingRequestUserTeamId : self->RatingRequestOpponentTeamId)) co_return;
    if (isUser)
        self->SetPlayerTeamAttributes(rating);
    else
        self->SetOpponentTeamAttributes(rating);
}

void TwoTeamsPage::ShowTeam(bool isUser, int teamId, const std::string& name) {
    const auto data = DataManager::Instance();
    MatchPages::WriteText(isUser ? My_Team_Text : Opponent_Team_Text, CUtilities::ToUpper(name));
    if (const auto icon = isUser ? m_PlayerIcon : m_OpponentIcon) icon->Shown = data->GetTeamIconByID(teamId);
    if (const auto banner = isUser ? m_PlayerBanner : m_OpponentBanner) {
        banner->Shown = GetTeamBannerSpriteByID(teamId);
        // Without a sprite the picture is switched off, so the banner of the team shown before
        // does not remain.
        banner->SetEnabled(banner->Shown != nullptr);
    }
    (isUser ? ShownUserTeamId : ShownOpponentTeamId) = teamId;
    // In quick matches the user's team is the own squad, whose looks are saved for the pictures at the next start of the game.
    if (const std::string kit = MatchPages::KitNameOf(ShownUserTeamId); isUser && m_PlayerFigure && !kit.empty())
        m_PlayerFigure->Show(ShownUserTeamId, kit, CGameSettings::m_CurrentTeamIdMode == CGameSettings::TeamIdMode::QuickMatch);
    // The opponent's kit name is derived from both teams, so this runs for either side: a new user
    // team can change what the opponent wears. An empty kit name leaves the figure untouched.
    if (const std::string kit = MatchPages::KitNameOf(ShownOpponentTeamId, ShownUserTeamId); m_OpponentFigure && !kit.empty())
        m_OpponentFigure->Show(ShownOpponentTeamId, kit, false);
    // Not awaited, so the labels keep their former numbers until the new rating arrives.
    ShowRating(isUser, teamId);
}

DESCRIBE(TeamBannersData, TeamID, TeamBannerImg)
DESCRIBE(CTeamSelection_UIPage, Opponent_Team_Text, My_Team_Text, Opponent_TeamBattingLevel_Text, Opponent_TeamBowlingLevel_Text,
         Opponent_TeamFieldingLevel_Text, User_TeamBattingLevel_Text, User_TeamBowlingLevel_Text, User_TeamFieldingLevel_Text,
         m_TotalPlayerInTeam, m_TeamBannersInfo)
DESCRIBE(TwoTeamsPage, m_PlayerIcon, m_OpponentIcon, m_PlayerBanner, m_OpponentBanner, m_PlayerFigure, m_OpponentFigure)
