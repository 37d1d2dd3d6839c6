#pragma once

class CGameModuleHandler;
class CMatchData;
class CMatchScoreManager;
struct CBallDataVO;
struct CMatchDataVO;

// Rules that read the score after a ball, and the save of the match after each ball. The save already contains the ball while
// signals, replays and reviews are still shown: if the user closes the game then, the match resumes with the next ball.

// `isCounted`: whether the user's profile already contains this ball
void SaveMatchAfterBall(CGameModuleHandler& hub, bool isCounted = true);
// false in practice, in lessons and in live scenarios, which always start again
bool IsMatchSavedAfterEachBall();
bool IsMatchOver(const CMatchScoreManager& score); // true as soon as the last ball in the score has decided the match
// whether the batting side would win the match with this many more runs; false before the last innings
bool WouldWinMatch(int runs);
// Whether the current ball has already won the match: adds its runs, which the score does not contain yet, and `additionalRuns`.
// Once a match is won, later events of the ball such as a run out do not count.
bool IsMatchWonByThisBall(int additionalRuns = 0);
bool IsScriptedGoalDecided(); // whether the user has reached or missed the goal of a scripted match
// `WonByBowlingSide` includes a victory by an innings.
enum class TestMatchResult { None, WonByBattingSide, WonByBowlingSide, Tied, Drawn };
TestMatchResult ResultOfTestMatch(const CMatchScoreManager& score);
// The batting side's runs minus the opponents'. 0 after a tie and after a drawn test match, even if one side leads.
int LeadOfBattingSide(const CMatchScoreManager& score);
bool HasUserWon(const CMatchScoreManager& score); // only valid after the end of the match
// Ends the current over of a test match's day, because the next innings begins with a new over. Returns true if this was the last
// over of the day.
bool EndCurrentOverOfDay();
bool HasFreeHits();   // test matches have no free hits after no-balls
void SetMaxWickets(); // sets how many wickets end an innings, by game mode and number of overs
// recounts the bowler's wickets in a row after a review has changed the decision on `ball`
void CorrectHattrickAfterReview(CMatchDataVO& bowling, int16_t wicketsInARowBefore, const CBallDataVO& ball);
// Whether the batsmen have changed ends, by the ball's runs or by crossing before a dismissal.
bool HaveBatsmenChangedEnds(const CBallDataVO& ball);
// Returns null if there is no save, or if the save lacks a team.
std::shared_ptr<CMatchData> LoadUnfinishedMatch(const std::string& file);
