#include <deque>

#include "GameTest.h"
#include "data/CGameSettings_Progress.h"
#include "economy/CAdsController.h"
#include "economy/CItemConsumeHandler.h"
#include "flow/CGameFSM.h"
#include "foundation/GameModes.h"
#include "platform/application/Application.h"
#include "platform/audio/Audio.h"
#include "platform/core/Time.h"
#include "platform/services/Service.h"
#include "platform/services/ServiceRequestQueue.h"
#include "platform/services/Services.h"
#include "services/IronSourceMediationHelper.h"
#include "services/LocalRemoteConfigHandler.h"
#include "services/PlatformServices.h"
#include "services/RemoteConfigController.h"
#include "store/CConsumableItemsVisibilityHandler.h"

using Tavmo::Framework::PlatformServices::PlatformServices;

namespace {
struct FakeAdverts : Adverts { // each advert lasts half a second
    std::deque<bool> Loads;    // results of the next attempts to load an advert; once it is empty, none can be loaded
    bool HasInterstitial = false, HasVideo = true, IsWatchedToEnd = true;
    std::string Shown;
    int AdvertLoadRequestCount = 0;
    Task<bool> Load(Advert) override {
        ++AdvertLoadRequestCount;
        co_await NextFrame();
        if (Loads.empty()) co_return false;
        HasInterstitial = Loads.front();
        Loads.pop_front();
        co_return HasInterstitial;
    }
    bool IsReady(Advert kind) override { return kind == Advert::Rewarded ? HasVideo : HasInterstitial; }
    Task<bool> Show(Advert kind, std::string placement) override {
        Shown += placement + " ";
        if (kind == Advert::Interstitial) HasInterstitial = false;
        co_await RealSeconds(0.5f);
        co_return kind == Advert::Interstitial || IsWatchedToEnd;
    }
    void ShowBanner(std::string) override {}
    void HideBanner() override {}
};
} // namespace

class Ads : public GameTest {
protected:
    std::shared_ptr<FakeAdverts> AdvertService = std::make_shared<FakeAdverts>();
    Ref<SceneObject> Object;
    void SetUp() override {
        GameTest::SetUp();
        ServiceSlot<Adverts>() = AdvertService;
        Object = SceneObject::Create("Ads");
        Object->Add<IronSourceMediationHelper>();
        Object->Add<CAdsController>();
    }
    CAdsController& Controller() { return *CAdsController::Instance; }
};

TEST_F(Ads, EachRewardedRequestHasOneAnswerInALaterFrame) {
    AdvanceFrames(1);
    struct Case {
        const char* What;
        std::optional<AdsConfig> AdvertConfig;
        bool HasVideo, IsWatchedToEnd, Answer;
        const char* Shown;
    };
    const AdsConfig usual, direct{false, true, true, false}, none{false, false, false, false};
    for (const Case& c :
         {Case{"no routing yet", {}, true, true, true, "key "}, Case{"usual", usual, true, true, true, "key "},
          // the player has closed the first video, so there must be no second one
          Case{"closed early", usual, true, false, false, "key "}, Case{"no video", usual, false, true, false, ""},
          Case{"no video, direct", direct, false, true, false, ""}, Case{"no way to a video", none, true, true, false, ""}}) {
        SCOPED_TRACE(c.What);
        Controller().m_AdsConfig = c.AdvertConfig;
        AdvertService->HasVideo = c.HasVideo;
        AdvertService->IsWatchedToEnd = c.IsWatchedToEnd;
        AdvertService->Shown.clear();
        std::vector<bool> answers;
        Controller().ShowRewardedVideoAd("key", [&](bool isRewarded) { answers.push_back(isRewarded); });
        EXPECT_TRUE(answers.empty());
        AdvanceTime(2);
        EXPECT_EQ(answers, std::vector<bool>{c.Answer});
        EXPECT_EQ(AdvertService->Shown, c.Shown);
    }
    Controller().m_AdsConfig = usual;
    AdvertService->IsWatchedToEnd = true;
    // If two requests come during one video, the later one gets the reward.
    std::string told;
    Controller().ShowRewardedVideoAd("first", [&](bool isRewarded) { told += isRewarded ? "first! " : "first "; });
    Controller().ShowRewardedVideoAd("second", [&](bool isRewarded) { told += isRewarded ? "second! " : "second "; });
    AdvanceTime(2);
    EXPECT_EQ(told, "first second! ");
}

