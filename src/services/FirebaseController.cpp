/*
 * Starts the event sender, records the outcome and calls one callback when it is ready. After a
 * failure a routine waits until a later `Init` succeeds. Besides this, links in push messages are
 * logged, and local times are converted to UTC.
 */
#include "services/FirebaseController.h"
#include "foundation/DebugUtils.h"
#include "platform/core/Describe.h"
#include "platform/services/Service.h"
#include "platform/services/Services.h"
#include "services/RemoteConfigController.h"

namespace Tavmo::FirebaseFramework {
Ref<FirebaseController> FirebaseController::Instance;
FirebaseController::EFirebaseInit FirebaseController::FirebaseInitStatus = EFirebaseInit::UnInitialized;

void FirebaseController::ReportInitialized() {
    mIsInitialized = true;
    // The flag is set before, so the callback already sees `IsFirebaseInitialized()` as true. A
    // copy is called, so the callback may replace or clear `OnFirebaseInitialized` while it runs.
    if (const auto call = OnFirebaseInitialized) call();
}
void FirebaseController::Init() {
    FirebaseInitStatus = EFirebaseInit::Initiated;
    Service<AnalyticsSender>().Start().Then([self = Ref<FirebaseController>(this)](const Reply<>& reply) {
        if (!self) return;
        if (reply.Result()) {
            DebugUtils::Log("Initialize firebase");
            FirebaseInitStatus = EFirebaseInit::Success;
            self->ReportInitialized();
            return;
        }
        FirebaseInitStatus = EFirebaseInit::Failed;
        DebugUtils::Log("Firebase Not Initialize ...!");
        self->Run(self->WaitForFirebaseInit());
    });
}
Routine FirebaseController::WaitForFirebaseInit() {
    // This routine does not try again itself: the wait ends when the static status becomes
    // `Success`, for example through another `Init` call.
    co_await Until([] { return FirebaseInitStatus == EFirebaseInit::Success; });
    ReportInitialized();
    DebugUtils::Log("Firebase is initialized verified..");
}
} // namespace Tavmo::FirebaseFramework

void DynamicLinkController::OnEnable() {
    PushMessageListenerId = Service<PushMessageReceiver>().Received.Add(this, [](Texts message) {
        if (const auto link = message.find("link"); link != message.end())
            // What follows "?" or "#" in the link is not logged, because it may contain secrets.
            DebugUtils::Log("Received dynamic link " + link->second.substr(0, link->second.find_first_of("?#")));
    });
}
// Needs the number that `OnEnable` stored. Without the removal, each new enabling would add
// another listener.
void DynamicLinkController::OnDisable() { Service<PushMessageReceiver>().Received.Remove(PushMessageListenerId); }

DateTime Tavmo::Cricket::Helpers::DateTimeHelper::ConvertToUTCDateTime(std::string_view time, int64_t zone) {
    const auto read = DateTime::Parse(time, "dd-MM-yyyy HH:mm:ss");
    if (!read) throw std::invalid_argument("not a time: " + std::string(time));
    // For India, 05:30:00 minus 19800 seconds gives 00:00:00 UTC.
    return {read->Seconds - zone};
}

using Tavmo::FirebaseFramework::FirebaseController;
DESCRIBE(FirebaseController, m_RemoteConfigController)
DESCRIBE_ACTIONS(FirebaseController, Init)
DESCRIBE(DynamicLinkController)
