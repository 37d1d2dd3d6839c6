#pragma once
#include "foundation/EventManager.h"
#include "multiplayer/Patience.h"
#include "services/AnalyticsParameters.h"

class Match;
enum class CGameFSM_EGameMode;
struct BallDataInputsForMultiplayer;
struct RelayValue;

// Finds an opponent for an online match, watches over the connection, and ends the match when either is lost.
class MatchMakingController : public Behaviour {
public:
    static std::function<void(const BallDataInputsForMultiplayer&)>
        OnBallInputReceived; // the ball as the room's master booked it
    static Ref<MatchMakingController> Instance;
    Listeners<> OnStartGameEvent; // an opponent is there
    Patience Waiting;

    void StartMatchMaking(CGameFSM_EGameMode gameMode);
    Routine EndMultiplayerSession(std::string displayEndReason, std::string reasonExplaination);
    void PayFee(int coins);  // for the match that begins now
    static void CallOff();   // before this device leaves the room: if nobody could bowl yet, neither wins
    void EndWhenItCan();     // this device has left the room between two states of the game, which would still come
    static bool IsTooSlow(); // this device's connection, for an online match
    static bool IsInLivePlay();
    bool EndBeforePlay(const char* explanation); // whether it could
    static void LogIncompleteMatch(AnalyticsParameters::EMultiplayerMatchDisconnectionReasons reason);

protected:
    void Awake() override;
    void Update() override;

private:
    bool IsListening = false;               // a bad connection ends a match only once
    bool IsPlayed = false;                  // from the meeting to the result
    bool IsCutOff = false, IsAlone = false; // this device or the other one has left the room, and nothing has come of it yet
    bool HasLeft = false;                   // this one, as its player turned to something else
    std::string Room;                       // whose result has not been told yet
    std::string BegunIn;                    // the latest in which a ball could be bowled
    bool IsUnderWay = false, HasPaid = false, IsCalledOff = false;
    std::string Unreachable;               // the server or the opponent: who has won is not known yet
    std::set<std::string> Asked;           // rooms of which the server is being told
    std::map<std::string, int> Unanswered; // by room: how often the other one had not told his side yet
    double NextReport = 0;
    void ReportResult();
    void TellServer();
    void Settle(const std::string& room, const std::string& word, const std::string& other);
    Routine TellInMenu(std::string room, std::string word, bool isVoid, bool isFeeBack);
    void GiveFeeBack();
    void OnStartGame(Match& match);
    void OnRoomPropertiesUpdate(const std::map<std::string, RelayValue>& changes);
    void OnPlayerLeftRoom();
    void GoOnAlone();
    static void Tell(const char* word); // the other device, and nobody later on
    static void EndForLateBowler();
    void OnDisconnected(const std::string& cause);
    void ProcessLowPingDetection(const GameEventArguments&);
    void ProcessLowPingDetectionInvoke();
    void Listen();
    Routine LeaveGround();
    Routine TellOfBadConnection();
};
