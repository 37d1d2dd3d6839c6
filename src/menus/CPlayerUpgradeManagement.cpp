#include "menus/CPlayerUpgradeManagement.h"
#include "data/CGameSettings_Players.h"
#include "data/CQBModelPlayer.h"
#include "data/CQBModelPlayerEnums.h"
#include "economy/PlayerCard.h"
#include "flow/CGameFSM.h"
#include "flow/CGameFSMEnums.h"
#include "flow/PageStates.h"
#include "foundation/CGenericDB.h"
#include "foundation/NumberAndNoun.h"
#include "foundation/UIManager.h"
#include "match_screens/MatchPages.h"
#include "menus/CPlayerNameEditManager.h"
#include "menus/FigurePicture.h"
#include "menus/SquadPages.h"
#include "menus/UpgradeOrRestPurchase.h"
#include "platform/core/Describe.h"
#include "platform/interface/Interface.h"
#include "presentation/MenuSounds.h"
#include "services/PlayfabManager.h"
#include <fmt/format.h>

using MatchPages::Show, MatchPages::WriteText;
using PlayerProgress::Skill;

CPlayerUpgradeManagement::SkillRow CPlayerUpgradeManagement::RowOf(Skill skill) {
    if (skill == Skill::Batting)
        return {skill,
                batClickCount,
                _currentBattingUpgradeLevel,
                battingUpgradeOn,
                battingSkillOverall,
                m_BattingPlan,
                battingUpgradeRewardText,
                m_BattingSliderImage,
                m_BattingSliderShowingUpgradeImage,
                battingPlus,
                batListParent,
                m_BatMilestoneTemplate,
                battingUpgradeImages,
                {60, 0}};
    if (skill == Skill::Bowling)
        return {skill,
                bowlClickCount,
                _currentBowlingUpgradeLevel,
                bowlingUpgradeOn,
                bowlingSkill,
                m_BowlingPlan,
                bowlingUpgradeRewardText,
                m_BowlingSliderImage,
                m_BowlingSliderShowingUpgradeImage,
                bowlingPlus,
                bowlListParent,
                m_BowlMilestoneTemplate,
                bowlingUpgradeImages,
                {0, -110}};
    return {skill,
            fieldClickCount,
            _currentFieldingUpgradeLevel,
            fieldingUpgradeOn,
            fieldingSkill,
            m_FieldingPlan,
            fieldingUpgradeRewardText,
            m_FieldingSliderImage,
            m_FieldingSliderShowingUpgradeImage,
            fieldingplus,
            fieldListParent,
            m_FieldMilestoneTemplate,
            fieldingUpgradeImages,
            {0, -190}};
}

namespace {
// The text below a skill's bar: the steps bought so far, and a hint if the skill matters little for this player.
std::string BoughtStepsText(const CQBModelPlayer& player, Skill skill, int level) {
    using enum CQBModelPlayer_EPlayerType;
    const int steps = static_cast<int>(PlayerProgress::UpgradeThresholds(player, skill).size()) - 1;
    const bool bats = player.PlayerType == Batsman || player.PlayerType == WicketKeeper, bowls = player.PlayerType == Bowler;
    const std::string bought = level == 0 ? "No step bought yet"
                                          : fmt::format("{} bought, of {}", NumberAndNoun(level, "step"), steps),
                      others = skill == Skill::Bowling && bats    ? ". Others bowl for the side"
                               : skill == Skill::Batting && bowls ? ". Others make the runs"
                                                                  : "";
    return "<color=dim>" + bought + others + "</color>";
}
} // namespace

// --- Opening the page