TEST_F(Ads, TimeAndSoundComeBackAsTheyWere) {
    AdvanceFrames(1);
    const auto music = Object->Add<AudioSource>(), speech = Object->Add<AudioSource>();
    speech->IsMuted = true; // muted by the player, so it must stay muted after the advert
    for (const float scale : {1.0f, 0.5f, 0.0f}) {
        Time::SetScale(scale);
        bool isBackBeforeTheAnswer = false;
        Controller().ShowRewardedVideoAd("key", [&](bool) { isBackBeforeTheAnswer = Time::Scale() == scale && !music->IsMuted; });
        EXPECT_EQ(Time::Scale(), 0);
        EXPECT_TRUE(music->IsMuted);
        AdvanceTime(1);
        EXPECT_TRUE(isBackBeforeTheAnswer) << scale;
        EXPECT_TRUE(speech->IsMuted);
    }
    Time::SetScale(1);
}

TEST_F(Ads, InterstitialsComeOnlyWhereTheyMay) {
    Object->Add<PlatformServices>();
    AdvertService->Loads = {false, false, true, false, false, false, false};
    AdvanceFrames(10);
    EXPECT_EQ(AdvertService->AdvertLoadRequestCount, 3);
    EXPECT_EQ(IronSourceMediationHelper::Instance->curretnRetryCount, 0);
    Controller().ShowInterstitialAd("end_of_over");
    EXPECT_TRUE(IronSourceMediationHelper::Instance->m_IsShowingInterstitialAd);
    AdvanceTime(1); // long enough for the advert to end, and for four attempts to load the next one
    EXPECT_EQ(AdvertService->Shown, "end_of_over ");
    EXPECT_EQ(AdvertService->AdvertLoadRequestCount, 3 + 4);
    Controller().ShowInterstitialAd("end_of_over");
    AdvanceFrames(10);
    EXPECT_EQ(AdvertService->AdvertLoadRequestCount, 3 + 4);
    EXPECT_EQ(Time::Scale(), 1);

    AdvertService->HasInterstitial = true;
    const auto remote = Object->Add<RemoteConfigController>();
    remote->localRemoteConfigHandler = Object->Add<LocalRemoteConfigHandler>();
    remote->m_IsInitialized = true;
    remote->localRemoteConfigHandler->localData = {
        {{"DisableInterstitialAd_Android", {"", LocalRemoteConfigHandler::DefaultValue{"true", false}, {}}}}, {}};
    Controller().ShowInterstitialAd("switched off");
    remote->localRemoteConfigHandler->localData->parameters.clear();
    CGameFSM::S_FSM = SceneObject::Create("machine")->Add<CGameFSM>();
    CGameFSM::S_FSM->CurrentGameMode = CGameFSM_EGameMode::Multiplayer;
    Controller().ShowInterstitialAd("two devices");
    CGameFSM::S_FSM->CurrentGameMode = CGameFSM_EGameMode::QuickMatch;
    PlatformServices::Instance()->LoginWithAuthService();
    ASSERT_TRUE(WaitUntil([] { return PlatformServices::Instance()->IsUserDataLoaded(); }, 5));
    CGameSettings::SetAdsRemovalStatus();
    Controller().ShowInterstitialAd("paid off");
    bool isRewarded = false; // players who have paid to remove adverts can still watch videos for a reward
    Controller().ShowRewardedVideoAd("wanted", [&](bool answer) { isRewarded = answer; });
    AdvanceTime(1);
    EXPECT_EQ(AdvertService->Shown, "end_of_over wanted ");
    EXPECT_TRUE(isRewarded);
}

TEST_F(Ads, TheStandInPlaysEveryPlacementWhenAsked) {
    ServiceSlot<Adverts>() = nullptr;
    AdvanceFrames(1);
    for (const bool isAsked : {true, false}) {
        Options options = Application::Arguments();
        options.HasRewardedAdverts = isAsked;
        Application::SetArguments(options);
        std::optional<bool> answer;
        Controller().ShowRewardedVideoAd("Tour_match_tie", [&](bool isRewarded) { answer = isRewarded; });
        AdvanceTime(0.5f);
        EXPECT_EQ(answer.has_value(), !isAsked);
        AdvanceTime(1);
        EXPECT_EQ(answer, isAsked);
    }
}

