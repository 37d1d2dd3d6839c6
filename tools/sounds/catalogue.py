"""Writes assets/catalogue/SoundManager.xml: an object for every sound, and the lists through which the game finds them."""
import re
from pathlib import Path
from xml.sax.saxutils import quoteattr

import speech

ROOT = Path(__file__).resolve().parents[2]
CATALOGUE_FILE = ROOT / "assets/catalogue/SoundManager.xml"

# The clips of each effect; "*" marks sounds that come from a place on the field. If there are several clips, the game never plays the same one
# twice in a row. Effects that the game never plays share the clip of another one.
EFFECTS = """
BatBallConnection *bat_firm_1,bat_firm_2
old_button_over_effect over
old_Screen_transition_on_button back
sfx_cricket_zentrabo_button_press1_03 button
sfx_cricket_inGame_cutshot_01 *bat_good_1,bat_good_2
sfx_cricket_inGame_driveshot_01 *bat_good_1,bat_good_2
sfx_cricket_inGame_pullshot_01 *bat_good_1,bat_good_2
sfx_cricket_inGame_edgeshot_01 *bat_edge
sfx_cricket_inGame_driveshot_01_1_BadShot *bat_soft
sfx_cricket_inGame_bat_hit_ball_01 *bat_firm_1,bat_firm_2
sfx_cricket_inGame_bat_hit_ball_02 *bat_firm_1,bat_firm_2
sfx_cricket_inGame_bat_hit_ball_03 *bat_good_1,bat_good_2
sfx_cricket_inGame_bat_hit_ball_02_FairShot *bat_firm_1,bat_firm_2
sfx_cricket_inGame_bat_hit_ball_GoodShot *bat_good_1,bat_good_2
sfx_cricket_inGame_bat_hit_ball_03_PerfectShot *bat_perfect_1,bat_perfect_2
sfx_cricket_inGame_bat_hit_ball_loft_shot_perfect_shot1 *bat_perfect_1
sfx_cricket_inGame_bat_hit_ball_loft_shot_perfect_shot2 *bat_perfect_2
sfx_cricket_inGame_bat_ball_contact_defend *bat_soft
sfx_cricket_inGame_Ball_Bat_Hit_Slomo_Knock bat_slow
sfx_cricket_inGame_Batsman_taking_guard *bat_taps
sfx_cricket_inGame_bat_hit_pitch_01 *bat_taps
sfx_cricket_inGame_missball_swoosh *wave
sfx_cricket_inGame_ball_hit_batsman_01 *body
sfx_cricket_inGame_ball_hit_batsman_pad *pads
sfx_cricket_inGame_ball_hit_batsman_shoes *shoe
sfx_cricket_inGame_ball_hit_pitch_01 *pitch_medium
sfx_cricket_inGame_ball_hit_pitch_fast_bowler *pitch_fast
sfx_Fast_landing *foot_fast
sfx_Medium_landing *foot_medium
sfx_Spin_landing *foot_slow
sfx_cricket_inGame_bowled_out_01 *bowled_1
sfx_cricket_inGame_bowled_out_02 *bowled_2
sfx_cricket_inGame_bowled_out_03 *bowled_1
sfx_cricket_inGame_bowled_out_yorker *bowled_3
sfx_cricket_inGame_bowled_out_good_length *bowled_2
sfx_cricket_inGame_stumping_01 *stump_hit
sfx_cricket_inGame_ball_wicket_direct_hit *stump_hit
sfx_cricket_inGame_ball_wicket_dismantling *bowled_3
sfx_ball_keeper_contact_direct *gloves
sfx_ball_keeper_contact_fielder *catch
sfx_cricket_inGame_player_slide_grass_01 *slide_2
sfx_cricket_inGame_player_slide_grass_02 *slide_2
Sfx_cricket_ingame_dive *dive
sfx_cricket_inGame_bowling_gesture_swipe_01 wave
sfx_cricket_inGame_order_swap_01 card
sfx_cricket_inGame_lucky lucky
sfx_cricket_inGame_unlucky notice
sfx_gravellon_card_select_01 card
sfx_gravellon_opening_01 opening
sfx_gravellon_panel_slide_01 wave
sfx_gravellon_add_silver_02 coin
sfx_gravellon_buy_gold_02 coin
sfx_gravellon_card_burn_01 wave
sfx_gravellon_coin_toss_01 coin
sfx_cricket_inGame_coin_toss coin
sfx_gravellon_game_lose_01 notice
sfx_gravellon_game_tie_01 notice
sfx_gravellon_game_win_01 lucky
sfx_gravellon_instant_time_buy_03 notice
sfx_gravellon_insufficient_currency_03 back
sfx_gravellon_inventory_slot_02 button
sfx_gravellon_notification_03 notice
sfx_gravellon_tab_select_03 button
sfx_gravellon_windows_appearing_01 opening
Score_counter over
daily_bonus_grid over
sfx_Commentary notice
sfx_EventPopup_Four_wibe popup_four
sfx_EventPopup_Six_wibe popup_six
sfx_EventPopup_Wicket_wibe popup_wicket
sfx_EventPopup_ScreenTransitionWave wave
"""
VOICES = """
sfx_cricket_inGame_team_huddle_01 yes_1
sfx_cricket_inGame_howzat_01 howzat_1
sfx_cricket_inGame_howzat_02 howzat_2
sfx_cricket_inGame_howzat_03 howzat_3
sfx_Player_vo_lbw_appeal_chorus howzat_3
sfx_cricket_inGame_wideball_01 wide
sfx_player_vo_fielder_catch_it catch_it
sfx_player_vo_batter_one_run yes_1
sfx_player_vo_batter_two_run two,push
sfx_player_vo_batter_yes yes_2
sfx_player_vo_batter_wait no_1,no_2
"""
CROWD = """
sfx_Crowd_Hum hum
sfx_cricket_inGame_crowd_01_lp lively
sfx_Crowd_Outdoor_Large_Outdoor_Stadium_Crowd_General_Ambience hum
sfx_Stadium_Sports_Crowd_Entering_Stadium_Horns_Voices horns
sfx_Stadium_Sports_Crowd_Entering_Stadium_Horns_Voices_2 chant
sfx_cricket_inGame_crowd_cheer_4s_01 cheer_four_1
sfx_cricket_inGame_crowd_cheer_6s_01 cheer_six
sfx_cricket_inGame_crowd_cheer_outfield_01 cheer_small
sfx_cricket_inGame_crowd_cheer_wicket_01 cheer_wicket_1
sfx_Crowd_Applause_Of_About_30_40_People_With_Cheers_And_Hoots applause_few
sfx_CrowdApplause applause_1
sfx_CrowdApplauseCh_2 applause_2
sfx_Crowd_Cheer_long_claps applause_long
sfx_Crowd_Cheer_applause_new_1 applause_1
sfx_Crowd_Cheer_applause_new_2 applause_2
sfx_Crowd_Cheer_applause_new_3 cheer_small
sfx_Stadium_India_Crowd_Cheer_First_ball run_up_1
sfx_Crowd_Cheer_bowler_runner_up_Intl run_up_2
sfx_cricket_inGame_pitching_crowd_cheer cheer_rope
sfx_Stadium_India_Crowd_Cheer_Player_team_entry applause_long
sfx_Stadium_India_Crowd_Cheer_Wicket_fall cheer_wicket_1
sfx_Stadium_India_Crowd_Cheer_Boundary cheer_four_1
sfx_Crowd_Cheer_Boundary_and_Wicket_Intl1 cheer_six
sfx_Crowd_Cheer_Boundary_and_Wicket_Intl2 cheer_four_2
sfx_Crowd_Cheer_Boundary_and_Wicket_Intl3 cheer_wicket_2
sfx_Crowd_Cheer_Boundary_and_Wicket_Intl4 cheer_wicket_1
sfx_Stadium_India_Crowd_Cheer_catch_drop1 groan
cheerleader cheerleaders
CROWD_1 hum
CROWD_2 lively
CROWD_3 lively
CROWD_4 chant
CROWD_5 applause_long
CROWD_6 horns
CROWD_7 cheer_wicket_1
CROWD_8 applause_few
CROWD_9 cheer_up
CROWD_10 cheer_wicket_2
CROWD_11 cheer_up
CROWD_12 lively
CROWD_13 lively
CROWD_14 chant
CROWD_15 horns
CROWD_16 hum
CROWD_17 lively
CROWD_18 lively
CROWD_19 gasp
"""
LOOPED_CLIPS = ("hum", "lively", "chant", "horns")
TRACKS = (("morning", "Morning Session"), ("evening", "Evening Light"), ("night_game", "Night Game"))
SOLD_TRACKS = ("night_game",)  # in the store; the others are free
VARIED_CLIPS = ("bat_", "pitch_", "foot_", "gloves", "catch")  # heard so often that the game varies their pitch and volume a little
CONTACTS = {"Missed", "Grounded", "Lofted"}
BALL_LENGTHS = {"Full_Toss", "Yorker", "Full", "Good", "Short", "Very_Short"}


