// The parts of a character model. Asset keys are built from the names of these values, so they must not be renamed.
#pragma once

enum class CPlayerModel_EPlayerHeads {
    head_african_01 = 1,
    head_african_02,
    head_african_03,
    head_asian_01,
    head_asian_02,
    head_asian_03,
    head_european_01,
    head_european_02,
    head_european_03,
    head_asian_04,
    head_asian_05,
    head_european_04,
    head_european_05,
    head_turban_01,
};
enum class CPlayerModel_EPlayerHairStyle {
    None = -1,
    hair_european_01 = 1,
    hair_european_02,
    hair_european_03,
    hair_european_04,
    hair_european_05,
    hair_european_06,
    hair_european_07,
    hair_european_08,
    hair_european_09,
    hair_european_10,
    hair_european_11,
    hair_african_01,
    hair_african_02,
    hair_african_03,
    hair_african_04,
    hair_african_05,
    hair_african_06,
    hair_african_07,
    hair_african_08,
    hair_african_09,
    hair_asian_01,
    hair_asian_02,
    hair_asian_03,
    hair_asian_04,
    hair_asian_05,
    hair_asian_06,
    hair_asian_07,
    hair_asian_08,
    hair_asian_09,
    hair_asian_10,
    hair_asian_11,
    hair_asian_12,
    hair_turban_01,
};
enum class CPlayerModel_EPlayerBeardStyle {
    None = -1,
    beard_european_01 = 1,
    beard_european_02,
    beard_european_03,
    beard_european_04,
    beard_european_05,
    beard_european_06,
    beard_european_07,
    beard_african_01,
    beard_african_02,
    beard_african_03,
    beard_african_04,
    beard_asian_01,
    beard_asian_02,
    beard_asian_03,
    beard_asian_04,
    beard_asian_05,
    beard_asian_06,
    beard_asian_07,
};
enum class CPlayerModel_EPlayerBat { bat_01, bat_02 };
enum class CPlayerModel_EPlayerBody { body_01 };
enum class CPlayerModel_EPlayerHelment { helmet_01, helmet_02 };
enum class CPlayerModel_EPlayerGloves { gloves_01, gloves_02 };
enum class CPlayerModel_EPlayerPad { pad_01, pad_02 };
enum class CPlayerModel_EPlayerProgression { progression_01 };
enum class CPlayerModel_EPlayerShoe { shoes_01, shoes_02, shoes_03, shoes_zrt };
enum class CPlayerModel_EPlayerGoggles { None = -1, goggles_01, goggles_02 };
enum class CPlayerModel_EPlayerCap { None = -1, cap_01, cap_02 };
enum class CPlayerModel_ESkillType { None, Batsman, Bowler, Fielder };
enum class CPlayerModel_ECharacterType { None, Asian, African, European };
enum class CPlayerModel_EPlayerHeight { Short, Medium, Tall };
enum class CPlayerModel_EPlayerHandness { Right, Left };
