#pragma once
#include "platform/core/NamedEnum.h"

// The phases of a match.
NAMED_ENUM(CInGameState_StateEvents, None, StadiumViewState, WeatherReportState, TossState, LineUpState, ResultState, ScoreState,
           Idle, InGameHud, BattingEntryState, BowlingEntryState, BowlingSideSelectionControlState,
           BowlingMarkerSelectionControlState, BowlingGestureSelectionControlState, BattingControlState, PauseState,
           BowlingControlState, BowlingNoBallControlState, BowlingSelectionState, BattingSelectionState,
           OpponentSelectionAndLocationState, BeforeResetForNextBall, BatsmanEntry, BatsmanExit, GameEntry, OverCompleteIndicator,
           CupceremonyState, HawkEyeState, ReplayState, CheerleadersState, DRSState, DRSRunoutState, CCutSceneState,
           CareerModeResultState, AcademyRetryWatchAdState, ZRTVaultRetryWatchAdSate, LiveChallengeRetryWatchAdState,
           LiveChallengeRewardSate, LiveChallengeNoWatchAdRetryState, ZRTVaultNoAdRetryState, ZRTVaultRewardState,
           ZRTAcademyRewardState, ZRTAcademyRetryWatchAdSate, ZRTAcademyNoAdRetryState, CinematicCutsceneState, AutoPlay,
           TestMatchDayEndState)
