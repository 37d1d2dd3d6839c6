#include "liveops/WeeklyGoalsUI.h"
#include "flow/CGameFSM.h"
#include "liveops/WeeklyGoalsManager.h"
#include "match_screens/MatchPages.h"
#include "menus/SquadPages.h"
#include "platform/assets/Assets.h"
#include "platform/core/Describe.h"
#include "platform/core/Scenes.h"
#include "platform/interface/Interface.h"
#include "platform/rendering/Rendering.h"
#include "presentation/MenuSounds.h"
#include <fmt/format.h>

using MatchPages::Show, MatchPages::WriteText;

namespace {
constexpr int64_t Minute = 60, Hour = 60 * Minute, Day = 24 * Hour;
}

void WeeklyGoalsTab::SetData(std::shared_ptr<WeeklyGoal> goal) {
    if (!goal) return;
    weeklyGoal = std::move(goal);
    WriteText(_GoalText, weeklyGoal->Text());
    WriteText(_ClaimButtonText, "+" + std::to_string(weeklyGoal->rewardGC));
    WriteText(_InProgressButtonText, weeklyGoal->rewardGC);
    if (_Icon) _Icon->Shown = GetIconSprite(weeklyGoal->iconName);
    OnGoalProgress();
}
std::shared_ptr<const Sprite> WeeklyGoalsTab::GetIconSprite(std::string_view name) const {
    return name == BATTING_ICON_NAME   ? _BattingIcon
           : name == BOWLING_ICON_NAME ? _BowlingIcon
           : name == PLAY_ICON_NAME    ? _PlayIcon
                                       : _WinIcon;
}
void WeeklyGoalsTab::OnGoalProgress() {
    WriteText(_ProgressText, fmt::format("({0}/{1})", weeklyGoal->progressCount, weeklyGoal->targetCount));
    if (_Slider)
        _Slider->Fill = static_cast<float>(weeklyGoal->progressCount) / static_cast<float>(std::max(1, weeklyGoal->targetCount));
    UpdateGoalStatus();
}
void WeeklyGoalsTab::UpdateGoalStatus() {
    const bool isClaimed = weeklyGoal->rewardClaimed, isReached = weeklyGoal->goalCompleted;
    Show(_ClaimedObj, isClaimed);
    Show(_ClaimObj, isReached && !isClaimed);
    Show(_InProgressObj, !isReached && !isClaimed);
    if (_Slider) _Slider->Tint = isClaimed ? _GreyFillBar : isReached ? _YellowFillBar : _GreenFillBar;
}
void WeeklyGoalsTab::OnClaimButtonClicked() {
    MenuSounds::PlayClick();
    if (ClaimReward) ClaimReward(weeklyGoal->rewardID);
    UpdateGoalStatus();
}

Ref<WeeklyGoalsUI> WeeklyGoalsUI::Find() { return FindOnlyOneInScenes<WeeklyGoalsUI>(); }
void WeeklyGoalsUI::Initialize() {
    SquadPages::DestroyChildren(m_Rows);
    menuTabs.clear();
    const auto manager = WeeklyGoalsManager::Instance;
    if (!manager || !manager->initialized) return HideMenuTab();
    for (const auto& goal : manager->weeklyGoals) {
        const auto row = MatchPages::AddRow<WeeklyGoalsTab>(_MenuTabTemplate, m_Rows);
        row->Object().Name = goal->goalID;
        row->SetData(goal);
        row->ClaimReward = [this](const std::string& reward) { ClaimReward(reward); };
        menuTabs.push_back(row);
    }
    Show(m_Button, true);
    UpdateBadge();
    canUpdateTimer = true;
}
void WeeklyGoalsUI::UpdateBadge() {
    const int count = WeeklyGoalsManager::Instance ? WeeklyGoalsManager::Instance->CountUnclaimedRewards() : 0;
    Show(m_Badge, count > 0);
    WriteText(m_BadgeText, count);
}
void WeeklyGoalsUI::DisplayProgress(const WeeklyGoal& goal) {
    for (const auto& row : menuTabs)
        if (row && row->weeklyGoal->goalID == goal.goalID) row->OnGoalProgress();
    UpdateBadge();
}
void WeeklyGoalsUI::HideMenuTab() {
    Show(m_Button, false);
    Show(m_Panel, false);
}

