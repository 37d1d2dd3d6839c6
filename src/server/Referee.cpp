#include "server/Referee.h"

#include <chrono>

#include "platform/accounts/Accounts.h"
#include "platform/accounts/Database.h"
#include "platform/services/Relay.h"

namespace {
constexpr long long StaysAlive = 3000; // milliseconds since a device last asked
long long Now() {
    return std::chrono::duration_cast<std::chrono::milliseconds>(std::chrono::system_clock::now().time_since_epoch()).count();
}
constexpr int MostShown = 50;                         // open rooms
constexpr const char* Chosen = " for who chooses it"; // after the kind of a room: who takes anybody does not get in
constexpr long long Second = 1000, Minute = 60 * Second, Day = 86400 * Second;
constexpr long long Lately = 5 * Minute;
constexpr long long LeastMatch = Minute;       // whoever plays shorter ones has shown nothing
constexpr long long BeforeAMatch = 2 * Minute; // from the meeting to the first ball
// How long somebody waits for his like. Whoever is led to a stranger comes back after nine seconds: so two who wait for each
// other meet, whenever each has begun.
constexpr long long LongestHope = 12 * Second, ShortHope = 3 * Second;
constexpr long long FewMeetings = 3;     // in that time
constexpr const char* MostMatches = "5"; // that count: who has played often is not a stranger because his line broke
constexpr long long LongSearch = 10'000; // after which the computer may step in
std::string RoomOf(const std::string& master, long long since) { return std::to_string(since) + "-" + master; }
// What players read while it is open. No device has a say in it: a stranger's words would be shown to everybody.
std::string ShownName(long long since) { return "Match " + std::to_string(1000 + since % 9000); }
} // namespace

Referee::Referee(std::string database) : Place(std::move(database)) {}

void Referee::Open() {
    Data = std::make_unique<Database>(Place);
    for (int tries = 0;; ++tries) try { // several workers that start at once get in each other's way
            for (const char* table :
                 {"waiting(device TEXT PRIMARY KEY, kind TEXT, side TEXT, since BIGINT, seen BIGINT, other TEXT)",
                  "meetings(room TEXT PRIMARY KEY, master TEXT, guest TEXT, time BIGINT, master_says TEXT, "
                  "guest_says TEXT, counted INTEGER)",
                  "played(device TEXT, room TEXT, time BIGINT, paid TEXT, PRIMARY KEY(device, room))",
                  "known(device TEXT PRIMARY KEY, time BIGINT, matches BIGINT, voice BIGINT, firm BIGINT)",
                  "vain(device TEXT, room TEXT, other TEXT, time BIGINT, known BIGINT, PRIMARY KEY(device, room))"})
                Data->Change(std::string("CREATE TABLE IF NOT EXISTS ") + table);
            Data->Change("CREATE INDEX IF NOT EXISTS met ON meetings(time)"); // both are asked for whenever somebody seeks
            Data->Change("CREATE INDEX IF NOT EXISTS seeking ON waiting(kind, seen)");
            Data->Change("CREATE INDEX IF NOT EXISTS warned ON vain(known, time)");
            Data->Change("CREATE INDEX IF NOT EXISTS latest ON known(time)");
            return;
        } catch (const DatabaseFault&) {
            if (tries == 10) throw;
        }
}
void Referee::Do(const std::function<void()>& work) {
    try {
        if (!Data) Open();
        Data->Begin(false);
        work();
        Data->Commit();
    } catch (const DatabaseFault& fault) {
        if (Data) Data->Rollback();
        if (fault.What == DatabaseFault::Kind::Away) Data.reset(); // the next request looks for it again
        throw;
    } catch (...) {
        Data->Rollback();
        throw;
    }
}

