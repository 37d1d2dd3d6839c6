#include "scoring/CResultState.h"
#include "data/BallEnums.h"
#include "data/CGameSettings_Files.h"
#include "data/CGameSettings_Innings.h"
#include "data/CGameSettings_Online.h"
#include "economy/Owed.h"
#include "flow/CGameFSM.h"
#include "foundation/CUtilities_Objects.h"
#include "foundation/EUIPageId.h"
#include "foundation/GameModes.h"
#include "foundation/ModeInfo.h"
#include "foundation/VQ_UIManager.h"
#include "match/BookedBall.h"
#include "match/CGameModuleHandler.h"
#include "match/CInGameStateEnums.h"
#include "match/SkipAhead.h"
#include "match_screens/CNewScorePage.h"
#include "match_screens/CNewWinLosePage.h"
#include "modes/CFTUEManager.h"
#include "officials/CCameraModuleHandler.h"
#include "officials/CinematicHandler.h"
#include "platform/core/Describe.h"
#include "platform/storage/Storage.h"
#include "presentation/CGameSoundManager.h"
#include "scoring/CMatchData.h"
#include "scoring/CMatchDataVO.h"
#include "scoring/CMatchScoreManager.h"
#include "tournaments/TournamentEnums.h"
#include "tournaments/Tournaments.h"

using Mode = CGameFSM_EGameMode;
using Page = VQ_UIPage_EUIPageId;

