// Gets this device into a room with another player, and says when their match starts.
#pragma once
#include "platform/services/Relay.h"

enum class EMatchRequestType {
    None,
    Join,
    Create,
    JoinOrCreate,
    JoinRandom,
    CreateRandom,
    JoinOrCreateRandom
}; // Join, CreateRandom and the last are served

struct MatchRequest {
    EMatchRequestType Type = EMatchRequestType::None;
    int Service = 0; // the game mode that asks: only the same meet
    int ExpectedPlayers = 0, ExtraSlots = 0, MinStartPlayers = 0, FillTimeout = 0;
    bool AutoStart = false, IsSpectator = false, IsVisible = true, IsOpen = true;
    std::string UserName, TeamId;
    std::string Room;           // to join
    bool AvoidsOwnTeam = false; // the league's: only rooms of another team
    RelayProperties RoomProperties, PlayerProperties;
    bool IsValid() const { return true; }
};

class MatchMaking;

class Match { // one attempt, from the request to the start of play
public:
    static constexpr int INTERVAL_UPDATE_TIMEOUT = 1;
    static constexpr float INTERVAL_UPDATE_START = 1;
    static constexpr float LongestStart = 10; // seconds, once somebody is there; then he is nobody to play with
    explicit Match(MatchRequest request) : Request(std::move(request)) {}

    MatchRequest Request;
    int MinStartPlayers = 0, ExpectedPlayers = 0, ExtraSlots = 0, FillTimeout = 0; // as the room says
    bool HasTimeout = false, AutoStart = false, IsSpectator = false, HasStarted = false;
    Listeners<Match&> Started, WaitingForPlayers;
    Listeners<Match&, std::string> Disconnected; // why

    void Initialize(MatchMaking& matchMaking) { Owner = &matchMaking; }
    void Deinitialize();
    void LeaveMatch();
    void Tick(float deltaTime);

    bool IsNetworkConnectedAndReady() const;
    bool IsConnected() const { return IsInside; }
    bool IsInRoom() const;
    int GetPlayerCount(bool includeSpectators) const;
    void SetOpen(bool open);
    void SetVisibility(bool visible);
    std::string GetOpponent() const; // "": nobody yet
    std::string LocalTeamId() const;
    std::string OpponentTeamId() const;

private:
    Ref<MatchMaking> Owner;
    bool IsSynchronised = false, IsInside = false;
    double NextTimeout = 0, NextStart = 0;
    float SinceJoined = 0; // the other one
    void Synchronise(bool isForced);
    void CountDown();
    void TryToStart();
    void Lose(const char* reason);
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
    std::shared_ptr<Match> Run(MatchRequest matchRequest); // subscribe to its events
    void Leave();                                          // the room, or the search for one
    std::shared_ptr<Match> CurrentMatch() const { return Current; }
    // In which somebody waits for such a match.
    static void AskForOpenRooms(const MatchRequest& matchRequest, std::function<void(std::vector<std::string>)> then);
    void Tick(float deltaTime); // once a frame, before the scene's own objects
    const std::string& Version() const { return AppVersion; }

protected:
    void Awake() override { Instance = this; }

private:
    std::shared_ptr<Match> Pending, Current;
    double NextRoomOperation = 0;
    std::string AppVersion;
    void SynchroniseRoom();
    void TryJoinOrCreateRandomRoom();
    static std::string KindOf(const MatchRequest& request);
};

struct PhotonAppSettings {
    // The version as players must share it to meet: 1.05.3 is 1.5.3. Throws for what is no version.
    static std::string AppVersion(std::string_view version);
};
