#include "data/QWPlayerData.h"

#include "data/CPlayerModel.h"
#include "data/CQBModelPlayerEnums.h"
#include "data/RecordList.h"
#include "data/Upgrade.h"

DESCRIBE_ENUM(CQBModelPlayer_EPlayerType, Batsman, Bowler, AllRounder, WicketKeeper, Fielder, None)
DESCRIBE_ENUM(CQBModelPlayer_EBowlerType, None, LegSpin, OffSpin, Fast, Medium, LegSpin_RH, LegSpin_LH, OffSpin_RH, OffSpin_LH,
              Fast_RH, Fast_LH, Medium_RH, Medium_LH)
DESCRIBE_ENUM(CQBModelPlayer_EPlayerTier, Bronze, Silver, Gold, Platinum, Legend, None)
DESCRIBE_ENUM(CQBModelPlayer_EPlayerLevel, Level1, Level2, Level3, Level4, Level5, Level6, Level7, Level8, Level9, Level10,
              Level11, Level12, Level13, Level14, Level15)
DESCRIBE_ENUM(CQWBowlerType, None, LegSpin, OffSpin, Fast, Medium)
DESCRIBE_ENUM(EBowlingStyle, Default, Style01, Style02, Style03, Style04, Style05, Style06)
DESCRIBE(QWPlayerData, ID, TeamID, Name, DisplayName, PlayerOrder, PlayerType, BowlerType, BowlingStyle, BattingLevel,
         BowlingLevel, BuyValue, PlayerAttributes, ModelData, ListOfBattingUpgrade, ListOfBowlingUpgrade, ListOfFieldingUpgrade,
         ListOfShotUnlockUpgrade, IsOverseas, IsPlaying11, BioDetails, PerUPBat, PerUPBowl, PerUPField)

void QWPlayerData::AfterLoad() {
    if (!ModelData) ModelData = std::make_shared<CPlayerModel>(); // the JSON text may contain null instead of a model
}

std::optional<QWPlayerDataList> ReadPlayerList(std::string_view json) {
    // Remembers the lists, because each change of mode reads one of hundreds of players again, which takes 0.1 seconds on slow
    // phones. The result is a copy, which the caller may change.
    static std::map<std::string, QWPlayerDataList, std::less<>> known;
    auto list = known.find(json);
    if (list == known.end()) {
        auto read = ReadRecords<QWPlayerData>(json, "player");
        if (!read) return {};
        list = known.emplace(json, std::move(*read)).first;
    }
    QWPlayerDataList players;
    for (const auto& player : list->second) {
        players.push_back(std::make_shared<QWPlayerData>(*player));
        players.back()->ModelData = std::make_shared<CPlayerModel>(*player->ModelData);
        players.back()->PlayerAttributes.overallScore = player->PlayerAttributes.overallScore; // a copy has calculated it anew
    }
    return players;
}
