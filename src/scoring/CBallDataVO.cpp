#include "scoring/CBallDataVO.h"

#include "bowling/BallPath.h"
#include "data/BallEnums.h"
#include "fielding/CFieldingAIData.h"
#include "match/CVectorPosition.h"

void CBallPositionInVector3NTime::setData(const CBallPositionNTime& point) {
    m_positionX = point.m_position.x;
    m_positionY = point.m_position.y;
    m_positionZ = point.m_position.z;
    m_time = point.m_time;
}

int PenaltyRunsOf(CGameSettings_EBallType ball) {
    using enum CGameSettings_EBallType;
    return ball == WIDE_BALL || ball == NO_BALL ? 1 : 0;
}
void CBallDataVO::setData(const CBallDataVO* data) {
    if (data) static_cast<CBallDataVO_Delivery&>(*this) = *data;
}
std::shared_ptr<CBallDataVO> CBallDataVO::FullCopy() const {
    const auto copy = std::make_shared<CBallDataVO>(*this);
    static_cast<CBallDataVO_ShotAndFielding&>(*copy) = *this;
    return copy;
}
void CBallDataVO::setRunData(const std::vector<BatsmenInput>& running) {
    m_ListOfRunningAction = std::make_shared<std::vector<BatsmenInput>>(running);
}
void CBallDataVO::setFieldingAIData(const QB::CFieldingAIData* decision) {
    if (!decision) return;
    const Vec3 point = decision->CollisionPoint;
    m_vecCollisionPoint = std::make_shared<CVectorPosition>(point.x, point.y, point.z);
    m_fCollisionTime = decision->CollisionTime;
    m_iFielderID = decision->FielderID;
    m_CanBallBeFielded = decision->CanBallBeFielded;
    m_BoundaryRunType = decision->m_BoundaryRunType;
    m_RunningFielders = decision->RunningFielders;
    m_IsCatch = decision->ISBallCatched;
    m_IsBallComingInHand = decision->StraightInHand;
    m_BallFielderDistance = decision->BallFielderDistance;
    m_IsCatchProbability = decision->IsGonnaCatchAfterProbability;
    m_IsSkidField = decision->IsSkidField;
    m_IsJumpCatch = decision->IsJumpCatch;
    m_IsBallRested = decision->IsBallRested;
}
std::shared_ptr<QB::CFieldingAIData> CBallDataVO::getFieldingAIData() const {
    const CVectorPosition point = m_vecCollisionPoint ? *m_vecCollisionPoint : CVectorPosition();
    return std::make_shared<QB::CFieldingAIData>(
        m_iFielderID, m_CanBallBeFielded, m_RunningFielders, m_BoundaryRunType, m_IsCatch, m_IsBallComingInHand,
        m_IsCatchProbability, Vec3(point.m_Position_X, point.m_Position_Y, point.m_Position_Z), m_fCollisionTime,
        m_BallFielderDistance, m_IsSkidField, m_IsJumpCatch, m_IsBallRested);
}

bool IsWicket(CGameSettings_EWicketType wicket) {
    return wicket != CGameSettings_EWicketType::NOT_OUT && wicket != CGameSettings_EWicketType::UMPIRE_NOT_OUT;
}
bool IsBowlersWicket(CGameSettings_EWicketType wicket) { return IsWicket(wicket) && wicket != CGameSettings_EWicketType::RUNOUT; }
