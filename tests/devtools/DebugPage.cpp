#include "GameTest.h"
#include "devtools/CDebugHUD.h"
#include "foundation/EUIPageId.h"
#include "foundation/UIManager.h"
#include "foundation/VQ_UIManager.h"
#include "platform/interface/Interface.h"

TEST_F(GameTest, TheMatchWritesOnTheDebugPage) {
    OpenScene("BaseScene");
    const auto page = UIManager::Instance()->GetDebugPage();
    ASSERT_TRUE(page);
    VQ_UIManager::Instance()->ShowPage(VQ_UIPage_EUIPageId::DEBUG_PAGE);
    EXPECT_TRUE(page->m_LogContent->IsActiveInScene());
    page->SetRightSideLogMessage("power 80");
    page->AddMessage("a");
    page->AddMessage("b");
    page->DisplayMessage();
    page->SetLeftSideLogMessageForPingRate("12 ms"); // ignored, because this is not an online match
    EXPECT_EQ(page->m_LeftSideLog->Text, "a\nb\n");
    EXPECT_EQ(page->m_RightSideLog->Text, "power 80");
    page->DisplayMessage();
    EXPECT_EQ(page->m_LeftSideLog->Text, "");
    page->ResetLog("x");
    EXPECT_EQ(page->m_LeftSideLog->Text + page->m_RightSideLog->Text, "xx");
}
