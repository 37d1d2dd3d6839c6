#pragma once
#include "foundation/VQ_UIPage.h"
#include "match/CInGameFSM.h"

class CHawkEye;
class Label;
class Picture;

// The last six balls that the user has faced, drawn over the pitch all at once.
class CHawkEyeState : public CInGameState {
public:
    Ref<SceneObject> m_Ball;                 // original
    std::vector<Ref<CHawkEye>> m_lstOfBalls; // the newest first

    void Initialize() override;
    void OnEnter() override;
    void OnExit() override;
    void ShowProjectiles();
    static void StartHawkeye(Ref<CHawkEye> trace);
    static void ShowPeople(bool areSeen); // and the ball, where the traces are drawn
    static void Rest();                   // keeper and bowler, once the view is over
};

class CHawkeyePage : public VQ_UIPage { // what each colour brought, the oldest ball first
public:
    std::vector<Ref<Picture>> balls;
    std::vector<Ref<Label>> texts;
    void SetBallData(int row, Colour colour, const std::string& text);
    void OnSkipButtonClick();
};
