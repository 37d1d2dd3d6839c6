/*
 * Shows today's match on a tile in the main menu and on a page where the user can swap the teams
 * before starting it. Both take the match from the `MatchOfTheDayManager` in the scene and pass
 * changes back to it, so the manager holds the teams that count. The tile also has the manager pay
 * rewards that are due, and stores the reward amount and the match id in `CGameSettings`, from
 * which the page before the match takes the amount. Both check in `Update` whether the day has
 * changed and then load the new match.
 */
#include "modes/MatchOfTheDayPages.h"
#include "data/CGameSettings_Match.h"
#include "data/DataManager.h"
#include "economy/Catalog.h"
#include "flow/CGameFSM.h"
#include "flow/CGameFSMEnums.h"
#include "flow/CSceneLoadingHandler.h"
#include "foundation/CUtilities_Text.h"
#include "foundation/EUIPageId.h"
#include "foundation/ModeEnums.h"
#include "foundation/VQ_UIManager.h"
#include "match_screens/MatchPages.h"
#include "modes/MatchOfTheDayManager.h"
#include "platform/assets/Assets.h"
#include "platform/core/Describe.h"
#include "platform/core/Time.h"
#include "platform/interface/Interface.h"
#include "platform/rendering/Rendering.h"
#include "presentation/MenuSounds.h"

#include <fmt/format.h>

using MatchPages::Show, MatchPages::WriteText;
namespace S = CGameSettings;
using Page = VQ_UIPage_EUIPageId;

namespace {
constexpr int64_t SecondsPerDay = 24 * 60 * 60;

// Calculated from the server time, because the countdown that all `NextDayTimer`s share belongs to the live challenge.
std::string TimeUntilTomorrow() {
    // The remainder is the time since midnight, so the result lies between 1 and 86400 seconds:
    // exactly at midnight the text is "24:00:00", not "00:00:00". For 5025 seconds left, the hours
    // are 1, the minutes 83 % 60 = 23 and the seconds 45, which gives "01:23:45".
    const int64_t left = SecondsPerDay - CGameFSM::S_FSM->GetCurrentServerTime().Seconds % SecondsPerDay;
    return fmt::format("{:02}:{:02}:{:02}", left / 3600, left / 60 % 60, left % 60);
}
// Returns null for an index outside the list, including the -1 of a team that is not set. The sign
// is checked before the cast, which would turn -1 into a huge index. The pointer is valid only
// until the list changes.
template <class T> const T* FindAt(const std::vector<T>& list, int index) {
    return index >= 0 && index < std::ssize(list) ? &list[static_cast<size_t>(index)] : nullptr;
}
} // namespace

void MatchofthedayTeamSelectionState::OnEnter() {
    CPageState::OnEnter();
    // Called directly with an empty page, so the loading scene is removed each time the state is
    // entered.
    OnPageLoaded({});
}
void MatchofthedayTeamSelectionState::OnPageLoaded(Ref<VQ_UIPage>) { CSceneLoadingHandler::Instance()->DeletionOfLoadingScene(); }

void CMatchOfTheDayRewardClaimedPage::Update() { WriteText(m_InformationText, m_Information + TimeUntilTomorrow()); }

// --- The tile

