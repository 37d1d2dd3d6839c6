// Wickets, reviews by the third umpire, and replays
#pragma once

class CFielder;
enum class CGameSettings_EWicketType;
enum class EReplayFor;

namespace CGameSettings {
extern CGameSettings_EWicketType WicketType;
// The wicket that a no-ball or free hit has cancelled. A run-out is stored here, too, although no-balls and free hits do not
// cancel it.
extern CGameSettings_EWicketType TempWicketType;
extern CGameSettings_EWicketType ThirdUmpireFor;
extern bool IsRealRunoutDecision_Out, IsRealLBWDecision_Out, AICallForDRS, IsDRSPromptForBattingSide, TakeDRS, IsDRSCutscene;
extern bool IsDRSReplay;
extern Ref<CFielder> DRSDiscussingFielder;
extern std::string pitch, Wicket; // verdicts of the ball tracker, shown during a review
extern EReplayFor ReplayFor;
extern bool ReplayMode;
} // namespace CGameSettings
