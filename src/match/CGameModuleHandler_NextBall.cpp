// Decides what follows a ball: the next ball, over, innings or day, or the result.
#include "batting/CBatsmanModuleHandler.h"
#include "bowling/BowlingEnums.h"
#include "bowling/CBowlingModuleHandler.h"
#include "data/BallEnums.h"
#include "data/CGameSettings_Decisions.h"
#include "data/CGameSettings_Delivery.h"
#include "data/CGameSettings_Innings.h"
#include "data/CGameSettings_Match.h"
#include "data/CGameSettings_Preferences.h"
#include "data/CGameSettings_Running.h"
#include "data/CGameSettings_Shot.h"
#include "data/ResettableVariables.h"
#include "economy/CAdsController.h"
#include "flow/CGameFSM.h"
#include "flow/CGameFSMEnums.h"
#include "foundation/EUIPageId.h"
#include "foundation/GameModes.h"
#include "foundation/ModeEnums.h"
#include "foundation/ModeInfo.h"
#include "foundation/VQ_UIManager.h"
#include "match/BookedBall.h"
#include "match/CGameModuleHandler.h"
#include "match/CInGameStateEnums.h"
#include "match/Overs.h"
#include "modes/AssistPages.h"
#include "modes/FTUEEnums.h"
#include "modes/LiveOpsChallengeManager.h"
#include "modes/NewUserIntroduction.h"
#include "officials/CCameraModuleHandler.h"
#include "officials/CFadeEffect.h"
#include "officials/CUmpireModuleHandler.h"
#include "officials/UmpireSignals.h"
#include "platform/rendering/Rendering.h"
#include "scoring/CBallDataVO.h"
#include "scoring/CMatchData.h"
#include "scoring/CMatchDataVO.h"
#include "scoring/CMatchScoreManager.h"
#include "services/RemoteConfigController.h"
#include "tournaments/TournamentEnums.h"
#include "tournaments/Tournaments.h"

namespace S = CGameSettings;
using Phase = CInGameState_StateEvents;
using Wicket = CGameSettings_EWicketType;
using Mode = CGameFSM_EGameMode;
using Innings = CGameSettings_EMatchInnings;

// The bowling lesson ends after one ball.
static void EndBowlingLesson(CGameModuleHandler& hub) {
    S::bMatchEnded = true;
    hub.ResetScore();
    hub.BatsmanModuleHandler()->m_ProvisionalRuns = 0;
    VQ_UIManager::Instance()->HidePage(VQ_UIPage_EUIPageId::INGAME_SCORE_HUD_PAGE);
    NewUserIntroduction::SetStage(NewUserIntroduction::Stage::QuickMatchResult);
    CGameFSM::S_FSM->TransitionTo(CGameState_StateEvents::NPC_TUTORIAL_END_STATE);
}

bool EndCurrentOverOfDay() {
    int16_t& today = S::t_DayBallsPlayedCount_TestMatch;
    if (today == 0) return false; // a new day has begun already
    const int16_t quota = static_cast<int16_t>(Overs::PerInnings() * Overs::BallsPerOver());
    const bool isLast = quota - today <= Overs::BallsPerOver();
    today = isLast ? quota : static_cast<int16_t>(Overs::CompletedIn(today) * Overs::BallsPerOver());
    return isLast;
}

void SetMaxWickets() {
    const Mode mode = CGameFSM::S_FSM->CurrentGameMode;
    // A super over ends after two wickets. In a quick match or a cup of clubs, an innings of only one over is always such a super
    // over.
    const bool isOneOver = S::MaxBallToLoopAGame == S::m_ballsPerOver && (Tournaments::IsClubCup() || mode == Mode::QuickMatch);
    S::m_MaxWickets = isOneOver ? 2 : CurrentMode().Wickets;
}

