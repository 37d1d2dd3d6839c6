// The phases of a match in which the winners show the cup or cheerleaders dance.
#pragma once
#include "match/CInGameFSM.h"
#include "presentation/figure/AnimationSheet.h"

// the winners show the cup; the caller has already put all characters in position
class CCupceremonyState : public CInGameState {
public:
    void Initialize() override;
    void OnExit() override;
    void setUpUI() {}
    void destroyUI();
};
// a short show of cheerleaders before the next ball
class CCheerleadersState : public CInGameState {
public:
    float m_timetoWait = 10, m_currentTime = 0; // both times are in seconds
    Ref<SceneObject> m_CheerLeaderWithStage;    // prefab of the stage with its dancers
    Ref<SceneObject> Cheerleader;
    void Initialize() override;
    void OnEnter() override;
    void OnExit() override;
    void GameUpdate(float a_fDeltaTime) override;
};
// makes all cheerleaders on the stage perform the same dance
class CCheerLeader : public Behaviour {
public:
    std::vector<Ref<SceneObject>> m_CheerLeaders;
    std::vector<Ref<Animator>> m_AnimCheerLeaders;
    std::vector<std::string> m_lstOfAnimation;
    std::vector<FigureSettings> m_Clothes; // the clothes of each dancer
    Ref<SceneObject> m_PomPom;             // prefab of the pom-pom; each dancer gets one in either hand
    void PlayCheerLeader();

protected:
    void Start() override;
};
