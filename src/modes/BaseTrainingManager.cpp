#include "modes/BaseTrainingManager.h"
#include "data/BallEnums.h"
#include "data/CGameSettings_Delivery.h"
#include "flow/CGameFSM.h"
#include "foundation/DebugUtils.h"
#include "match/CGameModuleHandler.h"
#include "modes/CCareerModeManager.h"
#include "scoring/CBallDataVO.h"
#include "scoring/CMatchScoreManager.h"

CCareerModeManager& BaseTrainingManager::Career() { return *CCareerModeManager::Instance; }
std::shared_ptr<CBallDataVO> BaseTrainingManager::LastBall() {
    const auto balls = CGameFSM::S_FSM->MatchScoreManager->m_BallDataVO;
    return balls && !balls->empty() ? balls->back() : nullptr;
}
void BaseTrainingManager::ResetCounters(int balls, int tasks) {
    auto& career = Career();
    career.ballsLeft = static_cast<int16_t>(balls);
    career.totalTaskToDo = static_cast<int16_t>(tasks);
    career.ballCount = career.taskDone = 0;
}
void BaseTrainingManager::RegisterEvents() {
    if (BallResetSubscription) return;
    BallResetSubscription = CGameModuleHandler::Instance()->OnBallResetDone.Add(this, [this] {
        // a dead ball is bowled again, and the ball before it has already been counted
        const bool isDead = std::exchange(CGameSettings::IsLastBallStateDeadBallNetsMode, false);
        if (IsDrillFinished || isDead) return;
        // A late stroke that misses makes a wide of a ball that has already ended.
        const auto ball = LastBall();
        CGameSettings::IsLastBallStateWideBallNetsMode = ball && ball->m_BallType == CGameSettings::EBallType::WIDE_BALL;
        OnBallResetDone();
    });
}
void BaseTrainingManager::UnRegisterEvents() {
    if (const auto hub = CGameModuleHandler::Instance(); hub && BallResetSubscription)
        hub->OnBallResetDone.Remove(BallResetSubscription);
    BallResetSubscription = 0;
}
void BaseTrainingManager::EndDrill(bool isCompleted) {
    if (std::exchange(IsDrillFinished, true)) return;
    UnRegisterEvents();
    Career().OnTrainingEnd(isCompleted);
    DebugUtils::Log(isCompleted ? "Training completed" : "Training failed");
    Destroy(Ref<SceneObject>(&Object()));
}
