#include "GameTest.h"
#include "batting/CHitRegionInUse.h"
#include "flow/CGameFSM.h"
#include "foundation/EventManager.h"
#include "platform/assets/Assets.h"
#include "platform/core/Describe.h"
#include "platform/services/Service.h"
#include "platform/services/ServiceRequestQueue.h"
#include "platform/storage/Storage.h"
#include "services/CRemoteConfigItems.h"
#include "services/LocalRemoteConfigHandler.h"
#include "services/NetworkChecker.h"
#include "services/PlatformServices.h"
#include "services/RemoteConfigController.h"
#include "services/StubServerBackend.h"

#include <regex>

class RemoteConfig : public GameTest {
protected:
    Ref<RemoteConfigController> Config;
    void Begin(const char* file) {
        const auto object = SceneObject::Create("config");
        object->Add<PlatformServices>();
        Config = object->Add<RemoteConfigController>();
        Config->localRemoteConfigHandler = object->Add<LocalRemoteConfigHandler>();
        Config->localRemoteConfigHandler->localRemoteConfigFile = file;
    }
};

TEST_F(RemoteConfig, EveryReaderGetsTheValueOrItsDefault) {
    Begin("Data/RemoteConfigData");
    // the configuration is not loaded yet, so the default counts
    EXPECT_TRUE(Config->GetBoolValue("DisableInterstitialAd_Android", true));
    int told = 0;
    Config->OnRemoteConfigFetchComplete.Add([&] { ++told; });
    Config->localRemoteConfigHandler->DeserializeJson();
    EXPECT_EQ(told, 1);
    EXPECT_EQ(Config->localRemoteConfigHandler->localData->parameters.front().Value.valueType, RemoteConfig_ValueType::Boolean);
    EXPECT_FALSE(Config->GetBoolValue("DisableInterstitialAd_Android", true));
    EXPECT_EQ(Config->GetValue("MaxAcceptablePingRate", "150"), "900");
    // an empty value in the document means the default
    EXPECT_EQ(Config->GetValue("seasonContent", "none"), "none");
    std::vector<RemoteTimerValues> timers;
    ASSERT_TRUE(ReadJson(Config->GetValue(RemoteConfigKey::RemoteTimerValuesList, ""), timers));
    EXPECT_EQ(timers.size(), 11u);
    RemoteValues meter;
    ASSERT_TRUE(ReadJson(Config->GetValue(RemoteConfigKey::remoteValues, ""), meter));
    EXPECT_FLOAT_EQ(meter.m_PerfectZoneWidthPercentage, 7.5f);
}

TEST_F(RemoteConfig, ReadsWhatADocumentMayHold) {
    Begin("");
    Config->localRemoteConfigHandler->DeserializeJson(); // loads the configuration without any document
    EXPECT_TRUE(Config->m_IsInitialized);
    EXPECT_EQ(Config->GetValue("a", "own"), "own");
    const auto parameter = [](std::optional<std::string> value, bool usesDefault = false) {
        return LocalRemoteConfigHandler::Parameter{"", LocalRemoteConfigHandler::DefaultValue{std::move(value), usesDefault}, {}};
    };
    Config->localRemoteConfigHandler->localData = {
        {{"both", parameter("top")},
         {"loud", parameter("TRUE")},
         {"blank", parameter(" false ")},
         {"one", parameter("1")},
         {"null", parameter({})},
         {"own", parameter("value", true)}},
        {{"group", "", {{"both", parameter("grouped")}, {"grouped", parameter("yes")}}}}};
    EXPECT_EQ(Config->GetValue("both", ""), "top");
    EXPECT_EQ(Config->GetValue("grouped", ""), "yes");
    EXPECT_EQ(Config->GetValue("own", "mine"), "mine");
    EXPECT_EQ(Config->GetValue("null", "mine"), "mine");
    EXPECT_TRUE(Config->GetBoolValue("loud", false));
    EXPECT_FALSE(Config->GetBoolValue("blank", true));
    EXPECT_TRUE(Config->GetBoolValue("one", true));
    EXPECT_FALSE(Config->GetBoolValue("null", true));
}

