// Wickets, reviews and replays.
#pragma once

class CFielder;
enum class CGameSettings_EWicketType;
enum class EReplayFor;

namespace CGameSettings {
extern CGameSettings_EWicketType WicketType;
extern CGameSettings_EWicketType TempWicketType; // while a review decides
extern CGameSettings_EWicketType ThirdUmpireFor;
extern bool IsRealRunoutDecision_Out, IsRealLBWDecision_Out, AICallForDRS, IsDRSPromptForBattingSide, TakeDRS, IsDRSCutscene;
extern bool IsDRSReplay;
extern Ref<CFielder> DRSDiscussingFielder;
extern std::string pitch, Wicket; // the ball tracker's verdicts
extern EReplayFor ReplayFor;
extern bool ReplayMode;
} // namespace CGameSettings
