#include "fielding/CWicketKeeperModuleHandler.h"
#include "batting/CNewRunningControlPage.h"
#include "data/BallEnums.h"
#include "data/CGameSettings_Features.h"
#include "data/CGameSettings_Fielding.h"
#include "data/CGameSettings_Innings.h"
#include "data/CGameSettings_Match.h"
#include "data/CGameSettings_Shot.h"
#include "data/CPlayerModel.h"
#include "data/CQBModelPlayer.h"
#include "data/CQBTeam.h"
#include "data/CQBTeamManagement.h"
#include "data/GameplayConstants.h"
#include "data/MatchTable.h"
#include "data/Upgrade.h"
#include "fielding/CFieldingAIData.h"
#include "fielding/CWicketKeeper.h"
#include "fielding/CWicketKeeperFSM.h"
#include "fielding/FieldingEnums.h"
#include "flow/CGameFSM.h"
#include "foundation/CUtilities_Ranges.h"
#include "foundation/EUIPageId.h"
#include "foundation/VQ_UIManager.h"
#include "match/CGameModuleHandler.h"
#include "modes/CCareerModeManager.h"
#include "platform/core/Describe.h"
#include "presentation/CAnimationEnums.h"
#include "presentation/GroundShadow.h"
#include "scoring/CMatchDataVO.h"
#include "scoring/CMatchScoreManager.h"
#include "scoring/CTeamDataVO.h"

namespace S = CGameSettings;
using Area = CGameSettings::EWKBallHitArea;

void CWicketKeeperModuleHandler::Initialize() {
    m_eModuleHandler = EModuleHandler::WicketKeeperModule;
    CBaseModuleHandler::Initialize();
}

// Makes a new character the team's wicketkeeper, with name and outfit.
void CWicketKeeperModuleHandler::SetUpKeeper(std::shared_ptr<CMatchDataVO> side, bool isUsers) {
    const auto player = m_WicketKeeperInstance->QBPlayer();
    player->m_iID = m_OriginalWicketkeeperID = side->GetWicketKeeperId();
    side->SetWicketkeeperData(m_WicketKeeperInstance, isUsers);
    m_WicketKeeperInstance->Object().Name = player->m_strPlayerName;
    m_WicketKeeperInstance->Object().SetParent(m_WicketKeeperrHolder);
    ApplyShadowBasedOnTheStadiumMode();
}
Routine CWicketKeeperModuleHandler::SetupAvatar() {
    S::LoadingText = "WicketKeeper Warming Up";
    const auto original = co_await LoadLater<SceneObject>("MainCharacters/wicketkeeper_generic");
    const auto side = CGameFSM::S_FSM->MatchScoreManager->BowlingSide();
    if (!original || !side) co_return;
    DestroyWicketkeeper(); // the wicketkeeper of the last innings
    m_WicketKeeperInstance = Instantiate(*original)->Get<CWicketKeeper>();
    SetUpKeeper(side, CGameFSM::S_FSM->IsUserTeam(side));
}
Routine CWicketKeeperModuleHandler::Resume_SetupAvatar() { return SetupAvatar(); }
Routine CWicketKeeperModuleHandler::SetupAvatarForNets() {
    const auto drills = CCareerModeManager::Instance;
    if (drills && drills->CurrentNodeType == NodeType::BowlingTraining && !drills->IsWicketKeeperEnabled) co_return;
    S::LoadingText = "WicketKeeper Warming Up";
    const auto original = co_await LoadLater<SceneObject>("MainCharacters/wicketkeeper_generic");
    if (!original) co_return;
    const auto& game = *CGameFSM::S_FSM;
    const auto side = std::make_shared<CMatchDataVO>();
    side->m_TeamId = game.m_NetsTeamID;
    if (const auto team = CQBTeamManagement::FindTeam(game.m_NetsTeamID)) {
        side->m_TeamFullName = team->TeamName();
        side->m_TeamName = team->ScroeBoardName();
        side->m_strDressName = team->AssetExtension();
    }
    side->m_TeamData.emplace_back(std::make_shared<CTeamDataVO>())->m_ModelPlayer = std::make_shared<CQBModelPlayer>();
    DestroyWicketkeeper();
    m_WicketKeeperInstance = Instantiate(*original)->Get<CWicketKeeper>();
    SetUpKeeper(side, true);
}
void CWicketKeeperModuleHandler::ApplyShadowBasedOnTheStadiumMode() { KeepNightOrDayShadow(*m_WicketKeeperInstance); }
void CWicketKeeperModuleHandler::DestroyAvatar() {
    CBaseModuleHandler::DestroyAvatar();
    DestroyWicketkeeper();
}
void CWicketKeeperModuleHandler::DestroyWicketkeeper() {
    const auto keeper = std::exchange(m_WicketKeeperInstance, {});
    if (!keeper) return;
    keeper->DetroyAnimationControllers();
    keeper->DoStop();
    Destroy(&keeper->Object());
}