void CPlayerUpgradeManagement::Init() {
    VQ_UIPage::Init();
    ++PageOpenCount;
    for (const auto& popup : {upgradePopup, comingSoonPopup, editNamePopup}) Show(popup, false);
    if (m_EditNameButton) m_EditNameButton->Object().SetActive(editNamePopup && !enableNameChange);
    const auto state =
        CGameFSM::S_FSM->GetStateByTransitionEvent<CPlayerUpgradeState>(CGameState_StateEvents::PLAYER_UPGRADE_STATE);
    const int id = state ? state->LastPlayerClickID : 0;
    // whoever lacked coins and comes back from the store still wants the same steps
    const bool keepsPlan = HasUserComeBack() && id == m_currentSelectedPlayerID;
    m_currentSelectedPlayerID = id;
    _tempPlayerData = SquadPages::FindPlayer(id);
    Show(airplaneImage, false);
    SquadPages::ShowPlayer(id, m_PlayerImage, m_playerType, m_PlayerFirstName, m_PlayerLastName);
    WriteText(m_playerInfo, CGameFSM::S_FSM->getPlayerBio(id));
    WriteText(m_FillFatigueCost,
              "C " + std::to_string(CGameSettings::GetIsPlayerFatigue(id) ? CGameSettings::GetPlayerFTMoney(id) : 500));
    for (const Skill skill : PlayerProgress::AllSkills) {
        const SkillRow row = RowOf(skill);
        row.PlannedPoints = 0;
        row.IsUpgradePopupDue = false;
        const int planned = std::exchange(row.PlannedLevel, 0);
        if (!_tempPlayerData) continue;
        const int points = PlayerProgress::Points(*_tempPlayerData, skill);
        row.PlannedLevel = PlayerProgress::LevelReachedWith(*_tempPlayerData, skill, points);
        if (!keepsPlan || planned <= row.PlannedLevel) continue;
        row.PlannedLevel = planned;
        row.PlannedPoints = PlayerProgress::UpgradeThresholds(*_tempPlayerData, skill).at(static_cast<size_t>(planned)) - points;
    }
    CalculateTotalCost();
    UpdateMilestones();
    CalculateBatBowlFieldOverAll();
    if (m_Figure && _tempPlayerData) m_Figure->ShowPlayer(*_tempPlayerData);
    ShowPlayerRating();
}
Task<> CPlayerUpgradeManagement::ShowPlayerRating() {
    const Ref<CPlayerUpgradeManagement> self(this);
    const int showing = PageOpenCount;
    const auto cards = co_await SquadPages::LoadSquadCards();
    if (!self || showing != PageOpenCount) co_return;
    if (const auto* card = SquadPages::FindCard(cards, m_currentSelectedPlayerID))
        for (const auto& label : {overAll, playerOverallText}) WriteText(label, card->GetOverAllScore());
}
void CPlayerUpgradeManagement::OnGameUpdate(float a_fDeltaTime) {
    VQ_UIPage::OnGameUpdate(a_fDeltaTime);
    const bool isTired = CGameSettings::GetIsPlayerFatigue(m_currentSelectedPlayerID);
    if (m_FatigueSlider) m_FatigueSlider->SetSilently(100 - CGameSettings::GetPlayerCurrentFatigue(m_currentSelectedPlayerID));
    Show(m_Energy, isTired);
    if (replenishButton) replenishButton->Object().SetActive(isTired);
}

// --- The three skills

