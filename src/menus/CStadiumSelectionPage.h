#pragma once
#include "economy/StadiumButtonData.h"
#include "flow/PageStates.h"
#include "foundation/VQ_UIPage.h"

struct CCheckPointData;
struct MatchConditions;

// The page on which the user chooses ground, pitch and time of day.
class CStadiumSelectionPage : public VQ_UIPage {
public:
    Ref<SceneObject> m_Tile;                             // template of a ground's tile
    std::vector<StadiumButtonData> m_StadiumButtonsData; // all grounds of the game, from left to right
    Ref<CPreviewStadiumIcon> m_DefaultStadiumButton;
    Ref<Toggle> m_PitchToggleGreen, m_PitchToggleHard, m_PitchToggleDusty;
    Ref<Toggle> m_MorningToggle, m_AfternoonToggle, m_EveningToggle, m_NightToggle;
    std::vector<Ref<Label>> m_PitchLabel; // in the order green, hard, dusty
    Ref<Button> m_PlayButton;
    Ref<Rectangle> m_Content, m_Window; // the row of grounds, and the window that shows a part of it
    Ref<SceneObject> m_Previous, m_Next;
    bool m_DeactivateComingSoonStadium = true;

    // The current choice. It does not change when the user taps a locked ground.
    int m_SelectedDayMode = 1;
    CGameSettings_EGameScenes m_SelectedStadiumScene = CGameSettings_EGameScenes::None;
    std::string m_selectedLocation, m_SelectedStadiumID;
    int counter = 0; // despite its name, the index of the ground to which the row scrolls

    void ActivateOnInit() override;
    void DeInit() override;
    void OnStadiumButtonClick(StadiumButtonData& stadium);
    void OnStadiumTapped(Ref<CPreviewStadiumIcon> icon);
    void OnSelectDayMode(int dayMode);
    void SetPitchType(int pitchType);
    void SetPitchLabelBold(int index);
    void OnPitchToggle(Ref<Toggle> toggle);
    void OnTimeToggle(Ref<Toggle> toggle);
    void onNextBttonClicked() { SelectNeighbourGround(1); }
    void onPreviousBttonClicked() { SelectNeighbourGround(-1); }
    void refreshUI();
    void OnClickPlay();

    void CheckForLockStatus(StadiumButtonData& stadium);
    void UnlockOwnStadium(StadiumButtonData& stadium);
    void UnlockRentedStadium(StadiumButtonData& stadium);
    void SetSelectedStadiumData(const StadiumButtonData& stadium);
    void LockRentedStadiumForCurrentTeamIdMode();
    void PurchaseItemPermanently(StadiumButtonData& stadium);
    void RentItemForCash(StadiumButtonData& stadium); // despite its name, the user pays in coins
    void RentItemByAdRewarded(StadiumButtonData& stadium);

    // Sky, fog and light are also set for matches that start without this page.
    void SetSkyBox(int dayMode);
    void SetFogSettings();
    void SetAmbientLightsData();

    static bool EnsureMatchFeeIsAffordable(); // shows a message if the user cannot pay the match's entry fee
    // Takes the entry fee and then calls `done`, at once if nothing is due. The set-up is saved with the payment, so that a user
    // who has paid and closes the game continues at the toss.
    static void DeductCurrency(std::function<void(bool isPaid)> done, std::shared_ptr<CCheckPointData> setUp);

private:
    std::string PreselectedGroundWhenClosed;
    MatchConditions SelectedConditions() const;
    std::shared_ptr<CCheckPointData> FinishMatchSetUp(); // returns null in modes whose set-up is not saved
    void GoToToss(const std::shared_ptr<CCheckPointData>& setUp);
    void CreateGroundTiles();
    void OnInventoryLoaded();
    void OnInventoryFetched(bool success);
    void UpdateGroundTile(StadiumButtonData& stadium);
    void ShowRentAndBuyButtons(StadiumButtonData& stadium);
    void AskToBuyGround(StadiumButtonData& stadium);
    // For a user with too little cash: leads to the store, which also sells the ground for coins.
    void AskToPayWithCoins(const StadiumButtonData& stadium);
    void AskToRentGround(StadiumButtonData& stadium);
    void RentByWatchingAdvert(StadiumButtonData& stadium);
    void RentGround(StadiumButtonData& stadium, const std::string& currency, int price, std::function<void()> done);
    void SelectNeighbourGround(int steps);
    // The selected and the previous ground point into `m_StadiumButtonsData`, which never grows once it is filled.
    StadiumButtonData* m_CurrentSelectedStadiumData = nullptr;
    StadiumButtonData* m_PrevSelectedStadiumData = nullptr;
};

class CStadiumSelectionState : public CPageState {
public:
    CStadiumSelectionState();
};
