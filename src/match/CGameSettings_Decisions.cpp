#include "data/CGameSettings_Decisions.h"

#include "data/BallEnums.h"
#include "data/CGameSettings_Innings.h"
#include "data/ResettableVariables.h"
#include "fielding/CFielder.h"
#include "match/AIControl.h"
#include "scoring/ScoringEnums.h"

namespace CGameSettings {
// These variables return to their first value after each ball.
PER_BALL_VARIABLE(WicketType, EWicketType::NOT_OUT);
PER_BALL_VARIABLE(TempWicketType, EWicketType::NOT_OUT);

// These variables return to their first value when another match begins.
PER_MATCH_VARIABLE(DRSDiscussingFielder);
PER_MATCH_VARIABLE(pitch);
PER_MATCH_VARIABLE(Wicket);
PER_MATCH_VARIABLE(ReplayFor);
PER_MATCH_VARIABLE(ReplayMode);

// `ResetGamePlayBall` resets this variable. It is not resettable like the others, because the AI decides about a review while the
// ball is only scored for the save, and its decision must last.
AfterBallRecord AfterBall;
bool AICallForDRS() { return AIControl::PlaysBothSides || IsPlayerBatting != AfterBall.IsOut; }
EWicketType ThirdUmpireFor() {
    const bool isReferred = AfterBall.Now == AfterBallStep::InPlay && AfterBall.About == UmpireDecision::RunOut;
    return isReferred ? EWicketType::RUNOUT : EWicketType::NOT_OUT;
}
} // namespace CGameSettings
