// Shared by all classes of the fielding side: distances in metres, times in seconds, and flags of the ball in play.
#pragma once
#include "platform/maths/Maths.h"

struct CFieldingSetting {
    static constexpr float m_InnerCircleRadius = 27, m_UnderarmThrowMaxDistance = 10;
    static constexpr float m_FIELDER_RUN_ANIMATION_MIN_SPEED = 1, m_FIELDER_RUN_ANIMATION_MAX_SPEED = 1.3f;
    static constexpr float m_FielderCasualCatchAnimationTime = 1.3f, m_ResetTimeForFielderUnderarmToIdleState = 1.5f;
    static constexpr float m_MinimumHeightToStartBallTrail = 5, m_MaximumDistanceForSkid = 95;

    // Metres that the clips themselves move the fielder.
    static inline float m_AvgTransformInAnimation = 1.5f, m_MaxTransformInSkid = 3.358f, m_TransformInCatch = 0;
    // seconds from the start of a clip that picks up the ball until the ball is in the hand
    static inline float m_UniformPickAnimationTime = 0.5f;
    static inline float m_MaxHeightInBounceBall = 2.2f, m_HeightCutOffForBall = 0.3f, m_MinHeightInCatch = 0.888f;
    static inline float m_MaxHeightInCatch = 1.6f, m_maxHeightInJumpCatch = 2.638f;
    static inline float m_FieldExceptionInFrontofBoundaryLine = 1;
    static inline float m_BallMagnitudeForBounce = 70; // metres; a longer throw bounces once
    static inline float m_TimeForJumpcatch = 14 / 30.0f, m_JumpCatchDistanceFromRoot = 0.5f;
    static inline float m_maxAngleToCompareInjumpCatch = 137; // degrees from the fielder's facing direction
    static inline float m_PickFrontAnimTime = 0.5f;
    static inline double m_AICalculationTime = 0; // start of the search for a fielder; afterwards, its duration in seconds
    static inline float m_TransformInSlowDown = 15, m_SpeedPercentageForSecondFielder = 0.9f, m_TimeBufferForSkid = 0.8f;
    static inline bool m_ISSecondNearestFielderRunning = false, m_ISMisCatchBallFielded = false;
    static inline Vec3 m_FielderNonStrikerEndStumpingPosition{0}, m_FielderStrikerEndStumpingPosition{0};
    static inline bool m_IsFieldingAiCalculationDone = false, m_IsBoundaryAnimationSelected = false;

    // Test shots for developers, switched on by CDebugSettings::UseOnceForFieldingCheat.
    static inline bool useGroundShotOutsideCircleLegSide = false, useGroundShotOutsideCircleOffSide = false;
    static inline bool useGroundShotFollowBall = false, useUnderArmThrowBall = false, useBouncedBall = false;
    static inline bool UseOnceForRunCatch = false, UseOnceForSleepCatch = false, UseOnceForSkidding = false;
    static inline bool UseOnceForjumpcatch = false, UseOnceForFieldingCheat = false, UseOnceForMenualShotDataEnterTest = false;
    static inline bool UseOnceForFourSix = false, UseOnceForRunSpeedTest = false, UseOnceForBowlerFielding = false;
    static inline bool UseOnceForCatchbug = false, UseOnceForjumpcatchBug = false;
};
