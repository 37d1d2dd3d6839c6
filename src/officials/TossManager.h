#pragma once

class AnimationSheet;
class CNewTossPage;
class StadiumLayoutCutScene;

// Acts the toss out at the middle of the ground, in step with the toss page.
class TossManager : public Behaviour {
public:
    Ref<AnimationSheet> m_Actors; // the user's captain, the umpire, the other captain, the commentator
    Ref<SceneObject> m_Coin, m_View;
    Ref<StadiumLayoutCutScene> m_FlyOver; // before them, in some modes
    float _tossUIDelay = 2.5f;            // once everybody stands there

    void ShowWinner(bool isUser, float covered); // beside a panel that covers this share of the picture, from the right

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
    void Follow(Vec3 coin, float way);
    Routine TurnTo(Vec3 whom, float covered);
    void OnChoice(bool isUserBatting);
    Routine DressCaptain(size_t who, int teamId);
};
