#pragma once
#include "data/TournamentData.h"
#include "foundation/VQ_UIPage.h"

class Button;
class CTournamentUIStrip;
class HorizontalScrollSnap;
class Label;
class Picture;
enum class CGameSettings_TeamIdMode;
struct Sprite;

class CTournamentModeSelection : public VQ_UIPage { // the page on which the user chooses a tournament from a row of tiles
public:
    using TeamIdMode = CGameSettings_TeamIdMode;
    std::vector<TournamentUnlockData> tournamentUnlockData;
    std::map<TeamIdMode, Ref<CTournamentUIStrip>> tournamentsDictionary;
    TeamIdMode selectedTournament{};

    // These members are set in the layout. m_TileTemplate is copied into m_TileParent for each tournament.
    Ref<SceneObject> m_TileTemplate, m_TileParent;
    Ref<Button> playButton, EntryBtn, IAPButton;
    Ref<Label> EntryFee_txt, IAP_txt, m_Question, m_EntryAmountText;
    Ref<Label> m_CostLine; // explains the fees of the single matches, and the prize
    Ref<SceneObject> GCImage, PCImage, go_EatryfeeOrWatchAds, m_ConfirmationPopup, m_PremiumCurrecyImage, m_GameCurrecyImage;
    Ref<HorizontalScrollSnap> horizontalScrollSnap;

    void Awake() override;
    void Start() override;
    void Init() override;
    void DeInit() override;
    void ConstructTournamentUI();
    void OnClicked(TeamIdMode tournament); // does the same as a tap on the tournament's tile
    void TounamentSelected(TeamIdMode tournament, bool isDisabled, bool isPurchased);
    void SetPlayOrEntryButton(bool isPlayable, bool isFree);
    Ref<CTournamentUIStrip> GetTournamentUIStrip(TeamIdMode tournament) const;
    const TournamentUnlockData* SelectedTournamentData() const;

    void OnPlayButtonClicked();
    void ProcessModeSelection();
    void LoadCurrentUserGroupTourFileData(const std::string& tournamentId);
    // only opens the dialog that asks for confirmation, for a price in coins or in cash
    void UnlockTournamentByPremiumConfirmation();
    void UnlockTournamentByPremiumCurrency();
    int GetCurrentCurrencyBalanace() const;
    void UnlockTournamentByIAPConfirmation();
    void OnPurchaseSuccess(const std::string& productId);
    void OnPurchaseFailed(const std::string& productId);
    bool IsTournamentPurchased() const;
    void ClosePopUp();
    void LockModes();
    void OnWatchAdClick(); // two watched adverts unlock the daily world cup
    void OnTournamentButtonClicked();
    void OnOnlyBattingClicked();

private:
    std::vector<std::shared_ptr<const Sprite>> Trophies; // loaded early, so that they are drawn in the background
    bool BringSelectedIntoSight();                       // returns false if the selected tournament is in sight already
    void OnTournamentUnlocked(const TournamentUnlockData& data, int balance, bool isInCash);
};

class CTournamentUIStrip : public Behaviour { // the tile of a tournament
public:
    TournamentUnlockData unlockData;
    Ref<CTournamentModeSelection> rootObject;
    int playerXP = 0;
    Ref<Label> m_Title, m_Line, m_lockText, m_comingSoonText, m_WonText;
    Ref<SceneObject> bgBlue, lockObject, m_Won, m_Videos;
    Ref<Picture> m_Trophy;
    std::vector<Ref<Picture>> img_AdsCount; // in `m_Videos`: one picture for each advert that must be watched; bright once it was

    void Init(const TournamentUnlockData& data, Ref<CTournamentModeSelection> page);
    void InitFillData();
    void OnClicked();
    void OnStripClicked(); // opens the tournament, or offers its unfinished match
    void SelectTournament(bool isSelected);
    bool CheckForExistingMatch(const std::string& file); // offers the unfinished match of this tournament, if the file exists
    bool IsSufficientXP() const { return playerXP >= unlockData.unlockeAtXP; }
    bool IsUnlockedOrPurchased() const;
    bool IsSufficientCoins() const;
    bool IsFreePack() const;
};
