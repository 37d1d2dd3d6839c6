#pragma once
#include "match/CInGameFSM.h"

class CHawkEye;

// A leg-before is reviewed: first the side that is hurt makes up its mind; after the replay the ball is traced to the wicket.
class CDRSState : public CInGameState {
public:
    Ref<SceneObject> m_Ball, m_Crease; // originals: of the traced ball, and of the lane between the wickets
    bool DRSDecisionMade = false;      // the players show whether they ask; the camera waits for it
    Ref<CHawkEye> HawkeyeBall;
    Ref<SceneObject> m_CreaseObj;
    bool HawkeyeStated = false, EnableLineDetection = false, mHawkeyeCamera = false;

    static Ref<CDRSState> OfMatch(); // none without a match

    void Initialize() override;
    void OnEnter() override;
    void GameUpdate(float a_fDeltaTime) override;
    void OnExit() override;
    void OnSkip() override;
    void AnimEventWaitForDRSInput(); // the players stand still until there is an answer
    void AnimEventOnDRSActionComplete();
    void AnimEventOnDRSDecisionMade() { DRSDecisionMade = true; }
    void ShowReplay();
    void ShowLineDetection();
    void PlayBattingSideCutscene();
    void PlayBowlingSideCutscene();
    void AnswerGiven(); // the players act on it

private:
    void Prompt();
    bool IsOver = false; // the talk; once the ball is traced, the look at its way
    float TraceTime = 0;
};
