/*
 * Holds enums and constant tables that belong together by position. The number of a `RandomMode`
 * is its index in `RANDOM_MODE_STRING`, and the same numbers fill the rows of `ATTRIBUTE_MAP`.
 * Inserting or moving a mode therefore means changing both tables as well, and the compiler does
 * not notice if they disagree.
 */
#pragma once

// The tiers of cards, and constants of a card battle mode that this version does not contain
class CGameConstants {
public:
    // The .cpp names these tiers again in `DESCRIBE_ENUM`, so renaming one means changing both
    // places.
    enum class CardType { CARD_TYPE_BRONZE, CARD_TYPE_SILVER, CARD_TYPE_GOLD, CARD_TYPE_PLATINUM, CARD_TYPE_LEGENDARY };
    enum class PlayerType { PLAYER_TYPE_BATTING, PLAYER_TYPE_BOWLING, PLAYER_TYPE_ALL_ROUNDER, PLAYER_TYPE_WICKETKEEPER };
    enum class CardAttributes { ATTR_POWER, ATTR_ABILITY, ATTR_ACCURACY, ATTR_DEXTERITY };
    enum class CardBattleResult { RESULT_WIN, RESULT_DRAW, RESULT_LOSE };
    // Values 0 to 3 stand for one attribute, 4 to 9 for pairs and 10 to 13 for groups of three.
    // What is called FITNESS here is shown as DEXTERITY in `RANDOM_MODE_STRING`.
    enum class RandomMode {
        RANDOM_MODE_POWER,
        RANDOM_MODE_ABILITY,
        RANDOM_MODE_ACCURACY,
        RANDOM_MODE_FITNESS,
        RANDOM_MODE_POWER_ABILITY,
        RANDOM_MODE_POWER_ACCURACY,
        RANDOM_MODE_POWER_FITNESS,
        RANDOM_MODE_ABILITY_ACCURACY,
        RANDOM_MODE_ABILITY_FITNESS,
        RANDOM_MODE_ACCURACY_FITNESS,
        RANDOM_MODE_POWER_ABILITY_ACCURACY,
        RANDOM_MODE_POWER_ABILITY_FITNESS,
        RANDOM_MODE_POWER_ACCURACY_FITNESS,
        RANDOM_MODE_ABILITY_ACCURACY_FITNESS
    };
    enum class InGameStates {
        INGAME_STATE_NONE,
        INGAME_STATE_NOT_CONNECTED,
        INGAME_STATE_CONNECTED,
        INGAME_STATE_DISTRIBUTE_CARDS,
        INGAME_STATE_TOSS,
        INGAME_STATE_START_GAME,
        INGAME_STATE_RANDOM_MODE_SELECTING,
        INGAME_STATE_RANDOM_MODE_SELECTED,
        INGAME_STATE_CARD_SELECTED,
        INGAME_STATE_STANCE_SELECTED,
        INGAME_STATE_CARD_SUBMITTED,
        INGAME_STATE_CARD_BATTLING,
        INGAME_STATE_CARD_BATTLE_RESULT,
        INGAME_STATE_CARD_BATTLE_SHOW_WINNING_CARD,
        INGAME_STATE_RESET_FOR_NEXT_TURN,
        INGAME_STATE_INNINGS_OVER,
        INGAME_STATE_END_RESULT
    };
    // Starts at 1, so `Goldbar` is 2 and a value of 0 matches no enumerator.
    enum class CurrenySprite { Coins = 1, Goldbar };

    // Each row lists one single mode, three pairs and three groups of three. Mode 7, ability and
    // accuracy, is therefore found in the second and third rows. The rows follow the order of
    // `CardAttributes`, with fitness in the place of dexterity.
    static constexpr std::array<std::array<uint8_t, 7>, 4> ATTRIBUTE_MAP{{
        {0, 4, 5, 6, 10, 11, 12}, // `RandomMode` values that include power; the next rows: ability, accuracy, fitness
        {1, 4, 7, 8, 10, 11, 13},
        {2, 5, 7, 9, 10, 12, 13},
        {3, 6, 8, 9, 11, 12, 13},
    }};
    // Indexed by the value of a `RandomMode`: 7 gives "ABILITY AND ACCURACY". With fewer than 14
    // texts the array would still compile, but its last entries would be null. The texts for three
    // attributes contain a line break.
    static constexpr std::array<const char*, 14> RANDOM_MODE_STRING{"POWER",
                                                                    "ABILITY",
                                                                    "ACCURACY",
                                                                    "DEXTERITY",
                                                                    "POWER AND ABILITY",
                                                                    "POWER AND ACCURACY",
                                                                    "POWER AND DEXTERITY",
                                                                    "ABILITY AND ACCURACY",
                                                                    "ABILITY AND DEXTERITY",
                                                                    "ACCURACY AND DEXTERITY",
                                                                    "POWER, ABILITY\n AND ACCURACY",
                                                                    "POWER, ABILITY\n AND DEXTERITY",
                                                                    "POWER, ACCURACY\n AND DEXTERITY",
                                                                    "ABILITY, ACCURACY\n AND DEXTERITY"};
    static constexpr std::array<const char*, 3> STANCE_STRING{"Defensive", "Balanced", "Aggressive"};
    static constexpr float fElapsedTimer = 300;
};

// The display of the card battle mode, which this version does not contain. Its functions do nothing.
class CGameHUD : public Behaviour {
public:
    bool hudUp = true;
    Ref<SceneObject> upArrow, downArrow;
    // `DESCRIBE_ACTIONS` in the .cpp names this function, so it has to exist although it is empty.
    void onArrowClick() {}
};

namespace QB {
// Its one function is static, so callers need no object.
struct CPlatform {
    static std::string GetCurrentRuntimePlatform();
};
} // namespace QB
