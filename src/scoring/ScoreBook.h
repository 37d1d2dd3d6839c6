// What the balls of the running match have brought. Whoever books one changes nothing else in the score keeper.
#pragma once

struct CBallDataVO;
struct CMatchDataVO;
struct CPartnership;

struct ScoreBook {
    using Side = std::shared_ptr<CMatchDataVO>;
    using Symbols = std::vector<std::string>; // a text for each ball of an over: "4", "WK", "1WD", "NB"

    // The lists are shared with the match's snapshot.
    std::shared_ptr<std::vector<std::shared_ptr<CBallDataVO>>> m_BallDataVO; // of the current bowler's spell
    Side m_UserMatchData, m_OpponentMatchData;                               // online: of the room's master and of his guest
    std::shared_ptr<Symbols> m_CurrentOverData = std::make_shared<Symbols>();
    std::shared_ptr<std::vector<std::shared_ptr<CPartnership>>> m_lstOfPartnership;
    std::string m_CurrentRunRate = "0", m_TargetRunRate = "0";        // as shown
    bool m_NewBallDataAdded = false;                                  // since the last delivery was set up
    bool m_XpFlag25 = false, m_XpFlag50 = false, m_XpFlag100 = false; // what the partnership has earned
    int hatrickCounterAtBall = -1;
    int16_t m_RowBefore = 0;   // the bowler's wickets in a row before the last ball, which a review may judge anew
    bool m_IsForeseen = false; // the last ball has only been noted: it earns nothing yet, and nobody talks of it

    ScoreBook Copy() const; // into which balls can be booked without changing this one
};
