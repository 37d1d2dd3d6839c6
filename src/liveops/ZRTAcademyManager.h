#pragma once
#include "data/SeasonDataInfo.h"
#include "modes/LiveOpsChallengeManager.h"

// What the player has reached, as it is kept with his account. A challenge is open once it has a record here.
struct ZRTAcademyChallenge {
    int16_t m_ChallengeKey = 0;
    std::string m_LastUnlockedMatchId, m_LastCompletedMatchId; // the furthest ones; "" when none is won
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

// A ladder of scripted matches, season by season: each challenge has a few tasks, which open one after the other, and its first
// one opens the next challenge. A task is called "s0c2t1": season 0, challenge 2, task 1.
class ZRTAcademyManager : public LiveOpsChallengeManager {
public:
    static std::string s_CurrentSelectedMatchId;
    std::map<std::string, SkillMatchList> m_IndividualChallengeTasks; // "s0c2" and its tasks, in their order
    ZRTAcademyProgressData m_ProgressData;
    std::vector<SeasonDataInfo> m_SeasonData;
    std::optional<SeasonDataInfo> m_CurrentSeason;

    using LiveOpsChallengeManager::Initialize;
    void Initialize(const std::string& seasons) override;
    bool DeductBetAmountForSelectedMatchEntry(const std::string& matchId,
                                              std::function<void()> onPaid = {}) override; // false for a won task too
    void OweReward() override;
    int GetRetryFee() override { return IsTaskCompleted(m_CurrentMatchId) ? 0 : LiveOpsChallengeManager::GetRetryFee(); }
    void OnChallengeComplete() override;
    void OnChallengeFail() override;
    void Retry() override;
    void Exit() override;

    void InitializeSeasonMatchData(const SeasonDataInfo& season, const std::string& matches);
    void ClearCachedData();
    const ZRTAcademyProgressData& GetAcademyPlayedStatus(); // reads it
    void SaveAcademyPlayedStatus(std::function<void(bool)> onWritten = {});

    static std::string GetKeyFromMatchId(std::string_view matchId, EMatchIdKeyParam part); // "c2" of "s0c2t1"
    static int16_t GetKeyIndexFromKey(std::string_view key);                               // 2 of "c2"
    static int16_t GetKeyIndexFromMatchId(std::string_view matchId, EMatchIdKeyParam part) {
        return GetKeyIndexFromKey(GetKeyFromMatchId(matchId, part));
    }
    int GetTotalChallengesInSeason(const std::string& seasonKey) const;
    const SkillMatchList& TasksOf(const std::string& seasonKey, const std::string& challengeKey) const;

    const ZRTAcademyChallenge* GetChallengeData(int season, int challenge) const; // none: it is not open
    bool IsSeasonUnlocked(const std::string& seasonKey) const { return SeasonOf(GetKeyIndexFromKey(seasonKey)) != nullptr; }
    bool IsChallengeUnlocked(const std::string& seasonKey, const std::string& challengeKey) const {
        return GetChallengeData(GetKeyIndexFromKey(seasonKey), GetKeyIndexFromKey(challengeKey)) != nullptr;
    }
    bool IsTaskUnlocked(const std::string& matchId) const;
    bool IsTaskCompleted(const std::string& matchId) const;
    bool IsChallengeCompleted(const std::string& seasonKey, const std::string& challengeKey) const;
    bool IsSeasonEnded() const; // with the task that has just been won
    bool IsSeasonPlayedOnce(int season) const { return SeasonOf(season) && SeasonOf(season)->m_SeasonPlayedOnce; }
    std::string GetNextUnlockedTaskId(const std::string& matchId) const;

    void StartMatch(); // the current one
    void SaveMatchData(const std::string& matchId, std::function<void(bool)> onWritten, std::function<void()> onWonBefore);
    void OnTaskCompleteAcademyBIEvent();
    void TellTask(const char* event, bool hasFee = false, bool hasReward = false, bool isRetry = false) const; // to the analytics

private:
    void WriteLater(); // what could not be written; he keeps it meanwhile
    const ZRTAcademySeason* SeasonOf(int season) const;
};
