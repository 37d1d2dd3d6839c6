#include "server/Lobby.h"

#include <chrono>

#include "platform/accounts/Accounts.h"

namespace {
constexpr long long StaysAlive = 3000; // milliseconds since a device last asked
long long Now() {
    return std::chrono::duration_cast<std::chrono::milliseconds>(std::chrono::system_clock::now().time_since_epoch()).count();
}
} // namespace

Lobby::Lobby(std::string database) : Place(std::move(database)) {}

void Lobby::Do(const std::function<void()>& work) {
    try {
        if (!Data) {
            Data = std::make_unique<Database>(Place);
            for (const char* table : {"waiting(device TEXT PRIMARY KEY, kind TEXT, side TEXT, since BIGINT, seen BIGINT, other TEXT)"})
                Data->Change(std::string("CREATE TABLE IF NOT EXISTS ") + table);
        }
        Data->Begin(false);
        work();
        Data->Commit();
    } catch (const DatabaseFault& fault) {
        if (Data) Data->Rollback();
        if (fault.What == DatabaseFault::Kind::Away) Data.reset();
        throw;
    } catch (...) {
        if (Data) Data->Rollback();
        throw;
    }
}

// Only who came later takes who came earlier: two can never wait for each other's row.
std::optional<Lobby::Meeting> Lobby::Seek(const std::string& device, const std::string& kind, const std::string& side) {
    std::optional<Meeting> meeting;
    Do([&] {
        meeting.reset();
        const long long now = Now();
        const auto mine = Data->Read<5>("SELECT other, since, seen, kind, side FROM waiting WHERE device=:d", {device});
        bool isWaiting = !mine.empty() && mine[0][2].Number() > now - StaysAlive && mine[0][3].Text() == kind && mine[0][4].Text() == side;
        if (!mine.empty() && !isWaiting) Data->Change("DELETE FROM waiting WHERE device=:d", {device}); // left over from another time
        if (isWaiting && mine[0][0].Written) {
            Data->Change("DELETE FROM waiting WHERE device=:d", {device});
            meeting = {mine[0][0].Text(), std::to_string(mine[0][1].Number()), true};
            return;
        }
        const long long since = isWaiting ? mine[0][1].Number() : now;
        const auto oldest = Data->Read<2>(
            "SELECT device, since FROM waiting WHERE kind=:k AND other IS NULL AND seen>:s AND device<>:m AND (side<>:a OR side='') AND "
            "(since<:t OR since=:u AND device<:d) ORDER BY since, device LIMIT 1",
            {kind, now - StaysAlive, device, side, since, since, device});
        if (!oldest.empty() &&
            Data->Change("UPDATE waiting SET other=:m WHERE device=:d AND other IS NULL", {device, oldest[0][0].Text()})) {
            if (isWaiting && !Data->Change("DELETE FROM waiting WHERE device=:d AND other IS NULL", {device}))
                throw Refusal{"Again", "somebody came in between"}; // taken itself in the meantime: all of this is taken back
            meeting = {oldest[0][0].Text(), std::to_string(oldest[0][1].Number()), false};
            return;
        }
        Data->Change("INSERT INTO waiting(device, kind, side, since, seen) VALUES(:d,:k,:e,:s,:t) ON CONFLICT(device) DO UPDATE SET "
                     "seen=excluded.seen", {device, kind, side, now, now});
    });
    return meeting;
}
void Lobby::Stop(const std::string& device) {
    Do([&] { Data->Change("DELETE FROM waiting WHERE device=:d AND other IS NULL", {device}); });
}
