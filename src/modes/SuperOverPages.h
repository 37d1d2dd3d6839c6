// Pages of the super over modes: the choice of the mode and the match, the scorecard of the tied match, and the choice of the
// teams.
#pragma once
#include "flow/PageStates.h"
#include "menus/CTeamSelection_UIPage.h"

class Button;
struct CCheckPointData;
struct CatalogItem;
class CustomSuperOverManager;
class FigurePicture;
class FlashbackSuperOverManager;
class FlipAnimationScript;
class Label;
class Picture;
class RingList;
class SuperOverManager;
enum class CGameFSM_EGameMode;
enum class CGameSettings_TeamIdMode;
struct CMatchDataVO;
struct CTeamDataVO;
struct SkillMatchData;

PAGE_STATE(SuperOverSelectionState);
PAGE_STATE(FlashBackSuperOverState);
PAGE_STATE(SuperOverScoreBoardState);
PAGE_STATE(FlashbackTeamSelectionState);
PAGE_STATE(CustomSuperOverState);

class SuperOverSelectionPage : public VQ_UIPage {
public:
    Ref<SuperOverManager> m_SuperOverManager; // manager of the super over mode that the user has selected
    Ref<CustomSuperOverManager> customSuperOverManager;
    Ref<FlashbackSuperOverManager> flashBackSuperOverManager;
    Ref<SceneObject> m_CSOEntryFee;
    Ref<Label> m_CSOEntryFeeTxt;

    void Start() override;
    void Init() override;
    void OnBackButtonClicked();
    void OnFlashbackSuperOverButtonClicked();
    void OnCustomSuperOverButtonClicked();

private:
    void InitCustomSuperOverUI();
    void RefreshCSOButtonStatus();
    void InitFlashBackSuperOverUI();
    bool LoadMatches(); // of the selected mode; false, after a message, if they cannot be read
    void PlayFlashbackSuperOver();
    void PlayCustomSuperOver();
};

class SuperOverTeamInfo : public Behaviour { // one team's half of the scorecard
public:
    Ref<Label> m_Name, m_TotalScoreUnitsPlace, m_TotalScoreTenthssPlace, m_TotalScoreHundredsPlace, m_OversUnitsPlace,
        m_OversTensPlace, m_ExtrasTotal, m_ExtraWide, m_ExtraNoBalls;
    Ref<Picture> m_Flag;
    Ref<SceneObject> m_ScoreCardContainer;
    void SetTotalScore(int total);
    void SetOvers(int overs);
    void SetExtras(int wides, int noBalls);
};

class SuperOverScorecardPage : public VQ_UIPage { // scorecard of the tied match, shown before the super over
public:
    using Side = std::shared_ptr<CMatchDataVO>;
    using Players = std::vector<std::shared_ptr<CTeamDataVO>>;

    Ref<SuperOverTeamInfo> m_UserTeam, m_OpponentTeam;
    Ref<SceneObject> m_SuperOverScoreCardTemplate;
    std::vector<Ref<FlipAnimationScript>> m_FlippingAnimationsArray;
    Ref<Button> SkipButton;
    Ref<SceneObject> m_Next;
    Ref<SuperOverManager> m_SuperOverManager;
    std::shared_ptr<SkillMatchData> m_currentSuperOverMatch;
    std::vector<Ref<SceneObject>> m_ScoreCardStrips;

    void Init() override;
    void DeInit() override;
    void OnNextButtonClicked();
    void SkipAnimation();
    void RemoveSkipPage();
    void SkipFlipAnimation();

    Routine SetUPScoreCard(); // fills the scorecard with the data of a flashback match
    void SetUserMatchScoreData();
    void SetOpponentMatchScoreData();
    void SetTeamData();
    void UpdateUserScoreBoard(const Side& batting, const Side& bowling) { ShowBattingScorecard(*m_UserTeam, *batting, bowling); }
    void UpdateOpponentScoreBoard(const Side& opponent, const Side& user) {
        ShowBattingScorecard(*m_OpponentTeam, *opponent, user);
    }
    static void SetUpBattingScore(CMatchDataVO& side, const std::string& text);
    static void SetUpBowlingScore(CMatchDataVO& side, const std::string& text);
    static void UpdateWicketInformation(CTeamDataVO& batsman, int bowlerId, int fielderId);
    static int GetTotalNoBalls(const Players& players);
    static int GetTotalWideBalls(const Players& players);
    void Cleanup();

private:
    void ShowBattingScorecard(SuperOverTeamInfo& block, CMatchDataVO& side, const Side& extrasOf);
    static void ShowTeam(SuperOverTeamInfo& block, int teamId);
};

