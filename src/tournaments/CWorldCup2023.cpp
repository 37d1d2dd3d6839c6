#include "tournaments/CWorldCup2023.h"

#include "data/CGameSettings_Match.h"
#include "data/CGameSettings_Progress.h"
#include "data/CGameSettings_Sides.h"
#include "data/DataManager.h"
#include "data/QWTeamData.h"
#include "flow/CGameFSMEnums.h"
#include "flow/GameProgram.h"
#include "flow/MatchSetUp.h"
#include "foundation/CDebugSettings.h"
#include "foundation/CGenericDB.h"
#include "foundation/CUtilities_Text.h"
#include "foundation/DebugUtils.h"
#include "foundation/EUIPageId.h"
#include "foundation/GameModes.h"
#include "foundation/HorizontalScrollSnap.h"
#include "foundation/ModeEnums.h"
#include "foundation/ModeInfo.h"
#include "foundation/VQ_UIManager.h"
#include "match_screens/MatchPages.h"
#include "menus/UnfinishedMatches.h"
#include "platform/assets/Assets.h"
#include "platform/core/Describe.h"
#include "platform/interface/Interface.h"
#include "platform/rendering/Rendering.h"
#include "platform/storage/Storage.h"
#include "presentation/CGameSoundManager.h"
#include "presentation/MenuSounds.h"
#include "presentation/StadiumEnums.h"
#include "tournaments/LeaderboardHandler.h"
#include "tournaments/So_StadiamList.h"
#include "tournaments/WCLeaderboards.h"
#include "tournaments/WCRewardPanelController.h"
#include "tournaments/WorldCup2023TeamSelectionPanel.h"
#include "tournaments/WorldCupRows.h"

using MatchPages::Show, MatchPages::WriteText;
namespace S = CGameSettings;
using EUIPageId = VQ_UIPage_EUIPageId;

namespace {
std::string Today() { return CGameFSM::S_FSM->GetTodayDateInIST().Format("dd-MM"); }
std::string GroundKeyOf(const std::string& venue) { return venue.substr(0, venue.find_first_of(", ")); }

// For example "Country/Venue/Harbour" loads the picture "Pictures/harbour_afternoon".
std::shared_ptr<void> LoadVenuePicture(const std::string& path) {
    const std::string picture = "Pictures/" + CUtilities::ToLower(path.substr(path.rfind('/') + 1)) + "_afternoon";
    return std::const_pointer_cast<Sprite>(std::shared_ptr<const Sprite>(Load<Sprite>(picture)));
}
[[maybe_unused]] const bool areVenuePicturesRegistered = Assets::AddGenerator(typeid(Sprite), "Country/Venue/", LoadVenuePicture);
} // namespace

std::string WorldCupRows::NameOfSide(int teamId) {
    const auto team = teamId ? DataManager::Instance()->GetTeamDataByID(teamId, S::TeamIdMode::DefaultMode) : nullptr;
    return team ? CUtilities::ToUpper(team->ScoreboardName) : "TBD";
}
Ref<CWorldCup2023> WorldCupRows::FindPage() {
    return VQ_UIManager::Instance()->GetPage<CWorldCup2023>(EUIPageId::WorldCup_2023_Page);
}

// --- The page of the world cup

