#include "GameTest.h"
#include "foundation/DebugUtils.h"
#include "foundation/ModeEnums.h"
#include "platform/core/Describe.h"
#include "platform/services/LocalServices.h"
#include "platform/services/Service.h"
#include "services/AnalyticsController.h"
#include "services/AnalyticsService.h"
#include "services/FirebaseController.h"
#include "services/GenericAnalyticsEvents.h"
#include "services/LocalRemoteConfigHandler.h"
#include "services/PlatformServices.h"
#include "services/StubServerBackend.h"

using namespace Tavmo::Framework::PlatformServices;
using Mode = GenericAnalyticsEvents::Mode;

namespace {
// A backend that only has title data and stores analytics events.
struct AnalyticsBackend : StubServerBackend {
    Texts Title;
    std::vector<std::pair<std::string, std::string>> Events;
    Reply<Texts> TitleData() override { return Answering(Title); }
    Reply<> SendAnalyticsEvent(std::string name, std::string body) override {
        Events.emplace_back(std::move(name), std::move(body));
        return Answering(Nothing());
    }
};
std::string Switches(bool platform, bool backend) {
    return std::string(R"({"services":[{"name":"FirebaseEvents","enabled":)") + (platform ? "true" : "false") +
           R"(},{"name":"PlayfabEvents","enabled":)" + (backend ? "true" : "false") + "}]}";
}
} // namespace

class Events : public GameTest {
protected:
    std::shared_ptr<AnalyticsBackend> TestBackend = std::make_shared<AnalyticsBackend>();
    Ref<SceneObject> Object;
    void SetUp() override {
        GameTest::SetUp();
        ServiceSlot<Backend>() = TestBackend;
        Object = SceneObject::Create("Services");
        Object->Add<PlatformServices>();
        Object->Add<Tavmo::FirebaseFramework::FirebaseController>();
        AdvanceFrames(1);
    }
    void SignIn(Texts title) {
        TestBackend->Title = std::move(title);
        int started = 0;
        auto& ready = PlatformServices::Instance()->AllServicesRegisteredCallback;
        const int registration = ready.Add([&] { ++started; });
        PlatformServices::Instance()->LoginWithAuthService();
        EXPECT_TRUE(WaitUntil([&] { return started == 1; }, 5));
        ready.Remove(registration);
        LoggedAnalyticsEvents.clear();
        TestBackend->Events.clear();
    }
};

TEST_F(Events, AnEventGoesWhereTheTitleDataWantsIt) {
    AnalyticsController::LogEvents("early", {});
    Object->Get<Tavmo::FirebaseFramework::FirebaseController>()->Init();
    EXPECT_TRUE(LoggedAnalyticsEvents.empty() && TestBackend->Events.empty());
    for (const auto& [platform, backend] : {std::pair(false, false), {true, false}, {false, true}, {true, true}}) {
        SignIn({{"kill_switch_data", Switches(platform, backend)}});
        AnalyticsController::LogEvents("c_test", {{"number", int64_t(3)}, {"none", {}}, {"text", std::string("\"a\"")}});
        ASSERT_EQ(LoggedAnalyticsEvents.size(), platform ? 1u : 0u);
        if (platform) { EXPECT_EQ(LoggedAnalyticsEvents[0].second, (Texts{{"number", "3"}, {"none", ""}, {"text", "\"a\""}})); }
        ASSERT_EQ(TestBackend->Events.size(), backend ? 1u : 0u);
        if (backend) { EXPECT_EQ(TestBackend->Events[0].second, R"({"number":3,"none":null,"text":"\"a\""})"); }
    }
    // if one receiver is not available, the other one still gets the events
    Object->Get<Tavmo::FirebaseFramework::FirebaseController>()->mIsInitialized = false;
    LoggedAnalyticsEvents.clear();
    AnalyticsController::LogEvents("c_test", {});
    EXPECT_TRUE(LoggedAnalyticsEvents.empty());
    EXPECT_EQ(TestBackend->Events.back().second, "{}");
}

TEST_F(Events, TheTitleDataSwitchesFeatures) {
    const auto titleData = [] { return PlatformServices::Instance()->GetService<ITitleDataService>(); };
    for (const auto& [services, isOn] : {std::pair(R"([{"name":"TestMatchEnabled","enabled":true}])", true),
                                         {R"([{"name":"TestMatchEnabled","enabled":"True"}])", true},
                                         {R"([{"name":"TestMatchEnabled","enabled":"true"}])", false},
                                         {R"([{"name":"testmatchenabled","enabled":true}])", false},
                                         {R"([{"name":"TestMatchEnabled","enabled":false},
                                              {"name":"TestMatchEnabled","enabled":true}])",
                                          false},
                                         {R"([{"name":"TestMatchEnabled","enabled":true}, 7])", false}}) {
        SignIn({{"kill_switch_data", std::string(R"({"services":)") + services + "}"}});
        EXPECT_EQ(titleData()->IsTestMatchEnabled(), isOn) << services;
        EXPECT_FALSE(titleData()->IsMultiplayerEnabled()) << services;
    }
    SignIn({{"app_min_version_gp", "999.1"}, {"app_store_version_gp", "soon"}, {"room_lock_time", "many"}});
    EXPECT_GT(titleData()->MinAppVersion(), titleData()->AppVersion());
    EXPECT_EQ(titleData()->StoreAppVersion(), titleData()->AppVersion());
    EXPECT_EQ(titleData()->RoomLockTime(), 0);
}

