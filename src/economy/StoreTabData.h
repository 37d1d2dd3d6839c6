#pragma once
#include "data/MasterBase.h"

class StoreTabData : public MasterTable<StoreTabData> {
public:
    StoreTabData() { m_masterType = EMasterType::StoreTabData; }
    std::string ResourceName() const override { return "StoreTabData"; }
    void LoadData() override { PostLoadData(); }
};
