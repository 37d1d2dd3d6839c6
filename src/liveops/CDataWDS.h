#pragma once

struct COvers;
enum class CWorldTourTeam_EMatchStatus;

// Callbacks that a match calls when an innings or an over begins or ends. GotoTossState starts a match between two fixed teams,
// from the developers' console.
struct CDataWDS {
    static inline int m_UserTeamId = 40009, m_opponentTeamId = 40010;
    static inline int16_t m_NumberOfOver = 5, m_PowerPlayOver = 2;
    static std::shared_ptr<COvers> m_Covers;

    static void GotoTossState();
    static void OnFirstIningStart() {}
    static void OnFirstInningComplete(); // called before the second and the fourth innings
    static void OnOverComplete() {}
    static void OnBatsmanExit() {}
    static void OnSecondIningComplete();
    static void OnMatchComplete(CWorldTourTeam_EMatchStatus result);
};
