// Replacements for outside services that this build does not have, such as adverts and the shop for real money.
#include "platform/services/LocalServices.h"
#include "platform/application/Application.h"
#include "platform/online/Online.h"
#include "platform/services/Relay.h"
#include "platform/services/Service.h"
#include "platform/services/ServiceRequestQueue.h"

namespace {
// Has no adverts. With the option --adverts, a wait of one second replaces each rewarded video, and the user gets the reward.
class SimulatedAdverts : public Adverts {
public:
    Task<bool> Load(Advert kind) override {
        co_await NextFrame();
        co_return IsReady(kind);
    }
    bool IsReady(Advert kind) override { return kind == Advert::Rewarded && Application::Arguments().HasRewardedAdverts; }
    Task<bool> Show(Advert kind, std::string) override {
        const bool isWatched = IsReady(kind);
        if (isWatched)
            co_await RealSeconds(1);
        else
            co_await NextFrame();
        co_return isWatched;
    }
    void ShowBanner(std::string) override {}
    void HideBanner() override {}
};

// Behaves like a shop for real money, but takes no money. It sells nothing if the game uses a server, because the server does not
// deliver products that were not paid for.
class SimulatedRealMoneyStore : public RealMoneyStore {
public:
    bool IsAvailable() const override { return Online::ServerAddress().empty(); }
    Reply<> Start(std::vector<std::string> consumables) override {
        const auto catalogue = co_await Service<Backend>().Catalogue();
        if (!catalogue) co_return Answer<Nothing>{{}, catalogue.Error, catalogue.Message};
        ProductsForSale.clear();
        for (const CatalogueRecord& record : IsAvailable() ? catalogue.Value : std::vector<CatalogueRecord>()) {
            const auto price = record.VirtualCurrencyPrices.find("RM");
            if (price == record.VirtualCurrencyPrices.end() || std::ranges::find(consumables, record.ItemId) == consumables.end())
                continue;
            const std::string cents = std::to_string(price->second % 100);
            ProductsForSale.push_back({record.ItemId,
                                       "$" + std::to_string(price->second / 100) + (cents.size() < 2 ? ".0" : ".") + cents, "USD",
                                       1, price->second / 100.0});
        }
        HasLoadedProducts = true;
        co_return Answer<Nothing>();
    }
    bool HasStarted() const override { return HasLoadedProducts; }
    std::vector<PlatformProduct> Products() const override { return ProductsForSale; }
    Reply<> Buy(std::string product) override {
        co_await RealSeconds(0.5f);
        if (std::ranges::find(ProductsForSale, product, &PlatformProduct::Id) == ProductsForSale.end())
            co_return Answer<Nothing>{{}, "ProductUnavailable", "there is no product " + product};
        co_return Answer<Nothing>();
    }
    bool IsSimulated() const override { return true; }

private:
    std::vector<PlatformProduct> ProductsForSale;
    bool HasLoadedProducts = false;
};

class NoPlatformAccount : public PlatformAccount {
public:
    bool IsAvailable() const override { return false; }
    Reply<std::string> SignIn() override {
        return ServiceRequestQueue::ReplyWithError<std::string>("Refused", "this device has no platform account");
    }
    void SignOut() override {}
    std::string Name() const override { return ""; }
    std::shared_ptr<const Sprite> Picture() const override { return nullptr; }
};

class NoPushMessageReceiver : public PushMessageReceiver {
public:
    Reply<> Start() override {
        return ServiceRequestQueue::AnswerInNextFrame<Nothing>([] { return Answer<Nothing>(); });
    }
    Reply<> Register(std::string, std::string) override { return Start(); }
};

class LocalAnalyticsLog : public AnalyticsSender {
public:
    Reply<> Start() override {
        return ServiceRequestQueue::AnswerInNextFrame<Nothing>([] { return Answer<Nothing>(); });
    }
    void Send(std::string name, Texts details) override {
        // Whoever runs the server finds in its log which exceptions its players' games have caught. A few are enough, because
        // most others follow from them.
        if (name == "c_error" && !Online::ServerAddress().empty() && Log::ExceptionLines.contains(details["condition"]) &&
            ++SentErrorCount <= 5)
            Service<Backend>().SendAnalyticsEvent(name, Application::Build() + ": " + details["condition"]);
        if (LoggedAnalyticsEvents.size() >= 1000)
            LoggedAnalyticsEvents.erase(LoggedAnalyticsEvents.begin(), LoggedAnalyticsEvents.begin() + 500);
        LoggedAnalyticsEvents.emplace_back(std::move(name), std::move(details));
    }

private:
    int SentErrorCount = 0;
};

// Used without a server: users can look for an opponent, but never find one.
class OfflineRelay : public Relay {
public:
    RelayState State() const override { return Now; }
    void Connect(std::string) override { Now = RelayState::Connecting; }
    void JoinOrCreate(std::string, RelayProperties, std::string, std::string) override {}
    void SetOpen(bool) override {}
    void Leave() override { Now = RelayState::Idle; }
    bool IsMaster() const override { return false; }
    void RequestToBecomeMaster() override {}
    int RoundTrip() const override { return 0; }
    std::vector<std::string> Players() const override { return {}; }
    RelayProperties Properties(std::string) const override { return {}; }
    void SetProperties(RelayProperties, std::string) override {}
    void Register(std::string, std::function<void(const RelayValues&)>) override {}
    void Call(RelayTarget, std::string name, RelayValues) override {
        Log::Write(LogLevel::Warning, "\"" + name + "\" was called outside a room");
    }
    void Flush() override {}

private:
    RelayState Now = RelayState::Idle;
};
} // namespace

std::vector<std::pair<std::string, Texts>> LoggedAnalyticsEvents;

template <> std::shared_ptr<Adverts> MakeService<Adverts>() { return std::make_shared<SimulatedAdverts>(); }
template <> std::shared_ptr<RealMoneyStore> MakeService<RealMoneyStore>() { return std::make_shared<SimulatedRealMoneyStore>(); }
template <> std::shared_ptr<PlatformAccount> MakeService<PlatformAccount>() { return std::make_shared<NoPlatformAccount>(); }
template <> std::shared_ptr<PushMessageReceiver> MakeService<PushMessageReceiver>() {
    return std::make_shared<NoPushMessageReceiver>();
}
template <> std::shared_ptr<AnalyticsSender> MakeService<AnalyticsSender>() { return std::make_shared<LocalAnalyticsLog>(); }
std::shared_ptr<Relay> MakeOfflineRelay() { return std::make_shared<OfflineRelay>(); }
