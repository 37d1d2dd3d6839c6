/*
 * Runs the toss, from loading the stadium to telling the game who bats. Init covers the screen and
 * starts loading, Update waits for both, and FadeOutDelay uncovers the scene. OnClickHeadTail then
 * draws the result once, SelectToss shows and saves it, and IsUserWonToss lets the user, the
 * computer or a saved decision choose. Both outcomes of an offline toss end in OnClickContinue,
 * which passes m_isUserBatting to CGameFSM. SavedToss keeps each step, so that reopening the game
 * cannot change the toss, while online games send the result and the decision instead of applying
 * them directly.
 */
#include "match_screens/CNewTossPage.h"
#include "data/CGameSettings_Innings.h"
#include "data/CGameSettings_Match.h"
#include "data/CGameSettings_Online.h"
#include "data/CGameSettings_Sides.h"
#include "flow/CGameFSM.h"
#include "flow/CSceneLoadingHandler.h"
#include "foundation/CDebugSettings.h"
#include "foundation/CUtilities_Text.h"
#include "foundation/DebugUtils.h"
#include "foundation/GameModes.h"
#include "foundation/ModeInfo.h"
#include "foundation/UIManager.h"
#include "loading/AssetBundleManager.h"
#include "match/GameEvents.h"
#include "match/SavedToss.h"
#include "match_screens/CScreenTransitionEffect.h"
#include "match_screens/MatchPages.h"
#include "modes/CCareerModeManager.h"
#include "officials/TossManager.h"
#include "platform/core/Describe.h"
#include "platform/core/Random.h"
#include "platform/core/Scenes.h"
#include "platform/interface/Interface.h"
#include "platform/services/Relay.h"
#include "platform/services/Service.h"
#include "presentation/CGameSoundManager.h"
#include "presentation/MenuSounds.h"
#include "scoring/CMatchDataVO.h"
#include "scoring/CMatchScoreManager.h"
#include "services/GenericAnalyticsEvents.h"

using MatchPages::Show, MatchPages::WriteText;
namespace S = CGameSettings;
using Mode = CGameFSM_EGameMode;

namespace {
constexpr float PanelSlideSeconds = 0.5f;
// The pointer does not own the data and is null while that side has none, so callers must test it.
const CMatchDataVO* TeamScoreOf(bool isUser) {
    const auto score = CGameFSM::S_FSM->MatchScoreManager;
    return (isUser ? score->m_UserMatchData : score->m_OpponentMatchData).get();
}
std::string NameOfTeam(bool isUser) {
    const auto* side = TeamScoreOf(isUser);
    return side ? CUtilities::ToUpper(side->m_TeamFullName) : "";
}
bool IsCustomSuperOver() { return CGameFSM::S_FSM->CurrentGameMode == Mode::CustomSuperOver; }
void ReportTossDecisionToCareer(bool isUserBatting) {
    // Both the career manager and its callback may be absent, for instance outside a career.
    if (const auto career = CCareerModeManager::Instance; career && career->userSelectToBat)
        career->userSelectToBat(isUserBatting);
}
} // namespace

