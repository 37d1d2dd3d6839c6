/*
 * Connects the coach's state machine to the match. It passes the start and the three kinds of
 * update on to the machine, decides which message is due when play starts, and reports switches of
 * the coach's help to analytics. A message is a state of the machine, so showing one means hiding
 * the score display and changing the state. The decisions read settings and stored preferences
 * afresh on each call. The machine may be missing, and then no message is shown.
 */
#include "modes/CGameAssistModuleHandler.h"
#include "data/CGameSettings_Decisions.h"
#include "data/CGameSettings_Innings.h"
#include "data/CGameSettings_Match.h"
#include "data/CGameSettings_Preferences.h"
#include "flow/CGameFSM.h"
#include "foundation/CUtilities_Text.h"
#include "foundation/GameModes.h"
#include "foundation/VQ_UIManager.h"
#include "match/AIControl.h"
#include "match_screens/MatchPages.h"
#include "modes/AssistStates.h"
#include "platform/core/Describe.h"
#include "platform/storage/Storage.h"
#include "services/AnalyticsController.h"
#include "services/AnalyticsParameters.h"
#include "services/GenericAnalyticsEvents.h"

namespace {
using Source = CGameAssistModuleHandler::AssistAnalytics;
// Both public log methods end here and differ only in the event name, so that the two kinds of
// switch can be counted apart. Switching the help off on the game screen, for example, sends the
// source "gamescreen", from "on", to "off".
void LogAssistToggle(const char* event, Source source, bool from, bool to) {
    using enum CGameAssistModuleHandler::AssistAnalytics;
    using P = AnalyticsParameters;
    const auto onOrOff = [](bool isOn) { return isOn ? "on" : "off"; };
    // A switch in the settings is sent with an empty match id, and none is looked up.
    const std::string match =
        source == AssistAnalytics_Toggle_From_Settings ? "" : GenericAnalyticsEvents::MatchIdForTossAndReviews();
    // Any source other than the first two is reported as "coach_prompt", so a new enumerator needs
    // its own case here.
    const char* place = source == AssistAnalytics_Toggle_From_GameScreen ? "gamescreen"
                        : source == AssistAnalytics_Toggle_From_Settings ? "settings"
                                                                         : "coach_prompt";
    Tavmo::Analytics::AnalyticsController::LogEvents(event, {{P::Param_Match_Id, CUtilities::ToLower(match)},
                                                             {P::Param_Src, place},
                                                             {P::Param_Setting_From, onOrOff(from)},
                                                             {P::Param_Setting_To, onOrOff(to)}});
}
} // namespace

void CGameAssistModuleHandler::Initialize() {
    // Set before the base class initialises, so the module's kind is known to whatever runs there.
    m_eModuleHandler = EModuleHandler::GameAssistModule;
    CBaseModuleHandler::Initialize();
}
void CGameAssistModuleHandler::OnStart() {
    CBaseModuleHandler::OnStart();
    // Fills the machine's map and clears its current state, so each start begins without a state
    // left from before.
    if (m_GameAssistFSM) m_GameAssistFSM->Init();
}
void CGameAssistModuleHandler::OnGameUpdate(float a_fDeltaTime) {
    CBaseModuleHandler::OnGameUpdate(a_fDeltaTime);
    if (m_GameAssistFSM) m_GameAssistFSM->GameUpdate(a_fDeltaTime);
}
void CGameAssistModuleHandler::OnLateGameUpdate(float a_fDeltaTime) {
    CBaseModuleHandler::OnLateGameUpdate(a_fDeltaTime);
    if (m_GameAssistFSM) m_GameAssistFSM->LateGameUpdate(a_fDeltaTime);
}
void CGameAssistModuleHandler::OnFixGameUpdate(float a_fDeltaTime) {
    CBaseModuleHandler::OnFixGameUpdate(a_fDeltaTime);
    if (m_GameAssistFSM) m_GameAssistFSM->FixGameUpdate(a_fDeltaTime);
}

