#pragma once
#include "platform/core/Time.h"

class RemoteConfigController;

namespace Tavmo::FirebaseFramework {
// Finds out once whether the app platform can be used; analytics sends nothing to it before.
class FirebaseController : public Behaviour {
public:
    enum class EFirebaseInit { UnInitialized, Initiated, Success, Failed };

    static Ref<FirebaseController> Instance;
    static EFirebaseInit FirebaseInitStatus;
    bool mIsInitialized = false;
    std::function<void()> OnFirebaseInitialized;
    Ref<RemoteConfigController> m_RemoteConfigController;

    void Init(); // again when the connection comes back after a start without one
    bool IsFirebaseInitialized() const { return mIsInitialized; }
    Routine WaitForFirebaseInit();

protected:
    void Awake() override { Instance = this; }

private:
    void Succeed();
};
} // namespace Tavmo::FirebaseFramework

class DynamicLinkController : public Behaviour { // notes the links that open the game
protected:
    void OnEnable() override;
    void OnDisable() override;

private:
    int Subscription = 0;
};

namespace Tavmo::Cricket::Helpers {
struct DateTimeHelper {
    static constexpr int64_t INDIAN_ZONE = 5 * 3600 + 1800; // seconds ahead of UTC; the zone knows no summer time
    static DateTime ConvertToUTCDateTime(std::string_view time, int64_t zone); // "dd-MM-yyyy HH:mm:ss"; throws for another form
};
} // namespace Tavmo::Cricket::Helpers
