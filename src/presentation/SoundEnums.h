// The names of the game's sounds by themselves, for headers that must not know the sound manager.
#pragma once

enum class ESoundCategory { Commentary, SFX, BackgroundMusic }; // which source a sound plays on

// Effects, crowds and players' voices.
enum class CSFX_Type {
    None, BatBallConnection, old_button_over_effect, sfx_cricket_inGame_cutshot_01, sfx_cricket_inGame_ball_hit_batsman_01,
    sfx_cricket_inGame_driveshot_01, sfx_cricket_inGame_edgeshot_01, sfx_cricket_inGame_stumping_01,
    old_Screen_transition_on_button, sfx_cricket_inGame_team_huddle_01, sfx_cricket_inGame_ball_hit_pitch_01,
    sfx_cricket_inGame_bat_hit_ball_01, sfx_cricket_inGame_bat_hit_ball_02, sfx_cricket_inGame_bat_hit_ball_03,
    sfx_cricket_inGame_bat_hit_pitch_01, sfx_cricket_inGame_bowled_out_01, sfx_cricket_inGame_bowled_out_02,
    sfx_cricket_inGame_bowled_out_03, sfx_cricket_inGame_bowling_gesture_swipe_01, sfx_cricket_inGame_crowd_01_lp,
    sfx_cricket_inGame_crowd_cheer_4s_01, sfx_cricket_inGame_crowd_cheer_6s_01, sfx_cricket_inGame_crowd_cheer_outfield_01,
    sfx_cricket_inGame_crowd_cheer_wicket_01, sfx_cricket_inGame_howzat_01, sfx_cricket_inGame_howzat_02,
    sfx_cricket_inGame_howzat_03, sfx_cricket_inGame_order_swap_01, sfx_cricket_inGame_player_slide_grass_01,
    sfx_cricket_inGame_pullshot_01, sfx_cricket_inGame_wideball_01, sfx_cricket_zentrabo_button_press1_03,
    sfx_cricket_inGame_bat_hit_ball_03_PerfectShot, sfx_cricket_inGame_bat_hit_ball_GoodShot,
    sfx_cricket_inGame_bat_hit_ball_02_FairShot, sfx_cricket_inGame_driveshot_01_1_BadShot, sfx_cricket_inGame_missball_swoosh,
    sfx_cricket_inGame_lucky, sfx_cricket_inGame_unlucky, sfx_gravellon_card_select_01, sfx_gravellon_opening_01,
    sfx_gravellon_panel_slide_01, sfx_gravellon_add_silver_02, sfx_gravellon_buy_gold_02, sfx_gravellon_card_burn_01,
    sfx_gravellon_coin_toss_01, sfx_gravellon_game_lose_01, sfx_gravellon_game_tie_01, sfx_gravellon_game_win_01,
    sfx_gravellon_instant_time_buy_03, sfx_gravellon_insufficient_currency_03, sfx_gravellon_inventory_slot_02,
    sfx_gravellon_notification_03, sfx_gravellon_tab_select_03, sfx_gravellon_windows_appearing_01, Score_counter,
    daily_bonus_grid, cheerleader, Sfx_cricket_ingame_dive, sfx_Crowd_Applause_Of_About_30_40_People_With_Cheers_And_Hoots,
    sfx_Crowd_Outdoor_Large_Outdoor_Stadium_Crowd_General_Ambience, sfx_CrowdApplause, sfx_CrowdApplauseCh_2,
    sfx_Stadium_Sports_Crowd_Entering_Stadium_Horns_Voices, sfx_Stadium_Sports_Crowd_Entering_Stadium_Horns_Voices_2, CROWD_1,
    CROWD_2, CROWD_3, CROWD_4, CROWD_5, CROWD_6, CROWD_7, CROWD_8, CROWD_9, CROWD_10, CROWD_11, CROWD_12, CROWD_13, CROWD_14,
    CROWD_15, CROWD_16, CROWD_17, CROWD_18, CROWD_19, sfx_Commentary, sfx_cricket_inGame_coin_toss,
    sfx_cricket_inGame_bat_ball_contact_defend, sfx_Stadium_India_Crowd_Cheer_First_ball,
    sfx_Stadium_India_Crowd_Cheer_Player_team_entry, sfx_Crowd_Hum, sfx_Stadium_India_Crowd_Cheer_Wicket_fall,
    sfx_Stadium_India_Crowd_Cheer_Boundary, sfx_Crowd_Cheer_Boundary_and_Wicket_Intl1, sfx_Crowd_Cheer_Boundary_and_Wicket_Intl2,
    sfx_Crowd_Cheer_Boundary_and_Wicket_Intl3, sfx_Crowd_Cheer_Boundary_and_Wicket_Intl4, sfx_cricket_inGame_bowled_out_yorker,
    sfx_cricket_inGame_bowled_out_good_length, sfx_Stadium_India_Crowd_Cheer_catch_drop1,
    sfx_cricket_inGame_ball_wicket_direct_hit, sfx_cricket_inGame_ball_wicket_dismantling, sfx_Crowd_Cheer_bowler_runner_up_Intl,
    sfx_cricket_inGame_ball_hit_pitch_fast_bowler, sfx_cricket_inGame_ball_hit_batsman_pad,
    sfx_cricket_inGame_ball_hit_batsman_shoes, sfx_Fast_landing, sfx_Medium_landing, sfx_Spin_landing,
    sfx_player_vo_fielder_catch_it, sfx_player_vo_batter_one_run, sfx_player_vo_batter_two_run, sfx_player_vo_batter_yes,
    sfx_player_vo_batter_wait, sfx_Player_vo_lbw_appeal_chorus, sfx_Crowd_Cheer_long_claps,
    sfx_cricket_inGame_bat_hit_ball_loft_shot_perfect_shot1, sfx_cricket_inGame_bat_hit_ball_loft_shot_perfect_shot2,
    sfx_cricket_inGame_player_slide_grass_02, sfx_ball_keeper_contact_direct, sfx_ball_keeper_contact_fielder,
    sfx_cricket_inGame_pitching_crowd_cheer, sfx_Crowd_Cheer_applause_new_1, sfx_Crowd_Cheer_applause_new_2,
    sfx_Crowd_Cheer_applause_new_3, sfx_EventPopup_Four_wibe, sfx_EventPopup_Six_wibe, sfx_EventPopup_Wicket_wibe,
    sfx_EventPopup_ScreenTransitionWave, sfx_cricket_inGame_Batsman_taking_guard, sfx_cricket_inGame_Ball_Bat_Hit_Slomo_Knock
};

