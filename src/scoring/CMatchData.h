#pragma once

struct CBallDataVO;

class CMatchData { // the running match as it is saved
public:
    std::shared_ptr<std::vector<std::shared_ptr<CBallDataVO>>> m_BallDataVO; // the score keeper's own list
    std::shared_ptr<CBallDataVO> GetLastBallData() const;
};
