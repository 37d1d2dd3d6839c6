// One team of a match that starts in the middle (a scenario): its score so far and the statistics of its players
#pragma once

class CQBModelPlayer;
enum class CGameSettings_EWicketType;
enum class CGameSettings_eBallPitchingRegion;
enum class CQBModelPlayer_EBowlerType;

struct CCareerModeTeamDataVO {
    int m_Id = 0;
    std::shared_ptr<CQBModelPlayer> m_ModelPlayer;
    CGameSettings_EWicketType m_WicketType{};
    int16_t m_RunsScored = 0, m_BallsBowled = 0, m_BallsFaced = 0;
    std::string m_WicketString;
    int16_t m_RunsGiven = 0, m_Overs = 0, m_WicketsGained = 0;
};

struct CCareerModeMatchDataVO {
    int m_TeamId = 0;
    std::string m_TeamFullName, m_TeamName, m_strDressName;
    bool m_bIsBatting = false;
    int16_t m_BallsBowled = 0, m_TotalScore = 0;
    int m_StrikerNumber = 0, m_NonStrikerNumber = 0; // positions in `m_TeamData`, counted from 1
    int m_CurrentStrikerId = 0, m_CurrentNonStrikerId = 0;
    std::vector<CQBModelPlayer_EBowlerType> m_AiBowlerTypeList;
    std::vector<int> m_AiBowlingSequence;
    int m_CurrentBowlerId = -1;
    CQBModelPlayer_EBowlerType m_CurrentBowlerType{};
    bool m_UseFixedPitchRegion = false;
    CGameSettings_eBallPitchingRegion m_PitchRegion{};
    int16_t m_TotalWickets = 0;
    std::vector<CCareerModeTeamDataVO> m_TeamData;
};
