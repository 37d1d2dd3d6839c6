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

class CTeamUpgrade : public Behaviour { // one of the eleven, with an arrow for each skill that the plan betters
public:
    Ref<Label> playerName;
    bool isBattingUpgraded = false, isBowlingUpgraded = false, isFieldingUpgraded = false;
    Ref<Picture> m_BattingImage, m_BowlingImage, m_FieldingImage;
    Ref<Label> m_TxtBatting, m_TxtBowling, m_TxtFielding; // what he is worth, green where the plan betters him
    std::shared_ptr<const Sprite> m_Image;
    int m_Id = 0;
    Ref<CTeamUpgradeManagement> _cTeamUpgradeManagementRef;

    void OnClick();
    void SetUpgraded(PlayerProgress::Skill skill, bool isUpgraded);
    void ShowWorth(PlayerProgress::Skill skill, int worth, bool isPlanned);

protected:
    void Start() override;
    void Update() override;
};

// Coins for the whole eleven, in blocks: each is spread over the players by chance and by what their roles want, a step at a
// time.
class CTeamUpgradeManagement : public VQ_UIPage {
public:
    static constexpr int Block = 10000; // a few evenings

    // Set in the layout
    Ref<SceneObject> teamMemberTemplate, content;
    Ref<Label> upgradeCost, overallTeamText, battingOverAllText, bowlingOverAllText, fieldingOverAllText;
    Ref<Picture> battingBarActualBar, battingBarProposedBar, bowlingBarActualBar, bowlingBarProposedBar, fieldingBarActualBar,
        fieldingBarProposedBar;
    Ref<Button> m_UpgradeButton;
    Ref<Label> m_Hint; // what the coins bring

    std::vector<Ref<CTeamUpgrade>> playerList;
    std::vector<std::array<int, 3>> playerUpgradeDataArray; // points to buy, for each of them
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
    Task<> Begin();
    void ClearPlan();
    int Price() const; // of the plan, never more than the budget
    bool IsAllBought() const;
    bool IsPaying = false;
};

class TeamUpgradePoPUp : public VQ_UIPage { // invites to it
public:
    Ref<Picture> teamLogo;
    Ref<Label> teamOverall;
    void Init() override;
    void onClickCancel();
    void onClickTeamUpgrade();
};
