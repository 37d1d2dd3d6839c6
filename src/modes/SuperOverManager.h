#pragma once
#include "modes/LiveOpsChallengeManager.h"

enum class MatchReport;
struct CCheckPointData;
struct CMatchDataVO;
struct CatalogItem;

// A super over that decides a tied match. If it is tied, too, another one follows, without the batsmen who were out and the
// bowlers who have bowled.
class SuperOverManager : public LiveOpsChallengeManager {
public:
    using Callback = std::function<void()>;

    std::string m_EntryFeesId, m_RetryFeesId, m_RewardId; // last results of GetEntryFeeId, GetRetryFeeId and GetRewardId
    // shared with the match list, so a change of the teams also changes the list
    std::shared_ptr<SkillMatchData> m_currentSuperOverMatchData;
    // players of the opponent's team who cannot bat or bowl again, as indices in `m_TeamData`
    std::vector<int> m_Team2BattedList, m_Team2BowledList;
    // players of the user's team who cannot bat or bowl again, as indices in `m_TeamData`
    std::vector<int> m_Team1BattedList, m_Team1BowledList;
    bool m_IsMatchDraw = false;     // the last super over was a tie, so another one follows
    bool m_ForceQuit = false;       // the user has quit after the match, so the main menu opens next
    bool m_IsTeam01Batting = false; // whether the user's team bats first
    bool m_LoadingSuperOverMatch = false;

    using LiveOpsChallengeManager::Initialize;
    void Initialize(const std::string& matchList) override;
    void PayRewardOnce() override;
    // deletes the save only after a victory; otherwise the user can still choose another try
    void ClearLiveOpsChallengeProgressMatchData() override;
    void OnChallengeComplete() override;
    void OnChallengeFail() override;
    void Exit() override;

    virtual void OnNextButtonClicked(); // starts the match that the user has selected
    virtual void TryItemPurchase(const std::string& itemID, Callback paid, Callback failed, bool purchaseUsingPremium);
    virtual std::string GetEntryFeeId(const std::string&) { return m_EntryFeesId; }
    virtual std::string GetRetryFeeId() { return m_RetryFeesId; }
    virtual std::string GetRewardId() { return m_RewardId; }
    virtual void OnMatchRetryDebitFee(Callback paid, Callback failed) = 0;
    virtual void RetrySuperOverMatch();

    void OnSetupButtonClicked(const std::string& index); // a match id, or a text such as "..._..._3" for the third match
    void SetUpCurrentSuperOver(int index);
    void ResetUserTeamID(int myID, int OPPId);
    void ClearAllPlayerPrefList();
    void ClearAllBatingAndBowlingList();
    void SetMatchRuleOne(); // decides which team bats first
    // `ItemType` of the result is the currency of the price
    std::optional<CatalogItem> GetCatalogItemByItemID(std::string_view id) const;
    static void SetItemType(CatalogItem& item);
    void OnBallResetDone();
    void CheckLastBallOfSavedMatch() override;

    // Makes this series the current one, with its teams and matches. Returns false if they cannot be read.
    bool LoadTeamsAndMatches();
    void LoadExcludedPlayers();
    static void ReportToAnalytics(MatchReport what);

protected:
    // Goes on with a match after its first ball. Returns false if the match list is empty.
    bool GoOnWithSave(const UnfinishedMatch& match);
    void StartMatch(bool isUserBatting);
    void SetFieldPresets();
    Routine StartOnceTeamsAreLoaded(bool isUserBatting);
    virtual CGameState_StateEvents SelectionPageState() const = 0;
    virtual void RestartMatch() { OnNextButtonClicked(); }
    void SubscribeToBalls(bool isOn);
    void PayWithItemCurrency(const std::string& itemID, Callback paid, Callback failed);

private:
    int BallResetSubscription = 0;
    void ExcludeBatsman(int batsman); // the batsman cannot bat again in the super overs that follow a tie
    // Called after a ball, not before the over. Otherwise the user could exclude many bowlers by restarting before the first
    // ball.
    void ExcludeOpponentBowler();
    static void ExcludeFromLaterSuperOvers(const CMatchDataVO& side, int player, std::vector<int>& list, const char* name);
    void SaveStateAfterTie();
    // restores the state after the tie, unless a ball of the next super over is already saved
    void RestoreStateAfterTie(const CMatchData& saved);
};

class FlashbackSuperOverManager : public SuperOverManager { // the super over of a famous tied match that the user chooses
public:
    std::string GetEntryFeeId(const std::string& matchID) override {
        return m_EntryFeesId = "SUPEROVER_ENTRY_FEE_FLASHBACK" + matchID;
    }
    std::string GetRetryFeeId() override { return m_RetryFeesId = "SUPEROVER_RETRY_FEE_FLASHBACK"; }
    std::string GetRewardId() override { return m_RewardId = "SUPEROVER_REWARD_FLASHBACK"; }
    void OnMatchRetryDebitFee(Callback paid, Callback failed) override;
    void OnNextButtonClicked() override;
    void RetrySuperOverMatch() override;

    static GoOnObstacle GoOn(const UnfinishedMatch& match);
    static std::vector<UnfinishedMatch> FindPaidMatches(); // each match of the list can be paid
    static std::string LastStartedMatchId();               // the flashback match that was started last; it may be unfinished

protected:
    CGameState_StateEvents SelectionPageState() const override;
};

class CustomSuperOverManager : public SuperOverManager { // the super over after a simulated match between two teams
public:
    std::string GetEntryFeeId(const std::string&) override { return m_EntryFeesId = "SUPEROVER_ENTRY_FEE_CUSTOM"; }
    std::string GetRetryFeeId() override { return m_RetryFeesId = "SUPEROVER_RETRY_FEE_CUSTOM"; }
    std::string GetRewardId() override { return m_RewardId = "SUPEROVER_REWARD_CUSTOM"; }
    void OnMatchRetryDebitFee(Callback paid, Callback failed) override;
    void OnNextButtonClicked() override;
    void RetrySuperOverMatch() override { RetryCustomSuperOver(); }
    void RetryCustomSuperOver();
    static GoOnObstacle GoOn(const UnfinishedMatch& match);
    // Prepares the super over until its first innings can begin. The toss took place before the simulated match.
    void StartMatchWithoutToss();
    void Resume(const CCheckPointData& point); // continues the set-up of a match after the last page that the user completed
    static bool IsPaid(); // as long as the set-up or the match is saved; the next match costs the entry fee again

protected:
    CGameState_StateEvents SelectionPageState() const override;
    void RestartMatch() override;
};
