// The page on which the user chooses a single online match or a league match, and the entry fees of both.
#pragma once
#include "foundation/VQ_UIPage.h"

class Button;
class Label;
class Picture;
class Toggle;
enum class CGameFSM_EGameMode;
enum class CGameSettings_TeamIdMode;
enum class CWorldTourTeam_EMatchStatus;
enum class eRemoteItemType;
struct Sprite;

struct MPModeSelectionItem {
    eRemoteItemType EntryFeeItemType{}, RewardItemType{}, DrawPrimaryRewardItemType{}, DrawSecondaryRewardItemType{},
        SecondaryEconomyRewardItemType{};
    std::string SecondaryEconomyAdPlacmentKey;
    // "Secondary economy": the user watches a video instead of paying coins.
    bool IsFree = false, HasNoReward = false, IsSecondaryEconomyEnabled = false;
};

// The tile of an online mode: single match or league.
class CMultiplayerModeOptions : public Behaviour {
public:
    Ref<Toggle> m_ModeToggle;
    Ref<SceneObject> m_ModeLockGO, m_EntryFeeBlock;
    CGameFSM_EGameMode m_GameMode{};
    CGameSettings_TeamIdMode m_TeamIDMode{};
    Ref<Picture> m_ModeBG;
    MPModeSelectionItem m_ModeSelectionItem;
    Ref<Label> m_EntryFeeText;
    std::string m_EntryFeeEventParamString;
    int m_MatchEntryFee = 0; // in coins
    int m_ToggleListenerId = 0;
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
    void OnClickMultiplayer1v1(bool isSelected) { OnModeToggled(m_1v1MPMode, isSelected); }
    void OnClickVPLMultiplayer(bool isSelected) { OnModeToggled(m_VPLMPMode, isSelected); }
    void OnConfirmClicked();
    void ChangeToTeamSelectionState(bool isPaid);
    static std::string NameLeagueReward(CWorldTourTeam_EMatchStatus result); // the server decides whether it is coins or cash

private:
    void OnModeToggled(const Ref<CMultiplayerModeOptions>& tile, bool isSelected);
};