void WeeklyGoalsUI::UpdateTimer() {
    if (!Timer) Timer = Run(CountDown());
}
Routine WeeklyGoalsUI::CountDown() {
    for (;; co_await RealSeconds(1))
        if (canUpdateTimer) RefreshTimer();
}
void WeeklyGoalsUI::RefreshTimer() {
    const int64_t left = WeeklyGoalsManager::Instance->endDate.Seconds - CGameFSM::S_FSM->GetCurrentServerTime().Seconds;
    if (left <= 0)
        canUpdateTimer = false;
    else
        WriteText(_TimerText, FormatTimeLeft(left));
}
std::string WeeklyGoalsUI::FormatTimeLeft(int64_t seconds) {
    if (seconds >= Day) return fmt::format("{:02} D : {:02} HR", seconds / Day, seconds % Day / Hour);
    if (seconds < Hour) return fmt::format("{:02} MIN : {:02} SEC", seconds / Minute, seconds % Minute);
    return fmt::format("{:02} HR : {:02} MIN", seconds / Hour, seconds % Hour / Minute);
}

void WeeklyGoalsUI::ClaimReward(const std::string& rewardId) {
    WeeklyGoalsManager::Instance->ClaimReward(rewardId);
    UpdateBadge();
}
void WeeklyGoalsUI::OnOpenClicked() {
    MenuSounds::PlayClick();
    Initialize(); // fills the rows again, because the user may have renamed a player
    Show(m_Panel, true);
}
void WeeklyGoalsUI::OnCloseClicked() {
    MenuSounds::PlayClick();
    Show(m_Panel, false);
}

void WeeklyGoalsRewardPopUp::CreateTabs() {
    SquadPages::DestroyChildren(m_Rows);
    rewardTabs.clear();
    const auto& progress = WeeklyGoalsManager::Instance->progression;
    if (!progress) return;
    for (const auto& entry : progress->goals) {
        if (!entry.IsRewardUnclaimed()) continue;
        const auto object = MatchPages::AddRow(_RewardTemplete, m_Rows);
        const auto texts = object->InChildren<Label>();
        rewardTabs.push_back({object, texts.empty() ? Ref<Label>() : texts.front()});
        WriteText(rewardTabs.back().text, WeeklyGoalsManager::GetRewardGC(entry.rewardID));
    }
    Show(m_Panel, true);
}
void WeeklyGoalsRewardPopUp::OnClaimUnclaimedRewards() {
    MenuSounds::PlayClick();
    WeeklyGoalsManager::Instance->ClaimUnclaimedRewards();
    SquadPages::DestroyChildren(m_Rows);
    rewardTabs.clear();
    Show(m_Panel, false);
}

DESCRIBE(WeeklyGoalsTab, _GoalText, _ProgressText, _ClaimButtonText, _InProgressButtonText, _Slider, _Icon, _InProgressObj,
         _ClaimObj, _ClaimedObj, _BattingIcon, _BowlingIcon, _PlayIcon, _WinIcon, _GreyFillBar, _GreenFillBar, _YellowFillBar)
DESCRIBE(WeeklyGoalsUI, m_Button, m_Badge, m_Panel, m_BadgeText, _TimerText, _MenuTabTemplate, m_Rows)
DESCRIBE(WeeklyGoalsRewardPopUp, m_Panel, m_Rows, _RewardTemplete)
DESCRIBE_ACTIONS(WeeklyGoalsTab, OnClaimButtonClicked)
DESCRIBE_ACTIONS(WeeklyGoalsUI, OnOpenClicked, OnCloseClicked)
DESCRIBE_ACTIONS(WeeklyGoalsRewardPopUp, OnClaimUnclaimedRewards)
