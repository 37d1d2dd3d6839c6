#include "platform/accounts/Accounts.h"

#include <openssl/evp.h>
#include <openssl/rand.h>

#include <filesystem>
#include <fstream>
#include <nlohmann/json.hpp>

#include "platform/accounts/ContentDateResolver.h"
#include "platform/accounts/Database.h"
#include "platform/accounts/PlayerName.h"

namespace fs = std::filesystem;
using Json = nlohmann::ordered_json;
using Values = Database::Values;

namespace {
constexpr size_t MaxUserDataSize = 500'000;

std::string EncodeHex(std::span<const unsigned char> bytes) {
    std::string text;
    for (const unsigned char byte : bytes) {
        text += "0123456789ABCDEF"[byte >> 4];
        text += "0123456789ABCDEF"[byte & 15];
    }
    return text;
}
std::string RandomId() {
    std::array<unsigned char, 16> bytes;
    if (RAND_bytes(bytes.data(), bytes.size()) != 1) throw std::runtime_error("there are no random numbers");
    return EncodeHex(bytes);
}
// Returns the same id for the same credential, so that saves of the player still match if the account has to be created again.
std::string DeriveAccountId(const std::string& credential) {
    const std::string text = "account of " + credential;
    std::array<unsigned char, EVP_MAX_MD_SIZE> digest;
    EVP_Digest(text.data(), text.size(), digest.data(), nullptr, EVP_sha256(), nullptr);
    return EncodeHex(std::span(digest).first(8));
}

Json ReadJsonFile(const fs::path& file) {
    std::ifstream in(file);
    return Json::parse(in, nullptr, false);
}
Amounts ReadAmounts(const Json& json, const char* name) {
    Amounts amounts;
    if (const auto found = json.find(name); found != json.end())
        for (const auto& [code, amount] : found->items()) amounts[code] = amount.get<int>();
    return amounts;
}
CatalogueRecord ReadCatalogueRecord(const Json& json) {
    const auto text = [&](const char* name) {
        const auto found = json.find(name);
        return found == json.end() ? "" : found->is_string() ? found->get<std::string>() : found->dump();
    };
    CatalogueRecord record{
        text("ItemId"), text("ItemClass"), text("DisplayName"), text("Description"), text("CustomData"), {}, {}, {}};
    if (record.ItemId.empty()) throw std::runtime_error("an item without \"ItemId\"");
    record.VirtualCurrencyPrices = ReadAmounts(json, "VirtualCurrencyPrices");
    if (const auto bundle = json.find("Bundle"); bundle != json.end()) {
        record.Bundle.BundledVirtualCurrencies = ReadAmounts(*bundle, "BundledVirtualCurrencies");
        if (const auto items = bundle->find("BundledItems"); items != bundle->end())
            record.Bundle.BundledItems = items->get<std::vector<std::string>>();
    }
    if (const auto uses = json.find("Uses"); uses != json.end() && !uses->is_null()) record.Uses = uses->get<int>();
    return record;
}
} // namespace

Accounts::Accounts(std::string database, std::string content, std::function<void(const std::string&)> report)
    : DatabaseAddress(std::move(database)), ContentFolder(std::move(content)), Report(std::move(report)) {}
Accounts::~Accounts() = default;

// --- Requests

// Runs the work as one transaction. If the database file is damaged, it is replaced by a copy of everything that can still be
// read, and the work runs again.
void Accounts::RunInTransaction(const std::function<void()>& work, bool isLasting) {
    std::string damage;
    for (int tries = 0;; ++tries) {
        try {
            if (!damage.empty()) RescueDatabase(std::exchange(damage, ""));
            if (!Data) OpenDatabase();
            Data->Begin(isLasting);
            work();
            return Data->Commit();
        } catch (const DatabaseFault& fault) {
            if (Data) Data->Rollback();
            using enum DatabaseFault::Kind;
            if (fault.Cause == Damaged && tries == 0) {
                damage = fault.what();
                continue;
            }
            if (fault.Cause == Unreachable) Data.reset(); // drops the connection, so that the next request opens a new one
            Report(std::string("Accounts: ") + fault.what());
            throw RequestRefusedError{fault.Cause == DiskFull   ? "NoRoom"
                                      : fault.Cause == ReadOnly ? "ReadOnly"
                                                                : "Unavailable",
                                      fault.what()};
        } catch (...) {
            if (Data) Data->Rollback();
            throw;
        }
    }
}
bool Accounts::ClaimIdempotencyKey(const std::string& account, const std::string& once) {
    if (once.empty()) return true;
    // Removes old keys on about every 256th call only, so that payments stay fast.
    if (RandomId().starts_with("00")) {
        Data->Execute("DELETE FROM requests WHERE account=:a AND time<:t", {account, CurrentUnixSeconds() - 90 * 86400});
        Data->Execute("DELETE FROM requests WHERE account=:a AND time<(SELECT time FROM requests WHERE account=:b ORDER BY time "
                      "DESC LIMIT 1 OFFSET 5000)",
                      {account, account}); // keeps the latest 5,000 keys, so that an account cannot fill the disk
    }
    return Data->Execute("INSERT INTO requests(account, once, time) VALUES(:a,:o,:t) ON CONFLICT DO NOTHING",
                         {account, once, CurrentUnixSeconds()}) > 0;
}

