// Tests of classes whose online services no longer exist: they must still call back, so that the game does not wait for them.
#include "GameTest.h"
#include "loading/QBNetworkCallBack.h"
#include "older/GoogleMobileAdsController.h"
#include "older/PokktHandler.h"
#include "platform/services/Service.h"
#include "platform/services/ServiceRequestQueue.h"
#include "platform/services/Services.h"
#include "platform/storage/Storage.h"
#include "services/NetworkManager.h"

namespace {
struct FakeAdverts : Adverts { // every advert can be loaded and lasts half a second
    std::string Asked;
    bool IsWatchedToEnd = true;
    Task<bool> Load(Advert kind) override {
        Asked += kind == Advert::Rewarded ? "video " : "interstitial ";
        co_await NextFrame();
        co_return true;
    }
    bool IsReady(Advert) override { return true; }
    Task<bool> Show(Advert, std::string placement) override {
        Asked += placement + " ";
        co_await RealSeconds(0.5f);
        co_return IsWatchedToEnd;
    }
    void ShowBanner(std::string) override {}
    void HideBanner() override {}
};
} // namespace

class DiscontinuedServicesTest : public GameTest {
protected:
    int CountLogLinesWith(const std::string& text) {
        return static_cast<int>(
            std::ranges::count_if(LogLines, [&](const auto& line) { return line.find(text) != std::string::npos; }));
    }
};

TEST_F(DiscontinuedServicesTest, UnitsOfAdvertsServeTheirPlacement) {
    const auto air = std::make_shared<FakeAdverts>();
    ServiceSlot<Adverts>() = air;
    const auto adverts = SceneObject::Create("Adverts")->Add<GoogleMobileAdsController>();
    adverts->m_RewardedAdsList = {{"coins", " unit-1 ", ""}, {"energy", "  ", ""}};
    adverts->m_InterstitialAdsList = {{"match", "unit-3", ""}};
    AdvanceTime(1);
    EXPECT_EQ(air->Asked, "") << "nobody has started it";
    std::string answers;
    const auto watch = [&](const std::string& key) {
        adverts->ShowRewardedVideoAd(key, [&, key](bool isRewarded) { answers += key + (isRewarded ? "! " : " "); });
        AdvanceTime(1);
    };
    watch("coins");
    EXPECT_EQ(std::exchange(answers, ""), "coins ");

    adverts->InitializeAds();
    AdvanceTime(0.1f);
    adverts->InitializeAds(); // the adverts are loaded already, so this must not load them again
    EXPECT_EQ(std::exchange(air->Asked, ""), "interstitial video ");
    watch("energy"); // no advert exists for "energy", so there is no reward
    watch("coins");
    air->IsWatchedToEnd = false;
    watch("coins");
    EXPECT_EQ(answers, "energy coins! coins ");
    EXPECT_EQ(std::exchange(air->Asked, ""), "coins video coins video ") << "the next one is loaded after each";
    int failures = 0;
    for (int i = 0; i < 2; ++i) {
        adverts->ShowInterstitialAd("match", [&] { ++failures; });
        AdvanceTime(1);
    }
    EXPECT_EQ(failures, 1);
    EXPECT_FALSE(adverts->m_IsShowingInterstitialAd);
    adverts->m_UseTestUnitId = true;
    adverts->m_TestUnitIdForRewardedVideoAd = " trial ";
    EXPECT_EQ(adverts->AdUnitIdFor(adverts->m_RewardedAdsList[0]), "trial");
}

TEST_F(DiscontinuedServicesTest, TheOfferwallHasNothing) {
    const auto wall = PokktHandler::Instance();
    wall->GetVideo();
    EXPECT_EQ(CountLogLinesWith("GetVideo is not available"), 1);
    wall->OnEvent("DownloadCompletedEvent", "1");
    wall->OnEvent("CampaignAvailabilityEvent", "1");
    EXPECT_TRUE(wall->isPokktVideoAvailable && wall->isPokktOfferWallAvailable);
    EXPECT_FALSE(wall->IsVideoAvalable() || wall->IsOfferWallAvailable());
}

TEST_F(DiscontinuedServicesTest, CallBacksTakeTheirAnswers) {
    NCBSyncUserProfile profile(NetworkCall::UpdateUserData);
    profile.m_IsStoringPurchase = true;
    NetworkManager::Instance().m_eNetwokCallToken = NetworkCall::UpdateUserData;
    profile.OnException("no line");
    EXPECT_FALSE(profile.m_IsStoringPurchase);
    EXPECT_EQ(NetworkManager::Instance().NetwokCallToken(), NetworkCall::None);
    profile.ResetStorageData();
    EXPECT_EQ(profile.m_Token, NetworkCall::None);

    NCBSyncUserData(NetworkCall::UpdateUserData).OnSuccess("");
    EXPECT_EQ(Preferences::Get("LocalChange_", 0), 1);
    EXPECT_EQ(NCBGlobalRankForEventScore(NetworkCall::None, "Summer", 7).m_iRank, 7);
}
