#pragma once
#include "loading/MasterBase.h"

// holds only the version: the campaigns are in GameProgram::m_promotionalValues
class PromotionData : public MasterTable<PromotionData> {
public:
    PromotionData();
    explicit PromotionData(const JSON& document);
    std::string ResourceName() const override { return "PromotionData"; }
    void LoadData() override;
    void LoadDataCallBack(std::string_view a_StrData) override;
};
