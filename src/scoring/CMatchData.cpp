#include "scoring/CMatchData.h"

std::shared_ptr<CBallDataVO> CMatchData::GetLastBallData() const {
    return m_BallDataVO && !m_BallDataVO->empty() ? m_BallDataVO->back() : nullptr;
}