float CPlayerUpgradeManagement::SkillBarFill(Skill skill, int points) const {
    const auto steps = _tempPlayerData ? PlayerProgress::UpgradeThresholds(*_tempPlayerData, skill) : std::vector<int>();
    if (steps.empty() || steps.front() >= PlayerProgress::MaxSkillPoints) return 1;
    return std::clamp(static_cast<float>(points - steps.front()) /
                          static_cast<float>(PlayerProgress::MaxSkillPoints - steps.front()),
                      0.0f, 1.0f);
}
// A skill has two bars, one in front of the other: bought points and planned points. Both need the same scale, or the bought
// points could hide the planned ones.
void CPlayerUpgradeManagement::CalculateBatBowlFieldOverAll() {
    for (const Skill skill : PlayerProgress::AllSkills) {
        const SkillRow row = RowOf(skill);
        if (row.BoughtLevelBar)
            row.BoughtLevelBar->Fill = _tempPlayerData ? SkillBarFill(skill, PlayerProgress::Points(*_tempPlayerData, skill)) : 0;
        ShowPlannedUpgrade(row);
    }
}
void CPlayerUpgradeManagement::ShowPlannedUpgrade(const SkillRow& row) {
    if (!_tempPlayerData) return WriteText(row.RatingLabel, "");
    const auto& player = *_tempPlayerData;
    const int points = PlayerProgress::Points(player, row.Skill) + row.PlannedPoints;
    if (row.PlannedLevelBar) row.PlannedLevelBar->Fill = SkillBarFill(row.Skill, points);
    WriteText(row.RatingLabel, PlayerProgress::SkillRating(player, row.Skill, row.PlannedLevel));
    const int level = PlayerProgress::Level(player, row.Skill);
    std::string gains = PlayerProgress::DescribeGains(player, row.Skill, level, row.PlannedLevel);
    for (size_t at; (at = gains.find('\n')) != std::string::npos;) gains.replace(at, 1, at + 1 < gains.size() ? "   " : "");
    WriteText(row.PlannedGainsLabel, gains.empty() ? BoughtStepsText(player, row.Skill, level) : gains);
}
void CPlayerUpgradeManagement::PlanNextStep(Skill skill) {
    const auto steps = _tempPlayerData ? PlayerProgress::UpgradeThresholds(*_tempPlayerData, skill) : std::vector<int>();
    if (steps.empty()) return;
    MenuSounds::PlayClick();
    const SkillRow row = RowOf(skill);
    const int stored = PlayerProgress::Points(*_tempPlayerData, skill);
    if (stored + row.PlannedPoints > 99 || row.PlannedLevel + 1 >= std::ssize(steps)) return;
    SetPlannedSkillLevel(row, steps[static_cast<size_t>(row.PlannedLevel) + 1] - stored, row.PlannedLevel + 1, '+');
}
void CPlayerUpgradeManagement::RemovePlannedStep(Skill skill) {
    const auto steps = _tempPlayerData ? PlayerProgress::UpgradeThresholds(*_tempPlayerData, skill) : std::vector<int>();
    if (steps.empty()) return;
    MenuSounds::PlayClick();
    const SkillRow row = RowOf(skill);
    if (row.PlannedPoints < 1) return;
    const int stored = PlayerProgress::Points(*_tempPlayerData, skill);
    SetPlannedSkillLevel(row, steps[static_cast<size_t>(row.PlannedLevel) - 1] - stored, row.PlannedLevel - 1, '-');
}
void CPlayerUpgradeManagement::SetPlannedSkillLevel(const SkillRow& row, int points, int level, char sign) {
    // the number of points that are added or removed, because each point has a price
    const int change = std::abs(std::max(0, points) - row.PlannedPoints);
    row.PlannedPoints = std::max(0, points);
    row.PlannedLevel = level;
    ShowPlannedUpgrade(row);
    CalculateTotalCost();
    if (!row.Plus || !UIManager::Instance()) return;
    const Vec3 from = row.Plus->LocalPosition() + Vec3(row.FloatingPriceOffset, 0);
    UIManager::Instance()->ShowTextAnim(
        sign + std::to_string(change * PlayerProgress::PriceOfSkillPoint(*_tempPlayerData, row.Skill)), 30, from,
        from + Vec3(0, 75, 0), 0.35f, 0.2f, 0.5f);
}
void CPlayerUpgradeManagement::CalculateTotalCost() {
    upgradeCost = 0;
    if (_tempPlayerData)
        for (const Skill skill : PlayerProgress::AllSkills)
            upgradeCost += RowOf(skill).PlannedPoints * PlayerProgress::PriceOfSkillPoint(*_tempPlayerData, skill);
    WriteText(m_UpgradeCost, enablePlayerUpgrade ? PlayerProgress::ShortenCoins(upgradeCost) : "Player Upgrade");
    if (m_UpgradeButton) m_UpgradeButton->IsUsable = !enablePlayerUpgrade || upgradeCost > 0;
}
void CPlayerUpgradeManagement::UpdateMilestones() {
    if (!enablePlayerUpgrade) return;
    for (const Skill skill : PlayerProgress::AllSkills) {
        const SkillRow row = RowOf(skill);
        row.Milestones.clear();
        SquadPages::DestroyChildren(row.LevelMarkList);
        const auto steps = _tempPlayerData ? PlayerProgress::UpgradeThresholds(*_tempPlayerData, skill) : std::vector<int>();
        if (!row.LevelMarkTemplate || steps.size() < 2 || steps.back() <= steps.front()) continue;
        for (size_t k = 1; k < steps.size(); ++k) {
            const auto mark = MatchPages::AddRow(row.LevelMarkTemplate, row.LevelMarkList);
            const float part = static_cast<float>(steps[k] - steps.front()) / static_cast<float>(steps.back() - steps.front());
            const auto spot = mark->Get<Rectangle>();
            // the mark must not cover the skill's value, which is written at the left end
            spot->AnchorMin = spot->AnchorMax = {std::max(part, 0.035f), 0.5f};
            spot->Place = {0, 44};
            row.Milestones.push_back(mark);
        }
    }
}

