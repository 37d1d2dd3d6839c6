// Hashes of the animation states and parameters of the people and the stumps. They are computed once, because they are needed
// every frame. Each field has the name that the animation controllers use, unless animation/names.xml gives another.
#pragma once

// One list of names serves twice: CHashId declares an int for each name, and CHashId.cpp passes
// the same list to DESCRIBE, through which the constructor finds the fields and stores their
// hashes. A name added here thus becomes both a field and a described field. The spelling is the
// input of the hash, so tidying a name such as BT_batman_glove_setting can change its value.
// Remarks inside the list must stay block comments: the backslashes join the lines first, so a
// line comment would swallow all the names after it. No character may follow a backslash on its
// line.
#define ANIMATION_HASHES                                                                                                         \
    /* Batsman */                                                                                                                \
    BT_StateStart, BT_StateEntry, BT_StateExit, BT_StateGameEntry, BT_bIdle, BT_bTransitionFromIdleToAlert, BT_BlendTreeWeight,  \
        BT_bGround_H3_CoverDriveBlending, BT_bGround_H3_StraightDriveBlending, BT_bGround_H3_OnDriveBlending,                    \
        BT_bGround_H3_FrontfootFlickBlending, BT_bGround_H3_OnKneeSquareCutBlending, BT_bGround_H3_ThirdManBlending,             \
        BT_bGround_H3_LegGlanceBlending, BT_bGround_H3_SweepShotBlending, BT_bGround_H2_BackfootStraightDriveBlending,           \
        BT_bGround_H2_BackFoot_CoverDrive_Ground, BT_bGround_H2_LateCutBlending, BT_bGround_H2_BackfootLegGlanceBlending,        \
        BT_bGround_H2_Vintage_SquareDrive_Ground, BT_bGround_H2_BackFoot_Pull_Ground, BT_bGround_H2_BackFoot_OnDrive_Ground,     \
        BT_bGround_H1_FrontfootStraightDriveBlending, BT_bGround_H1_BackfootStraightCoverDriveBlending,                          \
        BT_bGround_H1_FrontfootStraightSquareCutBlending, BT_bGround_H1_UpperCutBlending, BT_bGround_H1_FrontfootPullBlending,   \
        BT_bGround_H1_BackfootPullBlending, BT_bLoft_H3_ThirdMan, BT_bLoft_H3_LegGlance, BT_bLoft_H3_Sweep_Loft,                 \
        BT_bLoft_H3_CoverShot_Loft, BT_bLoft_H3_StraightShot_Loft, BT_bLoft_H3_SquareCut, BT_bLoft_H3_FrontfootFlick,            \
        BT_bLoft_H3_Slog_Onside_Loft, BT_bLoft_H2_FrontfootPullBlending, BT_bLoft_H2_SlogShotOnDriveBlending,                    \
        BT_bLoft_H2_FrontFoot_StraightShot_Loft, BT_bLoft_H2_Backfoot_CoverShot, BT_bLoft_H2_FrontfootSquareCutBlending,         \
        BT_bLoft_H2_LateCut, BT_bLoft_H2_BackfootLegGlance, BT_bLoft_H1_FrontfootStraightSquareCut,                              \
        BT_bLoft_H1_FrontfootStraightDrive, BT_bLoft_H1_FrontfootPull, BT_bLoft_H1_FrontFoot_CoverShot_Loft,                     \
        BT_bLoft_H1_BackfootPull, BT_bLoft_H1_UpperCut, BT_bShotToRun, BT_bCompleteRun, BT_bCancelRun, BT_bConsecutiveRun,       \
        BT_bRunout, BT_bOtherGotRunout, BT_bMissedBall, BT_bLeaveTheBall_B1, BT_bLeaveTheBall_C1, BT_bRunSlide,                  \
        BT_batsman_dance, BT_batsman_bat_idle, BT_batsman_bat_trial, BT_batsman_taunt, BT_batsman_communicating_distance,        \
        BT_batsman_walk, BT_batsman_celebration1, BT_batsman_celebration2, BT_batsman_disappointment, BT_batman_glove_setting,   \
        BT_batman_taunt_trim, BT_bGround_ChargeLeft, BT_bGround_ChargeRight, BT_bGround_ChargeStraight, BT_bGround_ChargeFlick,  \
        BT_bGround_PaddleSweepGround, BT_Uppercut_2, BT_Backfoot_Covershot, BT_FrontFoot_Ondrive, BT_Batsman_Relax_Idle_weight,  \
        BT_StateNSStart, BT_bNSAlert, BT_bNSReadyToRun, BT_bNSReadyToRun_RoundTheWicket, BT_bNSReturnBack, BT_bNSRun,            \
        BT_bNSCompleteRun, BT_bNSCancelRun, BT_bNSConsecutiveRun, BT_bNSRunout, BT_bNSOtherGotRunout,                            \
        BT_bNSRunSlide, /* Fielder */                                                                                            \
        FL_sfielder_idle, FL_sfielder_alert, FL_sfielder_run, FL_scatch_attempt_right, FL_scatch_attempt_left,                   \
        FL_sfielder_catch_1, FL_sfielder_pick_3, FL_sfielder_bounce_catch_middle, FL_sfielder_underarm_throw_pick_left,          \
        FL_sfielder_underarm_throw_pick_right, FL_sfielder_underarm_throw_back_pick_left,                                        \
        FL_sfielder_underarm_throw_back_pick_right, FL_sfielder_skidding_throw_back_pick_left,                                   \
        FL_sfielder_skidding_throw_back_pick_right, FL_sfielder_jump_catch, FL_sfielder_throw_back_2_pick, FL_tfielder_idle,     \
        FL_tfielder_run, FL_tFielder_slow_down, FL_tfielder_catch_celebration_1, FL_tfielder_celebration,                        \
        FL_fielder_appeal_op_1_StateHash, /* Bowler */                                                                           \
        BL_IdleStateHash, BL_Appeal, BL_tFastBowlerHash_Left, BL_tFastBowlerHash_Left1, BL_tFastBowler_Left2,                    \
        BL_FastPace_LongRun_Left, BL_tFastBowlerHash_Right, BL_tFastBowlerHash_Right1, BL_tFastBowlerHash_Right2,                \
        BL_FastPace_Brantel, BL_FastPace_Dovik, BL_FastPace_VodeshMolund, BL_FastPace_LongRun_Right, BL_tMediumBowlerHash_Left,  \
        BL_tMediumBowler_Left_1, BL_tMediumBowler_Left_2, BL_tMediumBowler_Left_3, BL_tMediumBowlerHash_Right,                   \
        BL_tMediumBowler_Right_1, BL_tMediumBowler_Right_2, BL_tMediumBowler_Right_3, BL_MidPace_Dunvil,                         \
        BL_tOffSpinBowlerHash_Left, BL_HalvekUnique_Left, BL_GlenvoUnique_Left, BL_tOffSpinBowlerHash_Right, BL_HalvekUnique,    \
        BL_GlenvoUnique, BL_OmerkeshUnique, BL_tLegSpinBowlerHash_Left, BL_tLegSpinBowlerHash_Right, BL_ZorvUnique,              \
        BL_PekkarUnique, BL_bRun, BL_bStandAlert, BL_bCatchingAndStumping, BL_tTriggerDeadBall, BL_tCancelComplete, BL_fLefty,   \
        BL_Bowler_Disappointment, BL_Bowler_Bowler_WalkBack, BL_Bowler_Disappointment2, BL_Bowler_OverEndWalk,                   \
        BL_BowlerSendBack, BL_BowlerReturnAfterBowling, /* Umpire */                                                             \
        UM_Umpire_State_Alert,                          /* Stumps */                                                             \
        ST_StateNonStrikerIdle, ST_bNonStrikerStumping, ST_bNonStrikerDirectHit, ST_StateStrikerIdle, ST_bStrikerBowled,         \
        ST_bStrikerStumping, ST_bStrikerDirectHit

// Holds plain ints that can be handed to the functions that take a hash, such as
// SetAnimatorTrigger, PlayAnimationInAnimator and the int overloads of SetAnimatorParameter in
// CQBPlayer. Those functions also exist in part with a string name; passing a field from here
// selects the hash version. The fields are public and not const, so nothing stops a caller from
// overwriting one. Treat them as read-only once the object is built.
class CHashId {
public:
    // Sets the fields in the constructor's body by walking the type's description, not by an
    // initialiser for each field. Every new object repeats this work for the whole list, so build
    // one and keep it instead of making one where a hash is needed.
    CHashId();
    // Expands to one declaration, int BT_StateStart, BT_StateEntry and so on up to
    // ST_bStrikerDirectHit, so the list must have commas between names and none after the last.
    // The ints have no initialisers: a field declared beside this line, outside the list, would
    // not be described, and the constructor would leave it with an indeterminate value.
    int ANIMATION_HASHES;
};