std::string Accounts::SignIn(const std::string& credential) {
    if (credential.empty()) throw RequestRefusedError{"InvalidParams", "a device must name itself"};
    std::string account;
    RunInTransaction(
        [&] {
            if (const auto known = Data->Query<1>("SELECT account FROM credentials WHERE digest=:d", {credential});
                !known.empty()) {
                account = known[0][0].Text();
                return;
            }
            account = DeriveAccountId(credential);
            const auto hasOwner = [&] {
                return !Data->Query<1>("SELECT digest FROM credentials WHERE account=:a", {account}).empty();
            };
            while (hasOwner()) account = RandomId().substr(0, 16);
            // An account without credentials can only come from a damaged file on the player's own device. It belongs to the
            // player who signs in now.
            if (!DailyEarningLimits && Data->IsSQLite())
                if (const auto lost = Data->Query<1>("SELECT id FROM accounts WHERE id NOT IN (SELECT account FROM credentials)");
                    lost.size() == 1)
                    account = lost[0][0].Text();
            const bool isNew = Data->Execute("INSERT INTO accounts(id) VALUES(:i) ON CONFLICT DO NOTHING", {account}) > 0;
            Data->Execute("INSERT INTO credentials(digest, account) VALUES(:d,:a)", {credential, account});
            if (isNew) GrantNewAccountContent(account);
        },
        true);
    return account;
}
void Accounts::Link(const std::string& account, const std::string& credential) {
    RunInTransaction(
        [&] {
            const auto known = Data->Query<1>("SELECT account FROM credentials WHERE digest=:d", {credential});
            if (!known.empty() && known[0][0].Text() != account)
                throw RequestRefusedError{"LinkedAccountAlreadyClaimed", "this account has a player already"};
            Data->Execute("INSERT INTO credentials(digest, account) VALUES(:d,:a) ON CONFLICT DO NOTHING", {credential, account});
        },
        true);
}
bool Accounts::HasRoomFor(const std::string& credential) {
    if (!Data || !Data->IsSQLite()) return true;
    std::error_code ignored;
    const fs::path file = Data->File();
    // In bytes. While the accounts themselves are small, a disk that is small, or full of other things, is good enough for them.
    const uintmax_t reserve = std::min<uintmax_t>(200 << 20, fs::file_size(file, ignored)),
                    available = fs::space(file.parent_path(), ignored).available;
    // There is room again when twice as much is free. Otherwise the log would tell of both again and again.
    const bool isFull = available <= (IsDiskNearlyFull ? 2 * reserve : reserve);
    if (isFull != std::exchange(IsDiskNearlyFull, isFull))
        Report(isFull ? "The disk is nearly full: only players of earlier days can play. ./serve --help tells what to do"
                      : "The disk has room for new players again");
    if (!isFull) return true;
    bool isKnown = false;
    RunInTransaction([&] {
        isKnown = !Data->Query<1>("SELECT once FROM credentials JOIN requests USING(account) WHERE digest=:d AND time<:t LIMIT 1",
                                  {credential, CurrentUnixSeconds() - 86400})
                       .empty();
    });
    return isKnown;
}
void Accounts::SetDisplayName(const std::string& account, const std::string& name) {
    const std::string shown = CleanName(name);
    if (shown.empty()) throw RequestRefusedError{"InvalidParams", "there is nothing to read in this name"};
    RunInTransaction([&] { Data->Execute("UPDATE accounts SET name=:n WHERE id=:i", {shown, account}); });
}