// --- Buying

void CPlayerUpgradeManagement::OnClickUpgradeButton() {
    MenuSounds::PlayClick();
    if (!enablePlayerUpgrade) return Show(comingSoonPopup, true);
    if (!_tempPlayerData || (upgradePopup && upgradePopup->IsActive())) return;
    if (upgradeCost > CGameSettings::GetUserCurrency()) {
        SquadPages::ShowNotEnoughCoins();
        CGameSettings::SetTeamOverallValue();
        return;
    }
    const auto& player = *_tempPlayerData;
    const int id = player.m_iID;
    UpgradeOrRestPurchase order;
    order.Coins = upgradeCost;
    order.Values = {{"matchcountwithoutupgrade", 0}, {"matchcountlose", 0}};
    for (const Skill skill : PlayerProgress::AllSkills) {
        const int points =
            std::min(PlayerProgress::MaxSkillPoints, PlayerProgress::Points(player, skill) + RowOf(skill).PlannedPoints);
        order.Values[PlayerProgress::SkillPointsKey(id, skill)] = points;
        order.Values[PlayerProgress::SkillLevelKey(id, skill)] = PlayerProgress::LevelReachedWith(player, skill, points);
    }
    order.PayAndApply([self = Ref<CPlayerUpgradeManagement>(this), before = PlayerProgress::LevelsOf(player)](bool isPaid) {
        CGameSettings::SetTeamOverallValue();
        if (!self) return;
        if (!isPaid) return CGenericDB::ShowMessage("NOT UPGRADED", PlayfabManager::PaymentErrorText());
        self->ShowPaidUpgrades(before);
    });
}
void CPlayerUpgradeManagement::ShowPaidUpgrades(const PlayerProgress::Levels& before) {
    totalNumberOfUpgrades = 0;
    for (const Skill skill : PlayerProgress::AllSkills) {
        const SkillRow row = RowOf(skill);
        const int from = before[static_cast<size_t>(skill)], to = PlayerProgress::Level(*_tempPlayerData, skill);
        row.PlannedPoints = 0;
        row.PlannedLevel = to;
        row.IsUpgradePopupDue = to > from;
        totalNumberOfUpgrades += row.IsUpgradePopupDue;
        const std::string gains = PlayerProgress::DescribeGains(*_tempPlayerData, skill, from, to);
        WriteText(row.PopupGainsLabel, gains.empty() ? " " : gains);
    }
    CalculateTotalCost();
    CalculateBatBowlFieldOverAll();
    ShowPlayerRating();
    ShowNextUpgradePopup();
}
void CPlayerUpgradeManagement::ShowCompletedUpgradePopup(Skill skill) {
    const SkillRow row = RowOf(skill);
    row.IsUpgradePopupDue = false;
    WriteText(popUpHeaderText, skill == Skill::Batting   ? "BATTING UPGRADE"
                               : skill == Skill::Bowling ? "BOWLING UPGRADE"
                                                         : "FIELDING UPGRADE");
    if (row.PopupGainsLabel && battingUpgradeRewardText)
        WriteText(battingUpgradeRewardText, std::string(row.PopupGainsLabel->Text));
    Show(upgradePopup, true);
}
void CPlayerUpgradeManagement::ShowNextUpgradePopup() {
    const int left = battingUpgradeOn + bowlingUpgradeOn + fieldingUpgradeOn;
    if (left == 0) return Show(upgradePopup, false);
    WriteText(buttonText, left > 1 ? "NEXT" : "OK");
    ShowCompletedUpgradePopup(battingUpgradeOn ? Skill::Batting : bowlingUpgradeOn ? Skill::Bowling : Skill::Fielding);
}
void CPlayerUpgradeManagement::OnClickPopUpOk() {
    MenuSounds::PlayClick();
    ShowNextUpgradePopup();
}
void CPlayerUpgradeManagement::OnClickPopUpClose() { Show(comingSoonPopup, false); }

