/*
 * Draws the daily and whole-cup leaderboards and the row of matches from which a daily one is
 * chosen. WCWinningPanelController shows one of the two kinds; for the daily kind,
 * DailyLeaderboard_UiController builds the match strips, and selecting a strip passes its
 * leaderboard id to a WCLeaderboardUIManager. The manager clears its list, sends a request and
 * draws the rows when the reply comes, then fetches the user's own row if a full list does not
 * contain it. LastRequestNumber ties each reply to the request that is still wanted, and
 * isThisWorldCupLeaderboard decides how values are read.
 */
#include "tournaments/WCLeaderboards.h"

#include "data/DataManager.h"
#include "flow/CGameFSM.h"
#include "foundation/DebugUtils.h"
#include "match_screens/MatchPages.h"
#include "platform/core/Describe.h"
#include "platform/interface/Interface.h"
#include "platform/interface/Text.h"
#include "platform/services/Service.h"
#include "platform/services/Services.h"
#include "platform/storage/Storage.h"
#include "presentation/MenuSounds.h"
#include "services/PlatformServices.h"
#include "tournaments/LeaderboardHandler.h"
#include "tournaments/NameReport.h"
#include "tournaments/WorldCupRows.h"

using MatchPages::Show, MatchPages::WriteText;
using Status = WCScheduleMatchStrip::MatchStatus;

namespace {
Ref<LeaderboardHandler> FindLeaderboardHandler() { return CGameFSM::S_FSM->leaderboardHandler; }
// A guest's name is used if the chosen one has no letters that the game can draw.
std::string NameOnLeaderboard(const Rank& row) {
    const std::string& id = row.PlayerId;
    // An id ending in "7F3C" gives "Guest 7F3C". The minimum keeps the subtraction from wrapping
    // below zero for ids shorter than four characters, which are then used whole.
    return HasNoLettersInFont(row.DisplayName) ? "Guest " + id.substr(id.size() - std::min<size_t>(4, id.size()))
                                               : row.DisplayName;
}
} // namespace

// --- A row of a leaderboard

void WCLeaderboardStrip::SetUi(int rank, const std::string& name, float runrate) {
    WriteText(txt_Name, name);
    // Ranks here count from 1, unlike Rank::Position, which counts from 0.
    WriteText(txt_rank, rank == -1 ? "-" : std::to_string(rank));
    WriteText(txt_Runrate, Describing::NumberToText(runrate));
    if (img_Bg)
        img_Bg->Tint = rank == 1   ? color_firstRank
                       : rank == 2 ? color_secondRank
                       : rank == 3 ? color_thirdRank
                                   : color_DefaultRank;
}
void WCLeaderboardStrip::SetWinCounts(int wins) { WriteText(txt_Wins, wins); }
// Call this after SetUi, which sets the same tint by rank and would overwrite the user's colour.
void WCLeaderboardStrip::SetMyStripBg() {
    if (img_Bg) img_Bg->Tint = color_MyRank;
}
void WCLeaderboardStrip::SetNullRank(const std::string& name) {
    WriteText(txt_Name, name);
    for (const auto& text : {txt_rank, txt_Runrate, txt_Wins}) WriteText(text, "-");
}

// --- A leaderboard

