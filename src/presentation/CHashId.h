// The hashes of all states and parameters by which the game drives its people and stumps: computed once, read every frame.
// The texts behind them are in animation/names.xml.
#pragma once

class CHashId {
public:
    CHashId();

    // Batsman
    int BT_StateStart = 0, BT_NSStateStart = 0, BT_StateAlert = 0, BT_StateEntry = 0, BT_StateExit = 0,
        BT_StateGameEntry = 0, BT_bIdle = 0, BT_bTransitionFromIdleToAlert = 0, BT_BlendTreeWeight = 0,
        BT_bGround_H3_CoverDriveBlending = 0, BT_bGround_H3_StraightDriveBlending = 0, BT_bGround_H3_OnDriveBlending = 0,
        BT_bGround_H3_FrontfootFlickBlending = 0, BT_bGround_H3_OnKneeSquareCutBlending = 0,
        BT_bGround_H3_ThirdManBlending = 0, BT_bGround_H3_LegGlanceBlending = 0, BT_bGround_H3_SweepShotBlending = 0,
        BT_bGround_H2_BackfootStraightDriveBlending = 0, BT_bGround_H2_BackFoot_CoverDrive_Ground = 0,
        BT_bGround_H2_LateCutBlending = 0, BT_bGround_H2_BackfootLegGlanceBlending = 0,
        BT_bGround_H2_Vintage_SquareDrive_Ground = 0, BT_bGround_H2_BackFoot_Pull_Ground = 0,
        BT_bGround_H2_BackFoot_OnDrive_Ground = 0, BT_bGround_H1_FrontfootStraightDriveBlending = 0,
        BT_bGround_H1_BackfootStraightCoverDriveBlending = 0, BT_bGround_H1_FrontfootStraightSquareCutBlending = 0,
        BT_bGround_H1_UpperCutBlending = 0, BT_bGround_H1_FrontfootPullBlending = 0, BT_bGround_H1_BackfootPullBlending = 0,
        BT_bLoft_H3_ThirdMan = 0, BT_bLoft_H3_LegGlance = 0, BT_bLoft_H3_Sweep_Loft = 0, BT_bLoft_H3_CoverShot_Loft = 0,
        BT_bLoft_H3_StraightShot_Loft = 0, BT_bLoft_H3_SquareCut = 0, BT_bLoft_H3_FrontfootFlick = 0,
        BT_bLoft_H3_Slog_Onside_Loft = 0, BT_bLoft_H2_FrontfootPullBlending = 0, BT_bLoft_H2_SlogShotOnDriveBlending = 0,
        BT_bLoft_H2_FrontFoot_StraightShot_Loft = 0, BT_bLoft_H2_Backfoot_CoverShot = 0,
        BT_bLoft_H2_FrontfootSquareCutBlending = 0, BT_bLoft_H2_LateCut = 0, BT_bLoft_H2_BackfootLegGlance = 0,
        BT_bLoft_H1_FrontfootStraightSquareCut = 0, BT_bLoft_H1_FrontfootStraightDrive = 0, BT_bLoft_H1_FrontfootPull = 0,
        BT_bLoft_H1_FrontFoot_CoverShot_Loft = 0, BT_bLoft_H1_BackfootPull = 0, BT_bLoft_H1_UpperCut = 0, BT_bShotToRun = 0,
        BT_bCompleteRun = 0, BT_bCancelRun = 0, BT_bConsecutiveRun = 0, BT_bRunout = 0, BT_bOtherGotRunout = 0,
        BT_bMissedBall = 0, BT_bLeaveTheBall_B1 = 0, BT_bLeaveTheBall_C1 = 0, BT_bRunSlide = 0, BT_batsman_dance = 0,
        BT_batsman_bat_idle = 0, BT_batsman_bat_trial = 0, BT_batsman_taunt = 0, BT_batsman_communicating_distance = 0,
        BT_batsman_walk = 0, BT_batsman_celebration1 = 0, BT_batsman_celebration2 = 0, BT_batsman_disappointment = 0,
        BT_batman_glove_setting = 0, BT_batman_taunt_trim = 0, BT_bGround_ChargeLeft = 0, BT_bGround_ChargeRight = 0,
        BT_bGround_ChargeStraight = 0, BT_bGround_ChargeFlick = 0, BT_bGround_PaddleSweepGround = 0, BT_Uppercut_2 = 0,
        BT_Backfoot_Covershot = 0, BT_FrontFoot_Ondrive = 0, BT_Batsman_Relax_Idle_weight = 0, BT_StateNSStart = 0,
        BT_bNSAlert = 0, BT_bNSReadyToRun = 0, BT_bNSReadyToRun_RoundTheWicket = 0, BT_bNSReturnBack = 0, BT_bNSRun = 0,
        BT_bNSCompleteRun = 0, BT_bNSCancelRun = 0, BT_bNSConsecutiveRun = 0, BT_bNSRunout = 0, BT_bNSOtherGotRunout = 0,
        BT_bNSRunSlide = 0;

