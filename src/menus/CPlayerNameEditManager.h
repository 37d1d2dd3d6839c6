#pragma once
#include "economy/PlayerCard.h"
#include "menus/CPlayerUpgradeManagement.h"

// The popup in which the user gives one of his players another name.
class CPlayerNameEditManager : public CPlayerUpgradeManagement {
public:
    void LoadPlayerDetails(const PlayerCard& card);
};
