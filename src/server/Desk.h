// Answers the devices' requests. Whatever arrives, there is an answer, and nothing happens that the sender may not do.
#pragma once
#include "server/Lobby.h"

class Accounts;

class Desk {
public:
    // The players' database and the content that is served: the folder that assets/backend/README.md describes.
    Desk(const std::string& database, const std::string& content, std::function<void(const std::string&)> report);
    ~Desk();
    // "device": the public key whose owner asks, as the message servers have checked it. The body is a list of arguments in
    // JSON, the answer {"Value": ...} or {"Error": ..., "Message": ...}.
    std::string Answer(const std::string& device, const std::string& request, const std::string& body);

private:
    std::function<void(const std::string&)> Report;
    std::unique_ptr<Accounts> Players;
    Lobby Rooms;
};