void CWorldCup2023::Awake() {
    VQ_UIPage::Awake();
    GameFSM()->m_OnFetchDateInit.Add(this, [this](DateTime) { HasNewDate = true; });
    ShowDebugDate();
}
void CWorldCup2023::ShowDebugDate() {
    if (CDebugSettings::Instance) WriteText(txt_date, CDebugSettings::Instance->debug_TodayDate.Format("dd-MM-yyyy"));
}
void CWorldCup2023::Init() {
    VQ_UIPage::Init();
    SetCurrentMode(CGameFSM_EGameMode::WorldCup23);
    if (!SO_WorldCup23Data::Shared().LoadWorldCup2023Data()) {
        CGenericDB::ShowMessage("WORLD CUP", "The matches could not be read. Please try again later.");
        return DeInit();
    }
    DataManager::Instance()->LoadTeamDataAndPlayerDataForGameModeService(CGameFSM_EGameMode::QPLTournament, "wc_2023");
    GameFSM()->SetAllPlayerAndTeamData();
    GameProgram::Instance()->GetTimeFromServer(); // the cup may have ended since the game started
    ShowDebugDate();
    OnClick_Reward(false);
    Show(panel_TeamSelection, false);
    SwitchScreen(0);
    if (panel_matches) HasUserComeBack() ? panel_matches->RefreshMatchCards() : panel_matches->InializeMatcheCards();
}
// The game, and this page, may stay open over midnight: the next day's match must then become available. The teams of the last
// matches and the date of the next cup are only published on their day.
void CWorldCup2023::Update() {
    if (panel_TeamSelection && panel_TeamSelection->IsActive()) return; // he is about to play the match that he has chosen
    if (!std::exchange(HasNewDate, false) || !SO_WorldCup23Data::Shared().LoadWorldCup2023Data()) return;
    GameProgram::Instance()->GetTimeFromServer();
    if (panel_matches) panel_matches->RefreshMatchCards();
}
void CWorldCup2023::DeInit() {
    VQ_UIPage::DeInit();
    Show(panel_matches, false);
    Show(panel_Winnings, false);
    Show(panel_Reward, false);
    for (const auto& panel : {panel_WorldCup_Landing, panel_TeamSelection, go_NewBackButton}) Show(panel, false);
}
void CWorldCup2023::SwitchScreen(int index) {
    ShowNewBackButton(index != 0);
    Show(panel_WorldCup_Landing, false);
    Show(panel_Winnings, index == 1);
    Show(panel_matches, index == 0);
}
void CWorldCup2023::ShowNewBackButton(bool isShown) { Show(go_NewBackButton, isShown); }
void CWorldCup2023::ShowDebugPanel() {
    if (!HasDeveloperTools || ++count_DebugPanel < 5) return;
    count_DebugPanel = 0;
    Show(panel_WorldCup_Landing, true);
    ShowNewBackButton(true);
}
void CWorldCup2023::ShowDailyLeaderboard(int matchIndex) {
    MenuSounds::PlayClick();
    SwitchScreen(1);
    DebugUtils::Log("matchIndex : " + std::to_string(matchIndex));
    if (panel_Winnings) panel_Winnings->Show_DialyLeaderboard(matchIndex);
}
void CWorldCup2023::ShowWorldCupLeaderboard() {
    MenuSounds::PlayClick();
    SwitchScreen(1);
    if (panel_Winnings) panel_Winnings->Show_WorldcupLeaderboard(SO_WorldCup23Data::Shared().WorldCupLeaderboardId());
}
void CWorldCup2023::OnClick_Reward(bool isShown) { Show(panel_Reward, isShown); }
void CWorldCup2023::OnClick_Back() {
    MenuSounds::PlayClick();
    if (panel_TeamSelection && panel_TeamSelection->IsActive()) return Show(panel_TeamSelection, false);
    SwitchScreen(0);
}
void CWorldCup2023::OnClick_ChangeDate(bool isForward) {
    CDebugSettings::Instance->AddDebugDay(isForward);
    ShowDebugDate();
}
void CWorldCup2023::OnClick_ChangeMonth(bool isForward) {
    CDebugSettings::Instance->AddDebugMonth(isForward);
    ShowDebugDate();
}

void CWorldCup2023::StartTheGame(int userTeam, int opponentTeam) {
    const auto game = GameFSM();
    if (!game->currentMatchData || userTeam == 0 || opponentTeam == 0) return;
    const auto ground = Load<So_StadiamList>("CQWData/StadiumList")->GetStadiumData(GroundKeyOf(game->currentMatchData->venue));
    S::SetUserTeamID(userTeam);
    game->PlayIngameEventSounds(static_cast<CSFX_Type>(31)); // 31 is the sound of a button
    game->SetInitialPlaying11(userTeam);
    S::SetTournamentTeamSelection(false);
    S::SetConditions({.m_SelectedStadiumScene = ground.m_GameScene,
                      .m_SelectedStadiumLocation = ground.m_StadiumLocation,
                      .m_SelectedDayMode = DayMode::Afternoon,
                      .PitchType = PitchType::Green,
                      .OutfieldType = OutfieldType::Dry});
    game->StartWorldCup2023Match(userTeam, opponentTeam, CGameFSM_EGameMode::WorldCup23,
                                 SO_WorldCup23Data::Shared().GetMaxOvers(), 0);
}

// --- The cards of the matches

