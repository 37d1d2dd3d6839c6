/*
 * Finds the match whose id is today's date, starts or resumes it, and records and pays the reward
 * for winning it. `SetCurrentMatchOfTheDay` has to run first, because it stores the copy of the
 * match and the reward item that the other methods read. A victory goes through `PayRewardOnce`,
 * which adds the day to a stored list as unpaid, and then through `OnClaimRewardClick`, which
 * hands unpaid days to `Owed`. The completed date, the collected flag and this list are kept in
 * `Preferences`. The flag and the date describe one day at a time, while the list remembers
 * earlier days too.
 */
#include "modes/MatchOfTheDayManager.h"
#include "data/BallEnums.h"
#include "data/CGameSettings_Cards.h"
#include "data/CGameSettings_Match.h"
#include "data/CQBTeamManagement.h"
#include "economy/Catalog.h"
#include "economy/Owed.h"
#include "flow/CGameFSM.h"
#include "flow/CGameFSMEnums.h"
#include "flow/MatchSetUp.h"
#include "foundation/CUtilities_Text.h"
#include "foundation/DebugUtils.h"
#include "foundation/GameModes.h"
#include "foundation/ModeEnums.h"
#include "foundation/ModeInfo.h"
#include "match/Overs.h"
#include "menus/UnfinishedMatches.h"
#include "platform/core/Describe.h"
#include "platform/storage/Storage.h"
#include "scoring/CMatchData.h"
#include "scoring/CMatchDataVO.h"
#include "scoring/CMatchScoreManager.h"
#include "services/GenericAnalyticsEvents.h"
#include "tournaments/TournamentEnums.h"

namespace S = CGameSettings;

namespace {
constexpr const char *CompletedDateKey = "CompletedMatchOfTheDayDate", *RewardCollectedKey = "MatchOfTheRewardCollected",
                     *RewardsKey = "MatchOfTheDayRewards";
constexpr size_t MaxStoredRewards = 400;

// An empty text is the normal state before the first victory, so it gives an empty list without an
// error message.
std::vector<MatchOfTheDayReward> LoadRewards() {
    std::vector<MatchOfTheDayReward> days;
    const std::string text = Preferences::Get(RewardsKey, "");
    std::string error;
    if (!text.empty() && !ReadJson(text, days, &error)) DebugUtils::Error("The rewards of the days cannot be read: " + error);
    return days;
}
// `PayRewardOnce` and `OnClaimRewardClick` both build their id here, and the two must stay equal
// for the same day. The id therefore depends on nothing but the day.
std::string MatchOfTheDayIdempotencyKey(const std::string& day) { return "Match of " + day; }
// New days are added at the back, so trimming from the front drops the oldest ones. With 401
// entries, exactly the first is erased.
void SaveRewards(std::vector<MatchOfTheDayReward> rewards) {
    if (rewards.size() > MaxStoredRewards) rewards.erase(rewards.begin(), rewards.end() - MaxStoredRewards);
    Preferences::Set(RewardsKey, WriteJson(rewards));
}
} // namespace

void MatchOfTheDayManager::Initialize(const std::string& matchList) { LiveOpsChallengeManager::Initialize(matchList); }
// Today's match must be chosen before `OnNextButtonClicked`, which starts it, or does nothing if
// the list has no match for today.
void MatchOfTheDayManager::OnDownloadComplete() {
    LiveOpsChallengeManager::OnDownloadComplete();
    SetCurrentMatchOfTheDay();
    OnNextButtonClicked();
}

// --- Today's match

