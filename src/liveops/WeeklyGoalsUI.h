// The weekly goals on the main menu, and the popup for unclaimed rewards of an earlier week.
#pragma once
#include "platform/core/Routine.h"

class Label;
class Picture;
struct WeeklyGoal;

class WeeklyGoalsTab : public Behaviour { // the row of one goal
public:
    static constexpr const char *BATTING_ICON_NAME = "batting_icon", *BOWLING_ICON_NAME = "bowling_icon",
                                *PLAY_ICON_NAME = "play_icon";
    Ref<Label> _GoalText, _ProgressText, _ClaimButtonText, _InProgressButtonText;
    Ref<Picture> _Slider, _Icon;
    Ref<SceneObject> _InProgressObj, _ClaimObj, _ClaimedObj; // one for each state of the goal; only one of them is visible
    std::shared_ptr<const struct Sprite> _BattingIcon, _BowlingIcon, _PlayIcon, _WinIcon;
    Colour _GreyFillBar, _GreenFillBar, _YellowFillBar; // colours of the bar: reward claimed, goal in progress, goal reached
    std::function<void(const std::string&)> ClaimReward;
    std::shared_ptr<WeeklyGoal> weeklyGoal;

    void SetData(std::shared_ptr<WeeklyGoal> goal);
    std::shared_ptr<const struct Sprite> GetIconSprite(std::string_view name) const;
    void UpdateGoalStatus();
    void OnGoalProgress();
    void OnClaimButtonClicked();
};

class WeeklyGoalsUI : public Behaviour {
public:
    Ref<SceneObject> m_Button, m_Badge, m_Panel; // m_Panel opens on top of the main menu
    Ref<Label> m_BadgeText, _TimerText;
    Ref<SceneObject> _MenuTabTemplate, m_Rows;
    std::vector<Ref<WeeklyGoalsTab>> menuTabs;
    bool canUpdateTimer = false;

    static Ref<WeeklyGoalsUI> Find();
    void Initialize();
    void DisplayProgress(const WeeklyGoal& goal);
    void HideMenuTab();
    void UpdateTimer();
    void RefreshTimer();
    static std::string FormatTimeLeft(int64_t seconds); // such as "02 D : 05 HR"
    void ClaimReward(const std::string& rewardId);
    void OnOpenClicked();
    void OnCloseClicked();

protected:
    void OnEnable() override { UpdateTimer(); }

private:
    void UpdateBadge();
    Routine CountDown();
    RoutineHandle Timer;
};

class WeeklyGoalsRewardPopUp : public Behaviour {
public:
    struct RewardTab {
        Ref<SceneObject> go;
        Ref<Label> text;
    };
    Ref<SceneObject> m_Panel, m_Rows, _RewardTemplete;
    std::vector<RewardTab> rewardTabs;

    void CreateTabs();
    void OnClaimUnclaimedRewards();
};