// Uses this machine's clock, which may be wrong on a player's device. Daily rewards have the date in their idempotency key, so a
// wrong date that is corrected later pays nothing twice.
long long Accounts::CurrentUnixSeconds() { return DateTime::Utc().Seconds; }
DateTime Accounts::Now() { return {CurrentUnixSeconds()}; }

std::string Accounts::ReadFileAndResolveDates(const std::string& file) {
    std::ifstream in(file, std::ios::binary);
    std::string text(std::istreambuf_iterator<char>(in), {});
    while (!text.empty() && text.back() == '\n') text.pop_back();
    return ContentDateResolver::ExpandRepeatedDates(Now(), text);
}
Texts Accounts::TitleData() {
    Texts texts;
    std::error_code ignored;
    for (const auto& file : fs::directory_iterator(fs::path(ContentFolder) / "title", ignored)) try {
            texts[file.path().stem().string()] = ReadFileAndResolveDates(file.path());
        } catch (const std::runtime_error& problem) { Report(file.path().string() + ": " + problem.what()); }
    return texts;
}
std::string Accounts::TitleDataText(const std::string& key) {
    return ReadFileAndResolveDates(fs::path(ContentFolder) / "title" / (key + ".json"));
}
Texts Accounts::UserData(const std::string& account, const std::vector<std::string>& keys) {
    Texts texts;
    RunInTransaction([&] {
        texts.clear();
        for (const auto& [key, value] : Data->Query<2>("SELECT key, value FROM userdata WHERE account=:a", {account}))
            if (keys.empty() || std::ranges::find(keys, key.Text()) != keys.end()) texts[key.Text()] = value.Text();
    });
    return texts;
}
void Accounts::WriteUserData(const std::string& account, const Texts& pairs) {
    for (const auto& [key, value] : pairs)
        Data->Execute("INSERT INTO userdata(account, key, value) VALUES(:a,:k,:v) ON CONFLICT(account, key) DO UPDATE SET "
                      "value=excluded.value",
                      {account, key, value});
    if (!DailyEarningLimits || pairs.empty()) return;
    size_t size = 0; // in bytes; all data of an account must fit into one response
    for (const auto& [key, value] : Data->Query<2>("SELECT key, value FROM userdata WHERE account=:a", {account}))
        // 100 bytes are added for each pair, so that nobody can store millions of tiny ones
        size += key.Text().size() + value.Text().size() + 100;
    if (size > MaxUserDataSize) throw RequestRefusedError{"TooMuch", "an account holds no more than this"};
}
void Accounts::SetUserData(const std::string& account, const Texts& pairs) {
    RunInTransaction([&] {
        if (const auto number = pairs.find(SaveNumberKey); number != pairs.end()) { // older versions of the game send none
            // Writes before it reads, so that of two saves at the same time the second one sees the number of the first.
            Data->Execute("INSERT INTO userdata(account, key, value) VALUES(:a,:k,'0') ON CONFLICT(account, key) DO UPDATE SET "
                          "value=userdata.value",
                          {account, SaveNumberKey});
            const long long given = std::atoll(number->second.c_str()),
                            known = Data->Query<1>("SELECT value FROM userdata WHERE account=:a AND key=:k",
                                                   {account, SaveNumberKey})[0][0]
                                        .Number();
            if (given == known) return; // this save has been carried out already
            if (given < known) throw RequestRefusedError{"Outdated", std::to_string(known)};
        }
        WriteUserData(account, pairs);
    });
}
Amounts Accounts::Statistics(const std::string& account, const std::vector<std::string>& names) {
    Amounts amounts;
    RunInTransaction([&] {
        amounts.clear();
        for (const auto& [name, value] : Data->Query<2>("SELECT name, value FROM statistics WHERE account=:a", {account}))
            if (names.empty() || std::ranges::find(names, name.Text()) != names.end()) amounts[name.Text()] = value.ToInt();
    });
    return amounts;
}
void Accounts::SetStatistics(const std::string& account, const Amounts& values) {
    RunInTransaction([&] {
        for (const auto& [name, value] : values)
            Data->Execute(
                "INSERT INTO statistics(account, name, value) VALUES(:a,:n,:v) ON CONFLICT(account, name) DO UPDATE SET "
                "value=excluded.value",
                {account, name, value});
    });
}

