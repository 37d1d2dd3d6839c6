/*
 * Describes the player records and derives sort keys, scaled skills and readable texts from them.
 * Both sort keys come from one helper, which packs role and rating into a single number. Nothing
 * is stored between calls.
 */
#include "netmatch/PlayerRecords.h"

namespace tAvmo::CricketGame::Data {
// The names matter at run time too: the name of a bowler type is the animation that
// BowlerBowlingState asks for.
DESCRIBE_ENUM(PlayerType, Batsman, Bowler, AllRounder, WicketKeeper)
DESCRIBE_ENUM(BatsmanType, Striker, NonStriker)
DESCRIBE_ENUM(BowlerType, None, LegSpin, OffSpin, Fast, Medium)
DESCRIBE_ENUM(PlayerHand, Right, Left)
DESCRIBE(PlayerData, ID, TeamID, Name, DisplayName, PlayerType, BatsmanType, BowlerType, BowlingHand, BattingHand, BuyValue,
         IsOverseas, PerUPBat, PerUPBowl, PerUPField)
DESCRIBE(PlayerAttributes, ID, BattingPower, BattingRange, BattingElevation, BattingTiming, BowlingSpeed, BowlingSwing,
         BowlingPrecision, BowlingAccuracy, FieldingAgility, FieldingEndurance, OverallScore)
DESCRIBE(PlayerAndAttributes, Player, Attributes)

namespace {
// Players with a higher result come first. Ratings are below 65536, so the role in the higher bits decides before them.
int SortPriority(PlayerType type, PlayerType specialist, int rating) {
    // A specialist rated 120 gets 131072 + 120 = 131192 and precedes an all-rounder rated 400, who
    // gets 65536 + 400 = 65936. Any other role keeps the bare rating.
    return rating | (type == specialist ? 2 << 16 : type == PlayerType::AllRounder ? 1 << 16 : 0);
}
} // namespace

std::string PlayerData::NameAndRole() const {
    // The enum's value is the index, so the order must be that of `PlayerType`.
    static constexpr std::array roles{"batsman", "bowler", "all-rounder", "wicketkeeper"};
    return DisplayName + " (" + roles.at(static_cast<size_t>(PlayerType)) + ")";
}

uint16_t PlayerAttributes::PercentScaleClamped(uint16_t attribute, uint16_t percent) {
    if (percent > 100) throw std::out_of_range("percent=" + std::to_string(percent) + ", must be >= 0 and <= 100!");
    // Fractions are cut off and low results are raised to 30: 75 at 50 percent gives 37, and 50 at
    // 50 percent gives 30 instead of 25.
    return static_cast<uint16_t>(std::clamp(attribute * static_cast<float>(percent) / 100, Minf, Maxf));
}

int PlayerAndAttributes::BatsmanSortOrder() const {
    return SortPriority(Player.PlayerType, PlayerType::Batsman, Attributes.BatsmanRating());
}
int PlayerAndAttributes::BowlerSortOrder() const {
    return SortPriority(Player.PlayerType, PlayerType::Bowler, Attributes.BowlerRating());
}
std::string PlayerAndAttributes::ToString() const {
    return "id=" + std::to_string(Player.ID) + " (" + Player.DisplayName + "), " + NameOf(Player.PlayerType);
}
} // namespace tAvmo::CricketGame::Data