void CGameModuleHandler::MoveToNextBallLogic() {
    const auto& game = *CGameFSM::S_FSM;
    if (CurrentMode().IsTutorial && !S::IsPlayerBatting) return EndBowlingLesson(*this);
    const auto score = MatchScoreManager();
    const auto series = game.m_CurrentLiveOpsChallengeManager;
    const bool isNets = CurrentMode().IsPractice, isSkillMatch = series && series->IsSkillMatch();
    if (isSkillMatch && series->m_WinningTeamForCutscene != CutSceneState::None) {
        checkMatchEnd();
        if (VQ_UIManager::Instance()) VQ_UIManager::Instance()->HidePage(VQ_UIPage_EUIPageId::PAUSE_BUTTON_PAGE);
        return;
    }
    SetMaxWickets();

    bool isMatchOver = !isNets && IsMatchOver(*score);
    bool isInningsOver = !isNets && S::ECurrentInning == Innings::FirstInning && score->isInningsCompleted();
    bool isDayOver = false;
    if (CurrentMode().IsTestMatch) {
        const auto isDecided = [](int status) {
            return status == static_cast<int>(S::EMatchStatus::WIN) || status == static_cast<int>(S::EMatchStatus::LOSE) ||
                   status == static_cast<int>(S::EMatchStatus::DRAW);
        };
        const int status = score->getTestMatchStatus();
        isDayOver = score->isDayCompleted();
        isMatchOver = isDecided(status);
        if (status == static_cast<int>(S::EMatchStatus::InningsChange)) score->BattingSide()->isInningsDeclared = true;
        isInningsOver = score->isInningsCompleted();
        if (isInningsOver) isDayOver = EndCurrentOverOfDay() || isDayOver;
        // The last day has ended, so a match without a winner is drawn now.
        if (isDayOver && !isMatchOver && S::testMatchDay >= 5) isMatchOver = isDecided(score->getTestMatchStatus());
    }
    SwapBatsmanLogic();
    // At the end of an over the batsmen still have to change ends, so `CheckCurrentOverEnd` resets them later.
    const bool isOverEnd = S::OverComplete && !isMatchOver && !isInningsOver;
    if (!isOverEnd) ResetBatsmen();
    ResettableVariables::ResetForNextBall(); // reset again, because `SwapBatsmanLogic` has restored some values of the last ball

    if (isMatchOver) {
        if (S::EnableGameAssist()) S::SetTotalMatchesPlayed(S::totalMatchesPlayed() + 1);
        checkMatchEnd();
    } else if (isInningsOver) {
        checkInningEnd();
    } else if (isOverEnd) {
        if (series) series->RemoveCurrentFieldingPresetType();
        if (!isSkillMatch || !S::bMatchEnded) CheckCurrentOverEnd();
    } else if (score->ISWicketOnLastBall() && !isNets) {
        InGameChangeStateTo(Phase::BatsmanExit);
    } else {
        CheckBattingOrBowling();
        CameraStateCheck();
        GameAssistIntroPage::ShowNextHint();
    }
    UpdateScore();
    // the commentator ends with the result, even if a batsman has just reached a milestone
    if (isMatchOver) return score->PlayMatchStatusCommentary();
    if (!isDayOver) return;
    if (!isInningsOver) return checkDayEnd();
    ResetCutscenes();
    S::TestDayIncrease();
}

void CGameModuleHandler::SwapBatsmanLogic() {
    const auto ball = m_matchdata ? m_matchdata->GetLastBallData() : nullptr;
    if (!S::m_userPlayedTutorial || !ball || S::Islastballcancelled) return;
    if (CurrentMode().IsPractice) {
        BatsmanModuleHandler()->m_ProvisionalRuns = 0;
        return;
    }
    const auto batsmen = BatsmanModuleHandler();
    S::m_bBatsmanCrossOverDone = ball->m_bBatsmanCrossOverDone;
    S::WicketType = ball->m_Wicket;
    S::ScoreScored = ball->m_RunsScored;
    if (HaveBatsmenChangedEnds(*ball)) batsmen->SwapBatsmans();
    batsmen->m_ProvisionalRuns = 0;
}

