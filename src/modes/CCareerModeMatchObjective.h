// What a scripted match asks for, and where it stands: for the pages that show it before play.
#pragma once

struct CMatchDataVO;
struct CTeamDataVO;

struct CLiveOpsBattingObjective { // the user bats
    std::string m_UserTeamName, m_OpponentTeamName;
    std::optional<int> m_OversFacedByUser, m_UserScore, m_UserWickets;
    std::shared_ptr<CMatchDataVO> m_UserMatcData, m_OpponentMatcData;
    std::vector<std::shared_ptr<CTeamDataVO>> batsmanList;

    CLiveOpsBattingObjective() = default;
    CLiveOpsBattingObjective(std::shared_ptr<CMatchDataVO> user, std::shared_ptr<CMatchDataVO> opponent, std::optional<int> overs,
                             std::optional<int> score, std::optional<int> wickets, const std::string& userBattingScore);
    std::shared_ptr<CTeamDataVO> GetStriker() const; // these three: none when nobody is placed
    std::shared_ptr<CTeamDataVO> GetNonStriker() const;
    std::shared_ptr<CTeamDataVO> GetCurrentBowler() const;
    std::optional<float> GetCurrentRunRate() const;
};
struct CLiveOpsBowlingObjective { // the user bowls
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
    int m_LeftSideFlag = 0, m_RightSideFlag = 0;                         // the user's side and the other
    std::shared_ptr<CLiveOpsBattingObjective> m_LiveOpsBattingObjective; // at most one of the two
    std::shared_ptr<CLiveOpsBowlingObjective> m_LiveOpsBowlingObjective;

    CCareerModeMatchObjective() = default;
    CCareerModeMatchObjective(std::string title, std::string description, std::string objective, int userTeamId,
                              int opponentTeamId);
};
