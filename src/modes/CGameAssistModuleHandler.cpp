#include "data/CGameSettings_Decisions.h"
#include "data/CGameSettings_Innings.h"
#include "data/CGameSettings_Match.h"
#include "data/CGameSettings_Preferences.h"
#include "flow/CGameFSM.h"
#include "foundation/CUtilities_Text.h"
#include "modes/CGameAssistModuleHandler.h"
#include "platform/core/Describe.h"
#include "services/AnalyticsController.h"
#include "services/AnalyticsParameters.h"

namespace {
using Source = CGameAssistModuleHandler::AssistAnalytics;
void LogToggle(const char* event, Source source, bool from, bool to) {
    using enum CGameAssistModuleHandler::AssistAnalytics;
    using P = AnalyticsParameters;
    const auto onOrOff = [](bool isOn) { return isOn ? "on" : "off"; };
    const auto mode = CGameFSM::S_FSM ? CGameFSM::S_FSM->CurrentGameMode : CGameFSM::EGameMode::None;
    const std::string match = source == AssistAnalytics_Toggle_From_Settings ? ""
                              : mode == CGameFSM::EGameMode::QuickMatch      ? CGameSettings::Quick_Match_Id
                              : mode == CGameFSM::EGameMode::QPLTournament   ? CGameSettings::Tournament_Match_Id
                                                                             : "";
    const char* place = source == AssistAnalytics_Toggle_From_GameScreen ? "gamescreen"
                        : source == AssistAnalytics_Toggle_From_Settings ? "settings"
                                                                         : "coach_prompt";
    Tavmo::Analytics::AnalyticsController::LogEvents(event, {{P::Param_Match_Id, CUtilities::ToLower(match)},
                                                             {P::Param_Src, place},
                                                             {P::Param_Setting_From, onOrOff(from)},
                                                             {P::Param_Setting_To, onOrOff(to)}});
}
} // namespace

void CGameAssistModuleHandler::ChangeStateTo(CGameAssistState_StateEvents) { NOT_BUILT(); }
void CGameAssistModuleHandler::ShowAssistGuidePopups() { NOT_BUILT(); }
bool CGameAssistModuleHandler::CanAssist() const {
    return CGameSettings::EnableGameAssist() && CGameSettings::shouldAssistGame() && CGameSettings::IsPlayerBatting &&
           !CGameSettings::ReplayMode && CGameSettings::m_userPlayedTutorial;
}
void CGameAssistModuleHandler::LogBattingAssistToggleEvent(AssistAnalytics source, bool from, bool to) {
    LogToggle("c_control_batting_assist", source, from, to);
}
void CGameAssistModuleHandler::LogBattingAssistToggleAutoOffEvent(AssistAnalytics source, bool from, bool to) {
    LogToggle("c_control_batting_assist_auto_off", source, from, to);
}

DESCRIBE(CGameAssistModuleHandler)
