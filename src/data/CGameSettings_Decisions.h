// Wickets, reviews and replays.
#pragma once
#include "data/CGameSettingsEnums.h"

class CFielder;
enum class EReplayFor;

namespace CGameSettings {
extern EWicketType WicketType;
extern EWicketType TempWicketType; // while a review decides
extern EWicketType ThirdUmpireFor;
extern bool IsRealRunoutDecision_Out, IsRealLBWDecision_Out, AICallForDRS, IsDRSPromptForBattingSide, TakeDRS, IsDRSCutscene;
extern bool IsDRSReplay;
extern Ref<CFielder> DRSDiscussingFielder;
extern std::string pitch, Wicket; // the ball tracker's verdicts
extern EReplayFor ReplayFor;
extern bool ReplayMode;
} // namespace CGameSettings
