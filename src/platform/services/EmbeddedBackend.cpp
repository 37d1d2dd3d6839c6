// The game's backend on board: SQLite keeps what belongs to players, content comes from assets/backend/ at every start.
#include <openssl/evp.h>
#include <sqlite3.h>

#include <filesystem>

#include "platform/accounts/DatedContent.h"
#include "platform/application/Application.h"
#include "platform/core/Describe.h"
#include "platform/services/ServiceHost.h"
#include "platform/storage/Storage.h"

namespace fs = std::filesystem;

DESCRIBE(CatalogueBundle, BundledItems, BundledVirtualCurrencies)
DESCRIBE(CatalogueRecord, ItemId, ItemClass, DisplayName, Description, CustomData, VirtualCurrencyPrices, Bundle, Uses)
DESCRIBE(OwnedItem, ItemId, ItemInstanceId, ItemClass, DisplayName, CatalogVersion, BundleParent, RemainingUses)
DESCRIBE(Belongings, Items, Currencies)
DESCRIBE(Rank, PlayerId, DisplayName, Value, Position)

struct NewAccountItem {
    std::string Catalogue = "Catalog", Item;
};
struct NewAccount {
    Amounts Currencies;
    std::vector<NewAccountItem> Items;
};
struct Rival { // a name on the leaderboards that comes with the game
    std::string Name;
    Amounts Statistics;
};
DESCRIBE(NewAccountItem, Catalogue, Item)
DESCRIBE(NewAccount, Currencies, Items)
DESCRIBE(Rival, Name, Statistics)

namespace {
struct Refusal { // ends a request: its transaction is taken back
    std::string Error, Message;
};

class Database {
public:
    explicit Database(const std::string& file) {
        const int state = sqlite3_open(file.c_str(), &Handle);
        Held.reset(Handle);
        if (state != SQLITE_OK) throw Failure();
        sqlite3_busy_timeout(Handle, 2000);
        for (const char* statement :
             {"PRAGMA journal_mode=WAL", "PRAGMA synchronous=NORMAL",
              "CREATE TABLE IF NOT EXISTS accounts(id TEXT PRIMARY KEY, name TEXT NOT NULL DEFAULT '')",
              "CREATE TABLE IF NOT EXISTS credentials(digest TEXT PRIMARY KEY, account TEXT NOT NULL)",
              "CREATE TABLE IF NOT EXISTS userdata(account TEXT, key TEXT, value TEXT, PRIMARY KEY(account, key))",
              "CREATE TABLE IF NOT EXISTS statistics(account TEXT, name TEXT, value INTEGER, PRIMARY KEY(account, name))",
              "CREATE TABLE IF NOT EXISTS currencies(account TEXT, code TEXT, amount INTEGER, PRIMARY KEY(account, code))",
              "CREATE TABLE IF NOT EXISTS items(instance INTEGER PRIMARY KEY AUTOINCREMENT, account TEXT, item TEXT, class TEXT, "
              "name TEXT, catalogue TEXT, parent TEXT, uses INTEGER)",
              "CREATE TABLE IF NOT EXISTS events(account TEXT, time INTEGER, name TEXT, body TEXT)"})
            Run(statement);
    }
    // One that cannot be read is set aside: the game goes on, and nothing is deleted.
    static std::unique_ptr<Database> OpenAt(const std::string& file) {
        try {
            return std::make_unique<Database>(file);
        } catch (const Refusal& refusal) {
            if (refusal.Error != Damaged) throw;
            std::error_code ignored;
            for (const char* part : {"", "-wal", "-shm"}) fs::rename(file + part, file + ".damaged" + part, ignored);
            Log::Write(LogLevel::Warning, "This device's accounts cannot be read; they are kept as " + file + ".damaged");
            return std::make_unique<Database>(file);
        }
    }

