// Starts a match, brings in each new batsman, and cleans up after the match.
#include "batting/CBatsman.h"
#include "batting/CBatsmanModuleHandler.h"
#include "bowling/BowlingEnums.h"
#include "bowling/CBallModuleHandler.h"
#include "bowling/CBowler.h"
#include "bowling/CBowlingAI.h"
#include "bowling/CBowlingModuleHandler.h"
#include "bowling/CStumpsModuleHandler.h"
#include "data/CGameSettings_Decisions.h"
#include "data/CGameSettings_Delivery.h"
#include "data/CGameSettings_Innings.h"
#include "data/CGameSettings_Online.h"
#include "data/CGameSettings_Preferences.h"
#include "data/CGameSettings_Screens.h"
#include "data/CQBModelPlayer.h"
#include "fielding/CFielder.h"
#include "fielding/CFieldingModuleHandler.h"
#include "fielding/CWicketKeeper.h"
#include "fielding/CWicketKeeperModuleHandler.h"
#include "fielding/FieldingEnums.h"
#include "flow/CGameFSM.h"
#include "foundation/EUIPageId.h"
#include "foundation/ModeInfo.h"
#include "foundation/VQ_UIManager.h"
#include "match/AIControl.h"
#include "match/BookedBall.h"
#include "match/CGameModuleHandler.h"
#include "match/CInGameStateEnums.h"
#include "match_screens/CNewInGameScoreHud.h"
#include "match_screens/CNewIngameEventPopups.h"
#include "match_screens/CScoreCardPage.h"
#include "modes/CGameAssistModuleHandler.h"
#include "modes/SuperOverManager.h"
#include "multiplayer/CRPCManager.h"
#include "officials/CCameraModuleHandler.h"
#include "officials/CUmpireModuleHandler.h"
#include "officials/CinematicHandler.h"
#include "platform/services/Relay.h"
#include "scoring/CMatchData.h"
#include "scoring/CMatchDataVO.h"
#include "scoring/CMatchScoreManager.h"
#include "scoring/CTeamDataVO.h"

namespace S = CGameSettings;
using Page = VQ_UIPage_EUIPageId;

namespace {
Ref<CNewInGameScoreHud> ScoreBoard() {
    const auto pages = VQ_UIManager::Instance();
    return pages && !CurrentMode().IsPractice ? pages->GetPage<CNewInGameScoreHud>(Page::INGAME_SCORE_HUD_PAGE)
                                              : Ref<CNewInGameScoreHud>();
}
void AnnouncePowerPlay(const CMatchScoreManager& score) { // shown before the first ball of the power play
    const auto board = ScoreBoard();
    const auto side = score.BowlingSide();
    const auto banners = VQ_UIManager::Instance()->GetPage<CNewIngameEventPopups>(Page::INGAME_EVENT_POPUPS_PAGE);
    if (!board || !banners || !side || side->m_BallsBowled > 0 || !S::m_userPlayedTutorial) return;
    if (!board->m_PowerPlayObject || !board->m_PowerPlayObject->IsActive()) return;
    if (side->m_CurrentBowlerId == -1) return; // the user is choosing who bowls first
    banners->InitializeEventPopUp(CNewIngameEventPopups_eInGamePopUp::PowerPlay,
                                  [](auto) { VQ_UIManager::Instance()->HidePage(Page::INGAME_EVENT_POPUPS_PAGE); }, {});
    banners->ShowPage();
}
} // namespace

Ref<CMatchScoreManager> CGameModuleHandler::MatchScoreManager() const { return CGameFSM::S_FSM->MatchScoreManager; }
void CGameModuleHandler::AddWicketKeeperToFieldingList() { FieldingModuleHandler()->AddWicketKeeperToFieldingList(); }
void CGameModuleHandler::InitBatsmanDataOnScoreBoard() {
    if (const auto board = ScoreBoard()) board->InitBatsmanInformation();
}
void CGameModuleHandler::UpdateScore() {
    if (const auto board = ScoreBoard()) board->UpdateInGameScoreHUD();
    const auto pages = VQ_UIManager::Instance();
    const auto card = pages ? pages->GetPage<CScoreCardPage>(Page::SCORECARD) : Ref<CScoreCardPage>();
    if (card && card->Active && CGameFSM::S_FSM->IsMultiplayerGame()) card->Refresh();
}
void CGameModuleHandler::ResetScore() {
    if (const auto board = ScoreBoard()) board->ResetInGameScoreHUD();
}

