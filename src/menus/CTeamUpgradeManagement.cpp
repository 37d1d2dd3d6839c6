#include "menus/CTeamUpgradeManagement.h"
#include "data/CGameSettings_Innings.h"
#include "data/CGameSettings_Match.h"
#include "data/CGameSettings_Sides.h"
#include "data/CQBModelPlayer.h"
#include "data/CQBModelPlayerEnums.h"
#include "data/CQBTeam.h"
#include "data/CQBTeamManagement.h"
#include "data/PlayerProgress.h"
#include "economy/PlayerCard.h"
#include "flow/CGameFSM.h"
#include "flow/CGameState.h"
#include "foundation/CGenericDB.h"
#include "foundation/CUtilities_Chance.h"
#include "foundation/EUIPageId.h"
#include "foundation/NumberAndNoun.h"
#include "foundation/VQ_UIManager.h"
#include "match_screens/MatchPages.h"
#include "menus/SquadPages.h"
#include "menus/UpgradeOrRestPurchase.h"
#include "platform/core/Describe.h"
#include "platform/interface/Interface.h"
#include "platform/rendering/Rendering.h"
#include "presentation/MenuSounds.h"
#include "services/PlayfabManager.h"

#include <fmt/format.h>

using MatchPages::WriteText;
using PlayerProgress::MaxSkillPoints;
using PlayerProgress::Skill;

// --- The row of one player

void CTeamUpgrade::Start() {
    for (const auto& arrow : {m_BattingImage, m_BowlingImage, m_FieldingImage})
        if (arrow && m_Image) arrow->Shown = m_Image;
    Update();
}
void CTeamUpgrade::Update() {
    const auto show = [](const Ref<Picture>& arrow, bool isShown) {
        if (arrow) arrow->Object().SetActive(isShown);
    };
    show(m_BattingImage, isBattingUpgraded);
    show(m_BowlingImage, isBowlingUpgraded);
    show(m_FieldingImage, isFieldingUpgraded);
}
void CTeamUpgrade::OnClick() {
    if (_cTeamUpgradeManagementRef) _cTeamUpgradeManagementRef->onClickUpgradeTeam(*this);
}
void CTeamUpgrade::MarkSkillAsUpgraded(Skill skill, bool isUpgraded) {
    (skill == Skill::Batting ? isBattingUpgraded : skill == Skill::Bowling ? isBowlingUpgraded : isFieldingUpgraded) = isUpgraded;
}
void CTeamUpgrade::ShowRating(Skill skill, int worth, bool isPlanned) {
    const std::string text = std::to_string(worth);
    WriteText(skill == Skill::Batting   ? m_TxtBatting
              : skill == Skill::Bowling ? m_TxtBowling
                                        : m_TxtFielding,
              isPlanned ? "<color=good>" + text + "</color>" : text);
}

// --- Planning the upgrade

namespace {
// By how much the sum of the player's ten attributes grows if the skill has this many points.
int TotalAttributeGain(const CQBModelPlayer& player, Skill skill, int points) {
    auto levels = PlayerProgress::LevelsOf(player);
    const int before = PlayerProgress::Attributes(player, levels).SumOfSkills();
    levels[static_cast<size_t>(skill)] = PlayerProgress::LevelReachedWith(player, skill, points);
    return PlayerProgress::Attributes(player, levels).SumOfSkills() - before;
}
} // namespace

