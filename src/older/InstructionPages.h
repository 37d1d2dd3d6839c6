// An instruction that is shown to the user, as a scene defines it: its texts, extra objects, and the pages that open and close
// with it.
#pragma once
#include "platform/maths/Maths.h"

enum class VQ_UIPage_EUIPageId;

struct CInstructionTextSettings {
    std::string text;
    int fontSize = 0, fontStyle = 0;
};
struct IntructionActiveUIInfo { // a page, and which of its objects are shown or hidden when the page opens
    VQ_UIPage_EUIPageId m_ActivateUI{};
    std::vector<std::string> m_ActivateObjects, m_DeactivateObjects;
};
struct CExtraPrefabs { // an object that is shown beside the text
    int m_PageId = 10;
    Vec3 m_Position{0};
    float m_Angle = 270;
    std::string m_Asset;
};
struct CInstructionPages {
    std::vector<CInstructionTextSettings> m_InstructionText;
    std::vector<CExtraPrefabs> m_ExtraPrefabs;
    std::vector<IntructionActiveUIInfo> m_OnDisplayActivateUI, m_OnExitActivateUI;
    std::vector<VQ_UIPage_EUIPageId> m_OnDisplayDeactivateUI, m_OnExitDeActivateUI;
    void Display() const { ShowAndHidePages(m_OnDisplayActivateUI, m_OnDisplayDeactivateUI); }
    void Exit() const { ShowAndHidePages(m_OnExitActivateUI, m_OnExitDeActivateUI); }

private:
    static void ShowAndHidePages(const std::vector<IntructionActiveUIInfo>& shown,
                                 const std::vector<VQ_UIPage_EUIPageId>& hidden);
};