std::string MatchOfTheDayManager::Today() { return CGameFSM::S_FSM->m_TodayDate.Format("yyyy-MM-dd"); }
void MatchOfTheDayManager::SetCurrentMatchOfTheDay() {
    // The ids in the match list are dates with the day first and no separators: on 5 March the id
    // starts with "0503". `Today` uses another format, so the two texts cannot be compared with
    // each other.
    const auto match = FindMatch(CGameFSM::S_FSM->m_TodayDate.Format("ddMMyyyy"));
    // a copy, because the user can change the teams and the overs of the match of the day
    m_CurrentSkillMatchData = match ? std::make_shared<SkillMatchData>(*match) : nullptr;
    if (!match) return;
    // The reward item is chosen by the length that the list gives. `SetOversForMatch` changes only
    // the copy of the match, so a user who picks another length keeps this item.
    const auto* item =
        CRemoteConfigItems::FindItemForOvers(ModeInfoOf(CGameFSM::EGameMode::MatchOfTheDay).WinRewardItem, match->TotalOvers);
    m_ItemData = item ? std::optional(*item) : std::nullopt;
}
int16_t MatchOfTheDayManager::GetOvers() const {
    return m_CurrentSkillMatchData ? m_CurrentSkillMatchData->TotalOvers : int16_t(0);
}
int16_t MatchOfTheDayManager::GetPowerPlayOvers() const {
    return m_CurrentSkillMatchData ? m_CurrentSkillMatchData->PowerPlayOvers.value_or(0) : int16_t(0);
}
// -1 stands for "no match". The pages use the same value for a team that is not set.
int MatchOfTheDayManager::GetUserTeamID() const { return m_CurrentSkillMatchData ? m_CurrentSkillMatchData->UserTeamId : -1; }
int MatchOfTheDayManager::GetOpponentTeamID() const {
    return m_CurrentSkillMatchData ? m_CurrentSkillMatchData->OpponentTeamId : -1;
}
std::string MatchOfTheDayManager::GetMatchCustomObjectives() const {
    return m_CurrentSkillMatchData ? m_CurrentSkillMatchData->MatchCustomObjectives : "";
}
// Returns 0 if there is no item or the catalogue does not contain it. This also happens while the
// catalogue is still loading, which is why the tile is set up again afterwards.
int MatchOfTheDayManager::GetReward() const {
    if (!m_ItemData) {
        DebugUtils::Error("m_ItemData is null!");
        return 0;
    }
    const auto* item = Catalog::Find(m_ItemData->RewardID);
    if (!item) DebugUtils::Error("catalogItem is null!");
    return item ? item->BundledAmount("GC") : 0;
}
bool MatchOfTheDayManager::CanSwapSides() const {
    return m_CurrentSkillMatchData && m_CurrentSkillMatchData->MatchType == MatchType::CompleteMatch;
}
// Changes only the copy, so the match list keeps its teams and the next `SetCurrentMatchOfTheDay`
// brings them back.
void MatchOfTheDayManager::ResetUserTeamID(int playerTeamId, int opponentTeamId) {
    if (!CanSwapSides()) return;
    m_CurrentSkillMatchData->UserTeamId = playerTeamId;
    m_CurrentSkillMatchData->OpponentTeamId = opponentTeamId;
}
void MatchOfTheDayManager::SetOversForMatch(int16_t overs, int16_t powerPlayOvers) {
    if (!m_CurrentSkillMatchData) return;
    m_CurrentSkillMatchData->TotalOvers = overs;
    m_CurrentSkillMatchData->PowerPlayOvers = powerPlayOvers;
}
// A complete match goes on to the toss. Any other type is set up as a scripted match, without that
// state.
void MatchOfTheDayManager::OnNextButtonClicked() {
    if (!m_CurrentSkillMatchData) return;
    if (m_CurrentSkillMatchData->MatchType == MatchType::CompleteMatch)
        SetupCompleteMatch(m_CurrentSkillMatchData, true, CGameState_StateEvents::TOSS_STATE);
    else
        SetupSkillMatch(m_CurrentSkillMatchData);
}
// `Resume` comes last, after the teams, today's match and its type are in place. Each `NotLoaded`
// is returned before that call, so a failed attempt does not start to resume the save.
GoOnObstacle MatchOfTheDayManager::GoOn(const UnfinishedMatch& match) {
    const auto today = FindFirstInScenes<MatchOfTheDayManager>();
    if (!MatchSetUp::LoadTeams(CGameFSM::EGameMode::MatchOfTheDay) || !today) return GoOnObstacle::NotLoaded;
    today->SetCurrentMatchOfTheDay();
    if (!today->m_CurrentSkillMatchData) return GoOnObstacle::NotLoaded;
    today->PrepareMatchResume(today->m_CurrentSkillMatchData->MatchId);
    // `CompleteMatch` is only the default: the save of a scripted match contains its own type.
    today->m_CurrentMatchType = MatchType::CompleteMatch;
    UnfinishedMatches::Resume(match);
    return GoOnObstacle::None;
}
bool MatchOfTheDayManager::IsStillPlayable(const CMatchData&) {
    // The stored date has to be written in exactly this format, which differs from that of
    // `Today`. If no date is stored, the empty default equals no date and the result is false. The
    // save itself is not examined.
    return Preferences::Get("MatchOfTheDaySaveDate", "") == CGameFSM::S_FSM->GetCurrentDate().Format("dd-MM-yyyy");
}

// --- The end of the match

