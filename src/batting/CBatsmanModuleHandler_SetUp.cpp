// The batsmen's avatars and their bats.
#include "batting/CBat.h"
#include "batting/CBatsman.h"
#include "batting/CBatsmanModuleHandler.h"
#include "data/CGameSettings_Features.h"
#include "data/CGameSettings_Match.h"
#include "data/CPlayerModel.h"
#include "data/CQBModelPlayer.h"
#include "data/CQBTeam.h"
#include "data/CQBTeamManagement.h"
#include "data/DataManager.h"
#include "data/PlayerAttributeDifficultyConfig.h"
#include "data/Upgrade.h"
#include "flow/CGameFSM.h"
#include "foundation/CUtilities_Objects.h"
#include "foundation/DebugUtils.h"
#include "modes/CCareerModeManager.h"
#include "multiplayer/SkinPainter.h"
#include "platform/assets/Assets.h"
#include "platform/core/Describe.h"
#include "platform/core/Objects.h"
#include "platform/rendering/Rendering.h"
#include "presentation/GroundShadow.h"
#include "scoring/CMatchDataVO.h"
#include "scoring/CMatchScoreManager.h"
#include "scoring/CTeamDataVO.h"

using Path = Batsman_Constants::Resources_Path;
using Hand = CPlayerModel_EPlayerHandness;

namespace {
Ref<CBatsman> MakeBatsman() {
    const auto original = Load<SceneObject>(Path::Batsman_Generic);
    return original ? Instantiate(*original)->Get<CBatsman>() : Ref<CBatsman>();
}
Ref<SceneObject> FindBatIn(const Ref<SceneObject>& hand) {
    const auto bats = hand ? hand->InChildren<CBat>() : std::vector<Ref<CBat>>();
    return bats.empty() ? Ref<SceneObject>() : Ref<SceneObject>(&bats.front()->Object());
}
} // namespace

Routine CBatsmanModuleHandler::SetupAvatar() {
    const auto game = CGameFSM::S_FSM;
    DestroyBothBatsman();
    if (game->IsMultiplayerOnlineGame()) {
        for (const bool isStriker : {true, false})
            co_await MakeBatsman()->Object().Add<SkinPainter>()->SetupBatsmanAvatar(isStriker);
        co_return;
    }
    m_Striker = MakeBatsman();
    m_NonStriker = MakeBatsman();
    co_await ProcessAvatarSetup(true, true);
}
Routine CBatsmanModuleHandler::ProcessAvatarSetup(bool striker, bool nonStriker) {
    const auto game = CGameFSM::S_FSM;
    const auto side = game->MatchScoreManager->BattingSide();
    if (!side) co_return;
    if (striker && m_Striker) {
        co_await SetUpBatsman(m_Striker, side, side->m_CurrentStrikerId);
        co_await NextFrame();
    }
    if (nonStriker && m_NonStriker) co_await SetUpBatsman(m_NonStriker, side, side->m_CurrentNonStrikerId);
}
Routine CBatsmanModuleHandler::SetUpBatsman(Ref<CBatsman> batsman, std::shared_ptr<CMatchDataVO> side, int playerId) {
    co_await CreateBat(batsman);
    if (!batsman) co_return;
    // nobody was chosen: take the first player who is not batting yet
    if (!side->GetPlayerByID(playerId)) {
        const auto other = std::ranges::find_if(side->m_TeamData, [&](const auto& player) {
            const int id = player->m_ModelPlayer->m_iID;
            return id != side->m_CurrentStrikerId && id != side->m_CurrentNonStrikerId;
        });
        if (other == side->m_TeamData.end()) co_return DebugUtils::Error("nobody can bat");
        playerId = (*other)->m_ModelPlayer->m_iID;
        (batsman == m_Striker ? side->m_CurrentStrikerId : side->m_CurrentNonStrikerId) = playerId;
    }
    const auto player = std::make_shared<CQBModelPlayer>();
    player->m_iID = playerId;
    batsman->SetQBPlayer(player);
    side->SetBatsmanData(batsman, CGameFSM::S_FSM->IsUserTeam(side));
    AttachBat(batsman);
    SceneObject& object = batsman->Object();
    object.Name = player->m_strPlayerName;
    object.SetParent(m_BatsmanHolder);
    using Place = Batsman_Constants::Config;
    if (batsman == m_Striker) {
        object.SetPosition(batsman->IsLeftHanded() ? Place::Striker::LeftHanded_Position : Place::Striker::RightHanded_Position);
        object.SetRotation(FromEuler({0, 180, 0}));
    } else {
        object.SetPosition(Place::NonStriker::RoundTheWicket_Position);
        object.SetRotation(Quat(1, 0, 0, 0));
    }
    ApplyShadowBasedOnTheStadiumMode(batsman);
}
Routine CBatsmanModuleHandler::SetupMultiplayerAvatar(bool isStriker, Ref<SceneObject> batsman) {
    (isStriker ? m_Striker : m_NonStriker) = batsman->Get<CBatsman>();
    return ProcessAvatarSetup(isStriker, !isStriker);
}
Routine CBatsmanModuleHandler::Resume_SetupAvatar() {
    DestroyBothBatsman();
    m_Striker = MakeBatsman();
    m_NonStriker = MakeBatsman();
    const auto side = CGameFSM::S_FSM->MatchScoreManager->BattingSide();
    if (!side) co_return;
    if (m_Striker) co_await SetUpBatsman(m_Striker, side, side->m_CurrentStrikerId);
    co_await NextFrame();
    if (m_NonStriker) co_await SetUpBatsman(m_NonStriker, side, side->m_CurrentNonStrikerId);
}

