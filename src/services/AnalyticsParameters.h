#pragma once

// Why an online match ended early. The names are sent in analytics events.
enum class AnalyticsParameters_EMultiplayerMatchDisconnectionReasons {
    win_opponent_quit_app,
    win_opponent_quit_game,
    win_bowler_afk,
    team_selection_cancel,
    matchmaking_cancel,
    game_host_not_ready,
    game_host_and_client_not_ready,
    game_client_not_ready,
    toss_afk,
    opponent_quit_before_or_during_toss,
    opponent_quit_on_player_selection
};

// The names of parameters in analytics events. Some constants have the same text, and "blalance" is misspelt because the
// receivers expect it so.
struct AnalyticsParameters {
    static constexpr const char* Param_EventName = "eventname";
    static constexpr const char* Param_Match_Id = "match_id";
    static constexpr const char* Param_Game_Mode = "game_mode";
    static constexpr const char* Param_Role = "role";
    static constexpr const char* Param_Batting_Control = "batting_control";
    static constexpr const char* Param_Bowling_Control = "bowling_control";
    static constexpr const char* Param_Tournament_Type = "tournament_type";
    static constexpr const char* Param_Tournament_Stage = "tournament_stage";
    static constexpr const char* Param_Selected_Overs = "selected_overs";
    static constexpr const char* Param_Player_Team = "player_team";
    static constexpr const char* Param_Opponent_Team = "opponent_team";
    static constexpr const char* Param_Chapter_Id = "id";
    static constexpr const char* Param_Tournament_Id = "tournament_id";
    static constexpr const char* Param_Stadium = "stadium";
    static constexpr const char* Param_Daytime = "daytime";
    static constexpr const char* Param_Pitch_Type = "pitch_type";
    static constexpr const char* Param_Commentary = "commentary";
    static constexpr const char* Param_Innings = "innings";
    static constexpr const char* Param_Step_Id = "step_id";
    static constexpr const char* Param_Ball_Bat_Outcome_Result = "result";
    static constexpr const char* Param_Toss_Result = "result";
    static constexpr const char* Param_Current_Game_Mode = "mode";
    static constexpr const char* Param_Fielder_Setting = "fielder_setting";
    static constexpr const char* Param_Bowler_Type = "bowler_type";
    static constexpr const char* Param_Ball_Outcome = "ball_outcome";
    static constexpr const char* Param_Bat_Outcome = "bat_outcome";
    static constexpr const char* Param_Match_Result = "match_result";
    static constexpr const char* Param_Game_Duration = "game_duration";
    static constexpr const char* Param_Language = "language";
    static constexpr const char* Param_Commentrator = "commentrator";
    static constexpr const char* Param_Ui_Page = "ui";
    static constexpr const char* Param_IAP_Sku_Id = "sku_id";
    static constexpr const char* Param_IAP_Product_Type = "type";
    static constexpr const char* Param_IAP_Cost = "cost";
    static constexpr const char* Param_IAP_Currency = "currency";
    static constexpr const char* Param_Batsman_Type = "batsman_type";
    static constexpr const char* Param_Batsman_Name = "batsman_name";
    static constexpr const char* Param_Bowler_Name = "bowler_name";
    static constexpr const char* Param_Current_Over = "current_over";
    static constexpr const char* Param_Current_Ball = "current_ball";
    static constexpr const char* Param_Umpire_Decision = "umpire_decision";
    static constexpr const char* Param_Drs_Decision = "drs_decision";
    static constexpr const char* Param_Batting_Control_Old = "batting_control_old";
    static constexpr const char* Param_Batting_Control_New = "batting_control_new";
    static constexpr const char* Param_Bowling_Control_Old = "bowling_control_old";
    static constexpr const char* Param_Bowling_Control_New = "bowling_control_new";
    static constexpr const char* Param_Setting_From = "from";
    static constexpr const char* Param_Setting_To = "to";
    static constexpr const char* Param_Run_Rate = "run_rate";
    static constexpr const char* Param_Academy_Id = "academy_id";
    static constexpr const char* Param_Academy_Season_Id = "season";
    static constexpr const char* Param_Game_Reset_Fee_Gc = "reset_fee_gc";
    static constexpr const char* Param_Entry_Fee_Gc = "entry_fee_gc";
    static constexpr const char* Param_Access_Fee_Gc = "access_fee_gc";
    static constexpr const char* Param_Reward_Gc = "reward_gc";
    static constexpr const char* Param_Reset_Fee_Pc = "reset_fee_pc";
    static constexpr const char* Param_Entry_Fee_Pc = "entry_fee_pc";
    static constexpr const char* Param_Access_Fee_Pc = "access_fee_pc";
    static constexpr const char* Param_Balance_Pc = "blalance_pc";
    static constexpr const char* Param_Balance_Gc = "blalance_gc";
    static constexpr const char* Param_Autoplay_Fee_Gc = "autoplay_fee_gc";
    static constexpr const char* Param_Reward_Pc = "reward_pc";
    static constexpr const char* Param_Retry_Fee_Ad = "retry_fee_ad";
    static constexpr const char* Param_Access_Fee_Rm = "access_fee_rm";
    static constexpr const char* Param_Tournament_Name = "tournament_name";
    static constexpr const char* Param_Season = "season";
    static constexpr const char* Param_Sr_No = "sr_no";
    static constexpr const char* Param_Group = "group";
    static constexpr const char* Param_Overs_Passed = "overs_passed";
    static constexpr const char* Param_Skip_At_Over = "skip_at_over";
    static constexpr const char* Param_Ball_Length = "ball_length";
    static constexpr const char* Param_Ball_Brecision = "ball_precision";
    static constexpr const char* Param_Batter_Shot = "batter_shot";
    static constexpr const char* Param_Batting_Region = "batting_region";
    static constexpr const char* Param_Batter_Precision = "batter_precision";
    static constexpr const char* Param_Batter_Assist = "batter_assist";
    static constexpr const char* Param_Runout_TakenRun = "run_wip";
    static constexpr const char* Param_Run_Taken = "run";
    static constexpr const char* Param_Src = "src";
    static constexpr const char* Param_User_Name = "user_name";
    static constexpr const char* Param_Autoplay_Used = "autoplay_used";
    static constexpr const char* Param_Economy_Amount = "amount";
    static constexpr const char* Param_Economy_Source = "economy";
    static constexpr const char* Param_Economy_Type = "type";
    static constexpr const char* Param_Economy_Type_Detail = "type_detail";
    static constexpr const char* Param_Tournament_ProgressState = "progress";
    static constexpr const char* Param_Turning_Point_Type = "type";
    static constexpr const char* Param_Login_Type = "login_type";
    static constexpr const char* Param_Entry_Fee_Ad = "entry_fee_ad";
    static constexpr const char* Param_Score_This_Over = "score_this_over";
    static constexpr const char* Param_Origin = "origin";
    static constexpr const char* Param_Stars = "stars";
    static constexpr const char* Param_Review = "review";
    static constexpr const char* Param_Device_Ram = "device_ram";
    static constexpr const char* Param_stadium_selection_fee_gc = "stadium_selection_fee_gc";
    static constexpr const char* Param_stadium_selection_fee_pc = "stadium_selection_fee_pc";
    static constexpr const char* Param_stadium_selection_fee_INR = "stadium_selection_fee_INR";
    static constexpr const char* Param_Game_Reset_Fee_Pc = "reset_fee_pc";
    static constexpr const char* Param_Multiplayer_Opponent_Type = "opponent";
    static constexpr const char* Param_Multiplayer_InComplete_Match_EndReason = "reason";
    static constexpr const char* Param_playfab_id = "PLAYFAB_ID";
    static constexpr const char* Param_Frol_Tamber_Gold = "Frol_Tamber_Gold";
    static constexpr const char* Param_CWC_MatchId = "CWC_MatchID";
    static constexpr const char* Param_CWC_AdCount = "CWC_Ads";
    static constexpr const char* Param_Weekly_Goal = "weekly_goal";
    static constexpr const char* Param_Weekly_Goal_ID = "weekly_goal_ID";
    static constexpr const char* Param_Weekly_Goal_Completed = "weekly_goal_completed";
    static constexpr const char* Param_Weekly_Goal_Reward_Claimed = "weekly_goal_reward_claimed";

    using EMultiplayerMatchDisconnectionReasons = AnalyticsParameters_EMultiplayerMatchDisconnectionReasons;
};
