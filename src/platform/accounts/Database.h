// The one way to the players' tables: the same text for SQLite on a device and PostgreSQL on servers.
#pragma once

namespace soci {
class session;
}

struct DatabaseFault : std::runtime_error {
    enum class Kind { Damaged, NoRoom, ReadOnly, Unreachable, Other } What;
    DatabaseFault(Kind what, const std::string& message) : std::runtime_error(message), What(what) {}
};

class Database {
public:
    using Value = std::variant<std::nullptr_t, long long, std::string>;
    using Values = std::vector<Value>;
    // Whatever stands in the table can be read: an editor or a later release may have left anything there.
    struct Cell {
        std::optional<std::string> Written;
        std::string Text() const { return Written.value_or(""); }
        long long Number() const;
        int Amount() const; // the nearest that fits
        std::optional<int> Uses() const;
    };

    explicit Database(const std::string& place); // "sqlite3://FILE" or "postgresql://..."
    ~Database();
    bool IsSQLite() const;
    std::string File() const { return Path; } // SQLite's

    void Begin(bool isLasting); // lasting: on the disk before it counts as done, whatever happens to the power
    void Commit();
    void Rollback();
    long long Execute(const std::string& text, const Values& values = {}); // how many rows
    template <size_t Columns> std::vector<std::array<Cell, Columns>> Query(const std::string& text, const Values& values = {}) {
        std::vector<std::array<Cell, Columns>> rows;
        Each(Columns, text, values,
             [&](std::vector<Cell>& row) { std::move(row.begin(), row.end(), rows.emplace_back().begin()); });
        return rows;
    }
    void Each(size_t columns, const std::string& text, const Values& values, const std::function<void(std::vector<Cell>&)>& work);

private:
    std::string Path;
    std::unique_ptr<soci::session> Session;
    [[noreturn]] void Fail(const std::exception& problem) const;
};