void MatchoftheDayUI::Start() {
    m_RewardClaimedPage =
        VQ_UIManager::Instance()->GetPage<CMatchOfTheDayRewardClaimedPage>(Page::MATCHOFTHEDAY_REWARD_CLAIMED_PAGE);
}
void MatchoftheDayUI::Update() {
    WriteText(m_TxtNextDayTimer, TimeUntilTomorrow());
    // Days are compared with `!=`, so a clock that is set back also loads the match of that day.
    if (CGameFSM::S_FSM->m_TodayDate.Seconds / SecondsPerDay != DayOfShownMatch) SetUpMatchTile(); // a new day has begun
    if (WasCatalogLoadedAtSetUp != Catalog::IsCatalogLoaded)
        SetUpMatchTile(); // the tile was set up before the catalogue was loaded, so its reward is missing
}
void MatchoftheDayUI::SetUpMatchTile() {
    // Both markers are stored before the method can return early. Otherwise `Update` would set up
    // the tile again in each frame on a day without teams.
    DayOfShownMatch = CGameFSM::S_FSM->m_TodayDate.Seconds / SecondsPerDay;
    WasCatalogLoadedAtSetUp = Catalog::IsCatalogLoaded;
    TeamIds.clear();
    TeamNames.clear();
    m_QWTeamDataList = DataManager::Instance()->GetTeamDataForMode(S::TeamIdMode::MatchOfTheDay);
    if (m_QWTeamDataList.empty()) return Show(m_Card, false);
    // `TeamIds` and `TeamNames` get one entry for each team in the same order, so an index into
    // `m_QWTeamDataList` is also valid for them.
    for (const auto& team : m_QWTeamDataList) {
        TeamIds.push_back(team->ID);
        TeamNames.push_back(team->Name);
    }
    // The manager is kept once it is found; if it is not there yet, the next set-up searches
    // again.
    if (!m_Matchoftheday) m_Matchoftheday = FindFirstInScenes<MatchOfTheDayManager>();
    SetMatchOfTheDay();
}
void MatchoftheDayUI::SetMatchOfTheDay() {
    if (m_Matchoftheday) m_Matchoftheday->SetCurrentMatchOfTheDay();
    const bool isThere = m_Matchoftheday && m_Matchoftheday->m_CurrentSkillMatchData;
    Show(m_Card, isThere);
    if (!isThere) return;
    Team_1_Id = m_Matchoftheday->GetUserTeamID();
    Team_2_Id = m_Matchoftheday->GetOpponentTeamID();
    Team1_Index = DataManager::GetIndexOfFrom(m_QWTeamDataList, Team_1_Id);
    Team2_Index = DataManager::GetIndexOfFrom(m_QWTeamDataList, Team_2_Id);
    // A team that is not in the list has no flag and an empty name, instead of those of the
    // previous match.
    const auto show = [this](int index, const Ref<Picture>& flag, const Ref<Label>& name) {
        const auto* team = FindAt(m_QWTeamDataList, index);
        if (flag) {
            flag->Object().SetActive(team != nullptr);
            if (team) flag->Shown = Load<Sprite>("Country/Flags/" + (*team)->Flag);
        }
        WriteText(name, team ? CUtilities::ToUpper(TeamNames[static_cast<size_t>(index)]) : "");
    };
    show(Team1_Index, Team1_Image, Team1_Text);
    show(Team2_Index, Team2_Image, Team2_Text);
    // Must be set before `ShowCompletionStatus`, which writes this amount again if the reward is
    // not claimed.
    S::m_Reward_Win_MatchOfTheDay = m_Matchoftheday->GetReward();
    WriteText(m_TxtCollectReward, "+" + std::to_string(S::m_Reward_Win_MatchOfTheDay));
    // Pays before the status is read, so that a reward paid just now is already shown as claimed.
    // This can also set the collected flag for a reward of an earlier day; if today's match is not
    // won, `ShowCompletionStatus` resets the flag.
    m_Matchoftheday->OnClaimRewardClick();
    m_Matchoftheday->IsMatchOfTodayCompleted([this](bool isCompleted) { ShowCompletionStatus(isCompleted); });
    S::Match_Of_The_Day_Match_Id = "motd_" + m_Matchoftheday->m_CurrentSkillMatchData->MatchId;
}
void MatchoftheDayUI::ShowCompletionStatus(bool isCompleted) {
    Show(m_RewardPanel, true);
    // The collected flag counts only together with a victory today, because it may still be left
    // from an earlier day. A match that is won but whose reward is not collected keeps showing the
    // amount, although it can no longer be entered.
    const bool isClaimed = isCompleted && m_Matchoftheday->IsRewardCollected();
    Show(m_RewardClaimedButton, isClaimed);
    WriteText(m_TxtCollectReward, isClaimed ? "CLAIMED" : "+" + std::to_string(S::m_Reward_Win_MatchOfTheDay));
    Show(m_ClickShield, isCompleted);
    if (m_BtnMatchEntry) m_BtnMatchEntry->IsUsable = !isCompleted;
    // Done last, and only if today's match is not won, so that the data of a victory today is
    // kept.
    if (!isCompleted) m_Matchoftheday->ClearPreviousDayData();
}
void MatchoftheDayUI::OnRewardClaimedButtonClicked() {
    MenuSounds::PlayClick();
    VQ_UIManager::Instance()->ShowPage(Page::MATCHOFTHEDAY_REWARD_CLAIMED_PAGE);
}

