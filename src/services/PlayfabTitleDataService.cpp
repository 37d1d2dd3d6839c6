#include <charconv>

#include "foundation/CUtilities_Text.h"
#include "foundation/DebugUtils.h"
#include "foundation/JSON.h"
#include "platform/application/Application.h"
#include "platform/services/Service.h"
#include "platform/services/Services.h"
#include "services/PlatformServices.h"
#include "services/PlayfabManager.h"

namespace Tavmo::Framework::PlatformServices {
AppVersionNumber AppVersionNumber::From(std::string_view text) { return From(text, AppVersionNumber()); }

AppVersionNumber AppVersionNumber::From(std::string_view text, const AppVersionNumber& otherwise) {
    AppVersionNumber version;
    size_t part = 0;
    const char *at = text.data(), *const end = at + text.size();
    for (; part < 4; ++part) {
        const auto [next, error] = std::from_chars(at, end, version.Parts[part]);
        if (error != std::errc() || version.Parts[part] < 0) return otherwise;
        at = next;
        if (at == end) break;
        if (*at++ != '.') return otherwise;
    }
    return at == end && part >= 1 && part < 4 ? version : otherwise;
}
std::string AppVersionNumber::ToString() const {
    return std::to_string(Parts[0]) + "." + std::to_string(Parts[1]) + "." + std::to_string(Parts[2]) + "." +
           std::to_string(Parts[3]);
}

namespace {
// Settings that the game's operators can change without a new version of the game.
class PlayfabTitleDataService : public ITitleDataService,
                                public IGameService,
                                public std::enable_shared_from_this<PlayfabTitleDataService> {
public:
    void Initialize(ResultCallback completion) override { Fetch(shared_from_this(), std::move(completion)); }

    std::string GetData(const std::string& key, const std::string& defaultValue) const override {
        const auto found = _configData.find(key);
        return found == _configData.end() ? defaultValue : found->second;
    }
    int GetIntegerData(const std::string& key, int defaultValue) const override {
        return stringExtensions::ToInt(GetData(key, ""), defaultValue);
    }
    bool GetBoolData(const std::string& key, bool defaultValue) const override {
        return stringExtensions::ToBool(GetData(key, ""), defaultValue);
    }

    AppVersionNumber AppVersion() const override { return AppVersionNumber::From(Application::Version()); }
    // Without a valid entry in the title data, the installed version counts as allowed and as the latest one.
    AppVersionNumber MinAppVersion() const override {
        return AppVersionNumber::From(GetData("app_min_version_gp", ""), AppVersion());
    }
    AppVersionNumber StoreAppVersion() const override {
        return AppVersionNumber::From(GetData("app_store_version_gp", ""), AppVersion());
    }
    std::string StoreFrontURL() const override { return GetData("playstore_url", ""); }
    std::string BrimluxtURL() const override { return GetData("android_brimlux_url", ""); }
    int RoomLockTime() const override { return GetIntegerData("room_lock_time", 0); }

    bool IsFirebaseEventsEnabled() const override { return IsFeatureEnabled("FirebaseEvents"); }
    bool IsPlayfabEventsEnabled() const override { return IsFeatureEnabled("PlayfabEvents"); }
    bool IsBrimluxPromoEnabled() const override { return IsFeatureEnabled("BrimluxPromo"); }
    bool IsMultiplayerEnabled() const override { return IsFeatureEnabled("MultiplayerEnable"); }
    bool IsVPLMultiplayerEnabled() const override { return IsFeatureEnabled("VPLMultiplayerEnable"); }
    bool VPLMPSecondaryEconomyEnabled() const override { return IsFeatureEnabled("VPLMPSecondaryEconomyEnabled"); }
    bool UserProfileEnabled() const override { return IsFeatureEnabled("UserProfileEnabled"); }
    bool IsTestMatchEnabled() const override { return IsFeatureEnabled("TestMatchEnabled"); }
    bool IsCustomFieldingEnabled() const override { return IsFeatureEnabled("IsCustomFieldingEnabled"); }

private:
    Texts _configData;
    std::map<std::string, bool, std::less<>> Switches;

    static Task<> Fetch(std::shared_ptr<PlayfabTitleDataService> self, ResultCallback completion) {
        self->_configData = co_await PlayfabManager::RepeatUntilSuccess<Texts>([] { return Service<Backend>().TitleData(); },
                                                                               "Got error getting titleData:");
        self->ReadFeatureSwitches();
        completion(true);
    }

    bool IsFeatureEnabled(std::string_view name) const {
        const auto found = Switches.find(name);
        return found != Switches.end() && found->second;
    }

    // If the document is invalid, all switches stay as they are.
    void ReadFeatureSwitches() {
        const std::string text = GetData("kill_switch_data", "");
        if (text.empty()) return Switches.clear(); // those of the day before may still be there
        try {
            std::map<std::string, bool, std::less<>> switches;
            for (const JSON& service : JSON(text)["services"].Elements()) {
                const JSON enabled = service["enabled"];
                const bool isOn = enabled.Type() == JSONType::BOOLEAN
                                      ? enabled.AsBool()
                                      : enabled.Type() == JSONType::STRING && enabled.AsString() == "True";
                switches.emplace(service["name"].AsString(), isOn); // if a service is listed twice, the first entry counts
            }
            Switches = std::move(switches);
        } catch (const std::exception& problem) { DebugUtils::Error(std::string("kill_switch_data: ") + problem.what()); }
    }
};
} // namespace

std::shared_ptr<ITitleDataService> PlatformServiceBinder::GetTitleDataService() {
    return std::make_shared<PlayfabTitleDataService>();
}
} // namespace Tavmo::Framework::PlatformServices
