#pragma once

class CQBModelPlayer;
enum class CGameSettings_EWicketType;

struct CTeamDataVO {                                   // one player's line on the scorecard
    static constexpr int16_t IndexNotYetAssigned = 12; // batting or bowling index of a player who has not batted or bowled yet

    std::shared_ptr<CQBModelPlayer> m_ModelPlayer; // this match's own copy of the player
    CGameSettings_EWicketType m_WicketType{};
    int16_t m_RunsScored = 0, m_Fours = 0, m_Sixes = 0;
    bool m_bStillToBat = true;
    int16_t m_BallsFaced = 0;
    int m_WicketTakerFielderId = 0;
    std::string m_WicketTakerFielderName;
    int m_WicketTakerBowlerId = 0;
    std::string m_WicketTakerBowlerName;
    std::string m_WicketString; // such as "c SMITH b JONES"

    int16_t m_BallsBowled = 0, m_WicketsGained = 0;
    int16_t m_RunsGiven = 0; // includes byes
    int16_t m_NoBall = 0, m_WideBall = 0, m_ByeRuns = 0;
    int16_t m_BattingIndex = 0, m_BowlingIndex = 0;

    const std::shared_ptr<CQBModelPlayer>& ModelPlayer() const { return m_ModelPlayer; }
    void SetModelPlayer(std::shared_ptr<CQBModelPlayer> player) { m_ModelPlayer = std::move(player); }
    void setData(const CTeamDataVO& data); // also copies the player
};
