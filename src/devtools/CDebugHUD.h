#pragma once
#include "foundation/VQ_UIPage.h"

class Label;

// Two panels on which the match writes messages for developers. Once the page has been shown, it stays open until the scene ends.
class CDebugHUD : public VQ_UIPage {
public:
    Ref<SceneObject> m_LogContent; // the parent of both panels
    Ref<Label> m_LeftSideLog, m_RightSideLog;
    std::string message;

    void Init() override;
    void DeInit() override;
    void SetPanel(bool isEnable);

    // In an online match, the left panel only shows the state of the connection.
    void SetRightSideLogMessage(const std::string& logMessage);
    void SetLeftSideLogMessage(const std::string& logMessage);
    void SetLeftSideLogMessageForPingRate(const std::string& logMessage);
    void ResetLog(const std::string& logMessage); // writes the same text on both panels
    void AddMessage(std::string_view line);
    void ClearMessage() { message.clear(); }
    void DisplayMessage(); // shows the lines from `AddMessage` on the left panel, then clears them
};
