#include "services/PlatformServices.h"

#include "economy/Catalog.h"
#include "economy/InAppPurchaseService.h"
#include "economy/Owed.h"
#include "foundation/CGenericDB.h"
#include "foundation/CUtilities_Text.h"
#include "foundation/DebugUtils.h"
#include "foundation/EUIPageId.h"
#include "foundation/EventManager.h"
#include "foundation/VQ_UIManager.h"
#include "platform/application/Application.h"
#include "platform/core/Describe.h"
#include "platform/core/Time.h"
#include "platform/interface/Interface.h"
#include "platform/online/Online.h"
#include "platform/services/Service.h"
#include "platform/services/Services.h"
#include "platform/storage/Storage.h"
#include "services/CFrolTamberNetworkManager.h"
#include "services/PlayfabManager.h"

std::string PlayfabManager::PlayfabId, PlayfabManager::ErrorForPlayer;
bool PlayfabManager::IsLastRequestOutcomeUnknown = false;
void PlayfabManager::RecordLastError(const std::string& error, const std::string& message) {
    IsLastRequestOutcomeUnknown = error == "Unavailable" && !Online::ServerAddress().empty();
    ErrorForPlayer = error == "NoRoom" || error == "ReadOnly" || error == "NoWay" ? message
                     : error == "TooMuch"                                         ? "This is more than you can still get today"
                     : error == "NotPlayed"        ? "You get it when you next look for an opponent"
                     : error == "WrongPrice"       ? "The price has changed"
                     : IsLastRequestOutcomeUnknown ? "The server does not answer"
                                                   : "";
}
Reply<> PlayfabManager::SendWithRetries(std::function<Reply<>()> request, std::string account) {
    // after these errors, the server would refuse the same request again
    constexpr std::array final{"InsufficientFunds", "AlreadyOwned", "WrongPrice",
                               "TooMuch",           "NotPlayed",    "PurchasingUnavailable"};
    // If the first response is that late, the server is silent, and the request was repeated already. More tries would take
    // minutes.
    constexpr double longest = 10; // in seconds
    const double start = Time::RealNow();
    Answer<Nothing> answer;
    for (int tries = 0; tries < 3 && Time::RealNow() < start + longest; ++tries) {
        if (tries > 0) co_await RealSeconds(static_cast<float>(tries));
        if (PlayfabId != account) co_return Answer<Nothing>{{}, "NotSignedIn", "another player's account is open"};
        answer = co_await request();
        if (answer || std::ranges::find(final, answer.Error) != final.end()) break;
    }
    RecordLastError(answer.Error, answer.Message);
    co_return answer;
}
std::string PlayfabManager::AppendLastErrorReason(std::string text) {
    return ErrorForPlayer.empty() ? text : text + " " + ErrorForPlayer + ".";
}
std::string PlayfabManager::PaymentErrorText() {
    return IsLastRequestOutcomeUnknown ? ErrorForPlayer + ". Please try again."
                                       : AppendLastErrorReason("The payment did not go through. Nothing was charged.");
}

