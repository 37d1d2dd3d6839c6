#pragma once
#include "modes/LiveOpsChallengeManager.h"

struct CCheckPointData;
struct CMatchDataVO;
struct CatalogItem;

// A super over that decides a tied match. Whoever was out in one of this match, or has bowled one, takes no part in the next.
class SuperOverManager : public LiveOpsChallengeManager {
public:
    using Callback = std::function<void()>;

    std::string m_EntryFeesId, m_RetryFeesId, m_RewardId;        // as last asked for
    std::shared_ptr<SkillMatchData> m_currentSuperOverMatchData; // of the list: choosing a side changes it there
    std::vector<int> m_Team2BattedList, m_Team2BowledList;       // places in the side of those who have done so in this series
    std::vector<int> m_Team1BattedList, m_Team1BowledList;       // the same for the user's side, in the order of its pages
    bool m_IsMatchDraw = false;                                  // a tied super over is played again
    bool m_ForceQuit = false;                                    // the player has left the series after its match
    bool m_IsTeam01Batting = false;                              // the user's side begins, or began
    bool m_LoadingSuperOverMatch = false;

    using LiveOpsChallengeManager::Initialize;
    void Initialize(const std::string& matchList) override;
    void OweReward() override;
    void ClearLiveOpsChallengeProgressMatchData() override; // of a victory: else it waits for the player's answer
    void OnChallengeComplete() override;
    void OnChallengeFail() override;
    void Exit() override;

    virtual void OnNextButtonClicked(); // the chosen match begins
    virtual void TryItemPurchase(const std::string& itemID, Callback paid, Callback failed, bool purchaseUsingPremium);
    virtual std::string GetEntryFeeId(const std::string&) { return m_EntryFeesId; }
    virtual std::string GetRetryFeeId() { return m_RetryFeesId; }
    virtual std::string GetRewardId() { return m_RewardId; }
    virtual void OnMatchRetryDebitFee(Callback paid, Callback failed) = 0;
    virtual void RetrySuperOverMatch();

    void OnSetupButtonClicked(const std::string& index); // an id of the list, or "..._..._3" for its third match
    void SetUpCurrentSuperOver(int index);
    void ResetUserTeamID(int myID, int OPPId);
    void ClearAllPlayerPrefList();
    void ClearAllBatingAndBowlingList();
    void SetMatchRuleOne();                                                       // who bats first
    std::optional<CatalogItem> GetCatalogItemByItemID(std::string_view id) const; // its type says what one pays with
    static void SetItemType(CatalogItem& item);
    void SetPurchased(std::string_view id, bool isPurchased) const; // until the game is closed
    void OnBallResetDone();
    void JudgeLastBall() override;

    bool TakeUpAgain(); // before the saved match goes on; false when its list has it no more
    void ReadLists();   // of the saved match

protected:
    void Begin(bool isUserBatting);
    void SetField();
    Routine BeginOnceSidesAreThere(bool isUserBatting);
    Routine BeginAgain(); // the match that was left must be gone
    virtual CGameState_StateEvents OwnPage() const = 0;
    virtual void StartAgain() { OnNextButtonClicked(); }
    void ListenToBalls(bool isOn);
    void PayInItsCurrency(const std::string& itemID, Callback paid, Callback failed);

private:
    int BallListener = 0;
    void NoteOut(int batsman); // he bats no more in this series
    void NoteTheirBowler();    // nor does he bowl again; only now that he has, or each break before his first ball would cost one
    static void NoteTurn(const CMatchDataVO& side, int player, std::vector<int>& list, const char* name);
    void KeepTie();
    void TakeUpTie(); // as it ended, though the next super over may have begun
};

class FlashbackSuperOverManager : public SuperOverManager { // the last over of a match of the list
public:
    std::string GetEntryFeeId(const std::string& matchID) override {
        return m_EntryFeesId = "SUPEROVER_ENTRY_FEE_FLASHBACK" + matchID;
    }
    std::string GetRetryFeeId() override { return m_RetryFeesId = "SUPEROVER_RETRY_FEE_FLASHBACK"; }
    std::string GetRewardId() override { return m_RewardId = "SUPEROVER_REWARD_FLASHBACK"; }
    void OnMatchRetryDebitFee(Callback paid, Callback failed) override;
    void OnNextButtonClicked() override;
    void OnChallengeComplete() override;
    void OnChallengeFail() override;
    void RetrySuperOverMatch() override;

    // Whoever has paid for a match and leaves before its first ball does not pay again.
    static bool IsPaid(const std::string& matchID);
    static void SetPaid(const std::string& matchID);
    static void SetPlayed(const std::string& matchID);
    static std::string LastBegun(); // the match that may have been left in its middle

protected:
    CGameState_StateEvents OwnPage() const override;
};

class CustomSuperOverManager : public SuperOverManager { // after a match that the computer has played
public:
    std::string GetEntryFeeId(const std::string&) override { return m_EntryFeesId = "SUPEROVER_ENTRY_FEE_CUSTOM"; }
    std::string GetRetryFeeId() override { return m_RetryFeesId = "SUPEROVER_RETRY_FEE_CUSTOM"; }
    std::string GetRewardId() override { return m_RewardId = "SUPEROVER_REWARD_CUSTOM"; }
    void OnMatchRetryDebitFee(Callback paid, Callback failed) override;
    void OnNextButtonClicked() override;
    void OnChallengeComplete() override;
    void OnChallengeFail() override;
    void RetrySuperOverMatch() override { RetryCustomSuperOver(); }
    void RetryCustomSuperOver();
    void StartMatchWithoutToss();              // all but its first innings
    void Resume(const CCheckPointData& point); // a set-up that was left
    void ForgetFee();                          // the next one costs its fee again

protected:
    CGameState_StateEvents OwnPage() const override;
    void StartAgain() override;
};
