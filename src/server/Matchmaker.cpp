#include "server/Matchmaker.h"

#include <chrono>

#include "platform/accounts/Accounts.h"
#include "platform/accounts/Database.h"
#include "platform/services/Relay.h"

namespace {
constexpr long long WaitingDeviceTimeout =
    3000; // in milliseconds; a device that has not called `FindMatch` for so long no longer waits
long long Now() {
    return std::chrono::duration_cast<std::chrono::milliseconds>(std::chrono::system_clock::now().time_since_epoch()).count();
}
constexpr int MaxListedRooms = 50;
// The most waiting devices that a search compares. Otherwise thousands of them would slow it down.
constexpr int MaxOpponentCandidates = 200;
// Suffix of the room kind for rooms that others choose from a list. A search for any opponent does not find such rooms.
constexpr const char* SelectableRoomKindSuffix = " for who chooses it";
constexpr long long Second = 1000, Minute = 60 * Second, Day = 86400 * Second;
constexpr long long FailedPairingPeriod = 5 * Minute;
// in milliseconds; shorter matches do not make a device trusted, because they are easily faked
constexpr long long MinMatchDurationForTrust = Minute;
constexpr long long MaxPairingToFirstBallTime = 2 * Minute; // in milliseconds from pairing two devices to the first ball
// In milliseconds: how long a trusted device waits for an equally trusted opponent. If the opponent of another trusted device
// never answers, that device searches again after nine seconds. This time is longer, so that the two still find each other.
constexpr long long MaxWaitForTrustedOpponent = 12 * Second;
// If there were no more pairings than this within `MaxWaitForTrustedOpponent`, hardly anybody is playing.
constexpr long long MaxPairingsIfFewArePlaying = 3;
// A device with more failed pairings than this within `FailedPairingPeriod` only gets equally trusted opponents at first.
constexpr long long ToleratedFailedPairings = 2;
// To judge how far a device is trusted, at most this many of its matches are counted. Each report of a failed pairing takes one
// away, so a player with many matches stays trusted after a few lost connections.
constexpr const char* MaxMatchesCountedForTrust = "5";
// In milliseconds. A search counts as a match, because whoever finds no opponent plays against the AI, and is rewarded like after
// an online match. This limit stops devices from searching only for rewards.
constexpr long long MinTimeBetweenRewardedSearches = 10 * Second;
std::string RoomIdOf(const std::string& master, long long since) { return std::to_string(since) + "-" + master; }
// The title that other players see in the list of rooms. Devices cannot choose it, because everybody would read the text of a
// stranger.
std::string RoomTitle(long long since) { return "Match " + std::to_string(1000 + since % 9000); }
} // namespace

Matchmaker::Matchmaker(std::string database) : DatabaseAddress(std::move(database)) {}

void Matchmaker::OpenDatabase() {
    Data = std::make_unique<Database>(DatabaseAddress);
    // retries, because workers that start at the same time may create the tables at the same time
    for (int tries = 0;; ++tries) try {
            for (const char* table :
                 {"waiting(device TEXT PRIMARY KEY, kind TEXT, side TEXT, since BIGINT, seen BIGINT, other TEXT)",
                  "meetings(room TEXT PRIMARY KEY, master TEXT, guest TEXT, time BIGINT, master_says TEXT, "
                  "guest_says TEXT, counted INTEGER)",
                  "played(device TEXT, room TEXT, time BIGINT, paid TEXT, PRIMARY KEY(device, room))",
                  "known(device TEXT PRIMARY KEY, time BIGINT, matches BIGINT, voice BIGINT, firm BIGINT)",
                  "vain(device TEXT, room TEXT, other TEXT, time BIGINT, PRIMARY KEY(device, room))"})
                Data->Execute(std::string("CREATE TABLE IF NOT EXISTS ") + table);
            // `seeking`: for finding an opponent. `met`: for counting recent pairings and deleting old ones.
            Data->Execute("CREATE INDEX IF NOT EXISTS met ON meetings(time)");
            Data->Execute("CREATE INDEX IF NOT EXISTS seeking ON waiting(kind, seen)");
            // These indices keep queries fast. The table `vain` has a row for each failed pairing, and a single disruptive device
            // may cause thousands.
            Data->Execute("CREATE INDEX IF NOT EXISTS met_in_vain ON vain(device, other)");
            Data->Execute("CREATE INDEX IF NOT EXISTS lately ON vain(time)");
            Data->Execute("CREATE INDEX IF NOT EXISTS latest ON known(time)");
            return;
        } catch (const DatabaseFault&) {
            if (tries == 10) throw;
        }
}
void Matchmaker::RunInTransaction(const std::function<void()>& work) {
    try {
        if (!Data) OpenDatabase();
        Data->Begin(false);
        work();
        Data->Commit();
    } catch (const DatabaseFault& fault) {
        if (Data) Data->Rollback();
        // drops the connection, so that the next request opens a new one
        if (fault.Cause == DatabaseFault::Kind::Unreachable) Data.reset();
        throw;
    } catch (...) {
        Data->Rollback();
        throw;
    }
}