namespace Tavmo::Framework::PlatformServices {
using namespace AuthService;
using namespace InventoryAndStoreService;

Ref<PlatformServices> PlatformServices::S_Instance;

namespace {
// Stores the name that the account has given. A name that the player has chosen since stays, unless another user signs in.
void SaveAccountUserNameIfChanged(const std::string& key, const std::string& given) {
    const std::string before = key + "_GIVEN";
    if (Preferences::Get(before, "") == given && !Preferences::Get(key, "").empty()) return;
    Preferences::Set(before, given);
    Preferences::Set(key, given);
}
constexpr const char* UnknownServer = "?"; // older versions of the game did not store which server an account belongs to
// Explains to a returning player why the account is a new one. Each server has its own accounts, and so has the game without a
// server.
std::string ExplainNewAccount(const std::string& lastServerAddress) {
    if (lastServerAddress == UnknownServer)
        return "Your account could not be found here. If you have played elsewhere, what you have won waits there.";
    const std::string serverAddress = Online::ServerAddress();
    return serverAddress == lastServerAddress ? "Your account could not be found on this device. You begin anew."
           : serverAddress.empty() ? "Without a server you have another account. What you have won at a server waits there."
                                   : "At this server you have another account. What you have won elsewhere waits there.";
}
} // namespace

void PlatformGameServiceLoader::RegisterService(std::shared_ptr<IGameService> service, ResultCallback callback) {
    const bool isKnown =
        std::any_of(QueuedServices.begin(), QueuedServices.end(), [&](const auto& entry) { return entry.first == service; });
    if (service && !isKnown) QueuedServices.emplace_back(std::move(service), std::move(callback));
}

Routine PlatformGameServiceLoader::StartSerivices(std::shared_ptr<PlatformGameServiceLoader> loader, ResultCallback final) {
    const auto registered = std::exchange(loader->QueuedServices, {});
    for (const auto& [service, callback] : registered) {
        if (!service->IsServiceEnabled()) {
            DebugUtils::Warning("GameService is not enabled, name - " + TypeNameOf(typeid(*service)));
            continue;
        }
        const auto result = std::make_shared<std::optional<bool>>();
        try {
            service->Initialize([result](bool success) { *result = success; });
        } catch (...) {
            LogCaughtException("start of " + TypeNameOf(typeid(*service)));
            *result = false;
        }
        co_await Until([result] { return result->has_value(); });
        service->SetServiceInitialized(**result);
        // An exception in one service must not prevent the start of the others.
        try {
            if (callback) callback(**result);
        } catch (...) { LogCaughtException("start of " + TypeNameOf(typeid(*service))); }
    }
    if (final) final(true);
}

void PlatformServices::Awake() {
    S_Instance = this;
    if (!m_Catalog) m_Catalog = Object().Get<::Catalog>();
}

std::string PlatformServices::TitleDataText(const std::string& key) { return TitleData() ? TitleData()->GetData(key) : ""; }
std::string PlatformServices::UserDataText(const std::string& key) { return S_Instance ? S_Instance->GetUserData(key) : ""; }
bool PlatformServices::HasLoadedUserData() { return S_Instance && S_Instance->IsUserDataLoaded(); }
void PlatformServices::Startup() {
    _authService = PlatformServiceBinder::GetAuthService();
    _serviceLoader = std::make_shared<PlatformGameServiceLoader>();
    OnInitialized.Dispatch();
    m_IsInitialized = true;
    if (m_Catalog) m_Catalog->InitPlatformStore();
    _socialLogin = PlatformServiceBinder::GetSocialLogin(useFacebookServices ? Services::Facebook : Services::Google);
    if (_socialLogin) _socialLogin->Init();
    if (CanSignInAutomatically()) SignInAutomatically();
}

// Signs a returning player in automatically. If this fails, a dialog offers to try again, so that the player is not stuck on the
// loading page.
void PlatformServices::SignInAutomatically() {
    HasHadAccountBefore = true;
    const auto orAsk = [self = Ref<PlatformServices>(this)](bool isSignedIn) {
        const auto again = [self] {
            if (self) self->SignInAutomatically();
        };
        if (self) self->AfterLoginSuccess();
        if (!isSignedIn)
            CGenericDB::ShowMessage("SIGN IN FAILED", PlayfabManager::AppendLastErrorReason("You could not be signed in."), again,
                                    "RETRY");
    };
    // Offers to play as a guest, because the platform may never accept this account again.
    const auto orPlayAsGuest = [self = Ref<PlatformServices>(this), orAsk](bool isSignedIn) {
        if (isSignedIn || !self) return orAsk(isSignedIn);
        CGenericDB::AskYesNo(
            "SIGN IN FAILED",
            PlayfabManager::AppendLastErrorReason("You could not be signed in. Do you want to play as a guest?"),
            [self, orAsk] {
                if (self) self->LoginWithAuthService(orAsk);
            },
            [self] {
                if (self) self->SignInAutomatically();
            });
    };
    if (LoggedInType() == GPG)
        LoginWithGoogle(orPlayAsGuest);
    else // a guest, or a player whose kind of sign-in is unknown because the preferences are damaged
        LoginWithAuthService(orAsk);
}

void PlatformServices::AfterLoginSuccess() {
    DebugUtils::Log("OnGuestLoginSuccess Playfab ID : " + PlayfabManager::PlayfabId);
    if (const auto partner = FindFirstInScenes<CFrolTamberNetworkManager>()) partner->GetEncryptionKey();
}

void PlatformServices::OnLoginSuccess() {
    DebugUtils::Log("PlatformServices successfully logged in ");
    Events::EventManager::Dispatch(PlatformServiceEvents::BASE_AUTH_COMPLETE);
    InitGameDataServices();
    _inAppPurchaseService = PlatformServiceBinder::GetInAppPurchaseService();
    _inAppPurchaseService->Initialize();
    Owed::Pay(); // requests rewards and purchases that the account has not received yet
    onIAPInitialised.Call();
    SaveDisplayName();
    _userDataService->FetchUpdatedUserDataAndCall(
        IS_FIRST_LOGIN, [self = Ref<PlatformServices>(this), data = _userDataService](std::optional<std::string> value) {
            const std::string last = Preferences::Get("AccountsAt", UnknownServer);
            Preferences::Set("AccountsAt", Online::ServerAddress());
            if (value) return;
            data->SetUserData(IS_FIRST_LOGIN, "False");
            if (self && self->HasHadAccountBefore) self->NewAccountNotice = ExplainNewAccount(last);
        });
    PlayformServiceLoginSuccess.Call();
}

// Shows messages about the player's account in the main menu only, where they do not hide another dialog.
void PlatformServices::Update() {
    const auto pages = VQ_UIManager::Instance();
    const auto isOpen = [&](VQ_UIPage_EUIPageId id) {
        const auto page = pages->GetPagebyID(id);
        return page && page->Active;
    };
    if (!pages || !isOpen(VQ_UIPage_EUIPageId::MAIN_MENU_PAGE) || isOpen(VQ_UIPage_EUIPageId::GENERIC_DB)) return;
    std::string notice = Service<Backend>().TakeMessageForUser();
    if (std::string why = std::exchange(NewAccountNotice, ""); notice.empty()) notice = std::move(why);
    if (!notice.empty()) CGenericDB::ShowMessage("YOUR ACCOUNT", std::move(notice));
}

namespace {
Routine ShowDialogIfStartIsSlow(std::shared_ptr<const bool> isReady) {
    constexpr float bearable = 15; // in seconds; after this time a dialog explains why the game does not start
    for (co_await RealSeconds(bearable); !*isReady; co_await RealSeconds(bearable)) {
        constexpr const char* title = "ONE MOMENT";
        const auto isRead = std::make_shared<bool>(false);
        CGenericDB::ShowMessage(title, "The server is slow to answer. The game begins as soon as all that is yours is here.",
                                [isRead] { *isRead = true; });
        co_await Until([=] { return *isRead || *isReady; });
        const auto dialog = CGenericDB::Get();
        // closes the dialog, because the game starts now
        if (!*isRead && dialog && dialog->IsOpen() && dialog->m_TxtTitle->Text == title) dialog->OnOkClick();
    }
}
} // namespace
// The game starts when all of these services are ready. Without title data there are no teams, and without the player's saved
// data the game would overwrite it.
void PlatformServices::InitGameDataServices() {
    _userDataService = PlatformServiceBinder::GetUserDataService();
    _userStatsService = PlatformServiceBinder::GetUserStatsService();
    _analyticsService = PlatformServiceBinder::GetAnalyticsService();
    _notificationService = PlatformServiceBinder::GetNotificationService(_authService->PlayerId());
    _titleDataService = PlatformServiceBinder::GetTitleDataService();
    _serviceLoader->RegisterService(std::dynamic_pointer_cast<IGameService>(_titleDataService), [this](bool success) {
        DebugUtils::Log(std::string("TitleData service loaded, result: ") + (success ? "True" : "False"));
        onTitleDataRegistered.Call();
    });
    _serviceLoader->RegisterService(std::dynamic_pointer_cast<IGameService>(_userDataService), {});
    _serviceLoader->RegisterService(std::dynamic_pointer_cast<IGameService>(_userStatsService), {});
    _serviceLoader->RegisterService(AsGameService(_analyticsService), [this](bool success) {
        IdentifyPlayer(*_analyticsService, _authService->PlayerId());
        DebugUtils::Log(std::string("Analytics Service initialized, result:") + (success ? "True" : "False"));
    });
    _serviceLoader->RegisterService(std::dynamic_pointer_cast<IGameService>(_notificationService), [](bool success) {
        DebugUtils::Log(std::string("Notification Service intialized, result:") + (success ? "True" : "False"));
    });
    const auto isReady = std::make_shared<bool>(false);
    Run(ShowDialogIfStartIsSlow(isReady));
    Run(PlatformGameServiceLoader::StartSerivices(_serviceLoader, [this, isReady](bool success) {
        *isReady = true;
        DebugUtils::Log(std::string("All registered services are intialized : ") + (success ? "True" : "False"));
        AllServicesRegisteredCallback.Call();
    }));
}

void PlatformServices::SaveDisplayName() {
    const bool isPlatform = IsUserLoggedIn() && LoggedInType() == GPG;
    const std::string name = CUtilities::ToUpper(Preferences::Get(isPlatform ? GPG_USER_NAME : GUEST_USER_NAME, ""));
    if (name.empty()) return DebugUtils::Error("Display name is empty ,cant save it");
    const std::string account = PlayfabManager::PlayfabId;
    if (Preferences::Get("CloudNameUpdated", "") == account && Preferences::Get("CloudName", "") == name) return;
    DebugUtils::Log("Saving  Playfab display name :" + name);
    Service<Backend>().SetDisplayName(name).Then([name, account](const Task<Answer<Nothing>>& task) {
        const auto answer = task.Result();
        if (!answer) return DebugUtils::Log("Got error while updating display name : " + answer.Message + " ," + answer.Error);
        DebugUtils::Log("Successfully updated display Name :" + name);
        Preferences::Set("CloudNameUpdated", account);
        Preferences::Set("CloudName", name);
    });
}

std::string PlatformServices::GetUserData(const std::string& key) const {
    return _userDataService ? _userDataService->GetUserData(key) : "";
}
void PlatformServices::SetUserData(std::string key, std::string value, ResultCallback callback) {
    if (_userDataService) _userDataService->SetUserData(std::move(key), std::move(value), std::move(callback));
}
void PlatformServices::SetUserData(std::map<std::string, std::string> pairs, ResultCallback callback) {
    if (_userDataService) _userDataService->SetUserData(std::move(pairs), std::move(callback));
}
bool PlatformServices::IsUserDataLoaded() const { return _userDataService && _userDataService->HasFetched(); }
int PlatformServices::GetUserStat(UserStatsKey key) const { return _userStatsService ? _userStatsService->GetUserStat(key) : -1; }
void PlatformServices::SetUserStat(UserStatsKey key, int value, ResultCallback callback) {
    if (_userStatsService) _userStatsService->SetUserStat(key, value, std::move(callback));
}
void PlatformServices::SetUserStats(std::map<UserStatsKey, int> values, ResultCallback callback) {
    if (_userStatsService) _userStatsService->SetUserStats(std::move(values), std::move(callback));
}
void PlatformServices::UpdateLeaderboard(std::map<std::string, int> values, ResultCallback callback) {
    if (_userStatsService) _userStatsService->UpdateLeaderboard(std::move(values), std::move(callback));
}

namespace {
template <class T> std::shared_ptr<T> StoreAndInitialize(std::shared_ptr<T>& place, std::shared_ptr<T> service) {
    place = std::move(service);
    place->Initialize();
    return place;
}
} // namespace
std::shared_ptr<Currency::ICurrencyService> PlatformServices::CreateCurrencyService() {
    return StoreAndInitialize(_currencyService, PlatformServiceBinder::GetCurrencyService());
}
std::shared_ptr<IInventoryService> PlatformServices::CreateInventoryService() {
    return StoreAndInitialize(_inventoryService, PlatformServiceBinder::GetInventoryService());
}
std::shared_ptr<IStoreService> PlatformServices::CreateStoreService() {
    return StoreAndInitialize(_storeService, PlatformServiceBinder::GetStoreService());
}
std::shared_ptr<IStoreRentService> PlatformServices::CreateRentService() {
    return StoreAndInitialize(_rentService, PlatformServiceBinder::GetRentService());
}
std::shared_ptr<ISaleService> PlatformServices::CreateSaleService() {
    return StoreAndInitialize(_saleService, PlatformServiceBinder::GetSaleService());
}
void PlatformServices::ReloadPrices() {
    // The store's catalogue comes last, because its arrival makes open pages show all prices again.
    if (_rentService) _rentService->Initialize();
    if (_saleService) _saleService->Initialize();
    if (_storeService) _storeService->Initialize();
}

void PlatformServices::LoginWithAuthService(ResultCallback callback) {
    const auto service = _authService;
    const auto connections = std::make_shared<std::pair<int, int>>();
    // Both callbacks belong to this attempt to sign in. The next attempt connects its own.
    const auto disconnect = [service = service.get(), connections] {
        service->onLoginSuccess.Disconnect(connections->first);
        service->onLoginFailure.Disconnect(connections->second);
    };
    connections->first = service->onLoginSuccess.Connect(this, [this, callback, disconnect] {
        disconnect();
        SaveAccountUserNameIfChanged(GUEST_USER_NAME, GetGuestID());
        Preferences::Set("IsUserLoggedIn", true);
        Preferences::Set(LOGIN_TYPE, GUEST);
        OnLoginSuccess();
        IsUserChecked = true;
        if (callback) callback(true);
    });
    connections->second = service->onLoginFailure.Connect(this, [this, callback, disconnect](const std::string& message) {
        disconnect();
        DebugUtils::Error("Framework :: Auth Service Error : " + message);
        HidePreloader();
        if (callback) callback(false);
    });
    service->Login();
}

void PlatformServices::FinishPlatformLogin(const ResultCallback& callback) {
    SaveAccountUserNameIfChanged(GPG_USER_NAME, _socialLogin->UserName());
    OnLoginSuccess();
    Run(FetchAndAssignPlayerAvatar());
    IsUserChecked = true;
    Preferences::Set("IsUserLoggedIn", true);
    Preferences::Set(LOGIN_TYPE, GPG);
    if (callback) callback(true);
}

void PlatformServices::LoginWithGoogle(ResultCallback callback) {
    _socialLogin->Login([this, callback](bool success, const std::string&) {
        if (success) {
            _authService->onLoginSuccess.Dispatch();
            return FinishPlatformLogin(callback);
        }
        HidePreloader();
        if (callback) callback(false);
    });
}

void PlatformServices::LinkWithGoogle(ResultCallback callback) {
    const auto refuse = [this, callback] {
        HidePreloader();
        if (callback) callback(false);
    };
    _socialLogin->AuthenticateOnPlatform([this, callback, refuse](bool success, const std::string&) {
        if (!success) return refuse();
        _authService->LinkSocialAccount(*_socialLogin, [this, callback, refuse](bool isLinked) {
            if (isLinked)
                FinishPlatformLogin(callback);
            else
                refuse(); // the platform's account may belong to another player already; the user then stays a guest
        });
    });
}

void PlatformServices::GPGLogout() { _socialLogin->Logout(); }
bool PlatformServices::CanSignInAutomatically() const {
    return IsUserLoggedIn() && Preferences::Get("issueOnLastLogin", "").empty();
}
bool PlatformServices::IsUserLoggedIn() const { return Preferences::Get("IsUserLoggedIn", false); }
std::string PlatformServices::LoggedInType() const { return Preferences::Get(LOGIN_TYPE, ""); }
bool PlatformServices::IsGPGUserAuthenticated() const { return _socialLogin && _socialLogin->IsUserAuthenticated(); }
bool PlatformServices::IsFirstLogin() const { return GetUserData(IS_FIRST_LOGIN).empty(); }

std::string PlatformServices::GetGuestID() const {
    const std::string id = Device::Id();
    return "Guest_" + id.substr(id.size() - std::min<size_t>(10, id.size()));
}

Routine PlatformServices::FetchAndAssignPlayerAvatar() {
    auto picture = _socialLogin->UserPicture();
    for (int i = 0; i < 50 && !picture; ++i) {
        co_await Seconds(0.2f);
        picture = _socialLogin->UserPicture();
    }
    if (picture) gpgUserProfilePic = std::move(picture);
    HidePreloader();
}

void PlatformServices::HidePreloader() {
    if (const auto pages = VQ_UIManager::Instance()) pages->HidePage(VQ_UIPage_EUIPageId::PRELOADER);
}
} // namespace Tavmo::Framework::PlatformServices

DESCRIBE(PlatformServices, m_Catalog)
DESCRIBE_ACTIONS(PlatformServices, ClickOnPromocodeApply)