void CGameModuleHandler::GamePlayStartHandler() {
    VQ_UIManager::Instance()->HidePage(Page::BatsmanGameEntry);
    const auto game = CGameFSM::S_FSM;
    if (game->IsMultiplayerGame() && S::isResultDeclaredForceFully) return;
    S::IsUserInGame = true;
    S::bMatchEnded = false;
    ResetGameSettingAllVariables();
    S::AfterBall = {}; // the user may have left another match during a review of its last ball
    StrikerChangeStateTo(CBatsmanState_StateEvents::None);
    NonStrikerChangeStateTo(CBatsmanState_StateEvents::None);
    if (!S::ResumeMatch) S::m_bIsFreeHit = false;
    // the match was left after its last ball, before its result was shown
    if (S::ResumeMatch && (IsMatchOver(*MatchScoreManager()) || IsScriptedGoalDecided())) {
        S::ResumeMatch = false;
        return checkMatchEnd();
    }
    const auto fielding = FieldingModuleHandler();
    if (CameraModuleHandler()) CameraModuleHandler()->SetCamera();
    if (!AIControl::IsBowling()) {
        if (S::ResumeMatch && m_matchdata) m_matchdata->m_OwnFields.Restore();
        if (m_matchdata)
            fielding->SetFielderPosition();
        else
            fielding->SetPowerPlayFielding();
    } else if (S::ResumeMatch && m_matchdata) {
        const bool isInOver = BowlingModuleHandler()->BowlingAI()->m_IsFieldSetForOver;
        if (isInOver) m_matchdata->m_OwnFields.Restore();
        if (std::exchange(MatchScoreManager()->m_WasLeftDuringLastBall, false)) fielding->CheckForFieldingUpdate();
        // the AI captain chooses a field that suits the strokes seen so far
        if (!isInOver) BowlingModuleHandler()->TestFieldingChangeForAI(true);
        if (!isInOver && MatchScoreManager()->BowlingSide()->m_BallsBowled == 0)
            fielding->ResetFieldSetWithBackUp(); // nothing has been bowled yet, so the default field applies
    }
    if (S::m_userPlayedTutorial) // in the first lessons the score display would cover the texts
        VQ_UIManager::Instance()->ShowPage(CurrentMode().ScoreDisplayPage);
    if (game->IsMultiplayerMasterGame()) CRPCManager::Send("RPC_EnableAllSyncTransforms", RelayTarget::All);
    if (std::exchange(MatchScoreManager()->m_MustUserChooseBowler, false)) {
        S::OverComplete = true;
        if (const auto side = MatchScoreManager()->BowlingSide(); side->m_BallsBowled == 0)
            side->m_CurrentBowlerId = -1; // in a new innings there is no previous bowler who would have to rest
    }
    const int out = std::exchange(MatchScoreManager()->m_BatsmanToReplace, 0);
    out ? ResumeBatsmanSelection(out) : CheckBattingOrBowling();
    ResetFielderPositions();
    MatchScoreManager()->ResetThisOverData(true);
    InitBatsmanDataOnScoreBoard();
    UpdateScore();
    BowlingModuleHandler()->m_currentSpeed = 0;
    FieldingChangeStateTo(CFieldingState_StateEvents::FielderIdleState);
    BowlingModuleHandler()->ChangeStateTo(CBowlingState_EStateEvents::BowlingIdleState);
    UmpireModuleHandler()->ResetUmpirePosition();
    if (out) return; // nothing may cover the choice of the new batsman
    if (S::EnableGameAssist()) GameAssistModuleHandler()->ShowAssistGuidePopups();
    if (const auto coach = GameAssistModuleHandler(); !coach || !coach->IsShowingMessage())
        AnnouncePowerPlay(*MatchScoreManager());
}

