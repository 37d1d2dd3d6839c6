// The ends of overs, innings, days and matches: hides the pages, shows a cut-scene and starts the next phase.
#include "batting/CBatsmanModuleHandler.h"
#include "bowling/BowlingEnums.h"
#include "bowling/CBowlingModuleHandler.h"
#include "data/BallEnums.h"
#include "data/BattingEnums.h"
#include "data/CGameSettings_CutScenes.h"
#include "data/CGameSettings_Delivery.h"
#include "data/CGameSettings_Innings.h"
#include "data/CGameSettings_Screens.h"
#include "fielding/CFieldingModuleHandler.h"
#include "fielding/CWicketKeeperModuleHandler.h"
#include "flow/CGameFSM.h"
#include "flow/CSceneLoadingHandler.h"
#include "foundation/EUIPageId.h"
#include "foundation/ModeInfo.h"
#include "foundation/VQ_UIManager.h"
#include "liveops/WeeklyGoalsManager.h"
#include "match/BookedBall.h"
#include "match/CGameModuleHandler.h"
#include "match/CInGameModuleHandler.h"
#include "match/CInGameStateEnums.h"
#include "match/FollowOn.h"
#include "match_screens/CNewScorePage.h"
#include "match_screens/MatchPages.h"
#include "menus/CTeamStrengthManager.h"
#include "modes/CFTUEManager.h"
#include "modes/LiveOpsChallengeManager.h"
#include "modes/NewUserIntroduction.h"
#include "multiplayer/MatchMakingController.h"
#include "officials/CCameraModuleHandler.h"
#include "officials/CCinematicCutsceneState.h"
#include "platform/core/Random.h"
#include "presentation/CGameSoundManager.h"
#include "scoring/CMatchDataVO.h"
#include "scoring/CMatchScoreManager.h"

namespace S = CGameSettings;
using Phase = CInGameState_StateEvents;
using Page = VQ_UIPage_EUIPageId;
using Innings = CGameSettings_EMatchInnings;

namespace {
void HidePage(Page page) {
    if (const auto pages = VQ_UIManager::Instance()) pages->HidePage(page);
}
// Shows the cut-scene that suits the current event, and returns when it has ended.
Routine PlayCinematicForCurrentEvent(Ref<CGameModuleHandler> hub) {
    hub->InGameChangeStateTo(Phase::CinematicCutsceneState);
    const auto scene = CInGameFSM::InGameFSM()->GetCurrentState<CCinematicCutsceneState>();
    if (scene) co_await Until([scene] { return !scene || scene->IsCinematicStopped; });
}
} // namespace

void CGameModuleHandler::StartOverEndCutscene() {
    MatchScoreManager()->m_OpponentMatchData->isNextBowlerSelected = false;
    HidePage(Page::PAUSE_BUTTON_PAGE);
    Run(ExecuteOverEndCutscene());
}
Routine CGameModuleHandler::ExecuteOverEndCutscene() {
    S::OverCompleteCutsceneEnded = true;
    MatchScoreManager()->ResetHattrickOnOverEnd();
    StrikerChangeStateTo(CBatsmanState_StateEvents::None);
    NonStrikerChangeStateTo(CBatsmanState_StateEvents::None);
    if (Random::Shared().Between(0, 100) < 50) {
        S::CutSceneStateExecuted = false;
        InGameChangeStateTo(Phase::CCutSceneState);
        co_await Until([] { return S::CutSceneStateExecuted; });
    } else {
        co_await PlayCinematicForCurrentEvent(this);
    }
    InGameChangeStateTo(S::IsPlayerBatting ? Phase::BattingControlState : Phase::BowlingControlState);
    BowlingModuleHandler()->ChangeStateTo(CBowlingState_EStateEvents::BowlingIdleState);
    if (CameraModuleHandler()) CameraModuleHandler()->SetCamera();
    S::OverCompleteCutsceneEnded = false;
}

