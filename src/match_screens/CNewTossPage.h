#pragma once
#include "foundation/VQ_UIPage.h"
#include "platform/core/Tween.h"

class Button;
class CScreenTransitionEffect;
class Label;
class Picture;
class Rectangle;
struct KeptToss;
struct RelayValue;

// Heads or tails, and who bats first.
class CNewTossPage : public VQ_UIPage {
public:
    Ref<SceneObject> background; // covers the stadium until it stands
    Ref<Rectangle> selectHeadTailPanel, selectBattingBowlingPanel;
    Ref<SceneObject> userWonPanel, m_TossResultPanel;
    Ref<Picture> playerTeamImage, opponentTeamImage, afterWinTeamImage;
    Ref<Label> playerTeamName, opponentTeamName, afterTossTeamName, opponentPageChooseText, aiSelectBatBowl;
    Ref<SceneObject> m_ProfilePicGO; // online, beside the flag: both may play with the same side
    Ref<Picture> m_ProfilePicImage;
    Ref<SceneObject> m_OpponentWonPanelContinueButton, _stadiumCutsceneSkipButton;
    Ref<Button> m_BtnHome;
    Ref<SceneObject> m_TossSceneTemplate, tossSceneController; // those who act the toss out
    Ref<CScreenTransitionEffect> m_ScreenTransitionEffect;

    bool m_IsUserWonToss = false, m_isUserBatting = false;
    bool aiChooseBatting = false; // the computer has won and bats
    bool m_IsFadeInEffectCompleted = false, m_IsFadeOutEffectCompleted = false;
    float m_PopupOffset = 100;
    float m_CoverDelay = 1;                        // the stadium stands
    float resultDisplayDelay = 5;                  // the coin is in the air
    float m_DecisionDelay = 9;                     // everybody knows who bats
    float resultDisplayDelayForMultiplayer = 7;    // the computer has made up its mind
    float m_WaitForRespondTimeForMultiplayer = 10; // for either decision
    bool m_HasPlayerANotRespondedToTossSelection = false;

    void Init() override;
    void DeInit() override;
    void OnTossDelay(); // everybody is in his place: call
    void OnClickHeadTail();
    void OnClickBatting() { Choose(true); }
    void OnClickBowling() { Choose(false); }
    void OnClickContinue();
    void HomeClick();
    void SkipStadiumCutscene();
    void ToggleStadiumCutsceneSkipButton(bool isShown);

    // CNewTossPage_Online.cpp: between two devices. Player A, the room's master, calls.
    using Message = std::vector<RelayValue>;
    void RPC_SelectToss(const Message& values);
    void RPC_HideTimer(const Message& values);
    void RPC_ShowTimer(const Message& values);
    void RPC_OnPlayerSelection(const Message& values);
    void RPC_EnableHeadTailButtonsOnMasterSide(const Message& values);

protected:
    void Update() override;
    void OnDisable() override;

private:
    void Listen();
    void WaitForTheCall();
    Routine StartAFKTimerForMultiplayer();
    void CallOnline(bool won);
    void ShowTimer(bool forPlayerA);
    void HideTimer(bool forPlayerA);
    void ProcessSelectToss(bool playerAWon, bool playerANotResponded);
    void StartPlayerBAFKTimerCallBack();
    void AFKTimerForSessionEndCallBack();
    void ShowPendingDecision();
    void ShowWinningPlayer(bool isA);
    void StopWaiting();
    void ChooseOnline(bool isBatting);
    void OnPlayerSelection(bool localBats);
    void LetTheComputerChoose() { OnPlayerSelection(!aiChooseBatting); }
    void TellWhoBats(bool isBatting);
    bool HasWonHere = false; // this device's player may choose
    void ShowSides();
    void TossSceneLoaded();
    void FadeOutDelay();
    void SelectToss(bool won);
    void TakeUp(const KeptToss& toss);
    void EnterForAIOnSelectToss(bool isBatting);
    void IsUserWonToss();
    void IsAIChooseToBat();
    void Choose(bool isBatting);
    void ShowWinner(bool isUser);
    void ShowDecision(bool isBatting);
    void TriggerTossEvent();
    void HidePanels();
    void SlideIn(Ref<Rectangle> panel);
    void SlideOut(Ref<Rectangle> panel);
    Tween Slide(Ref<Rectangle> panel, float from, float to);
    Task<> StadiumLoad;
    bool IsLoading = false, IsCalled = false;
};
