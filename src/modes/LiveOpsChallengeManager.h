#pragma once
#include "foundation/Singletons.h"
#include "modes/SkillMatchData.h"

class CMatchData;
class SkillMatchConfig;
enum class CBowlingData_EBowlingSide;
enum class CGameFSM_EGameMode;
enum class CGameState_StateEvents;
enum class CInGameState_StateEvents;
enum class CWorldTourTeam_EMatchStatus;
enum class CutSceneState;
enum class GoOnObstacle;
enum class VQ_UIPage_EUIPageId;
struct UnfinishedMatch;

// Base class for every series of scripted matches. It reads the match list, sets up a match, controls the AI's team during the
// match, and opens the next page after it. CGameFSM::m_CurrentLiveOpsChallengeManager is the series whose match is being played.
class LiveOpsChallengeManager : public MBSingleton<LiveOpsChallengeManager> {
public:
    using MatchType = ::MatchType;
    using EMatchStatus = CWorldTourTeam_EMatchStatus;

    // Members that the scene sets
    std::string m_MatchConfigAssetKey; // the asset in which `DownloadMatchConfigJson` finds the match list
    std::string m_ProgressKey;         // key of the user's progress in the account's data
    VQ_UIPage_EUIPageId m_InstructionPageId{};
    CGameFSM_EGameMode m_GameMode{};
    CInGameState_StateEvents m_StateToTransitOnComplete{}; // `None` if the series opens the next page itself
    // which page follows the first defeat, the second one and so on; after the last entry, the first one is used again
    std::vector<StateToTransitOnBasedOnFailCount> m_StateToTransitOnBasedOnFailCount;

    SkillMatchList m_ListOfSkillMatches; // sorted by `DisplayOrder`
    std::shared_ptr<SkillMatchConfig> m_SkillMatchConfig;
    // the user's progress in each match; empty until it has been loaded
    std::optional<std::vector<ModeProgressData>> m_ModeProgressData;

    std::string m_CurrentMatchId;
    MatchType m_CurrentMatchType{};
    bool m_HasCustomGoal = false; // the score display shows the goal instead of the run rate
    int16_t m_CustomGoalIndex = 0;
    EMatchStatus m_MatchStatus{};
    CutSceneState m_WinningTeamForCutscene{}; // the winner, if a condition has decided the match
    int m_FailCount = 0;
    bool IsSkillMatch() const { return m_CurrentMatchType == MatchType::SkillMatch; }
    bool IsWonByTie() const; // a user who bowls in a scripted match only has to prevent the winning runs

    // The AI's team, as the match list describes it. `m_SkillMatchAiBowlerSequence` contains player ids and is shared with
    // `SkillMatchConfig`.
    std::shared_ptr<std::vector<int>> m_SkillMatchAiBowlerSequence;
    int m_SkillMatchAiBowlerIndex = 0;
    std::vector<std::string> m_FieldingPreseTypes; // field presets, a letter for each over; the first one is for the current over
    std::vector<CBowlingData_EBowlingSide> m_AIBowlerBowlingSideSequenceList;
    std::vector<int> m_AIFieldingIdList;

    ~LiveOpsChallengeManager() override = 0;

    // Functions that a derived series can override. Most overrides also call the function of the base class.
    using MBSingleton::Initialize;
    virtual void Initialize(const std::string& matchList);
    virtual void OnDownloadComplete() {}
    virtual void SetupSkillMatch(std::shared_ptr<SkillMatchData> match);
    virtual void SetupCompleteMatch(std::shared_ptr<SkillMatchData> match, bool canTransitToState, CGameState_StateEvents state);
    virtual void OnMatchEnd(EMatchStatus status);
    virtual void OnChallengeComplete();
    virtual void OnTaskAlreadyCompleted();
    virtual void OnChallengeFail();
    virtual void OnLoadingComplete() { ShowObjectivePopup(); }
    virtual void ShowObjectivePopup();
    // registers the reward of a victory before the save is deleted, so that the reward cannot be lost in between
    virtual void PayRewardOnce() {}
    virtual bool HasNewMatchEveryDay() const { return false; } // the series has a new match every day
    virtual void ClearLiveOpsChallengeProgressMatchData();     // deletes the save of the match that has just ended
    virtual void Retry();
    virtual void Exit();
    // Returns false if the user cannot pay, after a message that says why, or if another payment is in progress. Whatever depends
    // on the payment belongs in `onPaid`, because the payment takes time and can be refused.
    virtual bool DeductBetAmountForSelectedMatchEntry(const std::string& matchId, std::function<void()> onPaid = {});
    virtual void AddRewardAmountOnSelectedMatchComplete(const std::string& matchId);
    // These four functions return 0 for an unknown match.
    virtual int GetSoftCurrencyBet(const std::string& matchId);
    virtual int GetSoftCurrencyReward(const std::string& matchId);
    virtual int GetCashCurrencyBet(const std::string& matchId);
    virtual int GetCashCurrencyReward(const std::string& matchId);
    // price of another try at the current match, in coins
    virtual int GetRetryFee() { return GetSoftCurrencyBet(m_CurrentMatchId); }
    virtual void OnMatchCompletedCutSceneExecuted();

