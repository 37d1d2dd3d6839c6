// Pages around a new user's first match: the welcome, the end of the tutorial, the reward, and messages of the coach.
#pragma once
#include "flow/PageStates.h"
#include "foundation/VQ_UIPage.h"

class Label;
class TutorialManager;

struct NpcTutorialDisplayConfig {
    Ref<SceneObject> m_TutorialPopup;
    bool m_IsTimeBased = false; // the popup closes by itself after `m_DisplayDuration` seconds
    float m_DisplayDuration = 0;
};
class CNpcTutorialStartPage : public VQ_UIPage { // shows one popup after the other, then starts the tutorial match
public:
    std::vector<NpcTutorialDisplayConfig> m_NpcTutorialDisplayConfigs;
    size_t m_CurrentPopupIndex = 0;
    float m_TutorialDuration = 0; // seconds until the current popup closes by itself
    void Init() override;
    void OnGameUpdate(float a_fDeltaTime) override;
    void StartTutorial();
    void OnTutorialStepComplete();
    void OnSkipClicked(); // skips the lessons, but not the choice of the first team

private:
    const NpcTutorialDisplayConfig* CurrentPopup() const;
};
class CNpcTutorialEndPage : public VQ_UIPage {
public:
    void OnClickContinue();
};
class CNpcWelcomByCommentator : public VQ_UIPage {
public:
    void OnClickContinue();
};

class CTouchControlTutorialPopup : public VQ_UIPage { // tells the user that there are other controls for batting and bowling
public:
    std::vector<Ref<Label>> m_TxtDescriptions;
    void Init() override;
    void OnGoToSettingsClick();
    void OnCloseClick();
};

class CWelcomeRewardPopup : public VQ_UIPage {
public:
    static constexpr const char* RewardItemId = "WelcomeReward";
    Ref<Label> m_CashReward_PC, m_CoinReward_GC;
    Ref<SceneObject> SponCash, SponCoin, hideObj; // where the flying coins and cash start, and what is hidden during their flight
    bool isParticleRun = false;
    void Init() override;
    void DeInit() override;
    void OnTapToContinue();

private:
    void UpdateCurrency();
    void RewardingComplete(bool isGranted);
    void endOfParticle();
    int Cash = 0, Coins = 0;
};

class CTutorialPopup : public VQ_UIPage { // message of one step of the menu tutorial
public:
    Ref<Label> m_TxtMessage;
    Ref<TutorialManager> m_TutorialManager;
    void SetMessage(const std::string& text);
    void OnNextClick();
};

PAGE_STATE(CTutorialState);
class CNpcTutorialStartState : public CPageState {
public:
    CNpcTutorialStartState();
    void OnEnter() override;
};
class CNpcTutorialEndState : public CPageState {
public:
    CNpcTutorialEndState();
};
class CTouchControlTutorialPopupState : public CPageState {
public:
    CTouchControlTutorialPopupState();
    void OnEnter() override;
};
