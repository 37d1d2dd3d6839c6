#include "tournaments/CVornPremierLeagueFixturePage.h"

void CVornPremierLeagueFixturePage::OnNextClickFromPlayerSelection() { NOT_BUILT(); }