// --- Other buttons

void CPlayerUpgradeManagement::OnClickNameEditButton() {
    MenuSounds::PlayClick();
    if (enableNameChange || !editNamePopup) return;
    const auto popup = editNamePopup->Get<CPlayerNameEditManager>();
    editNamePopup->SetActive(!editNamePopup->IsActive());
    if (editNamePopup->IsActive() && popup)
        popup->LoadPlayerDetails({m_currentSelectedPlayerID, SquadPages::NameOf(m_currentSelectedPlayerID)});
}
void CPlayerUpgradeManagement::onClickReplenish() {
    MenuSounds::PlayClick();
    CGameFSM::S_FSM->ShowReplenishPopup(m_currentSelectedPlayerID);
}
void CPlayerUpgradeManagement::onClickStore() {
    MenuSounds::PlayClick();
    CGameFSM::S_FSM->ChangeToStore();
}
void CPlayerUpgradeManagement::onClickBack() {
    MenuSounds::PlayClick();
    CGameFSM::S_FSM->onPlayerUpgradeBackClick();
}

DESCRIBE(CPlayerUpgradeManagement, enablePlayerUpgrade, enableNameChange, battingSkillOverall, bowlingSkill, fieldingSkill,
         overAll, playerOverallText, m_PlayerFirstName, m_PlayerLastName, m_playerInfo, m_UpgradeCost, m_UpgradeButton,
         m_FillFatigueCost, m_PlayerImage, m_playerType, m_Figure, m_FatigueSlider, m_Energy, _cPlayerUpgradeRef,
         m_BattingSliderImage, m_BowlingSliderImage, m_FieldingSliderImage, m_BattingSliderShowingUpgradeImage,
         m_BowlingSliderShowingUpgradeImage, m_FieldingSliderShowingUpgradeImage, m_BattingPlan, m_BowlingPlan, m_FieldingPlan,
         upgradePopup, airplaneImage, comingSoonPopup, editNamePopup, replenishButton, m_EditNameButton, battingUpgradeRewardText,
         bowlingUpgradeRewardText, fieldingUpgradeRewardText, buttonText, popUpHeaderText, battingPlus, bowlingPlus, fieldingplus,
         m_BatMilestoneTemplate, m_BowlMilestoneTemplate, m_FieldMilestoneTemplate, batListParent, bowlListParent,
         fieldListParent)
DESCRIBE_ACTIONS(CPlayerUpgradeManagement, onClickBattingUpgradePlus, onClickBowlingUpgradePlus, onClickFieldingUpgradePlus,
                 onClickBattingUpgradeMinus, onClickBowlingUpgradeMinus, onClickFieldingUpgradeMinus, OnClickUpgradeButton,
                 OnClickPopUpOk, OnClickPopUpClose, OnClickNameEditButton, onClickReplenish, onClickStore, onClickBack)
DESCRIBE(CPlayerUpgrade, m_BattingSlider, m_BowlingSlider, m_FieldingSlider, m_playerInfo, m_PlayerOverall)
