#pragma once
#include "modes/SkillMatchData.h"

class CMatchData;
class CMatchScoreManager;
class CheckCondition;
class ICheckSkillMatchCondition;
class LiveOpsChallengeManager;
enum class CGameSettings_EWicketType;
enum class CWorldTourTeam_EMatchStatus;
enum class CutSceneState;
struct CCareerModeMatchObjective;
struct CMatchDataVO;
struct CTeamDataVO;

// Turns an entry of a match list into a match in progress, with the conditions that decide it.
class SkillMatchConfig {
public:
    using Side = std::shared_ptr<CMatchDataVO>;
    using MatchEndCallback = std::function<void(CWorldTourTeam_EMatchStatus)>;
    using WinnerCutSceneCallback = std::function<void(CutSceneState)>;

    SkillMatchList m_SkillMatchData;
    std::shared_ptr<CMatchData> m_MatchData; // score and players at the start of the match; null after `Clear`
    std::shared_ptr<SkillMatchData> m_CurrentSkillMatchData;
    std::shared_ptr<std::vector<int>> m_AiBowlingSequence;
    std::vector<std::shared_ptr<ICheckSkillMatchCondition>> m_CheckSkillMatchConditionList;
    Ref<LiveOpsChallengeManager> m_LiveOpsChallengeManager;
    MatchEndCallback m_CallbackForMatchEnd;
    WinnerCutSceneCallback m_CallbackForWiningTeamCutscene;

    SkillMatchConfig(Ref<LiveOpsChallengeManager> manager, SkillMatchList matches);
    ~SkillMatchConfig();

    // The mode's teams and players must be loaded. Throws std::runtime_error if the data of the match does not fit them.
    std::shared_ptr<CMatchData> CreateAndGetMatchScenarioData(std::shared_ptr<SkillMatchData> match, MatchEndCallback onEnd,
                                                              WinnerCutSceneCallback onWinner);
    // like `ProblemsOf`, but checks the batting orders and player ids against the teams
    static std::vector<std::string> ProblemsWithTeams(const SkillMatchData& match);
    void SetUpSkillMatch(std::shared_ptr<SkillMatchData> match);
    // Restores the conditions, bowlers and fields of a saved match.
    void RestoreMatch(std::shared_ptr<SkillMatchData> match, const CMatchData& saved, MatchEndCallback onEnd,
                      WinnerCutSceneCallback onWinner);
    std::vector<int> SavedCounters() const; // counters of all conditions, which are saved with the match
    void RestoreGoalConditions(const std::vector<int>& counts);
    void SetUpFieldingPreset();
    static void SetupStadiumScene(const SkillMatchData& match);
    void CreateDataForMatchResume();
    void SetUpTeamData(int teamId, const Side& side);
    void SetUpBattingScore(const Side& side, const std::string& text);
    void SetUpBowlingScore(const Side& side, const std::string& text);
    static std::string GetWicketInformation(CGameSettings_EWicketType wicket, int bowlerId, int fielderId);
    static void InitStrikerCenturyFlags(const CTeamDataVO& player, CMatchDataVO& side);
    static void InitNonStrikerCenturyFlags(const CTeamDataVO& player, CMatchDataVO& side);
    static void CheckForCenturyScoredInSkillMatch(CMatchDataVO& side);
    void SetupExtraConditions();
    void SetCallback(CheckCondition& condition);
    void OnBallResetDone(); // checks the conditions until one of them decides the match
    void Clear();

    // These four functions return 0 for an unknown match.
    int GetSoftCurrencyBet(std::string_view matchId) const;
    int GetSoftCurrencyReward(std::string_view matchId) const;
    int GetCashCurrencyBet(std::string_view matchId) const;
    int GetCashCurrencyReward(std::string_view matchId) const;
    static std::vector<std::string> GetPlayerNames(const SkillMatchData& match);
    std::shared_ptr<CCareerModeMatchObjective> GetObjective() const; // null before a match has been set up
    bool HasScoreChangedSinceStart(
        const CMatchScoreManager& score) const; // whether the score has changed since the start of the match
    const auto& GetCurrentSkillMatchData() const { return m_CurrentSkillMatchData; }
    const auto& GetCustomTargetConditionList() const { return m_CheckSkillMatchConditionList; }

private:
    void MarkPlayersWhoBatted(CMatchDataVO& side, bool hasScores, int wickets);
    int BallResetSubscription = 0; // subscription to the match's `OnBeforeBallResetDone`
};