void CNewTossPage::Init() {
    VQ_UIPage::Init();
    Show(background, true);
    // The page can be shown more than once, so each flag of the earlier toss is cleared. A
    // HasTossBeenCalled left true would make OnClickHeadTail ignore the new call.
    m_IsFadeInEffectCompleted = m_IsFadeOutEffectCompleted = m_HasPlayerANotRespondedToTossSelection = false;
    RegisterMessageHandlers();
    HasTossBeenCalled = m_IsUserWonToss = m_isUserBatting = aiChooseBatting = S::IsAiChoose = false;
    // The shared effect is borrowed only if the page has none of its own.
    const auto shared = UIManager::Instance();
    if (!m_ScreenTransitionEffect && shared && shared->m_ScreenTransitionEffect)
        m_ScreenTransitionEffect = shared->m_ScreenTransitionEffect->Get<CScreenTransitionEffect>();
    // The effect may finish after the page is gone, so the callback holds its own reference and
    // tests it.
    const auto covered = [self = Ref<CNewTossPage>(this)] {
        if (self) self->m_IsFadeInEffectCompleted = true;
    };
    // Without an effect the callback runs at once; otherwise Update would wait forever for a cover
    // that never comes.
    if (m_ScreenTransitionEffect)
        m_ScreenTransitionEffect->InEffect(covered);
    else
        covered();
    HidePanels();
    Show(m_OpponentWonPanelContinueButton, true);
    ToggleStadiumCutsceneSkipButton(false);
    ShowTeams();
    if (m_BtnHome) m_BtnHome->IsUsable = true;
    // Drops the task of an earlier visit, so that Update does not judge by it. A stadium that is
    // already loaded is not loaded again.
    StadiumLoadTask = {};
    if (!Scenes::IsLoaded(NameOf(S::m_SelectedStadiumScene))) StadiumLoadTask = AssetBundleManager::Instance().LoadTossScene();
    CSceneLoadingHandler::Instance()->LoadGameplayUIScene();
    // Arms Update, which does nothing until this is set.
    IsStadiumLoading = true;
}
void CNewTossPage::ShowTeams() {
    MatchPages::ShowFlag(playerTeamImage, S::UserTeamID());
    MatchPages::ShowFlag(opponentTeamImage, S::OppoTeamID());
    if (CGameFSM::S_FSM->IsMultiplayerGame()) {
        WriteText(playerTeamName, S::m_UserNameForMultiplayer);
        return WriteText(opponentTeamName, S::m_OpponentNameForMultiplayer);
    }
    // Tests the data first because NameOfTeam returns an empty text without it, which would wipe
    // the label.
    if (TeamScoreOf(true)) WriteText(playerTeamName, NameOfTeam(true));
    if (TeamScoreOf(false)) WriteText(opponentTeamName, NameOfTeam(false));
}
void CNewTossPage::Update() {
    // Waits for the cover as well as the stadium, so that the user does not see the scene being
    // put together.
    if (!IsStadiumLoading || !m_IsFadeInEffectCompleted || !StadiumLoadTask.IsDone()) return;
    // Both flags are cleared so that the steps below run once and not in every frame.
    IsStadiumLoading = m_IsFadeInEffectCompleted = false;
    TossSceneLoaded();
    Invoke(&CNewTossPage::FadeOutDelay, m_CoverDelay);
}
void CNewTossPage::TossSceneLoaded() {
    // Without a template there is no toss scene, but the toss itself still works, since later
    // steps test tossSceneController.
    if (!m_TossSceneTemplate) return;
    tossSceneController = Instantiate(*m_TossSceneTemplate);
    const std::string stadium = NameOf(S::m_SelectedStadiumScene);
    if (Scenes::IsLoaded(stadium)) Scenes::Move(tossSceneController, stadium);
    tossSceneController->SetActive(true);
}
void CNewTossPage::FadeOutDelay() {
    // The background goes while the effect still covers the screen, so the stadium is already
    // behind it when the cover lifts.
    Show(background, false);
    const auto uncovered = [self = Ref<CNewTossPage>(this)] {
        if (self) self->m_IsFadeOutEffectCompleted = true;
    };
    if (m_ScreenTransitionEffect)
        m_ScreenTransitionEffect->OutEffect(uncovered);
    else
        uncovered();
}
void CNewTossPage::DeInit() {
    VQ_UIPage::DeInit();
    // Delayed steps such as OnClickContinue must not start the match after the page has closed.
    CancelInvokes();
}
void CNewTossPage::OnDisable() {
    if (tossSceneController) Destroy(tossSceneController);
    // Cleared as well as destroyed, because IsUserWonToss tests this reference before it turns the
    // camera.
    tossSceneController = {};
}

// --- The call