    using Value = std::variant<std::nullptr_t, int64_t, std::string>;
    // Every row's columns as texts; absent ones as nothing.
    using Row = std::vector<std::optional<std::string>>;
    std::vector<Row> Run(const std::string& text, const std::vector<Value>& values = {}) {
        sqlite3_stmt* statement = nullptr;
        if (sqlite3_prepare_v2(Handle, text.c_str(), -1, &statement, nullptr) != SQLITE_OK) throw Failure();
        const std::unique_ptr<sqlite3_stmt, decltype(&sqlite3_finalize)> held(statement, &sqlite3_finalize);
        for (int i = 0; i < static_cast<int>(values.size()); ++i) {
            if (const auto* number = std::get_if<int64_t>(&values[static_cast<size_t>(i)]))
                sqlite3_bind_int64(statement, i + 1, *number);
            else if (const auto* word = std::get_if<std::string>(&values[static_cast<size_t>(i)]))
                sqlite3_bind_text(statement, i + 1, word->data(), static_cast<int>(word->size()), SQLITE_TRANSIENT);
            else
                sqlite3_bind_null(statement, i + 1);
        }
        std::vector<Row> rows;
        int state;
        while ((state = sqlite3_step(statement)) == SQLITE_ROW) {
            Row& row = rows.emplace_back();
            for (int i = 0; i < sqlite3_column_count(statement); ++i) {
                const auto* word = reinterpret_cast<const char*>(sqlite3_column_text(statement, i));
                row.push_back(word ? std::optional(std::string(word, static_cast<size_t>(sqlite3_column_bytes(statement, i))))
                                   : std::nullopt);
            }
        }
        if (state != SQLITE_DONE) throw Failure();
        return rows;
    }
    int Changes() const { return sqlite3_changes(Handle); }

private:
    static constexpr const char* Damaged = "Damaged";
    Refusal Failure() const {
        const int code = sqlite3_errcode(Handle);
        return {code == SQLITE_NOTADB || code == SQLITE_CORRUPT ? Damaged : "Unavailable", sqlite3_errmsg(Handle)};
    }
    struct Closing {
        void operator()(sqlite3* handle) const { sqlite3_close(handle); }
    };
    std::unique_ptr<sqlite3, Closing> Held;
    sqlite3* Handle = nullptr;
};

// A credential itself is kept nowhere but on its device.
std::string DigestOf(std::string_view secret) {
    std::array<unsigned char, EVP_MAX_MD_SIZE> digest;
    unsigned size = 0;
    EVP_Digest(secret.data(), secret.size(), digest.data(), &size, EVP_sha256(), nullptr);
    std::string text;
    for (unsigned i = 0; i < size; ++i) {
        text += "0123456789abcdef"[digest[i] >> 4];
        text += "0123456789abcdef"[digest[i] & 15];
    }
    return text;
}

template <class T> T Content(const std::string& path) {
    const auto record = Load<T>("backend/" + path);
    return record ? *record : T{};
}
std::vector<CatalogueRecord> RecordsIn(const std::string& path) {
    std::vector<CatalogueRecord> records;
    const auto text = Load<std::string>("backend/" + path);
    for (const std::string& item : JsonItems(text ? *text : "")) {
        CatalogueRecord record;
        std::string error;
        if (ReadJson(item, record, &error) && !record.ItemId.empty())
            records.push_back(std::move(record));
        else
            Log::Write(LogLevel::Error, "backend/" + path + ", \"" + record.ItemId + "\": " + error);
    }
    return records;
}

class EmbeddedBackend : public Backend {
public:
    Reply<std::string> SignIn(std::string device) override {
        return Ask<std::string>("SignIn", false, [this, device] {
            if (device.empty()) throw Refusal{"InvalidParams", "a device must name itself"};
            const std::string digest = DigestOf(device);
            const auto known = Data().Run("SELECT account FROM credentials WHERE digest=?", {digest});
            const std::string account = known.empty() ? Create(digest) : *known[0][0];
            Account = account;
            return account;
        });
    }
    Reply<> Link(std::string device) override {
        return Ask<Nothing>("Link", true, [this, device] {
            const std::string digest = DigestOf(device);
            const auto known = Data().Run("SELECT account FROM credentials WHERE digest=?", {digest});
            if (!known.empty() && *known[0][0] != Account)
                throw Refusal{"LinkedAccountAlreadyClaimed", "this account has a player already"};
            Data().Run("INSERT OR IGNORE INTO credentials VALUES(?,?)", {digest, Account});
            return Nothing();
        });
    }
    Reply<> SetDisplayName(std::string name) override {
        return Ask<Nothing>("SetDisplayName", true, [this, name] {
            Data().Run("UPDATE accounts SET name=? WHERE id=?", {name, Account});
            return Nothing();
        });
    }
    Reply<DateTime> Now() override {
        return Ask<DateTime>("Now", false, [] { return DateTime::Utc(); });
    }

