// Creates the tables, converts those of older versions, and rescues the data of a damaged file.
#include <fcntl.h>
#include <unistd.h>

#include <filesystem>

#include "platform/accounts/Accounts.h"
#include "platform/accounts/Database.h"

namespace fs = std::filesystem;

namespace {
struct Table {
    std::string Name, Columns, ColumnDefinitions;
    size_t ColumnCount() const { return static_cast<size_t>(std::ranges::count(Columns, ',')) + 1; }
};
const std::vector<Table> Tables{
    {"accounts", "id, name", "id TEXT PRIMARY KEY, name TEXT NOT NULL DEFAULT ''"},
    {"credentials", "digest, account", "digest TEXT PRIMARY KEY, account TEXT NOT NULL"},
    {"userdata", "account, key, value", "account TEXT, key TEXT, value TEXT, PRIMARY KEY(account, key)"},
    {"statistics", "account, name, value", "account TEXT, name TEXT, value INTEGER, PRIMARY KEY(account, name)"},
    {"currencies", "account, code, amount", "account TEXT, code TEXT, amount INTEGER, PRIMARY KEY(account, code)"},
    {"items", "instance, account, time, item, class, name, catalogue, parent, uses",
     "instance TEXT PRIMARY KEY, account TEXT, time BIGINT, item TEXT, class TEXT, name TEXT, catalogue TEXT, parent TEXT, uses "
     "INTEGER"},
    {"requests", "account, once, time", "account TEXT, once TEXT, time BIGINT, PRIMARY KEY(account, once)"},
    {"earned", "account, what, day, amount", "account TEXT, what TEXT, day BIGINT, amount BIGINT, PRIMARY KEY(account, what)"},
    {"events", "account, time, name, body", "account TEXT, time BIGINT, name TEXT, body TEXT"},
};
// In older files, the ids of items are numbers. They are converted to text, and also copied into the column `time`, which gives
// the order in which the player got the items.
constexpr const char* OldItemColumns = "CAST(instance AS TEXT), account, instance, item, class, name, catalogue, parent, uses";
bool HasOldItemTable(Database& data) {
    return !data.Query<1>("SELECT name FROM pragma_table_info('items') WHERE name='instance' AND type='INTEGER'").empty();
}

void CreateTables(Database& data) {
    if (data.IsSQLite() && HasOldItemTable(data)) data.Execute("ALTER TABLE items RENAME TO numbered");
    for (const Table& table : Tables)
        data.Execute("CREATE TABLE IF NOT EXISTS " + table.Name + "(" + table.ColumnDefinitions + ")");
    data.Execute("CREATE INDEX IF NOT EXISTS ranks ON statistics(name, value DESC, account)");
    data.Execute("CREATE INDEX IF NOT EXISTS owners ON items(account, time)");
    data.Execute("CREATE INDEX IF NOT EXISTS told ON events(account, time)");
    data.Execute("CREATE INDEX IF NOT EXISTS asked ON requests(account, time)");
    if (!data.IsSQLite() || data.Query<1>("SELECT name FROM sqlite_master WHERE type='table' AND name='numbered'").empty())
        return;
    data.Execute(std::string("INSERT INTO items SELECT ") + OldItemColumns + " FROM numbered");
    data.Execute("DROP TABLE numbered");
}

// Repairs values that are not valid numbers, because somebody has edited the file or a bit on the disk has flipped.
void RepairNumbers(Database& data) {
    for (const auto& [table, column, least] :
         {std::tuple("currencies", "amount", "0"), {"statistics", "value", "-2147483648"}, {"items", "uses", "0"}}) {
        const std::string name = column, range = std::string(least) + " AND 2147483647";
        data.Execute(std::string("UPDATE ") + table + " SET " + name + "=MIN(MAX(CAST(COALESCE(" + name + ",0) AS INTEGER)," +
                     least + "),2147483647) WHERE (typeof(" + name + ")<>'integer' OR " + name + " NOT BETWEEN " + range + ")" +
                     (name == "uses" ? " AND uses IS NOT NULL" : ""));
    }
}

// Copies a table row by row. Where a page of the file cannot be read, it skips ever larger ranges of row ids, first forwards and
// then backwards. Returns false if rows may be missing.
bool CopyReadableRows(Database& from, Database& to, const Table& table, const std::string& columns) {
    bool isWhole = true;
    std::string marks;
    for (size_t i = 0; i < table.ColumnCount(); ++i) marks += (i ? ",:v" : ":v") + std::to_string(i);
    const std::string insert =
        "INSERT INTO " + table.Name + "(" + table.Columns + ") VALUES(" + marks + ") ON CONFLICT DO NOTHING";
    for (const bool isForwards : {true, false}) {
        long long at = isForwards ? 0 : INT64_MAX / 2, step = 1;
        while (step < 1LL << 40) {
            try {
                from.ForEachRow(table.ColumnCount() + 1,
                                "SELECT rowid, " + columns + " FROM " + table.Name + " NOT INDEXED WHERE rowid" +
                                    (isForwards ? ">" : "<") + ":r ORDER BY rowid" + (isForwards ? "" : " DESC"),
                                {at}, [&](std::vector<Database::Cell>& row) {
                                    Database::Values values;
                                    for (size_t i = 1; i < row.size(); ++i)
                                        values.push_back(row[i].RawText ? Database::Value(*row[i].RawText) : nullptr);
                                    to.Execute(insert, values);
                                    at = row[0].Number();
                                    step = 1;
                                });
                break;
            } catch (const DatabaseFault& fault) {
                if (fault.Cause != DatabaseFault::Kind::Damaged && fault.Cause != DatabaseFault::Kind::Other) throw;
                isWhole = false;
                at += isForwards ? step : -step;
                step *= 2;
            }
        }
        if (isWhole) break;
    }
    return isWhole;
}
std::string NameForDamagedFile(const std::string& file) {
    std::error_code ignored;
    std::string aside = file + ".damaged";
    for (int i = 2; fs::exists(aside, ignored); ++i) aside = file + ".damaged" + std::to_string(i);
    return aside;
}
} // namespace

