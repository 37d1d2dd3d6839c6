#include "bowling/BowlingAIXMLdata.h"
#include "bowling/CBowlingModuleHandler.h"
#include "data/GameplayConstants.h"
#include "data/MatchTable.h"
#include "foundation/CUtilities_Objects.h"
#include "foundation/CUtilities_Ranges.h"

using MatchTable::LoadXmlTable;
using Path = GameplayConstants::Resources_Path;

void CBowlingModuleHandler::LoadBowlingAIData() {
    if (const auto& copy = BowlingAIXMLdata::Instance().m_BowlingAIXMLFile; !copy.empty()) m_bowlingAIXMLFile = copy;
    LoadXmlTable(m_bowlingAIXMLFile, Path::BowlingAIFilePath, m_BowlingAIData);
    for (auto& tier : m_BowlingAIData) {
        tier.m_tier = CUtilities::ConvertStringToEnum<CQBModelPlayer_EPlayerTier>(tier.m_bowlerCategory);
        for (auto& category : tier.m_listOfBowlerCategories) {
            category.m_type = CUtilities::ConvertStringToEnum<EBowlerType>(category.m_eBowlerType);
            for (size_t row = 0; row < category.m_listOfGridRowData.size(); ++row) {
                auto& cells = category.m_listOfGridRowData[row].m_listOfGridData;
                for (size_t column = 0; column < cells.size(); ++column) {
                    cells[column].m_row = static_cast<int>(row);
                    cells[column].m_col = static_cast<int>(column);
                }
            }
        }
    }
    LoadXmlTable(m_bowlingAIPitchingXMLFile, Path::BowlingAIPitchFilePath, m_BallPitchingData);
}
void CBowlingModuleHandler::LoadBowlingAnimationData() {
    LoadXmlTable(itemXMLFile, Path::BowlingAnimationDataFilePath, m_bowlingAnimationData);
    for (auto& action : m_bowlingAnimationData) { // the file's vectors are in the coordinate system of the animation software
        for (Vec3* point : {&action.m_ReleasePostionAroundWicket, &action.m_ReleasePostionOverWicket,
                            &action.m_StartPositionAroundWicket, &action.m_StartPositionOverWicket})
            *point = CUtilities::ConvertQuendryVectorsToEngineVectors(*point);
        action.m_StartPositionOverWicket.y = action.m_StartPositionAroundWicket.y = 0;
    }
}
