#include "platform/accounts/Database.h"

#include <soci/soci-config.h>
#undef SOCI_HAVE_BOOST // Boost's types are not used here, and its headers take 150 MB
#include <fcntl.h>
#include <soci/soci.h>
#include <soci/sqlite3/soci-sqlite3.h>
#include <sys/file.h>
#include <unistd.h>

#include <charconv>
#include <deque>
#include <filesystem>
#include <limits>
#include <sstream>

namespace fs = std::filesystem;
using Kind = DatabaseFault::Kind;

namespace {
constexpr std::string_view SQLitePrefix = "sqlite3://";

// The values that are bound to a statement. SOCI only stores references, so they must live as long as the statement.
struct BoundValues {
    std::deque<std::pair<long long, soci::indicator>> Numbers;
    std::deque<std::string> Texts;
    BoundValues(soci::statement& statement, const Database::Values& values) {
        for (const Database::Value& value : values)
            if (const auto* text = std::get_if<std::string>(&value))
                statement.exchange(soci::use(Texts.emplace_back(*text)));
            else {
                const auto* number = std::get_if<long long>(&value);
                auto& [held, state] = Numbers.emplace_back(number ? *number : 0, number ? soci::i_ok : soci::i_null);
                statement.exchange(soci::use(held, state));
            }
    }
};
// Explains to the server's operator why there is no connection. Never quotes the address, because the driver's message may repeat
// its password.
std::string ExplainDatabaseConnectionError(const std::string& problem) {
    if (problem.find("shared library for backend postgresql") != std::string::npos)
        return "the library for PostgreSQL is missing: apt install libsoci-postgresql4.0";
    std::string reasons;
    std::istringstream lines(problem);
    for (std::string line; std::getline(lines, line);) { // the driver reports each address that it has tried in a line of its own
        if (!line.starts_with("connection to server ") && !line.starts_with("could not translate host name ")) continue;
        // This word precedes the reason if PostgreSQL itself has refused the connection.
        constexpr std::string_view refusal = "FATAL:  ";
        const size_t refused = line.find(refusal);
        const std::string reason = line.substr(refused == std::string::npos ? line.find(": ") + 2 : refused + refusal.size());
        if (reasons.find(reason) == std::string::npos) reasons += ": " + reason.substr(0, reason.find("password="));
    }
    return reasons.empty() ? "the address of the database must look like postgresql://host=... dbname=... user=... password=..."
                           : "PostgreSQL cannot be used" + reasons;
}
void PrepareStatement(soci::statement& statement, const std::string& text) {
    statement.alloc();
    statement.prepare(text);
    statement.define_and_bind();
}
} // namespace

long long Database::Cell::Number() const {
    long long number = 0;
    if (RawText) {
        const auto [end, error] = std::from_chars(RawText->data(), RawText->data() + RawText->size(), number);
        if (error == std::errc::result_out_of_range)
            return RawText->starts_with('-') ? std::numeric_limits<long long>::min() : std::numeric_limits<long long>::max();
    }
    return number;
}
int Database::Cell::ToInt() const { return static_cast<int>(std::clamp<long long>(Number(), INT32_MIN, INT32_MAX)); }
std::optional<int> Database::Cell::ToOptionalInt() const { return RawText ? std::optional(ToInt()) : std::nullopt; }

Database::Database(const std::string& place) {
    if (place.starts_with(SQLitePrefix)) Path = place.substr(SQLitePrefix.size());
    try {
        if (IsSQLite())
            Session = std::make_unique<soci::session>(soci::sqlite3, "db=\"" + Path + "\" timeout=5");
        else
            Session = std::make_unique<soci::session>(place);
    } catch (const std::exception& problem) {
        if (!IsSQLite()) throw DatabaseFault(Kind::Unreachable, ExplainDatabaseConnectionError(problem.what()));
        ThrowDatabaseFault(problem);
    }
    if (!IsSQLite()) Execute("SET client_min_messages=warning");
}
Database::~Database() {
    if (!IsSQLite()) return;
    // The last connection that closes merges the write-ahead log into the file and deletes it. Two that close at the same moment
    // would leave this to each other, so they take turns.
    const int folder = open(fs::path(Path).parent_path().c_str(), O_RDONLY | O_DIRECTORY | O_CLOEXEC);
    if (folder >= 0) flock(folder, LOCK_EX);
    Session.reset();
    if (folder >= 0) close(folder);
}
bool Database::IsSQLite() const { return !Path.empty(); }

void Database::Begin(bool isLasting) {
    if (IsSQLite()) {
        Execute(isLasting ? "PRAGMA synchronous=FULL" : "PRAGMA synchronous=NORMAL");
        Execute("BEGIN IMMEDIATE");
    } else
        Execute("BEGIN");
}
void Database::Commit() { Execute("COMMIT"); }
void Database::Rollback() {
    try {
        Execute("ROLLBACK");
    } catch (const DatabaseFault&) {} // no transaction was open, or the database has already undone it
}

long long Database::Execute(const std::string& text, const Values& values) {
    try {
        soci::statement statement(*Session);
        const BoundValues bound(statement, values);
        PrepareStatement(statement, text);
        statement.execute(true);
        return statement.get_affected_rows();
    } catch (const std::exception& problem) { ThrowDatabaseFault(problem); }
}

void Database::ForEachRow(size_t columns, const std::string& text, const Values& values,
                          const std::function<void(std::vector<Cell>&)>& work) {
    std::vector<std::pair<std::string, soci::indicator>> read(columns);
    const auto next = [&](auto&& step) {
        try {
            return step();
        } catch (const std::exception& problem) { ThrowDatabaseFault(problem); }
    };
    soci::statement statement(*Session);
    const BoundValues bound(statement, values);
    next([&] {
        for (auto& [word, state] : read) statement.exchange(soci::into(word, state));
        PrepareStatement(statement, text);
        return statement.execute();
    });
    while (next([&] { return statement.fetch(); })) {
        std::vector<Cell> row(columns);
        for (size_t i = 0; i < columns; ++i)
            if (read[i].second != soci::i_null) row[i].RawText = read[i].first;
        work(row);
    }
}

void Database::ThrowDatabaseFault(const std::exception& problem) const {
    // The driver's message repeats the statement with its values, which players can make very long.
    const std::string message = std::string(problem.what()).substr(0, 300);
    if (!IsSQLite()) {
        const bool isThere = Session && Session->get_backend() && Session->is_connected();
        throw DatabaseFault(isThere ? Kind::Other : Kind::Unreachable, message);
    }
    const auto* fault = dynamic_cast<const soci::sqlite3_soci_error*>(&problem);
    const int code = fault ? fault->result() & 0xff : SQLITE_ERROR;
    if (code == SQLITE_CORRUPT || code == SQLITE_NOTADB) throw DatabaseFault(Kind::Damaged, message);
    std::error_code unknown;
    const fs::path folder = fs::path(Path).parent_path();
    const auto space = fs::space(folder, unknown);
    if (code == SQLITE_FULL || (!unknown && code != SQLITE_CONSTRAINT && space.available < 256 * 1024))
        throw DatabaseFault(Kind::DiskFull, "There is no room left on this device");
    if (code == SQLITE_READONLY || (code == SQLITE_CANTOPEN && access(folder.c_str(), W_OK) != 0))
        throw DatabaseFault(Kind::ReadOnly, "Nothing can be saved in " + folder.string());
    throw DatabaseFault(Kind::Other, message);
}
