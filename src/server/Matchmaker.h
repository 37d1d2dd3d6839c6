// Finds opponents for online matches and decides their results. It stores which devices wait for an opponent, which were paired,
// the results that both report, and for which matches a reward has been claimed. All workers share this data through the
// database.
#pragma once
#include "platform/accounts/Database.h"

class Matchmaker {
public:
    explicit Matchmaker(std::string database);
    struct FoundOpponent {
        std::string Opponent, Room;
        bool IsMaster;
    };
    // A device that looks for an opponent calls this once a second. Two devices of the same kind are paired, unless both have
    // the same `side` (an empty side matches any). `which` is empty for any opponent, or the title of the room that the device
    // has chosen. With `Relay::AlwaysNewRoom`, the device gets the title of its own room, and waits until another one chooses
    // it.
    std::optional<FoundOpponent> FindMatch(const std::string& device, const std::string& asked, const std::string& side,
                                           const std::string& which = "");
    // titles of other devices' open rooms, the oldest first
    std::vector<std::string> ListOpenRooms(const std::string& device, const std::string& kind);
    void StopSearch(const std::string& device);
    // The device reports that its opponent never answered, or left before the match began. Anybody can create keys and look for
    // opponents only to disturb. So devices that have played before are first paired with each other, and so are devices that
    // have reported such opponents.
    void ReportFailedPairing(const std::string& device, const std::string& room, bool hasSaidGoodbye = false);

    struct Verdict {
        std::string First, Second;
        int HasFirstDeviceWon, HasSecondDeviceWon; // 0 or 1; both 0 for a tie
    };
    // Stores the result of a match as one of its two devices reports it: "won", "lost", "tied", "left" (the game was closed
    // during the match; older games report "lost") or "cut" (the device lost the connection to the server). Only a device's first
    // report counts. Returns the result once, when both reports agree.
    std::optional<Verdict> Report(const std::string& device, const std::string& room, const std::string& outcome);
    // Returns the result that the other device has reported, or an empty text if it has not done so yet.
    std::string ResultReportedByOpponent(const std::string& device, const std::string& room);

    // Claims the reward of one of the device's online matches, or the refund of its entry fee. Returns false if every match has
    // been rewarded already. `payment` is the idempotency key, so a repeated request gets the same answer. A search for an
    // opponent also counts as a match, because the player may then play against the AI.
    bool ClaimMatchReward(const std::string& device, const std::string& payment);

private:
    std::string DatabaseAddress;
    std::unique_ptr<Database> Data;
    void RunInTransaction(const std::function<void()>& work);
    void OpenDatabase();
    void AddUnrewardedMatch(const std::string& device, const std::string& room);
    struct WaitingDevice {
        std::string Device;
        long long Since;
        // How far the device is trusted. 2: it has played matches; 1: it has reported an opponent that did not play; 0: it is
        // unknown.
        long long TrustLevel;
        // How many milliseconds the device waits for an equally trusted opponent, before it accepts one whose trust is 1 lower.
        long long WaitMillisecondsPerTrustLevel;
    };
    std::optional<WaitingDevice> FindOpponent(const WaitingDevice& own, const std::string& kind, const std::string& side,
                                              const std::string& room, long long now);
    // Judges a device that starts a search by its latest matches and its reports of failed pairings.
    WaitingDevice AssessTrust(const std::string& device, long long now);
    long long CountRecentFailedPairings(const std::string& device, long long now);
    bool HasPlayedRecently(const std::string& device, long long now);
    long long CountRows(const std::string& tableAndCondition, const Database::Values& values);
    void RecordPlayedMatch(const std::string& device, long long now);
};