// Only whole steps are bought, because points between two steps change nothing in a match. Each time a player is drawn at random
// and gets the step that improves the player most for its price. Coins that are too few for any step are not spent.
void CTeamUpgradeManagement::SetUpgradeData(int amountOfMoney, int waitWhile) {
    if (playerList.empty()) return;
    struct Step {
        size_t Row = 0, Column = 0;
        int Points = 0, Price = 0;
        float GainPerCoin = -1;
    };
    for (int passes = 0; passes <= waitWhile; ++passes) {
        std::vector<Step> choices;
        for (size_t i = 0; i < playerList.size(); ++i) {
            const auto player = SquadPages::FindPlayer(playerList[i]->m_Id);
            if (!player) continue;
            Step best;
            for (const Skill skill : PlayerProgress::AllSkills) {
                const auto k = static_cast<size_t>(skill);
                const int points = PlayerProgress::Points(*player, skill) + playerUpgradeDataArray[i][k];
                const int missing = PlayerProgress::PointsToNextUpgrade(*player, skill, points);
                const int price = missing * PlayerProgress::PriceOfSkillPoint(*player, skill);
                if (missing == 0 || price > amountOfMoney) continue;
                const int gain =
                    TotalAttributeGain(*player, skill, points + missing) - TotalAttributeGain(*player, skill, points);
                const float gainForCoins = static_cast<float>(gain) / static_cast<float>(std::max(1, price));
                if (gainForCoins > best.GainPerCoin) best = {i, k, missing, price, gainForCoins};
            }
            if (best.Points > 0) choices.push_back(best);
        }
        if (choices.empty()) break;
        const Step& step = choices[static_cast<size_t>(CUtilities::RandomIndex(choices.size()))];
        playerUpgradeDataArray[step.Row][step.Column] += step.Points;
        amountOfMoney -= step.Price;
    }
    SettingBarValues();
    DisplayArrowUpdate();
    SetUpgradeCostText();
}
int CTeamUpgradeManagement::PlannedUpgradePrice() const {
    int price = 0;
    for (size_t i = 0; i < playerList.size(); ++i)
        if (const auto player = SquadPages::FindPlayer(playerList[i]->m_Id))
            for (const Skill skill : PlayerProgress::AllSkills)
                price +=
                    playerUpgradeDataArray[i][static_cast<size_t>(skill)] * PlayerProgress::PriceOfSkillPoint(*player, skill);
    return price;
}
bool CTeamUpgradeManagement::WouldBeFullyUpgraded() const {
    for (size_t i = 0; i < playerList.size(); ++i)
        if (const auto player = SquadPages::FindPlayer(playerList[i]->m_Id))
            for (const Skill skill : PlayerProgress::AllSkills)
                if (PlayerProgress::PointsToNextUpgrade(*player, skill,
                                                        PlayerProgress::Points(*player, skill) +
                                                            playerUpgradeDataArray[i][static_cast<size_t>(skill)]) > 0)
                    return false;
    return true;
}
void CTeamUpgradeManagement::ClearPlannedUpgrade() {
    playerUpgradeDataArray.assign(playerList.size(), {});
    for (const auto& strip : playerList)
        for (const Skill skill : PlayerProgress::AllSkills) strip->MarkSkillAsUpgraded(skill, false);
}

// --- The page