void CNewTossPage::OnTossDelay() {
    if (SavedToss::Load()) return OnClickHeadTail(); // the toss was decided before the game was closed
    // Only the side with authority is asked to call; in an online match the other device just
    // waits for the result.
    if (CGameFSM::S_FSM->HasAuthority()) SlideIn(selectHeadTailPanel);
    if (CGameFSM::S_FSM->IsMultiplayerGame()) StartOnlineTossCall();
}
void CNewTossPage::OnClickHeadTail() {
    const auto game = CGameFSM::S_FSM;
    // Online, only the master may draw, and not before the other device has reached the toss. This
    // test stands before HasTossBeenCalled is set, so a click that comes too early does not use up
    // the toss.
    if (game->IsMultiplayerOnlineGame() && (!game->IsMultiplayerMasterGame() || !S::m_ClientReachedToTossSceneForMultiplayer))
        return;
    // Sets the flag and reads its old value in one step, so a second click cannot draw again.
    if (std::exchange(HasTossBeenCalled, true)) return;
    if (const auto toss = SavedToss::Load()) return ResumeToss(*toss);
    const bool won = Random::Shared().Between(0, 100) < 50;
    // A multiplayer result is not applied here but sent, so that both sides work from the same
    // draw.
    game->IsMultiplayerGame() ? SendTossResult(won) : SelectToss(won);
}
void CNewTossPage::SelectToss(bool won) {
    MenuSounds::PlayClick();
    m_IsUserWonToss = won || CDebugSettings::IsOn(&CDebugSettings::m_TossWin);
    const bool isOnline = CGameFSM::S_FSM->IsMultiplayerOnlineGame();
    // Online, m_IsUserWonToss says whether player A won, so each device compares it with its own
    // role. If A won, A gets true == true and may choose, while B gets true == false and may not.
    // If A lost, B gets false == false and chooses.
    CanLocalUserChooseToBat = isOnline ? m_IsUserWonToss == S::isUserPlayerOfMultiplayer : m_IsUserWonToss;
    SlideOut(selectHeadTailPanel);
    GameEvents::UserTossEvent();
    ShowTossWinner(m_IsUserWonToss);
    // Must come before the toss is saved, because the saved decision is taken from
    // aiChooseBatting.
    if (!m_IsUserWonToss && !isOnline) EnterForAIOnSelectToss(Random::Shared().Between(0, 30) > 15);
    // After a win the decision stays empty, since the user has yet to make it. After a loss the
    // computer's choice is stored from the user's side: a computer that bats gives
    // DoesUserBatFirst = false.
    SavedToss toss{m_IsUserWonToss, {}};
    if (!m_IsUserWonToss) toss.DoesUserBatFirst = !aiChooseBatting;
    toss.Save();
    Invoke(&CNewTossPage::IsUserWonToss, resultDisplayDelay);
}
void CNewTossPage::ResumeToss(const SavedToss& toss) { // shows the result of a toss that was decided before the game was closed
    m_IsUserWonToss = CanLocalUserChooseToBat = toss.HasUserWonToss;
    ShowTossWinner(toss.HasUserWonToss);
    // The decision can be read without a test because SelectToss stores one with each lost toss.
    // It is turned round again: false means that the computer bats.
    if (!toss.HasUserWonToss) EnterForAIOnSelectToss(!*toss.DoesUserBatFirst);
    // Called without the delay of SelectToss, as the result is not new to the user.
    IsUserWonToss();
}
void CNewTossPage::ShowTossWinner(bool isUser) {
    MatchPages::ShowFlag(afterWinTeamImage, isUser ? S::UserTeamID() : S::OppoTeamID());
    if (CGameFSM::S_FSM->IsMultiplayerGame()) return ShowOnlineTossWinner(isUser);
    Show(m_ProfilePicGO, false);
    WriteText(afterTossTeamName, NameOfTeam(isUser));
}
void CNewTossPage::EnterForAIOnSelectToss(bool isBatting) {
    S::IsAiChoose = true;
    aiChooseBatting = isBatting;
    ShowTossWinnersChoice(aiChooseBatting);
    // In a multiplayer match the decision is applied later by ApplyAIDecision, so the career is
    // not told here.
    if (CGameFSM::S_FSM->IsMultiplayerGame()) return Invoke(&CNewTossPage::ApplyAIDecision, resultDisplayDelayForMultiplayer);
    // Reversed because the career wants the user's role: a computer that bats leaves the user to
    // bowl.
    ReportTossDecisionToCareer(!aiChooseBatting);
}
void CNewTossPage::ShowTossWinnersChoice(bool isBatting) {
    WriteText(opponentPageChooseText, "AND CHOSE TO");
    WriteText(aiSelectBatBowl, isBatting ? "BAT" : "BOWL");
}

// --- The result, and the decision to bat or to bowl