// Only who came later takes who came earlier: two can never wait for each other's row.
std::optional<Referee::Meeting> Referee::Seek(const std::string& device, const std::string& asked, const std::string& side,
                                              const std::string& which) {
    const bool isOwn = which == Relay::OwnRoom, isNamed = !which.empty() && !isOwn;
    const std::string kind = isOwn ? asked + Chosen : asked;
    std::optional<Meeting> meeting;
    Do([&] {
        meeting.reset();
        const long long now = Now();
        const auto mine = Data->Read<7>(
            "SELECT other, since, seen, kind, side, voice, firm FROM waiting LEFT JOIN known USING(device) WHERE device=:d",
            {device});
        const bool isWaiting = !isNamed && // who chooses a match no longer waits for whom he has met before
                               !mine.empty() && mine[0][2].Number() > now - StaysAlive && mine[0][3].Text() == kind &&
                               mine[0][4].Text() == side;
        if (!mine.empty() && !isWaiting)
            Data->Change("DELETE FROM waiting WHERE device=:d", {device}); // left over from another time
        if (isWaiting && now - mine[0][1].Number() > LongSearch) Note(device, RoomOf(device, mine[0][1].Number()));
        if (isWaiting && mine[0][0].Written) {
            Data->Change("DELETE FROM waiting WHERE device=:d", {device});
            meeting = {mine[0][0].Text(), RoomOf(device, mine[0][1].Number()), true};
            return;
        }
        const long long since = isWaiting ? mine[0][1].Number() : now;
        const Standing own = isWaiting ? Standing{mine[0][5].Number(), mine[0][6].Number()} : FindStanding(device, now);
        if (!isWaiting) Data->Change("UPDATE known SET voice=:v, firm=:f WHERE device=:d", {own.Voice, own.Firm, device});
        // Both must be content with each other by now; whoever opens a room for who chooses it is so with anybody.
        const auto find = [&] {
            return Data->Read<3>(
                "SELECT device, since, CASE WHEN kind<>:g AND EXISTS (SELECT 1 FROM vain WHERE vain.time>:v AND (vain.device=:e "
                "AND "
                "vain.other=waiting.device OR vain.device=waiting.device AND vain.other=:f)) THEN 1 ELSE 0 END AS again "
                "FROM waiting LEFT JOIN known USING(device) WHERE kind IN (:k,:c) AND other IS NULL AND seen>:s AND "
                "device<>:m AND (side<>:a OR side='') AND (since<:t OR since=:u AND device<:d) AND "
                "(kind=:h OR :n-since>=COALESCE(firm,0)*(COALESCE(voice,0)-:w)) AND :x>=:y*(:z-COALESCE(voice,0)) "
                "ORDER BY again, COALESCE(voice,0) DESC, since, device LIMIT " +
                    std::to_string(isNamed ? MostShown : 1),
                {kind + Chosen, now - Lately, device, device, kind, isNamed ? kind + Chosen : kind, now - StaysAlive, device,
                 side, since, since, device, kind + Chosen, now, own.Voice, now - since, isNamed ? 0 : own.Firm, own.Voice});
        };
        auto others = isOwn ? decltype(find())() : find();
        std::erase_if(others, [&](const auto& other) {
            const long long hisSince = other[1].Number(), bothSince = isNamed ? hisSince : std::max(since, hisSince);
            return (isNamed && ShownName(hisSince) != which) || (other[2].Number() && now - bothSince < LongestHope);
        });
        if (!others.empty() &&
            Data->Change("UPDATE waiting SET other=:m WHERE device=:d AND other IS NULL", {device, others[0][0].Text()})) {
            if (isWaiting && !Data->Change("DELETE FROM waiting WHERE device=:d AND other IS NULL", {device}))
                throw Refusal{"Again", "somebody came in between"}; // taken itself in the meantime: all of this is taken back
            meeting = {others[0][0].Text(), RoomOf(others[0][0].Text(), others[0][1].Number()), false};
            Data->Change("DELETE FROM meetings WHERE time<:t", {now - 2 * Day});
            Data->Change("INSERT INTO meetings(room, master, guest, time) VALUES(:r,:m,:g,:t)",
                         {meeting->Room, meeting->Other, device, now});
            for (const std::string& player : {meeting->Other, device}) Note(player, meeting->Room);
            return;
        }
        if (isNamed) return;
        if (isOwn) meeting = {"", ShownName(since), true};
        Data->Change(
            "INSERT INTO waiting(device, kind, side, since, seen) VALUES(:d,:k,:e,:s,:t) ON CONFLICT(device) DO UPDATE SET "
            "seen=excluded.seen",
            {device, kind, side, now, now});
    });
    return meeting;
}
std::vector<std::string> Referee::OpenRooms(const std::string& device, const std::string& kind) {
    std::vector<std::string> rooms;
    Do([&] {
        rooms.clear();
        for (const auto& [since] :
             Data->Read<1>("SELECT since FROM waiting WHERE kind IN (:k,:c) AND other IS NULL AND seen>:s AND "
                           "device<>:m ORDER BY since, device LIMIT " +
                               std::to_string(MostShown),
                           {kind, kind + Chosen, Now() - StaysAlive, device}))
            rooms.push_back(ShownName(since.Number()));
    });
    return rooms;
}
void Referee::Stop(const std::string& device) {
    Do([&] { Data->Change("DELETE FROM waiting WHERE device=:d AND other IS NULL", {device}); });
}

// --- Who speaks

long long Referee::Count(const std::string& what, const Database::Values& values) {
    return Data->Read<1>("SELECT COUNT(*) FROM " + what, values)[0][0].Number();
}

