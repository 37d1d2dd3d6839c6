// Loads the tables of the batting module when a match begins.
#include "batting/BattingAIXMLdata.h"
#include "batting/CBatsmanModuleHandler.h"
#include "data/GameplayConstants.h"
#include "data/MatchTable.h"
#include "foundation/CUtilities_Ranges.h"

using MatchTable::LoadXmlTable;
using Path = GameplayConstants::Resources_Path;

void CBatsmanModuleHandler::LoadBattingAIData() {
    m_BattingAIXMLFile = BattingAIXMLdata::Instance().m_BattingAIXMLFile;
    if (!m_BattingAIXMLFile.empty() &&
        MatchTable::ParseXmlTable(m_BattingAIXMLFile, BattingAIXMLdata::Instance().ResourceName(), m_BattingAIData))
        return;
    m_BattingAIXMLFile.clear();
    LoadXmlTable(m_BattingAIXMLFile, Path::BattingAIFilePath, m_BattingAIData);
}
void CBatsmanModuleHandler::LoadBattingRegionData() {
    LoadXmlTable(m_BattingRegionXMLFile, Path::BatsmanRegionFilePath, m_BattingRegionData);
}
void CBatsmanModuleHandler::LoadBattingPerfectRegionData() {
    m_PerfectRegionData = std::make_shared<CPerfectRegionAnimationValues>();
    const auto text = Load<std::string>("JSONResources/PerfectRegionAnimation");
    std::string error;
    if (!text || text->empty())
        DebugUtils::Log("PerfectRegionAnimation Missing");
    else if (!ReadJson(*text, *m_PerfectRegionData, &error))
        DebugUtils::Error("PerfectRegionAnimation: " + error);
    DebugUtils::Log("--LoadBattingPerfectRegionData---");
}
void CBatsmanModuleHandler::LoadBattingDifficultyData() {
    LoadXmlTable(m_BattingDifficultyXMLFile, Path::BatsmanDifficultyValueFilePath, m_BatsmanDifficultyData);
    DebugUtils::Log("--LoadBattingDifficultyData---");
}
void CBatsmanModuleHandler::LoadBattingRegionWiseDifficultyData() {
    LoadXmlTable(m_BattingHitRegionXMLFile, Path::BatsmanHitRegionFilePath, m_BatsmanHitRegionData);
    DebugUtils::Log("--LoadBattingRegionWiseDifficultyData---");
}
void CBatsmanModuleHandler::LoadAnimationsData() {
    LoadXmlTable(itemXMLFile, Path::BatsmanAnimFilePath, m_LstOfAnimations);
    // converted, because the file uses the axes of the animation tool
    for (auto& stroke : m_LstOfAnimations)
        stroke.m_HitPosition = CUtilities::ConvertQuendryVectorsToEngineVectors(stroke.m_HitPosition);
}
void CBatsmanModuleHandler::LoadBattingAIHitRegionData() {
    LoadXmlTable(m_BattingAIHitRegionXMLFile, Path::BatsmanHitAIRegionFilePath, m_BattingAIHitRegionData);
    DebugUtils::Log("---LoadBattingAIHitRegionData----");
}
