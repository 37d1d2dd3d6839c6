// The records that a ball of the running match can change. Booking a ball changes nothing else in the score manager.
#pragma once

struct CBallDataVO;
struct CMatchDataVO;
struct CPartnership;

struct ScoreBook {
    using Side = std::shared_ptr<CMatchDataVO>;
    using BallSymbols = std::vector<std::string>; // a text for each ball of an over: "4", "WK", "1WD", "NB"

    // `CMatchData`, which is saved, shares these lists.
    std::shared_ptr<std::vector<std::shared_ptr<CBallDataVO>>> m_BallDataVO; // the balls since the current bowler came on
    Side m_UserMatchData, m_OpponentMatchData; // in an online match: teams of the room's master and of the guest
    std::shared_ptr<BallSymbols> m_CurrentOverData = std::make_shared<BallSymbols>();
    std::shared_ptr<std::vector<std::shared_ptr<CPartnership>>> m_lstOfPartnership;
    std::string m_CurrentRunRate = "0", m_TargetRunRate = "0"; // texts for the scoreboard
    bool m_NewBallDataAdded = false;                           // true if a ball was booked since the last delivery was set up
    // the user has already received the experience points for a partnership of 25, 50 or 100 runs
    bool m_XpFlag25 = false, m_XpFlag50 = false, m_XpFlag100 = false;
    int hatrickCounterAtBall = -1;
    // The bowler's wickets in a row before the last ball, needed again if a review changes that ball's result.
    int16_t m_WicketsInARowBeforeLastBall = 0;
    // True while a ball is booked only for a save, and will be booked again for the match. It earns no experience yet, and the
    // commentator does not mention it.
    bool m_IsBallScoredOnlyForSaveFile = false;

    ScoreBook DeepCopy() const; // balls that are booked into the copy do not change the original
};
