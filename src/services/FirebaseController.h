#pragma once
#include "platform/core/Time.h"

class RemoteConfigController;

namespace Tavmo::FirebaseFramework {
// Checks at the start whether the app platform's event log is available. If not, `AnalyticsController` sends no events there.
class FirebaseController : public Behaviour {
public:
    enum class EFirebaseInit { UnInitialized, Initiated, Success, Failed };

    static Ref<FirebaseController> Instance;
    static EFirebaseInit FirebaseInitStatus;
    bool mIsInitialized = false;
    std::function<void()> OnFirebaseInitialized;
    Ref<RemoteConfigController> m_RemoteConfigController;

    void Init(); // called again when the device comes online after an offline start
    bool IsFirebaseInitialized() const { return mIsInitialized; }
    Routine WaitForFirebaseInit();

protected:
    void Awake() override { Instance = this; }

private:
    void ReportInitialized();
};
} // namespace Tavmo::FirebaseFramework

// Logs the links by which other apps open the game.
class DynamicLinkController : public Behaviour {
protected:
    void OnEnable() override;
    void OnDisable() override;

private:
    int PushMessageListenerId = 0;
};

namespace Tavmo::Cricket::Helpers {
struct DateTimeHelper {
    static constexpr int64_t INDIAN_ZONE = 5 * 3600 + 1800; // in seconds ahead of UTC; India has no daylight saving time
    // `time` has the format "dd-MM-yyyy HH:mm:ss", any other throws an exception. `zone` is the number of seconds ahead of UTC.
    static DateTime ConvertToUTCDateTime(std::string_view time, int64_t zone);
};
} // namespace Tavmo::Cricket::Helpers
