#include "officials/OfficialsEnums.h"

#include "platform/core/Describe.h"

DESCRIBE_ENUM(CutSceneState, None, BallhitNorunStrikerFocus, BallhitNorunBowlerreaction, BallhitNorunWkreaction,
              BallhitNorunFielderreaction, BowlerreactionSix, StrikerhitSix, BowlerreactionFour, StrikerhitFour,
              BowledBowlerFocus, BallcancelStriker, BallnotHitBatsmanFocus, BallnotHitBowlerFocus,
              BowlerdisappointmentForFieldercatchmiss, BowlerdisappointmentForNoball, DefenseShotBatsmanFocus, FirstInningsEnded,
              BattingTeamWins, FieldingTeamWins, BowlerOverEnds, BatsmanSendingBowlerBack, BowlerSendBack, DayEnded)

DESCRIBE_ENUM(CCameraState_StateEvents, CameraIdleState, CameraResetState, CameraBattingState, CameraBowlingState,
              CameraFieldingState, CameraBowlerFollowState, CameraUserBattingState, CameraStaticBallBatHitState,
              CameraAIBallBatHitState, CameraUmpireState, CameraBatsmanEntryState, CameraBatsmanExitState,
              CameraFielderEntryState, CameraCupCeremonyState, CameraHawkeyeState, CameraCheerLeaderState, CameraDRSState,
              CameraTransitionState, CameraCutSceneState, CameraReplayState, CameraCinematicState)
DESCRIBE_ENUM(CinematicScene, NONE, WicketCelebrationFielders_01, WicketCelebrationFielders_02, BattingEntry, BatsmanCentury_01,
              BatsmanCentury_02, BatsmanCentury_03, BatsmanCommunicating, BattingTeamWinCelebration_01,
              BowlingTeamWinCelebration_01, PrizeDistribution_02, BattingSingleEntry, CaptainSettingFielding, InningsBreak,
              BowlingTeamEntry)
