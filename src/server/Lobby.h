// Who looks for an opponent, and who has found whom. Any number of workers share it through the database.
#pragma once
#include "platform/accounts/Database.h"

class Lobby {
public:
    explicit Lobby(std::string database);
    struct Meeting {
        std::string Other, Room;
        bool IsMaster;
    };
    // Asked once a second by a device that looks for another of the same kind; two of one side never meet, unless it is "".
    std::optional<Meeting> Seek(const std::string& device, const std::string& kind, const std::string& side);
    void Stop(const std::string& device);

private:
    std::string Place;
    std::unique_ptr<Database> Data;
    void Do(const std::function<void()>& work);
};
