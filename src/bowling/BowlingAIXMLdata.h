#pragma once
#include "loading/MasterBase.h"

// A downloaded copy of the AI bowler's grid, which replaces the game's own file. If the text is empty, the game's file is used.
class BowlingAIXMLdata : public MasterTable<BowlingAIXMLdata> {
public:
    std::string m_BowlingAIXMLFile;
    BowlingAIXMLdata() {
        m_masterType = EMasterType::BowlingAIXMLData;
        m_iVersion = 1;
    }
    explicit BowlingAIXMLdata(std::string_view text) : m_BowlingAIXMLFile(text) { m_masterType = EMasterType::BowlingAIXMLData; }
    const std::string& BowlingAIXMLFile() const { return m_BowlingAIXMLFile; }
    std::string ResourceName() const override { return "BowlingAIdata"; }
    void LoadData() override;
    void LoadDataCallBack(std::string_view text) override;
    static std::shared_ptr<BowlingAIXMLdata> ConstructorMethod_JSON(std::string_view text) {
        return std::make_shared<BowlingAIXMLdata>(text);
    }
};
