#include "liveops/ZRTAcademyManager.h"
#include "data/CGameSettings_Cards.h"
#include "flow/CGameFSM.h"
#include "foundation/DebugUtils.h"
#include "foundation/WaitingCover.h"
#include "liveops/SeasonSelection.h"
#include "liveops/SeriesOutcomes.h"
#include "platform/core/Describe.h"
#include "platform/core/Tween.h"
#include "platform/services/Service.h"
#include "platform/services/Services.h"
#include "scoring/CMatchDataVO.h"
#include "scoring/CMatchScoreManager.h"
#include "services/GenericAnalyticsEvents.h"
#include "services/LiveDocument.h"
#include "services/PlatformServices.h"
#include "tournaments/TournamentEnums.h"

#include <charconv>

namespace S = CGameSettings;
using MatchIdPart = EMatchIdKeyParam;

std::string ZRTAcademyManager::s_CurrentSelectedMatchId;

namespace {
struct AcademyTaskIdNumbers { // the numbers in a task's id
    int16_t SeasonNo, ChallengeNo, TaskNo;
    explicit AcademyTaskIdNumbers(const std::string& matchId)
        : SeasonNo(ZRTAcademyManager::GetKeyIndexFromMatchId(matchId, MatchIdPart::Season)),
          ChallengeNo(ZRTAcademyManager::GetKeyIndexFromMatchId(matchId, MatchIdPart::Challenge)),
          TaskNo(ZRTAcademyManager::GetKeyIndexFromMatchId(matchId, MatchIdPart::Task)) {}
};
std::string TaskId(int season, int challenge, int task) {
    return "s" + std::to_string(season) + "c" + std::to_string(challenge) + "t" + std::to_string(task);
}
ZRTAcademyChallenge CreateInitialChallengeProgress(int season, int challenge) {
    return {static_cast<int16_t>(challenge), TaskId(season, challenge, 0), ""};
}
} // namespace

// --- Reading the seasons and their tasks

std::string ZRTAcademyManager::GetKeyFromMatchId(std::string_view matchId, EMatchIdKeyParam part) {
    constexpr std::string_view letters = "sct", digits = "0123456789";
    const char letter = letters[static_cast<size_t>(part)];
    for (size_t at = matchId.find(letter); at != matchId.npos; at = matchId.find(letter, at + 1)) {
        const size_t end = std::min(matchId.size(), matchId.find_first_not_of(digits, at + 1));
        if (end > at + 1) return std::string(matchId.substr(at, end - at));
    }
    return "";
}
int16_t ZRTAcademyManager::GetKeyIndexFromKey(std::string_view key) {
    int16_t number = 0;
    const size_t at = key.find_first_of("0123456789");
    if (at != key.npos) std::from_chars(key.data() + at, key.data() + key.size(), number);
    return number;
}

void ZRTAcademyManager::Initialize(const std::string& seasons) {
    std::vector<SeasonDataInfo> read;
    std::string error;
    if (!ReadJson(seasons, read, &error)) return DebugUtils::Error("The seasons of the academy cannot be read: " + error);
    m_SeasonData = std::move(read);
    GetAcademyPlayedStatus();
}
void ZRTAcademyManager::InitializeSeasonMatchData(const SeasonDataInfo& season, const std::string& matches) {
    InitializeMatchData(matches, season.MatchData);
    m_IndividualChallengeTasks.clear();
    for (const auto& match : m_ListOfSkillMatches)
        m_IndividualChallengeTasks[GetKeyFromMatchId(match->MatchId, MatchIdPart::Season) +
                                   GetKeyFromMatchId(match->MatchId, MatchIdPart::Challenge)]
            .push_back(match);
    m_CurrentSeason = season;
}
GoOnObstacle ZRTAcademyManager::GoOn(const UnfinishedMatch& match) {
    return GoOnWithMatchOfSeason(*FindFirstInScenes<ZRTAcademyManager>(), match);
}
std::string ZRTAcademyManager::CurrentSeasonId() {
    const auto academy = FindFirstInScenes<ZRTAcademyManager>();
    return academy && academy->m_CurrentSeason ? academy->m_CurrentSeason->SeasonId : "";
}
void ZRTAcademyManager::ClearCachedData() {
    m_IndividualChallengeTasks.clear();
    m_CurrentSeason.reset();
}
int ZRTAcademyManager::GetTotalChallengesInSeason(const std::string& seasonKey) const {
    return static_cast<int>(std::ranges::count_if(m_IndividualChallengeTasks, [&](const auto& tasks) {
        return GetKeyFromMatchId(tasks.first, MatchIdPart::Season) == seasonKey;
    }));
}
const SkillMatchList& ZRTAcademyManager::TasksOf(const std::string& seasonKey, const std::string& challengeKey) const {
    static const SkillMatchList none;
    const auto tasks = m_IndividualChallengeTasks.find(seasonKey + challengeKey);
    return tasks == m_IndividualChallengeTasks.end() ? none : tasks->second;
}

