// The two pages shown after a wicket: one for the batsman who is out, one for the next batsman.
#pragma once
#include "foundation/VQ_UIPage.h"

class Label;
class Picture;
struct Sprite;

class CNewBatsmanExitPage : public VQ_UIPage {
public:
    Ref<Label> m_BatsmanOutNameTxt, m_BatsmanOutRunsTxt, m_BatsmanOutBallsTxt, m_BatsmanOutDescTxt, m_BatsmanOutFoursTxt,
        m_BatsmanOutSixesTxt, m_BatsmanOutStrikeRateTxt, m_playerOverall;
    Ref<Picture> teamIcon, m_Face;
    void SetCallBack(); // fills the page; called once it is shown

private:
    static Task<> ShowBatsmanOutPopup(Ref<CNewBatsmanExitPage> page);
};

class CNewBatsmanEntryPage : public VQ_UIPage {
public:
    Ref<Label> m_BatsManFName, m_BatsmanInHandedTypeTxt, m_playerOverall;
    Ref<Picture> teamFlag, m_Face, m_SillouteImage, m_StrikerBatIcon;
    std::shared_ptr<const Sprite> m_RightHandedSilloute, m_LeftHandedSilloute;
    void SetCallBack();
    void SetSilloutSprite(Ref<Picture> SillouteImage, bool m_IsRightHandedBatsman);

private:
    static Task<> ShowBatsmanInPopup(Ref<CNewBatsmanEntryPage> page);
};
