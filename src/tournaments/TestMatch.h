#pragma once
#include "modes/QuickMatch.h"

// The page that sets up a test match: the two teams and the number of overs in a day.
class TestMatch : public QuickMatch {
public:
    void Init() override;
    void ActivateOnInit() override;
    void OnNextButtonClicked();
    static GoOnObstacle GoOn(const UnfinishedMatch& match);
    // Child 1 of the toggle is its label for "off", child 2 the one for "on".
    void ChangeLableOfToggle(Ref<Toggle> toggle);

protected:
    std::span<const COvers> MatchLengths() const override;
    bool CanPlayCheapestWithoutCoins() const override { return false; }
};
