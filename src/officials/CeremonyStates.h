// Ceremonies around the play.
#pragma once
#include "match/CInGameFSM.h"
#include "presentation/figure/AnimationSheet.h"

class CCupceremonyState : public CInGameState { // the cup goes round; whoever begins it has put everybody in his place
public:
    void Initialize() override;
    void OnExit() override;
    void setUpUI() {}
    void destroyUI();
};
class CCheerleadersState : public CInGameState { // a short show before the next ball
public:
    float m_timetoWait = 10, m_currentTime = 0; // seconds
    Ref<SceneObject> m_CheerLeaderWithStage;    // the original of the stage, with its dancers
    Ref<SceneObject> Cheerleader;
    void Initialize() override;
    void OnEnter() override;
    void OnExit() override;
    void GameUpdate(float a_fDeltaTime) override;
};
class CCheerLeader : public Behaviour { // on the stage: everybody dances the same dance
public:
    std::vector<Ref<SceneObject>> m_CheerLeaders;
    std::vector<Ref<Animator>> m_AnimCheerLeaders;
    std::vector<std::string> m_lstOfAnimation;
    std::vector<SheetFigure> m_Clothes; // one for each dancer
    Ref<SceneObject> m_PomPom;          // the original of what each of them has in either hand
    void PlayCheerLeader();

protected:
    void Start() override;
};
