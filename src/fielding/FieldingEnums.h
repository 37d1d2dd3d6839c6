// Small types of the fielding side that others hold without knowing its classes.
#pragma once

// What the chosen fielder does.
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

enum class CWicketKeeperState_EStateEvents { // what the keeper does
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
enum class BOUNDARY_RUN_TYPE { NONE, FOUR, SIX }; // where the ball will cross the rope
}
