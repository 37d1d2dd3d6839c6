// Constants of the events' tournament, and its statistics, which last until the game is closed.
#pragma once

namespace EventConstants {
inline constexpr int WDS_MAX_TEAMS = 14, WDS_MAX_OVERS = 2, WDS_MAX_POWERPLAY_OVERS = 1;
inline constexpr int WDS_COACH_BUFF_ATTRIBUTES_BATTING = 15, WDS_COACH_BUFF_ATTRIBUTES_BOWLING = 20;
inline constexpr int REPLAY_MATCH_COST = 20;
inline constexpr int REPLAY_BASE_COST_GROUP = 20, REPLAY_BASE_COST_QUATERFINAL = 25, REPLAY_BASE_COST_SEMIFINAL = 35,
                     REPLAY_BASE_COST_FINAL = 45;
inline constexpr int REPLAY_MAX_BASE_COST_GROUP = 110, REPLAY_MAX_BASE_COST_QUATERFINAL = 120,
                     REPLAY_MAX_BASE_COST_SEMIFINAL = 130, REPLAY_MAX_BASE_COST_FINAL = 140;
inline constexpr int COACH_BUFF_COST_BATTING = 50, COACH_BUFF_COST_BOWLING = 40;
inline constexpr int REWARD_MATCH_WIN_SILVER = 20, REWARD_TOURNAMENT_WIN_GOLD = 0, REWARD_TOURNAMENT_WIN_SILVER = 180,
                     REWARD_MEGAWIN_GOLD = 700, REWARD_MEGAWIN_SILVER = 800;
inline constexpr float REWARD_MATCH_WIN_CARD_PROBABILITY = 0.2f, REWARD_TOURMANENT_WIN_CARD_PROBABILITY = 0;
inline constexpr bool SHOW_TOP_XP = true;
// The number of a match tells its stage in the tournament.
inline constexpr int GROUP_MATCH_MIN = 900, GROUP_MATCH_MAX = 999, QUALIFIER_MATCH_MIN = 100, QUALIFIER_MATCH_MAX = 105,
                     SEMI_FINAL_MATCH_MIN = 200, SEMI_FINAL_MATCH_MAX = 205, FINAL_MATCH_MIN = 300, FINAL_MATCH_MAX = 301;
} // namespace EventConstants

struct EventValues { // bonus for the AI's team, which grows from stage to stage
    static inline int AI_TEAM_BUFF_QUALIFIERS_BATTING = 5, AI_TEAM_BUFF_QUALIFIERS_BOWLING = 5,
                      AI_TEAM_BUFF_SEMI_FINALS_BATTING = 10, AI_TEAM_BUFF_SEMI_FINALS_BOWLING = 10,
                      AI_TEAM_BUFF_FINALS_BATTING = 15, AI_TEAM_BUFF_FINALS_BOWLING = 15;
};

struct EventSessionVars {
    static inline std::string MATCH_TOP_DP;
    static inline int MATCH_MY_DP = 0, MATCH_REWARDED_CARDS = 0, MATCH_REWARDED_SILVER = 0, MATCH_REWARDED_GOLD = 0;
    static inline int TOURNAMENT_REWARDED_CARDS = 0, TOURNAMENT_REWARDED_SILVER = 0, TOURNAMENT_REWARDED_GOLD = 0;
    static inline int MEGA_TOURNAMENT_REWARDED_CARDS = 0, MEGA_TOURNAMENT_REWARDED_SILVER = 0, MEGA_TOURNAMENT_REWARDED_GOLD = 0;
    static inline int REPLAY_COUNT = 0;
    static inline int PREV_COUNTRY_ID = 0; // the team that the user played before the tournament was restarted
};
