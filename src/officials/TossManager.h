#pragma once

class AnimationSheet;
class CNewTossPage;
class StadiumLayoutCutScene;

// Shows the toss in the middle of the ground, together with the toss page.
class TossManager : public Behaviour {
public:
    Ref<AnimationSheet> m_Actors; // in this order: the user's captain, the umpire, the opponent's captain, the commentator
    Ref<SceneObject> m_Coin, m_View;
    Ref<StadiumLayoutCutScene> m_FlyOver; // only shown in some modes, before the toss
    float _tossUIDelay = 2.5f;            // the toss page opens this many seconds after the actors are shown

    // Turns the camera so that the winner stands beside a panel. The panel covers the part `coveredShareOfScreen` of the screen's
    // width, from the right.
    void TurnCameraToTossWinner(bool isUser, float coveredShareOfScreen);

protected:
    void Awake() override;
    void Start() override;

private:
    Ref<CNewTossPage> TossPage() const;
    void BeginFlyOver();
    void BeginToss();
    void ShowTossUI();
    void PlayTossCommentary();
    void OnTossEnter();
    Routine ThrowCoin();
    void LookAtCoin(Vec3 coin, float progress);
    Routine TurnCameraTo(Vec3 whom, float covered);
    void PlayTossDecisionGestures(bool isUserBatting);
    Routine SetCaptainHeadAndNumber(size_t who, int teamId);
};
