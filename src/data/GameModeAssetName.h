// The title-data keys under which the matches and seasons of each mode are stored. The table is filled by the base scene.
#pragma once
#include "foundation/Singletons.h"

enum class CGameFSM_EGameMode;

class GameModeAssetName : public MBSingleton<GameModeAssetName> {
public:
    struct GameModeList {
        CGameFSM_EGameMode m_GameMode{};
        std::string m_JsonName;
        CGameFSM_EGameMode Mode() const { return m_GameMode; }
        const std::string& JsonName() const { return m_JsonName; }
    };
    std::vector<GameModeList> m_GameModeList, m_SeasonBasedGameModeKeyList;

    // If the table has several entries for a mode, the first one counts. If it has none, the result is "".
    std::string GetSkillMatchDataJsonName(CGameFSM_EGameMode mode) const;
    std::string GetSeasonDataJsonName(CGameFSM_EGameMode mode) const;
};
