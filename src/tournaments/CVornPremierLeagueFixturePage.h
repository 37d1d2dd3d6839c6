#pragma once
#include "foundation/VQ_UIPage.h"

class CVornPremierLeagueFixturePage : public VQ_UIPage {
public:
    void OnNextClickFromPlayerSelection(); // starts the league's current match
};
