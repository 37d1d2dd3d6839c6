// What the batting side reads when a match begins.
#include "batting/BattingAIXMLdata.h"
#include "batting/CBatsmanModuleHandler.h"
#include "data/GameplayConstants.h"
#include "foundation/CUtilities_Ranges.h"
#include "foundation/DebugUtils.h"
#include "platform/assets/Assets.h"
#include "platform/core/Describe.h"

namespace {
using Path = GameplayConstants::Resources_Path;

// Of a text that cannot be read, the records that are there already stay.
template <class T> bool Read(const std::string& text, const std::string& name, std::vector<T>& records) {
    std::vector<T> read;
    std::string error;
    if (!ReadXml(text, read, &error)) {
        DebugUtils::Error(name + ": " + error);
        return false;
    }
    records = std::move(read);
    return true;
}
template <class T> void Read(std::string& text, const char* path, std::vector<T>& records) {
    if (text.empty())
        if (const auto builtIn = Load<std::string>(path)) text = *builtIn;
    Read(text, std::string(path), records);
}
} // namespace

void CBatsmanModuleHandler::LoadBattingAIData() {
    m_BattingAIXMLFile = BattingAIXMLdata::Instance().m_BattingAIXMLFile;
    if (!m_BattingAIXMLFile.empty() && Read(m_BattingAIXMLFile, BattingAIXMLdata::Instance().ResourceName(), m_BattingAIData))
        return;
    m_BattingAIXMLFile.clear();
    Read(m_BattingAIXMLFile, Path::BattingAIFilePath, m_BattingAIData);
}
void CBatsmanModuleHandler::LoadBattingRegionData() {
    Read(m_BattingRegionXMLFile, Path::BatsmanRegionFilePath, m_BattingRegionData);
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
    Read(m_BattingDifficultyXMLFile, Path::BatsmanDifficultyValueFilePath, m_BatsmanDifficultyData);
    DebugUtils::Log("--LoadBattingDifficultyData---");
}
void CBatsmanModuleHandler::LoadBattingRegionWiseDifficultyData() {
    Read(m_BattingHitRegionXMLFile, Path::BatsmanHitRegionFilePath, m_BatsmanHitRegionData);
    DebugUtils::Log("--LoadBattingRegionWiseDifficultyData---");
}
void CBatsmanModuleHandler::LoadAnimationsData() {
    Read(itemXMLFile, Path::BatsmanAnimFilePath, m_LstOfAnimations);
    for (auto& stroke : m_LstOfAnimations) // written in the axes of whoever draws the clips
        stroke.m_HitPosition = CUtilities::ConvertQuendryVectorsToEngineVectors(stroke.m_HitPosition);
}
void CBatsmanModuleHandler::LoadBattingAIHitRegionData() {
    Read(m_BattingAIHitRegionXMLFile, Path::BatsmanHitAIRegionFilePath, m_BattingAIHitRegionData);
    DebugUtils::Log("---LoadBattingAIHitRegionData----");
}