class FlashbackTemplate : public Behaviour { // one match in the list of flashback matches
public:
    Ref<Picture> m_Team01Icon, m_Team02Icon;
    Ref<Label> m_Team01StatsText, m_Team02StatsText, m_CashBet, matchTitle, matchDescription;
    Ref<Button> m_FSOEntryFee;
    Ref<SceneObject> m_Price, m_Paid;
    Ref<SuperOverManager> m_SuperOverManager;

protected:
    void Start() override;

private:
    void Assigner();
    void OnPressed(const std::string& matchId);
};
class FlashBackSuperOverPage : public VQ_UIPage {
public:
    Ref<SceneObject> m_FlashbackTemplate, m_ContainerFlashbackSO;
    Ref<SuperOverManager> m_SuperOverManager;
    std::vector<Ref<SceneObject>> flashbackList;

    void Init() override;
    void DeInit() override;
    void OnBackButtonClicked();

private:
    void SetUpAllFlashbackMatches();
    void ShowFees();
    void ClearAllPrefabs();
};

class FlashBackSuperOverTeamSelectionPage : public CTeamSelection_UIPage {
public:
    int Team_1_Id = -1, Team_2_Id = -1, Team1_Index = -1, Team2_Index = -1;
    std::vector<std::string> TeamNames; // short names of all teams, as on the scoreboard
    std::vector<int> TeamIds;
    Ref<Label> Team1_Text, Team2_Text, m_Story, m_Order; // `m_Order`: whether the user bats or bowls first
    Ref<Picture> Team1_Image, Team2_Image, m_UserTeamBanner, m_OpponentTeamBanner;
    Ref<FigurePicture> m_UserFigure, m_OpponentFigure;
    Ref<SuperOverManager> m_SuperOverManager;
    bool _teamSwapped = false;

    void Init() override;
    void OnNextButtonClicked();
    void BackButtonPressed(); // also undoes a swap of the teams
    void SweapTeamID();

private:
    void ShowTeamData();
    void ShowSide(bool isUser);
    void ShowBanner(bool isUser, const std::string& icon);
};

class CustomSuperOverTeam : public Behaviour { // one team in the circular list
public:
    int m_TeamId = 0;
    Ref<Picture> m_Background, m_Flag;
    Ref<Label> m_Name;
};
class CustomSuperOverPage : public CTeamSelection_UIPage {
public:
    Ref<Label> m_TeamNameText;
    Ref<RingList> m_CircularList;
    Ref<SceneObject> m_Fee; // shows the entry fee; hidden once the fee has been paid
    Ref<Label> m_FeeText, m_Prize;
    Colour m_SelectedColor;
    int m_SelectedTeamID = 0;
    Ref<CustomSuperOverTeam> m_PreviousSelectedBox;
    std::vector<std::string> TeamNames;
    Ref<SuperOverManager> m_SuperOverManager;

    void Start() override;
    void Init() override;
    void DeInit() override;
    void OnPlayButtonClicked();
    void OnBackButtonClicked();
    void TeamUpdated(); // called when another team has moved to the middle of the list
    void OnBefore() { MoveSelectionBy(-1); }
    void OnAfter() { MoveSelectionBy(1); }

private:
    void ShowFee();
    void FillTeamBox(const Ref<SceneObject>& box, int index);
    void MoveSelectionBy(int steps);
    void SetDataForSelectedTeam();
    void SetUserTeamData();
    void SetRandomOpponentTeam();
    void StartMatch();
    // The checkpoint contains the chosen teams. It is saved when the fee is paid, so that the game can continue with these teams
    // after a restart.
    CCheckPointData MakeSetUpCheckPoint() const;
    std::optional<CatalogItem> FeeItem() const;
    void RemoveListeners();
    int BoxContentSubscription = 0, ListSettledSubscription = 0;
};