// Returns the most trusted device that started its search earlier, if both devices accept each other's trust. If `room` is given,
// only the device that waits in that room is considered.
std::optional<Matchmaker::WaitingDevice> Matchmaker::FindOpponent(const WaitingDevice& own, const std::string& kind,
                                                                  const std::string& side, const std::string& room,
                                                                  long long now) {
    const auto isContent = [now](const WaitingDevice& one, const WaitingDevice& with) {
        return now - one.Since >= one.WaitMillisecondsPerTrustLevel * (one.TrustLevel - with.TrustLevel);
    };
    const auto waiting =
        Data->Query<5>("SELECT device, since, voice, firm, (SELECT 1 FROM vain WHERE waiting.kind=:g AND vain.time>:t AND "
                       "(vain.device=waiting.device AND vain.other=:d OR vain.device=:e AND vain.other=waiting.device) LIMIT 1) "
                       "FROM waiting LEFT JOIN known USING(device) WHERE kind IN (:k,:c) AND other IS NULL AND seen>:s AND "
                       "(side<>:a OR side='') ORDER BY COALESCE(voice,0) DESC, since, device LIMIT " +
                           std::to_string(MaxOpponentCandidates),
                       {kind, now - FailedPairingPeriod, own.Device, own.Device, kind,
                        room.empty() ? kind : kind + SelectableRoomKindSuffix, now - WaitingDeviceTimeout, side});
    // An opponent with whom this device was paired lately without playing a match. Chosen only if there is no other.
    std::optional<WaitingDevice> again;
    for (const auto& [device, since, voice, firm, metInVain] : waiting) {
        const WaitingDevice other{device.Text(), since.Number(), voice.Number(), firm.Number()};
        if (std::tie(other.Since, other.Device) >= std::tie(own.Since, own.Device)) continue;
        if ((!room.empty() && RoomTitle(other.Since) != room) || !isContent(other, own) || !isContent(own, other)) continue;
        if (!metInVain.RawText) return other;
        if (!again && now - (room.empty() ? own : other).Since >= MaxWaitForTrustedOpponent) again = other;
    }
    return again;
}

