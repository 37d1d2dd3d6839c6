#include "officials/OfficialsEnums.h"

#include "platform/core/Describe.h"

DESCRIBE_ENUM(CutSceneState, None, BallhitNorunStrikerFocus, BallhitNorunBowlerreaction, BallhitNorunWkreaction,
              BallhitNorunFielderreaction, BowlerreactionSix, StrikerhitSix, BowlerreactionFour, StrikerhitFour,
              BowledBowlerFocus, BallcancelStriker, BallnotHitBatsmanFocus, BallnotHitBowlerFocus,
              BowlerdisappointmentForFieldercatchmiss, BowlerdisappointmentForNoball, DefenseShotBatsmanFocus, FirstInningsEnded,
              BattingTeamWins, FieldingTeamWins, BowlerOverEnds, BatsmanSendingBowlerBack, BowlerSendBack, DayEnded)
