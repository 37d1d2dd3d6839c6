// Two obsolete pages: one signs the user in, the other advertises another app. No menu opens them.
#pragma once
#include "foundation/CUIPage.h"
#include "foundation/CUIPageId.h"

class CCrossPromotionLoginPage : public CUIPage { // the user can sign in, register or play as a guest
public:
    static constexpr const char* GuestEmailDomain = "guest.cricket.invalid";
    void Initialize() override { m_PageId = EUIPageId::CROSS_PROMOTION_LOGIN_PAGE; }
    void OnLoginButtonClicked();
    void OnRegisterButtonClicked();
    void OnContinueAsGuestButtonClicked();
    void OnHomeBackButtonClicked();
};

class CCrossPromotionPage : public CUIPage { // advertises another app
public:
    static constexpr const char* PromotedAppLink = "https://cricket.invalid/more";
    Ref<SceneObject> m_TopCrossPromotionButton, m_BottonCrossPromotionButton, m_CrossPromotionPopup;
    void Initialize() override { m_PageId = EUIPageId::CROSS_PROMOTION_PAGE; }
    void CrossPromotionButtonClicked();
    void DownloadNowButtonClicked();
    void CrossButtonClicked();

protected:
    void OnStart() override;
};