// --- The page before the match

void MatchoftheDayTeamSelection::Init() {
    TwoTeamsPage::Init();
    // The lists must be filled before `ShowTeamData`, because `ShowSide` takes the names from
    // `TeamNames`.
    ListTeams(TeamIds, TeamNames);
    if (!m_matchoftheday) m_matchoftheday = FindFirstInScenes<MatchOfTheDayManager>();
    if (!m_matchoftheday || !m_matchoftheday->m_CurrentSkillMatchData) return;
    ShowTeamData();
    SetOvers(m_matchoftheday->GetOvers());
    SetPowerPlayOver(m_matchoftheday->GetPowerPlayOvers());
}
void MatchoftheDayTeamSelection::Update() {
    const auto shown = m_matchoftheday ? m_matchoftheday->m_CurrentSkillMatchData : nullptr;
    // The id of the match is its date, so a different id means that the page shows the match of
    // another day. After reloading, the ids are equal again, or there is no match and the page is
    // left, so the steps below do not repeat.
    if (!shown || shown->MatchId == CGameFSM::S_FSM->m_TodayDate.Format("ddMMyyyy")) return;
    m_matchoftheday->SetCurrentMatchOfTheDay(); // a new day has begun
    if (!m_matchoftheday->m_CurrentSkillMatchData) return CGameFSM::S_FSM->ChangeStateToMainMenu();
    S::m_Reward_Win_MatchOfTheDay = m_matchoftheday->GetReward();
    // Starts the page afresh with the new match, which discards swapped teams and chosen overs.
    // The reward is updated first because `ShowTeamData` writes it.
    Init();
}
void MatchoftheDayTeamSelection::ShowTeamData() {
    const auto& match = *m_matchoftheday->m_CurrentSkillMatchData;
    ShowSide(true);
    ShowSide(false);
    WriteText(Banner_Text, m_matchoftheday->GetMatchCustomObjectives());
    WriteText(m_Title, CUtilities::ToUpper(match.MatchTitle));
    WriteText(m_Story, match.MatchDescription);
    WriteText(m_Score, DescribeStartingScore(match));
    WriteText(m_Reward, S::m_Reward_Win_MatchOfTheDay);
    Show(m_SwapButton, m_matchoftheday->CanSwapSides());
}
// The references let the same code fill the fields of either side. The index is a position in
// `teamsData`, so `TeamNames` must have the same order; an unknown team gets an empty name.
void MatchoftheDayTeamSelection::ShowSide(bool isUser) {
    int& id = isUser ? Team_1_Id : Team_2_Id;
    int& index = isUser ? Team1_Index : Team2_Index;
    id = isUser ? m_matchoftheday->GetUserTeamID() : m_matchoftheday->GetOpponentTeamID();
    index = DataManager::GetIndexOfFrom(DataManager::Instance()->teamsData, id);
    const auto* name = FindAt(TeamNames, index);
    ShowTeam(isUser, id, name ? *name : "");
}
// The score belongs to the side that is batting, which can be the opponent. Values that the match
// list leaves out count as 0.
std::string MatchoftheDayTeamSelection::DescribeStartingScore(const SkillMatchData& match) {
    if (!match.Inning) return fmt::format("{} OVERS A SIDE", match.TotalOvers);
    const auto name = [](int id) {
        const auto team = DataManager::Instance()->GetTeamDataByID(id, S::TeamIdMode::DefaultMode);
        return team ? team->ScoreboardName : "";
    };
    const bool bats = match.IsUserBatting();
    // To win, a team needs one run more than the other side. If the batting side has 45 and the
    // other side 61, the target is 62, and 62 - 45 leaves 17 to win.
    const int score = (bats ? match.UserScore : match.OpponentScore).value_or(0),
              target = (bats ? match.OpponentScore : match.UserScore).value_or(0) + 1;
    std::string text = fmt::format("{} {}/{} AFTER {} OF {} OVERS", name(bats ? match.UserTeamId : match.OpponentTeamId), score,
                                   (bats ? match.UserWickets : match.OpponentWickets).value_or(0),
                                   (bats ? match.OversFacedByUser : match.OversFacedByOpponent).value_or(0), match.TotalOvers);
    // In the first innings the other side has not set a target yet, so this part is left out.
    if (match.DoesStartInSecondInnings()) text += fmt::format(", {} TO WIN", target - score);
    return text;
}
void MatchoftheDayTeamSelection::SweapTeamID() {
    if (!m_matchoftheday || !m_matchoftheday->CanSwapSides()) return;
    MenuSounds::PlayClick();
    // The ids are passed crosswise, and `ShowTeamData` then reads them back from the manager.
    // Teams 3 and 8 become 8 and 3, and a second click restores them.
    m_matchoftheday->ResetUserTeamID(Team_2_Id, Team_1_Id);
    ShowTeamData();
}
void MatchoftheDayTeamSelection::OnNextButtonClicked() {
    if (!m_matchoftheday || !m_matchoftheday->m_CurrentSkillMatchData) return;
    MenuSounds::PlayClick();
    // The overs must reach the manager before `OnNextButtonClicked`, which sets up the match from
    // that data. Swapped teams are already there.
    m_matchoftheday->SetOversForMatch(m_SelectedOver, m_PowerPlayOver);
    m_matchoftheday->OnNextButtonClicked();
}
// Waits for a frame, because the text is written while the page opens; then fits the banner to the text.
Routine MatchoftheDayTeamSelection::FitBannerToText() {
    co_await NextFrame();
    if (!Banner_Text || !bannerBG_Rect) co_return;
    constexpr float Widest = 1200, Edge = 20;
    // A text 500 wide gives a banner of 520, and its own box gets the same width. A text 1300 wide
    // is limited to a banner of 1200 and a box of 1180, so the edge remains. The comparison with
    // `Widest` is exact because `std::min` returns that very value at the limit.
    const float width = std::min(Banner_Text->Width() + Edge, Widest);
    bannerBG_Rect->Size.x = width;
    if (const auto text = Banner_Text->Object().Get<Rectangle>()) text->Size.x = width == Widest ? width - Edge : width;
}

DESCRIBE_PAGE_STATE(CMatchofthedayMainMenuState, MATCH_OF_THE_DAY_MENU_STATE)
DESCRIBE_PAGE_STATE(MatchofthedayTeamSelectionState, MATCH_OF_THE_DAY_TEAMSELECTION_STATE, MatchOfTheDay)
DESCRIBE(CMatchOfTheDayRewardClaimedPage, m_InformationText, m_Information)
DESCRIBE(MatchoftheDayUI, Team1_Text, Team2_Text, m_TxtNextDayTimer, m_TxtCollectReward, Team1_Image, Team2_Image, m_Card,
         m_RewardPanel, m_ClickShield, m_RewardClaimedButton, m_BtnMatchEntry)
DESCRIBE(MatchoftheDayTeamSelection, Banner_Text, bannerBG_Rect, m_Title, m_Story, m_Score, m_Reward, m_SwapButton)
DESCRIBE_ACTIONS(MatchoftheDayUI, OnRewardClaimedButtonClicked)
DESCRIBE_ACTIONS(MatchoftheDayTeamSelection, SweapTeamID, OnNextButtonClicked)