TEST_F(Events, ACarelessRemoteConfigurationStopsNoStart) {
    const auto document = Object->Add<LocalRemoteConfigHandler>();
    SignIn({{"RemoteConfigData", R"({"parameters":{"a":{"defaultValue":{"value":"1","useInAppDefault":null}},"b":2}})"}});
    EXPECT_EQ(document->GetValue("a"), "1");
}

TEST_F(Events, ADeviceIsRegisteredForMessagesWhereTheTitleDataWantsIt) {
    struct Post : PushMessageReceiver {
        std::vector<std::string> RegisteredTokens;
        Reply<> Start() override { return AnalyticsBackend::Answering(Nothing()); }
        Reply<> Register(std::string token, std::string) override {
            RegisteredTokens.push_back(std::move(token));
            return Start();
        }
    };
    const auto post = std::make_shared<Post>();
    ServiceSlot<PushMessageReceiver>() = post;
    for (const Texts& title :
         {Texts(), {{"firebase_notifications_enabled", "false"}}, {{"playfab_notifications_enabled", "False"}}}) {
        post->RegisteredTokens.clear();
        SignIn(title);
        post->Received({{"token", "secret"}});
        EXPECT_EQ(post->RegisteredTokens.size(), title.empty() ? 1u : 0u);
    }
    for (const auto& line : LogLines) EXPECT_EQ(line.find("secret"), std::string::npos);
}

TEST_F(Events, ErrorsAreReportedOnceAndOnlyOnRequest) {
    SignIn({{"error_bi_events_enabled", "false"}});
    DebugUtils::Error("quiet");
    EXPECT_TRUE(LoggedAnalyticsEvents.empty());
    SignIn({{"error_bi_events_enabled", "true"}});
    SignIn({{"error_bi_events_enabled", "true"}}); // errors must still be reported only once after a second sign-in
    DebugUtils::Warning("a warning");
    DebugUtils::Error("a fault");
    ASSERT_EQ(LoggedAnalyticsEvents.size(), 1u);
    EXPECT_EQ(LoggedAnalyticsEvents[0].first, "c_error");
    EXPECT_EQ(LoggedAnalyticsEvents[0].second,
              (Texts{{"error_info", "Error"}, {"stacktrace", ""}, {"condition", "a fault"}, {"build_env", "dev_en"}}));
}

TEST_F(Events, EventsCarryWhatIsGivenUnderTheNamesOfOld) {
    using G = GenericAnalyticsEvents;
    SignIn({{"kill_switch_data", Switches(false, true)}});
    struct Case {
        std::function<void()> Send;
        const char* Body;
    };
    const auto economy = [](Mode mode, bool isCoins) {
        return [=] { G::EconomyBIeventsEntry("e", mode, "5", {}, "source", "reward", "watch_ads", "70", isCoins); };
    };
    const auto live = [](const char* fee) {
        return [=] { G::LiveChallangeEvent("e", "m", {}, {}, {}, {}, fee, "1", "2", {}, "9"); };
    };
    const auto vault = [](bool isAccess) {
        return [=] { G::ZRTValutBIEvents("e", "s", {}, {}, "1", "2", {}, {}, {}, isAccess); };
    };
    for (
        const Case& c : {
            Case{
                economy(Mode::QuickMatch, true),
                R"({"amount":"5","economy":"source","type":"reward","type_detail":"watch_ads","mode":"quickmatch","blalance_gc":"70"})"},
            Case{economy(Mode::DefaultMode, false),
                 R"({"amount":"5","economy":"source","type":"reward","type_detail":"watch_ads","blalance_pc":"70"})"},
            Case{
                economy(Mode::TestMatch, false),
                R"({"amount":"5","economy":"source","type":"reward","type_detail":"watch_ads","mode":"tournament","blalance_pc":"70"})"},
            Case{live("entry"), R"({"match_id":"m","entry_fee_gc":"1","entry_fee_pc":"2","blalance_pc":"9"})"},
            Case{live("ads"), R"({"match_id":"m","entry_fee_ad":"1","blalance_pc":"9"})"},
            Case{live("other"), R"({"match_id":"m","blalance_pc":"9"})"},
            Case{vault(true), R"({"season":"s","access_fee_gc":"1","access_fee_pc":"2"})"},
            Case{vault(false), R"({"season":"s","entry_fee_gc":"1","entry_fee_pc":"2"})"},
            Case{[] { G::TossBIEvent("e", "m", "WON", "bat", "QuickMatch"); },
                 R"({"match_id":"m","result":"won","role":"bat","mode":"quickmatch"})"},
            Case{[] { G::TutorialEvent("e", "", {}); }, R"({"user_name":""})"},
        }) {
        TestBackend->Events.clear();
        c.Send();
        ASSERT_EQ(TestBackend->Events.size(), 1u);
        EXPECT_EQ(TestBackend->Events[0].second, c.Body);
    }
}
