#include "multiplayer/MatchMaking.h"

#include <charconv>

#include "foundation/DebugUtils.h"
#include "platform/application/Application.h"
#include "platform/core/Describe.h"
#include "platform/core/Engine.h"
#include "platform/services/Relay.h"
#include "platform/services/Service.h"

using Keys = MatchMaking::Keys;

namespace {
Relay& RelayService() { return Service<Relay>(); }
template <class T> std::optional<T> FindValue(const RelayProperties& properties, const char* key) {
    const auto found = properties.find(key);
    const T* value = found == properties.end() ? nullptr : std::get_if<T>(&found->second.Value);
    return value ? std::optional<T>(*value) : std::nullopt;
}

// Runs in real time, even while the game is paused.
[[maybe_unused]] const bool IsMatchmakingUpdateRegistered = OnFramePhase(FramePhase::Services, 1, [](float seconds) {
    if (const auto service = MatchMaking::Instance) service->Tick(seconds);
});
} // namespace

Ref<MatchMaking> MatchMaking::Instance;

std::string PhotonAppSettings::AppVersion(std::string_view version) {
    std::string text;
    int parts = 0;
    const char *at = version.data(), *end = at + version.size();
    for (;; ++at) {
        int number = -1;
        const auto [after, error] = std::from_chars(at, end, number);
        if (error != std::errc() || number < 0 || *at == '-') break;
        text += (parts++ ? "." : "") + std::to_string(number);
        at = after;
        if (at == end && parts >= 2 && parts <= 4) return text;
        if (at == end || *at != '.') break;
    }
    throw std::invalid_argument("\"" + std::string(version) + "\" is no version");
}

// --- The service

std::shared_ptr<Match> MatchMaking::Run(MatchRequest matchRequest) {
    if (RelayService().State() == RelayState::InRoom) DebugUtils::Warning("MatchMaking - Run() : Player is already in room !");
    DebugUtils::Warning("Creating a new match! ");
    if (AppVersion.empty()) AppVersion = PhotonAppSettings::AppVersion(Application::Version());
    return Pending = std::make_shared<Match>(std::move(matchRequest));
}
void MatchMaking::Leave() {
    if (!Current && !Pending) return;
    DebugUtils::Warning("MatchMaking - Leave() ");
    if (Current) Current->Deinitialize();
    Current.reset();
    Pending.reset();
}
void MatchMaking::Tick(float deltaTime) {
    if (Pending) {
        if (Current) Current->Deinitialize();
        Current.reset();
        if (RelayService().State() != RelayState::InRoom) {
            DebugUtils::Log("Processing new match");
            Current = std::exchange(Pending, nullptr);
            Current->Initialize(*this);
        }
    }
    JoinOrLeaveRoom();
    if (const auto match = Current) match->Tick(deltaTime);
}
void MatchMaking::JoinOrLeaveRoom() {
    const RelayState state = RelayService().State();
    if ((state != RelayState::Ready && state != RelayState::InRoom) || Time::RealNow() < NextRoomOperationTime) return;
    if (!Current) {
        if (state != RelayState::InRoom) return;
        DebugUtils::Log("TryleaveRoom");
        NextRoomOperationTime = Time::RealNow() + ROOM_OPERATIONS_DELAY;
        RelayService().Leave();
    } else if (state == RelayState::Ready && Current->Request.Type != EMatchRequestType::None && !Current->HasStarted)
        // A match that has already started does not look for a room again, because it would find a different opponent there.
        TryJoinOrCreateRandomRoom();
}
std::string MatchMaking::RoomKind(const MatchRequest& request) {
    return std::to_string(request.Service) + " " + std::to_string(request.ExpectedPlayers + request.ExtraSlots);
}
void MatchMaking::RequestOpenRooms(const MatchRequest& matchRequest, std::function<void(std::vector<std::string>)> then) {
    RelayService().RequestOpenRooms(RoomKind(matchRequest), std::move(then));
}
void MatchMaking::TryJoinOrCreateRandomRoom() {
    const MatchRequest& request = Current->Request;
    RelayProperties player = request.PlayerProperties;
    if (request.IsSpectator) player[Keys::IsSpectator] = {true};
    if (!request.UserName.empty()) player[Keys::UserName] = {request.UserName};
    if (!request.TeamId.empty()) player[Keys::TeamId] = {request.TeamId};
    RelayService().SetProperties(player, RelayService().MyPlayerId());

    RelayProperties room = request.RoomProperties;
    room[Keys::Service] = {static_cast<uint8_t>(request.Service)};
    room[Keys::TeamId] = room[GetTeamIdKey(RelayService().MyPlayerId())] = {request.TeamId};
    room[Keys::MinStartPlayers] = {request.MinStartPlayers};
    room[Keys::ExpectedPlayers] = {request.ExpectedPlayers};
    room[Keys::ExtraSlots] = {request.ExtraSlots};
    room[Keys::MatchStarted] = {false};
    if (request.AutoStart) room[Keys::AutoStart] = {true};
    if (request.FillTimeout > 0) {
        room[Keys::HasTimeout] = {true};
        room[Keys::FillTimeout] = {request.FillTimeout};
    }
    DebugUtils::Log("TryJoinOrCreateRandomRoom");
    NextRoomOperationTime = Time::RealNow() + ROOM_OPERATIONS_DELAY;
    using enum EMatchRequestType;
    RelayService().JoinOrCreate(RoomKind(request), std::move(room), request.MustOpponentHaveOtherTeam ? request.TeamId : "",
                                request.Type == CreateRandom ? Relay::AlwaysNewRoom
                                : request.Type == Join       ? request.Room
                                                             : "");
    RelayService().SetOpen(request.IsOpen && request.IsVisible);
}