    Reply<Texts> TitleData() override {
        return Ask<Texts>("TitleData", true, [] {
            Texts texts;
            std::error_code ignored;
            for (const auto& file : fs::directory_iterator(fs::path(Assets::Folder()) / "backend/title", ignored))
                if (auto text = Assets::ReadFile(file.path().string())) {
                    while (!text->empty() && text->back() == '\n') text->pop_back();
                    try {
                        texts[file.path().stem().string()] = DatedContent::At(DateTime::Utc(), *text);
                    } catch (const std::runtime_error& problem) {
                        Log::Write(LogLevel::Error, file.path().string() + ": " + problem.what());
                    }
                }
            return texts;
        });
    }
    Reply<Texts> UserData(std::vector<std::string> keys) override {
        return Ask<Texts>("UserData", true, [this, keys] {
            Texts texts;
            for (const auto& row : Data().Run("SELECT key, value FROM userdata WHERE account=?", {Account}))
                if (keys.empty() || std::find(keys.begin(), keys.end(), *row[0]) != keys.end())
                    texts[*row[0]] = row[1].value_or("");
            return texts;
        });
    }
    Reply<> SetUserData(Texts pairs) override {
        return Ask<Nothing>("SetUserData", true, [this, pairs] {
            for (const auto& [key, value] : pairs)
                Data().Run("INSERT OR REPLACE INTO userdata VALUES(?,?,?)", {Account, key, value});
            return Nothing();
        });
    }
    Reply<Amounts> Statistics(std::vector<std::string> names) override {
        return Ask<Amounts>("Statistics", true, [this, names] {
            Amounts amounts;
            for (const auto& row : Data().Run("SELECT name, value FROM statistics WHERE account=?", {Account}))
                if (names.empty() || std::find(names.begin(), names.end(), *row[0]) != names.end())
                    amounts[*row[0]] = std::stoi(*row[1]);
            return amounts;
        });
    }
    Reply<> SetStatistics(Amounts values) override {
        return Ask<Nothing>("SetStatistics", true, [this, values] {
            for (const auto& [name, value] : values)
                Data().Run("INSERT OR REPLACE INTO statistics VALUES(?,?,?)", {Account, name, static_cast<int64_t>(value)});
            return Nothing();
        });
    }
    Reply<std::vector<Rank>> Leaderboard(std::string statistic, int from, int count) override {
        return Ask<std::vector<Rank>>("Leaderboard", true, [=, this] { return Part(Ranks(statistic), from, count); });
    }
    Reply<std::vector<Rank>> LeaderboardAroundMe(std::string statistic, int count) override {
        return Ask<std::vector<Rank>>("LeaderboardAroundMe", true, [=, this] {
            const auto ranks = Ranks(statistic);
            const auto mine =
                std::find_if(ranks.begin(), ranks.end(), [&](const Rank& rank) { return rank.PlayerId == Account; });
            return Part(ranks, mine == ranks.end() ? 0 : static_cast<int>(mine - ranks.begin()) - count / 2, count);
        });
    }

