#include "data/CGameSettings_Decisions.h"

#include "data/BallEnums.h"
#include "data/ResettableVariables.h"
#include "fielding/CFielder.h"
#include "scoring/ScoringEnums.h"

namespace CGameSettings {
// These variables return to their first value after each ball.
PER_BALL_VARIABLE(WicketType, EWicketType::NOT_OUT);
PER_BALL_VARIABLE(TempWicketType, EWicketType::NOT_OUT);
PER_BALL_VARIABLE(IsDRSCutscene);

// These variables return to their first value when another match begins.
PER_MATCH_VARIABLE(ThirdUmpireFor);
PER_MATCH_VARIABLE(IsRealRunoutDecision_Out);
PER_MATCH_VARIABLE(IsRealLBWDecision_Out);
PER_MATCH_VARIABLE(AICallForDRS);
PER_MATCH_VARIABLE(IsDRSPromptForBattingSide);
PER_MATCH_VARIABLE(TakeDRS);
PER_MATCH_VARIABLE(IsDRSReplay);
PER_MATCH_VARIABLE(DRSDiscussingFielder);
PER_MATCH_VARIABLE(pitch);
PER_MATCH_VARIABLE(Wicket);
PER_MATCH_VARIABLE(ReplayFor);
PER_MATCH_VARIABLE(ReplayMode);
} // namespace CGameSettings
