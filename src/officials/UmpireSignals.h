// The umpires' signals, and their animations. The name of an animation is also the name of its trigger in
// UmpireAnimationController.
#pragma once
#include "platform/core/NamedEnum.h"

NAMED_ENUM(CUmpireState_StateEvents, Alert, Idle, WideBall, NoBall, Four, Six, FreeHit, Out, NotOut, DeadBall, Bye, Move,
           ThirdUmpire, UmpireWalkieTalkie, RevokeLastDecision, CutScene)
NAMED_ENUM(CAnimationEnums_UmpireAnimation, UM_tumpire_alert, UM_tumpire_wide_ball, UM_tumpire_no_ball, UM_tumpire_out,
           UM_tumpire_not_out, UM_tumpire_four, UM_tumpire_six, UM_tumpire_dead_ball, UM_tumpire_free_hit, UM_tumpire_bye,
           UM_tumpire_third_umpire_required, UM_tumpire_third_umpire_call_on_walkie_talkie, UM_tumpire_revoke_last_decision,
           UM_tumpire_move_left, UM_tumpire_move_right, UM_tumpire_walk)
