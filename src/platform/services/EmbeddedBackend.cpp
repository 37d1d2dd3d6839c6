// The backend of a game without a server. Accounts are in the data folder, and the catalogues and other content in
// assets/backend/.
#include <openssl/evp.h>

#include "platform/accounts/Accounts.h"
#include "platform/application/Application.h"
#include "platform/assets/Assets.h"
#include "platform/core/Describe.h"
#include "platform/services/ServiceRequestQueue.h"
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
        return AnswerRequest<std::string>("SignIn", false, [this, device] {
            // `device` is empty if no credential could be saved, for example because the disk is full. Writing to the database
            // then fails for the same reason, and its error message tells the user why.
            if (device.empty()) GetAccounts().StoreAnalyticsEvent("", "SignIn", "");
            return AccountId = GetAccounts().SignIn(device.empty() ? "" : DigestOf(device));
        });
    }
    Reply<> Link(std::string device) override {
        return AnswerCommand("Link", [this, device] { GetAccounts().Link(AccountId, DigestOf(device)); });
    }
    Reply<> SetDisplayName(std::string name) override {
        return AnswerCommand("SetDisplayName", [this, name] { GetAccounts().SetDisplayName(AccountId, name); });
    }
    Reply<DateTime> Now() override {
        return AnswerRequest<DateTime>("Now", false, [this] { return GetAccounts().Now(); });
    }
    Reply<Texts> TitleData() override {
        return AnswerRequest<Texts>("TitleData", true, [this] { return GetAccounts().TitleData(); });
    }
    Reply<Texts> UserData(std::vector<std::string> keys) override {
        return AnswerRequest<Texts>("UserData", true, [this, keys] { return GetAccounts().UserData(AccountId, keys); });
    }
    Reply<> SetUserData(Texts pairs) override {
        return AnswerCommand("SetUserData", [this, pairs] { GetAccounts().SetUserData(AccountId, pairs); });
    }
    Reply<Amounts> Statistics(std::vector<std::string> names) override {
        return AnswerRequest<Amounts>("Statistics", true, [this, names] { return GetAccounts().Statistics(AccountId, names); });
    }
    Reply<> SetStatistics(Amounts values) override {
        return AnswerCommand("SetStatistics", [this, values] { GetAccounts().SetStatistics(AccountId, values); });
    }
    Reply<std::vector<Rank>> Leaderboard(std::string statistic, int from, int count) override {
        return AnswerRequest<std::vector<Rank>>("Leaderboard", true,
                                                [=, this] { return GetAccounts().Leaderboard(statistic, from, count); });
    }
    Reply<std::vector<Rank>> LeaderboardAroundMe(std::string statistic, int count) override {
        return AnswerRequest<std::vector<Rank>>(
            "LeaderboardAroundMe", true, [=, this] { return GetAccounts().LeaderboardAround(AccountId, statistic, count); });
    }
    Reply<std::vector<CatalogueRecord>> Catalogue(std::string name) override {
        return AnswerRequest<std::vector<CatalogueRecord>>("Catalogue", true,
                                                           [this, name] { return GetAccounts().Catalogue(name); });
    }
    Reply<std::vector<CatalogueRecord>> Store(std::string store, std::string) override {
        return AnswerRequest<std::vector<CatalogueRecord>>("Store", true, [this, store] { return GetAccounts().Store(store); });
    }
    Reply<> Buy(std::string catalogue, std::string item, std::string currency, int price, std::string store,
                std::string once) override {
        return AnswerCommand("Buy", [=, this] { GetAccounts().Buy(AccountId, catalogue, item, currency, price, store, once); });
    }
    Reply<> DeliverPurchase(std::string product, std::string once) override {
        return AnswerCommand("Deliver", [=, this] { GetAccounts().DeliverPurchase(AccountId, product, once); });
    }
    Reply<Belongings> Inventory() override {
        return AnswerRequest<Belongings>("Inventory", true, [this] { return GetAccounts().Inventory(AccountId); });
    }
    Reply<> ConsumeItem(std::string instance, int uses) override {
        return AnswerCommand("Consume", [=, this] { GetAccounts().ConsumeItem(AccountId, instance, uses); });
    }
    Reply<> ChangeCurrency(std::string code, int amount, PaymentKeyAndUserData payment) override {
        return AnswerCommand("ChangeCurrency", [=, this] { GetAccounts().ChangeCurrency(AccountId, code, amount, payment); });
    }
    Reply<> SendAnalyticsEvent(std::string name, std::string body) override {
        return AnswerCommand("WriteEvent", [=, this] { GetAccounts().StoreAnalyticsEvent(AccountId, name, body); });
    }
    std::string TakeMessageForUser() override { return OpenedAccounts ? OpenedAccounts->TakeMessageForUser() : ""; }

private:
    std::string AccountId, FolderOfOpenedAccounts;
    std::unique_ptr<Accounts> OpenedAccounts;

    Accounts& GetAccounts() {
        if (!OpenedAccounts || FolderOfOpenedAccounts != GameDataFolder::Path()) {
            FolderOfOpenedAccounts = GameDataFolder::Path();
            OpenedAccounts = std::make_unique<Accounts>("sqlite3://" + FolderOfOpenedAccounts + "/backend.sqlite",
                                                        Assets::AssetFolder() + "/backend",
                                                        [](const std::string& line) { Log::Write(LogLevel::Warning, line); });
        }
        return *OpenedAccounts;
    }

    // Runs `work` when the response is due. Every request gets a response, even if `work` throws.
    template <class T> Reply<T> AnswerRequest(const char* name, bool needsAccount, std::function<T()> work) {
        return ServiceRequestQueue::AnswerInNextFrame<T>(
            [self = shared_from_this(), this, name, needsAccount, work]() -> Answer<T> {
                try {
                    const auto fault = SimulatedBackendFault ? SimulatedBackendFault(name) : std::nullopt;
                    if (fault && fault != "ResponseLost") throw RequestRefusedError{*fault, "the service does not answer"};
                    if (needsAccount && AccountId.empty()) throw RequestRefusedError{"NotSignedIn", "sign in first"};
                    Answer<T> answer{work(), {}, {}};
                    if (fault) throw RequestRefusedError{"Unavailable", "the response is lost"};
                    return answer;
                } catch (const RequestRefusedError& refusal) {
                    return {{}, refusal.Error, refusal.Message};
                } catch (const std::exception& problem) {
                    Log::Write(LogLevel::Error, std::string(name) + ": " + problem.what());
                    return {{}, "Unavailable", problem.what()};
                }
            });
    }
    Reply<> AnswerCommand(const char* name, std::function<void()> work) {
        return AnswerRequest<Nothing>(name, true, [work] {
            work();
            return Nothing();
        });
    }
};
} // namespace

Reply<std::string> Backend::ReportMatch(std::string, std::string) {
    return ServiceRequestQueue::ReplyWithError<std::string>("Offline", "online matches count on a server");
}
std::shared_ptr<Backend> MakeEmbeddedBackend() { return std::make_shared<EmbeddedBackend>(); }
