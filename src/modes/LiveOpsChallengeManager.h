#pragma once
#include "foundation/Singletons.h"
#include "modes/SkillMatchData.h"

class CMatchData;
class SkillMatchConfig;
enum class CBowlingData_EBowlingSide;
enum class CGameFSM_EGameMode;
enum class CGameSettings_TeamIdMode;
enum class CGameState_StateEvents;
enum class CInGameState_StateEvents;
enum class CWorldTourTeam_EMatchStatus;
enum class CutSceneState;
enum class VQ_UIPage_EUIPageId;

// The base of every series of scripted matches: it reads the series' match list, sets a match up, answers for the computer's
// side while it is played, and leads on from its end. CGameFSM::m_CurrentLiveOpsChallengeManager is the one whose match runs.
class LiveOpsChallengeManager : public MBSingleton<LiveOpsChallengeManager> {
public:
    using MatchType = ::MatchType;
    using EMatchStatus = CWorldTourTeam_EMatchStatus;

    // Set in the scene
    std::string m_MatchConfigAssetKey; // of the match list, where it comes from the catalogue
    std::string m_ProgressKey;         // of the user data
    VQ_UIPage_EUIPageId m_InstructionPageId{};
    CGameFSM_EGameMode m_GameMode{};
    CGameSettings_TeamIdMode m_TeamIdMode{};
    CInGameState_StateEvents m_StateToTransitOnComplete{};                            // None: the series goes on by itself
    std::vector<StateToTransitOnBasedOnFailCount> m_StateToTransitOnBasedOnFailCount; // an entry for every count from 1

    SkillMatchList m_ListOfSkillMatches; // in display order
    std::shared_ptr<SkillMatchConfig> m_SkillMatchConfig;
    std::optional<std::vector<ModeProgressData>> m_ModeProgressData; // once it has been read

    // The match
    std::string m_CurrentMatchId;
    MatchType m_CurrentMatchType{};
    bool m_HasCustomGoal = false; // the score display tells it in place of the run rate
    int16_t m_CustomGoalIndex = 0;
    EMatchStatus m_MatchStatus{};
    CutSceneState m_WinningTeamForCutscene{}; // who has won, once a condition has decided
    int m_FailCount = 0;
    bool IsSkillMatch() const { return m_CurrentMatchType == MatchType::SkillMatch; }

    // The computer's side, as the script has it
    std::shared_ptr<std::vector<int>> m_SkillMatchAiBowlerSequence; // shared with the builder
    int m_SkillMatchAiBowlerIndex = 0;
    std::vector<std::string> m_FieldingPreseTypes; // a letter for this over and each one after it
    std::vector<CBowlingData_EBowlingSide> m_AIBowlerBowlingSideSequenceList;
    std::vector<int> m_AIFieldingIdList;

    ~LiveOpsChallengeManager() override = 0;

    // What a series may do in its own way; it then calls the base's version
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
    virtual void OweReward() {} // for a victory, before the saved match goes: at no time is there neither of the two
    virtual bool IsOfOneDay() const { return false; }      // tomorrow there is another match
    virtual void ClearLiveOpsChallengeProgressMatchData(); // the running match's save
    virtual void Retry();
    virtual void Exit();
    // False: the player has been told. What follows the fee belongs into `onPaid`: it may take a while, or be refused.
    virtual bool DeductBetAmountForSelectedMatchEntry(const std::string& matchId, std::function<void()> onPaid = {});
    virtual void AddRewardAmountOnSelectedMatchComplete(const std::string& matchId);
    virtual int GetSoftCurrencyBet(const std::string& matchId); // these four: 0 for an unknown match
    virtual int GetSoftCurrencyReward(const std::string& matchId);
    virtual int GetCashCurrencyBet(const std::string& matchId);
    virtual int GetCashCurrencyReward(const std::string& matchId);
    virtual int GetRetryFee() { return GetSoftCurrencyBet(m_CurrentMatchId); } // coins, for another try at the current match
    virtual void OnMatchCompletedCutSceneExecuted();

    // The list. `file` is named where it has mistakes; by default what the mode's list is called.
    void InitializeMatchData(const std::string& matchList, std::string file = {});
    void DownloadMatchConfigJson(std::function<void()> onDownloadComplete);
    std::shared_ptr<SkillMatchData> FetchMatchData();                          // the match whose time it is
    std::shared_ptr<SkillMatchData> FindMatch(std::string_view matchId) const; // these two: none when there is no such
    void SetUpSelectedMatch(const std::string& matchId);
    bool OfferMatchThatWaits(const std::string& matchId); // asks the player; false: that match was not interrupted
    bool IsMatchWaiting(const std::string& matchId);
    void PayForTry(const std::string& matchId, int amount, bool isInCash, std::function<void(bool)> done);
    bool IsTryPaid(const std::string& matchId) const;   // and not begun, since the game was closed
    void TakeUpMatch(const std::string& matchId);       // before the saved match goes on
    virtual void TakeUpScript(const CMatchData& saved); // a saved skill match goes on with its bowlers, fields and goals
    virtual void JudgeLastBall();                       // of a saved match, which was left before anybody had judged it
    void OweRewardOfDay();                              // whoever leaves while they celebrate may come back on another one
    void Cleanup();                                     // the match is left

    // Asked while its match runs
    bool HasSkillMatchBowlerSequence() const { return m_SkillMatchAiBowlerSequence && !m_SkillMatchAiBowlerSequence->empty(); }
    void SetSkillMatchAIBowlerSequence(std::shared_ptr<std::vector<int>> players);
    int GetNextAiIdBowlerForSkillMatch();
    void SetFieldingPresetTypeList(std::vector<std::string> letters) { m_FieldingPreseTypes = std::move(letters); }
    bool HasPresetTypes() const { return !m_FieldingPreseTypes.empty(); }
    std::string GetFielderPresetType() const { return HasPresetTypes() ? m_FieldingPreseTypes.front() : ""; }
    void RemoveCurrentFieldingPresetType(); // an over is done
    bool IsPowerPlayOn() const { return GetFielderPresetType() == "A"; }
    void InitAIFieldingIdsList();
    bool HasPredefinedAIFieldIds() const { return !m_AIFieldingIdList.empty(); }
    int GetAIFieldingId(); // takes it from the list, which must have one
    void InitAIBowlerBowlingSideSequenceList();
    std::optional<CBowlingData_EBowlingSide> GetAIBowlerBowlingSide(); // none left: the bowler chooses
    void SetWinningTeamForCutscene(CutSceneState winner) { m_WinningTeamForCutscene = winner; }
    CutSceneState GetWinningTeamForCutscene() const { return m_WinningTeamForCutscene; }
    std::string GetCustomGoalText(); // of the next condition, where there are several
    bool HasMoreThenOneTarget() const;
    std::vector<std::string> GetPlayerNames(const SkillMatchData& match) const;

    // The player's progress in the series
    std::vector<ModeProgressData>& GetProgressData();
    void SetProgressData();

protected:
    void PayReward(); // of the match that has just been won
    void SetAudioStatus();
    void RemoveUnNecessaryScene(const std::string& scene);
    void LeadTo(CInGameState_StateEvents phase);

private:
    bool IsPaying = false, IsRewardOwed = false; // since the match was decided
    std::string PaidTryKey() const;
    void LeaveScoreScreen();
    Routine BeginAgain();
};
