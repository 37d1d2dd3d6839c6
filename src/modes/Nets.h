// The nets: one batsman, one bowler, and any other players that a drill needs.
#pragma once
#include "flow/CGameState.h"
#include "foundation/CUIPage.h"
#include "foundation/VQ_UIPage.h"
#include "platform/maths/Maths.h"

class Label;

class CNetsGameplayState : public CGameState {
public:
    void Initialize() override;
    void OnEnter() override;
    void OnExit() override;
    Routine ExecuteLoading() override; // loads the nets while the loading page is shown
    Routine ExecuteNetsLoading();
    void LoadingComplete() override;

private:
};

class CNetsModeScoreBoardHUD : public VQ_UIPage { // the task of the current drill, and the progress so far
public:
    Ref<Label> m_MatchTitle, m_MatchObjective, m_CurrentScore, m_RemainBalls, m_HowTo;
    Ref<SceneObject> m_HowToPanel; // instructions for the drill, shown until the first ball has been played
    // position of `m_HowToPanel` in drills that have buttons below it: bowling, and running between the wickets
    Vec2 m_PlaceAboveButtons{0};
    Vec2 m_PlaceBelowBoards{0}; // position of `m_HowToPanel` in batting drills without running
    int m_TotalBall = 0;
    void Init() override;
    void DeInit() override;
    void DisplayTasksUtility();
    void OnGameUpdate(float a_fDeltaTime) override;

private:
    int BallResetSubscription = 0;
};

class CPracticeNetSelectionPage : public CUIPage { // page for free practice; only the older menu of single matches opens it
public:
    int m_BatsmanBattingStyle = 0, m_BatsmanTier = 0, m_BowlerBowlingStyle = 0, m_BowlerTier = 0, m_BowlerType = 0;
    bool m_LoadingPageFirstTime = true;
    void StartBatting();
    void StartBowling();
    void BackButtonPressed();
    void NextButtonPressed() {}
    void SetNetsData() {}

protected:
    void Start() override { Invoke(&CPracticeNetSelectionPage::InvokeResetFirstTime, 0.1f); }

private:
    void InvokeResetFirstTime() { m_LoadingPageFirstTime = false; }
};
class CPracticeNetSelectionPageNew : public VQ_UIPage { // page for free practice, as batsman or bowler
public:
    int m_BatsmanBattingStyle = 0, m_BatsmanTier = 0, m_BowlerBowlingStyle = 0, m_BowlerTier = 0, m_BowlerType = 0;
    bool m_LoadingPageFirstTime = true;
    void BattingButtonPressed() { StartPractice(true); }
    void BowlingButtonPressed() { StartPractice(false); }
    void BackButtonPressed();
    void NextButtonPressed() {}
    void SetNetsData() {}

protected:
    void Start() override { Invoke(&CPracticeNetSelectionPageNew::InvokeResetFirstTime, 0.1f); }

private:
    void InvokeResetFirstTime() { m_LoadingPageFirstTime = false; }
    void StartPractice(bool isBatting);
};
