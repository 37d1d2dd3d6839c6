#pragma once
#include "economy/StadiumButtonData.h"
#include "flow/SmallStates.h"
#include "foundation/VQ_UIPage.h"

struct CCheckPointData;

// Where, on what pitch and at what time of the day the match is played.
class CStadiumSelectionPage : public VQ_UIPage {
public:
    // Set in the layout
    Ref<SceneObject> m_Tile;                             // of a ground
    std::vector<StadiumButtonData> m_StadiumButtonsData; // from left to right; the grounds that the game has
    Ref<CPreviewStadiumIcon> m_DefaultStadiumButton;
    Ref<Toggle> m_PitchToggleGreen, m_PitchToggleHard, m_PitchToggleDusty;
    Ref<Toggle> m_MorningToggle, m_AfternoonToggle, m_EveningToggle, m_NightToggle;
    std::vector<Ref<Label>> m_PitchLabel; // green, hard, dusty
    Ref<Button> m_PlayButton;
    Ref<Rectangle> m_Content, m_Window; // the row of grounds, and as much of it as is seen
    Ref<SceneObject> m_Previous, m_Next;
    bool m_DeactivateComingSoonStadium = true;

    // What would be played on. A locked ground does not count.
    int m_SelectedDayMode = 1;
    CGameSettings_EGameScenes m_SelectedStadiumScene = CGameSettings_EGameScenes::None;
    std::string m_selectedLocation, m_SelectedStadiumID;
    int counter = 0; // the ground in the middle

    void ActivateOnInit() override;
    void OnStadiumButtonClick(StadiumButtonData& stadium);
    void OnStadiumTapped(Ref<CPreviewStadiumIcon> icon);
    void OnSelectDayMode(int dayMode);
    void SetPitchType(int pitchType);
    void SetPitchLabelBold(int index);
    void OnPitchToggle(Ref<Toggle> toggle);
    void OnTimeToggle(Ref<Toggle> toggle);
    void onNextBttonClicked() { Turn(1); }
    void onPreviousBttonClicked() { Turn(-1); }
    void refreshUI();
    void OnClickPlay();

    void CheckForLockStatus(StadiumButtonData& stadium);
    void UnlockOwnStadium(StadiumButtonData& stadium);
    void UnlockRentedStadium(StadiumButtonData& stadium);
    void SetSelectedStadiumData(const StadiumButtonData& stadium);
    void LockRentedStadiumForCurrentTeamIdMode();
    void PurchaseItemPermanently(StadiumButtonData& stadium);
    void RentItemForCash(StadiumButtonData& stadium);
    void RentItemByAdRewarded(StadiumButtonData& stadium);

    // Also for matches that start without this page
    void SetSkyBox(int dayMode);
    void SetFogSettings();
    void SetAmbientLightsData();

    static bool CanPay(); // the match's entry fee; otherwise the player is told
    // At once where nothing is to be paid. The set-up is kept with the payment: whoever has paid goes on at the toss.
    static void DeductCurrency(std::function<void(bool isPaid)> done, std::shared_ptr<CCheckPointData> setUp);

private:
    bool IsPaying = false;
    std::shared_ptr<CCheckPointData> FinishedSetUp(); // none where the mode keeps none
    void GoToToss(const std::shared_ptr<CCheckPointData>& setUp);
    void MakeTiles();
    void ShowGround(StadiumButtonData& stadium);
    void OfferGround(StadiumButtonData& stadium);
    void AskToOwn(StadiumButtonData& stadium);
    void LeadToOtherPrice(const StadiumButtonData& stadium); // whoever lacks cash may have the coins
    void AskToRent(StadiumButtonData& stadium);
    void AskForAdvert(StadiumButtonData& stadium);
    void Rent(StadiumButtonData& stadium, const std::string& currency, int price, std::function<void()> done);
    void Turn(int steps);
    StadiumButtonData* m_CurrentSelectedStadiumData = nullptr; // these two: in the list above, which stays as it is
    StadiumButtonData* m_PrevSelectedStadiumData = nullptr;
};

class CStadiumSelectionState : public CPageState {
public:
    CStadiumSelectionState();
};
