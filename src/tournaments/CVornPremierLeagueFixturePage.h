#pragma once
#include "tournaments/FixturePages.h"

class CVornPremierLeagueFixturePage : public CBaseRoundRobinFixturePage { // an advert opens each match, then the squad is chosen
public:
    CVornPremierLeagueFixturePage() : CBaseRoundRobinFixturePage(Tournaments::Mode::VornPremierLeagure) {}
    void OnPlayClick() override;
    void OnWatchAdComplete(bool isWatched);
    void OnNextClickFromPlayerSelection(); // starts the league's current match
};
