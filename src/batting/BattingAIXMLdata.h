#pragma once
#include "loading/MasterBase.h"

// The AI's batting table as a versioned resource. If its text is empty, a match reads the table that comes with the game.
class BattingAIXMLdata : public MasterTable<BattingAIXMLdata> {
public:
    std::string m_BattingAIXMLFile; // the table as XML
    BattingAIXMLdata();
    std::string ResourceName() const override { return "BattingAIdata"; }
    void LoadData() override;
    void LoadDataCallBack(std::string_view a_StrData) override;
};
