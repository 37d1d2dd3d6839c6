#include "modes/AssistPages.h"
#include "data/BattingEnums.h"
#include "data/CGameSettings_Innings.h"
#include "data/CGameSettings_Match.h"
#include "data/CGameSettings_Preferences.h"
#include "data/CGameSettings_Progress.h"
#include "flow/CGameFSM.h"
#include "foundation/EUIPageId.h"
#include "foundation/VQ_UIManager.h"
#include "match/CGameModuleHandler.h"
#include "match_screens/MatchPages.h"
#include "modes/AssistStates.h"
#include "platform/core/Describe.h"
#include "platform/storage/Storage.h"
#include "presentation/CGameSoundManager.h"

using MatchPages::Show;
namespace S = CGameSettings;
using Coach = CGameAssistModuleHandler;
using enum Coach::AssistAnalytics;

namespace {
// How many of the coach's batting hints the user has read, so that an interrupted introduction continues with the next one.
constexpr const char* ShownHintCountKey = "CoachHasTold";
void PlayClickSound() { CGameFSM::S_FSM->PlayIngameEventSounds(CSFX_Type::sfx_cricket_zentrabo_button_press1_03); }
// Ends the coach's message, and with it the pause of the game, even if other code has closed the page.
void EndCoachMessageState() {
    const auto coach = CGameAssistFSM::Instance();
    using enum CGameAssistState_StateEvents;
    if (coach && (coach->IsInState(AssistIntroDisplayState) || coach->IsInState(AssistReminderState)))
        coach->ChangeStateTo(AssistNone);
}
void CloseCoachPage(VQ_UIPage_EUIPageId page) {
    VQ_UIManager::Instance()->HidePage(page);
    if (S::m_userPlayedTutorial) VQ_UIManager::Instance()->ShowPage(MatchPages::ScoreDisplayPage());
}
} // namespace

void GameAssistIntroPage::Init() {
    VQ_UIPage::Init();
    for (const auto& popups : {m_PopupQueue, m_BowlingPopups})
        for (const auto& popup : popups) Show(popup, false);
    const bool isSwipe = S::BattingControlType == BattingControlType::Touch;
    for (const auto& text : m_TapTexts) Show(text, !isSwipe);
    for (const auto& text : m_SwipeTexts) Show(text, isSwipe);
    if (const auto popups = Popups(); !popups.empty()) Show(popups[NextHintIndex()], true);
}
const std::vector<Ref<SceneObject>>& GameAssistIntroPage::Popups() const {
    return S::IsPlayerBatting ? m_PopupQueue : m_BowlingPopups;
}
size_t GameAssistIntroPage::NextHintIndex() const {
    const auto told = static_cast<size_t>(S::IsPlayerBatting ? Preferences::Get(ShownHintCountKey, 0) : 0);
    return told < Popups().size() ? told : 0;
}
void GameAssistIntroPage::ShowNextHint() {
    const auto page = VQ_UIManager::Instance()->GetPage<GameAssistIntroPage>(VQ_UIPage_EUIPageId::GAME_ASSIST_INTRO_PAGE);
    const auto coach = CGameModuleHandler::Instance()->GameAssistModuleHandler();
    if (page && coach && coach->CanAssist() && page->NextHintIndex() > 0 && coach->IsCoachIntroDue())
        coach->ShowAssistGuidePopups();
}
void GameAssistIntroPage::DeInit() {
    VQ_UIPage::DeInit();
    EndCoachMessageState();
}
void GameAssistIntroPage::OnClickContinue() {
    PlayClickSound();
    const size_t told = NextHintIndex() + 1;
    const bool isAll = told >= Popups().size();
    if (S::IsPlayerBatting) Preferences::Set(ShownHintCountKey, isAll ? 0 : static_cast<int>(told));
    isAll ? ExecuteStepsAfterPopupQueueIsOver() : CloseCoachPage(m_PageId); // the next hint is shown before the next ball
}
void GameAssistIntroPage::ExecuteStepsAfterPopupQueueIsOver() {
    if (S::IsPlayerBatting)
        S::SetShouldShowGameAssistIntro(false);
    else
        Coach::SetHasShownBowlingIntro(true);
    CloseCoachPage(m_PageId);
}

void NpcGameAssistReminderPage::Init() {
    VQ_UIPage::Init();
    const auto coach = CGameAssistFSM::Instance();
    const auto reminder =
        coach ? coach->GetStateByTransitionEvent<CAssistReminderState>(CGameAssistState_StateEvents::AssistReminderState)
              : Ref<CAssistReminderState>();
    const bool isLast = reminder && S::totalMatchesPlayed() == reminder->m_finalReminderOfBattingAssistAtMatch;
    Show(FinalPopup, isLast);
    Show(continueButton, isLast);
    const bool winsAlready = S::CalculateTeamWinPercentage() >= 50;
    Show(IntermediatePopup, !isLast && winsAlready);
    Show(m_UnsurePopup, !isLast && !winsAlready);
}
void NpcGameAssistReminderPage::DeInit() {
    VQ_UIPage::DeInit();
    EndCoachMessageState();
}
void NpcGameAssistReminderPage::SwitchCoachOff() {
    S::SetShouldAssistGame(false);
    S::SetRemindOfGameAssist(false);
    ExecuteStepsAfterButtonClick();
}
void NpcGameAssistReminderPage::OnClickContinue() {
    Coach::LogBattingAssistToggleAutoOffEvent(AssistAnalytics_Toggle_From_CoachPrompt, true, false);
    SwitchCoachOff();
}
void NpcGameAssistReminderPage::OnClickYes() {
    Coach::LogBattingAssistToggleEvent(AssistAnalytics_Toggle_From_CoachPrompt, true, false);
    SwitchCoachOff();
}
void NpcGameAssistReminderPage::OnClickNo() {
    Preferences::Set(Coach::LastReminderAnsweredKey, S::totalMatchesPlayed());
    ExecuteStepsAfterButtonClick();
}
void NpcGameAssistReminderPage::ExecuteStepsAfterButtonClick() {
    PlayClickSound();
    CloseCoachPage(m_PageId);
}

DESCRIBE(GameAssistIntroPage, m_PopupQueue, m_BowlingPopups, m_TapTexts, m_SwipeTexts)
DESCRIBE_ACTIONS(GameAssistIntroPage, OnClickContinue)
DESCRIBE(NpcGameAssistReminderPage, IntermediatePopup, m_UnsurePopup, FinalPopup, continueButton)
DESCRIBE_ACTIONS(NpcGameAssistReminderPage, OnClickContinue, OnClickYes, OnClickNo)
