#pragma once
#include "foundation/Singletons.h"

// An offerwall: tasks for coins. There is none, so every question is answered with no.
class PokktHandler : public MBSingleton<PokktHandler>, public ISingleton {
public:
    bool isPokktVideoAvailable = false, isPokktOfferWallAvailable = false; // as its messages say
    void OnInstanceCreated() override { isPokktVideoAvailable = isPokktOfferWallAvailable = false; }
    bool IsOfferWallAvailable() const { return false; }
    bool IsVideoAvalable() const { return false; }
    void CheckOfferwallCampaign() { Refuse("CheckOfferwallCampaign"); }
    void GetPendingCoins() { Refuse("GetPendingCoins"); }
    void GetOfferWall() { Refuse("GetOfferWall"); }
    void GetOfferWallWithFixedValue(int) { Refuse("GetOfferWallWithFixedValue"); }
    void GetVideo() { Refuse("GetVideo"); }
    void GetVideoNonIncentivised() { Refuse("GetVideoNonIncentivised"); }
    // "DownloadCompletedEvent" and the like. Coins that it promises are not paid.
    void OnEvent(std::string_view event, const std::string& message);

private:
    static void Refuse(const char* request);
};
