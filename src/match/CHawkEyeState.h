#pragma once
#include "foundation/VQ_UIPage.h"
#include "match/CInGameFSM.h"

class CHawkEye;
class Label;
class Picture;

// Shows the paths of the last six balls that the user has faced, all at the same time.
class CHawkEyeState : public CInGameState {
public:
    Ref<SceneObject> m_Ball;                 // the original ball, which is cloned for each path
    std::vector<Ref<CHawkEye>> m_lstOfBalls; // the newest ball first

    void Initialize() override;
    void OnEnter() override;
    void OnExit() override;
    void ShowProjectiles();
    static void StartHawkeye(Ref<CHawkEye> trace);
    static void SetPlayersVisible(bool areSeen); // hides or shows players and ball, so that they do not cover the drawn paths
    static void ResetKeeperAndBowler();          // called after the paths have been shown
};

class CHawkeyePage : public VQ_UIPage { // shows the runs of each ball in the colour of its path, the oldest ball first
public:
    std::vector<Ref<Picture>> balls;
    std::vector<Ref<Label>> texts;
    void SetBallData(int row, Colour colour, const std::string& text);
    void OnSkipButtonClick();
};
