#pragma once
#include "loading/MasterBase.h"

class PromotionData : public MasterTable<PromotionData> { // its campaigns lie in GameProgram::m_promotionalValues
public:
    PromotionData();
    explicit PromotionData(const JSON& document);
    std::string ResourceName() const override { return "PromotionData"; }
    void LoadData() override;
    void LoadDataCallBack(std::string_view a_StrData) override;
};
