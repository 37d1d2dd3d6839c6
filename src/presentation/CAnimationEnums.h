// The animation clips of the people and the stumps on the field: each member has the name of its clip. The trigger in the
// animation controller has the same name, after FL_t for a fielder or WK_ for the wicketkeeper, unless animation/names.xml gives
// another.
#pragma once
#include "platform/core/NamedEnum.h"

// The names are data as well as code, because they have to match the clips: keep spelling and
// capitals when editing. Many strokes take three members, a general name and then two variants,
// such as H3_CoverDrive, h3_r3_o1_el_c3_frontfoot_coverdrive_vb and
// h3_r3_o1_er_a3_frontfoot_coverdrive_vb. Don't compute a variant from its distance to the general
// name: H3_CoverDrive has the `el` variant first, H3_CoverShot_Loft the `er` one, and
// H1_Uppercut_2 has none after it. No member has a number of its own here, unlike the bowler's
// clips, so a member's place in the list matters to code that uses the numbers.
NAMED_ENUM(CAnimationEnums_BatsmanAnimation, batsman_alert_1, batsman_alert_2, batsman_alert_transition_1_to_2,
           batsman_non_striker_idle, batsman_non_striker_alert, batsman_non_striker_alert_ready_to_walk,
           batsman_non_striker_return_to_crease, H3_CoverDrive, h3_r3_o1_el_c3_frontfoot_coverdrive_vb,
           h3_r3_o1_er_a3_frontfoot_coverdrive_vb, H3_StraightDrive, h3_r1_o1_el_c3_frontfoot_straightdrive_vb,
           h3_r1_o1_er_a3_frontfoot_straightdrive_vb, H3_OnDrive, h3_r9_o2_el_c3_ondrive, h3_r9_o2_er_a3_ondrive,
           H3_FrontfootFlick, h3_r9_o3_el_c3_frontfoot_flick, h3_r9_o3_er_a3_frontfoot_flick, H3_SquareCut,
           h3_r4_o1_el_c3_on_knee_squarecut, h3_r4_o1_er_a3_on_knee_squarecut, H3_ThirdMan,
           h3_r6_o1_el_c3_deflect_towards_thirdman, h3_r6_o1_er_a3_deflect_towards_thirdman, H3_LegGlance,
           h3_r7_o2_el_c3_legglance, h3_r7_o2_er_a3_legglance, H3_Sweep, h3_r8_o2_el_c3_sweep, h3_r8_o2_er_a3_sweep,
           H2_BackfootStraightDrive, h2_r1_o1_el_c2_backfoot_straightdrive, h2_r1_o1_er_a2_backfoot_straightdrive,
           H2_Backfoot_CoverShot, h2_r2_o2_el_c2_backfoot_covershot_hb, h2_r2_o2_er_a2_backfoot_covershot_hb,
           H2_FrontfootSquareCut, h2_r5_o1_el_c2_frontfoot_squarecut_hb, h2_r5_o1_er_a2_frontfoot_squarecut_hb, H2_LateCut,
           h2_r6_o1_el_c2_latecut, h2_r6_o1_er_a2_latecut, H2_BackfootLegGlance, h2_r7_o4_el_c2_backfoot_legglance,
           h2_r7_o4_er_a2_backfoot_legglance, H2_FrontfootPull, h2_r9_o1_el_c2_frontfoot_pull, h2_r9_o1_er_a2_frontfoot_pull,
           H2_SlogShotOnDrive, h2_r10_o1_el_c2_slog_hb, h2_r10_o1_er_a2_slog_hb, H1_FrontfootStraightDrive,
           h1_r1_o1_el_c1_frontfoot_straightshot_hb, h1_r1_o1_er_a1_frontfoot_straightshot_hb, H1_BackfootStraightCoverDrive,
           h1_r1_o2_el_c1_backfoot_covershot_hb, h1_r1_o2_er_a1_backfoot_covershot_hb, H1_FrontfootStraightSquareCut,
           h1_r4_o1_el_c1_frontfoot_squarecut_hb, h1_r4_o1_er_a1_frontfoot_squarecut_hb, H1_Uppercut, h1_r6_o1_el_c1_uppercut,
           h1_r6_o1_er_a1_uppercut, H1_FrontfootPull, h1_r7_o2_el_c1_front_foot_pull, h1_r7_o2_er_a1_front_foot_pull,
           H1_BackfootPull, h1_r11_o1_el_c1_backfoot_pull, h1_r11_o1_er_a1_backfoot_pull, Run, CompleteRun, ConsecutiveRun,
           CancelRun, RunSlide, Runout, OtherGotRunout, MissedBall, LeaveTheBall_B1, LeaveTheBall_C1, H3_StraightShot_Loft,
           h3_r1_o2_el_c3_straightshot_hb_loft, h3_r1_o2_er_a3_straightshot_hb_loft, H3_CoverShot_Loft,
           h3_r3_o2_er_a3_covershot_hb_loft, h3_r3_o2_el_c3_covershot_hb_loft, H3_Sweep_Loft, h3_r9_o2_er_a3_sweep_loft,
           h3_r9_o2_el_c3_sweep_loft, H3_Paddlesweep_Ground, h3_r9_o3_er_a3_paddlesweep_ground, h3_r9_o3_el_c3_paddlesweep_ground,
           H3_Slog_Onside_Loft, h3_r9_o2_er_a3_slog_onside_loft, h3_r9_o2_el_c3_slog_onside_loft, H2_FrontFoot_StraightShot_Loft,
           h2_r1_o1_er_a2_frontfoot_straightshot_hb_loft, h2_r1_o1_el_c2_frontfoot_straightshot_hb_loft,
           H2_BackFoot_CoverDrive_Ground, h2_r3_o2_er_a2_backfoot_coverdrive_ground, h2_r3_o2_el_c2_backfoot_coverdrive_ground,
           H2_Vintage_SquareDrive_Ground, h2_r5_o2_er_a2_vintage_squaredrive_ground, h2_r5_o2_el_c2_vintage_squaredrive_ground,
           H2_BackFoot_Pull_Ground, h2_r9_o2_er_a2_backfoot_pull_ground, h2_r9_o2_el_c2_backfoot_pull_ground,
           H2_BackFoot_OnDrive_Ground, h2_r9_o6_er_a2_backfoot_ondrive_ground, h2_r9_o6_el_c2_backfoot_ondrive_ground,
           H1_FrontFoot_CoverShot_Loft, h1_r1_o1_er_a1_frontfoot_covershot_hb_loft, h1_r1_o1_el_c1_frontfoot_covershot_hb_loft,
           H3_DefensiveShot, h3_r3_o1_el_c3_frontfoot_defensivedrive_vb, h3_r3_o1_er_a3_backtfoot_defensivedrive_vb,
           batsman_checking_crease, batsman_bat_idle, batsman_bat_trial, batsman_taunt, batsman_communicating_distance,
           batsman_walk, batsman_celebration1, batsman_celebration2, batsman_disappointment, batsman_gloveSetting,
           batsman_taunt_trim, H1_Uppercut_2, H2_FrontFootOndrive, h2_r9_o5_el_c2_frontfoot_ondrive,
           h2_r9_o5_er_a2_frontfoot_ondrive, H3_Ground_ChargeFlick, h3_r9_o3_er_a3_Ground_ChargeFlick,
           h3_r9_o3_el_c3_Ground_ChargeFlick)