void CGameAssistModuleHandler::ChangeStateTo(CGameAssistState_StateEvents a_event) {
    // A request made while the module is idle is dropped, not kept for later.
    if (m_GameAssistFSM && m_eStateInternal != GameBehaviourState::Idle) m_GameAssistFSM->TransitionTo(a_event);
}
bool CGameAssistModuleHandler::IsShowingMessage() const {
    using enum CGameAssistState_StateEvents;
    return m_GameAssistFSM &&
           (m_GameAssistFSM->IsInState(AssistIntroDisplayState) || m_GameAssistFSM->IsInState(AssistReminderState));
}
bool CGameAssistModuleHandler::HasShownBowlingIntro() { return Preferences::Get("HasShownBowlingIntro", false); }
void CGameAssistModuleHandler::SetHasShownBowlingIntro(bool shown) { Preferences::Set("HasShownBowlingIntro", shown); }
// The counterpart of `CanAssist` for a user who bowls. One requires `IsPlayerBatting` and the
// other its opposite, so they can't both hold for the same settings.
bool CGameAssistModuleHandler::IsBowlingIntroDue() const {
    return CGameSettings::EnableGameAssist() && CGameSettings::shouldAssistGame() && CGameSettings::m_userPlayedTutorial &&
           !CGameSettings::IsPlayerBatting && !CGameSettings::ReplayMode && !HasShownBowlingIntro();
}
bool CGameAssistModuleHandler::IsCoachIntroDue() const {
    if (!m_GameAssistFSM) return false;
    const auto intro = m_GameAssistFSM->GetStateByTransitionEvent<CAssistIntroDisplayState>(
        CGameAssistState_StateEvents::AssistIntroDisplayState);
    // The number of matches must be equal, not just reached: with `m_ShowIntroAtMatch` at 2, the
    // introduction is due at a total of 2 and is not made up for at 3.
    return intro && CGameSettings::totalMatchesPlayed() == intro->m_ShowIntroAtMatch &&
           (IsBowlingIntroDue() || CGameSettings::hasShownGameAssistIntro());
}
void CGameAssistModuleHandler::ShowAssistGuidePopups() {
    // Leaves the machine in its present state, without even a change to AssistNone.
    if (!m_GameAssistFSM || AIControl::PlaysBothSides || (!CanAssist() && !IsBowlingIntroDue())) return;
    using enum CGameAssistState_StateEvents;
    const auto reminder = m_GameAssistFSM->GetStateByTransitionEvent<CAssistReminderState>(AssistReminderState);
    const int played = CGameSettings::totalMatchesPlayed();
    const auto speak = [this](CGameAssistState_StateEvents state) {
        // The score display goes first, so that it is not open beside the coach's message.
        VQ_UIManager::Instance()->HidePage(MatchPages::ScoreDisplayPage());
        ChangeStateTo(state);
    };
    // At most one message is shown, and the introduction goes before the reminder. A reminder
    // needs the number of played matches to be in `m_remindAtMatches` and to differ from the
    // stored answer: if the list contains 5 and the user answered at 5, he is not asked again
    // until another listed number is reached. Without an answer the stored value counts as -1,
    // which no number of matches equals.
    if (IsCoachIntroDue())
        speak(AssistIntroDisplayState);
    else if (CanAssist() && reminder && std::ranges::count(reminder->m_remindAtMatches, played) &&
             CGameSettings::remindOfGameAssist() && Preferences::Get(LastReminderAnsweredKey, -1) != played)
        speak(AssistReminderState);
    else
        ChangeStateTo(AssistNone);
}
bool CGameAssistModuleHandler::CanAssist() const {
    return CGameSettings::EnableGameAssist() && CGameSettings::shouldAssistGame() && CGameSettings::IsPlayerBatting &&
           !CGameSettings::ReplayMode && CGameSettings::m_userPlayedTutorial;
}
void CGameAssistModuleHandler::LogBattingAssistToggleEvent(AssistAnalytics source, bool from, bool to) {
    LogAssistToggle("c_control_batting_assist", source, from, to);
}
void CGameAssistModuleHandler::LogBattingAssistToggleAutoOffEvent(AssistAnalytics source, bool from, bool to) {
    LogAssistToggle("c_control_batting_assist_auto_off", source, from, to);
}

DESCRIBE(CGameAssistModuleHandler, m_GameAssistFSM)
