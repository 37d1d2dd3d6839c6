#include "services/AnalyticsService.h"
#include "foundation/DebugUtils.h"
#include "platform/application/Application.h"
#include "platform/services/Service.h"
#include "platform/services/Services.h"
#include "services/PlatformServices.h"

namespace Tavmo::Framework::PlatformServices {
namespace Analytics {
void AnalyticsService::RegisterBiVendor(std::shared_ptr<IAnalyticsVender> vendor) {
    if (std::ranges::find(_biVendors, vendor) == _biVendors.end()) _biVendors.push_back(std::move(vendor));
}

void AnalyticsService::Initialize(ResultCallback completion) { Start(std::move(completion)); }
Task<> AnalyticsService::Start(ResultCallback completion) {
    const auto self = shared_from_this(); // keeps the service alive, because a new sign-in replaces it while it still starts
    for (const auto& vendor : std::vector(_biVendors)) {
        const std::string name = TypeNameOf(typeid(*vendor));
        if (!vendor->IsServiceEnabled()) {
            DebugUtils::Warning("BI service not enabled, vendor - " + name);
            continue;
        }
        TaskCompletionSource<bool> started;
        vendor->Initialize([started](bool success) mutable { started.Finish(success); });
        const bool success = co_await started.Result();
        vendor->SetServiceInitialized(success);
        DebugUtils::Log(
            (success ? "BI Service intialization successful, vendor - " : "BI Service intialization failed, vendor - ") + name);
    }
    static std::weak_ptr<AnalyticsService> Hearing;
    static bool IsSubscribed = false;
    const auto titleData = PlatformServices::TitleData();
    if (titleData && titleData->GetBoolData("error_bi_events_enabled")) {
        Hearing = self;
        if (!std::exchange(IsSubscribed, true)) {
            // errors from before the sign-in
            for (const std::string& line : Log::ExceptionLines) HandleApplicationLog(line, "", LogLevel::Error);
            Log::Written.Add([](LogLevel level, std::string message) {
                static bool IsReporting = false; // an error while reporting must not cause another report
                if (IsReporting) return;
                IsReporting = true;
                if (const auto service = Hearing.lock()) service->HandleApplicationLog(std::move(message), "", level);
                IsReporting = false;
            });
        }
    }
    completion(true);
}

void AnalyticsService::SetUserProperties(std::string playerId) {
    _playerId = playerId;
    for (const auto& vendor : _biVendors)
        if (vendor->IsServiceEnabled()) {
            vendor->SetUserId(playerId);
            vendor->SetProperty(AnalyticsProperties::PlayerId, playerId);
        }
}
void AnalyticsService::AddProperty(std::string name, std::string value) {
    if (!_properties.Has(name)) _properties.Add(std::move(name), std::move(value));
}
void AnalyticsService::AddDictionaryProperties(std::string prefix, const std::map<std::string, std::string>& values) {
    for (const auto& [name, value] : values) AddProperty(prefix + name, value);
}
void AnalyticsService::AddDictionaryProperties(std::string prefix, const std::map<std::string, int>& values) {
    for (const auto& [name, value] : values) AddProperty(prefix + name, std::to_string(value));
}
void AnalyticsService::LogEvent(const std::string& eventName) {
    AddProperty(AnalyticsProperties::BuildEnvironment, _buildEnv);
    const AnalyticsEventParameters properties = std::exchange(_properties, {});
    for (const auto& vendor : _biVendors)
        if (vendor->IsServiceEnabled()) vendor->LogEvent(eventName, properties);
}
void AnalyticsService::LogError(std::string error, std::string stackTrace, std::string condition) {
    AddProperty(AnalyticsProperties::ErrorInfo, std::move(error));
    AddProperty(AnalyticsProperties::StackTrace, std::move(stackTrace));
    AddProperty(AnalyticsProperties::Condition, std::move(condition));
    LogEvent(AnalyticsEvents::Error);
}
void AnalyticsService::HandleApplicationLog(std::string message, std::string stackTrace, LogLevel type) {
    if (type == LogLevel::Error) LogError("Error", std::move(stackTrace), std::move(message));
}

bool TAvmo_FirebaseAnalytics::IsServiceEnabled() const {
    const auto titleData = PlatformServices::TitleData();
    return titleData && titleData->GetData("firebase_enabled", "true") == "true";
}
void TAvmo_FirebaseAnalytics::Initialize(ResultCallback completion) {
    Service<AnalyticsSender>().Start().Then([completion](const Reply<>& reply) {
        const auto answer = reply.Result();
        if (!answer) DebugUtils::Error("The app platform cannot be used: " + answer.Error);
        completion(static_cast<bool>(answer));
    });
}
void TAvmo_FirebaseAnalytics::SetProperty(std::string name, std::string value) {
    Service<AnalyticsSender>().Send("user_property", {{std::move(name), std::move(value)}});
}
void TAvmo_FirebaseAnalytics::SetUserId(std::string id) { Service<AnalyticsSender>().Send("user_id", {{"id", std::move(id)}}); }
void TAvmo_FirebaseAnalytics::LogEvent(const std::string& eventName, const AnalyticsEventParameters& properties) {
    Service<AnalyticsSender>().Send(eventName, properties.Texts());
}
void TAvmo_PlayfabAnalytics::LogEvent(const std::string& eventName, const AnalyticsEventParameters& properties) {
    Service<Backend>().SendAnalyticsEvent(eventName, properties.Json()).Then([eventName](const Reply<>& reply) {
        if (const auto answer = reply.Result())
            DebugUtils::Log("PlayfabEventLogged - " + eventName);
        else
            DebugUtils::Error(answer.Error + ": " + answer.Message);
    });
}
} // namespace Analytics

std::shared_ptr<IAnalyticsService> PlatformServiceBinder::GetAnalyticsService() {
    const auto service = std::make_shared<Analytics::AnalyticsService>();
    service->RegisterBiVendor(std::make_shared<Analytics::TAvmo_FirebaseAnalytics>());
    service->RegisterBiVendor(std::make_shared<Analytics::TAvmo_PlayfabAnalytics>());
    return service;
}
std::shared_ptr<IGameService> AsGameService(const std::shared_ptr<IAnalyticsService>& analytics) { return analytics; }
void IdentifyPlayer(IAnalyticsService& analytics, const std::string& playerId) { analytics.SetUserProperties(playerId); }
} // namespace Tavmo::Framework::PlatformServices