void CNewTossPage::IsUserWonToss() {
    if (const auto sounds = CGameSoundManager::Instance) sounds->PlayRandomTossWinResultCrowdCheer(false);
    // Exactly one of the two panels is shown: the choice for whoever may decide, the result for
    // the other.
    Show(userWonPanel, CanLocalUserChooseToBat);
    Show(m_TossResultPanel, !CanLocalUserChooseToBat);
    SlideIn(selectBattingBowlingPanel);
    const auto scene = tossSceneController ? tossSceneController->Get<TossManager>() : Ref<TossManager>();
    // Passes the share of the page's width that the panel covers, for example 480 of 1920 gives
    // 0.25.
    if (const auto all = Object().Get<Rectangle>(); scene && all && selectBattingBowlingPanel)
        scene->TurnCameraToTossWinner(m_IsUserWonToss, selectBattingBowlingPanel->Extent().x / all->Extent().x);
    if (CGameFSM::S_FSM->IsMultiplayerGame()) return StartTossDecisionCountdown();
    const auto toss = SavedToss::Load();
    // Takes the first case that fits: the computer's choice, a decision saved earlier, or a random
    // one in a custom super over. If none fits, nothing happens until the user presses a button.
    if (!m_IsUserWonToss)
        IsAIChooseToBat();
    else if (toss && toss->DoesUserBatFirst)
        Decide(*toss->DoesUserBatFirst);
    else if (IsCustomSuperOver())
        Decide(Random::Shared().Between(0, 30) >= 16);
}
void CNewTossPage::IsAIChooseToBat() {
    // The delay leaves time to read the result; OnClickContinue cancels it if the user goes on
    // sooner.
    Invoke(&CNewTossPage::OnClickContinue, m_DecisionDelay);
    aiChooseBatting ? GameEvents::UserNotBattingEvent() : GameEvents::UserBattingEvent();
}
void CNewTossPage::Decide(bool isBatting) {
    if (CGameFSM::S_FSM->IsMultiplayerGame()) return SendTossDecision(isBatting);
    // Saved before it is applied. If the game closes during the delay that follows, IsUserWonToss
    // finds the decision and does not ask again.
    SavedToss{true, isBatting}.Save();
    ApplyTossDecision(isBatting);
    ShowTossWinnersChoice(isBatting);
    // Must follow ApplyTossDecision, which sets the m_isUserBatting that is reported.
    TriggerTossEvent();
}
// In online matches, "user" in `UserBattingEvent` and `UserNotBattingEvent` means player A.
void CNewTossPage::ApplyTossDecision(bool isBatting) {
    const bool isA = S::isUserPlayerOfMultiplayer || !CGameFSM::S_FSM->IsMultiplayerGame();
    // Equal values mean that player A bats. If B chooses to bat, true == false reports that A does
    // not; if B chooses to bowl, false == false reports that A does. Offline, isA is true and the
    // choice counts as it is.
    isBatting == isA ? GameEvents::UserBattingEvent() : GameEvents::UserNotBattingEvent();
    MenuSounds::PlayClick();
    if (const auto sounds = CGameSoundManager::Instance) sounds->PlayRandomAvailableLoudCrowdCheer(false);
    m_isUserBatting = S::IsPlayerBatting = isBatting;
    Show(userWonPanel, false);
    Show(m_TossResultPanel, true);
    ReportTossDecisionToCareer(isBatting);
    // The decision is final, so the way home is closed until Init opens it again.
    if (m_BtnHome) m_BtnHome->IsUsable = false;
    Invoke(&CNewTossPage::OnClickContinue, m_DecisionDelay);
}
void CNewTossPage::OnClickContinue() {
    // A click during the delay would otherwise be followed by the timer, and the match would be
    // started twice.
    CancelInvoke(&CNewTossPage::OnClickContinue);
    MenuSounds::PlayClick();
    const auto game = CGameFSM::S_FSM;
    // After a lost offline toss the user does the opposite of the computer. After a win,
    // ApplyTossDecision has already set the value. The report and the callback below both depend
    // on it.
    if (!m_IsUserWonToss && !game->IsMultiplayerGame()) m_isUserBatting = !aiChooseBatting;
    if (m_BtnHome) m_BtnHome->IsUsable = false;
    TriggerTossEvent();
    m_isUserBatting ? game->TossPlayerSelectedBattingCallback() : game->TossPlayerSelectedBowlingCallback();
    // the device of the user who bats becomes the room's master and decides what happens
    if (game->IsMultiplayerOnlineGame() && S::IsPlayerBatting) {
        Service<Relay>().RequestToBecomeMaster();
        Service<Relay>().Flush();
    }
    if (IsCustomSuperOver()) game->ChangeStateToCustomSuperOverScoreCard();
}

