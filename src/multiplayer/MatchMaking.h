// Brings this device into a room with an opponent, and reports when their match starts.
#pragma once
#include "platform/services/Relay.h"

// `MatchMaking` only supports Join, CreateRandom and JoinOrCreateRandom.
enum class EMatchRequestType { None, Join, Create, JoinOrCreate, JoinRandom, CreateRandom, JoinOrCreateRandom };

struct MatchRequest {
    EMatchRequestType Type = EMatchRequestType::None;
    // The game mode's number: only requests with the same number are matched.
    int Service = 0;
    int ExpectedPlayers = 0, ExtraSlots = 0, MinStartPlayers = 0, FillTimeout = 0;
    bool AutoStart = false, IsSpectator = false, IsVisible = true, IsOpen = true;
    std::string UserName, TeamId;
    std::string Room; // the name of the room to join
    // For league matches: only find opponents with another team.
    bool MustOpponentHaveOtherTeam = false;
    RelayProperties RoomProperties, PlayerProperties;
    bool IsValid() const { return true; }
};

class MatchMaking;

// One online match, from the search for an opponent until this device leaves the room.
class Match {
public:
    static constexpr int INTERVAL_UPDATE_TIMEOUT = 1;
    static constexpr float INTERVAL_UPDATE_START = 1;
    // If a match does not start within this time after an opponent has joined, this device looks for another opponent.
    static constexpr float MatchStartTimeout = 10;
    explicit Match(MatchRequest request) : Request(std::move(request)) {}

    MatchRequest Request;
    int MinStartPlayers = 0, ExpectedPlayers = 0, ExtraSlots = 0, FillTimeout = 0; // copied from the room's properties
    bool HasTimeout = false, AutoStart = false, IsSpectator = false, HasStarted = false;
    Listeners<Match&> Started, WaitingForPlayers;
    Listeners<Match&, std::string> Disconnected; // fired with the reason

    void Initialize(MatchMaking& matchMaking) { Owner = &matchMaking; }
    void Deinitialize();
    void LeaveMatch();
    void Tick(float deltaTime);

    bool IsNetworkConnectedAndReady() const;
    bool IsConnected() const { return HasJoinedRoom; }
    bool IsInRoom() const;
    int GetPlayerCount(bool includeSpectators) const;
    void SetOpen(bool open);
    void SetVisibility(bool visible);
    std::string GetOpponent() const; // empty until an opponent has joined
    std::string LocalTeamId() const;
    std::string OpponentTeamId() const;

private:
    Ref<MatchMaking> Owner;
    bool HasReadRoomProperties = false, HasJoinedRoom = false;
    double NextFillTimeoutUpdateTime = 0, NextMatchStartAttemptTime = 0;
    float SecondsSinceOpponentJoined = 0;
    void ReadRoomProperties(bool isForced);
    void CountDownTimeToFillRoom();
    void TryToStartMatch();
    void ReportDisconnectionIfInRoom(const char* reason);
};

class MatchMaking : public Behaviour {
public:
    struct Keys {
        static constexpr const char *Service = "C0", *MinStartPlayers = "MinStartPlayers", *ExpectedPlayers = "ExpectedPlayers",
                                    *ExtraSlots = "ExtraSlots", *AutoStart = "AutoStart", *MatchReady = "MatchReady",
                                    *HasTimeout = "HasTimeout", *FillTimeout = "FillTimeout", *MatchStarted = "MatchStarted",
                                    *IsSpectator = "IsSpectator", *UserName = "UserName", *TeamId = "C1";
    };
    static constexpr float ROOM_OPERATIONS_DELAY = 1;
    static std::string GetTeamIdKey(const std::string& userId) { return std::string(Keys::TeamId) + "_" + userId; }

    static Ref<MatchMaking> Instance;
    // Returns at once; the match reports its progress through its events.
    std::shared_ptr<Match> Run(MatchRequest matchRequest);
    void Leave(); // leaves the room, or ends the search for one
    std::shared_ptr<Match> CurrentMatch() const { return Current; }
    // Requests the names of the rooms in which somebody waits for a match of this kind.
    static void RequestOpenRooms(const MatchRequest& matchRequest, std::function<void(std::vector<std::string>)> then);
    void Tick(float deltaTime); // called once per frame, before the scene's objects are updated
    const std::string& Version() const { return AppVersion; }

protected:
    void Awake() override { Instance = this; }

private:
    std::shared_ptr<Match> Pending, Current;
    double NextRoomOperationTime = 0;
    std::string AppVersion;
    void JoinOrLeaveRoom();
    void TryJoinOrCreateRandomRoom();
    static std::string RoomKind(const MatchRequest& request);
};

struct PhotonAppSettings {
    // Returns the version in the form that both devices must share to be matched: 1.05.3 becomes 1.5.3. Throws if the text is not
    // a version.
    static std::string AppVersion(std::string_view version);
};
