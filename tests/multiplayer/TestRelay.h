// A relay for tests of one device: the test itself plays the other device in the room.
#pragma once
#include "platform/services/Relay.h"

struct TestRelay : Relay {
    RelayState CurrentState = RelayState::Idle;
    bool IsRoomMaster = true;
    int RoundTripMilliseconds = 20, EnteredRoomCount = 0;
    std::string Kind, AvoidedTeam, RequestedRoom;
    std::vector<std::string> OtherPlayers;
    std::map<std::string, RelayProperties> PropertiesByPlayer;
    std::map<std::string, std::function<void(const RelayValues&)>> Receivers;
    std::vector<std::pair<RelayTarget, RelayValues>> Sent;

    RelayState State() const override { return CurrentState; }
    void Connect(std::string) override { CurrentState = RelayState::Ready; }
    void JoinOrCreate(std::string kind, RelayProperties room, std::string side, std::string which) override {
        Kind = kind;
        AvoidedTeam = side;
        RequestedRoom = which;
        PropertiesByPlayer[""] = std::move(room);
        CurrentState = RelayState::InRoom;
        ++EnteredRoomCount;
    }
    std::string CurrentRoom() const override { return "room" + std::to_string(EnteredRoomCount); }
    void GiveUpOnPeer() override {
        if (!OtherPlayers.empty()) RemovePlayer(OtherPlayers[0]);
    }
    void SetOpen(bool) override {}
    void Leave() override {
        CurrentState = RelayState::Ready;
        OtherPlayers.clear();
        PropertiesByPlayer.erase("");
    }
    std::string MyPlayerId() const override { return "me"; }
    bool IsMaster() const override { return CurrentState == RelayState::InRoom && IsRoomMaster; }
    void RequestToBecomeMaster() override { IsRoomMaster = true; }
    int RoundTrip() const override { return RoundTripMilliseconds; }
    std::vector<std::string> Players() const override {
        std::vector<std::string> players = OtherPlayers;
        if (CurrentState == RelayState::InRoom) players.insert(players.begin(), "me");
        return players;
    }
    RelayProperties Properties(std::string player) const override {
        const auto found = PropertiesByPlayer.find(player);
        return found == PropertiesByPlayer.end() ? RelayProperties() : found->second;
    }
    void SetProperties(RelayProperties changes, std::string player) override {
        for (const auto& [name, value] : changes) PropertiesByPlayer[player][name] = value;
        PropertiesChanged(player, changes);
    }
    void Register(std::string name, std::function<void(const RelayValues&)> receiver) override {
        Receivers[name] = std::move(receiver);
    }
    void Call(RelayTarget target, std::string name, RelayValues values) override {
        if (CurrentState != RelayState::InRoom) return;
        Sent.emplace_back(target, values);
        if (target == RelayTarget::All) Receivers.at(name)(values);
    }
    void Flush() override {}

    void AddPlayer(const std::string& player, RelayProperties properties = {}) {
        OtherPlayers.push_back(player);
        PropertiesByPlayer[player] = std::move(properties);
        PlayerJoined(player);
    }
    void RemovePlayer(const std::string& player) {
        std::erase(OtherPlayers, player);
        PlayerLeft(player);
    }
};
