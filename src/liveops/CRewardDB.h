#pragma once
#include "foundation/VQ_UIPage.h"

class Label;

class CRewardDB : public VQ_UIPage { // the page that follows a career match that was won
public:
    Ref<Label> m_Headline, m_Title, m_Objective, m_Reward;
    void Init() override;
    void OnOkClick();
    // Unloads the match and its ground, then calls `next`, which opens the following screen. After a career match the career's
    // map opens instead, and `next` is not called.
    static void LeaveMatch(std::function<void()> next);
};