// The match was left before a new batsman was chosen. The dismissed batsman stands on the field again until the user has
// chosen.
void CGameModuleHandler::ResumeBatsmanSelection(int dismissedId) {
    auto& side = *MatchScoreManager()->BattingSide();
    for (const auto& [batsman, place] :
         {std::pair(GetStriker(), &side.m_CurrentStrikerId), {GetNonStriker(), &side.m_CurrentNonStrikerId}}) {
        const auto line = side.GetPlayerByID(*place);
        if (!batsman || !line || !line->m_bStillToBat) continue;
        *place = batsman->QBPlayer()->m_iID = dismissedId;
        batsman->m_IsBatsmanOut = true;
    }
    InGameChangeStateTo(CInGameState_StateEvents::BattingSelectionState);
}
void CGameModuleHandler::CleanUpAfterMatch() {
    if (const auto pages = VQ_UIManager::Instance()) pages->HidePage(CurrentMode().ScoreDisplayPage);
    InGameChangeStateTo(CInGameState_StateEvents::Idle);
    WicketKeeperModuleHandler()->ChangeStateTo(CWicketKeeperState_EStateEvents::None);
    if (const auto cameras = CameraModuleHandler()) {
        if (cameras->CinematicHandler_) cameras->CinematicHandler_->EndCinematicHeldAtLastFrame();
        cameras->ReParent();
    }
    UmpireModuleHandler()->DestroyInstance();
    DestroyModuleHandler(EModuleHandler::InGameModule);
    if (const auto cameras = CameraModuleHandler()) cameras->DoStop();
    DestroyModuleHandler(EModuleHandler::FieldingModule);
    BowlingModuleHandler()->DoStop();
    WicketKeeperModuleHandler()->DoStop();
    DestroyModuleHandler(EModuleHandler::BatsmanModule);
    BallModuleHandler()->DoStop();
    UmpireModuleHandler()->DoStop();
    StumpsModuleHandler()->DoStop();
    S::ResetMatchXpToZero();
}

void CGameModuleHandler::AssignStrikerAndNonStriker(int first, int, bool isOpponentBatting) {
    const auto game = CGameFSM::S_FSM;
    if (isOpponentBatting && game->IsMultiplayerOnlineGame()) return;
    m_SuperOverManager = game->GetCurrentSuperOverManager();
    const auto score = MatchScoreManager();
    const auto side = score->BattingSide();
    const auto striker = GetStriker(), nonStriker = GetNonStriker();
    if (isOpponentBatting) { // the AI sends in the next batsman of its order
        const auto next = std::ranges::find_if(side->m_TeamData, [](const auto& player) { return player->m_bStillToBat; });
        if (next != side->m_TeamData.end()) first = static_cast<int>(next - side->m_TeamData.begin());
    }
    const auto chosen = side->m_TeamData.at(static_cast<size_t>(first));
    chosen->m_bStillToBat = false;
    const auto replaces = striker && striker->m_IsBatsmanOut         ? striker
                          : nonStriker && nonStriker->m_IsBatsmanOut ? nonStriker
                                                                     : Ref<CBatsman>();
    if (!replaces) return;
    const bool isStriker = replaces == striker;
    const int old = replaces->QBPlayer()->m_iID, id = chosen->m_ModelPlayer->m_iID;
    replaces->QBPlayer()->m_iID = id;
    replaces->QBPlayer()->m_strPlayerName = replaces->Object().Name = chosen->m_ModelPlayer->m_strPlayerName;
    (isStriker ? side->m_CurrentStrikerId : side->m_CurrentNonStrikerId) = id;
    if (chosen->m_BattingIndex == CTeamDataVO::IndexNotYetAssigned) side->SetBattingIndex(id);
    side->SetBatsmanData(replaces, isStriker && side == score->m_UserMatchData);
    replaces->AssignControllerAndAvatar(isStriker);
    m_ReplaceBatsmanData(old, id);
}
