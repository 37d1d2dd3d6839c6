#include "services/Notifications.h"

#include "foundation/DebugUtils.h"
#include "platform/services/Service.h"
#include "platform/services/Services.h"
#include "platform/storage/Storage.h"
#include "services/PlatformServices.h"

CLocalNotificationManager& CLocalNotificationManager::p_GetInstance() {
    static CLocalNotificationManager manager;
    return manager;
}
void CLocalNotificationManager::NotifyPlayerTrainingCompleted(const std::string&, int, int, int) {
    Preferences::Set("NotificationID", Preferences::Get("NotificationID", 0) + 1);
}
void CLocalNotificationManager::NotifyUpgradedToTier(const std::string& playerName, int tier, int delay, int id) {
    NotifyPlayerTrainingCompleted(playerName, tier, delay, id);
}

namespace Tavmo::Framework::PlatformServices {
namespace Notifications {
namespace {
bool IsEnabledInTitleData(const char* key) {
    const auto titleData = PlatformServices::TitleData();
    return !titleData || titleData->GetData(key, "true") == "true";
}
} // namespace

class TAvmo_PlayfabNotificationServerAgent : public INotificationServerAgent {
public:
    void Initialize(ResultCallback completion) override { completion(true); }
    bool IsServiceEnabled() const override { return IsEnabledInTitleData("playfab_notifications_enabled"); }
    void RegisterForPushNotification(std::string token, std::string playerId) override {
        if (token.empty() || playerId.empty()) return;
        Service<PushMessageReceiver>()
            .Register(std::move(token), "Push notifications registered successfully")
            .Then([](const Task<Answer<Nothing>>& task) {
                DebugUtils::Log(task.Result() ? "PlayFab: Push Registration Successful" : "PlayFab: Push Registration failed: ");
            });
    }
};

class TAvmo_FirebaseNotificationService : public INotificationService,
                                          public IGameService,
                                          public std::enable_shared_from_this<TAvmo_FirebaseNotificationService> {
public:
    explicit TAvmo_FirebaseNotificationService(std::string player) : playerID(std::move(player)) {}
    void SetPlayerId(std::string player) override { playerID = std::move(player); }
    void RegisterThirdPartyServerAgent(std::shared_ptr<INotificationServerAgent> agent) override {
        serverAgent = std::move(agent);
    }
    bool IsServiceEnabled() const override { return IsEnabledInTitleData("firebase_notifications_enabled"); }
    void Initialize(ResultCallback completion) override {
        Service<PushMessageReceiver>().Start().Then([self = shared_from_this(), completion](const Task<Answer<Nothing>>& task) {
            const auto answer = task.Result();
            if (answer)
                self->Listening = Service<PushMessageReceiver>().Received.Add([weak = std::weak_ptr(self)](const Texts& message) {
                    if (const auto service = weak.lock()) service->HandlePushMessage(message);
                });
            else
                DebugUtils::Error("Could not resolve all Firebase dependencies: " + answer.Error);
            completion(static_cast<bool>(answer));
        });
    }
    ~TAvmo_FirebaseNotificationService() override {
        if (Listening) Service<PushMessageReceiver>().Received.Remove(Listening);
    }

private:
    std::shared_ptr<INotificationServerAgent> serverAgent = std::make_shared<TAvmo_PlayfabNotificationServerAgent>();
    std::string playerID;
    int Listening = 0;

    // The message contains either a token, by which the backend can reach this device, or a sender. The token is secret, so it
    // is never logged.
    void HandlePushMessage(const Texts& message) {
        if (const auto token = message.find("token"); token != message.end()) {
            if (!serverAgent || !serverAgent->IsServiceEnabled()) return;
            serverAgent->Initialize([agent = serverAgent, player = playerID, token = token->second](bool) {
                agent->RegisterForPushNotification(token, player);
            });
        } else if (const auto from = message.find("from"); from != message.end())
            DebugUtils::Log("FCM: Received a new message from: " + from->second);
    }
};
} // namespace Notifications

std::shared_ptr<Notifications::INotificationService> PlatformServiceBinder::GetNotificationService(std::string playerId) {
    return std::make_shared<Notifications::TAvmo_FirebaseNotificationService>(std::move(playerId));
}
} // namespace Tavmo::Framework::PlatformServices
