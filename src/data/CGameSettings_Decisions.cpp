#include "data/CGameSettings_Decisions.h"

#include "data/BallEnums.h"
#include "data/BallFact.h"
#include "fielding/CFielder.h"
#include "scoring/ScoringEnums.h"

namespace CGameSettings {
EWicketType ThirdUmpireFor;
bool IsRealRunoutDecision_Out, IsRealLBWDecision_Out, AICallForDRS, IsDRSPromptForBattingSide, TakeDRS, IsDRSCutscene,
    IsDRSReplay;
Ref<CFielder> DRSDiscussingFielder;
std::string pitch, Wicket;
EReplayFor ReplayFor;
bool ReplayMode;

// Forgotten after each ball
BALL_FACT(WicketType, EWicketType::NOT_OUT);
BALL_FACT(TempWicketType, EWicketType::NOT_OUT);
} // namespace CGameSettings
