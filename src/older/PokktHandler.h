#pragma once
#include "foundation/Singletons.h"

// An offerwall, where users earn coins for tasks. The game has none, so all requests are refused.
class PokktHandler : public MBSingleton<PokktHandler>, public ISingleton {
public:
    bool isPokktVideoAvailable = false, isPokktOfferWallAvailable = false; // set by `OnEvent`
    void OnInstanceCreated() override { isPokktVideoAvailable = isPokktOfferWallAvailable = false; }
    bool IsOfferWallAvailable() const { return false; }
    bool IsVideoAvalable() const { return false; }
    void CheckOfferwallCampaign() { LogRefusal("CheckOfferwallCampaign"); }
    void GetPendingCoins() { LogRefusal("GetPendingCoins"); }
    void GetOfferWall() { LogRefusal("GetOfferWall"); }
    void GetOfferWallWithFixedValue(int) { LogRefusal("GetOfferWallWithFixedValue"); }
    void GetVideo() { LogRefusal("GetVideo"); }
    void GetVideoNonIncentivised() { LogRefusal("GetVideoNonIncentivised"); }
    // Handles events such as "DownloadCompletedEvent". Coins that an event promises are not paid.
    void OnEvent(std::string_view event, const std::string& message);

private:
    static void LogRefusal(const char* request);
};
