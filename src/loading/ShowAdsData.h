#pragma once
#include "loading/MasterBase.h"

struct ShowAdsDetails { // the overs after which a kind of match shows an advert
    std::string matchType;
    std::vector<int> battingOver, bowlingOver;
};

class ShowAdsData : public MasterTable<ShowAdsData> {
public:
    std::vector<std::shared_ptr<ShowAdsDetails>> m_AdsDetails;
    ShowAdsData();
    explicit ShowAdsData(const JSON& document);
    static std::shared_ptr<ShowAdsData> ConstructorMethod_JSON(const JSON& document) {
        return std::make_shared<ShowAdsData>(document);
    }
    static bool IsDataFromServer(); // despite its name, true once a day if the user is signed in
    std::string ResourceName() const override { return "ShowAds"; }
    void LoadData() override;
    void LoadDataCallBack(std::string_view a_StrData) override;
    std::shared_ptr<ShowAdsDetails> GetAdsDetails(std::string_view matchType) const;
};
