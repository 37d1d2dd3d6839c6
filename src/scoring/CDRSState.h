#pragma once
#include "match/CInGameFSM.h"

class CHawkEye;

// The review of a leg-before decision. First the team that the decision hurts chooses whether to ask for it. After the replay the
// ball's path is traced to the wicket.
class CDRSState : public CInGameState {
public:
    Ref<SceneObject> m_Ball, m_Crease; // templates: the traced ball, and the lane between the wickets
    // Set once the players' gesture has shown whether they ask for a review. The camera waits for it.
    bool DRSDecisionMade = false;
    Ref<CHawkEye> HawkeyeBall;
    Ref<SceneObject> m_CreaseObj;
    bool HawkeyeStated = false, EnableLineDetection = false, mHawkeyeCamera = false;

    static Ref<CDRSState> Instance(); // empty if no match is running

    void Initialize() override;
    void OnEnter() override;
    void GameUpdate(float a_fDeltaTime) override;
    void OnExit() override;
    void OnSkip() override;
    void AnimEventWaitForDRSInput(); // the players' clips stop until the question is answered
    void AnimEventOnDRSActionComplete();
    void AnimEventOnDRSDecisionMade() { DRSDecisionMade = true; }
    void ShowReplay();
    void ShowLineDetection();
    void PlayBattingSideCutscene();
    void PlayBowlingSideCutscene();
    void OnAnswer(); // plays the players' reaction to the answer

private:
    void AskForReview();
    // The discussion is over, or later the trace: then the umpire signals the decision.
    bool IsPhaseOver = false;
    float PhaseTime = 0; // seconds since the trace began; once it is over, seconds since its end
};
