// A connection to the database with the players' accounts. The same SQL works for SQLite on a device and for PostgreSQL on
// servers.
#pragma once

namespace soci {
class session;
}

struct DatabaseFault : std::runtime_error {
    enum class Kind { Damaged, DiskFull, ReadOnly, Unreachable, Other } Cause;
    DatabaseFault(Kind what, const std::string& message) : std::runtime_error(message), Cause(what) {}
};

class Database {
public:
    using Value = std::variant<std::nullptr_t, long long, std::string>;
    using Values = std::vector<Value>;
    // One value in a row of a query's result. It can be read as any type, because an editor or a later version of the game may
    // have stored a different one.
    struct Cell {
        std::optional<std::string> RawText;
        std::string Text() const { return RawText.value_or(""); }
        long long Number() const;
        int ToInt() const; // a number outside the range of int becomes the nearest possible one
        std::optional<int> ToOptionalInt() const;
    };

    // `place` is "sqlite3://" and a file's path, or an address with "postgresql://".
    explicit Database(const std::string& place);
    ~Database();
    bool IsSQLite() const;
    // The path of an SQLite file; empty for PostgreSQL.
    std::string File() const { return Path; }

    // `isLasting` makes `Commit` wait until the changes are on the disk, so that a power failure cannot undo them.
    void Begin(bool isLasting);
    void Commit();
    void Rollback();
    // Runs a statement that changes data, and returns the number of rows that it has changed.
    long long Execute(const std::string& text, const Values& values = {});
    template <size_t Columns> std::vector<std::array<Cell, Columns>> Query(const std::string& text, const Values& values = {}) {
        std::vector<std::array<Cell, Columns>> rows;
        ForEachRow(Columns, text, values,
                   [&](std::vector<Cell>& row) { std::move(row.begin(), row.end(), rows.emplace_back().begin()); });
        return rows;
    }
    void ForEachRow(size_t columns, const std::string& text, const Values& values,
                    const std::function<void(std::vector<Cell>&)>& work);

private:
    std::string Path;
    std::unique_ptr<soci::session> Session;
    [[noreturn]] void ThrowDatabaseFault(const std::exception& problem) const;
};