void CNewTossPage::HomeClick() {
    MenuSounds::PlayClick();
    // Comes first so that a pending OnClickContinue cannot lead into the match after the user has
    // left for the menu.
    CancelInvokes();
    HideWaitingPanels();
    // IsAiChoose is not a member of the page and would outlive it, so it is reset here.
    aiChooseBatting = S::IsAiChoose = false;
    CGameFSM::S_FSM->ChangeStateToMainMenu();
}
void CNewTossPage::SkipStadiumCutscene() {
    GameEvents::UserSkipsStadiumCutsceneEvent();
    ToggleStadiumCutsceneSkipButton(false);
}
void CNewTossPage::ToggleStadiumCutsceneSkipButton(bool isShown) { Show(_stadiumCutsceneSkipButton, isShown); }

void CNewTossPage::TriggerTossEvent() {
    GenericAnalyticsEvents::TossBIEvent("c_toss", GenericAnalyticsEvents::MatchIdForTossAndReviews(),
                                        m_IsUserWonToss ? "true" : "false", m_isUserBatting ? "bat" : "bowl",
                                        CurrentMode().NameInReports);
}

// --- Panels slide in and out at the right edge

void CNewTossPage::HidePanels() {
    // These two panels are switched off at once, without sliding, since they may still be open
    // from an earlier toss.
    for (const auto& panel : {selectHeadTailPanel, selectBattingBowlingPanel})
        if (panel) panel->Object().SetActive(false);
    Show(userWonPanel, false);
    Show(m_TossResultPanel, false);
}
void CNewTossPage::SlideIn(Ref<Rectangle> panel) {
    if (!panel) return;
    // Switched on before it moves, so that the whole slide can be seen. With a width of 400 and an
    // offset of 50, x runs from 450 to 0.
    panel->Object().SetActive(true);
    Slide(panel, panel->Extent().x + m_PopupOffset, 0);
}
void CNewTossPage::SlideOut(Ref<Rectangle> panel) {
    if (!panel) return;
    // The panel is switched off only when the slide has ended. It is tested again because it may
    // be gone by then.
    Slide(panel, 0, panel->Extent().x + m_PopupOffset).Then([panel] {
        if (panel) panel->Object().SetActive(false);
    });
}
Tween CNewTossPage::Slide(Ref<Rectangle> panel, float from, float to) {
    // Puts the panel at its start at once, so that it does not appear at its old place before the
    // first step of the tween.
    panel->Place.x = from;
    // The quadratic ease starts fast and slows down: after half the time, three quarters of the
    // way are done, so a slide from 450 to 0 stands at 112.5 after 0.25 seconds.
    return TweenValue(&panel->Object(), from, to, PanelSlideSeconds,
                      [panel](float x) {
                          if (panel) panel->Place.x = x;
                      })
        .Eased(Ease::OutQuad);
}

DESCRIBE(CNewTossPage, background, selectHeadTailPanel, selectBattingBowlingPanel, userWonPanel, m_TossResultPanel,
         playerTeamImage, opponentTeamImage, afterWinTeamImage, playerTeamName, opponentTeamName, afterTossTeamName,
         opponentPageChooseText, aiSelectBatBowl, m_ProfilePicGO, m_ProfilePicImage, m_OpponentWonPanelContinueButton,
         _stadiumCutsceneSkipButton, m_BtnHome, m_TossSceneTemplate, m_ScreenTransitionEffect, m_CoverDelay, resultDisplayDelay,
         resultDisplayDelayForMultiplayer, m_DecisionDelay)
DESCRIBE_ACTIONS(CNewTossPage, OnClickHeadTail, OnClickBatting, OnClickBowling, OnClickContinue, HomeClick, SkipStadiumCutscene)