void Accounts::SetStatisticWithDailyLimit(const std::string& account, const std::string& name, int value, int dailyLimit,
                                          int unit) {
    RunInTransaction([&] {
        const auto known = Data->Query<1>("SELECT value FROM statistics WHERE account=:a AND name=:n", {account, name});
        const auto units = [unit](long long amount) { return (amount + unit / 2) / unit; };
        const long long now = units(value), old = known.empty() ? 0 : units(known[0][0].ToInt());
        const long long counted = now > old ? old + ConsumeDailyLimit(account, "statistic " + name, now - old, dailyLimit) : now;
        Data->Execute("INSERT INTO statistics(account, name, value) VALUES(:a,:n,:v) ON CONFLICT(account, name) DO UPDATE SET "
                      "value=excluded.value",
                      {account, name, value + (counted - now) * unit});
    });
}

// --- Daily limits

// Adds the amount to what the account has earned today, as far as the limit allows, and returns the part that was added. A
// negative amount makes room in the limit again.
long long Accounts::ConsumeDailyLimit(const std::string& account, const std::string& what, long long amount,
                                      long long dailyLimit) {
    const long long today = CurrentUnixSeconds() / 86400;
    Data->Execute("INSERT INTO earned(account, what, day, amount) VALUES(:a,:w,:d,0) ON CONFLICT(account, what) DO UPDATE SET "
                  "amount=CASE WHEN earned.day=excluded.day THEN earned.amount ELSE 0 END, day=excluded.day",
                  {account, what, today});
    const long long before =
        Data->Query<1>("SELECT amount FROM earned WHERE account=:a AND what=:w", {account, what})[0][0].Number();
    const long long taken = std::clamp(amount, -before, std::max(0LL, dailyLimit - before));
    Data->Execute("UPDATE earned SET amount=:n WHERE account=:a AND what=:w", {before + taken, account, what});
    return taken;
}
void Accounts::EnforceDailyCurrencyLimit(const std::string& account, const std::string& code, long long amount) {
    if (!DailyEarningLimits) return;
    const auto known = DailyEarningLimits->Currencies.find(code);
    if (known == DailyEarningLimits->Currencies.end()) throw RequestRefusedError{"InvalidParams", "there is no such currency"};
    if (ConsumeDailyLimit(account, "currency " + code, amount, known->second) < amount)
        throw RequestRefusedError{"TooMuch", "nobody earns so much in a day"};
}

// --- Leaderboards

const std::vector<Accounts::LeaderboardBot>& Accounts::LoadLeaderboardBots() {
    if (!LeaderboardBots) {
        LeaderboardBots.emplace();
        if (const fs::path file = fs::path(ContentFolder) / "rivals.json"; fs::exists(file))
            for (const Json& rival : ReadJsonFile(file))
                LeaderboardBots->push_back({rival.value("Name", ""), ReadAmounts(rival, "Statistics")});
    }
    return *LeaderboardBots;
}
std::vector<Rank> Accounts::ReadRanks(const std::string& statistic, int from, int count) {
    std::vector<Rank> ranks;
    for (const LeaderboardBot& rival : LoadLeaderboardBots())
        if (const auto value = rival.Statistics.find(statistic); value != rival.Statistics.end())
            ranks.push_back({"rival-" + rival.Name, rival.Name, value->second, 0});
    const int skipped = std::max(0, from - static_cast<int>(ranks.size())), last = from + std::min(count, 1000);
    // Adds the names last, because it takes much longer to skip ranks that have theirs already.
    for (const auto& [account, name, value] : Data->Query<3>(
             "SELECT account, accounts.name, value FROM (SELECT account, value FROM statistics WHERE name=:s ORDER BY value "
             "DESC, account LIMIT :l OFFSET :o) AS board JOIN accounts ON id=account",
             {statistic, last - skipped, skipped}))
        ranks.push_back({account.Text(), CleanName(name.Text()), value.ToInt(), 0});
    std::ranges::stable_sort(
        ranks, [](const Rank& a, const Rank& b) { return std::tie(b.Value, a.PlayerId) < std::tie(a.Value, b.PlayerId); });
    for (size_t i = 0; i < ranks.size(); ++i) ranks[i].Position = skipped + static_cast<int>(i);
    std::erase_if(ranks, [&](const Rank& rank) { return rank.Position < from || rank.Position >= last; });
    return ranks;
}
std::vector<Rank> Accounts::Leaderboard(const std::string& statistic, int from, int count) {
    std::vector<Rank> ranks;
    if (count > 0) RunInTransaction([&] { ranks = ReadRanks(statistic, std::clamp(from, 0, INT32_MAX / 2), count); });
    return ranks;
}
std::vector<Rank> Accounts::LeaderboardAround(const std::string& account, const std::string& statistic, int count) {
    std::vector<Rank> ranks;
    if (count > 0)
        RunInTransaction([&] {
            int above = 0;
            if (const auto mine =
                    Data->Query<1>("SELECT value FROM statistics WHERE name=:n AND account=:a", {statistic, account});
                !mine.empty()) {
                const int value = mine[0][0].ToInt();
                above =
                    Data->Query<1>("SELECT COUNT(*) FROM statistics WHERE name=:n AND (value>:v OR (value=:w AND account<:a))",
                                   {statistic, value, value, account})[0][0]
                        .ToInt();
                for (const LeaderboardBot& rival : LoadLeaderboardBots())
                    if (const auto theirs = rival.Statistics.find(statistic); theirs != rival.Statistics.end())
                        above += std::pair(-theirs->second, "rival-" + rival.Name) < std::pair(-value, account);
            }
            ranks = ReadRanks(statistic, std::max(0, above - count / 2), count);
        });
    return ranks;
}

