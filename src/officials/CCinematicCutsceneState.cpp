#include "officials/CCinematicCutsceneState.h"
#include "batting/CBatsman.h"
#include "data/BallEnums.h"
#include "data/CGameSettings_CutScenes.h"
#include "data/CGameSettings_Decisions.h"
#include "data/CGameSettings_Delivery.h"
#include "data/CGameSettings_Innings.h"
#include "data/CGameSettings_Shot.h"
#include "data/CQBModelPlayer.h"
#include "fielding/FieldingEnums.h"
#include "flow/CGameFSM.h"
#include "foundation/EUIPageId.h"
#include "foundation/VQ_UIManager.h"
#include "match/BookedBall.h"
#include "match/CGameModuleHandler.h"
#include "match/CInGameStateEnums.h"
#include "match/GameplayManager.h"
#include "match/SkipAhead.h"
#include "modes/LiveOpsChallengeManager.h"
#include "officials/CCameraModuleHandler.h"
#include "officials/CFadeEffect.h"
#include "officials/CinematicHandler.h"
#include "officials/Cinematics.h"
#include "platform/core/Describe.h"
#include "platform/core/Random.h"
#include "presentation/CGameSoundManager.h"
#include "scoring/CMatchDataVO.h"
#include "scoring/CMatchScoreManager.h"
#include "scoring/CTeamDataVO.h"
#include "scoring/Milestones.h"

namespace S = CGameSettings;
using Page = VQ_UIPage_EUIPageId;

namespace {
Ref<CinematicHandler> Handler() {
    const auto cameras = CGameModuleHandler::Instance()->CameraModuleHandler();
    return cameras ? cameras->CinematicHandler_ : Ref<CinematicHandler>();
}
void PlayCrowdCheer() {
    if (CGameSoundManager::Instance) CGameSoundManager::Instance->PlayRandomAvailableLoudCrowdCheer(false);
}
bool IsWicketToCelebrate() {
    using enum CGameSettings_EWicketType;
    if (S::m_bIsFreeHit) return S::WicketType == RUNOUT;
    return S::WicketType == CATCH || S::WicketType == BOWLED || S::WicketType == STUMPING || S::WicketType == HIT_WICKET;
}
} // namespace

// Milestones::IsAnnouncementDue stays true until the score display has shown the ball that reached the milestone.
bool CCinematicCutsceneState::HasReachedMilestone() {
    const auto side = CGameFSM::S_FSM->MatchScoreManager->BattingSide();
    const auto striker = CGameModuleHandler::Instance()->GetStriker();
    const auto player = side && striker && striker->QBPlayer() ? side->GetPlayerByID(striker->QBPlayer()->m_iID) : nullptr;
    return player && std::ranges::any_of(Milestones::Steps,
                                         [&](int runs) { return runs >= 50 && Milestones::IsAnnouncementDue(*player, runs); });
}

// Covers the field with black before a page opens. The empty field would otherwise be visible for a moment, and behind the page.
void CCinematicCutsceneState::CoverFieldWithBlack() {
    const bool isSceneSeen = Handler() && Handler()->IsVisible();
    if (IsFollowedByPage && !isSceneSeen && CFadeEffect::Instance) CFadeEffect::Instance->FadeIn(1);
}
void CCinematicCutsceneState::OnEnter() {
    CInGameState::OnEnter();
    IsFollowedByPage = S::IsFirstInningsEnded || S::IsDayEnded || S::IsSecondInningsEnded;
    if (S::DisableCutscenes() || !Handler()) {
        OnExit();
    } else if (SkipAhead::IsSkippingFollowingScenes()) {
        IsCinematicStopped = false;
        // This phase ends one frame later, because a match must not end before its last ball is saved.
        Invoke(&CCinematicCutsceneState::OnCinematicStopped, 0);
        CoverFieldWithBlack();
    } else {
        IsCinematicStopped = false;
        PlayCinematics();
        if (!IsCinematicStopped) {
            CGameModuleHandler::Instance()->CameraModuleHandler()->SetCameraForCinematics();
            CGameFSM::S_FSM->AddSkipPage();
        }
    }
    for (const Page page : {Page::BATTING_PRECISION_TIMER_PAGE, Page::PAUSE_BUTTON_PAGE})
        VQ_UIManager::Instance()->HidePage(page);
    GameplayManager::Instance()->EnableBowlingMarker(false);
}

