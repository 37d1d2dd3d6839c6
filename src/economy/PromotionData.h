#pragma once
#include "data/MasterBase.h"

class PromotionData : public MasterTable<PromotionData> {
public:
    PromotionData() { m_masterType = EMasterType::PromotionMaster; }
    std::string ResourceName() const override { return "PromotionData"; }
    void LoadData() override { PostLoadData(); }
};