// --- Items and stores

namespace {
// An offer may have a first date, a last date, both or none.
bool IsOfferAvailable(const Json& item, DateTime now) {
    const auto moment = [](const Json& in, const char* key) {
        return DateTime::Parse(in.is_object() ? in.value(key, "") : "", "dd-MM-yyyy HH:mm:ss");
    };
    const auto begins = moment(item, "Begins"), ends = moment(item.value("CustomData", Json::object()), "Ends");
    return !(begins && now < *begins) && !(ends && now >= *ends);
}
} // namespace

const std::vector<CatalogueRecord>& Accounts::LoadCatalogue(const std::string& folder, const std::string& name) {
    const auto isPlain = [](char letter) { return std::isalnum(static_cast<unsigned char>(letter)) || letter == '_'; };
    if (name.empty() || !std::ranges::all_of(name, isPlain))
        throw RequestRefusedError{"InvalidParams", "there is no such catalogue"};
    const std::string file = folder + "/" + name + ".json";
    // Devices may send any name to a server, so unknown names are neither logged nor cached.
    if (DailyEarningLimits && !CachedCatalogues.contains(file) && !fs::exists(fs::path(ContentFolder) / file))
        throw RequestRefusedError{"InvalidParams", "there is no such catalogue"};
    const auto [shelf, isNew] = CachedCatalogues.try_emplace(file);
    // unlike a catalogue, a store has offers that depend on the date, so it cannot be cached
    const bool isDated = folder == "stores";
    if (!isNew && !isDated) return shelf->second;
    Json json = ReadJsonFile(fs::path(ContentFolder) / file);
    if (!json.is_array()) Report(file + " is missing, or is no list");
    shelf->second.clear();
    const DateTime now = isDated ? Now() : DateTime();
    const auto add = [&](const Json& item) {
        try {
            if (!isDated || IsOfferAvailable(item, now)) shelf->second.push_back(ReadCatalogueRecord(item));
        } catch (const std::exception& problem) { Report(file + ", " + item.dump().substr(0, 60) + ": " + problem.what()); }
    };
    try {
        if (isDated) json = Json::parse(ContentDateResolver::ExpandRepeatedDates(now, json.dump()));
    } catch (const std::exception& problem) { Report(file + ": " + problem.what()); }
    if (!json.is_array()) return shelf->second;
    for (const Json& item : json) {
        if (!item.is_array())
            add(item);
        else
            // an inner list has the offers for several days, as `ContentDateResolver` has chosen them
            for (const Json& offer : item) add(offer);
    }
    return shelf->second;
}
const CatalogueRecord& Accounts::FindItem(const std::string& folder, const std::string& name, const std::string& item) {
    const auto& shelf = LoadCatalogue(folder, name);
    const auto found = std::ranges::find(shelf, item, &CatalogueRecord::ItemId);
    if (found == shelf.end()) throw RequestRefusedError{"ItemNotFound", "there is no item " + item + " in " + name};
    return *found;
}
std::vector<CatalogueRecord> Accounts::Catalogue(const std::string& name) { return LoadCatalogue("catalogues", name); }
std::vector<CatalogueRecord> Accounts::Store(const std::string& name) { return LoadCatalogue("stores", name); }