// --- The user's progress

const ZRTAcademyProgressData& ZRTAcademyManager::GetAcademyPlayedStatus() {
    m_ProgressData = LiveDocument::ReadUserData<ZRTAcademyProgressData>(m_ProgressKey);
    bool isNew = false;
    for (const auto& season : m_SeasonData) {
        const int16_t number = GetKeyIndexFromKey(season.SeasonId);
        if (FindSeasonProgress(number)) continue;
        m_ProgressData.m_Seasons.push_back({number, false, {CreateInitialChallengeProgress(number, 0)}});
        isNew = true;
    }
    // Saving before the account's data is loaded could overwrite progress made on another device.
    if (isNew && PlatformServices::HasLoadedUserData()) SaveAcademyPlayedStatus();
    return m_ProgressData;
}
void ZRTAcademyManager::SaveAcademyPlayedStatus(std::function<void(bool)> onWritten) {
    if (const auto services = PlatformServices::Instance())
        services->SetUserData(m_ProgressKey, WriteJson(m_ProgressData), std::move(onWritten));
}
const ZRTAcademySeason* ZRTAcademyManager::FindSeasonProgress(int season) const {
    const auto found = std::ranges::find(m_ProgressData.m_Seasons, season, &ZRTAcademySeason::m_SeasonKey);
    return found == m_ProgressData.m_Seasons.end() ? nullptr : &*found;
}
const ZRTAcademyChallenge* ZRTAcademyManager::GetChallengeData(int season, int challenge) const {
    const auto* record = FindSeasonProgress(season);
    if (!record) return nullptr;
    const auto found = std::ranges::find(record->m_ChallengeData, challenge, &ZRTAcademyChallenge::m_ChallengeKey);
    return found == record->m_ChallengeData.end() ? nullptr : &*found;
}
bool ZRTAcademyManager::IsTaskUnlocked(const std::string& matchId) const {
    const AcademyTaskIdNumbers task(matchId);
    const auto* record = GetChallengeData(task.SeasonNo, task.ChallengeNo);
    return record && !record->m_LastUnlockedMatchId.empty() &&
           AcademyTaskIdNumbers(record->m_LastUnlockedMatchId).TaskNo >= task.TaskNo;
}
bool ZRTAcademyManager::IsTaskCompleted(const std::string& matchId) const {
    const AcademyTaskIdNumbers task(matchId);
    const auto* record = GetChallengeData(task.SeasonNo, task.ChallengeNo);
    return record && !record->m_LastCompletedMatchId.empty() &&
           AcademyTaskIdNumbers(record->m_LastCompletedMatchId).TaskNo >= task.TaskNo;
}
bool ZRTAcademyManager::IsChallengeCompleted(const std::string& seasonKey, const std::string& challengeKey) const {
    const auto& tasks = TasksOf(seasonKey, challengeKey);
    return !tasks.empty() && IsTaskCompleted(tasks.back()->MatchId);
}
bool ZRTAcademyManager::IsSeasonEnded() const {
    const AcademyTaskIdNumbers task(m_CurrentMatchId);
    const auto* season = FindSeasonProgress(task.SeasonNo);
    const auto* won = GetChallengeData(task.SeasonNo, task.ChallengeNo);
    return season && won &&
           GetTotalChallengesInSeason(GetKeyFromMatchId(m_CurrentMatchId, MatchIdPart::Season)) ==
               std::ssize(season->m_ChallengeData) &&
           !won->m_LastCompletedMatchId.empty() && AcademyTaskIdNumbers(won->m_LastCompletedMatchId).TaskNo == task.TaskNo;
}
std::string ZRTAcademyManager::GetNextUnlockedTaskId(const std::string& matchId) const {
    if (IsTaskCompleted(matchId))
        return GetChallengeData(AcademyTaskIdNumbers(matchId).SeasonNo, AcademyTaskIdNumbers(matchId).ChallengeNo)
            ->m_LastUnlockedMatchId;
    const AcademyTaskIdNumbers task(matchId);
    const auto count =
        std::ssize(TasksOf(GetKeyFromMatchId(matchId, MatchIdPart::Season), GetKeyFromMatchId(matchId, MatchIdPart::Challenge)));
    return TaskId(task.SeasonNo, task.ChallengeNo, task.TaskNo < count - 1 ? task.TaskNo + 1 : task.TaskNo);
}
void ZRTAcademyManager::SaveMatchData(const std::string& matchId, std::function<void(bool)> onWritten,
                                      std::function<void()> onWonBefore) {
    const AcademyTaskIdNumbers task(matchId);
    if (!GetChallengeData(task.SeasonNo, task.ChallengeNo) || IsTaskCompleted(matchId)) return onWonBefore();
    const std::string next = GetNextUnlockedTaskId(matchId);
    auto& challenges =
        std::ranges::find(m_ProgressData.m_Seasons, task.SeasonNo, &ZRTAcademySeason::m_SeasonKey)->m_ChallengeData;
    const auto won = std::ranges::find(challenges, task.ChallengeNo, &ZRTAcademyChallenge::m_ChallengeKey);
    won->m_LastUnlockedMatchId = next;
    won->m_LastCompletedMatchId = matchId;
    if (task.TaskNo == 0 && task.ChallengeNo + 1 < GetTotalChallengesInSeason(GetKeyFromMatchId(matchId, MatchIdPart::Season))) {
        if (GetChallengeData(task.SeasonNo, task.ChallengeNo + 1))
            DebugUtils::Error("Challenge Found || data is not null");
        else
            challenges.push_back(CreateInitialChallengeProgress(task.SeasonNo, task.ChallengeNo + 1));
    }
    SaveAcademyPlayedStatus(std::move(onWritten));
}

