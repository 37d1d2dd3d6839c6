// Base class of tests with all players on the field. `Hit` hits the ball into the field.
#pragma once
#include "batting/CBatsman.h"
#include "bowling/BowlingEnums.h"
#include "bowling/CBall.h"
#include "bowling/CBallModuleHandler.h"
#include "bowling/CBowler.h"
#include "bowling/CBowlingModuleHandler.h"
#include "data/CGameSettings_Running.h"
#include "data/CGameSettings_Shot.h"
#include "fielding/CFieldingModuleHandler.h"
#include "fielding/CFieldingSetting.h"
#include "fielding/FieldTest.h"
#include "fielding/FieldingEnums.h"
#include "match/CInGameModuleHandler.h"
#include "platform/core/Time.h"

class FullFieldTest : public FieldTest {
protected:
    Ref<CFieldingModuleHandler> Fielding;
    void SetUp() override { SetUpMatch(true); }
    void SetUpMatch(bool userBats) {
        SetUpFieldTestInBaseScene();
        Fielding = Hub->FieldingModuleHandler();
        S::IsPlayerBatting = userBats;
        ScoreManager->m_OpponentMatchData->m_CurrentStrikerId = 201;
        ScoreManager->m_OpponentMatchData->m_CurrentNonStrikerId = 203;
        ScoreManager->m_UserMatchData->m_CurrentBowlerId = 102;
        SetUpPlayers(Hub->ModuleHandlersList());
        ResetAfterBall();
    }
    void ResetAfterBall() {
        ResetFieldingSide();
        for (const auto& batsman : {Hub->GetStriker(), Hub->GetNonStriker()})
            if (batsman) batsman->m_IsBatsmanOut = false;
        Hub->ResetBatsmen();
        Hub->OnBallResetDone();
        AdvanceFrames(6);
    }
    static constexpr Vec3 BatContactPosition{0.3f, 0.6f, 8.3f};
    void Hit(Vec3 way, float elevation, float speed) {
        const auto bowling = Hub->BowlingModuleHandler();
        Fielding->AddBowlerToFieldingList(bowling->Bowler());
        bowling->m_bBowlerFielding = S::m_bIsShotHit = S::m_bBallHit = S::m_canBatsmenRun = true;
        const CProjectileDataWithDirectionElevation shot{BatContactPosition, way, elevation, speed};
        const auto balls = Hub->BallModuleHandler();
        balls->Reparent();
        balls->Ball()->Object().SetPosition(shot.m_vecStartPos);
        Hub->SetBallBatHitdata(shot);
        balls->ChangeStateTo(CBallState_StateEvents::ThirdProjectile);
        Hub->FieldingChangeStateTo(CFieldingState_StateEvents::FielderFieldingState);
        CFieldingSetting::m_AICalculationTime = static_cast<float>(Time::SinceSceneLoad());
        Hub->GetBallValuesInSimulationForFieldingAI(shot);
    }
    bool IsBallOver() const { return CInGameFSM::InGameFSM()->IsCurrentState(CInGameState_StateEvents::BeforeResetForNextBall); }
};