void CGameModuleHandler::CheckCurrentOverEnd() {
    const auto& game = *CGameFSM::S_FSM;
    const auto score = MatchScoreManager();
    const bool isWicket = score->ISWicketOnLastBall(); // after a wicket the over ends only when the next batsman has come in
    BatsmanModuleHandler()->SwapBatsmans();
    if (!isWicket) ResetBatsmen();
    if (S::IsPlayerBatting) {
        if (!game.IsMultiplayerOnlineGame()) BowlingModuleHandler()->SetNewAIBowler();
        BowlingModuleHandler()->ChangeStateTo(CBowlingState_EStateEvents::BowlingIdleState);
    }
    if (isWicket) {
        if (S::IsPlayerBatting) S::m_BattingOrderSelection = S::EOrderSelectionLocation::FALL_OF_WICKET;
        InGameChangeStateTo(Phase::BatsmanExit);
    } else if (S::IsPlayerBatting) {
        StrikerChangeStateTo(CBatsmanState_StateEvents::None);
        NonStrikerChangeStateTo(CBatsmanState_StateEvents::None);
        if (game.IsMultiplayerOnlineGame()) {
            VQ_UIManager::Instance()->ShowPage(VQ_UIPage_EUIPageId::BOWLING_ORDER_SELECTION_PAGE);
            VQ_UIManager::Instance()->HidePage(VQ_UIPage_EUIPageId::PAUSE_BUTTON_PAGE);
        } else {
            InGameChangeStateTo(Phase::OverCompleteIndicator);
        }
        CameraStateCheck();
        S::OverComplete = false;
    } else {
        InGameChangeStateTo(Phase::BowlingSelectionState);
        S::OverComplete = false;
    }
    score->ResetThisOverData(true);
    showInterstitialAd(MatchStates::OVER_COMPLETE, Overs::CompletedIn(score->GetTotalBalls()));
}

void CGameModuleHandler::CheckBattingOrBowling() {
    ResetFielderPositions();
    if (std::exchange(S::OverComplete, false))
        InGameChangeStateTo(S::IsPlayerBatting ? Phase::OverCompleteIndicator : Phase::BowlingSelectionState);
    else
        InGameChangeStateTo(S::IsPlayerBatting ? Phase::BattingControlState : Phase::BowlingControlState);
}
void CGameModuleHandler::CameraStateCheck() {
    UmpireModuleHandler()->ChangeState(CUmpireState_StateEvents::Alert);
    const auto cameras = CameraModuleHandler();
    if (!cameras) return;
    cameras->SetCameraForUmpire();
    cameras->SetCamera();
    // without a cut, one would see everybody jump back to his place
    const auto camera = CGameFSM::S_FSM->MainCamera();
    if (camera && glm::distance(camera->Object().Position(), cameras->PositionInLastPicture) < 1 && CFadeEffect::Instance)
        CFadeEffect::Instance->FadeIn(0.3f);
}

void CGameModuleHandler::showInterstitialAd(MatchStates type, int over) {
    const std::string often = RemoteConfigController::Instance
                                  ? RemoteConfigController::Instance->GetValue("InterstitialAdsFrequency", "every_over")
                                  : "";
    const bool isQuit = type == MatchStates::MATCH_QUIT, isMatch = type == MatchStates::MATCH_OVER;
    std::string placement;
    if (often == "every_over")
        placement = isQuit ? "Match_quit" : isMatch ? "" : "end_of_over";
    else if (often == "alternate_over")
        placement = isQuit ? "Match_quit" : over % 2 ? "end_of_over" : "";
    else if (often == "after_3_over")
        placement = isQuit ? "Match_quit" : isMatch ? "End_of_match" : over % 3 == 0 ? "end_of_over" : "";
    if (!placement.empty()) showInterstitialAdForIronSource(placement);
}
void CGameModuleHandler::showInterstitialAdForIronSource(const std::string& placement) {
    if (const auto adverts = CAdsController::Instance) adverts->ShowInterstitialAd(placement);
}
