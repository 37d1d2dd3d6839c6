#include "fielding/FieldingEnums.h"

#include "platform/core/Describe.h"

DESCRIBE_ENUM(CFieldingState_StateEvents, None, FielderIdleState, FielderReadyState, FielderAlertState, FielderRunningState,
              FielderFieldingState, FielderCatchingState, FielderThrowingState, FielderResetState, FielderSlowDownState,
              FielderMissCatchState, FielderSkidThrowState, FielderJumpCatchState, FielderFourSixState,
              FielderNormalFieldingState, FielderBouceBallFieldingState, FielderRunCatchState, FielderAppealState,
              FielderSkidRunState, FielderCelebrationState, FielderEntryState, FielderCupCeremonyState, FielderCutSceneState)
DESCRIBE_ENUM(CWicketKeeperState_EStateEvents, None, WicketKeeperIdleState, WicketKeeperAlertState, WicketKeeperRunningState,
              WicketKeeperCollectMissBallState, WicketKeeperCollectFromFielderState, WicketKeeperAppealState,
              WicketKeeperWaitForThrowState, WicketKeeperRelaxIdleState, WicketKeeperCelebrationState, WicketKeeperCutSceneState)
DESCRIBE_ENUM(QB::BOUNDARY_RUN_TYPE, NONE, FOUR, SIX)
