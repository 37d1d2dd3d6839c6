// The objective and the current score of a scripted match, for the pages that show them before play.
#pragma once

struct CMatchDataVO;
struct CTeamDataVO;

struct CLiveOpsBattingObjective { // for a match in which the user bats
    std::string m_UserTeamName, m_OpponentTeamName;
    std::optional<int> m_OversFacedByUser, m_UserScore, m_UserWickets;
    std::shared_ptr<CMatchDataVO> m_UserMatcData, m_OpponentMatcData;
    std::vector<std::shared_ptr<CTeamDataVO>> batsmanList;

    CLiveOpsBattingObjective() = default;
    CLiveOpsBattingObjective(std::shared_ptr<CMatchDataVO> user, std::shared_ptr<CMatchDataVO> opponent, std::optional<int> overs,
                             std::optional<int> score, std::optional<int> wickets, const std::string& userBattingScore);
    // Each of these three functions returns null until the match has such a player.
    std::shared_ptr<CTeamDataVO> GetStriker() const;
    std::shared_ptr<CTeamDataVO> GetNonStriker() const;
    std::shared_ptr<CTeamDataVO> GetCurrentBowler() const;
    std::optional<float> GetCurrentRunRate() const;
};
struct CLiveOpsBowlingObjective { // for a match in which the user bowls
    std::string m_UserTeamName, m_OpponentTeamName;
    std::optional<int> m_OversFacedByOpponent, m_OpponentScore, m_OpponentWickets, m_UserBowlerOrder;
    std::shared_ptr<CMatchDataVO> m_UserMatcData, m_OpponentMatcData;

    CLiveOpsBowlingObjective() = default;
    CLiveOpsBowlingObjective(std::shared_ptr<CMatchDataVO> user, std::shared_ptr<CMatchDataVO> opponent, std::optional<int> overs,
                             std::optional<int> score, std::optional<int> wickets);
    std::shared_ptr<CTeamDataVO> GetStriker() const;
    std::shared_ptr<CTeamDataVO> GetNonStriker() const;
    std::shared_ptr<CTeamDataVO> GetCurrentBowler() const;
    std::optional<float> GetCurrentRunRate() const;
};

struct CCareerModeMatchObjective {
    std::string m_MatchTitle, m_MatchDescription, m_MatchObjective;
    int m_LeftSideFlag = 0, m_RightSideFlag = 0; // ids of the teams whose flags are shown: the user's and the opponent's
    // a scripted match has one of these two objectives, a complete match of the career has neither
    std::shared_ptr<CLiveOpsBattingObjective> m_LiveOpsBattingObjective;
    std::shared_ptr<CLiveOpsBowlingObjective> m_LiveOpsBowlingObjective;

    CCareerModeMatchObjective() = default;
    CCareerModeMatchObjective(std::string title, std::string description, std::string objective, int userTeamId,
                              int opponentTeamId);
};
