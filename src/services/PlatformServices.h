#pragma once
#include "services/IServices.h"

class Catalog;
enum class UserStatsKey;
struct Sprite;

namespace Tavmo::Framework::PlatformServices {
enum class Services { iOS, Google, Facebook };

struct PlatformServiceEvents {
    static constexpr const char* BASE_AUTH_COMPLETE = "PlatformServiceEvents_BASE_AUTH_COMPLETE";
};

// Creates the services. Each call makes a new one.
struct PlatformServiceBinder {
    static std::shared_ptr<AuthService::IAuthService> GetAuthService();
    static std::shared_ptr<AuthService::ISocialAuthService> GetSocialLogin(Services kind);
    static std::shared_ptr<InAppPurchase::InAppPurchaseService> GetInAppPurchaseService();
    static std::shared_ptr<IUserDataService> GetUserDataService();
    static std::shared_ptr<IUserStatsService> GetUserStatsService();
    static std::shared_ptr<InventoryAndStoreService::ISaleService> GetSaleService();
    static std::shared_ptr<InventoryAndStoreService::IStoreService> GetStoreService();
    static std::shared_ptr<InventoryAndStoreService::IStoreRentService> GetRentService();
    static std::shared_ptr<Notifications::INotificationService> GetNotificationService(std::string playerId);
    static std::shared_ptr<ITitleDataService> GetTitleDataService();
    static std::shared_ptr<Currency::ICurrencyService> GetCurrencyService();
    static std::shared_ptr<InventoryAndStoreService::IInventoryService> GetInventoryService();
    static std::shared_ptr<IAnalyticsService> GetAnalyticsService();
};

// Starts services one after the other. If one fails, the next one is started all the same.
class PlatformGameServiceLoader {
public:
    void RegisterService(std::shared_ptr<IGameService> service, ResultCallback callback);
    static Routine StartSerivices(std::shared_ptr<PlatformGameServiceLoader> loader, ResultCallback final);

private:
    std::vector<std::pair<std::shared_ptr<IGameService>, ResultCallback>> QueuedServices;
};

// Signs the player in and gives access to all services of the backend.
class PlatformServices : public Behaviour {
public:
    static constexpr const char* LOGIN_TYPE = "LOGIN_TYPE";
    static constexpr const char* GUEST = "GUEST_LOGIN";
    static constexpr const char* GPG = "GPG_LOGIN";
    static constexpr const char* GAME_CENTER = "GAME_CENTER_LOGIN";
    static constexpr const char* GUEST_USER_NAME = "GUEST_USER_NAME";
    static constexpr const char* GPG_USER_NAME = "GPG_USER_NAME";
    static constexpr const char* IS_FIRST_LOGIN = "IS_FIRST_LOGIN";
    static constexpr const char* PLAYER_ID = "PLAYER_ID";

    static Ref<PlatformServices> S_Instance;
    static Ref<PlatformServices> Instance() { return S_Instance; }
    static std::shared_ptr<ITitleDataService> TitleData() { return Current<ITitleDataService>(); }
    static std::string TitleDataText(const std::string& key); // "" if the title data has no such key
    static std::string UserDataText(const std::string& key);
    static bool HasLoadedUserData();

    bool IsUserChecked = false, useFacebookServices = false;
    Signal<> OnInitialized;
    Ref<::Catalog> m_Catalog;
    std::shared_ptr<const Sprite> gpgUserProfilePic;

    bool IsInitialized() const { return m_IsInitialized; }
    bool IsStoreInitialized() const { return m_IsStoreInitialized; }
    void SetStoreInitialized(bool initialized) { m_IsStoreInitialized = initialized; }
    Ref<::Catalog> Catalog() const { return m_Catalog; }

    void Startup(); // called again when the device comes online after an offline start

    // The current instance of a service. Null before signing in, which creates the services.
    template <class T> static std::shared_ptr<T> Current() { return S_Instance ? S_Instance->GetService<T>() : nullptr; }
    template <class T> std::shared_ptr<T> GetService() const {
        using namespace AuthService;
        using namespace InventoryAndStoreService;
        if constexpr (std::same_as<T, IAuthService>)
            return _authService;
        else if constexpr (std::same_as<T, Currency::ICurrencyService>)
            return _currencyService;
        else if constexpr (std::same_as<T, ISocialAuthService>)
            return _socialLogin;
        else if constexpr (std::same_as<T, InAppPurchase::InAppPurchaseService>)
            return _inAppPurchaseService;
        else if constexpr (std::same_as<T, IUserDataService>)
            return _userDataService;
        else if constexpr (std::same_as<T, IUserStatsService>)
            return _userStatsService;
        else if constexpr (std::same_as<T, ITitleDataService>)
            return _titleDataService;
        else if constexpr (std::same_as<T, IAnalyticsService>)
            return _analyticsService;
        else if constexpr (std::same_as<T, ISaleService>)
            return _saleService;
        else if constexpr (std::same_as<T, IStoreRentService>)
            return _rentService;
        else if constexpr (std::same_as<T, IStoreService>)
            return _storeService;
        else if constexpr (std::same_as<T, IInventoryService>)
            return _inventoryService;
        else
            return nullptr;
    }