void CResultState::OnEnter() {
    CInGameState::OnEnter();
    // An online match may end behind the pause menu. QUIT MATCH would still give it up, even if it is won.
    for (const auto page : {Page::PAUSE_PAGE, Page::SCORECARD, Page::QUIT_GAME_POPUP}) VQ_UIManager::Instance()->HidePage(page);
    auto& game = *CGameFSM::S_FSM;
    const auto score = game.MatchScoreManager;
    score->SetMatchResult();
    if (const auto& record = CurrentMode().RecordResult) record(*score);
    if (const auto page = VQ_UIManager::Instance()->GetPage<CNewWinLosePage>(Page::RESULT_PAGE)) page->RecordOwedReward();
    if (game.CurrentGameMode != Mode::WorldCup23 || score->MatchResult != CMatchScoreManager::EMatchStatus::WIN) {
        DeleteSavedMatch();
        return static_cast<void>(Run(PrepareResultScreen()));
    }
    VQ_UIManager::Instance()->ShowPage(Page::PRELOADER);
    game.UpdateWorldCupDailyLeaderboard(score->GetRunrate(true) - score->GetRunrate(false), [self = Ref(this)] {
        VQ_UIManager::Instance()->HidePage(Page::PRELOADER);
        if (!self) return;
        // Deleted only now: if the game was closed earlier, the last ball would be played again. The leaderboards still count the
        // match once.
        CGameFSM::S_FSM->MatchScoreManager->DeleteSavedMatch();
        self->Run(self->PrepareResultScreen());
    });
}
// Deletes the saved match, unless the user may still play on. Then it stays until he has answered: after a tie whether to play a
// super over, after a cup match that is not won whether to try again.
void CResultState::DeleteSavedMatch() {
    auto& game = *CGameFSM::S_FSM;
    const auto score = game.MatchScoreManager;
    const auto card = VQ_UIManager::Instance()->GetPage<CNewScorePage>(Page::SCORE_CARD_PAGE);
    if (card && card->CanPlaySuperOver()) return score->MarkAsAddedToStatistics();
    if (CurrentMode().IsRunByCareer) return; // the career deletes the save as soon as the account has stored the victory
    if (Tournaments::CurrentCup()) {
        if (score->MatchResult == CMatchScoreManager::EMatchStatus::WIN) score->DeleteSavedMatch();
        return;
    }
    // run by the game, because the routines of a phase end with the match
    game.Run(DeleteSavedMatchAfterRewards(CGameSettings::GetMatchFileName(), score->m_UserMatchData->m_Once));
}
// Deletes the saved match, but only after its rewards were paid, or at least stored.
Routine CResultState::DeleteSavedMatchAfterRewards(std::string file, std::string rewardKey) {
    const auto isKept = [rewardKey] { return Preferences::HasLastWriteSucceeded() || !Owed::Has(rewardKey); };
    if (!isKept()) {
        co_await Until(isKept);
        const auto saved = LoadUnfinishedMatch(file);
        if (!saved || saved->m_UserMatchData->m_Once != rewardKey) co_return; // a newer match was saved in this file meanwhile
    }
    CGameModuleHandler::Instance()->DeleteMatchData(file);
}
// When this state begins, only the ceremony of a cup may still run. All other cut-scenes have ended.
Routine CResultState::PrepareResultScreen() {
    const bool isFieldSeen =
        SkipAhead::IsSkippingFollowingScenes(); // skipped cut-scenes leave no last frame that covers the field
    co_await Seconds(isFieldSeen ? 0 : 0.2f);
    const auto cameras = CGameModuleHandler::Instance()->CameraModuleHandler();
    if (const auto scenes = cameras ? cameras->CinematicHandler_ : Ref<CinematicHandler>(); scenes && scenes->currentCinematic) {
        if (CGameSettings::isResultDeclaredForceFully)
            scenes->StopCinematic(CinematicScene::NONE); // the opponent has left, so there are no players for a cut-scene
        cameras->SetCameraForCinematics();
        CGameFSM::S_FSM->AddSkipPage();
        co_await Until([scenes] { return !scenes || !scenes->currentCinematic; });
        for (const Page page : {Page::SKIP_PAGE, Page::INGAME_SCORE_HUD_PAGE}) VQ_UIManager::Instance()->HidePage(page);
    }
    if (!m_fsm->IsCurrentState(m_stateEvent)) co_return;
    CGameFSM::S_FSM->DestroyGameRelatedAssets();
    CUtilities::ReleaseMemory();
    ShowResult();
}
void CResultState::ShowResult() {
    // an online match can end while the pause page is open, which mutes the sound
    if (const auto sounds = CGameSoundManager::Instance) sounds->SetAudioMute(false);
    setUpUI();
    const auto page = VQ_UIManager::Instance()->GetPage<CNewWinLosePage>(Page::RESULT_PAGE);
    if (!CGameSettings::m_userPlayedTutorial && page) page->ResultClickSkipCallback();
}
void CResultState::setUpUI() {
    VQ_UIManager::Instance()->ShowPage(Page::RESULT_PAGE);
    if (const auto page = VQ_UIManager::Instance()->GetPage<CNewWinLosePage>(Page::RESULT_PAGE)) page->SetData();
}
void CResultState::destroyUI() { VQ_UIManager::Instance()->HidePage(Page::RESULT_PAGE); }
void CResultState::OnExit() {
    CInGameState::OnExit();
    using F = CFTUEManager;
    const auto firstRun = CGameFSM::S_FSM->FTUEManager();
    if (firstRun && firstRun->TestConditions(F::eFTUEStatus::QuickMatchResult, F::eFTUEState::QuickMatchResult,
                                             F::eFTUEStateStatus::Executing)) {
        firstRun->EventRaiseForRemoval();
        firstRun->CompleteFTUE();
        Preferences::Set("ftueFirstPartComplete", 1);
    }
    const auto cameras = CGameModuleHandler::Instance()->CameraModuleHandler();
    // the last frame of the cut-scene was the background of the result page
    if (cameras && cameras->CinematicHandler_) cameras->CinematicHandler_->EndCinematicHeldAtLastFrame();
    destroyUI();
    Preferences::Set("DefaultStadium", Preferences::Get("LastBuyedStadium", std::string()));
}
void CResultState::Initialize() { m_stateEvent = StateEvents::ResultState; }

DESCRIBE(CResultState, m_UpdateProfile)
