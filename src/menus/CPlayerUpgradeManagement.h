#pragma once
#include "data/PlayerProgress.h"
#include "foundation/VQ_UIPage.h"

class Button;
class CPlayerUpgrade;
class FigurePicture;
class Label;
class Picture;
class Slider;

// One player of the user's squad: what he can do, what a better step of each skill would bring and cost, and how fresh he is.
class CPlayerUpgradeManagement : public VQ_UIPage {
public:
    using Objects = std::vector<Ref<SceneObject>>;

    // Set in the layout
    bool enablePlayerUpgrade = true; // without it the upgrades are still to come
    bool enableNameChange = false;   // the name stays as it is
    Ref<Label> battingSkillOverall, bowlingSkill, fieldingSkill, overAll, playerOverallText;
    Ref<Label> m_PlayerFirstName, m_PlayerLastName, m_playerInfo, m_UpgradeCost, m_FillFatigueCost;
    Ref<Button> m_UpgradeButton; // off while nothing is planned
    Ref<Picture> m_PlayerImage, m_playerType;
    Ref<FigurePicture> m_Figure;
    Ref<Slider> m_FatigueSlider;
    Ref<SceneObject> m_Energy; // the slider and its name
    Ref<CPlayerUpgrade> _cPlayerUpgradeRef;
    Ref<Picture> m_BattingSliderImage, m_BowlingSliderImage, m_FieldingSliderImage;
    Ref<Picture> m_BattingSliderShowingUpgradeImage, m_BowlingSliderShowingUpgradeImage, m_FieldingSliderShowingUpgradeImage;
    Ref<Label> m_BattingPlan, m_BowlingPlan, m_FieldingPlan; // what the chosen steps will change
    Ref<SceneObject> upgradePopup, airplaneImage, comingSoonPopup, editNamePopup;
    Ref<Button> replenishButton, m_EditNameButton;
    Ref<Label> battingUpgradeRewardText, bowlingUpgradeRewardText, fieldingUpgradeRewardText, buttonText, popUpHeaderText;
    Ref<SceneObject> battingPlus, bowlingPlus, fieldingplus; // prices rise from there
    Ref<SceneObject> m_BatMilestoneTemplate, m_BowlMilestoneTemplate, m_FieldMilestoneTemplate;
    Ref<SceneObject> batListParent, bowlListParent, fieldListParent;

    int fatigueLevel = 0, playerOverall = 0, fillfatigueCost = 0;
    int upgradeCost = 0;
    float oneClickVal = 0;
    int batClickCount = 0, bowlClickCount = 0, fieldClickCount = 0;                                         // points to buy
    int _currentBattingUpgradeLevel = 0, _currentBowlingUpgradeLevel = 0, _currentFieldingUpgradeLevel = 0; // with them
    int m_currentSelectedPlayerID = 0;
    bool battingUpgradeOn = false, bowlingUpgradeOn = false, fieldingUpgradeOn = false; // still to be told
    int totalNumberOfUpgrades = 0;
    std::shared_ptr<CQBModelPlayer> _tempPlayerData;
    Objects battingUpgradeImages, bowlingUpgradeImages, fieldingUpgradeImages;

    void Init() override;
    void OnGameUpdate(float a_fDeltaTime) override;

    void onClickBattingUpgradePlus() { Plus(PlayerProgress::Skill::Batting); }
    void onClickBowlingUpgradePlus() { Plus(PlayerProgress::Skill::Bowling); }
    void onClickFieldingUpgradePlus() { Plus(PlayerProgress::Skill::Fielding); }
    void onClickBattingUpgradeMinus() { Minus(PlayerProgress::Skill::Batting); }
    void onClickBowlingUpgradeMinus() { Minus(PlayerProgress::Skill::Bowling); }
    void onClickFieldingUpgradeMinus() { Minus(PlayerProgress::Skill::Fielding); }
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
    void BattingUpgradePopupOn() { Tell(PlayerProgress::Skill::Batting); }
    void BowlingUpgradePopupOn() { Tell(PlayerProgress::Skill::Bowling); }
    void FieldingUpgradePopupOn() { Tell(PlayerProgress::Skill::Fielding); }

private:
    struct Row { // the parts of one skill
        PlayerProgress::Skill Skill;
        int &Points, &Step;
        bool& IsUntold;
        Ref<Label> Value, Plan, Reward;
        Ref<Picture> Now, Then;
        Ref<SceneObject> Plus, Marks, Mark;
        Objects& Made;
        Vec2 Rise;
    };
    Row RowOf(PlayerProgress::Skill skill);
    void Plus(PlayerProgress::Skill skill);
    void Minus(PlayerProgress::Skill skill);
    void Change(const Row& row, int points, int step, char sign);
    void ShowPlan(const Row& row);
    float Share(PlayerProgress::Skill skill, int points) const; // of the way from the first step to the last
    void Tell(PlayerProgress::Skill skill);
    void TellNext();
    void Deliver(const PlayerProgress::Levels& before);
    Task<> ShowOverall();
    int Showing = 0;
    bool IsPaying = false;
};

class CPlayerUpgrade : public Behaviour { // the three skills as sliders, on older layouts
public:
    Ref<Slider> m_BattingSlider, m_BowlingSlider, m_FieldingSlider;
    Ref<Label> m_playerInfo, m_PlayerOverall;
    void createMilestones() {}
};
