#pragma once
#include "loading/MasterBase.h"

// A downloaded copy of the table with the AI batsmen's probabilities. If `m_BattingAIXMLFile` is empty, a match reads the file
// that comes with the game.
class BattingAIXMLdata : public MasterTable<BattingAIXMLdata> {
public:
    std::string m_BattingAIXMLFile; // the XML text itself, not a path
    BattingAIXMLdata();
    std::string ResourceName() const override { return "BattingAIdata"; }
    void LoadData() override;
    void LoadDataCallBack(std::string_view a_StrData) override;
};