void CWicketKeeperModuleHandler::OnStart() {
    CBaseModuleHandler::OnStart();
    S::LoadingText = "Wicketkeeper Tightening the pads";
    if (!m_WicketKeeperInstance) return;
    m_WicketKeeperInstance->DoStart();
    if (S::ECurrentInning == S::EMatchInnings::FirstInning || S::ResumeMatch || m_LstOfAnimations.empty()) {
        if (WicketKeeperFSM) WicketKeeperFSM->Init();
        LoadAnimationsData();
    }
    m_WicketKeeperInstance->PlayAnimation(WicketKeeperAnimation::wicket_keeper_idle);
}
void CWicketKeeperModuleHandler::LoadAnimationsData() {
    MatchTable::LoadXmlTable(itemXMLFile, GameplayConstants::Resources_Path::WicketkeeperAnimDataFilePath, m_LstOfAnimations);
    for (auto& clip : m_LstOfAnimations)
        clip.m_vCatchPosition = CUtilities::ConvertQuendryVectorsToEngineVectors(clip.m_vCatchPosition);
}
void CWicketKeeperModuleHandler::OnStop() {
    m_bWicketKeeperFielding = false;
    DestroyWicketkeeper();
    CBaseModuleHandler::OnStop();
}
// While the wicketkeeper runs after a hit ball, the fielding module updates the character as one of its fielders.
void CWicketKeeperModuleHandler::OnGameUpdate(float a_fDeltaTime) {
    CBaseModuleHandler::OnGameUpdate(a_fDeltaTime);
    if (m_WicketKeeperInstance && !m_bWicketKeeperFielding) m_WicketKeeperInstance->GameUpdate(a_fDeltaTime);
}
void CWicketKeeperModuleHandler::OnFixGameUpdate(float a_fDeltaTime) {
    CBaseModuleHandler::OnFixGameUpdate(a_fDeltaTime);
    if (!m_WicketKeeperInstance || !WicketKeeperFSM || m_bWicketKeeperFielding) return;
    WicketKeeperFSM->FixGameUpdate(a_fDeltaTime);
    if (m_WicketKeeperInstance) m_WicketKeeperInstance->FixGameUpdate(a_fDeltaTime);
}
void CWicketKeeperModuleHandler::ChangeStateTo(EStateEvents a_event) {
    if (!m_bWicketKeeperFielding && WicketKeeperFSM) WicketKeeperFSM->ChangeStateTo(a_event);
}
Vec3 CWicketKeeperModuleHandler::ConvertToWorldCooardinates(Vec3 local) const {
    return Vec3(m_WicketKeeperInstance->Object().LocalToWorld() * Vec4(local, 1));
}

