#include "older/OlderPromotionPages.h"

#include "GameTest.h"
#include "flow/GameProgram.h"
#include "platform/application/Application.h"
#include "platform/storage/Storage.h"

class OlderPromotionPagesTest : public GameTest {};

TEST_F(OlderPromotionPagesTest, AGuestGetsANameOfHisOwn) {
    Options options;
    options.IsOffscreen = true;
    Application::SetArguments(options);
    Preferences::Set("IsGDPRTermsAccepted", true);
    OpenScene("SplashScene");
    CarryOutSteps("wait \"PLAY AS GUEST\"");
    const auto page = SceneObject::Create("page")->Add<CCrossPromotionLoginPage>();
    page->OnContinueAsGuestButtonClicked();
    EXPECT_TRUE(GameProgram::Instance()->IsGuest);
    const std::string name = Preferences::Get("teamname", "");
    ASSERT_GT(name.size(), 1u);
    EXPECT_EQ(name[0], 'g');
    EXPECT_EQ(name.find_first_not_of("0123456789", 1), std::string::npos);
    page->OnRegisterButtonClicked();
    EXPECT_FALSE(GameProgram::Instance()->IsGuest);
}

TEST_F(OlderPromotionPagesTest, TheOtherAppIsToldOfInABoxThatCloses) {
    const auto page = SceneObject::Create("page")->Add<CCrossPromotionPage>();
    page->m_TopCrossPromotionButton = SceneObject::Create("top");
    page->m_CrossPromotionPopup = SceneObject::Create("box");
    page->DoStart();
    EXPECT_FALSE(page->m_TopCrossPromotionButton->IsActive());
    page->CrossButtonClicked();
    EXPECT_FALSE(page->m_CrossPromotionPopup->IsActive());
    page->CrossPromotionButtonClicked();
    EXPECT_TRUE(page->m_CrossPromotionPopup->IsActive());
}
