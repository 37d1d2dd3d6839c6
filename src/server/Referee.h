// What servers store besides the accounts: who is looking for an opponent, which devices were paired, the results that both
// report, and what has been paid for a match. Workers share it through the database.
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
    // "which": "" any; Relay::OwnRoom: it waits until somebody chooses its room, and is told how that is called; else only who
    // waits in the room of that name.
    std::optional<Meeting> Seek(const std::string& device, const std::string& asked, const std::string& side,
                                const std::string& which = "");
    std::vector<std::string> OpenRooms(const std::string& device, const std::string& kind); // of others, the oldest first
    void Stop(const std::string& device);
    // The other one of this room said nothing, or said goodbye before there was a match. Anybody can make up keys and ask for
    // opponents: whoever has played before is led to his like first, and who has met such people to others who have.
    void NoteMetInVain(const std::string& device, const std::string& room, bool hasSaidGoodbye = false);

    struct Verdict {
        std::string First, Second;
        int FirstWins, SecondWins; // 0 or 1; both 0 for a tie
    };
    // "won", "lost", "tied" or "cut" (off from the server, which may have been away), as a device of that room says; the first
    // word counts. A verdict, once, when both say the same.
    std::optional<Verdict> Report(const std::string& device, const std::string& room, const std::string& outcome);
    std::string OpponentReport(const std::string& device,
                               const std::string& room); // what the other device has said of it, "": nothing yet

    // Whether the device has played an online match for which it has not been paid yet: "payment" is the name of this one. Who
    // has waited in vain plays against the computer, and that counts, too.
    bool MayBePaid(const std::string& device, const std::string& payment);

private:
    std::string Place;
    std::unique_ptr<Database> Data;
    void InTransaction(const std::function<void()>& work);
    void Open();
    void Note(const std::string& device, const std::string& room);
    struct Seeker {
        std::string Device;
        long long Since;
        long long Voice; // how far he is trusted. 2: he has played; 1: he has met somebody in vain, and reported it; 0: unknown
        long long Firm;  // milliseconds that he waits for an equally trusted opponent, before he accepts a Voice that is 1 lower
    };
    std::optional<Seeker> FindOther(const Seeker& own, const std::string& kind, const std::string& side, const std::string& room,
                                    long long now);
    Seeker FindStanding(const std::string& device, long long now); // of who begins to seek
    long long CountMetInVain(const std::string& device, long long now);
    bool HasPlayed(const std::string& device, long long now);
    long long Count(const std::string& what, const Database::Values& values);
    void NotePlayed(const std::string& device, long long now);
};
