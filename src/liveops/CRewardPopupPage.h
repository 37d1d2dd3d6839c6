#pragma once
#include "foundation/VQ_UIPage.h"

enum class eMatchCompletionMode {
    AcademyNodeComplete,
    AcademyChapterComplete,
    TwoOverQuickMatch,
    FiveOverQuickMatch,
    TenOverQuickMatch
};

class CRewardPopupPage : public VQ_UIPage { // what a won match brings
public:
    eMatchCompletionMode m_MatchCompletionMode{};
};