// The kinds of line that the commentator has.
enum class CGameSoundManager_CommentaryType {
    four, six, caught, bowled, wideball, lbw, runout, hattrick, noball, byerun, freehit, win, lose, draw, halfcentury, century,
    doublecentury, teamhalfcentury, teamcentury, teamdoublecentury, teamtripelcentury, onerun, tworun, treerun, batsmenentry,
    newbatsmenentry, fieldersenrty, tournamentwin, dotball, goodfielding, cheerleader, catchdropped, toss, runOutAppeal, fastBall,
    missShot, firstBall, aboutSpinner, downRunRate, LBWCloseCall, notout
};

// Names of an older list of sounds. The chosen menu music is still kept under one of them.
enum class SoundType {
    None, BatBallConnection, Four_ItsReallyFantastic, old_button_over_effect, sfx_cricket_inGame_cutshot_01,
    sfx_cricket_inGame_ball_hit_batsman_01, sfx_cricket_inGame_driveshot_01, sfx_cricket_inGame_edgeshot_01,
    sfx_cricket_inGame_stumping_01, old_Screen_transition_on_button, sfx_cricket_inGame_team_huddle_01, mus_tobrix_zen_trabo_menu,
    sfx_cricket_inGame_ball_hit_pitch_01, sfx_cricket_inGame_bat_hit_ball_01, sfx_cricket_inGame_bat_hit_ball_02,
    sfx_cricket_inGame_bat_hit_ball_03, sfx_cricket_inGame_bat_hit_pitch_01, sfx_cricket_inGame_bowled_out_01,
    sfx_cricket_inGame_bowled_out_02, sfx_cricket_inGame_bowled_out_03, sfx_cricket_inGame_bowling_gesture_swipe_01,
    sfx_cricket_inGame_crowd_01_lp, sfx_cricket_inGame_crowd_cheer_4s_01, sfx_cricket_inGame_crowd_cheer_6s_01,
    sfx_cricket_inGame_crowd_cheer_outfield_01, sfx_cricket_inGame_crowd_cheer_wicket_01, sfx_cricket_inGame_howzat_01,
    sfx_cricket_inGame_howzat_02, sfx_cricket_inGame_howzat_03, sfx_cricket_inGame_order_swap_01,
    sfx_cricket_inGame_player_slide_grass_01, sfx_cricket_inGame_pullshot_01, sfx_cricket_inGame_wideball_01,
    mus_tobrix_zen_trabo_menu_V2, sfx_cricket_zentrabo_button_press1_03, mus_tobrix_gravellon_menu, gravellon_menu_loop_v4,
    sfx_cricket_inGame_bat_hit_ball_03_PerfectShot, sfx_cricket_inGame_bat_hit_ball_GoodShot,
    sfx_cricket_inGame_bat_hit_ball_02_FairShot, sfx_cricket_inGame_driveshot_01_1_BadShot, sfx_cricket_inGame_missball_swoosh,
    sfx_cricket_inGame_lucky, sfx_cricket_inGame_unlucky, sfx_gravellon_card_select_01, sfx_gravellon_opening_01,
    sfx_gravellon_panel_slide_01, sfx_gravellon_add_silver_02, sfx_gravellon_buy_gold_02, sfx_gravellon_card_burn_01,
    sfx_gravellon_coin_toss_01, sfx_gravellon_game_lose_01, sfx_gravellon_game_tie_01, sfx_gravellon_game_win_01,
    sfx_gravellon_instant_time_buy_03, sfx_gravellon_insufficient_currency_03, sfx_gravellon_inventory_slot_02,
    sfx_gravellon_notification_03, sfx_gravellon_tab_select_03, sfx_gravellon_windows_appearing_01, Score_counter,
    daily_bonus_grid, Commentary_bowled_1, Commentary_bowled_2, Commentary_bowled_3, Commentary_bowled_4, Commentary_bowled_5,
    Commentary_bowled_6, Commentary_byes_1, Commentary_byes_2, Commentary_caught_1, Commentary_caught_2, Commentary_caught_3,
    Commentary_caught_4, Commentary_caught_5, Commentary_caught_6, Commentary_caught_8, Commentary_century_1,
    Commentary_century_2, Commentary_doublecentury1, Commentary_doublecentury2, Commentary_doublecentury3, Commentary_draw1,
    Commentary_four1, Commentary_four2, Commentary_four3, Commentary_four4, Commentary_four5, Commentary_freehit1,
    Commentary_freehit2, Commentary_halfcentury_1, Commentary_halfcentury_2, Commentary_halfcentury1, Commentary_halfcentury3,
    Commentary_hattrick1, Commentary_hattrick2, Commentary_lbw1, Commentary_lbw2, Commentary_lbw3, Commentary_lbw4,
    Commentary_lose1, Commentary_lose2, Commentary_lose3, Commentary_lose4, Commentary_lose5, Commentary_noball_1,
    Commentary_noball2, Commentary_noball3, Commentary_onerun_1, Commentary_onerun_2, Commentary_onerun_3, Commentary_runout_1,
    Commentary_runout_2, Commentary_runout_3, Commentary_runout_4, Commentary_runout_5, Commentary_six1, Commentary_six2,
    Commentary_six3, Commentary_six4, Commentary_six5, Commentary_six6, Commentary_team300_1, Commentary_team300_2,
    Commentary_teamcentury1, Commentary_teamcentury2, Commentary_teamdoublecentury, Commentary_teamhalfcentury1,
    Commentary_threerun, Commentary_tournamentwin1, Commentary_tournamentwin2, Commentary_tworun1, Commentary_tworun2,
    Commentary_tworun3, Commentary_tworun4, Commentary_tworun5, Commentary_wide_1, Commentary_wide_2, Commentary_wide_3,
    Commentary_wide1, Commentary_wide5, Commentary_wide4, Commentary_wide7, Commentary_win1, Commentary_win2, Commentary_win3,
    cheerleader, Commentary_century_3, Commentary_BatsmanEntry_1, Commentary_BatsmanEntry_2, Commentary_BatsmanEntry_3,
    Commentary_BatsmanEntry_4, Commentary_FielderEntry_1, Commentary_FielderEntry_2, Commentary_FielderEntry_3,
    Commentary_FielderEntry_4, Sfx_cricket_ingame_dive, Commentary_dotball_1, Commentary_dotball_2, Commentary_dotball_3,
    Commentary_dotball_4, sfx_Crowd_Applause_Of_About_30_40_People_With_Cheers_And_Hoots,
    sfx_Crowd_Outdoor_Large_Outdoor_Stadium_Crowd_General_Ambience, sfx_CrowdApplause, sfx_CrowdApplauseCh_2,
    sfx_Stadium_Sports_Crowd_Entering_Stadium_Horns_Voices, sfx_Stadium_Sports_Crowd_Entering_Stadium_Horns_Voices_2
};