// --- One match

bool Match::IsNetworkConnectedAndReady() const { return RelayService().State() == RelayState::Ready || IsInRoom(); }
bool Match::IsInRoom() const { return RelayService().State() == RelayState::InRoom; }
void Match::Deinitialize() {
    Started.Clear();
    Disconnected.Clear();
    WaitingForPlayers.Clear();
    LeaveMatch();
}
void Match::LeaveMatch() { RelayService().Leave(); } // also ends a search that has not found a room yet
void Match::ReportDisconnectionIfInRoom(const char* reason) {
    const bool wasInside = std::exchange(HasJoinedRoom, false);
    HasReadRoomProperties = false;
    if (wasInside) Disconnected(*this, reason);
}
void Match::Tick(float deltaTime) {
    if (RelayService().State() == RelayState::Idle) {
        ReportDisconnectionIfInRoom("Connection lost");
        if (Owner) RelayService().Connect(Owner->Version());
    } else if (!IsInRoom())
        ReportDisconnectionIfInRoom("Room Disconnected");
    else {
        HasJoinedRoom = true;
        ReadRoomProperties(false);
        if (HasStarted) return;
        CountDownTimeToFillRoom();
        TryToStartMatch();
        SecondsSinceOpponentJoined = Request.AutoStart && !HasStarted && RelayService().Players().size() > 1
                                         ? SecondsSinceOpponentJoined + std::min(deltaTime, 1.0f)
                                         : 0;
        if (SecondsSinceOpponentJoined > MatchStartTimeout) RelayService().GiveUpOnPeer();
    }
}
void Match::ReadRoomProperties(bool isForced) {
    if (HasReadRoomProperties && !isForced) return;
    const RelayProperties room = RelayService().Properties();
    const auto least = FindValue<int32_t>(room, Keys::MinStartPlayers),
               expected = FindValue<int32_t>(room, Keys::ExpectedPlayers), extra = FindValue<int32_t>(room, Keys::ExtraSlots),
               timeout = FindValue<int32_t>(room, Keys::FillTimeout);
    HasTimeout = room.contains(Keys::HasTimeout);
    if (!least || !expected || !extra || (HasTimeout && !timeout))
        return DebugUtils::Error("The room does not say what match it is for");
    MinStartPlayers = *least;
    ExpectedPlayers = *expected;
    ExtraSlots = *extra;
    IsSpectator = room.contains(Keys::IsSpectator);
    AutoStart = room.contains(Keys::AutoStart);
    if (HasTimeout) {
        FillTimeout = *timeout;
        NextFillTimeoutUpdateTime = Time::RealNow() + INTERVAL_UPDATE_TIMEOUT;
    }
    HasReadRoomProperties = true;
}
void Match::CountDownTimeToFillRoom() {
    const RelayProperties room = RelayService().Properties();
    if (!room.contains(Keys::HasTimeout)) return;
    FillTimeout = FindValue<int32_t>(room, Keys::FillTimeout).value_or(0);
    if (FillTimeout < 1 || !RelayService().IsMaster() || Time::RealNow() < NextFillTimeoutUpdateTime) return;
    NextFillTimeoutUpdateTime = Time::RealNow() + INTERVAL_UPDATE_TIMEOUT;
    RelayService().SetProperties({{Keys::FillTimeout, {FillTimeout - INTERVAL_UPDATE_TIMEOUT}}});
}
void Match::TryToStartMatch() {
    const RelayProperties room = RelayService().Properties();
    if (room.contains(Keys::MatchReady)) {
        ReadRoomProperties(true);
        HasStarted = true;
        DebugUtils::Warning("Match SuccessfullyStarted  Players " + std::to_string(GetPlayerCount(false)));
        return Started(*this);
    }
    if (!RelayService().IsMaster() || Time::RealNow() < NextMatchStartAttemptTime || !room.contains(Keys::AutoStart)) return;
    if (!HasTimeout || FindValue<int32_t>(room, Keys::FillTimeout) != 0) {
        const int players = GetPlayerCount(false);
        const bool isReady = players >= ExpectedPlayers || (MinStartPlayers > 0 && players >= MinStartPlayers);
        WaitingForPlayers(*this);
        if (!isReady) return;
    }
    NextMatchStartAttemptTime = Time::RealNow() + INTERVAL_UPDATE_START;
    RelayService().SetProperties({{Keys::FillTimeout, {0}}, {Keys::MatchStarted, {true}}, {Keys::MatchReady, {true}}});
}

