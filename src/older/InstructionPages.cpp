/*
 * Opens and closes the pages that belong to an instruction, and switches named objects on the
 * opened pages.
 */
#include "older/InstructionPages.h"

#include "foundation/VQ_UIManager.h"
#include "platform/core/Describe.h"

// Hiding comes first, so a page in both lists ends up shown.
void CInstructionPages::ShowAndHidePages(const std::vector<IntructionActiveUIInfo>& shown,
                                         const std::vector<VQ_UIPage_EUIPageId>& hidden) {
    const auto pages = VQ_UIManager::Instance();
    for (const auto id : hidden) pages->HidePage(id);
    for (const IntructionActiveUIInfo& info : shown) {
        pages->ShowPage(info.m_ActivateUI);
        const auto page = pages->GetPagebyID(info.m_ActivateUI);
        // A page that cannot be found is skipped, and the remaining ones are still processed.
        if (!page) continue;
        // Names without a matching object are ignored. The hidden names are applied last, so a
        // name in both lists ends up hidden.
        const auto set = [&](const std::vector<std::string>& names, bool isShown) {
            for (const std::string& name : names)
                if (const auto object = page->Object().Find(name)) object->SetActive(isShown);
        };
        set(info.m_ActivateObjects, true);
        set(info.m_DeactivateObjects, false);
    }
}

DESCRIBE(CInstructionTextSettings, text, fontSize, fontStyle)
DESCRIBE(IntructionActiveUIInfo, m_ActivateUI, m_ActivateObjects, m_DeactivateObjects)
DESCRIBE(CExtraPrefabs, m_PageId, m_Position, m_Angle, m_Asset)
DESCRIBE(CInstructionPages, m_InstructionText, m_ExtraPrefabs, m_OnDisplayActivateUI, m_OnExitActivateUI, m_OnDisplayDeactivateUI,
         m_OnExitDeActivateUI)
