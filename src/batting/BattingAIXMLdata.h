#pragma once
#include "loading/MasterBase.h"

class BattingAIXMLdata : public MasterTable<BattingAIXMLdata> { // a newer table of the computer's batting, where there is one
public:
    std::string m_BattingAIXMLFile; // its text
    BattingAIXMLdata();
    std::string ResourceName() const override { return "BattingAIdata"; }
    void LoadData() override;
    void LoadDataCallBack(std::string_view a_StrData) override;
};
