#pragma once
#include "data/TournamentData.h"
#include "foundation/VQ_UIPage.h"

class Button;
class CTournamentUIStrip;
class HorizontalScrollSnap;
class Label;
class Picture;
enum class CGameSettings_TeamIdMode;

class CTournamentModeSelection : public VQ_UIPage { // the tournaments, side by side
public:
    using TeamIdMode = CGameSettings_TeamIdMode;
    std::vector<TournamentUnlockData> tournamentUnlockData;
    std::map<TeamIdMode, Ref<CTournamentUIStrip>> tournamentsDictionary;
    TeamIdMode selectedTournament{};

    // Set in the layout
    Ref<SceneObject> m_TileTemplate, m_TileParent; // the original of a tile, and where they stand
    Ref<Button> playButton, EntryBtn, IAPButton;
    Ref<Label> EntryFee_txt, IAP_txt, m_Question, m_EntryAmountText;
    Ref<Label> m_CostLine; // what its matches cost, where that is cash
    Ref<SceneObject> GCImage, PCImage, go_EatryfeeOrWatchAds, m_ConfirmationPopup, m_PremiumCurrecyImage, m_GameCurrecyImage;
    Ref<HorizontalScrollSnap> horizontalScrollSnap;

    void Start() override;
    void Init() override;
    void DeInit() override;
    void ConstructTournamentUI();
    void OnClicked(TeamIdMode tournament); // as if its tile had been tapped
    void TounamentSelected(TeamIdMode tournament, bool isDisabled, bool isPurchased);
    void SetPlayOrEntryButton(bool isPlayable, bool isFree);
    Ref<CTournamentUIStrip> GetTournamentUIStrip(TeamIdMode tournament) const;
    const TournamentUnlockData* SelectedData() const;

    void OnPlayButtonClicked();
    void ProcessModeSelection();
    void LoadCurrentUserGroupTourFileData(const std::string& tournamentId);
    void UnlockTournamentByPremiumConfirmation(); // asks first
    void UnlockTournamentByPremiumCurrency();
    int GetCurrentCurrencyBalanace() const;
    void UnlockTournamentByIAPConfirmation();
    void OnPurchaseSuccess(const std::string& productId);
    void OnPurchaseFailed(const std::string& productId);
    bool IsTournamentPurchased() const;
    void ClosePopUp();
    void LockModes();
    void OnWatchAdClick(); // two of them open the world cup
    void OnTournamentButtonClicked();
    void OnOnlyBattingClicked();

private:
    bool IsPaying = false;
    void Unlocked(const TournamentUnlockData& data, int balance, bool isInCash);
};

class CTournamentUIStrip : public Behaviour { // a tournament to choose
public:
    TournamentUnlockData unlockData;
    Ref<CTournamentModeSelection> rootObject;
    int playerXP = 0;
    Ref<Label> m_Title, m_Line, m_lockText, m_comingSoonText, m_WonText;
    Ref<SceneObject> bgBlue, lockObject, m_Won, m_Videos;
    Ref<Picture> m_Trophy;
    std::vector<Ref<Picture>> img_AdsCount;

    void Init(const TournamentUnlockData& data, Ref<CTournamentModeSelection> page);
    void InitFillData();
    void OnClicked();
    void OnStripClicked(); // it is to be played
    void SelectTournament(bool isSelected);
    bool CheckForExistingMatch(const std::string& file);
    bool IsSufficientXP() const { return playerXP >= unlockData.unlockeAtXP; }
    bool IsUnlockedOrPurchased() const;
    bool IsSufficientCoins() const;
    bool IsFreePack() const;
};