    // `file` is the name that messages about mistakes use; by default the name of the mode's list.
    void InitializeMatchData(const std::string& matchList, std::string file = {});
    void DownloadMatchConfigJson(std::function<void()> onDownloadComplete);
    std::shared_ptr<SkillMatchData> FetchMatchData(); // the match that is available now; null if there is none
    std::shared_ptr<SkillMatchData> FindMatch(std::string_view matchId) const; // null if the list has no such match
    void SetUpSelectedMatch(const std::string& matchId);
    // asks whether to resume the unfinished match; returns false if there is none
    bool OfferUnfinishedMatch(const std::string& matchId);
    bool HasUnfinishedMatch(const std::string& matchId);
    void PayEntryFee(const std::string& matchId, int amount, bool isInCash, std::function<void(bool)> done);
    // True if the entry fee was paid, but the match has not begun, for example because the game was closed.
    bool IsEntryFeePaid(const std::string& matchId) const;
    void RememberPaidEntryFee(const std::string& matchId) const;
    void ForgetPaidEntryFee(const std::string& matchId) const;  // called once the match itself is saved
    void PrepareMatchResume(const std::string& matchId);        // the match has no result yet
    virtual void RestoreScriptedMatch(const CMatchData& saved); // restores the bowlers, fields and goals of a saved skill match
    // Called for a resumed match, because the user may have left before its last ball was checked.
    virtual void CheckLastBallOfSavedMatch();
    // Called when the celebration of a victory starts, because the user may leave the match then, and only return on another day.
    void PayRewardOfDailyMatch();
    void Cleanup(); // resets the state of the match when the user leaves it

    // Used during a match
    bool HasSkillMatchBowlerSequence() const { return m_SkillMatchAiBowlerSequence && !m_SkillMatchAiBowlerSequence->empty(); }
    void SetSkillMatchAIBowlerSequence(std::shared_ptr<std::vector<int>> players);
    int GetNextAiIdBowlerForSkillMatch();
    void SetFieldingPresetTypeList(std::vector<std::string> letters) { m_FieldingPreseTypes = std::move(letters); }
    bool HasPresetTypes() const { return !m_FieldingPreseTypes.empty(); }
    std::string GetFielderPresetType() const { return HasPresetTypes() ? m_FieldingPreseTypes.front() : ""; }
    // called after each over, so that the first letter is always the one for the current over
    void RemoveCurrentFieldingPresetType();
    bool IsPowerPlayOn() const { return GetFielderPresetType() == "A"; }
    void InitAIFieldingIdsList();
    bool HasPredefinedAIFieldIds() const { return !m_AIFieldingIdList.empty(); }
    int GetAIFieldingId(); // removes the next id from the list, which must not be empty, and returns it
    void InitAIBowlerBowlingSideSequenceList();
    // empty after the end of the sequence: the bowler then chooses a side
    std::optional<CBowlingData_EBowlingSide> GetAIBowlerBowlingSide();
    void SetWinningTeamForCutscene(CutSceneState winner) { m_WinningTeamForCutscene = winner; }
    CutSceneState GetWinningTeamForCutscene() const { return m_WinningTeamForCutscene; }
    std::string GetCustomGoalText(); // returns the next goal with each call, and after the last goal the first one again
    bool HasMoreThenOneTarget() const;
    std::vector<std::string> GetPlayerNames(const SkillMatchData& match) const;

    // The user's progress in the matches of this series
    std::vector<ModeProgressData>& GetProgressData();
    void SetProgressData();

protected:
    void PayReward();
    void SetAudioStatus();
    void RemoveUnNecessaryScene(const std::string& scene);
    void ChangeMatchPhaseTo(CInGameState_StateEvents phase);

private:
    bool IsDailyRewardPaid = false; // the reward was registered when the celebration started
    std::string LastMatchList;      // the text from which `m_ListOfSkillMatches` was read
    std::string PaidEntryFeeKey() const;
    std::vector<std::string> MatchesWithPaidEntryFee() const;
    void LeaveMatch();
};
