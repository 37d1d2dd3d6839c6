#pragma once
#include "match/COvers.h"
#include "menus/CTeamSelection_UIPage.h"
#include "modes/OverSelection.h"

class Dropdown;
class QMConsumableItemsVisibilityHandler;
class Rectangle;

// Where a quick match is set up: both sides, its length, how strong the computer is.
class QuickMatch : public TwoTeamsPage {
public:
    int playerTeamId = -1, opponentTeamId = -1, myTeamIndex = 0, oppponentTeamIndex = 0;
    int16_t overs = 0;
    COvers m_CurrentSelectedOvers;
    int m_selectedDifficulty = 0, m_MatchEntryFee = 0; // coins

    // Set in the layout
    std::vector<OverSelectionItem> m_OverSelectionItems;
    std::vector<Ref<SceneObject>> overSelected, overUnselected, difficultySelected, difficultyUnSelected; // a look for each tab
    Ref<SceneObject> difficultyOptions, difficultyWarning;
    Ref<Rectangle> over_difficultyParent;
    Ref<SceneObject> m_Note;                             // where no difficulty takes its place
    Ref<SceneObject> over1_ads_Button, over2_ads_Button; // lock the two shortest matches
    Ref<Label> Fee_txt, Reward_txt;
    Ref<Dropdown> m_PitchTypes, m_OutfieldTypes;
    Ref<QMConsumableItemsVisibilityHandler> qMConsumableItemsVisibilityHandler;

    void Init() override;
    void ActivateOnInit() override;
    void oversClicked(int tab);
    void OverUnlockButtonClicked(int tab); // for a watched advert
    void OnDiffucultyButtonClicked(int level) { SettDifficultySettings(level, true); }
    void UserTeamChanged(int change); // 0: back, 1: on
    void teamChanged(int change);     // the opponent's
    void OnNextButtonClicked() { InitiateGamePlay(); }
    void onClickBack();
    void InitiateGamePlay();
    void PlayForAdvert(); // which is paid for with it

    // The same for buttons, which tell by their place in their row what they stand for
    void OnOversTab(Ref<SceneObject> tab);
    void OnUnlock(Ref<SceneObject> button);
    void OnDifficultyTab(Ref<SceneObject> tab);
    void OnUserArrow(Ref<SceneObject> arrow);
    void OnOpponentArrow(Ref<SceneObject> arrow);

protected:
    virtual std::span<const COvers> Lengths() const;       // of the tabs
    virtual bool IsFreeForThePoor() const { return true; } // the cheapest length is the way back for who has lost it all
    void SwitchOverButton(int tab);
    const OverSelectionItem* Chosen() const;
    static int Coins(eRemoteItemType type);
    void ShowSide(bool isUser);

private:
    void SetOversForMatch(int16_t overCount, int16_t powerPlayOvers);
    void UpdateEntryFeeAndRewards();
    void SettDifficultySettings(int level, bool refresh);
    void Step(int& index, int other, int change);
    void SaveCheckPoint(const OverSelectionItem* item, std::shared_ptr<COvers> length);
};
