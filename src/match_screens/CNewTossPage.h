#pragma once
#include "foundation/VQ_UIPage.h"

class CNewTossPage : public VQ_UIPage {
public:
    bool m_IsFadeOutEffectCompleted = false;
};