def parse_table(table):
    return [line.split() for line in table.split("\n") if line]


def item_list(name, paths, indent):
    return [f"{indent}<{name}>", *(f"{indent}  <Item>{path}</Item>" for path in paths), f"{indent}</{name}>"]


def condition_attributes(balls):
    """Returns the XML attributes that limit a commentator's line to some balls, such as "r1+Grounded"."""
    def field(value):
        return ("m_Runs" if value.isdigit() else "m_ShotHitRegion" if re.fullmatch(r"r\d+", value) else "m_BallPitchingRegion" if value in BALL_LENGTHS else
                "m_Contact" if value in CONTACTS else "m_FieldingState")
    return "".join(f' {field(value)}="{value}"' for value in balls.split("+"))


def make():
    def add_folder(name, clips):
        return ",".join(f"{name}/{clip}" for clip in clips.lstrip("*").split(","))
    sounds = [("Effects", name, add_folder("effects", clip), clip[0] == "*", "") for name, clip in parse_table(EFFECTS)]
    sounds = [(*sound[:4], ' m_IsVaried="true"' if sound[2].split("/")[1].startswith(VARIED_CLIPS) else "") for sound in sounds]
    sounds += [("Voices", name, add_folder("voices", clip), True, "") for name, clip in parse_table(VOICES)]
    for name, clip in parse_table(CROWD):  # cheers begin at once, loops fade in
        fade = 'm_EnableFadeEffect="true" ' + ('m_FadeInDuration="1.5" m_FadeOutDuration="2"' if clip in LOOPED_CLIPS else 'm_FadeInDuration="0.05" m_FadeOutDuration="1.5"')
        sounds.append(("Crowd", name, "crowd/" + clip, False, " " + fade))

    lines, counts, replays = {}, {}, {}
    for kind, _, balls, is_replay, _ in speech.read_lines():
        counts[kind] = counts.get(kind, 0) + 1
        clip = f"commentary/{kind}_{counts[kind]}"
        if is_replay:
            replays.setdefault(kind, []).append(clip)
            continue
        wanted = balls or [""]
        lines.setdefault(kind, []).extend((clip, one) for one in wanted)

    out = ["<!-- Written by tools/sounds/make. -->", '<Object Name="SoundManager">', "  <CGameSoundManager>"]
    out += item_list("m_BackgroundMusics", [f"Music/{name}" for name, _ in TRACKS], "    ")
    out += item_list("m_SFXs", [f"{group}/{name}" for group, name, *_ in sounds], "    ")
    out += item_list("m_PlayerVocals", [f"{group}/{name}" for group, name, *_ in sounds if group == "Voices"], "    ")
    out += item_list("m_CrowdBackgroundSound", [f"{group}/{name}" for group, name, *_ in sounds if group == "Crowd" and name != "sfx_Crowd_Hum"], "    ")
    out += ["  </CGameSoundManager>", '  <CommentaryManager m_AudioSource="Voice">', "    <m_VarekMoltzCommentries>"]
    for kind, entries in lines.items():
        out.append(f'      <Item m_Type="{kind}">')
        out += item_list("m_Commentries", [f"Commentary/{kind}/Varek_Moltz_English_{kind}_{i + 1}" for i in range(len(entries))], "        ")
        out.append("      </Item>")
    out += ["    </m_VarekMoltzCommentries>", "  </CommentaryManager>", '  <Object Name="Voice"> <AudioSource Leads="true"/> </Object>', '  <Object Name="Music">']
    for name, title in TRACKS:
        out.append(f'    <Object Name="{name}"> <AudioSource Beside="0.25"/> <CBackgroundMusic m_SoundCategory="BackgroundMusic" m_clip="music/{name}" m_EnableFadeEffect="true" '
                   f'm_FadeOutDuration="1.5"> <m_StoreInfo m_TrackName={quoteattr(title)} m_StoreItemID="MUSIC_{name.upper()}" m_IsFreeOnStore="{str(name not in SOLD_TRACKS).lower()}"/> </CBackgroundMusic> </Object>')
    out.append("  </Object>")
    for group in ("Effects", "Voices", "Crowd"):
        out.append(f'  <Object Name="{group}">')
        for sound_group, name, clip, is_placed, attributes in sounds:
            if sound_group == group:
                # Volume while the commentator speaks: cheers are loud, so they are lowered more.
                ducking = 0.7 if clip.removeprefix("crowd/") in LOOPED_CLIPS else 0.4
                source = '<AudioSource IsPlaced="true"/>' if is_placed else f'<AudioSource Beside="{ducking}"/>' if group == "Crowd" else "<AudioSource/>"
                first, *others = clip.split(",")
                takes = "".join(f"<Item>{take}</Item>" for take in others)
                end = f"> <m_OtherTakes> {takes} </m_OtherTakes> </CSFX>" if others else "/>"
                out.append(f'    <Object Name="{name}"> {source} <CSFX m_Type="{name}" m_clip="{first}"{attributes}{end} </Object>')
        out.append("  </Object>")
    out.append('  <Object Name="Commentary">')
    for kind, entries in lines.items():
        out.append(f'    <Object Name="{kind}">')
        unused_replays = iter(replays.get(kind, []))
        for i, (clip, balls) in enumerate(entries):
            attributes = f' m_ReplayClip="{replay}"' if not balls and (replay := next(unused_replays, None)) else ""
            if balls:
                attributes = condition_attributes(balls)
            out.append(f'      <Object Name="Varek_Moltz_English_{kind}_{i + 1}"> <CCommentary m_clip="{clip}"{attributes}/> </Object>')
        out.append("    </Object>")
    out += ["  </Object>", "</Object>", ""]
    CATALOGUE_FILE.write_text("\n".join(out))