void Accounts::OpenDatabase() {
    constexpr std::string_view onBoard = "sqlite3://";
    if (DatabaseAddress.starts_with(onBoard)) {
        const fs::path file = DatabaseAddress.substr(onBoard.size());
        std::error_code ignored;
        fs::create_directories(file.parent_path(), ignored);
        // moves away a folder that has the file's name, because nobody could sign in otherwise
        if (fs::is_directory(file, ignored)) fs::rename(file, NameForDamagedFile(file), ignored);
        // if an earlier rescue was interrupted just before its end, the rescued file's name still ends with ".new"
        if (!fs::exists(file, ignored)) fs::rename(file.string() + ".new", file, ignored);
        if (const int made = open(file.c_str(), O_CREAT | O_CLOEXEC | O_RDWR, 0600); made >= 0) close(made);
        // no other user of this machine may read the players' data
        fs::permissions(file, fs::perms::owner_read | fs::perms::owner_write, ignored);
    }
    auto data = std::make_unique<Database>(DatabaseAddress);
    if (data->IsSQLite()) {
        const auto found = data->Query<1>("PRAGMA quick_check(1)");
        if (found.empty() || found[0][0].Text() != "ok")
            throw DatabaseFault(DatabaseFault::Kind::Damaged, found.empty() ? "it cannot be checked" : found[0][0].Text());
        // retries, because SQLite does not wait if another worker opens the file at the same moment
        for (int tries = 0;; ++tries) try {
                data->Execute("PRAGMA journal_mode=WAL");
                break;
            } catch (const DatabaseFault&) {
                if (tries == 40) throw;
                usleep(50000);
            }
    }
    // retries, because several servers may create the tables of an empty database at the same time
    for (int tries = 0;; ++tries) try {
            data->Begin(true);
            CreateTables(*data);
            if (data->IsSQLite()) RepairNumbers(*data);
            if (DailyEarningLimits)
                for (const auto& [names, least, most] : DailyEarningLimits->Statistics)
                    data->Execute("DELETE FROM statistics WHERE name LIKE :n AND value NOT BETWEEN :l AND :m",
                                  {names, least, most});
            data->Commit();
            break;
        } catch (const DatabaseFault&) {
            data->Rollback();
            if (tries == 5 || data->IsSQLite()) throw;
            usleep(50000);
        }
    Data = std::move(data);
}

// Copies everything that can still be read into a new file, which replaces the damaged one only when it is complete. The damaged
// file is kept under another name.
void Accounts::RescueDatabase(const std::string& why) {
    const std::string file = Data ? Data->File() : DatabaseAddress.substr(DatabaseAddress.find("://") + 3), fresh = file + ".new";
    Report("The accounts in " + file + " are damaged: " + why);
    Data.reset();
    std::error_code ignored;
    for (const char* part : {"", "-wal", "-shm", "-journal"}) fs::remove(fresh + part, ignored);
    bool isWhole = true;
    {
        Database to("sqlite3://" + fresh);
        to.Begin(true);
        CreateTables(to);
        try {
            Database from("sqlite3://" + file);
            const bool areNumbered = HasOldItemTable(from);
            for (const Table& table : Tables) {
                const bool isThere = !from.Query<1>("SELECT name FROM sqlite_master WHERE name=:n", {table.Name}).empty();
                if (isThere)
                    isWhole = CopyReadableRows(from, to, table,
                                               areNumbered && table.Name == "items" ? OldItemColumns : table.Columns) &&
                              isWhole;
            }
        } catch (const DatabaseFault& fault) {
            if (fault.Cause != DatabaseFault::Kind::Damaged) throw;
            isWhole = false; // even the list of tables cannot be read, so nothing can be copied
        }
        for (const char* owner : {"credentials", "userdata", "statistics", "currencies", "items"})
            to.Execute(std::string("INSERT INTO accounts(id) SELECT DISTINCT account FROM ") + owner +
                       " WHERE account IS NOT NULL ON CONFLICT DO NOTHING");
        RepairNumbers(to);
        to.Commit();
        const auto rescued = to.Query<1>("SELECT id FROM accounts");
        PendingUserMessage =
            rescued.empty() ? "The file with your account could not be read. It was set aside, and you begin anew."
            : isWhole       ? "The file with your account was damaged. Everything in it could be saved."
                      : "The file with your account was damaged. What could still be read was saved; something may be missing.";
    }
    const std::string aside = NameForDamagedFile(file);
    for (const char* part : {"-wal", "-shm", ""})
        // The write-ahead log belongs to the damaged file. SQLite would apply it to the new one.
        fs::rename(file + part, aside + part, ignored);
    fs::rename(fresh, file, ignored);
    OpenDatabase();
    // Accounts that have lost all their currencies get what a new account has.
    Data->Begin(true);
    for (const auto& [account] : Data->Query<1>("SELECT id FROM accounts WHERE id NOT IN (SELECT account FROM currencies)"))
        GrantNewAccountContent(account.Text());
    Data->Commit();
}
