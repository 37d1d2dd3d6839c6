// Pages of the match of the day: its tile in the main menu, the page before the match, and the message after a victory.
#pragma once
#include "data/QWTeamData.h"
#include "flow/PageStates.h"
#include "foundation/CGenericDB.h"
#include "menus/CMainMenuOptions.h"
#include "menus/CTeamSelection_UIPage.h"

class MatchOfTheDayManager;
class Rectangle;
struct SkillMatchData;

class CMatchofthedayMainMenuState : public CPageState {
public:
    CMatchofthedayMainMenuState();
};
class MatchofthedayTeamSelectionState : public CPageState {
public:
    MatchofthedayTeamSelectionState();
    void OnEnter() override;
    void OnPageLoaded(Ref<VQ_UIPage> page);
    void ShowResumeMatchPopup() {}
};

class CMatchOfTheDayRewardClaimedPage : public CGenericDB {
public:
    Ref<Label> m_InformationText;
    std::string m_Information = "Reward Claimed.\nNext Match of the Day in: ";

protected:
    void Update() override;
};

class MatchoftheDayUI : public MainMenuScrollableOptions {
public:
    int Team_1_Id = -1, Team_2_Id = -1, Team1_Index = -1, Team2_Index = -1;
    std::vector<int> TeamIds;
    std::vector<std::string> TeamNames;
    QWTeamDataList m_QWTeamDataList;
    Ref<Label> Team1_Text, Team2_Text, m_TxtNextDayTimer, m_TxtCollectReward;
    Ref<Picture> Team1_Image, Team2_Image;
    Ref<SceneObject> m_Card;        // the whole tile; hidden on a day without a match
    Ref<SceneObject> m_RewardPanel; // shows the reward, or that it has been claimed
    Ref<SceneObject> m_ClickShield; // covers the tile and blocks touches once today's match is won
    Ref<SceneObject> m_RewardClaimedButton;
    Ref<Button> m_BtnMatchEntry;
    Ref<MatchOfTheDayManager> m_Matchoftheday;
    Ref<CMatchOfTheDayRewardClaimedPage> m_RewardClaimedPage;

    void SetUpMatchTile();
    void SetMatchOfTheDay();
    void OnRewardClaimedButtonClicked();

protected:
    void Start() override;
    void OnEnable() override { SetUpMatchTile(); }
    void Update() override;

private:
    void ShowCompletionStatus(bool isCompleted);
    int64_t DayOfShownMatch = 0; // day of the match that the tile shows, as a number of days since 1970
    bool WasCatalogLoadedAtSetUp = false;
};

class MatchoftheDayTeamSelection : public TwoTeamsPage {
public:
    int Team_1_Id = -1, Team_2_Id = -1, Team1_Index = -1, Team2_Index = -1;
    int16_t m_SelectedOver = 0, m_PowerPlayOver = 0;
    Ref<Label> Banner_Text; // the objective of the match
    Ref<Rectangle> bannerBG_Rect;
    Ref<Label> m_Title, m_Story, m_Score, m_Reward;
    Ref<SceneObject> m_SwapButton;
    Ref<MatchOfTheDayManager> m_matchoftheday;

    void Init() override;
    void SweapTeamID();
    void SetOvers(int16_t overs) { m_SelectedOver = overs; }
    void SetPowerPlayOver(int16_t overs) { m_PowerPlayOver = overs; }
    void OnNextButtonClicked();
    void ShowTeamData();
    // Returns a text such as "IND 45/2 AFTER 5 OF 7 OVERS, 17 TO WIN", or the number of overs if the match starts from the
    // beginning.
    static std::string DescribeStartingScore(const SkillMatchData& match);

protected:
    void OnEnable() override { Run(FitBannerToText()); }
    void Update() override;

private:
    void ShowSide(bool isUser);
    Routine FitBannerToText();
};
