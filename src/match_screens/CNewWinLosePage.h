#pragma once
#include "foundation/VQ_UIPage.h"
#include "services/CRemoteConfigItems.h"

class Button;
class CMatchScoreManager;
class Label;
class Picture;
class WC23ResultPanelController;
struct CMatchDataVO;
struct CatalogItem;

class CNewWinLosePage : public VQ_UIPage { // who has won, who played well, and what the player gets for it
public:
    using Side = std::shared_ptr<CMatchDataVO>;

    // The side that batted first, then the other one
    Ref<Label> winLoseText, m_Team1FullName, m_Team2FullName, m_Team1ShortName, m_Team2ShortName, m_Team1Score, m_Team2Score,
        Team1OversText, Team2OversText;
    Ref<Picture> m_Team1Image, m_Team2Image, m_UserImage;   // flags; the last one is the winner's
    std::vector<Ref<Picture>> m_Team1_Icons, m_Team2_Icons; // in the side's colour
    Ref<SceneObject> m_playerDetails;                       // original of a row
    Ref<SceneObject> m_Team1BattingDetailsContent, m_Team2BattingDetailsContent, m_Team1BowlingDetailsContent,
        m_Team2BowlingDetailsContent;
    int m_NoOfPlayersToDisplay = 3;

    // The reward
    Ref<SceneObject> RewardPanel_Parent, RewardPanel_Win, RewardPanel_Loss, Reward_Win_Coin_Holder, Reward_Loss_Coin_Holder,
        Reward_Win_CashHolder, TournamentReward;
    Ref<Label> RewardTxt_Win_Coin, Reward_Win_Cash, RewardTxt_Loss, TournamentRewardText, rewardText;
    Ref<Picture> Reward_flag;
    std::vector<Ref<Label>> m_RewardTitles; // of the panels with coins
    Ref<Label> m_NewLevel;
    Ref<Button> m_tournamentRewardContinueButton, tapToContinue_RewardWin, tapToContinue_RewardFail;
    Ref<SceneObject> doubleRewardsButton;
    int m_totalScore = 0;
    std::optional<CItemData> m_ItemData;
    bool m_IsGameWon = false;
    bool m_OffersRetry = false; // of a cup match that was not won
    int totalScore() const { return m_totalScore; }
    void SettotalScore(int coins) { m_totalScore = coins; }

    // World cup 2023
    Ref<SceneObject> panel_Worldcup23Extra, go_NextButton, go_BackButton;
    Ref<Label> lbl_WC23_RunRate_Team1, txt_WC23_RunRate_Team1, lbl_WC23_RunRate_Team2, txt_WC23_RunRate_Team2, lbl_NextButton;
    Ref<WC23ResultPanelController> m_wc23ResultPanelController;

    Ref<CMatchScoreManager> scoreManager;

    // CNewWinLosePage.cpp
    void Init() override;
    void DeInit() override;
    void SetData(); // once, after it is shown
    void SetDescriptionText();
    void ResultClickSkipCallback();
    void ShowTournamentRetryPopUp();
    void OnRetryClick();
    void OnRetryTournament();
    void OnExitClick();
    void Set_Worldcup23Ui(bool didWeWon);
    static void GetBowlingInfo(int a_teamID, int& a_MaidenOverCount, int& hattrickCount);

    // CNewWinLosePage_Reward.cpp
    void DisplayMatchReward(bool m_IsWin, bool m_IsDraw);
    void ShowMatchReward(int m_Reward, int m_Reward_Cash, bool m_IsWin, bool m_IsDraw);
    static const CatalogItem* RewardForTie(); // of a quick match without a super over: that of a defeat
    // As how long a match a lost quick match is paid. More than half of its overs must have been played: whoever is all out at
    // once, and then loses at once, has lost a short one.
    static int OversOfDefeat();
    static eRemoteItemType GetRemoteWinRewardItemForQuickMatch(int over);
    static eRemoteItemType GetRemoteLooseRewardItemForQuickMatch(int over);
    void GrantReward();
    void MatchRewardGranted(bool status, const std::string& val, const CatalogItem& item);
    void endOfParticle(bool val);
    void doubleRewards();
    void AddFinish(bool a_finish);

    void OweReward(); // before the saved match goes

private:
    enum class Payment { None, Asked, Made } m_Payment = Payment::None;
    void PayReward();
    void PayForRetry(int price, bool isInCash);
    static int TeamOf(bool isOwn); // of this player or of the other side
    void ShowSide(const Side& side, const Side& other, int place);
    bool HasWonCup() const;
    bool IsPaid() const; // a match that has ended like this one
    const CatalogItem* ChooseReward(bool isWon, bool isDraw);
    void DecideReward();
    void GameOverEvent(const std::string& playerTeam, const std::string& opponentTeam, const std::string& result);
    void ReportStage();
    static const CItemData* QuickMatchReward(int over, bool isWon);
    static const CItemData* RewardData(bool isWon, bool isDraw);
    const CatalogItem* RewardItem() const;
    void MakeContinueUsable(bool isUsable);
};
