// Under which title-data keys the matches and seasons of a mode lie. The rows are content of the base scene.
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

    // The first row counts; "" for a mode without one.
    std::string GetSkillMatchDataJsonName(CGameFSM_EGameMode mode) const;
    std::string GetSeasonDataJsonName(CGameFSM_EGameMode mode) const;
};
