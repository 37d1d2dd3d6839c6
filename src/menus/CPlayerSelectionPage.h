#pragma once
#include "economy/PlayerCard.h"
#include "foundation/VQ_UIPage.h"

class Button;
class CPlayerSelectionTile;
class CPlaying11SelectionTile;
class CUiTab;
class Label;
class Picture;

// The user's eleven before a match. A tap on a player of the eleven and a tap on a substitute swap the two.
class CPlayerSelectionPage : public VQ_UIPage {
public:
    // the tiles on the page, each with the card of its player
    template <class T> using Cards = std::vector<std::pair<Ref<T>, PlayerCard>>;

    // --- Members that get their values from the layout
    Ref<SceneObject> m_Playing11TileTemplate, m_NonPlaying11TileTemplate, m_Playing11Content, m_NonPlaying11Content;
    Ref<Button> m_BtnMakeWK, m_BtnCaptain, m_BtnReset;
    Ref<Label> m_TxtCountryName;
    Ref<Picture> m_ContryFlag;
    Ref<CUiTab> m_DefaultEnabledTab;
    Ref<Label> m_TxtNext; // text of the button that confirms the eleven: NEXT before a match, else SAVE
    Ref<Label> m_TxtTeamBattingAttributes, m_TxtTeamBowlingAttributes, m_TxtTeamFieldingAttributes;
    std::string m_NoWicketKeeperTitle, m_NoWicketKeeperDescription, m_NotEnoughPlayersTitle, m_NotEnoughPlayersDescription;
    // in this title, "[X]" stands for `m_ValidOverseasPlayersCount`
    std::string m_InvalidOverseasPlayersCountTitle, m_InvalidOverseasPlayersCountDescription;
    int m_ValidOverseasPlayersCount = 5, m_RequiredBowler = 4, m_RequiredBatsman = 4, m_RequiredWicketKeeper = 1;
    Ref<SceneObject> m_PlayerSelectionDb; // the message that says why the eleven is not allowed
    Ref<Label> m_TxtDbTile, m_TxtDbDescription;

    Ref<CUiTab> m_CurrentSelectedTab;
    std::vector<PlayerCard> m_PlayerCardsList;
    Cards<CPlaying11SelectionTile> m_Playing11TilesDic;
    Cards<CPlayerSelectionTile> m_NonPlaying11TilesDic;
    Ref<CPlaying11SelectionTile> m_SelectedPlaying11Tile;
    Ref<CPlayerSelectionTile> m_SelectedNonPlaying11Tile;
    std::optional<int> CaptainId;

    void Init() override;
    void DeInit() override;
    void OnPlaying11Selected(Ref<CPlaying11SelectionTile> tile);
    void OnNonPlaying11Selected(Ref<CPlayerSelectionTile> tile);
    void SwapPlayers();
    void HandleRoleChangeButtons();
    void OnClickMakeWK();
    void OnClickMakeCaptain();
    void FilterPlayersType(Ref<CUiTab> tab);
    void UpdateTeamAttributesDisplay();
    void OnResetSelected();
    void OnResetYes();
    void OnResetNo() {}
    void OnClickNext();
    void OnOk(); // closes the message that says why the eleven is not allowed

    int GetWicketKeeperCountInPlaying11() const;
    bool HasEnoughWicketKeeper(int keepers) const { return keepers >= m_RequiredWicketKeeper; }
    bool HasEnoughPlayers(int bowlers, int batsmen) const { return bowlers > m_RequiredBowler && batsmen > m_RequiredBatsman; }
    bool HasValidNumberOfOverSeasPlayers() const;

private:
    Task<> ShowPlayerTiles();
    Task<> SaveEleven();
    void SaveSecondKeeperAsBatsman();
    void RestoreUnsavedEleven();
    std::vector<PlayerCard> CardsWhenClosed; // with the user's changes, which may not be saved yet
    // false if the layout has no text for this problem: the eleven is then accepted
    bool ShowProblem(std::string title, const std::string& description);
    bool RefuseInvalidEleven();
    bool IsOpenedFromSquad() const; // true if the page was opened from the squad, not before a match
    void ClearSelection();
    void EnableRoleButtons(bool canKeep, bool canLead);
    void MarkOnlyOneAsWicketKeeper();
    template <class T> void SortAndAddInPlyerCards(const Cards<T>& tiles);
    // Counts how often the page was opened or closed, so that cards that arrive late for an earlier opening are ignored.
    int TimesOpenedOrClosed = 0;
    bool IsSavingEleven = false;
};
