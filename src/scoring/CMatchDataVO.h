// What the score keeper writes down: a record for each side, each of its players and each ball.
#pragma once
#include "data/CGameSettingsEnums.h"

class CQBModelPlayer;

struct CTeamDataVO { // one player's line
    std::shared_ptr<CQBModelPlayer> m_ModelPlayer;
    CGameSettings_EWicketType m_WicketType{};
    int16_t m_RunsScored = 0, m_Fours = 0, m_Sixes = 0;
    bool m_bStillToBat = true;
    int16_t m_BallsFaced = 0;
    int m_WicketTakerFielderId = 0, m_WicketTakerBowlerId = 0;
    std::string m_WicketTakerFielderName, m_WicketTakerBowlerName, m_WicketString;
    int16_t m_BallsBowled = 0, m_WicketsGained = 0, m_RunsGiven = 0, m_NoBall = 0, m_WideBall = 0, m_ByeRuns = 0;
    int16_t m_BattingIndex = 12, m_BowlingIndex = 12; // until he has his place
};

struct CMatchDataVO { // one side
    int m_TeamId = 0;
    std::string m_TeamFullName, m_TeamName;
    bool m_bIsBatting = false;
    int16_t m_BallsBowled = 0, m_TotalScore = 0;
    float m_CurrentRunRate = 0, m_RequiredRunRate = 0;
    int m_CurrentStrikerId = 0, m_CurrentNonStrikerId = 0, m_CurrentBowlerId = -1;
    bool isNextBowlerSelected = false;
    int16_t m_TotalWickets = 0, m_TotalExtras = 0;
    std::vector<std::shared_ptr<CTeamDataVO>> m_TeamData;
    std::string m_strDressName, m_FOW;
    int m_TeamOverAllStrength = 0;
    int16_t lastBattingIndex = 0, lastBowlingIndex = 0, BattingReview = 1, BowlingReview = 1;
    int16_t noOfMaidenOvers = 0, noOfHattricks = 0;
    bool isInningsDeclared = false;
};

struct CBallDataVO { // one ball
    int16_t m_BallId = 0, m_RunsScored = -1;
    CGameSettings_EWicketType m_Wicket{};
    CGameSettings_EBallType m_BallType{};
    int m_TeamId = 0, m_BatsmanId = 0, m_BowlerId = 0;
};
