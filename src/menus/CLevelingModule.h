// The user's experience and level.
#pragma once
#include "foundation/CObjectBehaviour.h"

class CLevelingModule : public CObjectBehaviour {
public:
    int m_iLevel = 0;
    int GameXP() const;
    void AddXP(int xp);
};
