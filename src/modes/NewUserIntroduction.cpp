#include "modes/NewUserIntroduction.h"
#include "batting/CBatsmanModuleHandler.h"
#include "bowling/CBowlingModuleHandler.h"
#include "data/BallEnums.h"
#include "data/CGameSettings_Innings.h"
#include "data/CGameSettings_Match.h"
#include "data/CQBModelPlayer.h"
#include "flow/CGameFSM.h"
#include "flow/CSceneLoadingHandler.h"
#include "flow/MatchSetUp.h"
#include "foundation/EUIPageId.h"
#include "foundation/GameModes.h"
#include "foundation/ModeEnums.h"
#include "foundation/VQ_UIManager.h"
#include "loading/CUserProfileJW.h"
#include "match/GameplayManager.h"
#include "match/InningEntryStates.h"
#include "modes/CFTUEManager.h"
#include "platform/core/Scenes.h"
#include "presentation/StadiumEnums.h"
#include "scoring/CMatchDataVO.h"
#include "scoring/CMatchScoreManager.h"
#include "scoring/CTeamDataVO.h"

using enum CGameState_StateEvents;
namespace S = CGameSettings;

namespace {
constexpr int UserTeamId = 40009, OpponentTeamId = 40010;
constexpr int16_t BallsPerInnings = 2;

Routine StartPlayOnceTeamsAreLoaded(bool isBowling) {
    const auto game = CGameFSM::S_FSM;
    const auto score = game->MatchScoreManager;
    const auto isWhole = [](const auto& side) { return side && side->m_TeamData.size() >= 11; };
    co_await Until([=] { return isWhole(score->m_UserMatchData) && isWhole(score->m_OpponentMatchData); });
    co_await RealSeconds(0.25f); // waits until the loading page covers the whole screen
    if (!game->IsCurrentState(TUTORIAL_STATE)) co_return;
    game->SetIsInGameCameraSwitched();
    // The user does not select players here: the batsmen and the bowler are fixed.
    if (isBowling) {
        const auto entry = game->GetStateByTransitionEvent<CInningEntryState>(FIRST_INNING_ENTRY_STATE);
        CBowlingModuleHandler::SortTeamByBowlingData(*score->m_UserMatchData);
        entry->BowlerSelected(score->m_UserMatchData->m_TeamData.front()->m_ModelPlayer->m_iID);
    } else {
        CBowlingModuleHandler::SortTeamByBowlingData(*score->m_OpponentMatchData);
        CBatsmanModuleHandler::SortTeamByBattingData(*score->m_UserMatchData);
        GameplayManager::Instance()->BatsmanSelected(0, 1);
    }
}
} // namespace

NewUserIntroduction::Stage NewUserIntroduction::CurrentStage() { return CUserProfileJW::Instance().GetFTUEStatus(); }
void NewUserIntroduction::SetStage(Stage stage) {
    if (const auto manager = CGameFSM::S_FSM->FTUEManager()) manager->SetStatus(stage);
    if (CurrentStage() != stage) CUserProfileJW::Instance().SetFTUEStatus(stage, true);
}
void NewUserIntroduction::Resume() {
    // An older version never changed the stage, so the profile of an experienced user may still say "Start".
    if (S::m_userPlayedTutorial && CurrentStage() < Stage::QuickMatchResult) return CompleteIntroduction();
    SetStage(CurrentStage());
}
void NewUserIntroduction::CompleteIntroduction() {
    // counts the starter pack as granted, so that it is not offered again
    CUserProfileJW::Instance().JWProfileData().SetFTUECardsGranted(true);
    SetStage(Stage::Complete);
}
bool NewUserIntroduction::OpenUnfinishedStage() {
    const Stage stage = CurrentStage();
    if (!S::m_userPlayedTutorial && (stage == Stage::Batting || stage == Stage::Bowling)) {
        CGameFSM::S_FSM->ChangeStateToTutorial();
        return true;
    }
    if (stage != Stage::QuickMatchResult) return false;
    VQ_UIManager::Instance()->HideAllpages();
    VQ_UIManager::Instance()->HidePage(VQ_UIPage_EUIPageId::Loading_PAGE);
    CSceneLoadingHandler::Instance()->DeletionOfLoadingScene();
    CGameFSM::S_FSM->ChangeToPlayerSelection();
    return true;
}

void NewUserIntroduction::StartTutorialMatch() {
    const auto game = CGameFSM::S_FSM;
    const bool isBowling = CurrentStage() == Stage::Bowling;
    if (!isBowling) SetStage(Stage::Batting);
    game->TransitionTo(TUTORIAL_STATE);
    VQ_UIManager::Instance()->HideAllpages();
    VQ_UIManager::Instance()->ShowPage(VQ_UIPage_EUIPageId::Loading_PAGE);
    S::IsPlayerBatting = !isBowling;
    S::ECurrentInning = S::EMatchInnings::FirstInning;
    S::bMatchEnded = false;
    MatchSetUp match;
    match.UserTeamId = UserTeamId;
    match.OpponentTeamId = OpponentTeamId;
    match.Mode = CGameFSM::EGameMode::Tutorial;
    S::m_SelectedStadiumScene = S::EGameScenes::GameScene_07_V1;
    S::m_SelectedDayMode = DayMode::Afternoon;
    match.StartMatch({});
    S::MaxBallToLoopAGame = BallsPerInnings;
    Scenes::RoutineHost().Run(StartPlayOnceTeamsAreLoaded(isBowling));
}
