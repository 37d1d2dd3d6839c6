// The interfaces of the services that need the backend. `PlatformServices::GetService` returns them.
#pragma once
#include "foundation/Signal.h"

namespace Tavmo::Framework::PlatformServices::InventoryAndStoreService {
struct InventoryItemInstance;
struct StoreItem;
} // namespace Tavmo::Framework::PlatformServices::InventoryAndStoreService
enum class UserStatsKey;
struct Sprite;

namespace Tavmo::Framework::PlatformServices {
using Events::Signal;
using ResultCallback = std::function<void(bool)>;

class IService {
public:
    virtual ~IService() = default;
};

// A service that is started after the player signs in. `Initialize` calls back exactly once: when the service is ready, or when
// it can never be.
class IGameService {
public:
    virtual ~IGameService() = default;
    virtual void Initialize(ResultCallback completion) = 0;
    virtual bool IsServiceEnabled() const { return true; }
    bool IsServiceInitialized() const { return isInitialized; }
    void SetServiceInitialized(bool initialized) { isInitialized = initialized; }

private:
    bool isInitialized = false;
};

namespace AuthService {
// An account that the player has with the platform, such as the app store.
class ISocialAuthService : public IService {
public:
    using LoginCallback = std::function<void(bool, std::string)>;
    virtual void Init() = 0;
    virtual void AuthenticateOnPlatform(LoginCallback callback) = 0; // signs in to the platform only
    // Signs in to the platform, and to the backend with the account that is linked to it.
    virtual void Login(LoginCallback callback) = 0;
    virtual void Logout() = 0;
    virtual std::string GetAuthToken() const = 0;
    virtual bool IsUserAuthenticated() const = 0;
    virtual std::string UserName() const = 0;
    virtual std::shared_ptr<const Sprite> UserPicture() const = 0; // null until the picture is loaded, some time after signing in
};

class IAuthService : public IService {
public:
    Signal<> onLoginSuccess;
    Signal<std::string> onLoginFailure;
    virtual void Login() = 0;
    virtual void Logout() = 0;
    virtual bool IsInitialized() const = 0;
    virtual void LinkSocialAccount(ISocialAuthService& service, ResultCallback callback) = 0;
    virtual std::string PlayerId() const = 0;
};
} // namespace AuthService

class IUserDataService : public IService {
public:
    virtual void SetUserData(std::string key, std::string value, ResultCallback callback = {}) = 0;
    virtual void SetUserData(std::map<std::string, std::string> pairs, ResultCallback callback = {}) = 0;
    // Repeats those saves of these keys that have failed, with the present values. Completes when the backend has answered.
    virtual Task<> ResendFailedSaves(std::map<std::string, std::string> pairs) = 0;
    // returns an empty text if nothing is stored under this key
    virtual std::string GetUserData(const std::string& key) const = 0;
    // Runs `work` and returns what it saves under these keys, without saving it: neither this device nor the backend is changed.
    virtual std::map<std::string, std::string> CaptureUserDataInsteadOfSaving(const std::set<std::string>& keys,
                                                                              const std::function<void()>& work) = 0;
    virtual void FetchUpdatedUserDataAndCall(std::string key, std::function<void(std::optional<std::string>)> callback) = 0;
    // Whether the player's data has been loaded. Before that, a missing key does not mean a new player, and saving default values
    // would overwrite the player's progress.
    virtual bool HasFetched() const = 0;
};

class IUserStatsService : public IService {
public:
    virtual void SetUserStat(UserStatsKey key, int value, ResultCallback callback = {}) = 0;
    virtual void UpdateLeaderboard(std::string name, int value, ResultCallback callback = {}) = 0;
    virtual void UpdateLeaderboard(std::map<std::string, int> values, ResultCallback callback = {}) = 0;
    virtual void SetUserStats(std::map<UserStatsKey, int> values, ResultCallback callback = {}) = 0;
    virtual int GetUserStat(UserStatsKey key) const = 0;
    virtual void FetchUpdatedUserStatsAndCall(UserStatsKey key, std::function<void(int)> callback) = 0;
    virtual bool HasFetched() const = 0; // while this is false, `GetUserStat` may return too low numbers: do not add to them
};

// A version such as "2.14.0".
struct AppVersionNumber {
    std::array<int, 4> Parts{};
    static AppVersionNumber From(std::string_view text); // returns 0.0.0.0 for an invalid text
    static AppVersionNumber From(std::string_view text, const AppVersionNumber& otherwise);
    std::string ToString() const;
    auto operator<=>(const AppVersionNumber&) const = default;
};

class ITitleDataService : public IService {
public:
    virtual AppVersionNumber AppVersion() const = 0;
    virtual AppVersionNumber MinAppVersion() const = 0;
    virtual AppVersionNumber StoreAppVersion() const = 0;
    virtual std::string StoreFrontURL() const = 0;
    virtual int RoomLockTime() const = 0;
    virtual bool IsFirebaseEventsEnabled() const = 0;
    virtual bool IsPlayfabEventsEnabled() const = 0;
    virtual std::string GetData(const std::string& key, const std::string& defaultValue = "") const = 0;
    virtual int GetIntegerData(const std::string& key, int defaultValue = 0) const = 0;
    virtual bool GetBoolData(const std::string& key, bool defaultValue = false) const = 0;
    virtual std::string BrimluxtURL() const = 0;
    virtual bool IsBrimluxPromoEnabled() const = 0;
    virtual bool IsMultiplayerEnabled() const = 0;
    virtual bool IsVPLMultiplayerEnabled() const = 0;
    virtual bool VPLMPSecondaryEconomyEnabled() const = 0;
    virtual bool UserProfileEnabled() const = 0;
    virtual bool IsTestMatchEnabled() const = 0;
    virtual bool IsCustomFieldingEnabled() const = 0;
    std::string LiveChallenge() const { return GetData("LiveChallenge"); }
    // The parameter is ignored: all live challenges share this document.
    std::string GetLiveChallengeAIBallData(std::string_view) const { return GetData("LiveChallengeAIBallData"); }
};

namespace Notifications {
class INotificationServerAgent : public IGameService {
public:
    virtual void RegisterForPushNotification(std::string token, std::string playerId) = 0;
};
class INotificationService {
public:
    virtual ~INotificationService() = default;
    virtual void SetPlayerId(std::string playerId) = 0;
    virtual void RegisterThirdPartyServerAgent(std::shared_ptr<INotificationServerAgent> agent) = 0;
};
} // namespace Notifications

namespace Currency {
struct Currency {
    std::string Type; // "GC" for coins, "PC" for premium cash, "FA" for items that are free or paid for with an advert
    int Value = 0;
};
struct CurrencyUpdatedSignal {
    static Signal<> OnCurrencyUpdated; // dispatched after purchases and rewards, so that the balances are loaded again
};
class ICurrencyService : public IService {
public:
    virtual void Initialize() = 0;
    virtual Signal<bool>& GetOnInitialisedCallback() = 0;
    virtual Signal<>& GetOnCurrencyUpdatedCallback() = 0;
    virtual const std::vector<Currency>& GetCurrentCurrencies() const = 0;
    // The balance changes when the backend has answered. The callback tells whether the request has succeeded.
    virtual void GiveCurrencyToUser(Currency currency, ResultCallback callback = {}) = 0;
    virtual void DeductCurrencyFromUser(Currency currency, ResultCallback callback,
                                        const std::map<std::string, std::string>& bought) = 0;
};
} // namespace Currency

enum class ECatalogVersion { DefaultStore, Rent };

namespace InventoryAndStoreService {
class IStoreService : public IService {
public:
    virtual void Initialize() = 0;
    virtual Signal<bool>& GetOnStoreInitializedCallback() = 0;
    virtual const std::vector<StoreItem>& GetStoreItems() const = 0;
    virtual const StoreItem* GetStoreItem(std::string_view itemId) const = 0;
    virtual const StoreItem* GetStoreItemByDisplayName(std::string_view displayName) const = 0;
    // The backend takes the price and grants the item together, or does neither. The callback is called exactly once.
    virtual void PurchaseItem(const StoreItem& item, std::string currency, int price, bool isSale,
                              ECatalogVersion version = ECatalogVersion::DefaultStore, ResultCallback callback = {}) = 0;
    virtual Signal<bool>& GetOnPurchaseCallback() = 0;
};
class IStoreRentService : public IService {
public:
    virtual void Initialize() = 0;
    virtual Signal<bool>& GetOnStoreInitializedCallback() = 0;
    virtual const std::vector<StoreItem>& GetStoreItems() const = 0;
    virtual const StoreItem* GetStoreItem(std::string_view itemId) const = 0;
};
class ISaleService : public IService {
public:
    virtual void Initialize() = 0;
    virtual Signal<bool>& GetOnInitializedSignal() = 0;
    virtual const std::vector<StoreItem>& GetSaleItems() const = 0;
};
class IInventoryService : public IService {
public:
    virtual void Initialize() = 0;
    virtual Signal<bool>& GetOnInventoryInitializedCallback() = 0;
    // one entry for each kind of item that the player has ever owned
    virtual const std::vector<StoreItem>& GetInventoryItems() const = 0;
    virtual void UpdateInventory() = 0;
    virtual void ConsumeInventoryItem(std::string itemId, ResultCallback callback = {}) = 0;
    virtual const InventoryItemInstance* GetConsumableInventoryItem(std::string_view itemId) const = 0;
    virtual const InventoryItemInstance* GetDurableInventoryItem(std::string_view itemId) const = 0;
    virtual Signal<bool>& OnInventoryUpdated() = 0;
};
} // namespace InventoryAndStoreService

namespace InAppPurchase {
class InAppPurchaseService;
}
class IAnalyticsService;
std::shared_ptr<IGameService> AsGameService(const std::shared_ptr<IAnalyticsService>& analytics);
void IdentifyPlayer(IAnalyticsService& analytics, const std::string& playerId);
} // namespace Tavmo::Framework::PlatformServices
