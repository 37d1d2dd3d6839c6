// One against one, or the league: what an online match costs, and how it is paid.
#pragma once
#include "foundation/VQ_UIPage.h"

class Button;
class Label;
class Picture;
class Toggle;
enum class CGameFSM_EGameMode;
enum class CGameSettings_TeamIdMode;
enum class eRemoteItemType;
struct Sprite;

struct MPModeSelectionItem {
    eRemoteItemType EntryFeeItemType{}, RewardItemType{}, DrawPrimaryRewardItemType{}, DrawSecondaryRewardItemType{},
        SecondaryEconomyRewardItemType{};
    std::string SecondaryEconomyAdPlacmentKey;
    bool IsFree = false, HasNoReward = false, IsSecondaryEconomyEnabled = false; // secondary: for a video in place of coins
};

class CMultiplayerModeOptions : public Behaviour { // one of the two tiles
public:
    Ref<Toggle> m_ModeToggle;
    Ref<SceneObject> m_ModeLockGO, m_EntryFeeBlock;
    CGameFSM_EGameMode m_GameMode{};
    CGameSettings_TeamIdMode m_TeamIDMode{};
    Ref<Picture> m_ModeBG;
    MPModeSelectionItem m_ModeSelectionItem;
    Ref<Label> m_EntryFeeText;
    std::string m_EntryFeeEventParamString;
    int m_MatchEntryFee = 0; // coins
    int m_Listener = 0;      // of the page
    void Init();
    void OnMultiplayerOptionValueChnaged(std::shared_ptr<const Sprite> background);
};

class CMultiplayerModes : public VQ_UIPage {
public:
    Ref<CMultiplayerModeOptions> m_1v1MPMode, m_VPLMPMode;
    Ref<Button> m_ContinueButton;
    std::shared_ptr<const Sprite> m_SelectedModeSprite, m_UnselectedModeSprite;
    CGameFSM_EGameMode m_GameMode{};
    int m_MatchEntryFee = 0;
    bool m_IsSecondaryEconomyEnabled = false;
    std::string m_AdPlacementKey, m_EntryFeeEventParam;

    void Init() override;
    void DeInit() override;
    void OnClickMultiplayer1v1(bool isSelected) { Select(m_1v1MPMode, isSelected); }
    void OnClickVPLMultiplayer(bool isSelected) { Select(m_VPLMPMode, isSelected); }
    void OnConfirmClicked();
    void ChangeToTeamSelectionState(bool isPaid);

private:
    void Select(const Ref<CMultiplayerModeOptions>& tile, bool isSelected);
};