void WorldCupMatchCardUiHandler::Awake() {
    if (const auto game = CGameFSM::S_FSM; game && game->leaderboardHandler)
        game->leaderboardHandler->OnRankRefreshed.Add(this, [this] { UpdateRank(); });
}
void WorldCupMatchCardUiHandler::SetDataForWorldCup23(const WorldCup::ScheduleData& match) {
    scheduleData = match;
    WriteText(matchTitle, CUtilities::ToUpper(match.date));
    const std::string stage = CUtilities::ToUpper(NameOf(match.matchType));
    WriteText(matchYear,
              match.matchType == WorldCup::WorldCupMatchType::Qualifier ? stage + " # " + std::to_string(match.matchId) : stage);
    WriteText(matchName, "");
    WriteText(matchLocation, CUtilities::ToUpper(match.venue));
    std::string ground = GroundKeyOf(match.venue);
    std::erase_if(ground, [](unsigned char letter) { return std::isspace(letter); });
    if (const auto picture = ground.empty() ? nullptr : Load<Sprite>("Country/Venue/" + ground); picture && m_GameVenue)
        m_GameVenue->Shown = picture;
    Show(go_Lock, CGameFSM::S_FSM->CheckIsUpcoming(match.MatchDay()));
    const auto side = [](int id, const Ref<Picture>& icon, const Ref<Label>& name, const Ref<Picture>& back) {
        const auto data = DataManager::Instance();
        const auto team = id ? data->GetTeamDataByID(id, S::TeamIdMode::DefaultMode) : nullptr;
        WriteText(name, WorldCupRows::NameOfSide(id));
        if (back) back->Tint = team ? data->GetTeamColorCodeByTeamName(team->Name) : Colour{1, 1, 1, 1};
        if (!icon) return;
        icon->Object().SetActive(team != nullptr);
        if (team) icon->Shown = data->GetTeamIconByID(id);
    };
    side(match.team1, m_UserTeamIcon, m_UserTeamName, m_UserTeamBG);
    side(match.team2, m_OpponentTeamIcon, m_OpponentTeamName, m_OpponentTeamBG);
    UpdateRank();
}
void WorldCupMatchCardUiHandler::UpdateRank() {
    const auto ranks = CGameFSM::S_FSM->leaderboardHandler;
    const int rank = ranks ? ranks->GetLeaderboardRank(scheduleData.LeaderboardId) : -1;
    WriteText(txt_Rank, rank == -1 ? "-" : std::to_string(rank + 1));
}
void WorldCupMatchCardUiHandler::ShowHighlighter(bool isShown) {
    if (m_TileHighlightner) m_TileHighlightner->Object().SetActive(isShown);
}
void WorldCupMatchCardUiHandler::SetHighlightColor(bool isClickable) {
    if (m_TileHighlightner) m_TileHighlightner->Border = isClickable ? Colour{1, 1, 1, 1} : Colour{1, 0, 0, 1};
}
void WorldCupMatchCardUiHandler::OnClick_Leaderboard() {
    DebugUtils::Log("match ID : " + std::to_string(scheduleData.matchId - 1));
    if (const auto page = WorldCupRows::FindPage()) page->ShowDailyLeaderboard(scheduleData.matchId - 1);
}
void WorldCupMatchCardUiHandler::OnClick() {
    MenuSounds::PlayClick();
    const auto list = Object().InParents<WorldCup2023MatchesUIManager>();
    if (!list) return;
    list->OnClick_MatchCard(Object().SiblingIndex());
    list->SelectedForDay.clear();
}

