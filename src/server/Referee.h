// What servers keep besides the accounts: who looks for an opponent, who has met whom, what both say of their match, and how much
// a device has claimed today. Any number of workers share it through the database.
#pragma once
#include "platform/accounts/Database.h"

class Referee {
public:
    explicit Referee(std::string database);
    struct Meeting {
        std::string Other, Room;
        bool IsMaster;
    };
    // Asked once a second by a device that looks for another of the same kind; two of one side never meet, unless it is "".
    std::optional<Meeting> Seek(const std::string& device, const std::string& kind, const std::string& side);
    void Stop(const std::string& device);

    struct Verdict {
        std::string First, Second;
        int FirstWins, SecondWins; // 0 or 1; both 0 for a tie
    };
    // "won", "lost", "tied" or "cut" (off from the server, which may have been away), as a device of that room says; the first word
    // counts. A verdict, once, when both say the same.
    std::optional<Verdict> Report(const std::string& device, const std::string& room, const std::string& outcome);
    std::string OtherWord(const std::string& device, const std::string& room); // what the other device has said of it, "": nothing yet

    // What devices earn without the server seeing how: at most so much a day.
    void Earn(const std::string& account, const std::string& what, long long amount, long long aDay);

private:
    std::string Place;
    std::unique_ptr<Database> Data;
    void Do(const std::function<void()>& work);
    void Open();
};
