#pragma once
#include "foundation/VQ_UIPage.h"

class Label;

// Two panels that the match writes into for its developers. Once shown the page stays for the rest of the scene.
class CDebugHUD : public VQ_UIPage {
public:
    Ref<SceneObject> m_LogContent; // above both panels
    Ref<Label> m_LeftSideLog, m_RightSideLog;
    std::string message;

    void Init() override;
    void DeInit() override;
    void SetPanel(bool isEnable);

    // An online match has the left panel for its connection alone.
    void SetRightSideLogMessage(const std::string& logMessage);
    void SetLeftSideLogMessage(const std::string& logMessage);
    void SetLeftSideLogMessageForPingRate(const std::string& logMessage);
    void ResetLog(const std::string& logMessage); // both panels
    void AddMessage(std::string_view line);
    void ClearMessage() { message.clear(); }
    void DisplayMessage(); // the added lines, on the left
};
