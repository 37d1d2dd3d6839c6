#pragma once
#include "tournaments/FixturePages.h"

// The page of the Vorn Premier League. Before each match the user watches an advert and chooses the squad.
class CVornPremierLeagueFixturePage : public CBaseRoundRobinFixturePage {
public:
    CVornPremierLeagueFixturePage() : CBaseRoundRobinFixturePage(Tournaments::Mode::VornPremierLeagure) {}
    void OnPlayClick() override;
    void OnWatchAdComplete(bool isWatched);
    void OnNextClickFromPlayerSelection(); // starts the next match of the league
};