void CTeamUpgradeManagement::Init() {
    VQ_UIPage::Init();
    LoadTeam();
}
Task<> CTeamUpgradeManagement::LoadTeam() {
    const Ref<CTeamUpgradeManagement> self(this);
    const auto cards = co_await SquadPages::LoadSquadCards();
    if (!self) co_return;
    createStrips(*cards);
    // whoever comes back from the store still wants to spend as much, if he has it
    const int planned = HasUserComeBack() ? std::min(totalMoney, CGameSettings::GetUserCurrency()) : 0;
    totalCost = plusCount = totalMoney = 0;
    batOverallProposed = bowlOverallProposed = fieldOverallProposed = 0;
    ClearPlannedUpgrade();
    SetUpgradeCostText();
    SettingBarValues();
    if (planned > 0) SetUpgradeData(totalMoney = planned, 500);
}
void CTeamUpgradeManagement::createStrips(const std::vector<PlayerCard>& squad) {
    SquadPages::DestroyChildren(content);
    playerList.clear();
    for (const PlayerCard& card : squad) {
        if (playerList.size() == 11 || !card.m_IsInPlaying11) continue;
        const int id = card.m_PlayerId;
        const auto strip = MatchPages::AddRow<CTeamUpgrade>(teamMemberTemplate, content);
        strip->_cTeamUpgradeManagementRef = this;
        strip->m_Id = id;
        WriteText(strip->playerName, SquadPages::NameOf(id));
        playerList.push_back(strip);
    }
}
void CTeamUpgradeManagement::SetUpgradeCostText() {
    WriteText(upgradeCost, PlayerProgress::ShortenCoins(totalMoney));
    const int price = PlannedUpgradePrice();
    if (m_UpgradeButton) m_UpgradeButton->IsUsable = price > 0;
    const auto better =
        std::ranges::count_if(playerUpgradeDataArray, [](const auto& points) { return points != std::array<int, 3>{}; });
    const int rest = totalMoney - price;
    WriteText(m_Hint, totalMoney == 0 && WouldBeFullyUpgraded() ? "No player of your eleven can get any better."
                      : totalMoney == 0                         ? "Add " + std::to_string(UpgradeCoinsAddedPerClick) +
                                              " coins at a time. They go where they make somebody better."
                      : price == 0 ? "These coins make nobody better. Add more, or keep them."
                                   : std::to_string(price) + " coins make " + NumberAndNoun(static_cast<int>(better), "player") +
                                         " better." + (rest > 0 ? " You keep " + std::to_string(rest) + "." : ""));
}
// Shows ratings, as the squad's pages do. Points would grow much faster than the ratings.
void CTeamUpgradeManagement::SettingBarValues() {
    std::array<int, 3> today{}, planned{};
    float side = 0;
    for (size_t i = 0; i < playerList.size(); ++i)
        if (const auto player = SquadPages::FindPlayer(playerList[i]->m_Id)) {
            auto levels = PlayerProgress::LevelsOf(*player);
            for (const Skill skill : PlayerProgress::AllSkills) {
                const auto k = static_cast<size_t>(skill);
                const int bought = playerUpgradeDataArray[i][k], level = PlayerProgress::Level(*player, skill);
                const int worth = PlayerProgress::SkillRating(*player, skill, level);
                const int points = PlayerProgress::Points(*player, skill) + bought;
                if (bought > 0) levels[k] = PlayerProgress::LevelReachedWith(*player, skill, points);
                const int better = PlayerProgress::SkillRating(*player, skill, levels[k]);
                today[k] += worth;
                planned[k] += better;
                playerList[i]->ShowRating(skill, better, bought > 0);
            }
            side += PlayerProgress::Attributes(*player, levels).overallScore;
        }
    const auto show = [&](size_t k, float& now, float& then, const Ref<Label>& text, const Ref<Picture>& bar,
                          const Ref<Picture>& proposed) {
        now = static_cast<float>(Round(today[k] / 11.0));
        then = static_cast<float>(planned[k]) / 11;
        WriteText(text, static_cast<int>(now));
        if (bar) bar->Fill = now / MaxSkillPoints;
        if (proposed) proposed->Fill = then / MaxSkillPoints;
    };
    show(0, batOverall, batOverallProposed, battingOverAllText, battingBarActualBar, battingBarProposedBar);
    show(1, bowlOverall, bowlOverallProposed, bowlingOverAllText, bowlingBarActualBar, bowlingBarProposedBar);
    show(2, fieldOverall, fieldOverallProposed, fieldingOverAllText, fieldingBarActualBar, fieldingBarProposedBar);
    teamOverAll = (batOverall + bowlOverall + fieldOverall) / 3;
    // with one decimal, because a few steps improve the team's rating by less than 1
    const std::string number = fmt::format("{:.1f}", side / 11);
    WriteText(overallTeamText, PlannedUpgradePrice() > 0 ? "<color=good>" + number + "</color>" : number);
}
void CTeamUpgradeManagement::DisplayArrowUpdate() {
    for (size_t i = 0; i < playerList.size(); ++i)
        for (const Skill skill : PlayerProgress::AllSkills)
            if (playerUpgradeDataArray[i][static_cast<size_t>(skill)] > 0) playerList[i]->MarkSkillAsUpgraded(skill, true);
}