// --- Start, result and reward of a task

bool ZRTAcademyManager::DeductBetAmountForSelectedMatchEntry(const std::string& matchId, std::function<void()> onPaid) {
    return !IsTaskCompleted(matchId) && LiveOpsChallengeManager::DeductBetAmountForSelectedMatchEntry(matchId, std::move(onPaid));
}
// `m_Once` lets a task pay only once, even if the game is closed before the victory is saved.
void ZRTAcademyManager::PayRewardOnce() {
    if (IsTaskCompleted(m_CurrentMatchId)) return;
    CGameFSM::S_FSM->MatchScoreManager->m_UserMatchData->m_Once = "Academy " + m_CurrentMatchId;
    PayReward();
}
void ZRTAcademyManager::StartMatch() {
    SetUpSelectedMatch(m_CurrentMatchId);
    const auto season = std::ranges::find(m_ProgressData.m_Seasons, AcademyTaskIdNumbers(m_CurrentMatchId).SeasonNo,
                                          &ZRTAcademySeason::m_SeasonKey);
    if (season == m_ProgressData.m_Seasons.end() || season->m_SeasonPlayedOnce) return;
    ReportTask("c_academy_season_start");
    season->m_SeasonPlayedOnce = true;
    SaveAcademyPlayedStatus();
}
std::string ZRTAcademyManager::SaveFileOfCurrentSeason(const std::string& file) {
    std::string own = file;
    const auto academy = FindFirstInScenes<ZRTAcademyManager>();
    if (academy && academy->m_CurrentSeason)
        for (const char letter : academy->m_CurrentSeason->SeasonName)
            if (std::isalnum(static_cast<unsigned char>(letter))) own += letter;
    return own;
}
void ZRTAcademyManager::ClearLiveOpsChallengeProgressMatchData() {
    // The save of a new victory stays until `OnChallengeComplete` has stored the victory. Whoever closes the game before wins
    // again.
    if (m_MatchStatus != EMatchStatus::WIN || IsTaskCompleted(m_CurrentMatchId))
        LiveOpsChallengeManager::ClearLiveOpsChallengeProgressMatchData();
}
void ZRTAcademyManager::OnChallengeComplete() {
    SaveMatchData(
        m_CurrentMatchId,
        [self = Ref<ZRTAcademyManager>(this), cover = WaitingCover::Hold()](bool isWritten) {
            if (!self) return;
            if (!isWritten) {
                DebugUtils::Error("Academy Progress Data Write Failed");
                self->RetrySavingProgress();
            }
            self->LiveOpsChallengeManager::ClearLiveOpsChallengeProgressMatchData();
            SeriesOutcomes::CountMatchForRatingPrompt(true);
            self->OnTaskCompleteAcademyBIEvent();
            self->LiveOpsChallengeManager::OnChallengeComplete();
        },
        [this] { OnTaskAlreadyCompleted(); });
}
void ZRTAcademyManager::RetrySavingProgress() {
    Delay(&Object(), 10, [this] {
        SaveAcademyPlayedStatus([self = Ref<ZRTAcademyManager>(this)](bool isWritten) {
            if (self && !isWritten) self->RetrySavingProgress();
        });
    });
}
void ZRTAcademyManager::OnChallengeFail() {
    SeriesOutcomes::CountMatchForRatingPrompt(false);
    ReportTask("c_academy_challenge_fail");
    // After the first defeat, another attempt costs an advert. If there is no advert, this counts as the second defeat, after
    // which an attempt costs coins.
    if (!Service<Adverts>().IsReady(Advert::Rewarded)) m_FailCount = 1;
    LiveOpsChallengeManager::OnChallengeFail();
}
void ZRTAcademyManager::Retry() {
    ReportTask("c_academy_challenge_retry", false, false, true);
    GenericAnalyticsEvents::rewardAdsEvent("c_reward_ad", "retry_fee", "retry_academy");
    LiveOpsChallengeManager::Retry();
}