bool Referee::HasPlayed(const std::string& device, long long now) {
    return Count("known WHERE device=:d AND matches>0 AND time>:t", {device, now - 30 * Day}) > 0;
}
Referee::Standing Referee::FindStanding(const std::string& device, long long now) {
    const bool hasPlayed = HasPlayed(device, now);
    const long long inVain = // with how many
        Count("(SELECT DISTINCT other FROM vain WHERE device=:d AND time>:t) AS others", {device, now - Lately});
    // Where hardly anybody meets, it was a poor line, and he is to play with whoever comes.
    if (inVain > 1 || (inVain && Count("meetings WHERE time>:t", {now - LongestHope}) > FewMeetings))
        return {hasPlayed ? 2 : 1, LongestHope};
    const bool isWarned = // by others who have played
        hasPlayed && Count("(SELECT 1 FROM vain WHERE known=1 AND time>:t LIMIT 1) AS latest", {now - Lately}) > 0;
    return {hasPlayed ? 2 : inVain, isWarned ? ShortHope : 0}; // "inVain" is 0 or 1 here
}
void Referee::NotePlayed(const std::string& device, long long now) {
    Data->Change(
        std::string("INSERT INTO known(device, time, matches, voice, firm) VALUES(:d,:t,1,0,0) ON CONFLICT(device) DO UPDATE "
                    "SET time=excluded.time, matches=CASE WHEN known.matches<") +
            MostMatches + " THEN known.matches+1 ELSE known.matches END",
        {device, now});
}
void Referee::NoteMetInVain(const std::string& device, const std::string& room, bool hasSaidGoodbye) {
    Do([&] {
        const long long now = Now();
        const auto met =
            Data->Read<2>("SELECT master, guest FROM meetings WHERE room=:r AND (master=:d OR guest=:e) AND time>:t AND "
                          "master_says IS NULL AND guest_says IS NULL",
                          {room, device, device, now - BeforeAMatch});
        if (met.empty()) return;
        const std::string other =
            hasSaidGoodbye ? "" : met[0][met[0][0].Text() == device].Text(); // "": they may meet again at once
        const bool isKnown = HasPlayed(device, now);
        Data->Change("DELETE FROM vain WHERE known IN (0,1) AND time<:t", {now - Lately});
        Data->Change("DELETE FROM known WHERE time<:t", {now - 30 * Day});
        if (!Data->Change("INSERT INTO vain(device, room, other, time, known) VALUES(:d,:r,:o,:t,:k) ON CONFLICT DO NOTHING",
                          {device, room, other, now, isKnown ? 1 : 0}))
            return;
        Data->Change("INSERT INTO known(device, time, matches, voice, firm) VALUES(:d,:t,0,0,0) ON CONFLICT DO NOTHING",
                     {device, now});
        if (isKnown) // or strangers could talk him down
            Data->Change("UPDATE known SET matches=matches-1 WHERE device=:d AND matches>0", {other});
    });
}

std::optional<Referee::Verdict> Referee::Report(const std::string& device, const std::string& room, const std::string& outcome) {
    std::optional<Verdict> verdict;
    Do([&] {
        verdict.reset();
        // First said, then read: of two who speak at once, the second sees both.
        const bool isMaster = Data->Change("UPDATE meetings SET master_says=COALESCE(master_says,:w) WHERE room=:r AND master=:d",
                                           {outcome, room, device});
        if (!isMaster && !Data->Change("UPDATE meetings SET guest_says=COALESCE(guest_says,:w) WHERE room=:r AND guest=:d",
                                       {outcome, room, device}))
            throw Refusal{"InvalidParams", "this device has played no such match"};
        const auto match =
            Data->Read<5>("SELECT master, guest, master_says, guest_says, time FROM meetings WHERE room=:r", {room})[0];
        const std::string master = match[2].Text(), guest = match[3].Text();
        const auto isLost = [](const std::string& word) { return word == "lost" || word == "cut"; };
        const bool isAgreed =
            (master == "won" && isLost(guest)) || (isLost(master) && guest == "won") || (master == "tied" && guest == "tied");
        if (isAgreed && Data->Change("UPDATE meetings SET counted=1 WHERE room=:r AND counted IS NULL", {room}))
            verdict = {match[0].Text(), match[1].Text(), master == "won", guest == "won"};
        if (const long long now = Now(); verdict && now - match[4].Number() > LeastMatch)
            for (const std::string& player : std::set{verdict->First, verdict->Second}) NotePlayed(player, now);
    });
    return verdict;
}

std::string Referee::OtherWord(const std::string& device, const std::string& room) {
    std::string word;
    Do([&] {
        const auto match = Data->Read<3>("SELECT master, master_says, guest_says FROM meetings WHERE room=:r", {room});
        word = match.empty() ? "" : match[0][match[0][0].Text() == device ? 2 : 1].Text();
    });
    return word;
}

void Referee::Note(const std::string& device, const std::string& room) {
    Data->Change("INSERT INTO played(device, room, time) VALUES(:d,:r,:t) ON CONFLICT DO NOTHING", {device, room, Now()});
}
bool Referee::MayBePaid(const std::string& device, const std::string& payment) {
    bool mayBe = false;
    Do([&] {
        Data->Change("DELETE FROM played WHERE device=:d AND time<:t", {device, Now() - 30 * Day});
        const bool isAskedAgain = // without a name nobody can tell
            !payment.empty() && !Data->Read<1>("SELECT room FROM played WHERE device=:d AND paid=:p", {device, payment}).empty();
        mayBe = isAskedAgain ||
                Data->Change("UPDATE played SET paid=:p WHERE device=:d AND paid IS NULL AND room=(SELECT room FROM played WHERE "
                             "device=:e AND paid IS NULL ORDER BY time LIMIT 1)",
                             {payment, device, device}) > 0;
    });
    return mayBe;
}
