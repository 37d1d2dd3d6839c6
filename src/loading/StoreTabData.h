#pragma once
#include "loading/MasterBase.h"

class StoreTabData : public MasterTable<StoreTabData> { // holds only the version: the tabs are in GameProgram::m_StoreUIValue
public:
    StoreTabData();
    explicit StoreTabData(const JSON& document); // throws if the document has no version
    std::string ResourceName() const override { return "StoreTabData"; }
    void LoadData() override;
    void LoadDataCallBack(std::string_view a_StrData) override;
};
