#pragma once
#include "foundation/EventManager.h"
#include "multiplayer/IdlePlayerTimeouts.h"
#include "services/AnalyticsParameters.h"

class AnalyticsEventParameters;
class Match;
enum class CGameFSM_EGameMode;
struct BallDataInputsForMultiplayer;
struct RelayValue;

// Finds an opponent for an online match, watches the connection, and ends the match when the opponent or the connection is lost.
class MatchMakingController : public Behaviour {
public:
    // Called with each ball that the room's master device has entered into the score.
    static std::function<void(const BallDataInputsForMultiplayer&)> OnBallInputReceived;
    static Ref<MatchMakingController> Instance;
    Listeners<> OnStartGameEvent; // fired when an opponent has been found, before the toss
    IdlePlayerTimeouts Timeouts;

    void StartMatchMaking(CGameFSM_EGameMode gameMode);
    Routine EndMultiplayerSession(std::string displayEndReason, std::string reasonExplaination);
    void PayEntryFee(int coins);
    // Call this before this device leaves the room. If no ball could be bowled yet, the opponent's device learns that the match
    // is called off, and neither user wins.
    static void NotifyOpponentOfCancellation();
    // Call this when this device has left the room while the game changes between two states. The match ends as soon as the next
    // state is reached.
    void EndMatchWhenPossible();
    void LoseByMinimising(); // ends a match that is under way, after this device has left the room
    static constexpr const char* UserLeftText = "Session timed out!\nYou left the game."; // for the dialog that ends the match
    static bool IsConnectionTooSlow();
    static bool IsMatchUnderWay();
    // True once the last ball has been entered into the score. If somebody leaves or gives up after that, the result does not
    // change, even if this device has not shown it yet: the other device may already have reported it.
    static bool IsResultDecided();
    // Only the master's device knows the last ball. Its user may close the game as soon as he reads that he has won. If the ball
    // had not arrived by then, the opponent's device would only see him leave, and call its own user the winner, too. So this
    // comes before the result is shown. It waits for a few seconds at most, because the opponent may be gone.
    static Routine WaitUntilOpponentKnowsLastBall();
    // Returns false if the game is in a state in which a match cannot be ended this way.
    bool EndMatchBeforePlay(const char* explanation);
    static void AddMatchToReport(AnalyticsEventParameters& values); // adds the match's id, and whether a bot plays
    static void LogIncompleteMatch(AnalyticsParameters::EMultiplayerMatchDisconnectionReasons reason);

protected:
    void Awake() override;
    void Update() override;

private:
    // Becomes false when a bad connection is noticed, so that the bad connection ends the match only once.
    bool ShouldEndMatchOnBadConnection = false;
    bool HasUndecidedMatch = false; // true from the moment an opponent is found until the match has a result
    // `IsMatchEndPending`: the match must end because somebody has left it, but has to wait until the game has reached its next
    // state.
    bool IsRoomConnectionLost = false, IsMatchEndPending = false;
    // This device has left the room, because its user has minimised the game.
    bool HasLeftRoomByMinimising = false;
    std::string RoomWithUnreportedResult;
    std::string LastRoomWherePlayBegan; // the last room in which a match got as far as its first ball
    bool HasPlayBegun = false, HasPaidEntryFee = false, IsMatchCancelled = false;
    // If the match ends because the server or the opponent cannot be reached: "The server" or "Your opponent", for messages to
    // the user. Otherwise empty.
    std::string UnreachableServerOrOpponent;
    std::set<std::string> RoomsWithResultBeingSent;
    // By room: how often the server has answered that the opponent has not reported the result yet.
    std::map<std::string, int> OpponentReportMissingCounts;
    double NextResultReportTime = 0;
    void ReportResultWhenDecided();
    void SendResultReports();
    void SettleBrokenOffMatch(const std::string& room, const std::string& ownOutcome, const std::string& opponentOutcome);
    Routine ShowResultInMenu(std::string room, std::string outcome, bool isFeePaid);
    void RefundFeesOfUnplayedMatches();
    void OnStartGame(Match& match);
    void OnRoomPropertiesUpdate(const std::map<std::string, RelayValue>& changes);
    const char* WhyRoomIsLost() const; // for the same dialog
    void OnPlayerLeftRoom();
    void DropIdleOpponent();
    // Sends `property` to the opponent's device: sets it as a property of this player, and deletes the property at once.
    static void NotifyOpponent(const char* property);
    static void EndMatchForLateBowler();
    void OnDisconnected(const std::string& cause);
    // "Low ping" means a bad connection here: a long round trip, or none at all.
    void ProcessLowPingDetection(const GameEventArguments&);
    void ProcessLowPingDetectionInvoke();
    void StartWatchingConnection();
    Routine CancelUnplayedMatch();
    Routine TellLoserAboutBadConnection();
};
