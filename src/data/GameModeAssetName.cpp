#include "data/GameModeAssetName.h"

#include "platform/core/Describe.h"

DESCRIBE(GameModeAssetName::GameModeList, m_GameMode, m_JsonName)
DESCRIBE(GameModeAssetName, m_GameModeList, m_SeasonBasedGameModeKeyList)

namespace {
std::string FindTitleDataKey(const std::vector<GameModeAssetName::GameModeList>& rows, CGameFSM_EGameMode mode) {
    const auto row = std::ranges::find(rows, mode, &GameModeAssetName::GameModeList::m_GameMode);
    return row == rows.end() ? "" : row->m_JsonName;
}
} // namespace

std::string GameModeAssetName::GetSkillMatchDataJsonName(CGameFSM_EGameMode mode) const {
    return FindTitleDataKey(m_GameModeList, mode);
}
std::string GameModeAssetName::GetSeasonDataJsonName(CGameFSM_EGameMode mode) const {
    return FindTitleDataKey(m_SeasonBasedGameModeKeyList, mode);
}