    Reply<std::vector<CatalogueRecord>> Catalogue(std::string name) override {
        return Ask<std::vector<CatalogueRecord>>("Catalogue", true, [name] { return RecordsIn("catalogues/" + name); });
    }
    Reply<std::vector<CatalogueRecord>> Store(std::string store, std::string) override {
        return Ask<std::vector<CatalogueRecord>>("Store", true, [store] { return RecordsIn("stores/" + store); });
    }
    Reply<> Buy(std::string catalogue, std::string item, std::string currency, int price, std::string) override {
        return Ask<Nothing>("Buy", true, [=, this] {
            if (price < 0) throw Refusal{"InvalidParams", "a price cannot be negative"};
            if (currency != "FA") Change(currency, -price); // free grants cost nothing, whatever price they name
            Grant(catalogue, item, "", 0);
            return Nothing();
        });
    }
    Reply<Belongings> Inventory() override {
        return Ask<Belongings>("Inventory", true, [this] {
            Belongings owned;
            for (const auto& row : Data().Run(
                     "SELECT instance, item, class, name, catalogue, parent, uses FROM items WHERE account=? ORDER BY instance",
                     {Account}))
                owned.Items.push_back({*row[1], *row[0], row[2].value_or(""), row[3].value_or(""), row[4].value_or(""),
                                       row[5].value_or(""), row[6] ? std::optional(std::stoi(*row[6])) : std::nullopt});
            for (const auto& row : Data().Run("SELECT code, amount FROM currencies WHERE account=?", {Account}))
                owned.Currencies[*row[0]] = std::stoi(*row[1]);
            return owned;
        });
    }
    Reply<> Consume(std::string instance, int uses) override {
        return Ask<Nothing>("Consume", true, [=, this] {
            if (uses <= 0) throw Refusal{"InvalidParams", "nothing to consume"};
            Data().Run("UPDATE items SET uses=uses-? WHERE account=? AND instance=? AND uses>=?",
                       {static_cast<int64_t>(uses), Account, instance, static_cast<int64_t>(uses)});
            if (Data().Changes() == 0) throw Refusal{"ItemNotFound", "the player has no such item with so many uses"};
            Data().Run("DELETE FROM items WHERE account=? AND instance=? AND uses=0", {Account, instance});
            return Nothing();
        });
    }
    Reply<> ChangeCurrency(std::string code, int amount) override {
        return Ask<Nothing>("ChangeCurrency", true, [=, this] {
            Change(code, amount);
            return Nothing();
        });
    }
    Reply<> WriteEvent(std::string name, std::string body) override {
        return Ask<Nothing>("WriteEvent", true, [=, this] {
            Data().Run("INSERT INTO events VALUES(?,?,?,?)", {Account, DateTime::Utc().Seconds, name, body});
            Data().Run("DELETE FROM events WHERE rowid <= (SELECT MAX(rowid) FROM events) - 2000"); // nobody collects them here
            return Nothing();
        });
    }

private:
    std::string Account, Place;
    std::unique_ptr<Database> Opened;

    Database& Data() {
        if (!Opened || Place != DataFolder::Place()) {
            Place = DataFolder::Place();
            std::error_code ignored;
            fs::create_directories(Place, ignored);
            Opened = Database::OpenAt(Place + "/backend.sqlite");
        }
        return *Opened;
    }

    // Each request is one transaction, carried out when its answer is due.
    template <class T> Reply<T> Ask(const char* name, bool needsAccount, std::function<T()> work) {
        return ServiceHost::Answering<T>([this, name, needsAccount, work]() -> Answer<T> {
            try {
                if (BackendFault)
                    if (const auto fault = BackendFault(name)) throw Refusal{*fault, "the service does not answer"};
                if (needsAccount && Account.empty()) throw Refusal{"NotSignedIn", "sign in first"};
                Data().Run("BEGIN IMMEDIATE");
                try {
                    Answer<T> answer{work(), {}, {}};
                    Data().Run("COMMIT");
                    return answer;
                } catch (...) {
                    Data().Run("ROLLBACK");
                    throw;
                }
            } catch (const Refusal& refusal) { return {{}, refusal.Error, refusal.Message}; }
        });
    }