int Match::GetPlayerCount(bool includeSpectators) const {
    if (!IsInRoom()) return 0;
    return static_cast<int>(std::ranges::count_if(RelayService().Players(), [&](const std::string& player) {
        return includeSpectators || !RelayService().Properties(player).contains(Keys::IsSpectator);
    }));
}
void Match::SetOpen(bool open) {
    if (!IsInRoom()) return;
    DebugUtils::Warning(std::string("Match is setting open -  ") + (open ? "True" : "False"));
    RelayService().SetOpen(open);
}
void Match::SetVisibility(bool visible) {
    if (!IsInRoom()) return;
    DebugUtils::Warning(std::string("Match is setting visibility -  ") + (visible ? "True" : "False"));
    RelayService().SetOpen(visible);
}
std::string Match::GetOpponent() const {
    for (const std::string& player : RelayService().Players())
        if (player != RelayService().MyPlayerId()) return player;
    return "";
}
std::string Match::LocalTeamId() const {
    return FindValue<std::string>(RelayService().Properties(RelayService().MyPlayerId()), Keys::TeamId).value_or("");
}
std::string Match::OpponentTeamId() const {
    const std::string opponent = GetOpponent();
    if (opponent.empty()) return "";
    const auto team = FindValue<std::string>(RelayService().Properties(opponent), Keys::TeamId);
    if (!team) DebugUtils::Error(std::string("Not found key Count : ") + Keys::TeamId);
    return team.value_or("");
}
DESCRIBE(MatchMaking)