void ZRTAcademyManager::ReportTask(const char* event, bool hasFee, bool hasReward, bool isRetry) const {
    const auto match = FindMatch(m_CurrentMatchId);
    const AcademyTaskIdNumbers task(m_CurrentMatchId);
    using Text = GenericAnalyticsEvents::Text;
    const auto given = [](bool isGiven, int64_t number) { return isGiven ? Text(std::to_string(number)) : Text(); };
    const auto amount = [&](bool isGiven, auto member) { return given(isGiven, match ? ((*match).*member).value_or(0) : 0); };
    GenericAnalyticsEvents::AcademyEvent(
        event, m_CurrentMatchId, "s" + std::to_string(task.SeasonNo + 1), std::to_string(task.TaskNo + 1),
        amount(hasFee, &SkillMatchData::SoftCurrencyBet), amount(hasFee, &SkillMatchData::CashCurrencyBet), given(isRetry, 1),
        amount(hasReward, &SkillMatchData::SoftCurrencyReward), amount(hasReward, &SkillMatchData::CashCurrencyReward),
        given(hasFee || hasReward, S::GetUserCurrency()), given(hasFee || hasReward, S::GetUserPremiumCurrency()));
}
void ZRTAcademyManager::OnTaskCompleteAcademyBIEvent() {
    ReportTask("c_academy_challenge_success", false, true);
    if (IsSeasonEnded()) ReportTask("c_academy_season_complete");
}

DESCRIBE(ZRTAcademyChallenge, m_ChallengeKey, m_LastUnlockedMatchId, m_LastCompletedMatchId)
DESCRIBE(ZRTAcademySeason, m_SeasonKey, m_SeasonPlayedOnce, m_ChallengeData)
DESCRIBE(ZRTAcademyProgressData, m_Seasons)
DESCRIBE(ZRTAcademyManager)
