#include "foundation/DebugUtils.h"
#include "platform/core/Describe.h"
#include "platform/services/Service.h"
#include "platform/services/Services.h"
#include "platform/storage/Storage.h"
#include "services/PlatformServices.h"
#include "services/PlayfabManager.h"

namespace Tavmo::Framework::PlatformServices {
namespace AuthService {
namespace {
// The only credential of a guest: a random text that is created once for this installation. It is stored in two files, each with
// a checksum, so that the account survives if one file is damaged. Only this user of the machine can read the files.
std::string LoadOrCreateGuestSecret() {
    constexpr size_t size = 32;
    constexpr std::array files{"guest.secret", "guest.secret.copy"};
    const auto written = [](const std::string& secret) { return secret + Md5(secret).substr(0, 8); };
    const auto isWhole = [&](const std::optional<std::string>& text) {
        return text && text->size() > size && *text == written(text->substr(0, size));
    };
    std::string secret;
    for (const char* file : files)
        if (const auto text = GameDataFolder::Read(file); secret.empty() && isWhole(text)) secret = text->substr(0, size);
    if (const auto text = GameDataFolder::Read(files[0]); secret.empty() && text && text->size() == size)
        secret = *text; // older versions of the game stored no checksum
    const bool isNew = secret.empty();
    if (isNew) secret = RandomBytes(size);
    bool isKept = !isNew;
    // Only damaged or missing copies are replaced: a valid copy of another credential may be the only way back to an older
    // account.
    for (const char* file : files)
        if (!isWhole(GameDataFolder::Read(file))) isKept = GameDataFolder::Write(file, written(secret)) || isKept;
    // An account whose credential was not saved would be lost after this run, so the result is empty and no account is created.
    return isKept ? secret : "";
}

void StorePlayerId(const std::string& account) {
    PlayfabManager::PlayfabId = account;
    Preferences::Set(PlatformServices::PLAYER_ID, account);
}
} // namespace

class PlayfabAuthService : public IAuthService, public std::enable_shared_from_this<PlayfabAuthService> {
public:
    bool isAuthInitialized = false;

    void Login() override {
        Service<Backend>()
            .SignIn(LoadOrCreateGuestSecret())
            .Then([self = shared_from_this()](const Task<Answer<std::string>>& task) {
                const auto answer = task.Result();
                PlayfabManager::RecordLastError(answer.Error, answer.Message);
                if (!answer) return self->onLoginFailure.Dispatch(answer.Message);
                StorePlayerId(answer.Value);
                self->isAuthInitialized = true;
                self->onLoginSuccess.Dispatch();
                DebugUtils::Log("Playfab ID : " + answer.Value);
            });
    }
    void Logout() override {}
    bool IsInitialized() const override { return isAuthInitialized; }
    std::string PlayerId() const override { return PlayfabManager::PlayfabId; }
    void LinkSocialAccount(ISocialAuthService& service, ResultCallback callback) override {
        Service<Backend>().Link("platform:" + service.GetAuthToken()).Then([callback](const Task<Answer<Nothing>>& task) {
            if (callback) callback(static_cast<bool>(task.Result()));
        });
    }
};

class GoogleAuthService : public ISocialAuthService, public std::enable_shared_from_this<GoogleAuthService> {
public:
    void Init() override {}
    void AuthenticateOnPlatform(LoginCallback callback) override {
        Service<PlatformAccount>().SignIn().Then([self = shared_from_this(), callback](const Task<Answer<std::string>>& task) {
            const auto answer = task.Result();
            if (answer) self->Token = answer.Value;
            callback(static_cast<bool>(answer), answer.Message);
        });
    }
    void Login(LoginCallback callback) override {
        AuthenticateOnPlatform([self = shared_from_this(), callback](bool success, const std::string& message) {
            if (!success) return callback(false, message);
            Service<Backend>().SignIn("platform:" + self->Token).Then([callback](const Task<Answer<std::string>>& task) {
                const auto answer = task.Result();
                if (answer) {
                    DebugUtils::Log("Signed In as " + answer.Value);
                    StorePlayerId(answer.Value);
                }
                callback(static_cast<bool>(answer), answer.Message);
            });
        });
    }
    void Logout() override {
        Token.clear();
        Service<PlatformAccount>().SignOut();
    }
    std::string GetAuthToken() const override { return Token; }
    bool IsUserAuthenticated() const override { return !Token.empty(); }
    std::string UserName() const override { return Service<PlatformAccount>().Name(); }
    std::shared_ptr<const Sprite> UserPicture() const override { return Service<PlatformAccount>().Picture(); }

private:
    std::string Token;
};

// For iOS. There is no version of the game for iOS yet.
class GameCenterAuthService : public GoogleAuthService {
public:
    void Login(LoginCallback callback) override {
        AuthenticateOnPlatform([callback](bool success, const std::string&) { callback(success, ""); });
    }
    void Logout() override {}
    std::string GetAuthToken() const override { return ""; }
    bool IsUserAuthenticated() const override { return false; }
};
} // namespace AuthService

std::shared_ptr<AuthService::IAuthService> PlatformServiceBinder::GetAuthService() {
    return std::make_shared<AuthService::PlayfabAuthService>();
}
std::shared_ptr<AuthService::ISocialAuthService> PlatformServiceBinder::GetSocialLogin(Services kind) {
    if (kind == Services::Google) return std::make_shared<AuthService::GoogleAuthService>();
    if (kind == Services::iOS) return std::make_shared<AuthService::GameCenterAuthService>();
    return nullptr;
}
} // namespace Tavmo::Framework::PlatformServices
