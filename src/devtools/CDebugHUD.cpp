/*
 * Writes developer messages to two panels and lets the kind of match decide who may write:
 * `IsOnlineMatch` blocks the ordinary setters online and the ping setter offline. `ResetLog`
 * ignores this distinction, so closing the page empties both panels in either case.
 */
#include "devtools/CDebugHUD.h"
#include "flow/CGameFSM.h"
#include "platform/core/Describe.h"
#include "platform/interface/Interface.h"

namespace {
bool IsOnlineMatch() { return CGameFSM::S_FSM && CGameFSM::S_FSM->IsMultiplayerGame(); }
} // namespace

void CDebugHUD::Init() {
    VQ_UIPage::Init();
    SetPanel(true);
}
void CDebugHUD::DeInit() {
    VQ_UIPage::DeInit();
    SetPanel(false);
}
void CDebugHUD::SetPanel(bool isEnable) {
    m_LogContent->SetActive(isEnable);
    if (!isEnable) ResetLog("");
}

void CDebugHUD::SetRightSideLogMessage(const std::string& logMessage) {
    if (!IsOnlineMatch()) m_RightSideLog->Text = logMessage;
}
void CDebugHUD::SetLeftSideLogMessage(const std::string& logMessage) {
    if (!IsOnlineMatch()) m_LeftSideLog->Text = logMessage;
}
void CDebugHUD::SetLeftSideLogMessageForPingRate(const std::string& logMessage) {
    if (IsOnlineMatch()) m_LeftSideLog->Text = logMessage;
}
void CDebugHUD::ResetLog(const std::string& logMessage) { m_LeftSideLog->Text = m_RightSideLog->Text = logMessage; }

void CDebugHUD::AddMessage(std::string_view line) { (message += line) += '\n'; }
// The lines are cleared in an online match too, although the left panel does not take them there,
// so `message` does not keep growing.
void CDebugHUD::DisplayMessage() {
    SetLeftSideLogMessage(message);
    ClearMessage();
}

DESCRIBE(CDebugHUD, m_PageId, m_LogContent, m_LeftSideLog, m_RightSideLog)
