#pragma once
#include "economy/PlayerCard.h"
#include "foundation/VQ_UIPage.h"

class Button;
class CPlayerSelectionTile;
class CPlaying11SelectionTile;
class CUiTab;
class Label;
class Picture;

// The user's eleven before a match: tap somebody who plays and somebody who does not, and they change places.
class CPlayerSelectionPage : public VQ_UIPage {
public:
    template <class T> using Cards = std::vector<std::pair<Ref<T>, PlayerCard>>; // as the page shows them

    // Set in the layout
    Ref<SceneObject> m_Playing11TileTemplate, m_NonPlaying11TileTemplate, m_Playing11Content, m_NonPlaying11Content;
    Ref<Button> m_BtnMakeWK, m_BtnCaptain, m_BtnReset;
    Ref<Label> m_TxtCountryName;
    Ref<Picture> m_ContryFlag;
    Ref<CUiTab> m_DefaultEnabledTab;
    Ref<Label> m_TxtNext; // on to the match, or back to the squad
    Ref<Label> m_TxtTeamBattingAttributes, m_TxtTeamBowlingAttributes, m_TxtTeamFieldingAttributes;
    std::string m_NoWicketKeeperTitle, m_NoWicketKeeperDescription, m_NotEnoughPlayersTitle, m_NotEnoughPlayersDescription;
    std::string m_InvalidOverseasPlayersCountTitle, m_InvalidOverseasPlayersCountDescription; // [X]: how many may play
    int m_ValidOverseasPlayersCount = 5, m_RequiredBowler = 4, m_RequiredBatsman = 4, m_RequiredWicketKeeper = 1;
    Ref<SceneObject> m_PlayerSelectionDb; // tells what is wrong with the eleven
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
    void OnOk(); // closes what tells

    int GetWicketKeeperCountInPlaying11() const;
    bool HasEnoughWicketKeeper(int keepers) const { return keepers >= m_RequiredWicketKeeper; }
    bool HasEnoughPlayers(int bowlers, int batsmen) const { return bowlers > m_RequiredBowler && batsmen > m_RequiredBatsman; }
    bool HasValidNumberOfOverSeasPlayers() const;

private:
    Task<> ShowCards();
    Task<> Confirm();
    bool Tell(std::string title, const std::string& description); // false where the layout has no such message
    bool IsRefused();
    bool IsForSquad() const; // no match follows
    void Unselect();
    void SetUsable(bool canKeep, bool canLead);
    void MarkKeeper();
    template <class T> void SortAndAddInPlyerCards(const Cards<T>& tiles);
    int Showing = 0; // counts the openings: cards that come late belong to an older one
    bool IsConfirming = false;
};