    // Ceremonies
    int vip_ceremony_00 = 0, worldCup_00 = 0;

    // Fielder
    int FL_sfielder_Entry_00 = 0, FL_sfielder_Entry_01 = 0, FL_sfielder_Entry_02 = 0, FL_sfielder_Entry_03 = 0,
        FL_sfielder_Entry_04 = 0, FL_sfielder_Entry_05 = 0, FL_sfielder_Entry_06 = 0, FL_sfielder_ceremony_00 = 0,
        FL_sfielder_ceremony_01 = 0, FL_sfielder_ceremony_02 = 0, FL_sfielder_ceremony_03 = 0, FL_sfielder_ceremony_04 = 0,
        FL_sfielder_ceremony_05 = 0, FL_sfielder_ceremony_06 = 0, FL_sfielder_ceremony_07 = 0, FL_sfielder_idle = 0,
        FL_sfielder_forward_walk = 0, FL_sfielder_crouch_alert = 0, FL_sfielder_alert = 0, FL_sfielder_run = 0,
        FL_scatch_attempt_right = 0, FL_scatch_attempt_left = 0, FL_sfielder_catch_1 = 0, FL_sfielder_pick_3 = 0,
        FL_sfielder_bounce_catch_middle = 0, FL_sfielder_underarm_throw_pick_left = 0,
        FL_sfielder_underarm_throw_pick_right = 0, FL_sfielder_underarm_throw_back_pick_left = 0,
        FL_sfielder_underarm_throw_back_pick_right = 0, FL_sfielder_skidding_throw_back_pick_left = 0,
        FL_sfielder_skidding_throw_back_pick_right = 0, FL_sfielder_jump_catch = 0, FL_sfielder_throw_back_2_pick = 0,
        FL_tfielder_forward_walk = 0, FL_tfielder_crouch_alert = 0, FL_tEmpty_To_Idle = 0, FL_tfielder_idle = 0,
        FL_tfielder_underarm_throw_pick_left = 0, FL_tfielder_underarm_throw_pick_right = 0,
        FL_tfielder_underarm_throw_left = 0, FL_tfielder_underarm_throw_right = 0,
        FL_tfielder_underarm_throw_pick_left_to_idle = 0, FL_tfielder_underarm_throw_pick_right_to_idle = 0,
        FL_tfielder_run = 0, FL_tfielder_alert = 0, FL_tfielder_pick = 0, FL_tFielder_slow_down = 0,
        FL_tfielder_catch_high = 0, FL_tfielder_throw_back_2_pick = 0, FL_tFielder_turn_back_throw = 0,
        FL_tfielder_catch_1 = 0, FL_tfielder_wait_for_catch = 0, FL_tfielder_bounce_catch_middle = 0,
        FL_tfielder_pick_front = 0, FL_tfielder_catch_celebration_1 = 0, FL_tfielder_pick_front_throw = 0,
        FL_tfielder_pick_front_throw_back = 0, FL_tfielder_celebration = 0, FL_tfielder_celebration_op_2 = 0,
        FL_tfielder_celebration_op_3 = 0, FL_tfielder_jump_catch = 0, FL_tfielder_skidding_throw_back_pick_left = 0,
        FL_tfielder_skidding_throw_back_pick_right = 0, FL_tfielder_underarm_throw_back_pick_left = 0,
        FL_tfielder_underarm_throw_back_pick_right = 0, FL_tfielder_appeal_op_1 = 0, FL_fielder_appeal_op_1_StateHash = 0,
        FL_tfielder_taking_position_for_left = 0, FL_tfielder_taking_position_for_right = 0,
        FL_tfielder_taking_position_for_front = 0, FL_tfielder_taking_position_for_back = 0, FL_tfielder_stumping_alert = 0,
        FL_tfielder_stumping_front = 0, FL_tfielder_stumping_back = 0, FL_tfielder_casual_catch = 0,
        FL_tfielder_encouraging_1 = 0, FL_tfielder_walk = 0, FL_tdisappoint1 = 0, FL_tdisappoint2 = 0, FL_tdisappoint3 = 0,
        FL_tdisappoint4 = 0, FL_tfielder_BoundaryAction1 = 0, FL_tfielder_BoundaryAction2 = 0,
        FL_tfielder_BoundaryAction3 = 0, FL_tfielder_BoundaryAction4 = 0;