NAMED_ENUM(CAnimationEnums_FielderAnimation, fielder_empty, fielder_idle, fielder_alert, fielder_crouch_alert,
           fielder_forward_walk, fielder_run, fielder_underarm_throw_pick, fielder_underarm_throw_pick_right,
           fielder_underarm_throw_pick_left, fielder_underarm_throw_left, fielder_underarm_throw_right,
           fielder_underarm_throw_pick_left_to_idle, fielder_underarm_throw_pick_right_to_idle, fielder_pick_3,
           fielder_collect_and_throw_front, fielder_pick_and_throw_front, fielder_run_collect_throw_front, fielder_run_slow_down,
           fielder_catch_1, fielder_throw_back_2_pick, Fielder_turn_back_throw, Fielder_wait_for_catch,
           fielder_bounce_catch_middle, fielder_catch_celebration_1, fielder_pick_front, fielder_pick_front_throw,
           fielder_pick_front_throw_back, fielder_skidding_throw_back_pick, fielder_jump_catch, fielder_appeal_op_1,
           fielder_skidding_throw_back_pick_left, fielder_skidding_throw_back_pick_right, fielder_celebration,
           fielder_celebration_op_2, fielder_celebration_op_3, fielder_taking_position_for_left,
           fielder_taking_position_for_right, fielder_taking_position_for_front, fielder_taking_position_for_back,
           fielder_stumping_alert, fielder_stumping_front, fielder_stumping_back, fielder_casual_catch, fielder_encouraging_1,
           fielder_walk, fielder_disappoint1, fielder_disappoint2, fielder_disappoint3, fielder_disappoint4,
           fielder_BoundaryAction1, fielder_BoundaryAction2, fielder_BoundaryAction3, fielder_BoundaryAction4)