void CTeamUpgradeManagement::OnClickPlus() {
    MenuSounds::PlayClick();
    ++plusCount;
    if (WouldBeFullyUpgraded()) return;
    if (CGameSettings::GetUserCurrency() < totalMoney + UpgradeCoinsAddedPerClick) return SquadPages::ShowNotEnoughCoins();
    totalMoney += UpgradeCoinsAddedPerClick;
    SetUpgradeData(totalMoney - PlannedUpgradePrice(), 25);
}
void CTeamUpgradeManagement::OnClickMinus() {
    MenuSounds::PlayClick();
    totalMoney = std::max(0, totalMoney - UpgradeCoinsAddedPerClick);
    ClearPlannedUpgrade();
    SettingBarValues();
    SetUpgradeData(totalMoney, 500);
}
void CTeamUpgradeManagement::OnClickUpgrade() {
    MenuSounds::PlayClick();
    if (CGameSettings::GetUserCurrency() < totalMoney) return SquadPages::ShowNotEnoughCoins();
    UpgradeOrRestPurchase order;
    order.Coins = PlannedUpgradePrice();
    order.Values = {{"matchcountwithoutupgrade", 0}, {"matchcountlose", 0}};
    for (size_t i = 0; i < playerList.size(); ++i) {
        const auto player = SquadPages::FindPlayer(playerList[i]->m_Id);
        if (!player) continue;
        for (const Skill skill : PlayerProgress::AllSkills) {
            const int bought = playerUpgradeDataArray[i][static_cast<size_t>(skill)];
            if (bought == 0) continue;
            const int points = std::min(MaxSkillPoints, PlayerProgress::Points(*player, skill) + bought);
            order.Values[PlayerProgress::SkillPointsKey(player->m_iID, skill)] = points;
            order.Values[PlayerProgress::SkillLevelKey(player->m_iID, skill)] = // matches use the level, not the points
                PlayerProgress::LevelReachedWith(*player, skill, points);
        }
    }
    order.PayAndApply([self = Ref<CTeamUpgradeManagement>(this)](bool isPaid) {
        if (!self) return;
        if (!isPaid) return CGenericDB::ShowMessage("NOT UPGRADED", PlayfabManager::PaymentErrorText());
        self->totalMoney = 0;
        self->ClearPlannedUpgrade();
        self->SetUpgradeCostText();
        CGameSettings::SetTeamOverallValue().Then([self](const Task<int>&) {
            if (self) self->SettingBarValues();
        });
    });
}
void CTeamUpgradeManagement::onClickBack() {
    MenuSounds::PlayClick();
    CGameFSM::S_FSM->OnTeamUpgradeBackClick();
}
void CTeamUpgradeManagement::onClickStore() {
    MenuSounds::PlayClick();
    CGameFSM::S_FSM->ChangeToStore();
}
void CTeamUpgradeManagement::onCLickUpgradeTeam() { MenuSounds::PlayClick(); }
void CTeamUpgradeManagement::onClickUpgradeTeam(const CTeamUpgrade&) { MenuSounds::PlayClick(); }

// --- The popup that suggests an upgrade

void TeamUpgradePoPUp::Init() {
    VQ_UIPage::Init();
    MatchPages::ShowFlag(teamLogo, CGameSettings::UserTeamID());
    WriteText(teamOverall, CGameSettings::TeamOverall);
}
void TeamUpgradePoPUp::onClickCancel() {
    MenuSounds::PlayClick();
    VQ_UIManager::Instance()->HidePage(EUIPageId::TEAM_UPGRADE_POPUP);
}
void TeamUpgradePoPUp::onClickTeamUpgrade() {
    onClickCancel();
    CGameFSM::S_FSM->ChangeToTeamUpgradeState();
}

DESCRIBE(CTeamUpgrade, playerName, m_BattingImage, m_BowlingImage, m_FieldingImage, m_Image, m_TxtBatting, m_TxtBowling,
         m_TxtFielding)
DESCRIBE_ACTIONS(CTeamUpgrade, OnClick)
DESCRIBE(CTeamUpgradeManagement, teamMemberTemplate, content, upgradeCost, overallTeamText, battingOverAllText,
         bowlingOverAllText, fieldingOverAllText, battingBarActualBar, battingBarProposedBar, bowlingBarActualBar,
         bowlingBarProposedBar, fieldingBarActualBar, fieldingBarProposedBar, m_UpgradeButton, m_Hint)
DESCRIBE_ACTIONS(CTeamUpgradeManagement, OnClickPlus, OnClickMinus, OnClickUpgrade, onClickBack, onClickStore, onCLickUpgradeTeam)
DESCRIBE(TeamUpgradePoPUp, teamLogo, teamOverall)
DESCRIBE_ACTIONS(TeamUpgradePoPUp, onClickCancel, onClickTeamUpgrade)
