#include "batting/BattingAIXMLdata.h"
#include "data/GameplayConstants.h"
#include "loading/VersionData.h"
#include "platform/assets/Assets.h"
#include "platform/core/Describe.h"

namespace {
std::shared_ptr<BattingAIXMLdata> WrapBattingAIXmlText(std::string_view text) {
    auto table = std::make_shared<BattingAIXMLdata>();
    table->m_iVersion = VersionData::Instance().m_iBattingXMLVersion;
    table->m_BattingAIXMLFile = text;
    return table;
}
} // namespace

BattingAIXMLdata::BattingAIXMLdata() {
    m_masterType = EMasterType::BattingAIXMLData;
    m_iVersion = 1;
}
void BattingAIXMLdata::LoadData() {
    Load<BattingAIXMLdata>(Shared(), VersionData::Instance().m_iBattingXMLVersion, WrapBattingAIXmlText,
                           GameplayConstants::Resources_Path::BattingAIFilePath);
}
void BattingAIXMLdata::LoadDataCallBack(std::string_view a_StrData) {
    LoadCallBackString<BattingAIXMLdata>(a_StrData, Shared(), WrapBattingAIXmlText);
}

DESCRIBE(BattingAIXMLdata, m_iVersion, m_BattingAIXMLFile)