const CWicketKeeperAnimationData* CWicketKeeperModuleHandler::ClipData(WicketKeeperAnimation animation) const {
    const auto found = std::ranges::find(m_LstOfAnimations, animation, &CWicketKeeperAnimationData::m_Animation);
    return found == m_LstOfAnimations.end() ? nullptr : &*found;
}
const CWicketKeeperAnimationData* CWicketKeeperModuleHandler::RunOutCatchClip() const {
    using enum CAnimationEnums::WicketKeeperAnimation;
    switch (S::m_eWKBallHitArea) {
    case Area::BackLeftArea: return ClipData(wicketkeeper_stumping_backleftside);
    case Area::LeftSideArea: return ClipData(wicketkeeper_stumping_leftside);
    case Area::BackRightArea: return ClipData(wicketkeeper_stumping_backrightside);
    default: return ClipData(wicketkeeper_stumping_frontside_n_rightside);
    }
}
Vec3 CWicketKeeperModuleHandler::GetWicketKeeperThrowCatchPosition() const {
    const auto decision = GameModuleHandler()->GetFieldingAIData();
    const auto* take = RunOutCatchClip();
    if (!m_WicketKeeperInstance) return {0, 1, 10};
    if (!take || !decision) return m_WicketKeeperInstance->HandTransform()->Position();
    const Vec3 keeper = m_WicketKeeperInstance->Object().Position();
    Vec3 way = decision->CollisionPoint - keeper;
    way.y = 0;
    const Vec3 place = keeper + Normalised(way) * glm::length(take->m_vCatchPosition);
    return {place.x, 1, place.z};
}

// Starts the catching clip early enough for the gloves to close on the ball. If there is too little time, the clip plays faster.
void CWicketKeeperModuleHandler::SetBallThrowTime(float seconds) {
    if (!m_WicketKeeperInstance) return;
    m_ThrowTimeToReachWicketKeeper = seconds;
    auto& take = m_WicketKeeperInstance->m_RunoutCatchAnimation;
    if (const auto* known = RunOutCatchClip()) take = *known;
    S::m_WicketkeeperAnimationTargetSpeed = 1;
    CancelInvoke(&CWicketKeeperModuleHandler::InvokeCatchAnimationTrigger);
    if (seconds >= take.CatchTime()) {
        Invoke(&CWicketKeeperModuleHandler::InvokeCatchAnimationTrigger, seconds - take.CatchTime());
        return;
    }
    if (S::m_eThrowAt == S::EFielderThrowAtEnd::WicketkeeperInHand)
        S::m_WicketkeeperAnimationTargetSpeed = take.CatchTime() / std::max(seconds, 0.02f);
    InvokeCatchAnimationTrigger();
}
void CWicketKeeperModuleHandler::InvokeCatchAnimationTrigger() {
    if (!WicketKeeperFSM) return;
    if (S::m_eThrowAt != S::EFielderThrowAtEnd::WicketkeeperInHand)
        return WicketKeeperFSM->ChangeStateTo(EStateEvents::WicketKeeperRelaxIdleState);
    const auto pages = VQ_UIManager::Instance();
    const auto running =
        pages ? pages->GetPage<CNewRunningControlPage>(VQ_UIPage_EUIPageId::RUNNING_CONTROL_PAGE) : Ref<CNewRunningControlPage>();
    if (running && running->m_RunButton) running->m_RunButton->SetActive(false);
    WicketKeeperFSM->ChangeStateTo(EStateEvents::WicketKeeperCollectFromFielderState);
}
void CWicketKeeperModuleHandler::OnWicketKeeperWaitForThrowState() {
    using enum CAnimationEnums::WicketKeeperAnimation;
    const bool isOther = S::m_eWKBallHitArea == Area::LeftSideArea || S::m_eWKBallHitArea == Area::BackRightArea;
    m_WicketKeeperInstance->PlayAnimation(isOther ? wicketkeeper_taking_position_for_stumping_alert_backright_right
                                                  : wicketkeeper_taking_position_for_stumping_alert_front_backleft_left);
}

DESCRIBE(CWicketKeeperAnimationData, m_Animation, m_iCatchFrameNumber, m_iThrowFrameNumber, m_iStumpFrameNumber, m_vCatchPosition)
DESCRIBE(CWicketKeeperModuleHandler, WicketKeeperFSM, m_WicketKeeperrHolder)
