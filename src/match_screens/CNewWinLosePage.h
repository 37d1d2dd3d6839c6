#pragma once
#include "foundation/VQ_UIPage.h"
#include "services/CRemoteConfigItems.h"

class Button;
class CMatchScoreManager;
class Label;
class Picture;
class WC23ResultPanelController;
enum class CWorldTourTeam_EMatchStatus;
struct CMatchDataVO;
struct CatalogItem;

class CNewWinLosePage : public VQ_UIPage { // the result page: the winner, the best players and the user's reward
public:
    using Side = std::shared_ptr<CMatchDataVO>;

    // Team 1 batted first, team 2 second.
    Ref<Label> winLoseText, m_Team1FullName, m_Team2FullName, m_Team1ShortName, m_Team2ShortName, m_Team1Score, m_Team2Score,
        Team1OversText, Team2OversText;
    Ref<Picture> m_Team1Image, m_Team2Image, m_UserImage;   // flags of both teams; `m_UserImage` shows the winner's
    std::vector<Ref<Picture>> m_Team1_Icons, m_Team2_Icons; // icons that are tinted in the team's colour
    Ref<SceneObject> m_playerDetails;                       // template of a player's row
    Ref<SceneObject> m_Team1BattingDetailsContent, m_Team2BattingDetailsContent, m_Team1BowlingDetailsContent,
        m_Team2BowlingDetailsContent;
    int m_NoOfPlayersToDisplay = 3;

    // The reward panels: coins for a match, cash for a cup
    Ref<SceneObject> RewardPanel_Parent, RewardPanel_Win, RewardPanel_Loss, Reward_Win_Coin_Holder, Reward_Loss_Coin_Holder,
        Reward_Win_CashHolder, TournamentReward;
    Ref<Label> RewardTxt_Win_Coin, Reward_Win_Cash, RewardTxt_Loss, TournamentRewardText, rewardText;
    Ref<Picture> Reward_flag;
    std::vector<Ref<Label>> m_RewardTitles; // one in each panel
    Ref<Label> m_NewLevel;
    Ref<Button> m_tournamentRewardContinueButton, tapToContinue_RewardWin, tapToContinue_RewardFail;
    Ref<SceneObject> doubleRewardsButton;
    int m_totalScore = 0;
    std::optional<CItemData> m_ItemData;
    bool m_IsGameWon = false;
    bool m_ShouldOfferRetry = false; // after a cup match that was not won: the user is asked about a retry when leaving the page
    int totalScore() const { return m_totalScore; }
    void SettotalScore(int coins) { m_totalScore = coins; }

    // After a match of the World Cup 2023, the page also shows both run rates, and `go_BackButton` replaces `go_NextButton`.
    Ref<SceneObject> panel_Worldcup23Extra, go_NextButton, go_BackButton;
    Ref<Label> lbl_WC23_RunRate_Team1, txt_WC23_RunRate_Team1, lbl_WC23_RunRate_Team2, txt_WC23_RunRate_Team2, lbl_NextButton;
    Ref<WC23ResultPanelController> m_wc23ResultPanelController;

    Ref<CMatchScoreManager> scoreManager;

    // Defined in CNewWinLosePage.cpp: the result, and a cup match's retry
    void Init() override;
    void DeInit() override;
    void SetData(); // fills the page; called once, after it is shown
    void SetDescriptionText();
    void ResultClickSkipCallback();
    void ShowTournamentRetryPopUp();
    void OnRetryClick();
    void OnRetryTournament();
    void OnExitClick();
    // If the user cannot pay for another try, shows a message and then calls `askAgain`.
    static bool CanPayForRetry(int price, bool isInCash, std::function<void()> askAgain);
    void Set_Worldcup23Ui(bool didWeWon);
    static void GetBowlingInfo(int a_teamID, int& a_MaidenOverCount, int& hattrickCount);

    // Defined in CNewWinLosePage_Reward.cpp: choosing, showing and paying the reward
    void DisplayMatchReward(bool m_IsWin, bool m_IsDraw);
    void ShowMatchReward(int m_Reward, int m_Reward_Cash, bool m_IsWin, bool m_IsDraw);
    static const CatalogItem* RewardForTie(); // for a tied quick match without a super over: the same reward as for a defeat
    // A lost quick match is rewarded like a match of this many overs. If at most half of its overs were played, this is less than
    // the user chose, so that losing quickly on purpose does not pay.
    static int OversForDefeatReward();
    static eRemoteItemType GetRemoteWinRewardItemForQuickMatch(int over);
    static eRemoteItemType GetRemoteLooseRewardItemForQuickMatch(int over);
    void GrantReward();
    void MatchRewardGranted(bool status, const std::string& val, const CatalogItem& item);
    static void ReportReward(const CatalogItem& item);
    void endOfParticle(bool val);
    void doubleRewards();
    void AddFinish(bool a_finish);

    // Records the reward as owed before the match's save is deleted, so that the reward cannot get lost.
    void RecordOwedReward();

private:
    enum class RewardPaymentState { None, Requested, Completed } m_RewardPayment = RewardPaymentState::None;
    void PayReward();
    void PayForRetry(int price, bool isInCash);
    void ShowTeam(const Side& side, const Side& other, int place);
    const CatalogItem* ChooseReward(CWorldTourTeam_EMatchStatus result); // null if the match brings nothing
    void ShowRewardIfAny();
    void GameOverEvent(const std::string& playerTeam, const std::string& opponentTeam, const std::string& result);
    void LogWonTournamentStage();
    const CatalogItem* RewardItem() const;
    void SetContinueButtonsEnabled(bool isUsable);
};