// Creates the batsman for the nets, with the tier and batting hand that the drill asks for. Drills with running get a second one.
Routine CBatsmanModuleHandler::SetupAvatarForNets() {
    const auto game = CGameFSM::S_FSM;
    const auto career = CCareerModeManager::Instance;
    if (career && career->CurrentNodeType == NodeType::BowlingTraining && !career->IsBattingEnabled) co_return;
    CGameSettings::LoadingText = "Tigheting Pads";
    DestroyBothBatsman();
    m_Striker = MakeBatsman();
    const auto players = DataManager::Instance()->GetPlayersOfTeam(game->m_NetsTeamID);
    const auto model = players.empty() ? nullptr : game->GetFielderModelForNets(players.front());
    if (!m_Striker || !model) co_return;
    const auto line = std::make_shared<CTeamDataVO>();
    line->m_ModelPlayer = model;
    const auto tier = static_cast<CQBModelPlayer::EPlayerTier>(game->m_NetsBatsmanTier);
    model->PlayerModelDetail->BattingHand = static_cast<Hand>(game->m_NetsBatsmanHanded);
    model->SetBattingTier(tier);
    model->SetBattingLevelType(static_cast<CQBModelPlayer::EPlayerLevel>(game->m_NetsBatsmanTier * 3));
    const auto side = std::make_shared<CMatchDataVO>();
    side->m_TeamId = game->m_NetsTeamID;
    if (const auto team = CQBTeamManagement::FindTeam(game->m_NetsTeamID)) side->m_strDressName = team->AssetExtension();
    side->m_TeamData = {line};
    side->m_CurrentStrikerId = model->m_iID;
    if (career && career->IsBatsmenRunningDrill() && players.size() > 1) {
        const auto other = std::make_shared<CTeamDataVO>();
        other->m_ModelPlayer = game->GetFielderModelForNets(players[1]);
        m_NonStriker = other->m_ModelPlayer ? MakeBatsman() : Ref<CBatsman>();
        if (m_NonStriker) {
            side->m_TeamData.push_back(other);
            side->m_CurrentNonStrikerId = other->m_ModelPlayer->m_iID;
            co_await SetUpBatsman(m_NonStriker, side, other->m_ModelPlayer->m_iID);
        }
    }
    co_await SetUpBatsman(m_Striker, side, model->m_iID);
    OnStrikerCreated();
    co_await NextFrame();
}

Routine CBatsmanModuleHandler::CreateBat(Ref<CBatsman> batsman) {
    DebugUtils::Log("Create Bat");
    const auto original = Load<SceneObject>(Path::Bat);
    if (!batsman || !original) co_return;
    const auto object = Instantiate(*original, batsman->m_RightHandBone);
    ExtensionMethods::ResetLocalTransform(*object);
    const auto bat = object->Get<CBat>();
    batsman->m_BatBoneTip = bat->m_BatBoneTip;
    batsman->m_BatModel.m_ModelSkinMeshRenderer = bat->m_SkinnedMeshRenderer;
    DebugUtils::Log("Bat Created");
}
void CBatsmanModuleHandler::MoveBatToHand(Ref<CBatsman> batsman, Ref<SceneObject> hand) {
    if (!batsman || !hand) return;
    auto bat = FindBatIn(batsman->m_RightHandBone);
    if (!bat) bat = FindBatIn(batsman->m_LeftHandBone);
    if (!bat) return;
    bat->SetParent(hand, KeepTransform::Local);
    ExtensionMethods::ResetLocalTransform(*bat);
}
void CBatsmanModuleHandler::AttachBat(Ref<CBatsman> batsman) {
    if (batsman) MoveBatToHand(batsman, batsman->IsLeftHanded() ? batsman->m_LeftHandBone : batsman->m_RightHandBone);
}
void CBatsmanModuleHandler::SwipeBatHandForLeftyRelaxAnimation(Ref<CBatsman> batsman) {
    if (batsman && batsman->IsLeftHanded()) MoveBatToHand(batsman, batsman->m_RightHandBone);
}
bool CBatsmanModuleHandler::ChangeBatsmanHandness(Ref<CBatsman> batsman, Hand hand) {
    const auto player = batsman ? batsman->QBPlayer() : nullptr;
    if (!player || !player->PlayerModelDetail || player->PlayerModelDetail->BattingHand == hand) return false;
    // The player's model is copied, so that the record in the team keeps the old batting hand.
    player->PlayerModelDetail = std::make_shared<CPlayerModel>(*player->PlayerModelDetail);
    player->PlayerModelDetail->BattingHand = hand;
    AttachBat(batsman);
    return true;
}
void CBatsmanModuleHandler::ApplyShadowBasedOnTheStadiumMode(Ref<CBatsman> batsman) {
    if (!batsman) return;
    const bool hasNightShadows = KeepNightOrDayShadow(*batsman);
    if (const auto bat = batsman->m_BatModel.m_ModelSkinMeshRenderer) bat->CastsShadows = !hasNightShadows;
}

void CBatsmanModuleHandler::DestroyBatsman(bool isStriker) {
    const auto batsman = std::exchange(isStriker ? m_Striker : m_NonStriker, {});
    if (!batsman) return;
    batsman->DoStop();
    Destroy(&batsman->Object());
}
void CBatsmanModuleHandler::DestroyAvatar() { DestroyBothBatsman(); }
void CBatsmanModuleHandler::DestroyBothBatsman() {
    DestroyBatsman(true);
    DestroyBatsman(false);
}

DESCRIBE(CBat, m_SkinnedMeshRenderer, m_RootBone, m_BatBoneTip)
