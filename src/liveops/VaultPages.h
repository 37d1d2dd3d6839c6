// The vault's seasons, and the matches of one of them.
#pragma once
#include "flow/SmallStates.h"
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

class CZRTVaultChallengePanel : public Behaviour { // a match's tile
public:
    Ref<Label> matchTitle, matchYear, matchName, matchLocation, m_UserTeamName, m_OpponentTeamName;
    Ref<Picture> m_UserTeamIcon, m_OpponentTeamIcon, m_UserTeamBG, m_OpponentTeamBG, m_GameVenue; // in the sides' colours
    Ref<SceneObject> m_TileHighlightner, m_Lock, m_Won;
    std::string m_matchId;
    std::function<void()> Chosen;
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
    Ref<Rectangle> m_ChallengeInfoPanel; // comes in from the side
    Ref<SceneObject> m_AskFirst;
    Ref<Toggle> toggleUnlockChallengePopup; // whether he is asked before a match of this season is unlocked
    std::vector<Ref<CZRTVaultChallengePanel>> m_Tiles;

    void Start() override;
    void Init() override;
    void OnClickChallengeButton(const SkillMatchData& match);
    void OnClickStart();
    void OnClickUnlock();
    void OnUnlockThroughPremiumCurrencyClick();
    void OnToggleValueChange();
    void OnClickUnlockButton(); // the season's pass

private:
    void ShowButtons();
};
