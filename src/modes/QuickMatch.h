#pragma once
#include "match/COvers.h"
#include "menus/CTeamSelection_UIPage.h"
#include "modes/OverSelection.h"

class Dropdown;
class QMConsumableItemsVisibilityHandler;
class Rectangle;
enum class GoOnObstacle;
struct UnfinishedMatch;

// The page on which the user sets up a quick match: both teams, the length and the difficulty.
class QuickMatch : public TwoTeamsPage {
public:
    int playerTeamId = -1, opponentTeamId = -1, myTeamIndex = 0, oppponentTeamIndex = 0;
    int16_t overs = 0;
    COvers m_CurrentSelectedOvers;
    int m_selectedDifficulty = 0, m_MatchEntryFee = 0; // the entry fee is in coins

    std::vector<OverSelectionItem> m_OverSelectionItems; // for each length and level what the mode's row names (`ModeInfo`)

    // These members are set in the layout.
    // one element for each tab: `over...` for the match lengths, `difficulty...` for the levels
    std::vector<Ref<SceneObject>> overSelected, overUnselected, difficultySelected, difficultyUnSelected;
    Ref<SceneObject> difficultyOptions, difficultyWarning;
    Ref<Rectangle> over_difficultyParent;
    Ref<SceneObject> m_Note; // shown instead of the difficulty tabs if the game does not offer levels of difficulty
    Ref<SceneObject> over1_ads_Button, over2_ads_Button; // lock the two shortest matches until the user has watched an advert
    Ref<Label> Fee_txt, Reward_txt;
    Ref<Dropdown> m_PitchTypes, m_OutfieldTypes;
    Ref<QMConsumableItemsVisibilityHandler> qMConsumableItemsVisibilityHandler;

    void Init() override;
    void ActivateOnInit() override;
    void oversClicked(int tab);
    void OverUnlockButtonClicked(int tab); // shows an advert, then unlocks this match length
    void OnDiffucultyButtonClicked(int level) { SettDifficultySettings(level, true); }
    void UserTeamChanged(int change); // 0 selects the previous team, 1 the next one
    void teamChanged(int change);     // 0 selects the opponent's previous team, 1 the next one
    void OnNextButtonClicked() { InitiateGamePlay(); }
    void onClickBack();
    void InitiateGamePlay();
    static GoOnObstacle GoOn(const UnfinishedMatch& match);
    void PlayAfterAdvert(); // called after an advert that replaces the fee
    // The preference that is set from the advert until the match begins, so that a user who goes back need not watch another one.
    static constexpr const char* WatchedAdvertKey = "QuickMatchPaidWithAdvert";

    // Called by the buttons of the layout. A button's index in its row is the value that it selects.
    void OnOversTab(Ref<SceneObject> tab);
    void OnUnlock(Ref<SceneObject> button);
    void OnDifficultyTab(Ref<SceneObject> tab);
    void OnUserArrow(Ref<SceneObject> arrow);
    void OnOpponentArrow(Ref<SceneObject> arrow);

protected:
    virtual std::span<const COvers> MatchLengths() const; // match lengths that the user can choose, in the order of the tabs
    // whether a user who cannot pay for any match length plays the cheapest one for free
    virtual bool CanPlayCheapestWithoutCoins() const { return true; }
    void SwitchOverButton(int tab);
    void SelectInitialLength(); // the shortest match, or the last choice if the user has come back
    const OverSelectionItem* SelectedItem() const;
    static int CoinValueOf(eRemoteItemType type);
    void ShowSide(bool isUser);

private:
    void SetOversForMatch(int16_t overCount, int16_t powerPlayOvers);
    bool IsPaidWithAdvert() const;
    void ListFeesAndRewards();
    void UpdateEntryFeeAndRewards();
    void SettDifficultySettings(int level, bool refresh);
    void SelectNextOrPreviousTeam(int& index, int other, int change);
    void SaveMatchSetUp(const OverSelectionItem* item, std::shared_ptr<COvers> length);
};
