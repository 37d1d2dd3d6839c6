/*
 * Shows a page by moving it back to the position it had in `Awake`, which is stored before
 * `Initialize` can move the page.
 */
#include "foundation/CUIPage.h"
#include "platform/core/Describe.h"

void CUIPage::Awake() {
    DefaultLocalPosition = Object().LocalPosition();
    Initialize();
}
void CUIPage::ShowPage() { Object().SetLocalPosition(DefaultLocalPosition); }
void CUIPage::InstantiatePage() {
    if (!m_OnceInstantiated) Instantiations();
}
void CQBUIPage::OnStart() {
    CObjectBehaviour::OnStart();
    Initialise();
}

DESCRIBE(CUIPage, m_PageId)
DESCRIBE(CUIAdditivePage)
DESCRIBE(CGetAdditveList)
DESCRIBE(CAdditive)