TEST_F(RemoteConfig, DecidesHowWellAStrokeMustBeTimed) {
    Preferences::Set("IsGDPRTermsAccepted", true);
    OpenScene("SplashScene");
    CarryOutSteps("wait \"PLAY AS GUEST\"");
    Config = RemoteConfigController::Instance;
    Config->localRemoteConfigHandler->localData = {
        {{"batting_perfect_region", {"", LocalRemoteConfigHandler::DefaultValue{"1,1.2,3,4"}, {}}}}, {}, {}, true};
    Config->OnRemoteConfigFetchComplete();
    EXPECT_FLOAT_EQ(CHitRegionInUse::Instance().m_LeftLimitFor100Attribute, 1);
}

TEST_F(RemoteConfig, IsReadAgainOnANewDay) {
    struct ChangedServer : StubServerBackend {
        std::shared_ptr<Backend> Before = ServiceSlot<Backend>();
        Reply<DateTime> Now() override { return Before->Now(); }
        Reply<Texts> TitleData() override {
            const std::string titles = Assets::AssetFolder() + "/backend/title/";
            std::string players = *Assets::ReadFile(titles + "QuickMatchPlayerData.json");
            players =
                std::regex_replace(players, std::regex("\"PerUPBat\": *[0-9]+"), "\"PerUPBat\": 7000"); // price of an upgrade
            return Answering(
                Texts{{"RemoteConfigData", R"({"parameters": {"seasonContent": {"defaultValue": {"value": "new"}}}})"},
                      {"QuickMatchTeamData", *Assets::ReadFile(titles + "QuickMatchTeamData.json")},
                      {"QuickMatchPlayerData", players}});
        }
    };
    StartGameToMenu();
    ServiceSlot<Backend>() = std::make_shared<ChangedServer>();
    AdvanceTime(2);
    EXPECT_EQ(RemoteConfigController::Instance->GetValue("seasonContent", "old"), "old");
    setenv("CRICKET_CLOCK_AHEAD", std::to_string(std::atoll(getenv("CRICKET_CLOCK_AHEAD")) + 86400).c_str(), true);
    EXPECT_TRUE(WaitUntil([] { return RemoteConfigController::Instance->GetValue("seasonContent", "old") == "new"; }, 5));
    CarryOutSteps(
        "tap \"CAREER AND MORE\"\nwait \"SOON\"\ngone Careers/Test/Selected"); // the new title data do not switch test matches on
    CarryOutSteps("tap Eleven/P1\nwait \"PLAYER PROFILE\"\npause 0.5\ntap Batting/Plus\nexpect Cost \"14000\"");
}

TEST_F(RemoteConfig, IsNotAskedForAllTheTimeIfTheServerIsAwayOnANewDay) {
    StartGameToMenu();
    int requests = 0, loads = 0, dates = 0;
    CGameFSM::S_FSM->m_OnFetchDateInit.Add([&](DateTime) { ++dates; });
    RemoteConfigController::Instance->OnRemoteConfigFetchComplete.Add([&] { ++loads; });
    SimulatedBackendFault = [&](std::string_view) {
        ++requests;
        return std::optional<std::string>("Unavailable");
    };
    setenv("CRICKET_CLOCK_AHEAD", std::to_string(std::atoll(getenv("CRICKET_CLOCK_AHEAD")) + 86400).c_str(), true);
    AdvanceTime(130);
    EXPECT_LE(requests, 3);
    EXPECT_EQ(dates, 1) << "open pages are filled in again each time";
    SimulatedBackendFault = nullptr;
    EXPECT_TRUE(WaitUntil([&] { return loads > 0; }, 60)) << "the new day's content does not come any more";
}

