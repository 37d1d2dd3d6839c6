#include "data/CPlayerModel.h"

#include "platform/core/Describe.h"

DESCRIBE_ENUM(CPlayerModel_EPlayerHeads, head_african_01, head_african_02, head_african_03, head_asian_01, head_asian_02,
              head_asian_03, head_european_01, head_european_02, head_european_03, head_asian_04, head_asian_05, head_european_04,
              head_european_05, head_turban_01)
DESCRIBE_ENUM(CPlayerModel_EPlayerHairStyle, None, hair_european_01, hair_european_02, hair_european_03, hair_european_04,
              hair_european_05, hair_european_06, hair_european_07, hair_european_08, hair_european_09, hair_european_10,
              hair_european_11, hair_african_01, hair_african_02, hair_african_03, hair_african_04, hair_african_05,
              hair_african_06, hair_african_07, hair_african_08, hair_african_09, hair_asian_01, hair_asian_02, hair_asian_03,
              hair_asian_04, hair_asian_05, hair_asian_06, hair_asian_07, hair_asian_08, hair_asian_09, hair_asian_10,
              hair_asian_11, hair_asian_12, hair_turban_01)
DESCRIBE_ENUM(CPlayerModel_EPlayerBeardStyle, None, beard_european_01, beard_european_02, beard_european_03, beard_european_04,
              beard_european_05, beard_european_06, beard_european_07, beard_african_01, beard_african_02, beard_african_03,
              beard_african_04, beard_asian_01, beard_asian_02, beard_asian_03, beard_asian_04, beard_asian_05, beard_asian_06,
              beard_asian_07)
DESCRIBE_ENUM(CPlayerModel_EPlayerBat, bat_01, bat_02)
DESCRIBE_ENUM(CPlayerModel_EPlayerBody, body_01)
DESCRIBE_ENUM(CPlayerModel_EPlayerHelment, helmet_01, helmet_02)
DESCRIBE_ENUM(CPlayerModel_EPlayerGloves, gloves_01, gloves_02)
DESCRIBE_ENUM(CPlayerModel_EPlayerPad, pad_01, pad_02)
DESCRIBE_ENUM(CPlayerModel_EPlayerProgression, progression_01)
DESCRIBE_ENUM(CPlayerModel_EPlayerShoe, shoes_01, shoes_02, shoes_03, shoes_zrt)
DESCRIBE_ENUM(CPlayerModel_EPlayerGoggles, None, goggles_01, goggles_02)
DESCRIBE_ENUM(CPlayerModel_EPlayerCap, None, cap_01, cap_02)
DESCRIBE_ENUM(CPlayerModel_ESkillType, None, Batsman, Bowler, Fielder)
DESCRIBE_ENUM(CPlayerModel_ECharacterType, None, Asian, African, European)
DESCRIBE_ENUM(CPlayerModel_EPlayerHeight, Short, Medium, Tall)
DESCRIBE_ENUM(CPlayerModel_EPlayerHandness, Right, Left)
DESCRIBE(CPlayerModel, PlayerHeadType, PlayerHairStyle, PlayerBeardStyle, PlayerBat, PlayerBody, PlayerHelmet, PlayerGloves,
         PlayerPad, PlayerProgression, PlayerShoe, PlayerGoggles, PlayerCap, m_SkillType, OriginType, m_eCharacterHeight,
         BattingHand, BowlingHand, m_BowlingAnimation, m_bWicketKeeper, JerseyNumber, JerseyNumberAssetId)
