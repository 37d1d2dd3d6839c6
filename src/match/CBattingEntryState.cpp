#include "match/CBattingEntryState.h"
#include "data/CGameSettings_Innings.h"
#include "fielding/CFieldingModuleHandler.h"
#include "fielding/FieldingEnums.h"
#include "flow/CGameFSM.h"
#include "foundation/EUIPageId.h"
#include "foundation/ModeInfo.h"
#include "foundation/VQ_UIManager.h"
#include "match/CGameModuleHandler.h"
#include "match/CInGameStateEnums.h"
#include "modes/CFTUEManager.h"
#include "officials/CCameraModuleHandler.h"
#include "officials/CinematicHandler.h"
#include "platform/core/Describe.h"
#include "presentation/Commentary.h"
#include "scoring/CMatchScoreManager.h"

namespace S = CGameSettings;
using Page = VQ_UIPage_EUIPageId;

void CBattingEntryState::OnEnter() {
    CInGameState::OnEnter();
    const auto game = CGameFSM::S_FSM;
    // `OnSkipButtonClick` begins play without the cut-scene
    if (S::ResumeMatch || !S::m_userPlayedTutorial) return game->OnSkipButtonClick();
    // The commentator greets the openers. On a later day of a test match two others may walk in.
    if (S::IsPlayerBatting && game->MatchScoreManager->GetTotalBalls() == 0)
        Invoke(&CBattingEntryState::PlayBatsmanEntryCommentary, 1);
    ShowUserTeamEntry();
}
void CBattingEntryState::ShowUserTeamEntry() {
    const auto game = CGameFSM::S_FSM;
    const auto hub = GameModuleHandler();
    const auto pages = VQ_UIManager::Instance();
    if (S::IsPlayerBatting) {
        pages->ShowPage(Page::BatsmanGameEntry);
        hub->OnBatsmanGameEntry();
    } else {
        if (!CurrentMode().ShowGoalBeforeMatch) pages->HideAllpages();
        hub->FieldingChangeStateTo(CFieldingState_StateEvents::FielderEntryState);
        game->AddSkipPage();
    }
    pages->HidePage(Page::Loading_PAGE);
    const auto goOn = [self = Ref(this)] {
        if (!CGameFSM::S_FSM || !CGameModuleHandler::Instance()) return; // the user may close the game during the cut-scene
        // If the user has skipped the cut-scene, the skip button has begun play already.
        if (self && self->m_fsm->IsCurrentState(StateEvents::BattingEntryState)) CGameFSM::S_FSM->OnSkipButtonClick();
        if (self && !S::IsPlayerBatting) self->GameModuleHandler()->FieldingModuleHandler()->SetFielderPosition();
    };
    if (const auto lessons = game->FTUEManager()) {
        using Lessons = CFTUEManager;
        if (lessons->GetStatus() == Lessons::eFTUEStatus::Splash) lessons->CompleteFTUE();
        if (lessons->TestConditions(Lessons::eFTUEStatus::Splash, Lessons::eFTUEState::SplashEnd,
                                    Lessons::eFTUEStateStatus::Complete))
            lessons->CheckFTUEStatus();
    }
    const auto cameras = hub->CameraModuleHandler();
    if (cameras && cameras->CinematicHandler_)
        cameras->CinematicHandler_->PlayCinematics(
            S::IsPlayerBatting ? CinematicScene::BattingEntry : CinematicScene::BowlingTeamEntry, goOn);
    else
        goOn();
}
void CBattingEntryState::PlayBatsmanEntryCommentary() { Commentary::Say(CGameSoundManager_CommentaryType::batsmenentry); }
void CBattingEntryState::OnExit() {
    CInGameState::OnExit();
    CancelInvokes();
    CGameFSM::S_FSM->RemoveSkipPage();
    using Lessons = CFTUEManager;
    const auto lessons = CGameFSM::S_FSM->FTUEManager();
    if (lessons && lessons->TestConditions(Lessons::eFTUEStatus::Batting, Lessons::eFTUEState::BattingBatsmanEntry,
                                           Lessons::eFTUEStateStatus::Executing))
        lessons->SetStateStatus(Lessons::eFTUEStateStatus::Complete);
    Commentary::Stop();
}
void CBattingEntryState::Initialize() { m_stateEvent = StateEvents::BattingEntryState; }

DESCRIBE(CBattingEntryState)
