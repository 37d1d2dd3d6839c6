#include "flow/CForceUpdatePopup.h"
#include "foundation/CUtilities_Text.h"
#include "loading/VersionData.h"
#include "platform/application/Application.h"
#include "platform/core/Describe.h"
#include "platform/interface/Interface.h"

void CForceUpdatePopup::SetData(std::string_view text) { m_Update_Text_New->Text = CUtilities::ToUpper(text); }
void CForceUpdatePopup::OnUpdateClick() {
    Application::OpenLink("market://details?id=" + VersionData::ANDROID_INDIA_BUILD_IDENTIFIER);
}

DESCRIBE(CForceUpdatePopup, m_PageId, m_Update_Text_New)
DESCRIBE_ACTIONS(CForceUpdatePopup, OnUpdateClick)
