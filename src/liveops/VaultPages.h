// The pages of the vault: its seasons, and the matches of a season.
#pragma once
#include "flow/PageStates.h"
#include "liveops/SeasonSelection.h"

class Picture;
class Rectangle;
class Toggle;
struct SeasonDataInfo;
struct SkillMatchData;

PAGE_STATE(ZRTVaultSeasonSelectionState);
class ZRTVaultChallengeSelectionState : public CPageState {
public:
    ZRTVaultChallengeSelectionState();
    void OnEnter() override;
};

class CZRTVaultSeasonSelectionPage : public CSeasonSelectionPage {
public:
    void Init() override;
    void OnSeasonButtonClicked(const SeasonDataInfo& season) override;
};

class CZRTVaultChallengePanel : public Behaviour { // the tile of a match on the vault's page
public:
    Ref<Label> matchTitle, matchYear, matchName, matchLocation, m_UserTeamName, m_OpponentTeamName;
    // m_UserTeamBG and m_OpponentTeamBG have the colours of the teams.
    Ref<Picture> m_UserTeamIcon, m_OpponentTeamIcon, m_UserTeamBG, m_OpponentTeamBG, m_GameVenue;
    Ref<SceneObject> m_TileHighlightner, m_Lock, m_Won;
    std::string m_matchId;
    std::function<void()> OnChosen;
    void SetData(const SkillMatchData& match);
    void OnClick();
};

class CZRTVaultMenuPage : public VQ_UIPage {
public:
    Ref<SceneObject> challengePanelContainerTransform, m_TileTemplate, m_BtnStart, m_BtnUnlock, m_UnlockAllChallengesButton;
    Ref<Label> m_Heading, challengeTitle, challengeDescription, m_TxtObjective, m_TxtScore, m_TxtPlayAs,
        m_TxtUnlockMatchCashCurrency, m_TxtReward, m_TxtPurchasePriceMainPage;
    std::string selectedMatchId;
    Ref<Picture> m_BattingTeamFlag;
    Ref<Rectangle> m_ChallengeInfoPanel; // information about the selected match; slides in from the side when the page opens
    // Contains the toggle that decides whether the game asks for confirmation before it unlocks a match of this season for
    // cash. It is hidden for unlocked matches.
    Ref<SceneObject> m_AskFirst;
    Ref<Toggle> toggleUnlockChallengePopup;
    std::vector<Ref<CZRTVaultChallengePanel>> m_Tiles;

    void Start() override;
    void Init() override;
    void OnClickChallengeButton(const SkillMatchData& match);
    void OnClickStart();
    void OnClickUnlock();
    void OnUnlockThroughPremiumCurrencyClick();
    void OnToggleValueChange();
    void OnClickUnlockButton(); // buys the pass that unlocks all matches of the season

private:
    void ShowButtons();
};