    std::string GetUserData(const std::string& key) const;
    void SetUserData(std::string key, std::string value, ResultCallback callback = {});
    void SetUserData(std::map<std::string, std::string> pairs, ResultCallback callback = {});
    bool IsUserDataLoaded() const;
    int GetUserStat(UserStatsKey key) const;
    void SetUserStat(UserStatsKey key, int value, ResultCallback callback = {});
    void SetUserStats(std::map<UserStatsKey, int> values, ResultCallback callback = {});
    void UpdateLeaderboard(std::map<std::string, int> values, ResultCallback callback = {});

    std::shared_ptr<Currency::ICurrencyService> CreateCurrencyService();
    std::shared_ptr<InventoryAndStoreService::IInventoryService> CreateInventoryService();
    std::shared_ptr<InventoryAndStoreService::IStoreService> CreateStoreService();
    std::shared_ptr<InventoryAndStoreService::IStoreRentService> CreateRentService();
    std::shared_ptr<InventoryAndStoreService::ISaleService> CreateSaleService();
    void ReloadPrices(); // the server may have changed them since the game was started

    // Each callback stays until its receiver is destroyed, or until it is unregistered with the same arguments.
    Delegates<> onTitleDataRegistered, onIAPInitialised, PlayformServiceLoginSuccess, AllServicesRegisteredCallback;
    template <class C> void RegisterTitleDataInitialisedCallback(C* receiver, void (C::*call)()) {
        onTitleDataRegistered.Add(receiver, call);
    }
    template <class C> void UnRegisterTitleDataInitialisedCallback(C* receiver, void (C::*call)()) {
        onTitleDataRegistered.Remove(receiver, call);
    }
    template <class C> void RegisterIAPInitialisedCallback(C* receiver, void (C::*call)()) {
        onIAPInitialised.Add(receiver, call);
    }
    template <class C> void UnRegisterIAPInitialisedCallback(C* receiver, void (C::*call)()) {
        onIAPInitialised.Remove(receiver, call);
    }
    template <class C> void RegisterGPGLoginSuccessCallback(C* receiver, void (C::*call)()) {
        PlayformServiceLoginSuccess.Add(receiver, call);
    }
    template <class C> void UnRegisterGPGLoginSuccessCallback(C* receiver, void (C::*call)()) {
        PlayformServiceLoginSuccess.Remove(receiver, call);
    }
    template <class C> void RegisterAllServicesInitializedCallback(C* receiver, void (C::*call)()) {
        AllServicesRegisteredCallback.Add(receiver, call);
    }

    // Each callback for signing in is called exactly once.
    void LoginWithAuthService(ResultCallback callback = {}); // signs in as a guest
    void LoginWithGoogle(ResultCallback callback = {});
    // Links the guest's account to the platform's account, and keeps the guest's progress.
    void LinkWithGoogle(ResultCallback callback = {});
    void GPGLogout();
    bool IsUserLoggedIn() const;
    // False if nobody has signed in yet: the player then chooses how to sign in.
    bool CanSignInAutomatically() const;
    std::string LoggedInType() const;
    bool CanFetchPlayerData() const { return IsUserLoggedIn() && IsUserChecked; }
    bool IsGPGUserAuthenticated() const;
    bool IsFirstLogin() const;
    void SaveDisplayName();         // sends the player's name to the backend, for leaderboards
    std::string GetGuestID() const; // a name for a guest that others may see: the secret credential cannot be derived from it
    std::shared_ptr<IAnalyticsService> Analytics() const { return _analyticsService; }
    void FireEvent(std::string_view, const std::map<std::string, std::string>&) {}
    void ClickOnPromocodeApply() { AfterLoginSuccess(); }

protected:
    void Awake() override;
    void Start() override { Startup(); }
    void Update() override;

private:
    void SignInAutomatically();
    void AfterLoginSuccess(); // connects the player to the partner's reward programme
    void OnLoginSuccess();
    void InitGameDataServices();
    void FinishPlatformLogin(const ResultCallback& callback);
    Routine FetchAndAssignPlayerAvatar();
    void HidePreloader();

    bool m_IsInitialized = false, m_IsStoreInitialized = false;
    bool HasHadAccountBefore = false;
    std::string NewAccountNotice; // explains in a dialog why a returning player got a new account; otherwise empty
    std::shared_ptr<AuthService::IAuthService> _authService;
    std::shared_ptr<AuthService::ISocialAuthService> _socialLogin;
    std::shared_ptr<InAppPurchase::InAppPurchaseService> _inAppPurchaseService;
    std::shared_ptr<Currency::ICurrencyService> _currencyService;
    std::shared_ptr<InventoryAndStoreService::IInventoryService> _inventoryService;
    std::shared_ptr<IUserDataService> _userDataService;
    std::shared_ptr<IUserStatsService> _userStatsService;
    std::shared_ptr<Notifications::INotificationService> _notificationService;
    std::shared_ptr<ITitleDataService> _titleDataService;
    std::shared_ptr<IAnalyticsService> _analyticsService;
    std::shared_ptr<InventoryAndStoreService::IStoreService> _storeService;
    std::shared_ptr<InventoryAndStoreService::IStoreRentService> _rentService;
    std::shared_ptr<InventoryAndStoreService::ISaleService> _saleService;
    std::shared_ptr<PlatformGameServiceLoader> _serviceLoader;
};
} // namespace Tavmo::Framework::PlatformServices

using Tavmo::Framework::PlatformServices::PlatformServices;
