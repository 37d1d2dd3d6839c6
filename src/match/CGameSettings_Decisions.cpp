#include "data/CGameSettings_Decisions.h"

#include "data/BallEnums.h"
#include "data/Facts.h"
#include "fielding/CFielder.h"
#include "scoring/ScoringEnums.h"

namespace CGameSettings {
// Reset after each ball
BALL_FACT(WicketType, EWicketType::NOT_OUT);
BALL_FACT(TempWicketType, EWicketType::NOT_OUT);
BALL_FACT(IsDRSCutscene);

// Reset when another match begins
MATCH_FACT(ThirdUmpireFor);
MATCH_FACT(IsRealRunoutDecision_Out);
MATCH_FACT(IsRealLBWDecision_Out);
MATCH_FACT(AICallForDRS);
MATCH_FACT(IsDRSPromptForBattingSide);
MATCH_FACT(TakeDRS);
MATCH_FACT(IsDRSReplay);
MATCH_FACT(DRSDiscussingFielder);
MATCH_FACT(pitch);
MATCH_FACT(Wicket);
MATCH_FACT(ReplayFor);
MATCH_FACT(ReplayMode);
} // namespace CGameSettings