void MatchOfTheDayManager::OnChallengeComplete() {
    CGameFSM::S_FSM->MatchScoreManager->SetQuikMatchResult();
    LiveOpsChallengeManager::OnChallengeComplete();
}
void MatchOfTheDayManager::OnChallengeFail() {
    CGameFSM::S_FSM->MatchScoreManager->SetQuikMatchResult();
    LiveOpsChallengeManager::OnChallengeFail();
}
// The day is first stored as unpaid, and `OnClaimRewardClick` then pays it from the list. If the
// game stops in between, the entry is still there and is paid by a later call.
void MatchOfTheDayManager::PayRewardOnce() {
    Preferences::Set(CompletedDateKey, Today());
    // This id stays the same if the last ball is played again after a restart, so that the reward is paid only once.
    CGameFSM::S_FSM->MatchScoreManager->m_UserMatchData->m_Once = MatchOfTheDayIdempotencyKey(Today());
    auto days = LoadRewards();
    // A day that is already in the list is not added again, whether it is paid or not. Without
    // this check, a second call on the same day would add a new unpaid entry and hand the reward
    // to `Owed` again.
    if (m_ItemData && !m_ItemData->RewardID.empty() &&
        std::ranges::find(days, Today(), &MatchOfTheDayReward::Day) == days.end()) {
        days.push_back({Today(), m_ItemData->RewardID, false});
        SaveRewards(std::move(days));
    }
    OnClaimRewardClick();
}

// --- Rewards

bool MatchOfTheDayManager::IsTodaysRewardPaid() const {
    return std::ranges::any_of(LoadRewards(), [](const MatchOfTheDayReward& day) { return day.IsPaid && day.Day == Today(); });
}
// The callback runs before this method returns, so it may use objects that live only as long as
// the call.
void MatchOfTheDayManager::IsMatchOfTodayCompleted(const std::function<void(bool)>& callback) const {
    callback(Preferences::Get(CompletedDateKey, "") == Today() ||
             // The user may have set the clock back to an earlier day, on which the match was already won.
             IsTodaysRewardPaid());
}
bool MatchOfTheDayManager::IsRewardCollected() const {
    return Preferences::Get(RewardCollectedKey, "false") == "true" || IsTodaysRewardPaid();
}
// Leaves the list of rewards alone: it still holds unpaid days, and the paid ones show which days
// have already been won.
void MatchOfTheDayManager::ClearPreviousDayData() {
    Preferences::Set(CompletedDateKey, "");
    Preferences::Set(RewardCollectedKey, "false");
}
void MatchOfTheDayManager::OnClaimRewardClick() {
    auto days = LoadRewards();
    for (MatchOfTheDayReward& day : days) {
        // `std::exchange` marks the day as paid and returns the old value, so days that were
        // already paid are skipped. With one paid and one unpaid day, only the second reaches
        // `Owed::Add`.
        if (std::exchange(day.IsPaid, true)) continue;
        Owed::Add({MatchOfTheDayIdempotencyKey(day.Day), day.ItemId});
        Preferences::Set(RewardCollectedKey, "true");
    }
    // Saved only after `Owed::Add`. If the game stops between the two, the day is still stored as
    // unpaid and is added again under the same id; in the opposite order the reward would be lost.
    SaveRewards(std::move(days));
    Owed::Pay();
}
void MatchOfTheDayManager::ReportToAnalytics(MatchReport what) {
    using Events = GenericAnalyticsEvents;
    // The match id is set by `MatchoftheDayUI::SetMatchOfTheDay`, so the tile must have shown the
    // match before anything is reported.
    const std::string &match = S::Match_Of_The_Day_Match_Id, overs = std::to_string(Overs::PerInnings());
    // Every value other than `Start` and `EndOfOver` is reported as the end of an innings.
    if (what != MatchReport::Start)
        return Events::LiveChallangeEvent(what == MatchReport::EndOfOver ? "c_zrt_live_challenge_over_complete"
                                                                         : "c_zrt_live_challenge_innings_complete",
                                          match, overs, {}, {}, {}, "", {}, {}, {}, {});
    const auto sides = CQBTeamManagement::TeamNamesInMatch();
    Events::LiveChallangeEvent("c_zrt_live_challenge_start", match, overs, CUtilities::ToLower(sides.User),
                               CUtilities::ToLower(sides.Opponent), {}, "entry", "0", {}, std::to_string(S::GetUserCurrency()),
                               std::to_string(S::GetUserPremiumCurrency()));
}

DESCRIBE(MatchOfTheDayReward, Day, ItemId, IsPaid)
DESCRIBE(MatchOfTheDayManager, m_AdsKey)
