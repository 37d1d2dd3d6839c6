#pragma once

enum class CutSceneState { // the shots between balls
    None, BallhitNorunStrikerFocus, BallhitNorunBowlerreaction, BallhitNorunWkreaction, BallhitNorunFielderreaction,
    BowlerreactionSix, StrikerhitSix, BowlerreactionFour, StrikerhitFour, BowledBowlerFocus, BallcancelStriker,
    BallnotHitBatsmanFocus, BallnotHitBowlerFocus, BowlerdisappointmentForFieldercatchmiss, BowlerdisappointmentForNoball,
    DefenseShotBatsmanFocus, FirstInningsEnded, BattingTeamWins, FieldingTeamWins, BowlerOverEnds, BatsmanSendingBowlerBack,
    BowlerSendBack, DayEnded,
};
