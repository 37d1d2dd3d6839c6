#pragma once
#include "presentation/CAnimationEnums.h"

enum class CGameSettings_EBallType;
enum class CGameSettings_EBattingShotTrajectoryCategory;
enum class CGameSettings_EFielderThrowAtEnd;
enum class CGameSettings_EMatchInnings;
enum class CGameSettings_EShotStrategy;
enum class CGameSettings_EShotType;
enum class CGameSettings_ETimingFeedback;
enum class CGameSettings_EWicketType;
enum class CGameSettings_EdgeType;
struct RelayValue;

// The result of one ball, as the master device has entered it into its score. The other device uses these values to show the same
// ball and to enter it into its own score.
struct BallDataInputsForMultiplayer {
    int a_RunsScored = 0;
    CGameSettings_EWicketType a_WicketType{};
    CGameSettings_EBallType a_BallType{};
    CGameSettings_EMatchInnings ECurrentInning{};
    float m_ElevationAngle = 0, m_Magnitude = 0;
    float m_vecShotStartPosX = 0, m_vecShotStartPosY = 0, m_vecShotStartPosZ = 0;
    float m_vecShotDirectionX = 0, m_vecShotDirectionY = 0, m_vecShotDirectionZ = 0;
    float m_ShotAngle = 0, m_flastballHitTime = 0;
    float m_vDirectionalSwipeX = 0, m_vDirectionalSwipeY = 0, m_vDirectionalSwipeZ = 0;
    int m_ifieldsetID = 0;
    CGameSettings_EFielderThrowAtEnd m_eThrowAt{};
    CGameSettings_ETimingFeedback TimingFeedback{};
    bool m_bBallBodyHit = false;
    std::string m_LastBallShotType;
    CGameSettings_EBattingShotTrajectoryCategory ShotTrajectoryCategory{};
    CGameSettings_EdgeType m_eEdgeParam{};
    float startPositionX = 0, startPositionY = 0, startPositionZ = 0;
    float BouncePositionX = 0, BouncePositionY = 0, BouncePositionZ = 0;
    float endPositionX = 0, endPositionY = 0, endPositionZ = 0;
    float xMappingFactor = 0, zMappingFactor = 0;
    bool isNoBall = false, isInswing = false;
    CAnimationEnums::BatsmanAnimation CurrentBatsmanAnimation{};
    float ballTime = 0, shotDepthTime = 0, m_BatsmanAnimationTargetSpeed = 0;
    int m_ReplicatedAnimationCountID = 0;
    CGameSettings_EShotType ShotType{};
    CGameSettings_EShotStrategy m_ShotStrategy{};
    int m_ProvisionalRuns = 0;
    bool m_bBatsmanCrossOverDone = false;
    int AnimationHash = 0;
    float ShotAnimationWeight = 0;
    int BlendTreeWeight = 0;
    float trikersXPositionAlongCrease = 0, m_currentSpeed = 0;
    int m_CurrentStrikerId = 0, m_CurrentNonStrikerId = 0, m_CurrentBowlerId = 0;

    std::vector<RelayValue> GetParameters() const;
    // Returns false and changes nothing if no real ball could have these values.
    bool SetParameters(const std::vector<RelayValue>& values);
};