// A device only looks for opponents that started their search earlier, so two devices can never lock each other's rows.
std::optional<Matchmaker::FoundOpponent> Matchmaker::FindMatch(const std::string& device, const std::string& asked,
                                                               const std::string& side, const std::string& which) {
    const bool isOwn = which == Relay::AlwaysNewRoom, isNamed = !which.empty() && !isOwn;
    const std::string kind = isOwn ? asked + SelectableRoomKindSuffix : asked;
    std::optional<FoundOpponent> meeting;
    RunInTransaction([&] {
        meeting.reset();
        const long long now = Now();
        const auto mine = Data->Query<7>(
            "SELECT other, since, seen, kind, side, voice, firm FROM waiting LEFT JOIN known USING(device) WHERE device=:d",
            {device});
        // A device that now chooses a room no longer waits for any opponent.
        const bool isWaiting = !isNamed && !mine.empty() && mine[0][2].Number() > now - WaitingDeviceTimeout &&
                               mine[0][3].Text() == kind && mine[0][4].Text() == side;
        if (!mine.empty() && !isWaiting) Data->Execute("DELETE FROM waiting WHERE device=:d", {device});
        // Counts a search from its beginning on: the phone may sleep until the time for the search is over.
        const auto countSearch = [&](long long since) {
            // A later time is from a day on which this server's clock was ahead.
            if (!CountRows("played WHERE device=:d AND time>:t AND time<=:n",
                           {device, now - MinTimeBetweenRewardedSearches, now}))
                AddUnrewardedMatch(device, RoomIdOf(device, since));
        };
        if (isWaiting) countSearch(mine[0][1].Number());
        if (isWaiting && mine[0][0].RawText) {
            Data->Execute("DELETE FROM waiting WHERE device=:d", {device});
            meeting = {mine[0][0].Text(), RoomIdOf(device, mine[0][1].Number()), true};
            return;
        }
        WaitingDevice own = isWaiting ? WaitingDevice{device, mine[0][1].Number(), mine[0][5].Number(), mine[0][6].Number()}
                                      : AssessTrust(device, now);
        if (!which.empty())
            own.WaitMillisecondsPerTrustLevel = 0; // a device that chooses a room, or waits to be chosen, accepts anybody
        if (!isWaiting)
            Data->Execute("UPDATE known SET voice=:v, firm=:f WHERE device=:d",
                          {own.TrustLevel, own.WaitMillisecondsPerTrustLevel, device});
        const auto other = isOwn ? std::nullopt : FindOpponent(own, kind, side, isNamed ? which : "", now);
        if (other && Data->Execute("UPDATE waiting SET other=:m WHERE device=:d AND other IS NULL", {device, other->Device})) {
            if (isWaiting && !Data->Execute("DELETE FROM waiting WHERE device=:d AND other IS NULL", {device}))
                // Another device has chosen this one at the same moment. The exception undoes the transaction, and the device
                // asks again.
                throw RequestRefusedError{"Again", "somebody came in between"};
            meeting = {other->Device, RoomIdOf(other->Device, other->Since), false};
            Data->Execute("DELETE FROM meetings WHERE time<:t", {now - 2 * Day});
            Data->Execute("INSERT INTO meetings(room, master, guest, time) VALUES(:r,:m,:g,:t)",
                          {meeting->Room, meeting->Opponent, device, now});
            for (const std::string& player : {meeting->Opponent, device}) AddUnrewardedMatch(player, meeting->Room);
            return;
        }
        if (isNamed) return;
        if (isOwn) meeting = {"", RoomTitle(own.Since), true};
        Data->Execute(
            "INSERT INTO waiting(device, kind, side, since, seen) VALUES(:d,:k,:e,:s,:t) ON CONFLICT(device) DO UPDATE SET "
            "seen=excluded.seen",
            {device, kind, side, now, now});
        if (!isWaiting) countSearch(now);
    });
    return meeting;
}
std::vector<std::string> Matchmaker::ListOpenRooms(const std::string& device, const std::string& kind) {
    std::vector<std::string> rooms;
    RunInTransaction([&] {
        rooms.clear();
        for (const auto& [since] :
             Data->Query<1>("SELECT since FROM waiting WHERE kind IN (:k,:c) AND other IS NULL AND seen>:s AND "
                            "device<>:m ORDER BY since, device LIMIT " +
                                std::to_string(MaxListedRooms),
                            {kind, kind + SelectableRoomKindSuffix, Now() - WaitingDeviceTimeout, device}))
            rooms.push_back(RoomTitle(since.Number()));
    });
    return rooms;
}
void Matchmaker::StopSearch(const std::string& device) {
    RunInTransaction([&] { Data->Execute("DELETE FROM waiting WHERE device=:d AND other IS NULL", {device}); });
}