void WCLeaderboardUIManager::Show_PanelLoading(bool isShown) { Show(panel_Loading, isShown); }
void WCLeaderboardUIManager::Clear() {
    // A new number makes the callbacks of earlier requests return without drawing, so a slow reply
    // cannot fill the list that is being emptied here.
    ++LastRequestNumber;
    leaderboardList.clear();
    MatchPages::RemoveRows(contentParent);
    if (myLeaderboardStrip) myLeaderboardStrip->Object().SetActive(false);
    Show(panel_NoDataFound, false);
    Show(m_Unavailable, false);
    Show(m_Report, false);
    // The loading panel is left on for the request that usually follows. A caller that sends none
    // has to switch it off itself, as PopulateList does.
    Show_PanelLoading(true);
}
void WCLeaderboardUIManager::ShowNullLeaderboard() { Clear(); }
void WCLeaderboardUIManager::IsThisWorldcupLeadeboard(bool isIt) {
    isThisWorldCupLeaderboard = isIt;
    Show(m_WinsHead, isIt);
}
void WCLeaderboardUIManager::SetWorldCupLeaderboard(const std::string& name) {
    // SetLeaderboard lowers the whole-cup flag, so it has to be raised afterwards. The flag is
    // read when the rows are drawn, not when the request is sent.
    SetLeaderboard(name);
    IsThisWorldcupLeadeboard(true);
}
void WCLeaderboardUIManager::SetLeaderboard(const std::string& name) {
    IsThisWorldcupLeadeboard(false);
    // This must come before the request, because the callback captures the number that Clear has
    // just increased.
    Clear();
    leaderboardId = name;
    if (name.empty()) return DebugUtils::Error("No Leaderboard id ,cant fetch leaderboard now");
    DebugUtils::Log("Getitng leaderboard data :" + name);
    Service<Backend>()
        .Leaderboard(name, startFrom, resultCount)
        .Then([self = Ref(this), asked = LastRequestNumber](const Reply<std::vector<Rank>>& reply) {
            // The reply may come after this object is gone or after another match was chosen. If
            // requests 5 and 6 were sent, the reply to 5 finds LastRequestNumber at 6 and is
            // dropped.
            if (!self || self->LastRequestNumber != asked) return;
            const auto answer = reply.Result();
            if (answer) return self->ShowRows(answer.Value);
            DebugUtils::Log("Error fetching leaderboard data: " + answer.Message);
            Show(self->m_Unavailable, true);
            self->Show_PanelLoading(false);
        });
}
void WCLeaderboardUIManager::ShowRows(const std::vector<Rank>& rows) {
    DebugUtils::Log("Got the leaderboard data  :" + std::to_string(rows.size()));
    Show_PanelLoading(false);
    // The code below reads the first row, so an empty list has to leave here.
    if (rows.empty()) return Show(panel_NoDataFound, true);
    const std::string player = Preferences::Get(PlatformServices::PLAYER_ID, "");
    ReportablePlayers.clear();
    // Leaves out the user and the players whose names are replaced by a guest name, since there is
    // no chosen name on the screen to report.
    std::ranges::copy_if(rows, std::back_inserter(ReportablePlayers),
                         [&](const Rank& row) { return row.PlayerId != player && !HasNoLettersInFont(row.DisplayName); });
    Show(m_Report, !ReportablePlayers.empty());
    // Players with equal values share a position; `same` is the first of them.
    const Rank* same = &rows.front();
    bool isAmongThem = false;
    for (const auto& row : rows) {
        // Values 500, 400, 400, 300 at positions 0 to 3 are shown with the ranks 1, 2, 2, 4. This
        // relies on rows with equal values standing next to each other.
        if (row.Value != same->Value) same = &row;
        const auto strip = MatchPages::AddRow<WCLeaderboardStrip>(m_RowTemplate, contentParent);
        Set_StripUi(*strip, row, same->Position);
        leaderboardList.push_back(strip);
        // After the user's row has been found, later rows skip the highlighting and saving below.
        if (isAmongThem || row.PlayerId != player) continue;
        isAmongThem = true;
        strip->SetMyStripBg();
        // The shared position is saved, not the row's own, so that the stored rank agrees with the
        // one on the screen.
        if (FindLeaderboardHandler()) FindLeaderboardHandler()->SaveLocalRank(leaderboardId, same->Position);
    }
    if (isAmongThem) return DebugUtils::Log("We are already in top 10 , no need to Featch my rank");
    // After the loop `same` is the first row of the last group of equal values, which ShowUsersRow
    // needs to detect a tie with the end of the list. The limit of 10 is separate from
    // resultCount, whose default is also 10, so change them together.
    if (rows.size() >= 10) return ShowUsersRow(same->Value, same->Position);
    // A list with fewer than ten rows is taken to be complete. A user who is missing from it has
    // no rank, so the locally saved one is dropped.
    if (FindLeaderboardHandler() && FindLeaderboardHandler()->DidWePlayedThisMatchBefore(leaderboardId))
        FindLeaderboardHandler()->RemoveSavedRank(leaderboardId);
    DebugUtils::Log("There are no 10 players in leaderboard yet and we are not amoung them, no need to Featch my rank");
}
void WCLeaderboardUIManager::ReportName() { NameReport::Open(ReportablePlayers); }
void WCLeaderboardUIManager::ShowUsersRow(int lowestShownValue, int lowestShownPosition) {
    if (!FindLeaderboardHandler() || !myLeaderboardStrip) return;
    // ShowRows has already hidden the loading panel, so it is shown again for this second request.
    Show_PanelLoading(true);
    FindLeaderboardHandler()->FetchRank(
        leaderboardId, isThisWorldCupLeaderboard,
        [self = Ref(this), asked = LastRequestNumber, lowestShownValue, lowestShownPosition](const Rank* row) {
            // The same test as for the list: the user's row must belong to the leaderboard that is
            // now on the page.
            if (!self || self->LastRequestNumber != asked) return;
            const auto strip = self->myLeaderboardStrip;
            // A null row hides the strip, while a row at position -1 keeps it visible with dashes.
            strip->Object().SetActive(row != nullptr);
            if (strip->txt_Wins) strip->txt_Wins->Object().SetActive(self->isThisWorldCupLeaderboard);
            if (row && row->Position == -1)
                strip->SetNullRank(HasNoLettersInFont(row->DisplayName) ? "You" : row->DisplayName);
            else if (row) {
                // A user who ties with the end of the list shares its position. If the last group
                // starts at position 7 and the user has the same value at position 12, position 7
                // is used and the strip shows rank 8.
                const int position = row->Value == lowestShownValue ? lowestShownPosition : row->Position;
                self->Set_StripUi(*strip, *row, position);
                FindLeaderboardHandler()->SaveLocalRank(self->leaderboardId, position);
            }
            // Done last, since Set_StripUi has just set the tint by rank.
            if (row) strip->SetMyStripBg();
            self->Show_PanelLoading(false);
        });
}
void WCLeaderboardUIManager::Set_StripUi(WCLeaderboardStrip& strip, const Rank& row, int position) const {
    // A match's value is the run rate times 100, so 1250 is passed on as 12.5. A whole-cup value
    // also contains the wins, and the flag given to DecodeCombinedInt selects which part comes
    // back.
    const int rate = isThisWorldCupLeaderboard ? CGameFSM::DecodeCombinedInt(row.Value, false) : row.Value;
    strip.SetUi(position + 1, NameOnLeaderboard(row), static_cast<float>(rate) / 100);
    if (strip.txt_Wins) strip.txt_Wins->Object().SetActive(isThisWorldCupLeaderboard);
    if (isThisWorldCupLeaderboard) strip.SetWinCounts(CGameFSM::DecodeCombinedInt(row.Value, true));
}

