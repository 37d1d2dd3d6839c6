#include "bowling/BowlingAIXMLdata.h"
#include "data/GameplayConstants.h"
#include "platform/assets/Assets.h"
#include "platform/core/Describe.h"

void BowlingAIXMLdata::LoadData() {
    Load<BowlingAIXMLdata>(Shared(), 0, ConstructorMethod_JSON, GameplayConstants::Resources_Path::BowlingAIFilePath);
}
void BowlingAIXMLdata::LoadDataCallBack(std::string_view text) {
    LoadCallBackString<BowlingAIXMLdata>(text, Shared(), ConstructorMethod_JSON);
}

DESCRIBE(BowlingAIXMLdata, m_iVersion, m_BowlingAIXMLFile)
