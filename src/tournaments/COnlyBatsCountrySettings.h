// The targets and rewards of "Only Batting", a series in which the user bats against one country after the other.
#pragma once
#include "flow/PageStates.h"
#include "platform/storage/Storage.h"

// Holds a table of fourteen opponents, each with a target, a level, a reward and a smaller reward
// for a replay, and combines it with the wins stored in the preferences. Creating a
// COnlyBatsCountrySettings reads those wins, so the object is a snapshot of that moment. The page
// state at the end does not use the table; it only reacts when its page has loaded.
class VQ_UIPage;

struct COnlyBatsCountrySettings {
    // Levels count from 0 without gaps. The reward is 15 * (level + 1) and the replay reward 5 *
    // (level + 1): level 4 gives 75 and 25.
    int UAE_TARGET = 19, Uae_Level = 0, Uae_reward = 15, Uae_replayreward = 5;
    int SCOTLAND_TARGET = 22, Scotland_Level = 1, Scotland_reward = 30, Scotland_replayreward = 10;
    int IRELAND_TARGET = 26, Ireland_Level = 2, Ireland_reward = 45, Ireland_replayreward = 15;
    int AFGHANISTAN_TARGET = 31, Afghanistan_Level = 3, Afghanistan_reward = 60, Afghanistan_replayreward = 20;
    int ZIMBABWE_TARGET = 36, Zimbabwe_Level = 4, Zimbabwe_reward = 75, Zimbabwe_replayreward = 25;
    int BANGLADESH_TARGET = 43, Bangladesh_Level = 5, Bangladesh_reward = 90, Bangladesh_replayreward = 30;
    int WESTINDIES_TARGET = 50, WestIndies_Level = 6, WestIndies_reward = 105, WestIndies_replayreward = 35;
    int NEWZEALAND_TARGET = 59, Newzealand_Level = 7, Newzealand_reward = 120, Newzealand_replayreward = 40;
    int PAKISTAN_TARGET = 69, Pakistan_Level = 8, Pakistan_reward = 135, Pakistan_replayreward = 45;
    int ENGLAND_TARGET = 81, England_Level = 9, England_reward = 150, England_replayreward = 50;
    int SHRILANKA_TARGET = 95, Shrilanka_Level = 10, Srilanka_reward = 165, Shrilanka_replayreward = 55;
    int INDIA_TARGET = 111, India_Level = 11, India_reward = 180, India_replayreward = 60;
    int AUSTRALIA_TARGET = 131, Australia_Level = 12, Australia_reward = 195, Australia_replayreward = 65;
    // The last country leaves the pattern: its reward is 1500 instead of 210, while its replay
    // reward of 70 still follows it.
    int SOUTHAFRICA_TARGET = 153, SouthAfrica_Level = 13, SouthAfrica_reward = 1500, SouthAfrica_replayreward = 70;

    // 1 if the user has beaten this country
    int UAE_WON = Preferences::Get("uae_won", 0);
    // The default of 0 means not beaten. These values do not follow later changes to the
    // preferences; a new object is needed to see them.
    int SCOTLAND_WON = Preferences::Get("scotland_won", 0);
    int IRELAND_WON = Preferences::Get("ireland_won", 0);
    int AFGHANISTAN_WON = Preferences::Get("afghanistan_won", 0);
    int ZIMBABWE_WON = Preferences::Get("zimbabwe_won", 0);
    int BANGLADESH_WON = Preferences::Get("bangladesh_won", 0);
    int WESTINDIES_WON = Preferences::Get("westindies_won", 0);
    int NEWZEALAND_WON = Preferences::Get("newzealand_won", 0);
    int PAKISTAN_WON = Preferences::Get("pakistan_won", 0);
    int ENGLAND_WON = Preferences::Get("england_won", 0);
    // The key's spelling is part of the stored data: changing it would make an earlier win read as
    // 0.
    int SHRILANKA_WON = Preferences::Get("shrilanka_won", 0);
    int INDIA_WON = Preferences::Get("india_won", 0);
    int AUSTRALIA_WON = Preferences::Get("australia_won", 0);
    int SOUTHAFRICA_WON = Preferences::Get("southafrica_won", 0);
};

class COnlyBattingTournamentMapState : public CPageState {
public:
    COnlyBattingTournamentMapState();
    void OnPageLoaded(Ref<VQ_UIPage> page);
};
