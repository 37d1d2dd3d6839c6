// The backend of a game without a server. Accounts are in the data folder, and the catalogues and other content in
// assets/backend/.
#include <openssl/evp.h>

#include "platform/accounts/Accounts.h"
#include "platform/application/Application.h"
#include "platform/assets/Assets.h"
#include "platform/core/Describe.h"
#include "platform/services/ServiceHost.h"
#include "platform/storage/Storage.h"

DESCRIBE(CatalogueBundle, BundledItems, BundledVirtualCurrencies)
DESCRIBE(CatalogueRecord, ItemId, ItemClass, DisplayName, Description, CustomData, VirtualCurrencyPrices, Bundle, Uses)
DESCRIBE(OwnedItem, ItemId, ItemInstanceId, ItemClass, DisplayName, CatalogVersion, BundleParent, RemainingUses)
DESCRIBE(Belongings, Items, Currencies)
DESCRIBE(Rank, PlayerId, DisplayName, Value, Position)

namespace {
// The database contains only the digest of a credential, so that nobody can sign in with a copy of the database.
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

class EmbeddedBackend : public Backend, public std::enable_shared_from_this<EmbeddedBackend> {
public:
    Reply<std::string> SignIn(std::string device) override {
        return Ask<std::string>("SignIn", false, [this, device] {
            // Without a credential, because the device could not save one: writing to the database fails as well, and its error
            // names the cause.
            if (device.empty()) Data().WriteEvent("", "SignIn", "");
            return Account = Data().SignIn(device.empty() ? "" : DigestOf(device));
        });
    }
    Reply<> Link(std::string device) override {
        return Tell("Link", [this, device] { Data().Link(Account, DigestOf(device)); });
    }
    Reply<> SetDisplayName(std::string name) override {
        return Tell("SetDisplayName", [this, name] { Data().SetDisplayName(Account, name); });
    }
    Reply<DateTime> Now() override {
        return Ask<DateTime>("Now", false, [this] { return Data().Now(); });
    }
    Reply<Texts> TitleData() override {
        return Ask<Texts>("TitleData", true, [this] { return Data().TitleData(); });
    }
    Reply<Texts> UserData(std::vector<std::string> keys) override {
        return Ask<Texts>("UserData", true, [this, keys] { return Data().UserData(Account, keys); });
    }
    Reply<> SetUserData(Texts pairs) override {
        return Tell("SetUserData", [this, pairs] { Data().SetUserData(Account, pairs); });
    }
    Reply<Amounts> Statistics(std::vector<std::string> names) override {
        return Ask<Amounts>("Statistics", true, [this, names] { return Data().Statistics(Account, names); });
    }
    Reply<> SetStatistics(Amounts values) override {
        return Tell("SetStatistics", [this, values] { Data().SetStatistics(Account, values); });
    }
    Reply<std::vector<Rank>> Leaderboard(std::string statistic, int from, int count) override {
        return Ask<std::vector<Rank>>("Leaderboard", true, [=, this] { return Data().Leaderboard(statistic, from, count); });
    }
    Reply<std::vector<Rank>> LeaderboardAroundMe(std::string statistic, int count) override {
        return Ask<std::vector<Rank>>("LeaderboardAroundMe", true,
                                      [=, this] { return Data().LeaderboardAround(Account, statistic, count); });
    }
    Reply<std::vector<CatalogueRecord>> Catalogue(std::string name) override {
        return Ask<std::vector<CatalogueRecord>>("Catalogue", true, [this, name] { return Data().Catalogue(name); });
    }
    Reply<std::vector<CatalogueRecord>> Store(std::string store, std::string) override {
        return Ask<std::vector<CatalogueRecord>>("Store", true, [this, store] { return Data().Store(store); });
    }
    Reply<> Buy(std::string catalogue, std::string item, std::string currency, int price, std::string store,
                std::string once) override {
        return Tell("Buy", [=, this] { Data().Buy(Account, catalogue, item, currency, price, store, once); });
    }
    Reply<> Deliver(std::string product, std::string once) override {
        return Tell("Deliver", [=, this] { Data().Deliver(Account, product, once); });
    }
    Reply<Belongings> Inventory() override {
        return Ask<Belongings>("Inventory", true, [this] { return Data().Inventory(Account); });
    }
    Reply<> Consume(std::string instance, int uses) override {
        return Tell("Consume", [=, this] { Data().Consume(Account, instance, uses); });
    }
    Reply<> ChangeCurrency(std::string code, int amount, Payment payment) override {
        return Tell("ChangeCurrency", [=, this] { Data().ChangeCurrency(Account, code, amount, payment); });
    }
    Reply<> WriteEvent(std::string name, std::string body) override {
        return Tell("WriteEvent", [=, this] { Data().WriteEvent(Account, name, body); });
    }
    std::string TakeNotice() override { return Opened ? Opened->TakeNotice() : ""; }

private:
    std::string Account, Place;
    std::unique_ptr<Accounts> Opened;

    Accounts& Data() {
        if (!Opened || Place != DataFolder::Place()) {
            Place = DataFolder::Place();
            Opened = std::make_unique<Accounts>("sqlite3://" + Place + "/backend.sqlite", Assets::Folder() + "/backend",
                                                [](const std::string& line) { Log::Write(LogLevel::Warning, line); });
        }
        return *Opened;
    }

    // Runs `work` when the response is due. Every request gets a response, even if `work` throws.
    template <class T> Reply<T> Ask(const char* name, bool needsAccount, std::function<T()> work) {
        return ServiceHost::Answering<T>([self = shared_from_this(), this, name, needsAccount, work]() -> Answer<T> {
            try {
                if (BackendFault)
                    if (const auto fault = BackendFault(name)) throw Refusal{*fault, "the service does not answer"};
                if (needsAccount && Account.empty()) throw Refusal{"NotSignedIn", "sign in first"};
                return {work(), {}, {}};
            } catch (const Refusal& refusal) {
                return {{}, refusal.Error, refusal.Message};
            } catch (const std::exception& problem) {
                Log::Write(LogLevel::Error, std::string(name) + ": " + problem.what());
                return {{}, "Unavailable", problem.what()};
            }
        });
    }
    Reply<> Tell(const char* name, std::function<void()> work) {
        return Ask<Nothing>(name, true, [work] {
            work();
            return Nothing();
        });
    }
};
} // namespace

Reply<std::string> Backend::ReportMatch(std::string, std::string) {
    return ServiceHost::Refusing<std::string>("Offline", "online matches count on a server");
}
std::shared_ptr<Backend> MakeEmbeddedBackend() { return std::make_shared<EmbeddedBackend>(); }