void Accounts::Buy(const std::string& account, const std::string& catalogue, const std::string& item, const std::string& currency,
                   int price, const std::string& store, const std::string& once) {
    RunInTransaction(
        [&] {
            // First of all, because a sale may have ended since a request whose response was lost.
            if (!ClaimIdempotencyKey(account, once)) return;
            const CatalogueRecord& sold = FindItem("catalogues", catalogue, item);
            const Amounts& prices = (store.empty() ? sold : FindItem("stores", store, item)).VirtualCurrencyPrices;
            const auto asked = prices.find(currency);
            if (currency == "RM" || asked == prices.end() || asked->second != price || price < 0)
                throw RequestRefusedError{"WrongPrice", item + " is not sold for " + std::to_string(price) + " " + currency};
            if (!sold.Uses && OwnsPermanently(account, item))
                throw RequestRefusedError{"AlreadyOwned", "the player owns " + item + " already"};
            // "FA" is no currency: the item is free, or the player has watched an advert, which only the device knows.
            const bool isGift = currency == "FA";
            if (!isGift) ChangeBalance(account, currency, -static_cast<long long>(price));
            if (DailyEarningLimits) {
                const Amounts held = SumBundledCurrencies(catalogue, sold);
                for (const auto& [code, amount] : held)
                    // purchases count, too, because their price may have been paid with coins that were earned by cheating
                    EnforceDailyCurrencyLimit(account, code, amount);
                if (isGift && held.empty() &&
                    !ConsumeDailyLimit(account, "gift " + item, 1, DailyEarningLimits->MaxDailyClaimsPerFreeItem))
                    throw RequestRefusedError{"TooMuch", "nobody is given so much in a day"};
            }
            Grant(account, catalogue, sold, "");
        },
        true);
}
void Accounts::DeliverPurchase(const std::string& account, const std::string& product, const std::string& once) {
    const CatalogueRecord& sold = FindItem("catalogues", "Catalog", product);
    if (!sold.VirtualCurrencyPrices.contains("RM")) throw RequestRefusedError{"WrongPrice", product + " is not sold for money"};
    RunInTransaction(
        [&] {
            if (ClaimIdempotencyKey(account, once)) Grant(account, "Catalog", sold, "");
        },
        true);
}

