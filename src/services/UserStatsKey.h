#pragma once

// The player's statistics. Their names on the backend are the names of these constants.
enum class UserStatsKey {
    TOTAL_MATCHES_PLAYED_QM,
    MATCHES_WON_QM,
    TOTAL_RUNS_QM,
    HIGHEST_RUNS_QM,
    TOTAL_WICKETS_QM,
    TOTAL_BALLS_FACED_QM,
    MAIDEN_OVERS_QM,
    HATTRICKS_QM,
    TOTAL_MATCHES_PLAYED_MP,
    MATCHES_WON_MP,
    TOTAL_RUNS_MP,
    HIGHEST_RUNS_MP,
    TOTAL_WICKETS_MP,
    TOTAL_BALLS_FACED_MP,
    MAIDEN_OVERS_MP,
    HATTRICKS_MP
};
