// Creates a striker without animations, for tests of other parts of a match.
#pragma once
#include "batting/CBatsman.h"
#include "batting/CBatsmanModuleHandler.h"
#include "data/CPlayerModel.h"
#include "data/CQBModelPlayer.h"
#include "data/Upgrade.h"
#include "foundation/CActiveObject.h"
#include "match/CGameModuleHandler.h"

inline void CreateStriker(CPlayerModel::EPlayerHandness hand) {
    const auto striker = SceneObject::Create("striker")->Add<CBatsman>();
    const auto player = std::make_shared<CQBModelPlayer>();
    player->PlayerModelDetail = std::make_shared<CPlayerModel>();
    player->PlayerModelDetail->BattingHand = hand;
    striker->SetQBPlayer(player);
    CGameModuleHandler::Instance()->BatsmanModuleHandler()->m_Striker = striker;
}
