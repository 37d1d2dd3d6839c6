// Players as title data holds them, a list for each mode.
#pragma once
#include "data/CPlayerAttributes.h"
#include "data/Upgrade.h"

class CPlayerModel;
enum class CQBModelPlayer_EPlayerLevel;
enum class CQBModelPlayer_EPlayerType;
enum class CQWBowlerType;
enum class EBowlingStyle;

class QWPlayerData {
public:
    int ID = 0, TeamID = 0;
    std::string Name, DisplayName;
    int PlayerOrder = 0; // 1 opens the batting
    CQBModelPlayer_EPlayerType PlayerType{};
    CQWBowlerType BowlerType{};
    EBowlingStyle BowlingStyle{};
    CQBModelPlayer_EPlayerLevel BattingLevel{}, BowlingLevel{};
    int BuyValue = 0;
    CPlayerAttributes PlayerAttributes;
    std::shared_ptr<CPlayerModel> ModelData = std::make_shared<CPlayerModel>(); // always there
    std::optional<std::vector<BattingUpgrade>> ListOfBattingUpgrade;
    std::optional<std::vector<BowlingUpgrade>> ListOfBowlingUpgrade;
    std::optional<std::vector<FieldingUpgrade>> ListOfFieldingUpgrade;
    std::optional<std::vector<shotUnlockUpgrade>> ListOfShotUnlockUpgrade;
    bool IsOverseas = false;
    std::optional<bool> IsPlaying11 = true; // nothing counts as true
    std::string BioDetails;
    int PerUPBat = 0, PerUPBowl = 0, PerUPField = 0; // coins for one upgrade point

    void AfterLoad();
};
using QWPlayerDataList = std::vector<std::shared_ptr<QWPlayerData>>;

// A record that cannot be read is left out and its id logged; nothing for a text that is no list.
std::optional<QWPlayerDataList> ReadPlayerList(std::string_view json);
