#pragma once
#include "foundation/VQ_UIPage.h"

class Label;

class CRewardDB : public VQ_UIPage { // ends a career match that was won
public:
    Ref<Label> m_Headline, m_Title, m_Objective, m_Reward;
    void Init() override;
    void OnOkClick();
    // Out of the match and its ground; "next" opens the screen that follows.
    static void LeaveMatch(std::function<void()> next);
};
