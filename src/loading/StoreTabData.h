#pragma once
#include "loading/MasterBase.h"

class StoreTabData : public MasterTable<StoreTabData> { // its tabs lie in GameProgram::m_StoreUIValue
public:
    StoreTabData();
    explicit StoreTabData(const JSON& document); // throws for one without a version
    std::string ResourceName() const override { return "StoreTabData"; }
    void LoadData() override;
    void LoadDataCallBack(std::string_view a_StrData) override;
};