NAMED_ENUM(CAnimationEnums_WicketKeeperAnimation, wicket_keeper_idle, wicket_keeper_stand_alert, wicket_keeper_crouch_alert,
           wicketkeeper_run, wicket_keeper_stand_to_crouch, wicket_keeper_catch_left_and_stump,
           wicket_keeper_catch_right_and_stump, H11_Wicketkeeper_Spinner_Catch, H12_Wicketkeeper_Spinner_Catch,
           wicketkeeper_a1_spinner_catch, wicketkeeper_b1_spinner_catch, wicketkeeper_c1_spinner_catch,
           H21_Wicketkeeper_Spinner_Catch, H22_Wicketkeeper_Spinner_Catch, wicketkeeper_a2_spinner_catch,
           wicketkeeper_b2_spinner_catch, wicketkeeper_c2_spinner_catch, H31_Wicketkeeper_Spinner_Catch,
           H32_Wicketkeeper_Spinner_Catch, wicketkeeper_a3_spinner_catch, wicketkeeper_b3_spinner_catch,
           wicketkeeper_c3_spinner_catch, H11_Wicketkeeper_Pacer_Catch, H12_Wicketkeeper_Pacer_Catch, wicketkeeper_a1_pacer_catch,
           wicketkeeper_b1_pacer_catch, wicketkeeper_c1_pacer_catch, H21_Wicketkeeper_Pacer_Catch, H22_Wicketkeeper_Pacer_Catch,
           wicketkeeper_a2_pacer_catch, wicketkeeper_b2_pacer_catch, wicketkeeper_c2_pacer_catch, H31_Wicketkeeper_Pacer_Catch,
           H32_Wicketkeeper_Pacer_Catch, wicketkeeper_a3_pacer_catch, wicketkeeper_b3_pacer_catch, wicketkeeper_c3_pacer_catch,
           wicketkeeper_a2_spinner_stump, wicketkeeper_b2_spinner_stump, wicketkeeper_c2_spinner_stump,
           wicketkeeper_a2_pacer_stump, wicketkeeper_b2_pacer_stump, wicketkeeper_c2_pacer_stump, wicketkeeper_appeal,
           wicketkeeper_taking_position_for_stumping_alert_front_backleft_left,
           wicketkeeper_taking_position_for_stumping_alert_backright_right, wicketkeeper_stumping_backleftside,
           wicketkeeper_stumping_frontside_n_rightside, wicketkeeper_stumping_backrightside, wicketkeeper_stumping_leftside,
           wicket_keeper_relax_idle, wicket_keeper_celebration, wicket_keeper_moving, wicket_keeper_SettingFielderPosition,
           WK_W11_Wicketkeeper_Dive_Catch, WK_W12_Wicketkeeper_Dive_Catch, WK_W21_Wicketkeeper_Dive_Catch,
           WK_W22_Wicketkeeper_Dive_Catch, WK_W31_Wicketkeeper_Dive_Catch, WK_W32_Wicketkeeper_Dive_Catch)