void CCinematicCutsceneState::PlayCinematics() {
    const auto& game = *CGameFSM::S_FSM;
    const auto& score = *game.MatchScoreManager;
    // the flag is not cleared here: CGameModuleHandler::ExecuteOverEndCutscene does that after the cinematic
    if (S::OverCompleteCutsceneEnded) return PlayCaptainSettingFielding();
    if (std::exchange(S::IsFirstInningsEnded, false) || std::exchange(S::IsDayEnded, false)) return PlayInningsBreak();
    if (S::IsSecondInningsEnded) {
        const auto series = game.m_CurrentLiveOpsChallengeManager;
        if (series && series->m_WinningTeamForCutscene != CutSceneState::None)
            return TeamWinCelebration(series->m_WinningTeamForCutscene == CutSceneState::BattingTeamWins);
        const int lead = LeadOfBattingSide(score);
        const bool isTie = lead == 0 && !(series && series->IsWonByTie());
        return isTie ? PlayInningsBreak() : TeamWinCelebration(lead > 0);
    }
    if (IsWicketToCelebrate()) return PlayWicketCelebration();
    if (HasReachedMilestone()) return PlayBatsmanCentury();
    const auto bowling = score.BowlingSide();
    const bool isOverDone = bowling && S::m_ballsPerOver > 0 && bowling->m_BallsBowled % S::m_ballsPerOver == 0;
    if ((S::m_EMajorShot != S::EMajorShot::None || isOverDone) && PlayBatsmanCommunicating()) return;
    IsCinematicStopped = true;
}

void CCinematicCutsceneState::Play(CinematicScene scene) {
    const auto stopped = [self = Ref(this)] {
        if (self) self->OnCinematicStopped();
    };
    // the last argument keeps the last frame visible after a match, because the page with the result follows
    Handler()->PlayCinematics(scene, stopped, S::IsSecondInningsEnded);
}
void CCinematicCutsceneState::OnCinematicStopped() {
    IsCinematicStopped = true;
    // If this state has already ended, `OnSkipButtonClick` would skip the phase that follows it.
    if (m_fsm->IsCurrentState(m_stateEvent)) CGameFSM::S_FSM->OnSkipButtonClick();
}
void CCinematicCutsceneState::TeamWinCelebration(bool battingTeamWin) {
    PlayCrowdCheer();
    Play(battingTeamWin ? CinematicScene::BattingTeamWinCelebration_01 : CinematicScene::BowlingTeamWinCelebration_01);
}
void CCinematicCutsceneState::PlayWicketCelebration() {
    PlayCrowdCheer();
    CGameModuleHandler::Instance()->FieldingChangeStateTo(CFieldingState_StateEvents::FielderCelebrationState);
    Play(Random::Shared().Between(0, 2) == 0 ? CinematicScene::WicketCelebrationFielders_01
                                             : CinematicScene::WicketCelebrationFielders_02);
}
void CCinematicCutsceneState::PlayBatsmanCentury() {
    PlayCrowdCheer();
    Play(Random::Shared().Between(0, 2) == 1 ? CinematicScene::BatsmanCentury_02 : CinematicScene::BatsmanCentury_03);
}
bool CCinematicCutsceneState::PlayBatsmanCommunicating() {
    const auto drawn = static_cast<float>(Random::Shared().Between(0, 100));
    const auto talk = Handler()->GetCinematic(CinematicScene::BatsmanCommunicating).As<BatsmanCommunicatingCinematic>();
    if (!talk || talk->ProbabiltyPercent < drawn) return false;
    Play(CinematicScene::BatsmanCommunicating);
    return true;
}
void CCinematicCutsceneState::PlayInningsBreak() {
    PlayCrowdCheer();
    Play(CinematicScene::InningsBreak);
}

void CCinematicCutsceneState::OnExit() {
    CInGameState::OnExit();
    if (!std::exchange(IsCinematicStopped, true)) {
        CGameFSM::S_FSM->RemoveSkipPage();
        if (Handler()) Handler()->StopCinematic(CinematicScene::NONE);
    }
    if (const auto cameras = CGameModuleHandler::Instance()->CameraModuleHandler())
        cameras->ChangeStateTo(CCameraState_StateEvents::CameraIdleState);
    CoverFieldWithBlack();
}
void CCinematicCutsceneState::Initialize() { m_stateEvent = StateEvents::CinematicCutsceneState; }

DESCRIBE(CCinematicCutsceneState)
