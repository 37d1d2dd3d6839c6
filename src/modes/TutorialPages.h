// What a new player sees around his first match: the welcome, the farewell, his reward, and who speaks to him.
#pragma once
#include "flow/SmallStates.h"
#include "foundation/VQ_UIPage.h"

class Label;
class TutorialManager;

struct NpcTutorialDisplayConfig {
    Ref<SceneObject> m_TutorialPopup;
    bool m_IsTimeBased = false; // closes by itself
    float m_DisplayDuration = 0;
};
class CNpcTutorialStartPage : public VQ_UIPage { // one popup after the other, then the match
public:
    std::vector<NpcTutorialDisplayConfig> m_NpcTutorialDisplayConfigs;
    size_t m_CurrentPopupIndex = 0;
    float m_TutorialDuration = 0; // seconds left
    void Init() override;
    void OnGameUpdate(float a_fDeltaTime) override;
    void StartTutorial();
    void OnTutorialStepComplete();
    void OnSkipClicked(); // the lessons, not the squad

private:
    const NpcTutorialDisplayConfig* Current() const;
};
class CNpcTutorialEndPage : public VQ_UIPage {
public:
    void OnClickContinue();
};
class CNpcWelcomByCommentator : public VQ_UIPage {
public:
    void OnClickContinue();
};

class CTouchControlTutorialPopup : public VQ_UIPage { // there are other ways to bat and to bowl
public:
    std::vector<Ref<Label>> m_TxtDescriptions;
    void Init() override;
    void OnGoToSettingsClick();
    void OnCloseClick();
};

class CWelcomeRewardPopup : public VQ_UIPage {
public:
    static constexpr const char* Item = "WelcomeReward";
    Ref<Label> m_CashReward_PC, m_CoinReward_GC;
    Ref<SceneObject> SponCash, SponCoin, hideObj; // where the rewards start to fly, and what is hidden meanwhile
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

class CTutorialPopup : public VQ_UIPage { // a step's message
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