// --- The matches to choose from

void WCScheduleMatchStrip::SetData(const WorldCup::ScheduleData& match) {
    // Stored first, because Get_MatchStatus below reads the date from scheduleData.
    scheduleData = match;
    WriteText(txt_MatchDay, match.MatchDay().Format("dd-MM-yyyy"));
    const Status status = Get_MatchStatus();
    WriteText(txt_MatchStatus, status == Status::OnGoing ? "Today" : NameOf(status));
    WriteText(txt_MatchType, NameOf(match.matchType));
    for (const auto& [id, icon, name] :
         {std::tuple(match.team1, img_Team1_Icon, txt_Team1_Name), std::tuple(match.team2, img_Team2_Icon, txt_Team2_Name)}) {
        WriteText(name, WorldCupRows::NameOfSide(id));
        if (!icon) continue;
        // Id 0 stands for a side without an icon. The icon is hidden rather than looked up, and
        // shown again if the strip later gets a real team.
        icon->Object().SetActive(id != 0);
        if (id) icon->Shown = DataManager::Instance()->GetTeamIconByID(id);
    }
}
Status WCScheduleMatchStrip::Get_MatchStatus() const {
    const auto passed = CGameFSM::S_FSM->GetTodayDateInIST().Seconds - scheduleData.MatchDay().Seconds;
    // A match is ongoing for the 24 hours that start at MatchDay: 0 to 86399 seconds passed count
    // as ongoing, and 86400 as completed.
    return passed < 0 ? Status::UpComing : passed < 24 * 60 * 60 ? Status::OnGoing : Status::Completed;
}
void WCScheduleMatchStrip::OnSelect(bool isSelected) {
    DebugUtils::Log(std::string("isSelected ") + (isSelected ? "True" : "False"));
    if (img_BG) img_BG->Tint = isSelected ? color_BG_Selected : color_BG_DeSelected;
    if (img_VS) img_VS->Tint = isSelected ? color_VS_Selected : color_VS_DeSelected;
    for (const auto& text : {txt_Team1_Name, txt_Team2_Name, txt_MatchType, txt_MatchDay, txt_MatchStatus})
        if (text) text->Tint = isSelected ? color_SelectedText : color_DeSelectedText;
    // Deselecting ends after the colours, so it neither clears nor requests a leaderboard.
    if (!isSelected || !leaderboardUIManager) return;
    if (Get_MatchStatus() == Status::UpComing) return leaderboardUIManager->ShowNullLeaderboard();
    leaderboardUIManager->SetLeaderboard(scheduleData.LeaderboardId);
}
void WCScheduleMatchStrip::OnClick() {
    MenuSounds::PlayClick();
    if (const auto row = Object().InParents<DailyLeaderboard_UiController>())
        row->OnClick_LeaderboardStrip(Object().SiblingIndex());
}

