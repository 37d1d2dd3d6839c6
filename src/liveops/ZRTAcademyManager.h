#pragma once
#include "data/SeasonDataInfo.h"
#include "modes/LiveOpsChallengeManager.h"

// The user's progress in the academy, which is saved with the account. A challenge is unlocked once it has a record here.
struct ZRTAcademyChallenge {
    int16_t m_ChallengeKey = 0;
    // the last task that is unlocked, and the last one that is won ("" if none is)
    std::string m_LastUnlockedMatchId, m_LastCompletedMatchId;
};
struct ZRTAcademySeason {
    int16_t m_SeasonKey = 0;
    bool m_SeasonPlayedOnce = false;
    std::vector<ZRTAcademyChallenge> m_ChallengeData;
};
struct ZRTAcademyProgressData {
    std::vector<ZRTAcademySeason> m_Seasons;
};
enum class EMatchIdKeyParam { Season, Challenge, Task };

// The academy: scripted matches ("tasks"), grouped into challenges and seasons. The tasks of a challenge are unlocked one after
// the other. Winning the first one also unlocks the next challenge. The id "s0c2t1" means season 0, challenge 2, task 1.
class ZRTAcademyManager : public LiveOpsChallengeManager {
public:
    static std::string s_CurrentSelectedMatchId;
    // the tasks of each challenge in their order; a key looks like "s0c2"
    std::map<std::string, SkillMatchList> m_IndividualChallengeTasks;
    ZRTAcademyProgressData m_ProgressData;
    std::vector<SeasonDataInfo> m_SeasonData;
    std::optional<SeasonDataInfo> m_CurrentSeason;

    using LiveOpsChallengeManager::Initialize;
    void Initialize(const std::string& seasons) override;
    // Also returns false if the task is already won, because replaying it costs nothing.
    bool DeductBetAmountForSelectedMatchEntry(const std::string& matchId, std::function<void()> onPaid = {}) override;
    void PayRewardOnce() override;
    int GetRetryFee() override { return IsTaskCompleted(m_CurrentMatchId) ? 0 : LiveOpsChallengeManager::GetRetryFee(); }
    void OnChallengeComplete() override;
    void ClearLiveOpsChallengeProgressMatchData() override;
    void OnChallengeFail() override;
    void Retry() override;

    static GoOnObstacle GoOn(const UnfinishedMatch& match);
    static std::string CurrentSeasonId();
    void InitializeSeasonMatchData(const SeasonDataInfo& season, const std::string& matches);
    void ClearCachedData();
    const ZRTAcademyProgressData& GetAcademyPlayedStatus(); // loads the progress from the account's data
    void SaveAcademyPlayedStatus(std::function<void(bool)> onWritten = {});

    // returns "c2" for the challenge of "s0c2t1"
    static std::string GetKeyFromMatchId(std::string_view matchId, EMatchIdKeyParam part);
    static int16_t GetKeyIndexFromKey(std::string_view key); // returns 2 for "c2"
    static int16_t GetKeyIndexFromMatchId(std::string_view matchId, EMatchIdKeyParam part) {
        return GetKeyIndexFromKey(GetKeyFromMatchId(matchId, part));
    }
    int GetTotalChallengesInSeason(const std::string& seasonKey) const;
    const SkillMatchList& TasksOf(const std::string& seasonKey, const std::string& challengeKey) const;

    const ZRTAcademyChallenge* GetChallengeData(int season, int challenge) const; // null if the challenge is locked
    bool IsSeasonUnlocked(const std::string& seasonKey) const {
        return FindSeasonProgress(GetKeyIndexFromKey(seasonKey)) != nullptr;
    }
    bool IsChallengeUnlocked(const std::string& seasonKey, const std::string& challengeKey) const {
        return GetChallengeData(GetKeyIndexFromKey(seasonKey), GetKeyIndexFromKey(challengeKey)) != nullptr;
    }
    bool IsTaskUnlocked(const std::string& matchId) const;
    bool IsTaskCompleted(const std::string& matchId) const;
    bool IsChallengeCompleted(const std::string& seasonKey, const std::string& challengeKey) const;
    // Called after a victory. True if all challenges of the season are unlocked, and the current task is the last one won in its
    // challenge.
    bool IsSeasonEnded() const;
    bool IsSeasonPlayedOnce(int season) const {
        return FindSeasonProgress(season) && FindSeasonProgress(season)->m_SeasonPlayedOnce;
    }
    std::string GetNextUnlockedTaskId(const std::string& matchId) const;

    void StartMatch();                                                   // starts the task m_CurrentMatchId
    static std::string SaveFileOfCurrentSeason(const std::string& file); // each season has its own save file
    void SaveMatchData(const std::string& matchId, std::function<void(bool)> onWritten, std::function<void()> onWonBefore);
    void OnTaskCompleteAcademyBIEvent();
    // reports the current task to the analytics
    void ReportTask(const char* event, bool hasFee = false, bool hasReward = false, bool isRetry = false) const;

private:
    // tries every 10 s to save the progress again; until then it is only in memory
    void RetrySavingProgress();
    const ZRTAcademySeason* FindSeasonProgress(int season) const;
};
