#pragma once
#include "foundation/VQ_UIPage.h"

class Button;
namespace PlayerProgress {
enum class Skill;
}
class CTeamUpgradeManagement;
class Label;
class Picture;
struct PlayerCard;
struct Sprite;

class CTeamUpgrade : public Behaviour { // the row of one player, with an arrow for each skill that the planned upgrade improves
public:
    Ref<Label> playerName;
    bool isBattingUpgraded = false, isBowlingUpgraded = false, isFieldingUpgraded = false;
    Ref<Picture> m_BattingImage, m_BowlingImage, m_FieldingImage;
    Ref<Label> m_TxtBatting, m_TxtBowling, m_TxtFielding; // ratings, green if the planned upgrade improves them
    std::shared_ptr<const Sprite> m_Image;
    int m_Id = 0;
    Ref<CTeamUpgradeManagement> _cTeamUpgradeManagementRef;

    void OnClick();
    void MarkSkillAsUpgraded(PlayerProgress::Skill skill, bool isUpgraded);
    void ShowRating(PlayerProgress::Skill skill, int worth, bool isPlanned);

protected:
    void Start() override;
    void Update() override;
};

// Upgrades the whole eleven at once. Each click adds coins. They are spent one upgrade step at a time: a player is drawn at
// random and gets the step that improves the player most for its price.
class CTeamUpgradeManagement : public VQ_UIPage {
public:
    static constexpr int UpgradeCoinsAddedPerClick = 10000; // about what a user earns in a few evenings

    // --- Members that get their values from the layout
    Ref<SceneObject> teamMemberTemplate, content;
    Ref<Label> upgradeCost, overallTeamText, battingOverAllText, bowlingOverAllText, fieldingOverAllText;
    Ref<Picture> battingBarActualBar, battingBarProposedBar, bowlingBarActualBar, bowlingBarProposedBar, fieldingBarActualBar,
        fieldingBarProposedBar;
    Ref<Button> m_UpgradeButton;
    Ref<Label> m_Hint; // says what the planned upgrade improves

    std::vector<Ref<CTeamUpgrade>> playerList;
    // planned batting, bowling and fielding points for each player in `playerList`
    std::vector<std::array<int, 3>> playerUpgradeDataArray;
    int totalCost = 0, plusCount = 0;
    int totalMoney = 0;
    float teamOverAll = 0, batOverall = 0, bowlOverall = 0, fieldOverall = 0;
    float batOverallProposed = 0, bowlOverallProposed = 0, fieldOverallProposed = 0;
    bool doOnceCreate = true;

    void Init() override;
    void OnGameUpdate(float) override {}
    void createStrips(const std::vector<PlayerCard>& squad);
    void SetUpgradeCostText();
    void SetUpgradeData(int amountOfMoney, int waitWhile);
    void SettingBarValues();
    void DisplayArrowUpdate();
    void OnClickPlus();
    void OnClickMinus();
    void OnClickUpgrade();
    void onClickBack();
    void onClickStore();
    void onCLickUpgradeTeam();
    void onClickUpgradeTeam(const CTeamUpgrade& strip);
    void revertUpgrade() {}

private:
    Task<> LoadTeam();
    void ClearPlannedUpgrade();
    int PlannedUpgradePrice() const; // price of the planned points in coins, at most `totalMoney`
    bool WouldBeFullyUpgraded() const;
};

class TeamUpgradePoPUp : public VQ_UIPage { // suggests upgrading the team
public:
    Ref<Picture> teamLogo;
    Ref<Label> teamOverall;
    void Init() override;
    void onClickCancel();
    void onClickTeamUpgrade();
};