// The members that end in _START are no clips: each marks the first number for one type of bowler.
NAMED_ENUM(CAnimationEnums_BowlerAnimation, NONE = -1, FAST_START = 0, Fast_Bowler_Right = 1, Fast_Bowler_Right1 = 2,
           Fast_Bowler_Right2 = 3, Fast_Bowler_Brantel = 4, Fast_Bowler_Dovik = 5, Fast_Bowler_VodeshMolund = 6,
           Fast_Bowler_LongRun_Right = 7, Fast_Bowler_Left = 21, Fast_Bowler_Left1 = 22, Fast_Bowler_LongRun_Left = 23,
           Fast_Bowler_Left2 = 24, MEDIUM_START = 50, Medium_Bowler_Left = 51, Medium_Bowler_Left1 = 52, Medium_Bowler_Left2 = 53,
           Medium_Bowler_Left3 = 54, Medium_Bowler_Right = 71, Medium_Bowler_Right1 = 72, Medium_Bowler_Right2 = 73,
           Medium_Bowler_Right3 = 74, Medium_Bowler_Dunvil = 75, OFF_SPIN_START = 100, Off_Spin_Bowler_Right = 101,
           Off_Spin_Halvek = 102, Off_Spin_Glenvo = 103, Off_Spin_Omerkesh = 104, Off_Spin_Bowler_Left = 121,
           Off_Spin_Halvek_Left = 122, Off_Spin_Glenvo_left = 123, LEG_SPIN_START = 150, Leg_Spin_Bowler_Left = 151,
           Leg_Spin_Bowler_Right = 152, Leg_Spin_Zorv = 153, Leg_Spin_Pekkar = 154, Bowler_Taunt2 = 155,
           Bowler_Disappointment1 = 156, Bowler_WalkBack = 157, Bowler_Disappointment2 = 158,
           BowlerDisappointment_Fieldercatchmiss = 159, Bowler_OverEnd_Walk = 160, Bowler_Send_Back = 161,
           Bowler_Return_After_Bowling = 162)
NAMED_ENUM(CAnimationEnums_StumpsAnimation, Idle, Bowled, Stumping, DirectHit)
NAMED_ENUM(CAnimationEnums_GridRegion, A1, A2, A3, B1, B2, B3, C1, C2, C3)
enum class CAnimationEnums_UmpireAnimation; // defined in officials/UmpireSignals.h

// Gives the enumerations a common scope. These are aliases, not new types:
// `CAnimationEnums::BowlerAnimation` and `CAnimationEnums_BowlerAnimation` are the same type and
// need no conversion. The umpire's enumeration is only declared above, which is enough to store,
// pass and compare its values, since an `enum class` declared without an underlying type uses int.
// Code that names one of its members must include the header that defines it, and that definition
// must keep int as the underlying type, or the two declarations would conflict.
struct CAnimationEnums {
    using BatsmanAnimation = CAnimationEnums_BatsmanAnimation;
    using FielderAnimation = CAnimationEnums_FielderAnimation;
    using WicketKeeperAnimation = CAnimationEnums_WicketKeeperAnimation;
    using UmpireAnimation = CAnimationEnums_UmpireAnimation;
    using BowlerAnimation = CAnimationEnums_BowlerAnimation;
    using StumpsAnimation = CAnimationEnums_StumpsAnimation;
    using GridRegion = CAnimationEnums_GridRegion;
};
