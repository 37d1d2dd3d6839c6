#pragma once
#include "modes/QuickMatch.h"

// Where a test match is set up: both sides, and how many overs a day has.
class TestMatch : public QuickMatch {
public:
    void Init() override;
    void ActivateOnInit() override;
    void OnNextButtonClicked();
    void ChangeLableOfToggle(Ref<Toggle> toggle); // its second child is the label for off, the third for on

protected:
    std::span<const COvers> Lengths() const override;
    bool IsFreeForThePoor() const override { return false; }
};
