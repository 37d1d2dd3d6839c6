#pragma once
#include "match/CInGameFSM.h"

class CHawkEye;

// The review of a leg-before decision. First the team that lost by the decision chooses whether to ask for a review. Then come a
// replay, and a drawing of the ball's path to the wicket.
class CDRSState : public CInGameState {
public:
    Ref<SceneObject> m_Ball, m_Crease; // templates: the traced ball, and the lane between the wickets
    // True once the players' gesture has shown whether they ask for a review. The camera waits for this.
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
    void OnReviewAnswered(); // plays the players' reaction once their team has accepted or declined the review

private:
    void AskWhetherToReview();
    // True once the current part of the review is over: first the players' discussion, later the page with the ball's path.
    bool IsReviewPhaseOver = false;
    float SecondsInReviewPhase = 0; // seconds since the ball's path was shown, or since its page closed
};
