// Player records, as the title data contain them in one list for each mode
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
    int PlayerOrder = 0; // 1 for the first opening batsman
    CQBModelPlayer_EPlayerType PlayerType{};
    CQWBowlerType BowlerType{};
    EBowlingStyle BowlingStyle{};
    CQBModelPlayer_EPlayerLevel BattingLevel{}, BowlingLevel{};
    int BuyValue = 0;
    CPlayerAttributes PlayerAttributes;
    std::shared_ptr<CPlayerModel> ModelData = std::make_shared<CPlayerModel>(); // never null
    std::optional<std::vector<BattingUpgrade>> ListOfBattingUpgrade;
    std::optional<std::vector<BowlingUpgrade>> ListOfBowlingUpgrade;
    std::optional<std::vector<FieldingUpgrade>> ListOfFieldingUpgrade;
    std::optional<std::vector<shotUnlockUpgrade>> ListOfShotUnlockUpgrade;
    bool IsOverseas = false;
    std::optional<bool> IsPlaying11 = true; // a missing value counts as true
    std::string BioDetails;
    int PerUPBat = 0, PerUPBowl = 0, PerUPField = 0; // price of one upgrade point, in coins

    void AfterLoad();
};
using QWPlayerDataList = std::vector<std::shared_ptr<QWPlayerData>>;

// Leaves out records that cannot be read and logs their ids. Returns nothing if the text is not a list.
std::optional<QWPlayerDataList> ReadPlayerList(std::string_view json);
