#include "menus/CInformationPanel.h"
#include "foundation/VQ_UIManager.h"
#include "menus/CSendEmail.h"
#include "menus/DocumentReader.h"
#include "platform/core/Describe.h"
#include "presentation/MenuSounds.h"

namespace {
void OpenDocument(const char* document) {
    MenuSounds::PlayClick();
    DocumentReader::Open(document);
}
} // namespace
void CInformationPanel::OnClick1() { OpenDocument(Links::Terms); }
void CInformationPanel::OnClick2() { OpenDocument(Links::SupplementalTerms); }
void CInformationPanel::OnClick3() { OpenDocument(Links::Privacy); }
void CInformationPanel::OnClick4() { OpenDocument(Links::PrivacyAddendum); }
void CInformationPanel::OnClickCross() {
    MenuSounds::PlayClick();
    VQ_UIManager::Instance()->HidePage(m_PageId);
}

DESCRIBE(CInformationPanel, m_PageId)
DESCRIBE_ACTIONS(CInformationPanel, OnClick1, OnClick2, OnClick3, OnClick4, OnClickCross)