// --- Trust

long long Matchmaker::CountRows(const std::string& tableAndCondition, const Database::Values& values) {
    return Data->Query<1>("SELECT COUNT(*) FROM " + tableAndCondition, values)[0][0].Number();
}

// Nobody counts on his first day. Otherwise one person could let hundreds of devices meet each other, and two minutes later all
// of them would be trusted.
bool Matchmaker::HasPlayedRecently(const std::string& device, long long now) {
    return CountRows("known WHERE device=:d AND matches>0 AND time>:t", {device, now - 30 * Day}) > 0 &&
           CountRows("played WHERE device=:d AND time<:t", {device, now - Day}) > 0;
}
// Counts up to one more than `ToleratedFailedPairings`, because higher numbers make no difference.
long long Matchmaker::CountRecentFailedPairings(const std::string& device, long long now) {
    return CountRows("(SELECT 1 FROM vain WHERE device=:d AND time>:t LIMIT " + std::to_string(ToleratedFailedPairings + 1) +
                         ") AS latest",
                     {device, now - FailedPairingPeriod});
}
Matchmaker::WaitingDevice Matchmaker::AssessTrust(const std::string& device, long long now) {
    const long long inVain = CountRecentFailedPairings(device, now);
    // If hardly anybody is playing, the pairings have probably failed because of a poor connection, not because of devices that
    // only disturb. The device then accepts any opponent, so that it finds one at all.
    const bool isFirm =
        inVain > ToleratedFailedPairings ||
        (inVain && CountRows("meetings WHERE time>:t", {now - MaxWaitForTrustedOpponent}) > MaxPairingsIfFewArePlaying);
    return {device, now, HasPlayedRecently(device, now) ? 2 : inVain > 0, isFirm ? MaxWaitForTrustedOpponent : 0};
}
void Matchmaker::RecordPlayedMatch(const std::string& device, long long now) {
    Data->Execute(
        std::string("INSERT INTO known(device, time, matches, voice, firm) VALUES(:d,:t,1,0,0) ON CONFLICT(device) DO UPDATE "
                    "SET time=excluded.time, matches=CASE WHEN known.matches<") +
            MaxMatchesCountedForTrust + " THEN known.matches+1 ELSE known.matches END",
        {device, now});
}
void Matchmaker::ReportFailedPairing(const std::string& device, const std::string& room, bool hasSaidGoodbye) {
    RunInTransaction([&] {
        const long long now = Now();
        const auto met =
            Data->Query<2>("SELECT master, guest FROM meetings WHERE room=:r AND (master=:d OR guest=:e) AND time>:t AND "
                           "master_says IS NULL AND guest_says IS NULL",
                           {room, device, device, now - MaxPairingToFirstBallTime});
        if (met.empty()) return;
        // An opponent that says goodbye may be paired with this device again at once, unless this happens often: some devices
        // only connect to say goodbye.
        const bool isForgiven = hasSaidGoodbye && CountRecentFailedPairings(device, now) < ToleratedFailedPairings;
        const std::string other = isForgiven ? "" : met[0][met[0][0].Text() == device].Text();
        Data->Execute("DELETE FROM vain WHERE time<:t", {now - FailedPairingPeriod});
        Data->Execute("DELETE FROM known WHERE time<:t", {now - 30 * Day});
        if (!Data->Execute("INSERT INTO vain(device, room, other, time) VALUES(:d,:r,:o,:t) ON CONFLICT DO NOTHING",
                           {device, room, other, now}))
            return;
        Data->Execute("INSERT INTO known(device, time, matches, voice, firm) VALUES(:d,:t,0,0,0) ON CONFLICT DO NOTHING",
                      {device, now});
        // Only reports of trusted devices count. Otherwise anybody could ruin the trust in others.
        if (HasPlayedRecently(device, now))
            Data->Execute("UPDATE known SET matches=matches-1 WHERE device=:d AND matches>0", {other});
    });
}

