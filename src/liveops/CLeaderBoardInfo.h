// The leaderboard of an event, and the mail about it.
#pragma once

struct CLeaderBoardStripData { // a team's row on the leaderboard
    int m_TeamID = 0, m_TeamRank = 0;
    std::string m_TeamName;
    int m_TeamMatchesPlayed = 0, m_TeamPoints = 0;
};
struct CMailData {
    std::string m_EmailID, m_Subject, m_MailBody;
    const std::string& p_MailBody() const { return m_MailBody; }
    void SetP_MailBody(std::string text) { m_MailBody = std::move(text); }
};
struct CLeaderBoardInfo { // requests rankings of an event from the server
    static void GetInfoCurrentEvent();
    static void GetInfo(const std::string& leaderboard);
};
