// The appearance of a player, and with which hand the player bats and bowls
#pragma once
#include "data/CPlayerModelEnums.h"

class CPlayerModel {
public:
    using EPlayerHeads = CPlayerModel_EPlayerHeads;
    using EPlayerHairStyle = CPlayerModel_EPlayerHairStyle;
    using EPlayerBeardStyle = CPlayerModel_EPlayerBeardStyle;
    using EPlayerBat = CPlayerModel_EPlayerBat;
    using EPlayerBody = CPlayerModel_EPlayerBody;
    using EPlayerHelment = CPlayerModel_EPlayerHelment;
    using EPlayerGloves = CPlayerModel_EPlayerGloves;
    using EPlayerPad = CPlayerModel_EPlayerPad;
    using EPlayerProgression = CPlayerModel_EPlayerProgression;
    using EPlayerShoe = CPlayerModel_EPlayerShoe;
    using EPlayerGoggles = CPlayerModel_EPlayerGoggles;
    using EPlayerCap = CPlayerModel_EPlayerCap;
    using ESkillType = CPlayerModel_ESkillType;
    using ECharacterType = CPlayerModel_ECharacterType;
    using EPlayerHeight = CPlayerModel_EPlayerHeight;
    using EPlayerHandness = CPlayerModel_EPlayerHandness;

    EPlayerHeads PlayerHeadType = EPlayerHeads::head_asian_01;
    EPlayerHairStyle PlayerHairStyle = EPlayerHairStyle::hair_african_01;
    EPlayerBeardStyle PlayerBeardStyle = EPlayerBeardStyle::beard_african_01;
    EPlayerBat PlayerBat{};
    EPlayerBody PlayerBody{};
    EPlayerHelment PlayerHelmet{};
    EPlayerGloves PlayerGloves{};
    EPlayerPad PlayerPad{};
    EPlayerProgression PlayerProgression{};
    EPlayerShoe PlayerShoe{};
    EPlayerGoggles PlayerGoggles{};
    EPlayerCap PlayerCap{};
    ESkillType m_SkillType{};
    ECharacterType OriginType = ECharacterType::Asian;
    EPlayerHeight m_eCharacterHeight = EPlayerHeight::Medium;
    EPlayerHandness BattingHand{}, BowlingHand{};
    int m_BowlingAnimation = -1; // a `CAnimationEnums::BowlerAnimation`, or -1 for none
    bool m_bWicketKeeper = false;
    int16_t JerseyNumber = 0;
    std::string JerseyNumberAssetId; // if it is empty, the player's id is used instead
};