bool WorldCup2023MatchesUIManager::IsPlayable(const WorldCup::ScheduleData& match) {
    return match.HasBothTeams() && !CGameFSM::S_FSM->CheckIsUpcoming(match.MatchDay());
}
void WorldCup2023MatchesUIManager::InializeMatcheCards() {
    MatchPages::RemoveRows(contentParent);
    mMatchCards.clear();
    selectedMatchCardIndex = -1;
    SelectedForDay = Today();
    if (!contentParent || !m_CardTemplate) return;
    int index = -1;
    for (const auto& match : SO_WorldCup23Data::Shared().AllMatches()) {
        const auto card = MatchPages::AddRow<WorldCupMatchCardUiHandler>(m_CardTemplate, contentParent);
        card->SetDataForWorldCup23(match);
        card->ShowHighlighter(false);
        if (index < 0 && match.MatchDay().Format("dd-MM") == SelectedForDay) index = static_cast<int>(mMatchCards.size());
        mMatchCards.push_back(card);
    }
    if (index < 0 && GameProgram::Instance()->WC2023TournamentIsOver)
        index = static_cast<int>(mMatchCards.size()) - 1; // select the final, which is the last match
    index = std::max(index, 0);
    DebugUtils::Log("Today match index : " + std::to_string(index));
    if (m_Cards && !mMatchCards.empty()) {
        // The cards on both sides are in sight, too, wherever the list comes from. So the selected card is not at the edge.
        m_Cards->SetSelected(index > 0 ? index + 1 : 0);
        m_Cards->BringIntoSight(std::max(index - 1, 0));
    }
    OnClick_MatchCard(index);
}
// If a new day has begun, the card of its match is selected, unless the user has selected another one.
void WorldCup2023MatchesUIManager::RefreshMatchCards() {
    const auto matches = SO_WorldCup23Data::Shared().AllMatches();
    const bool isSameCup = !matches.empty() && matches.size() == mMatchCards.size() &&
                           matches.front().LeaderboardId == mMatchCards.front()->GetScheduleData().LeaderboardId;
    if (!isSameCup || (!SelectedForDay.empty() && SelectedForDay != Today())) return InializeMatcheCards();
    for (size_t i = 0; i < matches.size(); ++i) mMatchCards[i]->SetDataForWorldCup23(matches[i]);
    OnClick_MatchCard(selectedMatchCardIndex);
}
void WorldCup2023MatchesUIManager::OnClick_MatchCard(int index) {
    const int count = static_cast<int>(mMatchCards.size());
    const auto at = [this](int card) { return mMatchCards[static_cast<size_t>(card)]; };
    if (selectedMatchCardIndex >= 0 && selectedMatchCardIndex < count) at(selectedMatchCardIndex)->ShowHighlighter(false);
    if (index < 0 || index >= count)
        return DebugUtils::Error("We got index out of bound error in WorldCup Match select index=" + std::to_string(index) +
                                 " totalMatchcardsCount = " + std::to_string(count));
    selectedMatchCardIndex = index;
    const auto card = at(index);
    selectedMatchData = card->GetScheduleData();
    const bool isPlayable = IsPlayable(selectedMatchData);
    if (btn_Continue) btn_Continue->IsUsable = isPlayable;
    card->SetHighlightColor(isPlayable);
    card->ShowHighlighter(true);
}
namespace {
std::shared_ptr<WorldCup::ScheduleData> FindUnfinishedMatchInSchedule() {
    const auto matches = SO_WorldCup23Data::Shared().AllMatches();
    const auto match = std::ranges::find(matches, Preferences::Get("WorldCupMatch", ""), &WorldCup::ScheduleData::LeaderboardId);
    return match == matches.end() ? nullptr : std::make_shared<WorldCup::ScheduleData>(*match);
}
} // namespace
bool WorldCup2023MatchesUIManager::IsStillPlayable(const CMatchData&) {
    // a schedule that cannot be read does not tell that the cup is over
    return !SO_WorldCup23Data::Shared().LoadWorldCup2023Data() || FindUnfinishedMatchInSchedule();
}
GoOnObstacle WorldCup2023MatchesUIManager::GoOn(const UnfinishedMatch& match) {
    const auto scheduled = FindUnfinishedMatchInSchedule();
    if (!scheduled || !MatchSetUp::LoadTeams(CGameFSM_EGameMode::QPLTournament, "wc_2023")) return GoOnObstacle::NotLoaded;
    CGameFSM::S_FSM->currentMatchData = scheduled;
    UnfinishedMatches::Resume(match);
    return GoOnObstacle::None;
}
void WorldCup2023MatchesUIManager::OnClick_Continue() {
    if (!IsPlayable(selectedMatchData)) return;
    MenuSounds::PlayClick();
    if (m_Cards && m_Cards->BringIntoSight(selectedMatchCardIndex)) return;
    if (UnfinishedMatches::Offer()) return;
    const auto match = std::make_shared<WorldCup::ScheduleData>(selectedMatchData);
    CGameFSM::S_FSM->currentMatchData = match;
    if (teamSelectionPanel) teamSelectionPanel->InitData(match);
}

DESCRIBE(CWorldCup2023, panel_WorldCup_Landing, panel_matches, panel_Winnings, panel_Reward, panel_TeamSelection,
         go_NewBackButton, txt_date)
DESCRIBE_ACTIONS(CWorldCup2023, OnClick_Matches, ShowDebugPanel, ShowWorldCupLeaderboard, OpenRewards, OnClick_Back, NextDay,
                 DayBefore, NextMonth, MonthBefore)
DESCRIBE(WorldCupMatchCardUiHandler, matchTitle, matchYear, matchName, matchLocation, txt_Rank, m_UserTeamIcon,
         m_OpponentTeamIcon, m_UserTeamBG, m_OpponentTeamBG, m_GameVenue, m_TileHighlightner, m_UserTeamName, m_OpponentTeamName,
         go_Lock)
DESCRIBE_ACTIONS(WorldCupMatchCardUiHandler, OnClick, OnClick_Leaderboard)
DESCRIBE(WorldCup2023MatchesUIManager, teamSelectionPanel, contentParent, m_CardTemplate, m_Cards, btn_Continue)
DESCRIBE_ACTIONS(WorldCup2023MatchesUIManager, OnClick_Continue)
DESCRIBE_PAGE_STATE(CWorldcup2023State, WORLD_CUP_2023, WorldCup_2023_Page)
DESCRIBE_PAGE_STATE(CWorldCupTeamSelectState, WORLD_CUP_TEAM_SELECT_STATE)
DESCRIBE_PAGE_STATE(CWorldCupFixtureSelectState, WORLD_CUP_FIXTURE_SELECT_STATE)
DESCRIBE_PAGE_STATE(CWorldCupRankTableState, WORLD_CUP_RANK_TABLE_STATE)
DESCRIBE_PAGE_STATE(CWorldCupTryAndBuyState, WORLD_CUP_TRY_AND_BUY_STATE)
