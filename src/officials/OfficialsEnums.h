#pragma once

enum class CutSceneState { // the shots between balls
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

enum class CCameraState_StateEvents { // where the match camera stands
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

struct CCameraBallHitData { // the struck ball, for the camera that follows it
    Vec3 m_vDirection{0};
    float m_fAngle = 0, m_fMagnitude = 0;
};
