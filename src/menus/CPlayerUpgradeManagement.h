#pragma once
#include "data/PlayerProgress.h"
#include "foundation/VQ_UIPage.h"

class Button;
class CPlayerUpgrade;
class FigurePicture;
class Label;
class Picture;
class Slider;

// The page of one player of the squad: the skills, what the next step of each skill brings and costs, and the player's energy.
class CPlayerUpgradeManagement : public VQ_UIPage {
public:
    using Objects = std::vector<Ref<SceneObject>>;

    // --- Members that get their values from the layout
    bool enablePlayerUpgrade = true; // if false, upgrades are announced as coming soon
    bool enableNameChange = false;   // despite its name, true forbids changing the player's name
    Ref<Label> battingSkillOverall, bowlingSkill, fieldingSkill, overAll, playerOverallText;
    Ref<Label> m_PlayerFirstName, m_PlayerLastName, m_playerInfo, m_UpgradeCost, m_FillFatigueCost;
    Ref<Button> m_UpgradeButton; // the button is disabled while no upgrade step is selected
    Ref<Picture> m_PlayerImage, m_playerType;
    Ref<FigurePicture> m_Figure;
    Ref<Slider> m_FatigueSlider;
    Ref<SceneObject> m_Energy; // the energy slider with its label
    Ref<CPlayerUpgrade> _cPlayerUpgradeRef;
    Ref<Picture> m_BattingSliderImage, m_BowlingSliderImage, m_FieldingSliderImage;
    Ref<Picture> m_BattingSliderShowingUpgradeImage, m_BowlingSliderShowingUpgradeImage, m_FieldingSliderShowingUpgradeImage;
    Ref<Label> m_BattingPlan, m_BowlingPlan, m_FieldingPlan; // these labels say what the selected upgrade steps will improve
    Ref<SceneObject> upgradePopup, airplaneImage, comingSoonPopup, editNamePopup;
    Ref<Button> replenishButton, m_EditNameButton;
    Ref<Label> battingUpgradeRewardText, bowlingUpgradeRewardText, fieldingUpgradeRewardText, buttonText, popUpHeaderText;
    Ref<SceneObject> battingPlus, bowlingPlus, fieldingplus; // the + buttons, above which the price of a step appears
    Ref<SceneObject> m_BatMilestoneTemplate, m_BowlMilestoneTemplate, m_FieldMilestoneTemplate;
    Ref<SceneObject> batListParent, bowlListParent, fieldListParent;

    int fatigueLevel = 0, playerOverall = 0, fillfatigueCost = 0;
    int upgradeCost = 0;
    float oneClickVal = 0;
    int batClickCount = 0, bowlClickCount = 0, fieldClickCount = 0; // skill points that the user has selected, but not paid yet
    // the levels that the skills reach with the selected points
    int _currentBattingUpgradeLevel = 0, _currentBowlingUpgradeLevel = 0, _currentFieldingUpgradeLevel = 0;
    int m_currentSelectedPlayerID = 0;
    // skills whose upgrade has still to be shown in the popup
    bool battingUpgradeOn = false, bowlingUpgradeOn = false, fieldingUpgradeOn = false;
    int totalNumberOfUpgrades = 0;
    std::shared_ptr<CQBModelPlayer> _tempPlayerData;
    Objects battingUpgradeImages, bowlingUpgradeImages, fieldingUpgradeImages;

    void Init() override;
    void OnGameUpdate(float a_fDeltaTime) override;

    void onClickBattingUpgradePlus() { PlanNextStep(PlayerProgress::Skill::Batting); }
    void onClickBowlingUpgradePlus() { PlanNextStep(PlayerProgress::Skill::Bowling); }
    void onClickFieldingUpgradePlus() { PlanNextStep(PlayerProgress::Skill::Fielding); }
    void onClickBattingUpgradeMinus() { RemovePlannedStep(PlayerProgress::Skill::Batting); }
    void onClickBowlingUpgradeMinus() { RemovePlannedStep(PlayerProgress::Skill::Bowling); }
    void onClickFieldingUpgradeMinus() { RemovePlannedStep(PlayerProgress::Skill::Fielding); }
    void OnClickUpgradeButton();
    void OnClickPopUpOk();
    void OnClickPopUpClose();
    void OnClickNameEditButton();
    void onClickReplenish();
    void onClickStore();
    void onClickBack();

    void CalculateTotalCost();
    void CalculateBatBowlFieldOverAll();
    void UpdateMilestones();
    void BattingUpgradePopupOn() { ShowCompletedUpgradePopup(PlayerProgress::Skill::Batting); }
    void BowlingUpgradePopupOn() { ShowCompletedUpgradePopup(PlayerProgress::Skill::Bowling); }
    void FieldingUpgradePopupOn() { ShowCompletedUpgradePopup(PlayerProgress::Skill::Fielding); }

private:
    struct SkillRow { // everything that belongs to one of the three skills
        PlayerProgress::Skill Skill;
        int &PlannedPoints, &PlannedLevel;
        bool& IsUpgradePopupDue;
        Ref<Label> RatingLabel, PlannedGainsLabel, PopupGainsLabel;
        Ref<Picture> BoughtLevelBar, PlannedLevelBar;
        Ref<SceneObject> Plus, LevelMarkList, LevelMarkTemplate;
        Objects& Milestones;
        Vec2 FloatingPriceOffset;
    };
    SkillRow RowOf(PlayerProgress::Skill skill);
    void PlanNextStep(PlayerProgress::Skill skill);
    void RemovePlannedStep(PlayerProgress::Skill skill);
    void SetPlannedSkillLevel(const SkillRow& row, int points, int level, char sign);
    void ShowPlannedUpgrade(const SkillRow& row);
    // how far the points fill the skill's bar: 0 at the first step, 1 at the last
    float SkillBarFill(PlayerProgress::Skill skill, int points) const;
    void ShowCompletedUpgradePopup(PlayerProgress::Skill skill);
    void ShowNextUpgradePopup();
    void ShowPaidUpgrades(const PlayerProgress::Levels& before);
    Task<> ShowPlayerRating();
    int PageOpenCount = 0;
};

class CPlayerUpgrade : public Behaviour { // shows the three skills as sliders; only used by older layouts
public:
    Ref<Slider> m_BattingSlider, m_BowlingSlider, m_FieldingSlider;
    Ref<Label> m_playerInfo, m_PlayerOverall;
    void createMilestones() {}
};
