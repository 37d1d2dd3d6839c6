// Base class of tests with players on the field. When a ball is over, the match enters `EmptyBallOverState`, which does nothing,
// so that the test can look at the players.
#pragma once
#include "data/CGameSettings_Innings.h"
#include "foundation/GameModes.h"
#include "foundation/ModeEnums.h"
#include "match/CBeforeResetForNextBall.h"
#include "match/CInGameStateEnums.h"
#include "scoring/Scores.h"

class EmptyBallOverState : public CInGameState {
public:
    void Initialize() override { m_stateEvent = StateEvents::BeforeResetForNextBall; }
};

class FieldTest : public Scores {
protected:
    Ref<CGameModuleHandler> Hub;
    void SetUpFieldTestInBaseScene() {
        SetUpTestInBaseScene();
        Hub = CGameModuleHandler::Instance();
    }
    void SetUpPlayers(const std::vector<Ref<CBaseModuleHandler>>& handlers) {
        for (const auto& between : FindAllInScenes<CBeforeResetForNextBall>()) DestroyNow(&between->Object());
        SceneObject::Create("Between two balls")->Add<EmptyBallOverState>();
        if (Hub->m_eStateInternal == CObjectBehaviour::GameBehaviourState::Idle) Hub->DoStart();
        for (const auto& handler : handlers) {
            handler->Run(handler->SetupAvatar());
            AdvanceFrames(6);
        }
        for (const auto& handler : handlers) handler->DoStart();
    }
    void ResetFieldingSide() {
        Hub->InGameChangeStateTo(CInGameState_StateEvents::Idle);
        Hub->EndTimersOfBall();
        Hub->AfterEveryBallWicketKeeperRest();
        Hub->AfterEveryBallBowlerRest();
        Hub->AfterEveryBall_BallRest();
        Hub->AfterEveryBallFielderRest();
        Hub->ResetGameSettingAllVariables();
        Hub->AfterEveryBallStumpRest();
    }
};