    std::string Create(const std::string& digest) {
        std::string id;
        for (const char byte : RandomBytes(8)) {
            id += "0123456789ABCDEF"[static_cast<unsigned char>(byte) >> 4];
            id += "0123456789ABCDEF"[static_cast<unsigned char>(byte) & 15];
        }
        const std::string before = std::exchange(Account, id);
        try {
            Data().Run("INSERT INTO accounts(id) VALUES(?)", {id});
            Data().Run("INSERT INTO credentials VALUES(?,?)", {digest, id});
            const auto given = Content<NewAccount>("new_account");
            for (const auto& [code, amount] : given.Currencies) Change(code, amount);
            for (const NewAccountItem& item : given.Items) Grant(item.Catalogue, item.Item, "", 0);
        } catch (...) {
            Account = before;
            throw;
        }
        return id;
    }

    void Change(const std::string& code, int64_t amount) {
        const auto rows = Data().Run("SELECT amount FROM currencies WHERE account=? AND code=?", {Account, code});
        const int64_t balance = (rows.empty() ? 0 : std::stoll(*rows[0][0])) + amount;
        if (balance < 0) throw Refusal{"InsufficientFunds", "the balance is too small"};
        Data().Run("INSERT OR REPLACE INTO currencies VALUES(?,?,?)", {Account, code, std::min<int64_t>(balance, INT32_MAX)});
    }

    void Grant(const std::string& catalogue, const std::string& item, const std::string& parent, int depth) {
        const auto records = RecordsIn("catalogues/" + catalogue);
        const auto found =
            std::find_if(records.begin(), records.end(), [&](const CatalogueRecord& record) { return record.ItemId == item; });
        if (found == records.end()) throw Refusal{"ItemNotFound", "there is no item " + item + " in " + catalogue};
        if (depth > 8) throw Refusal{"InvalidParams", "the item " + item + " contains itself"};
        if (!found->Uses || *found->Uses > 0)
            Data().Run("INSERT INTO items(account, item, class, name, catalogue, parent, uses) VALUES(?,?,?,?,?,?,?)",
                       {Account, found->ItemId, found->ItemClass, found->DisplayName, catalogue, parent,
                        found->Uses ? Database::Value(static_cast<int64_t>(*found->Uses)) : nullptr});
        for (const auto& [code, amount] : found->Bundle.BundledVirtualCurrencies) Change(code, amount);
        for (const std::string& inner : found->Bundle.BundledItems) Grant(catalogue, inner, item, depth + 1);
    }

    std::vector<Rank> Ranks(const std::string& statistic) {
        std::vector<Rank> ranks;
        for (const auto& row : Data().Run(
                 "SELECT account, accounts.name, value FROM statistics JOIN accounts ON id=account WHERE statistics.name=?",
                 {statistic}))
            ranks.push_back({*row[0], row[1].value_or(""), std::stoi(*row[2]), 0});
        const auto rivals = Load<std::string>("backend/rivals");
        for (const std::string& text : JsonItems(rivals ? *rivals : ""))
            if (Rival rival; ReadJson(text, rival) && rival.Statistics.contains(statistic))
                ranks.push_back({"rival-" + rival.Name, rival.Name, rival.Statistics[statistic], 0});
        std::sort(ranks.begin(), ranks.end(),
                  [](const Rank& a, const Rank& b) { return std::tie(b.Value, a.PlayerId) < std::tie(a.Value, b.PlayerId); });
        for (size_t i = 0; i < ranks.size(); ++i) ranks[i].Position = static_cast<int>(i);
        return ranks;
    }
    static std::vector<Rank> Part(const std::vector<Rank>& ranks, int from, int count) {
        const int size = static_cast<int>(ranks.size()), first = std::clamp(from, 0, size),
                  last = std::clamp(first + std::max(0, count), first, size);
        return {ranks.begin() + first, ranks.begin() + last};
    }
};
} // namespace

template <> std::shared_ptr<Backend> MakeService<Backend>() { return std::make_shared<EmbeddedBackend>(); }
