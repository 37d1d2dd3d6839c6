// Enums of the fielding side, so that other classes can store them without including the fielding classes.
#pragma once

// The states of `CFieldingFSM`.
enum class CFieldingState_StateEvents {
    None,
    FielderIdleState,
    FielderReadyState,
    FielderAlertState,
    FielderRunningState,
    FielderFieldingState,
    FielderCatchingState,
    FielderThrowingState,
    FielderResetState,
    FielderSlowDownState,
    FielderMissCatchState,
    FielderSkidThrowState,
    FielderJumpCatchState,
    FielderFourSixState,
    FielderNormalFieldingState,
    FielderBouceBallFieldingState,
    FielderRunCatchState,
    FielderAppealState,
    FielderSkidRunState,
    FielderCelebrationState,
    FielderEntryState,
    FielderCupCeremonyState,
    FielderCutSceneState
};

enum class CWicketKeeperState_EStateEvents {
    None,
    WicketKeeperIdleState,
    WicketKeeperAlertState,
    WicketKeeperRunningState,
    WicketKeeperCollectMissBallState,
    WicketKeeperCollectFromFielderState,
    WicketKeeperAppealState,
    WicketKeeperWaitForThrowState,
    WicketKeeperRelaxIdleState,
    WicketKeeperCelebrationState,
    WicketKeeperCutSceneState
};

namespace QB {
enum class BOUNDARY_RUN_TYPE { NONE, FOUR, SIX }; // the boundary that `CFieldingAI` expects
}
