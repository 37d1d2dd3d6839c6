// The prizes of the daily world cup, and the banner that counts down to the end of the cup.
#pragma once

class Label;
class Picture;
struct CFrolTamberRewardData;
struct Sprite;

class WCRewardInfo : public Behaviour { // a row in the list of prizes
public:
    Ref<Picture> m_BG;
    Ref<Label> m_Rank, m_Reward;
};

class WCRewardPanelController : public Behaviour {
public:
    Ref<SceneObject> m_RewardParent, m_RowTemplate, m_RewardScrollview, m_TermsScrollview, m_TermsTitle;
    std::vector<Ref<WCRewardInfo>> m_listOfRewardInfo;
    Ref<Label> m_TAndC;

    void ShowRewards(const CFrolTamberRewardData& table);
    void OnInfoClick();
    void OnClick_Back();
    void SetRichTextProperties();

protected:
    void OnEnable() override;
    void OnDisable() override;

private:
    void ShowTerms(bool isShown);
    void FitTermsHeight();
};

class TamberGoldBennerAdHandler : public Behaviour {
public:
    Ref<Picture> img_Banner;
    std::shared_ptr<const Sprite> sprite_DefaultBanner;
    std::vector<std::shared_ptr<const Sprite>> sprite_banners;
    int minInterval = 2, maxInterval = 7; // a new banner appears after a random number of seconds between these
    Ref<Label> countdownText;

    void ChangeBanner();
    void UpdateCountdown();

protected:
    void OnEnable() override;
    void Update() override { UpdateCountdown(); }
};