    // Wicket-keeper
    int WK_BlendTreeWeight = 0, WK_BlendTreeMovementWeight = 0, WK_StateStart = 0, WK_bIdle = 0, WK_bStandAlert = 0,
        WK_bCatchRightAndStump = 0, WK_bRun = 0, WK_bRunExit = 0, WK_H11_Wicketkeeper_Spinner_Catch = 0,
        WK_H12_Wicketkeeper_Spinner_Catch = 0, WK_H21_Wicketkeeper_Spinner_Catch = 0, WK_H22_Wicketkeeper_Spinner_Catch = 0,
        WK_H31_Wicketkeeper_Spinner_Catch = 0, WK_H32_Wicketkeeper_Spinner_Catch = 0, WK_H11_Wicketkeeper_Pacer_Catch = 0,
        WK_H12_Wicketkeeper_Pacer_Catch = 0, WK_H21_Wicketkeeper_Pacer_Catch = 0, WK_H22_Wicketkeeper_Pacer_Catch = 0,
        WK_H31_Wicketkeeper_Pacer_Catch = 0, WK_H32_Wicketkeeper_Pacer_Catch = 0, WK_W11_Wicketkeeper_Dive_Catch = 0,
        WK_W12_Wicketkeeper_Dive_Catch = 0, WK_W21_Wicketkeeper_Dive_Catch = 0, WK_W22_Wicketkeeper_Dive_Catch = 0,
        WK_W31_Wicketkeeper_Dive_Catch = 0, WK_W32_Wicketkeeper_Dive_Catch = 0, WK_a2_spinner_stump = 0,
        WK_b2_spinner_stump = 0, WK_c2_spinner_stump = 0, WK_a2_pacer_stump = 0, WK_b2_pacer_stump = 0,
        WK_c2_pacer_stump = 0, WK_Appeal = 0, WK_Runout_alert_front_backleft_right = 0, WK_Runout_alert_backright_left = 0,
        WK_Stumping_back_left = 0, WK_Stumping_front_right = 0, WK_Stumping_back_right = 0, WK_Stumping_left = 0,
        WK_RelaxIdle = 0, WK_Celebration = 0, WK_Moving = 0, WK_sIdleHash = 0, WK_WaitingForThrowWeight = 0, WK_SetField = 0;

    // Bowler
    int BL_IdleStateHash = 0, BL_fielder_appeal_op_1_StateHash = 0, BL_Appeal = 0, BL_tFastBowlerHash_Left = 0,
        BL_tFastBowlerHash_Left1 = 0, BL_tFastBowler_Left2 = 0, BL_FastPace_LongRun_Left = 0, BL_tFastBowlerHash_Right = 0,
        BL_tFastBowlerHash_Right1 = 0, BL_tFastBowlerHash_Right2 = 0, BL_FastPace_Brantel = 0, BL_FastPace_Dovik = 0,
        BL_FastPace_VodeshMolund = 0, BL_FastPace_LongRun_Right = 0, BL_tMediumBowlerHash_Left = 0,
        BL_tMediumBowler_Left_1 = 0, BL_tMediumBowler_Left_2 = 0, BL_tMediumBowler_Left_3 = 0,
        BL_tMediumBowlerHash_Right = 0, BL_tMediumBowler_Right_1 = 0, BL_tMediumBowler_Right_2 = 0,
        BL_tMediumBowler_Right_3 = 0, BL_MidPace_Dunvil = 0, BL_tOffSpinBowlerHash_Left = 0, BL_HalvekUnique_Left = 0,
        BL_GlenvoUnique_Left = 0, BL_tOffSpinBowlerHash_Right = 0, BL_HalvekUnique = 0, BL_GlenvoUnique = 0,
        BL_OmerkeshUnique = 0, BL_tLegSpinBowlerHash_Left = 0, BL_tLegSpinBowlerHash_Right = 0, BL_ZorvUnique = 0,
        BL_PekkarUnique = 0, BL_bRun = 0, BL_bStandAlert = 0, BL_bCatchingAndStumping = 0, BL_tBowlerIdle = 0,
        BL_tSwitchToFielder = 0, BL_tTriggerDeadBall = 0, BL_tCancelComplete = 0, BL_fLefty = 0, BL_Bowler_Taunt2 = 0,
        BL_Bowler_Disappointment = 0, BL_Bowler_Bowler_WalkBack = 0, BL_Bowler_Disappointment2 = 0,
        BL_Bowler_OverEndWalk = 0, BL_BowlerSendBack = 0, BL_BowlerReturnAfterBowling = 0;

    // Umpire
    int UM_Umpire_State_Alert = 0, UM_Umpire_alert = 0, UM_tumpire_wide_ball = 0, UM_tumpire_no_ball = 0, UM_tumpire_out = 0,
        UM_tumpire_not_out = 0, UM_tumpire_six = 0, UM_tumpire_four = 0, UM_tumpire_free_hit = 0, UM_tumpire_dead_ball = 0,
        UM_tumpire_bye = 0, UM_tumpire_third_umpire_required = 0, UM_tumpire_third_umpire_call_on_walkie_talkie = 0,
        UM_tumpire_revoke_last_decision = 0, UM_tumpire_move_left = 0, UM_tumpire_move_right = 0, UM_tumpire_walk = 0;

    // Stumps
    int ST_StateNonStrikerIdle = 0, ST_bNonStrikerStumping = 0, ST_bNonStrikerDirectHit = 0, ST_StateStrikerIdle = 0,
        ST_bStrikerBowled = 0, ST_bStrikerStumping = 0, ST_bStrikerDirectHit = 0;
};
