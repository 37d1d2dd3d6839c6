#pragma once

// kinds of cut-scenes between two balls
enum class CutSceneState {
    None,
    BallhitNorunStrikerFocus,
    BallhitNorunBowlerreaction,
    BallhitNorunWkreaction,
    BallhitNorunFielderreaction,
    BowlerreactionSix,
    StrikerhitSix,
    BowlerreactionFour,
    StrikerhitFour,
    BowledBowlerFocus,
    BallcancelStriker,
    BallnotHitBatsmanFocus,
    BallnotHitBowlerFocus,
    BowlerdisappointmentForFieldercatchmiss,
    BowlerdisappointmentForNoball,
    DefenseShotBatsmanFocus,
    FirstInningsEnded,
    BattingTeamWins,
    FieldingTeamWins,
    BowlerOverEnds,
    BatsmanSendingBowlerBack,
    BowlerSendBack,
    DayEnded,
};

enum class CCameraState_StateEvents {
    CameraIdleState,
    CameraResetState,
    CameraBattingState,
    CameraBowlingState,
    CameraFieldingState,
    CameraBowlerFollowState,
    CameraUserBattingState,
    CameraStaticBallBatHitState,
    CameraAIBallBatHitState,
    CameraUmpireState,
    CameraBatsmanEntryState,
    CameraBatsmanExitState,
    CameraFielderEntryState,
    CameraCupCeremonyState,
    CameraHawkeyeState,
    CameraCheerLeaderState,
    CameraDRSState,
    CameraTransitionState,
    CameraCutSceneState,
    CameraReplayState,
    CameraCinematicState
};
enum class CinematicScene {
    NONE,
    WicketCelebrationFielders_01,
    WicketCelebrationFielders_02,
    BattingEntry,
    BatsmanCentury_01,
    BatsmanCentury_02,
    BatsmanCentury_03,
    BatsmanCommunicating,
    BattingTeamWinCelebration_01,
    BowlingTeamWinCelebration_01,
    PrizeDistribution_02,
    BattingSingleEntry,
    CaptainSettingFielding,
    InningsBreak,
    BowlingTeamEntry
};

// direction and speed of a hit ball; stored, but not used
struct CCameraBallHitData {
    Vec3 m_vDirection{0};
    float m_fAngle = 0, m_fMagnitude = 0;
};