Amounts Accounts::SumBundledCurrencies(const std::string& catalogue, const CatalogueRecord& item, int depth) {
    Amounts held = item.Bundle.BundledVirtualCurrencies;
    if (depth <= 8)
        for (const std::string& inner : item.Bundle.BundledItems)
            for (const auto& [code, amount] :
                 SumBundledCurrencies(catalogue, FindItem("catalogues", catalogue, inner), depth + 1))
                held[code] += amount;
    return held;
}
bool Accounts::OwnsPermanently(const std::string& account, const std::string& item) {
    return !Data->Query<1>("SELECT instance FROM items WHERE account=:a AND item=:i AND uses IS NULL", {account, item}).empty();
}
void Accounts::Grant(const std::string& account, const std::string& catalogue, const CatalogueRecord& item,
                     const std::string& parent, int depth) {
    if (depth > 8) throw RequestRefusedError{"InvalidParams", "the item " + item.ItemId + " contains itself"};
    if (item.Uses ? *item.Uses > 0 : !OwnsPermanently(account, item.ItemId)) {
        // The column `time` is no time: it numbers the items in the order in which the player got them.
        const auto latest = Data->Query<1>("SELECT MAX(time) FROM items WHERE account=:a", {account});
        Data->Execute("INSERT INTO items(instance, account, time, item, class, name, catalogue, parent, uses) "
                      "VALUES(:i,:a,:t,:m,:k,:n,:c,:p,:u)",
                      {RandomId(), account, latest[0][0].Number() + 1, item.ItemId, item.ItemClass, item.DisplayName, catalogue,
                       parent, item.Uses ? Database::Value(*item.Uses) : nullptr});
    }
    for (const auto& [code, amount] : item.Bundle.BundledVirtualCurrencies) ChangeBalance(account, code, amount);
    for (const std::string& inner : item.Bundle.BundledItems)
        Grant(account, catalogue, FindItem("catalogues", catalogue, inner), item.ItemId, depth + 1);
}
Belongings Accounts::Inventory(const std::string& account) {
    Belongings owned;
    RunInTransaction([&] {
        owned = {};
        for (const auto& [instance, item, kind, name, catalogue, parent, uses] :
             Data->Query<7>("SELECT instance, item, class, name, catalogue, parent, uses FROM items WHERE account=:a ORDER BY "
                            "time, instance",
                            {account}))
            owned.Items.push_back(
                {item.Text(), instance.Text(), kind.Text(), name.Text(), catalogue.Text(), parent.Text(), uses.ToOptionalInt()});
        for (const auto& [code, amount] : Data->Query<2>("SELECT code, amount FROM currencies WHERE account=:a", {account}))
            owned.Currencies[code.Text()] = amount.ToInt();
    });
    return owned;
}
void Accounts::ConsumeItem(const std::string& account, const std::string& instance, int uses) {
    if (uses <= 0) throw RequestRefusedError{"InvalidParams", "nothing to consume"};
    RunInTransaction(
        [&] {
            if (!Data->Execute("UPDATE items SET uses=uses-:n WHERE account=:a AND instance=:i AND uses>=:m",
                               {uses, account, instance, uses}))
                throw RequestRefusedError{"ItemNotFound", "the player has no such item with so many uses"};
            Data->Execute("DELETE FROM items WHERE account=:a AND instance=:i AND uses=0", {account, instance});
        },
        true);
}
void Accounts::ChangeCurrency(const std::string& account, const std::string& code, int amount,
                              const PaymentKeyAndUserData& payment) {
    RunInTransaction(
        [&] {
            if (!ClaimIdempotencyKey(account, payment.IdempotencyKey)) return;
            ChangeBalance(account, code, amount);
            // Also called for a match's entry fee: a negative amount makes room in the daily limit for the prize.
            EnforceDailyCurrencyLimit(account, code, amount);
            WriteUserData(account, payment.UserData);
        },
        true);
}
// Checks and changes the balance in one SQL statement, so that two requests at the same time cannot overwrite each other.
void Accounts::ChangeBalance(const std::string& account, const std::string& code, long long amount) {
    if (amount > 0)
        Data->Execute("INSERT INTO currencies(account, code, amount) VALUES(:a,:c,:n) ON CONFLICT(account, code) DO UPDATE SET "
                      "amount=CASE WHEN "
                      "currencies.amount > 2147483647-excluded.amount THEN 2147483647 ELSE "
                      "COALESCE(currencies.amount,0)+excluded.amount END",
                      {account, code, amount});
    else if (amount < 0 && !Data->Execute("UPDATE currencies SET amount=amount-:n WHERE account=:a AND code=:c AND amount>=:m",
                                          {-amount, account, code, -amount}))
        throw RequestRefusedError{"InsufficientFunds", "the balance is too small"};
}
void Accounts::StoreAnalyticsEvent(const std::string& account, const std::string& name, const std::string& body) {
    if (IsDiskNearlyFull) return; // the players' saves need the room
    RunInTransaction([&] {
        const long long now = CurrentUnixSeconds();
        Data->Execute("INSERT INTO events(account, time, name, body) VALUES(:a,:t,:n,:b)", {account, now, name, body});
        // Keeps only the latest events, because no other program collects them yet.
        Data->Execute("DELETE FROM events WHERE account=:a AND time<(SELECT time FROM events WHERE account=:b ORDER BY time DESC "
                      "LIMIT 1 OFFSET :o)",
                      {account, account, DailyEarningLimits ? 200 : 2000});
    });
}

Accounts::NewAccountContent Accounts::ReadNewAccountContent() const {
    NewAccountContent start;
    const Json json = ReadJsonFile(fs::path(ContentFolder) / "new_account.json");
    if (!json.is_object()) throw std::runtime_error("new_account.json is missing, or is no object");
    start.Currencies = ReadAmounts(json, "Currencies");
    if (const auto items = json.find("Items"); items != json.end())
        for (const Json& item : *items) start.Items.emplace_back(item.value("Catalogue", "Catalog"), item.value("Item", ""));
    return start;
}
void Accounts::GrantNewAccountContent(const std::string& account) {
    const NewAccountContent start = ReadNewAccountContent();
    for (const auto& [code, amount] : start.Currencies) ChangeBalance(account, code, amount);
    for (const auto& [catalogue, item] : start.Items) Grant(account, catalogue, FindItem("catalogues", catalogue, item), "");
}
