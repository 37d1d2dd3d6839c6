/*
 * Declares the widgets and click handlers of the upgrade page. The widgets and handlers are also
 * listed by name in DESCRIBE and DESCRIBE_ACTIONS in the source file, so a member that is renamed
 * or removed must be changed there too.
 */
#pragma once
#include "economy/PlayerCard.h"
#include "foundation/VQ_UIPage.h"

class Button;
class Label;
class Picture;

// A newer version of the player's page, with ten attributes and a way to earn coins. Upgrades cannot be bought on it yet.
class CPlayerUpgradePanelNew : public VQ_UIPage {
public:
    Ref<Label> m_TxtRequiredCoins, m_Rank, m_Level, m_TxtPlayerOverAllScore;
    // Each attribute here has a partner with "Next" in its name below, so a new attribute needs
    // both labels.
    Ref<Label> m_TxtCurrentPower, m_TxtCurrentElevation, m_TxtCurrentRange, m_TxtCurrentTiming, m_TxtCurrentSpeed,
        m_TxtCurrentSwing, m_TxtCurrentPrecision, m_TxtCurrentAccuracy, m_TxtCurrentAgility, m_TxtCurrentEndurance;
    Ref<Label> m_TxtNextPower, m_TxtNextElevation, m_TxtNextRange, m_TxtNextTiming, m_TxtNextSpeed, m_TxtNextSwing,
        m_TxtNextPrecision, m_TxtNextAccuracy, m_TxtNextAgility, m_TxtNextEndurance;
    Ref<Picture> m_PlayerImage, m_PlayerTypeImage;
    Ref<SceneObject> m_BattingAttributePanel, m_BowlingAttributePanel, m_FieldingAttributePanel, m_EarnCoinsPopup,
        m_EditNamePopup;
    Ref<Button> m_BtnUpgrade, m_BtnBack;
    Ref<Label> m_PlayerNameText, m_PlayerInfoText, m_PlayerRarityText, m_PlayerTokenText;
    // Empty is a valid state: OnEditNameClick then finds the card through the id of the last
    // clicked player.
    std::optional<PlayerCard> m_PlayerCard;

    void Init() override;
    void SetPlayerCardInfo(const PlayerCard&) {}
    void ShowBattingAttributes(const PlayerCard&) {}
    void ShowBowlingAttributes(const PlayerCard&) {}
    void ShowFieldingAttributes(const PlayerCard&) {}
    void OnUpgradeClick() {}
    void OnSwapUIButtonClick();
    void OnClosebuttonClicked();
    void OnBackClick();
    void OnEditNameClick();
    void OnEarnCoinCloseClick();
    void OnPurchaseCoinClick();
    void OnWatchAdClick();
    void OnSpeechBubbleClick();
};