void DailyLeaderboard_UiController::PopulateList(int matchIndex) {
    MatchPages::RemoveRows(contentParent);
    currentLeaderboardList.clear();
    // OnClick_LeaderboardStrip below first deselects currentIndex, so an index left from the
    // previous list must not remain.
    currentIndex = 0;
    DebugUtils::Log(std::to_string(SO_WorldCup23Data::Shared().GetQualifierList().size()));
    for (const auto& match : SO_WorldCup23Data::Shared().AllMatches()) {
        if (CGameFSM::S_FSM->CheckIsUpcoming(match.MatchDay())) continue;
        const auto strip = MatchPages::AddRow<WCScheduleMatchStrip>(m_StripTemplate, contentParent);
        strip->SetLeaderboardUIManger(leaderboardUIManager);
        strip->SetData(match);
        strip->OnSelect(false);
        currentLeaderboardList.push_back(strip);
    }
    if (matchIndex >= std::ssize(currentLeaderboardList) && leaderboardUIManager) {
        // The order matters: ShowNullLeaderboard turns the loading panel on and the no-data panel
        // off, and the next two lines reverse both.
        leaderboardUIManager->ShowNullLeaderboard(); // there are no results yet, because the match is still to come
        leaderboardUIManager->Show_PanelLoading(false);
        Show(leaderboardUIManager->panel_NoDataFound, true);
    }
    // An index past the end selects no strip but is still kept in currentIndex, so the no-data
    // panel stays and Previous knows where to start.
    OnClick_LeaderboardStrip(matchIndex);
}
void DailyLeaderboard_UiController::OnClick_LeaderboardStrip(int index) {
    const int count = static_cast<int>(currentLeaderboardList.size());
    const auto select = [&](int strip, bool isSelected) {
        if (strip >= 0 && strip < count) currentLeaderboardList[static_cast<size_t>(strip)]->OnSelect(isSelected);
    };
    // Deselecting comes first, so that choosing the current strip again leaves it selected.
    select(currentIndex, false);
    currentIndex = index;
    select(currentIndex, true);
    // With five strips and index 7, a match still to come, Previous is usable and Next is not.
    if (btn_PreviousLeaderboard) btn_PreviousLeaderboard->IsUsable = currentIndex != 0;
    if (btn_NextLeaderboard) btn_NextLeaderboard->IsUsable = currentIndex < count - 1;
    ScrollTo(currentIndex);
}
void DailyLeaderboard_UiController::Onclick_NextLeaedrboard(bool isForward) {
    MenuSounds::PlayClick();
    // Future matches are not in the list. Going back from one of them selects the last match that is.
    const int index = std::min(currentIndex + (isForward ? 1 : -1), static_cast<int>(currentLeaderboardList.size()) - 1);
    if (index >= 0) OnClick_LeaderboardStrip(index);
}
void DailyLeaderboard_UiController::ScrollTo(int index) {
    // The inner maximum keeps the upper bound at 0 for an empty list, since clamp needs bounds in
    // order.
    const int shown = std::clamp(index, 0, std::max(0, static_cast<int>(currentLeaderboardList.size()) - 1));
    if (const auto row = contentParent ? contentParent->Get<Rectangle>() : Ref<Rectangle>())
        row->Place.x = 420 - 420 * static_cast<float>(shown);
}