void CGameModuleHandler::checkInningEnd() {
    if (!CurrentMode().IsTestMatch) return InningEnd();
    S::is25PercentUsed = S::is50PercentUsed = S::is75PercentUsed = false;
    const auto score = MatchScoreManager();
    score->storeInningsData();
    CNewScorePage::SaveBestBowlingInProfile();
    if (S::ECurrentInning != Innings::SecondInning || score->GetTotalScore() >= score->GetTargetScore()) return InningEnd();
    HidePage(Page::PAUSE_BUTTON_PAGE);
    InGameChangeStateTo(Phase::None); // nobody bowls while the user reads the question about the follow-on
    FollowOn::Decide(*score->BattingSide(), *score->BowlingSide(), !S::IsPlayerBatting, [this, score](bool isEnforced) {
        score->recIsFollowOn = S::isFollowOn = isEnforced;
        score->isFollowOnDecided = true;
        SavingLogic(); // saves the decision at once, because the user could close the game now
        InningEnd();
    });
}
void CGameModuleHandler::InningEnd() {
    ResetScore();
    HidePage(MatchPages::ScoreDisplayPage());
    HidePage(Page::PAUSE_BUTTON_PAGE);
    Run(ExecuteInningsendCutScene());
    PlayFabInningsEndEvent();
    HidePage(Page::MP_WAITING_FOR_BOWLER_TEXT);
}
Routine CGameModuleHandler::ExecuteInningsendCutScene() {
    if (CGameSoundManager::Instance) CGameSoundManager::Instance->PlayRandomBatterEntryCrowdCheer(false);
    InGameChangeStateTo(Phase::None);
    S::IsFirstInningsEnded = true;
    StrikerChangeStateTo(CBatsmanState_StateEvents::None);
    NonStrikerChangeStateTo(CBatsmanState_StateEvents::None);
    const bool isLesson = CurrentMode().IsTutorial;
    if (!isLesson) co_await PlayCinematicForCurrentEvent(this);
    InGameChangeStateTo(Phase::ScoreState);
    MatchScoreManager()->ResetThisOverData(true);
    InningEndCalled();
    S::IsFirstInningsEnded = false;
    if (!isLesson) co_return;
    // A new user does not see the scorecard, but goes on to the bowling lesson.
    NewUserIntroduction::SetStage(NewUserIntroduction::Stage::Bowling);
    const auto card = VQ_UIManager::Instance()->GetPage<CNewScorePage>(Page::SCORE_CARD_PAGE);
    card ? card->OnClickSkip() : CGameFSM::S_FSM->ScoreClickSkipCallback();
}
void CGameModuleHandler::onInningsEnd() {
    HidePage(Page::BOWLING_CONTROL_PAGE);
    HidePage(Page::BATTING_CONTROL_PAGE);
    const bool isDayOver = CurrentMode().IsTestMatch && EndCurrentOverOfDay();
    if (isDayOver && S::testMatchDay >= 5) { // the last day of a test match is over
        if (const auto goals = WeeklyGoalsManager::Instance) goals->OnMatchEndedByDeclaration();
        return checkMatchEnd();
    }
    if (!CurrentMode().IsPractice) checkInningEnd();
    UpdateScore();
    if (isDayOver) {
        ResetCutscenes();
        S::TestDayIncrease();
    }
    SavingLogic();
}
void CGameModuleHandler::InningEndCalled() {
    DayEndCalled();
    MatchScoreManager()->ResetAfterInningData();
    S::totalTeamStrength = S::m_MyTeamStrength = S::m_MyTeamStrengthBeforeBoost;
    CTeamStrengthManager::setTeamStrengthParamaters(CTeamStrengthManager::getMyteamStrength(), 0);
}

void CGameModuleHandler::checkDayEnd() {
    HidePage(Page::PAUSE_BUTTON_PAGE);
    VQ_UIManager::Instance()->ShowPage(Page::INGAME_SCORE_HUD_PAGE);
    Run(ExecuteDayEndCutScene());
}
Routine CGameModuleHandler::ExecuteDayEndCutScene() {
    if (CGameSoundManager::Instance) CGameSoundManager::Instance->PlayRandomBatterEntryCrowdCheer(false);
    InGameChangeStateTo(Phase::None);
    S::IsDayEnded = true;
    StrikerChangeStateTo(CBatsmanState_StateEvents::None);
    NonStrikerChangeStateTo(CBatsmanState_StateEvents::None);
    co_await PlayCinematicForCurrentEvent(this);
    HidePage(Page::INGAME_SCORE_HUD_PAGE);
    S::IsDayEnded = false;
    S::IsDayStarted = true;
    InGameChangeStateTo(Phase::TestMatchDayEndState);
}
void CGameModuleHandler::DayEndCalled() {
    GameEndCalled();
    DestroyAllAvatar();
    BowlingModuleHandler()->DoStop();
    FieldingModuleHandler()->DoStop();
    WicketKeeperModuleHandler()->DoStop();
    BatsmanModuleHandler()->DoStop();
}

void CGameModuleHandler::checkMatchEnd() {
    S::bMatchEnded = true;
    ResetScore();
    HidePage(MatchPages::ScoreDisplayPage());
    Run(ExecuteMatchendCutScene());
}
Routine CGameModuleHandler::ExecuteMatchendCutScene() {
    const auto series = CGameFSM::S_FSM->m_CurrentLiveOpsChallengeManager;
    if (series) CSceneLoadingHandler::Instance()->LoadMenuUIScene();
    if (CGameSoundManager::Instance) CGameSoundManager::Instance->PlayRandomAvailableLoudCrowdCheer(false);
    InGameChangeStateTo(Phase::None);
    S::CutSceneStateExecuted = S::m_DisableCutscenes = false;
    S::IsSecondInningsEnded = true;
    StrikerChangeStateTo(CBatsmanState_StateEvents::None);
    NonStrikerChangeStateTo(CBatsmanState_StateEvents::None);
    if (series) series->PayRewardOfDailyMatch();
    co_await PlayCinematicForCurrentEvent(this);
    if (CGameFSM::S_FSM->IsMultiplayerOnlineGame()) {
        HidePage(Page::MP_WAITING_FOR_BOWLER_TEXT);
        co_await MatchMakingController::WaitUntilOpponentKnowsLastBall();
    }
    HidePage(MatchPages::ScoreDisplayPage()); // the score display is hidden again, because the end of a cut-scene shows it
    // recorded in the user's profile now, because the user may close the game before the result pages are shown
    CNewScorePage::SetInningsBasedUserProfileData();
    if (series)
        series->OnMatchCompletedCutSceneExecuted();
    else
        InGameChangeStateTo(Phase::ResultState);
    const auto score = MatchScoreManager();
    score->ResetThisOverData(true);
    GameEndCalled();
    if (score->m_lstOfPartnership) score->m_lstOfPartnership->clear();
    S::IsSecondInningsEnded = false;
    showInterstitialAd(MatchStates::MATCH_OVER, 0);
}
void CGameModuleHandler::GameEndCalled() {
    S::OverComplete = false;
    ResetGameSettingAllVariables();
}
void CGameModuleHandler::DestroyAllAvatar() {
    CancelInvoke_StartBowling();
    for (const auto& handler : std::vector(m_listOfModuleHandlers))
        if (handler) handler->DestroyAvatar();
}