std::optional<Matchmaker::Verdict> Matchmaker::Report(const std::string& device, const std::string& room,
                                                      const std::string& outcome) {
    std::optional<Verdict> verdict;
    RunInTransaction([&] {
        verdict.reset();
        // Writes before it reads, so that if both devices report at the same time, the second transaction sees both results.
        const bool isMaster = Data->Execute(
            "UPDATE meetings SET master_says=COALESCE(master_says,:w) WHERE room=:r AND master=:d", {outcome, room, device});
        if (!isMaster && !Data->Execute("UPDATE meetings SET guest_says=COALESCE(guest_says,:w) WHERE room=:r AND guest=:d",
                                        {outcome, room, device}))
            throw RequestRefusedError{"InvalidParams", "this device has played no such match"};
        const auto match =
            Data->Query<5>("SELECT master, guest, master_says, guest_says, time FROM meetings WHERE room=:r", {room})[0];
        const std::string master = match[2].Text(), guest = match[3].Text();
        // A device that was cut off or closed at the last ball does not know that it has won. Then the other one's defeat
        // decides.
        const auto hasWon = [](const std::string& own, const std::string& other) {
            return (own == "won" && (other == "lost" || other == "left" || other == "cut")) ||
                   ((own == "cut" || own == "left") && other == "lost");
        };
        const bool isAgreed = hasWon(master, guest) || hasWon(guest, master) || (master == "tied" && guest == "tied");
        if (isAgreed && Data->Execute("UPDATE meetings SET counted=1 WHERE room=:r AND counted IS NULL", {room}))
            verdict = {match[0].Text(), match[1].Text(), hasWon(master, guest), hasWon(guest, master)};
        if (const long long now = Now(); verdict && now - match[4].Number() > MinMatchDurationForTrust)
            for (const std::string& player : std::set{verdict->First, verdict->Second}) RecordPlayedMatch(player, now);
    });
    return verdict;
}

std::string Matchmaker::ResultReportedByOpponent(const std::string& device, const std::string& room) {
    std::string word;
    RunInTransaction([&] {
        const auto match = Data->Query<3>("SELECT master, master_says, guest_says FROM meetings WHERE room=:r", {room});
        word = match.empty() ? "" : match[0][match[0][0].Text() == device ? 2 : 1].Text();
    });
    return word;
}

void Matchmaker::AddUnrewardedMatch(const std::string& device, const std::string& room) {
    Data->Execute("INSERT INTO played(device, room, time) VALUES(:d,:r,:t) ON CONFLICT DO NOTHING", {device, room, Now()});
    // Keeps the latest ones only, because nobody wants so many rewards later, but somebody could fill the disk with searches.
    Data->Execute(
        "DELETE FROM played WHERE device=:d AND paid IS NULL AND time<(SELECT time FROM played WHERE device=:e AND paid IS "
        "NULL ORDER BY time DESC LIMIT 1 OFFSET 100)",
        {device, device});
}
bool Matchmaker::ClaimMatchReward(const std::string& device, const std::string& payment) {
    bool mayBe = false;
    RunInTransaction([&] {
        Data->Execute("DELETE FROM played WHERE device=:d AND time<:t", {device, Now() - 30 * Day});
        // A repeated request can only be recognised by its idempotency key.
        const bool isAskedAgain =
            !payment.empty() && !Data->Query<1>("SELECT room FROM played WHERE device=:d AND paid=:p", {device, payment}).empty();
        mayBe =
            isAskedAgain ||
            Data->Execute("UPDATE played SET paid=:p WHERE device=:d AND paid IS NULL AND room=(SELECT room FROM played WHERE "
                          "device=:e AND paid IS NULL ORDER BY time LIMIT 1)",
                          {payment, device, device}) > 0;
    });
    return mayBe;
}
