// A relay for tests of one device: the test itself plays the other device in the room.
#pragma once
#include "platform/services/Relay.h"

struct TestRelay : Relay {
    RelayState Now = RelayState::Idle;
    bool Rules = true;
    int Trip = 20, Rooms = 0; // `RoomCount`: rooms that this device has entered so far
    std::string Kind, Side, Which;
    std::vector<std::string> Others;
    std::map<std::string, RelayProperties> Tables;
    std::map<std::string, std::function<void(const RelayValues&)>> Receivers;
    std::vector<std::pair<RelayTarget, RelayValues>> Sent;

    RelayState State() const override { return Now; }
    void Connect(std::string) override { Now = RelayState::Ready; }
    void JoinOrCreate(std::string kind, RelayProperties room, std::string side, std::string which) override {
        Kind = kind;
        Side = side;
        Which = which;
        Tables[""] = std::move(room);
        Now = RelayState::InRoom;
        ++Rooms;
    }
    std::string Room() const override { return "room" + std::to_string(Rooms); }
    void GoOnAlone() override {
        if (!Others.empty()) Goes(Others[0]);
    }
    void SetOpen(bool) override {}
    void Leave() override {
        Now = RelayState::Ready;
        Others.clear();
        Tables.erase("");
    }
    std::string Me() const override { return "me"; }
    bool IsMaster() const override { return Now == RelayState::InRoom && Rules; }
    void AskForMaster() override { Rules = true; }
    int RoundTrip() const override { return Trip; }
    std::vector<std::string> Players() const override {
        std::vector<std::string> players = Others;
        if (Now == RelayState::InRoom) players.insert(players.begin(), "me");
        return players;
    }
    RelayProperties Properties(std::string player) const override {
        const auto found = Tables.find(player);
        return found == Tables.end() ? RelayProperties() : found->second;
    }
    void SetProperties(RelayProperties changes, std::string player) override {
        for (const auto& [name, value] : changes) Tables[player][name] = value;
        PropertiesChanged(player, changes);
    }
    void Register(std::string name, std::function<void(const RelayValues&)> receiver) override {
        Receivers[name] = std::move(receiver);
    }
    void Call(RelayTarget target, std::string name, RelayValues values) override {
        if (Now != RelayState::InRoom) return;
        Sent.emplace_back(target, values);
        if (target == RelayTarget::All) Receivers.at(name)(values);
    }
    void Flush() override {}

    void Comes(const std::string& player, RelayProperties properties = {}) {
        Others.push_back(player);
        Tables[player] = std::move(properties);
        PlayerJoined(player);
    }
    void Goes(const std::string& player) {
        std::erase(Others, player);
        PlayerLeft(player);
    }
};