TEST_F(RemoteConfig, EveryFeeAndRewardHasItsItemAndEveryRewardIsInTheStore) {
    CRemoteConfigItems::InitializeRemoteItems(*Load<std::string>("catalogue/RemoteItemsData"));
    Service<Backend>().SignIn("device");
    const auto store = Service<Backend>().Catalogue();
    AdvanceFrames(2);
    ASSERT_TRUE(store.Result()) << store.Result().Message;
    for (int i = 0; i < 145; ++i) {
        const auto* item = CRemoteConfigItems::GetItemData(static_cast<eRemoteItemType>(i));
        ASSERT_TRUE(item) << i;
        EXPECT_TRUE(item->RewardID.empty() ||
                    std::ranges::any_of(store.Result().Value,
                                        [&](const CatalogueRecord& record) { return record.ItemId == item->RewardID; }))
            << item->RewardID;
    }
    CRemoteConfigItems::InitializeRemoteItems("[broken");
    EXPECT_TRUE(CRemoteConfigItems::GetItemData(eRemoteItemType::QUICKMATCH_5_OVER_FEE));
    CRemoteConfigItems::InitializeRemoteItems(R"([{"ItemName": "BLITZ_5_OVER_FEE", "GameCurrencyValue": 70}])");
    const auto fee = EnumMemberNamed<eRemoteItemType>("BLITZ_5_OVER_FEE");
    ASSERT_TRUE(fee) << "the matches of a new mode would be free";
    EXPECT_EQ(CRemoteConfigItems::GetItemData(*fee)->GameCurrencyValue, 70);
}

TEST_F(RemoteConfig, AMatchOfAnUnheardOfLengthPaysAsTheNextShorterOne) {
    CRemoteConfigItems::InitializeRemoteItems(*Load<std::string>("catalogue/RemoteItemsData"));
    const auto name = [](const char* pattern, int overs) {
        const auto* item = CRemoteConfigItems::FindItemForOvers(pattern, overs);
        return item ? item->ItemName : "";
    };
    EXPECT_EQ(name("QUICKMATCH_*_OVER_WIN_REWARD", 10), "QUICKMATCH_10_OVER_WIN_REWARD");
    EXPECT_EQ(name("QUICKMATCH_*_OVER_WIN_REWARD", 15), "QUICKMATCH_10_OVER_WIN_REWARD");
    EXPECT_EQ(name("QUICKMATCH_*_OVER_WIN_REWARD", 1), "QUICKMATCH_2_OVER_WIN_REWARD");
    EXPECT_EQ(name("QUICKMATCH_*_OVER_WIN_REWARD_PRO", 90), "QUICKMATCH_50_OVER_WIN_REWARD_PRO");
    EXPECT_EQ(name("VPL_*_OVER_REWARD", 50), "VPL_20_OVER_REWARD");
    EXPECT_EQ(name("WC_2019_REWARD_*", 5), "WC_2019_REWARD_5");
    EXPECT_EQ(name("SUPEROVER_CUSTOM_WIN_REWARD", 1), "SUPEROVER_CUSTOM_WIN_REWARD");
    EXPECT_EQ(name("NOBODY_PAYS_*", 5), "");
}

TEST_F(RemoteConfig, TheConnectionIsLostOnEachFailureAndGainedOnce) {
    struct ConnectionRecorder : Behaviour {
        std::string ReceivedConnectionEvents;
        void OnConnectionGained(const GameEventArguments&) { ReceivedConnectionEvents += '+'; }
        void OnConnectionLost(const GameEventArguments&) { ReceivedConnectionEvents += '-'; }
    };
    const auto object = SceneObject::Create("checker");
    const auto ear = object->Add<ConnectionRecorder>();
    using Event = EventManager::eGameEvents;
    EventManager::Instance().RegisterEvent(Event::NetworkConnectionGained, ear.Get(), &ConnectionRecorder::OnConnectionGained);
    EventManager::Instance().RegisterEvent(Event::NetworkConnectionLost, ear.Get(), &ConnectionRecorder::OnConnectionLost);
    const auto checker = object->Add<NetworkChecker>();
    checker->m_ProbeAddress = "http://127.0.0.1:1/"; // nobody listens there
    ASSERT_TRUE(WaitUntil([&] { return ear->ReceivedConnectionEvents.size() >= 2; }));
    EXPECT_EQ(ear->ReceivedConnectionEvents.substr(0, 2), "--");
    checker->m_ProbeAddress = "";
    ASSERT_TRUE(WaitUntil([&] { return ear->ReceivedConnectionEvents.find('+') != std::string::npos; }));
    Time::SetScale(0);
    AdvanceFrames(400);
    EXPECT_EQ(std::ranges::count(ear->ReceivedConnectionEvents, '+'), 1);
    EXPECT_TRUE(checker->ConnectionStatus());
}