TEST_F(Ads, AnOfferIsEarnedByWatchingAllItsVideos) {
    AdvanceFrames(1);
    CConsumableItemsDataManager<CDurationBasedConsumableItem>::Init("no such list");
    CConsumableItemsDataManager<CDurationBasedConsumableItem>::Init("consumableitemjson");
    CConsumableItemsDataManager<CDurationBasedConsumableItem>::Init("Levels");
    auto& lists = CConsumableItemsDataManager<CDurationBasedConsumableItem>::dicConsumableItems;
    ASSERT_EQ(lists.size(), 1u);
    ASSERT_FALSE(lists.begin()->second.empty());
    CDurationBasedConsumableItem& offer = lists.begin()->second.front();
    offer.requiredAmountToConsume = 3;

    const auto button = SceneObject::Create("Button")->Add<CItemConsumeHandler>();
    int earned = 0;
    button->Initialize<CDurationBasedConsumableItem>(offer.itemName, [&] { ++earned; });
    button->OnItemSelect();
    AdvanceTime(2); // a video takes half a second, and the next one starts a second later
    AdvertService->IsWatchedToEnd = false;
    AdvanceTime(3);
    EXPECT_EQ(button->consumedNumber, 2);
    EXPECT_EQ(earned, 0);
    AdvertService->IsWatchedToEnd = true;
    button->OnItemSelect();
    AdvanceTime(3);
    EXPECT_EQ(earned, 1);
    button->OnItemSelect(); // the player may watch all videos again, for another reward
    AdvanceTime(3);
    EXPECT_EQ(earned, 2);
    offer.requiredAmountToConsume = 2;
    button->Initialize<CDurationBasedConsumableItem>(offer.itemName, [&] { ++earned; });
    AdvertService->Shown.clear();
    button->OnItemSelect();
    AdvanceTime(0.7f);
    button->OnItemSelect(); // pressed before the second video starts automatically
    AdvanceTime(4);
    EXPECT_EQ(AdvertService->Shown, offer.itemName + " " + offer.itemName + " ");
    EXPECT_EQ(earned, 3);
    button->Initialize<CDurationBasedConsumableItem>("nothing", [&] { ++earned; });
    button->OnItemSelect();
    AdvanceTime(1);
    EXPECT_EQ(earned, 3);
}

TEST_F(Ads, AnOfferStandsFromItsFirstToItsLastSecond) {
    const auto machine = SceneObject::Create("Machine");
    machine->SetActive(false);
    CGameFSM::S_FSM = machine->Add<CGameFSM>();
    CDurationBasedConsumableItem offer;
    offer.startTime = "01-01-2024 00:00:00";
    offer.endTime = "31-01-2024 23:59:59";
    for (const auto& [time, stands] : {std::pair("31-12-2023 23:59:59", false),
                                       {"01-01-2024 00:00:00", true},
                                       {"31-01-2024 23:59:59", true},
                                       {"01-02-2024 00:00:00", false}}) {
        CGameFSM::S_FSM->m_TodayDate = *DateTime::Parse(time, "dd-MM-yyyy HH:mm:ss");
        EXPECT_EQ(offer.IsItemReadyToConsume(), stands) << time;
    }
}

TEST_F(Ads, TheQuickMatchOffersTheAdvertOnlyWhileItStands) {
    CConsumableItemsDataManager<CDurationBasedConsumableItem>::Init("consumableitemjson");
    const auto& offers = CConsumableItemsDataManager<CDurationBasedConsumableItem>::dicConsumableItems.begin()->second;
    const auto machine = SceneObject::Create("Machine");
    machine->SetActive(false);
    CGameFSM::S_FSM = machine->Add<CGameFSM>();
    const auto panel = SceneObject::Create("Panel");
    const auto choice = panel->Add<QMConsumableItemsVisibilityHandler>();
    const auto other = SceneObject::Create("Other", panel);
    choice->m_WatchAdPanel = SceneObject::Create("Advert", panel);
    choice->m_RewardEntryPanel = SceneObject::Create("Fee", panel);
    choice->m_SelectionHighlight = SceneObject::Create("Frame", panel);
    choice->m_BtnPlay = SceneObject::Create("Play", panel);
    choice->m_BtnWatchConsumeHandler = SceneObject::Create("Watch", panel)->Add<CItemConsumeHandler>();
    choice->itemsToHandleVisibility = {{offers.front().itemName, {choice->m_WatchAdPanel}}, {offers.front().itemName, {other}}};
    for (const auto& [today, stands] : {std::pair("01-06-2026", true), {"01-06-2020", false}, {"02-06-2026", true}}) {
        CGameFSM::S_FSM->m_TodayDate = *DateTime::Parse(today, "dd-MM-yyyy");
        choice->HandleConsumaleItemsVisibility();
        EXPECT_EQ(choice->m_WatchAdPanel->IsActive(), stands) << today;
        // there must be exactly one button to start the match
        EXPECT_EQ(choice->m_BtnWatchConsumeHandler->Object().IsActive(), stands);
        EXPECT_EQ(choice->m_BtnPlay->IsActive(), !stands);
        EXPECT_EQ(choice->m_SelectionHighlight->Parent(), stands ? choice->m_WatchAdPanel : choice->m_RewardEntryPanel);
        // `other` belongs to a second entry with the same name, but only the first one is changed
        EXPECT_TRUE(other->IsActive());
    }
}
