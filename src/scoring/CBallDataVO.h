// One delivery as it was booked: its result, and the data to replay or review it.
#pragma once
#include "data/BattingEnums.h"

namespace QB {
enum class BOUNDARY_RUN_TYPE;
}
enum class CAnimationEnums_BatsmanAnimation;
enum class CBallDataVO_eBallBoundryType;
enum class CBowlingData_EBowlingSide;
enum class CGameSettings_EBallType;
enum class CGameSettings_EBattingShotTrajectoryCategory;
enum class CGameSettings_EFielderThrowAtEnd;
enum class CGameSettings_EMatchInnings;
enum class CGameSettings_EShotStrategy;
enum class CGameSettings_EShotType;
enum class CGameSettings_ETimingFeedback;
enum class CGameSettings_EWicketType;
enum class CGameSettings_EdgeType;
struct CBallPositionNTime;

namespace QB {
class CFieldingAIData;
}
struct CVectorPosition;

struct CBallPosition {
    float m_Position_X = 0, m_Position_Y = 0, m_Position_Z = 0;
    void setData(float x, float y, float z) { *this = {x, y, z}; }
};
struct CBallPositionInVector3NTime { // a point of the delivery's path
    float m_key = 0;                 // the point's z, along the pitch
    float m_positionX = 0, m_positionY = 0, m_positionZ = 0, m_time = 0;
    void setData(const CBallPositionNTime& point); // sets everything but `m_key`
};

// The part of a ball's record that `CBallDataVO`'s copy constructor copies. `FullCopy` also copies the shot and the fielding.
// Both share the positions and the path with the original.
struct CBallDataVO_Delivery {
    int16_t m_BallId = 0, m_RunsScored = -1;
    std::string m_ShotTiming;
    // Strength and elevation are 0 if the bat did not hit the ball.
    float m_ShotAngle = 0, m_ShotStrength = 0, m_ShotElevation = 0, m_ShotInLine = 0;
    CGameSettings_EWicketType m_Wicket{};
    CGameSettings_EBallType m_BallType{};
    CGameSettings_EMatchInnings m_eMatchInnings{};
    float m_BallSpeed = 0; // km/h
    int m_TeamId = 0, m_BatsmanId = 0, m_BowlerId = 0;
    std::string m_FieldingName;
    int m_CameraSettingName = 0;
    int16_t m_row = 0, m_colum = 0;
    float m_bouncePosition_X = 0, m_bouncePosition_Y = 0, m_bouncePosition_Z = 0, m_speed = 0, m_angle = 0;
    CBallDataVO_eBallBoundryType m_CurrentBallBoundryType{};

    std::shared_ptr<CBallPosition> m_startPos, m_bouncePos, m_endPos;
    std::shared_ptr<std::vector<CBallPositionInVector3NTime>> m_lstOfPoints;
    CBowlingData_EBowlingSide BowlingData_BowlingSide{};
    float BowlingData_SpinAngle = 0;
    int16_t BowlingData_Speed = 0, BowlingData_Swing = 0, BowlingData_Precision = 0, BowlingData_Accuracy = 0;
    float BowlingData_xMappingFactor = 0, BowlingData_zMappingFactor = 0;
    bool BowlingData_isNoBall = false, BowlingData_isInswing = false;

    CAnimationEnums_BatsmanAnimation BatsmanAnimation{};
    float batsamn_ballTime = 0, batsamn_shotDepthTime = 0;
    int m_ReplicatedAnimationCountID = 0, m_ifieldsetID = 0;
    float strikersXPositionAlongCrease = 0;
};

// The extra run for a wide or a no-ball itself, besides the runs that the batsmen ran.
int PenaltyRunsOf(CGameSettings_EBallType ball);

struct CBallDataVO_ShotAndFielding {
    float m_BatsmanAnimationTargetSpeed = 0;
    CGameSettings_EFielderThrowAtEnd m_eThrowAt{};

    // What the fielding AI decided for this ball
    std::shared_ptr<CVectorPosition> m_vecCollisionPoint;
    float m_fCollisionTime = 0;
    int m_iFielderID = 0;
    bool m_CanBallBeFielded = false;
    std::shared_ptr<std::map<float, int>> m_RunningFielders;
    QB::BOUNDARY_RUN_TYPE m_BoundaryRunType{};
    bool m_IsCatch = false, m_IsBallComingInHand = false;
    float m_BallFielderDistance = 0;
    bool m_IsCatchProbability = false, m_IsSkidField = false, m_IsJumpCatch = false, m_IsBallRested = false;

    // The shot and the runs
    CGameSettings_EShotType m_ShotType{};
    CGameSettings_EShotStrategy m_ShotStrategy{};
    int16_t m_ProvisionalRuns = 0;
    bool m_bBatsmanCrossOverDone = false;
    std::shared_ptr<std::vector<BatsmenInput>> m_ListOfRunningAction;
    int BT_BlendTreeWeight = 0;
    float m_ShotAnimationWeight = 0;
    int a_AnimationHash = 0;
    std::shared_ptr<CBallPosition> m_vecStartPos, m_vecDirection; // start and direction of the hit ball
    CGameSettings_ETimingFeedback replayTimingFeedback{};
    float m_fShotTime = 0;
    float m_vDirectionalSwipe_X = 0, m_vDirectionalSwipe_Y = 0, m_vDirectionalSwipe_Z = 0;
    bool BallCanBeHit = false; // true if the bat hit the ball
    CHitRegionInUse_ShotData m_shotData;
    float m_BallHitTime = 0;
    bool BallHitTheBatsman = false;
    CGameSettings_EBattingShotTrajectoryCategory ShotTrajectoryCategory{};
    CGameSettings_EdgeType edgeType{};
};

struct CBallDataVO : CBallDataVO_Delivery, CBallDataVO_ShotAndFielding {
    using eBallBoundryType = CBallDataVO_eBallBoundryType;

    CBallDataVO() = default;
    CBallDataVO(const CBallDataVO& data) : CBallDataVO_Delivery(data), CBallDataVO_ShotAndFielding() {}
    CBallDataVO& operator=(const CBallDataVO&) = delete;
    std::shared_ptr<CBallDataVO> FullCopy() const; // also copies the shot, the fielding and the running
    void setData(const CBallDataVO* data);
    int PenaltyRuns() const { return PenaltyRunsOf(m_BallType); }
    bool IsExtra() const { return PenaltyRuns() > 0; } // a wide or a no-ball, which does not count as one of the over's balls
    void setRunData(const std::vector<BatsmenInput>& running);
    void setFieldingAIData(const QB::CFieldingAIData* decision);
    std::shared_ptr<QB::CFieldingAIData> getFieldingAIData() const;
};

bool IsWicket(CGameSettings_EWicketType wicket);        // false also for an appeal that the umpire has turned down
bool IsBowlersWicket(CGameSettings_EWicketType wicket); // a run-out is not credited to the bowler
