#pragma once
#include "foundation/VQ_UIPage.h"
#include "platform/core/Tween.h"

class Button;
class CScreenTransitionEffect;
class Label;
class Picture;
class Rectangle;
struct SavedToss;

// The toss: the user calls heads or tails, and the winner chooses to bat or to bowl first.
class CNewTossPage : public VQ_UIPage {
public:
    Ref<SceneObject> background; // covers the stadium while it loads
    Ref<Rectangle> selectHeadTailPanel, selectBattingBowlingPanel;
    Ref<SceneObject> userWonPanel, m_TossResultPanel;
    Ref<Picture> playerTeamImage, opponentTeamImage, afterWinTeamImage;
    Ref<Label> playerTeamName, opponentTeamName, afterTossTeamName, opponentPageChooseText, aiSelectBatBowl;
    Ref<SceneObject> m_ProfilePicGO; // the winner's profile picture in online matches, because both users may have the same team
    Ref<Picture> m_ProfilePicImage;
    Ref<SceneObject> m_OpponentWonPanelContinueButton, _stadiumCutsceneSkipButton;
    Ref<Button> m_BtnHome;
    // template of the people who perform the toss, and their copy in the stadium
    Ref<SceneObject> m_TossSceneTemplate, tossSceneController;
    Ref<CScreenTransitionEffect> m_ScreenTransitionEffect;

    bool m_IsUserWonToss = false, m_isUserBatting = false;
    bool aiChooseBatting = false; // true if the AI has won the toss and bats first
    bool m_IsFadeInEffectCompleted = false, m_IsFadeOutEffectCompleted = false;
    float m_PopupOffset = 100;
    float m_CoverDelay = 1;                        // seconds between the end of loading and the first view of the stadium
    float resultDisplayDelay = 5;                  // seconds between the call and its result, while the coin is in the air
    float m_DecisionDelay = 9;                     // seconds for which the decision is shown before the match goes on
    float resultDisplayDelayForMultiplayer = 7;    // seconds until an AI that replaces an online opponent decides
    float m_WaitForRespondTimeForMultiplayer = 10; // seconds that a user has for the call, and again for the decision
    bool m_HasPlayerANotRespondedToTossSelection = false;

    void Init() override;
    void DeInit() override;
    void OnTossDelay(); // shows the buttons HEADS and TAILS; called when everybody in the toss scene is in position
    void OnClickHeadTail();
    void OnClickBatting() { Decide(true); }
    void OnClickBowling() { Decide(false); }
    void OnClickContinue();
    void HomeClick();
    void SkipStadiumCutscene();
    void ToggleStadiumCutsceneSkipButton(bool isShown);

    // Defined in CNewTossPage_Online.cpp: the toss of an online match. Player A, whose device is the room's master, calls.
    void RPC_SelectToss(bool playerAWon, bool playerANotResponded) { ProcessSelectToss(playerAWon, playerANotResponded); }
    void RPC_HideTimer(bool forPlayerA) { HideTimer(forPlayerA); }
    void RPC_ShowTimer(bool forPlayerA) { ShowTimer(forPlayerA); }
    void RPC_OnPlayerSelection(bool localBats);
    void RPC_EndUndecidedToss();
    void RPC_EnableHeadTailButtonsOnMasterSide();

protected:
    void Update() override;
    void OnDisable() override;

private:
    void RegisterMessageHandlers();
    void StartOnlineTossCall();
    Routine StartAFKTimerForMultiplayer();
    void SendTossResult(bool won);
    void ShowTimer(bool forPlayerA);
    void HideTimer(bool forPlayerA);
    void ProcessSelectToss(bool playerAWon, bool playerANotResponded);
    void StartPlayerBAFKTimerCallBack();
    void AFKTimerForSessionEndCallBack();
    void StartTossDecisionCountdown();
    void ShowOnlineTossWinner(bool hasPlayerAWon);
    void HideWaitingPanels();
    void SendTossDecision(bool isBatting);
    void OnPlayerSelection(bool localBats);
    void ApplyAIDecision() { OnPlayerSelection(!aiChooseBatting); }
    void ApplyTossDecision(bool isBatting);
    bool CanLocalUserChooseToBat = false; // true while this device's user may choose to bat or to bowl
    void ShowTeams();
    void TossSceneLoaded();
    void FadeOutDelay();
    void SelectToss(bool won);
    void ResumeToss(const SavedToss& toss);
    void EnterForAIOnSelectToss(bool isBatting);
    void IsUserWonToss();
    void IsAIChooseToBat();
    void Decide(bool isBatting);
    void ShowTossWinner(bool isUser);
    void ShowTossWinnersChoice(bool isBatting);
    void TriggerTossEvent();
    void HidePanels();
    void SlideIn(Ref<Rectangle> panel);
    void SlideOut(Ref<Rectangle> panel);
    Tween Slide(Ref<Rectangle> panel, float from, float to);
    Task<> StadiumLoadTask;
    bool IsStadiumLoading = false, HasTossBeenCalled = false;
};
