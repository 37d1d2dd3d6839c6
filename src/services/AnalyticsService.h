/*
 * Passes the game's events on to statistics services through one common interface. The game talks
 * to `IAnalyticsService`, which gathers properties one by one and sends them with the next event.
 * Vendors registered with it receive the events in their own way; two are defined here, one of
 * them disabled. Properties must therefore be added before the `LogEvent` call to which they
 * belong.
 */
#pragma once
#include "services/AnalyticsController.h"
#include "services/IServices.h"

namespace Tavmo::Framework::PlatformServices {
// Receives the game's analytics events, for example to pass them on to a statistics service.
class IAnalyticsVender : public IGameService {
public:
    virtual void SetProperty(std::string name, std::string value) = 0;
    virtual void SetUserId(std::string id) = 0;
    // The reference is only sure to be valid during the call, so a vendor that sends later must
    // copy the properties first.
    virtual void LogEvent(const std::string& eventName, const AnalyticsEventParameters& properties) = 0;
};

class IAnalyticsService : public IService, public IGameService {
public:
    virtual void RegisterBiVendor(std::shared_ptr<IAnalyticsVender> vendor) = 0;
    virtual void SetUserProperties(std::string playerId) = 0;
    virtual void LogEvent(const std::string& eventName) = 0;
    virtual void LogError(std::string error, std::string stackTrace, std::string condition) = 0;
    virtual void AddProperty(std::string name, std::string value) = 0;
    virtual void AddDictionaryProperties(std::string prefix, const std::map<std::string, std::string>& values) = 0;
    virtual void AddDictionaryProperties(std::string prefix, const std::map<std::string, int>& values) = 0;
};

namespace Analytics {
struct AnalyticsProperties {
    // Each name needs its own asterisk, since without it the declaration would make a single
    // `char` instead of a string.
    static constexpr const char *BuildEnvironment = "build_env", *PlayerId = "player_id", *ErrorInfo = "error_info",
                                *StackTrace = "stacktrace", *Condition = "condition";
};
struct AnalyticsEvents {
    static constexpr const char* Error = "c_error";
};

// `shared_from_this` works only while a `std::shared_ptr` owns the object, otherwise it throws
// `std::bad_weak_ptr`; so the service must not be created on the stack.
class AnalyticsService : public IAnalyticsService, public std::enable_shared_from_this<AnalyticsService> {
public:
    void Initialize(ResultCallback completion) override; // reports success even if some vendors cannot be started
    void RegisterBiVendor(std::shared_ptr<IAnalyticsVender> vendor) override;
    void SetUserProperties(std::string playerId) override;
    void LogEvent(const std::string& eventName) override;
    void LogError(std::string error, std::string stackTrace, std::string condition) override;
    // does nothing if the next event already has a property of this name
    void AddProperty(std::string name, std::string value) override;
    void AddDictionaryProperties(std::string prefix, const std::map<std::string, std::string>& values) override;
    void AddDictionaryProperties(std::string prefix, const std::map<std::string, int>& values) override;
    void HandleApplicationLog(std::string message, std::string stackTrace, LogLevel type);

private:
    // Takes the callback by value, because a coroutine may outlive the caller's variables and a
    // reference would then dangle.
    Task<> Start(ResultCallback completion);
    // Shared ownership keeps a vendor alive as long as it is in this list, even if the caller
    // drops its own pointer.
    std::vector<std::shared_ptr<IAnalyticsVender>> _biVendors;
    AnalyticsEventParameters _properties; // properties of the next event, which `LogEvent` sends and clears
    std::string _playerId, _buildEnv = "dev_en";
};

class TAvmo_FirebaseAnalytics : public IAnalyticsVender {
public:
    void Initialize(ResultCallback completion) override;
    bool IsServiceEnabled() const override;
    void SetProperty(std::string name, std::string value) override;
    void SetUserId(std::string id) override;
    void LogEvent(const std::string& eventName, const AnalyticsEventParameters& properties) override;
};
// Disabled, because the game sends its events to the backend through `AnalyticsController` already.
class TAvmo_PlayfabAnalytics : public IAnalyticsVender {
public:
    // Reports success at once, so that a start that waits for this vendor can go on.
    void Initialize(ResultCallback completion) override { completion(true); }
    bool IsServiceEnabled() const override { return false; }
    void SetProperty(std::string, std::string) override {}
    void SetUserId(std::string) override {}
    void LogEvent(const std::string& eventName, const AnalyticsEventParameters& properties) override;
};
} // namespace Analytics
} // namespace Tavmo::Framework::PlatformServices
