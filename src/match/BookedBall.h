#pragma once

class CGameModuleHandler;
class CMatchData;
class CMatchScoreManager;
struct CBallDataVO;
struct CMatchDataVO;

// A ball that has just been booked: the hub's snapshot knows it, and the match on disk goes on behind it. Whoever closes the game
// while umpires, replays and reviews follow finds the next ball.
void SaveBookedBall(CGameModuleHandler& hub, bool isCounted = true); // for the player's profile
bool AreBallsKept();                                                 // on disk, ball by ball
bool IsMatchOver(const CMatchScoreManager& score);                   // with the last ball that was booked
bool WinsMatch(int runs);                                            // for the side that bats last, beside those that are booked
bool IsMatchWonByThisBall(int more = 0); // with the runs that it has brought: whatever comes then does not count
bool IsGoalDecided();                    // of a scripted match: its player has reached it or not
enum class TestEnd { None, WonBySideIn, WonByOthers, Level, OutOfTime }; // how a test match has ended with it
TestEnd EndOfTest(const CMatchScoreManager& score);
int WinningLead(const CMatchScoreManager& score); // of the side that is in; 0 after a tie, and after a draw whoever leads
bool EndOverOfDay();  // the next innings of a test match begins with a whole over; tells whether today has none left
bool HasFreeHits();   // after no-balls: test matches have none
void SetMaxWickets(); // those that end an innings, by the mode and its length
void CorrectHattrick(CMatchDataVO& bowling, int16_t rowBefore, const CBallDataVO& ball); // after a review of it
bool HaveChangedEnds(const CBallDataVO& ball);                                           // the batsmen, by running
std::shared_ptr<CMatchData> MatchThatWaits(const std::string& file);                     // none where nothing whole is saved