void WCWinningPanelController::Show_DialyLeaderboard(int matchIndex) {
    if (dailyLeaderboard_UiController) dailyLeaderboard_UiController->Object().SetActive(true);
    Show(panel_WordlcupLeaderboard, false);
    DebugUtils::Log("Show_DialyLeaderboard matchIndex : " + std::to_string(matchIndex));
    // The list is built again on each opening, so a match that has begun since the last time gets
    // its strip.
    if (dailyLeaderboard_UiController) dailyLeaderboard_UiController->PopulateList(matchIndex);
}
void WCWinningPanelController::Show_WorldcupLeaderboard(const std::string& name) {
    if (dailyLeaderboard_UiController) dailyLeaderboard_UiController->Object().SetActive(false);
    Show(panel_WordlcupLeaderboard, true);
    // Goes through SetWorldCupLeaderboard rather than SetLeaderboard, so that the wins column
    // appears and the combined values are decoded.
    if (worldcupLeaderboardUiManager) worldcupLeaderboardUiManager->SetWorldCupLeaderboard(name);
}

DESCRIBE_ENUM(WCScheduleMatchStrip::MatchStatus, UpComing, OnGoing, Completed)
DESCRIBE(WCLeaderboardStrip, img_Bg, color_firstRank, color_secondRank, color_thirdRank, color_DefaultRank, color_MyRank,
         txt_rank, txt_Name, txt_Runrate, txt_Wins)
DESCRIBE(WCLeaderboardUIManager, panel_Loading, panel_NoDataFound, m_Unavailable, m_RowTemplate, contentParent, m_WinsHead,
         m_Report, myLeaderboardStrip, startFrom, resultCount)
DESCRIBE_ACTIONS(WCLeaderboardUIManager, ReportName)
DESCRIBE(WCScheduleMatchStrip, img_BG, img_VS, img_Team1_Icon, img_Team2_Icon, color_BG_Selected, color_BG_DeSelected,
         color_VS_Selected, color_VS_DeSelected, txt_Team1_Name, txt_Team2_Name, txt_MatchType, txt_MatchDay, txt_MatchStatus,
         color_SelectedText, color_DeSelectedText)
DESCRIBE_ACTIONS(WCScheduleMatchStrip, OnClick)
DESCRIBE(DailyLeaderboard_UiController, leaderboardUIManager, m_StripTemplate, contentParent, btn_NextLeaderboard,
         btn_PreviousLeaderboard)
DESCRIBE_ACTIONS(DailyLeaderboard_UiController, Next, Previous)
DESCRIBE(WCWinningPanelController, dailyLeaderboard_UiController, panel_WordlcupLeaderboard, worldcupLeaderboardUiManager)
