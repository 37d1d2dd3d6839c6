// Wickets, what follows a ball, and replays
#pragma once

class CFielder;
enum class CGameSettings_EWicketType;
enum class EReplayFor;

namespace CGameSettings {
extern CGameSettings_EWicketType WicketType;
// The wicket that a no-ball or free hit has cancelled. A run-out is stored here, too, although no-balls and free hits do not
// cancel it.
extern CGameSettings_EWicketType TempWicketType;

// What follows a ball, until the next one is bowled. Not every ball goes through all steps.
enum class AfterBallStep {
    InPlay,
    Shown,    // signals and banners
    Referred, // the third umpire decides about a run-out
    Booked,   // the ball is in the score, and its cut-scenes are shown
    Offered,  // a side is asked whether it wants a review
    Reviewed, // the replay that belongs to a review
    Replayed, // any other replay
    Done      // the result of the review, or the third umpire's decision, is shown
};
enum class UmpireDecision { None, LegBefore, RunOut };
struct AfterBallRecord {
    AfterBallStep Now{};
    UmpireDecision About{};            // the decision that is reviewed, or referred to the third umpire
    bool IsOut = false;                // what the umpire has decided; about a run-out, what the third umpire decides
    std::optional<bool> IsReviewTaken; // empty until the side that may ask for a review has decided
    std::optional<bool> FoundOut;      // the result of the review, which is saved before it is shown
};
extern AfterBallRecord AfterBall;
// These names all read the record.
inline bool &IsRealRunoutDecision_Out = AfterBall.IsOut, &IsRealLBWDecision_Out = AfterBall.IsOut,
            &IsDRSPromptForBattingSide = AfterBall.IsOut; // only the side that suffers from a decision may have it reviewed
inline bool TakeDRS() { return AfterBall.Now >= AfterBallStep::Offered && AfterBall.IsReviewTaken.value_or(false); }
inline bool IsDRSCutscene() { return AfterBall.Now == AfterBallStep::Offered; }
inline bool IsDRSReplay() { return AfterBall.Now == AfterBallStep::Reviewed; }
bool AICallForDRS();                        // the AI decides about the review
CGameSettings_EWicketType ThirdUmpireFor(); // `RUNOUT` from the referral to the end of the ball

extern Ref<CFielder> DRSDiscussingFielder;
extern std::string pitch, Wicket; // verdicts of the ball tracker, shown during a review
extern EReplayFor ReplayFor;
extern bool ReplayMode;
} // namespace CGameSettings
