#include "officials/CCameraModuleHandler.h"
#include "bowling/BowlingEnums.h"
#include "bowling/CBallModuleHandler.h"
#include "data/BallEnums.h"
#include "data/CGameSettings_Decisions.h"
#include "data/CGameSettings_Fielding.h"
#include "data/CGameSettings_Innings.h"
#include "data/GameplayConstants.h"
#include "flow/CGameFSM.h"
#include "match/CGameModuleHandler.h"
#include "officials/CBallFollowCameraData.h"
#include "officials/CCameraFSM.h"
#include "officials/CinematicHandler.h"
#include "platform/assets/Assets.h"
#include "platform/core/Describe.h"
#include "platform/rendering/Rendering.h"

void CCameraModuleHandler::Initialize() {
    m_eModuleHandler = EModuleHandler::CameraModule;
    const auto handlers = Object().InChildren<CinematicHandler>();
    if (handlers.empty()) return;
    CinematicHandler_ = handlers.front();
    CinematicHandler_->Initialize();
}
void CCameraModuleHandler::OnStart() {
    CBaseModuleHandler::OnStart();
    if (m_CameraFSM) m_CameraFSM->Init();
    using Files = GameplayConstants::Resources_Path;
    m_CameraData = CCameraPositionsData::Load(Files::CameraDetailsFileName);
    BallFollowCameraList = CreateBallFollowCameraInfo(CBallFollowCameraData::Load(Files::BallFollowCameraFileName));
    BallFollowCameraForReplay = CreateBallFollowCameraInfo(CBallFollowCameraData::Load(Files::BallFollowCameraForReplayFileName));
}
void CCameraModuleHandler::OnGameUpdate(float a_fDeltaTime) {
    CBaseModuleHandler::OnGameUpdate(a_fDeltaTime);
    if (m_CameraFSM) m_CameraFSM->GameUpdate(a_fDeltaTime);
}
void CCameraModuleHandler::OnLateGameUpdate(float a_fDeltaTime) {
    CBaseModuleHandler::OnLateGameUpdate(a_fDeltaTime);
    if (const auto camera = CGameFSM::S_FSM->MainCamera()) PositionInLastPicture = camera->Object().Position();
}
void CCameraModuleHandler::OnFixGameUpdate(float a_fDeltaTime) {
    CBaseModuleHandler::OnFixGameUpdate(a_fDeltaTime);
    if (m_CameraFSM) m_CameraFSM->FixGameUpdate(a_fDeltaTime);
}
void CCameraModuleHandler::RevokeAllInvokes() {
    if (m_CameraFSM)
        for (const auto& state : m_CameraFSM->ListOfCameraState)
            if (state) state->CancelInvokes();
    CancelInvokes();
}

Routine CCameraModuleHandler::LoadCameraPrefab() {
    const auto rig = co_await LoadLater<SceneObject>("Prefabs/" + m_fileName);
    if (rig) m_CameraPrefab = Instantiate(*rig);
}
// the second innings keeps the camera of the first one
Routine CCameraModuleHandler::SetupAvatar() {
    if (CGameSettings::ECurrentInning != CGameSettings::EMatchInnings::SecondInning) co_await LoadCameraPrefab();
}
Routine CCameraModuleHandler::Resume_SetupAvatar() {
    if (CGameSettings::ECurrentInning != CGameSettings::EMatchInnings::SecondInning || CGameSettings::ResumeMatch)
        co_await LoadCameraPrefab();
}
void CCameraModuleHandler::DestroyAvatar() {
    CBaseModuleHandler::DestroyAvatar();
    if (m_CameraPrefab) Destroy(m_CameraPrefab);
    m_CameraPrefab = {};
}

void CCameraModuleHandler::ChangeStateTo(StateEvents a_event) {
    if (OnCameraStateChange) OnCameraStateChange(a_event);
    m_CameraFSM->ChangeStateTo(a_event);
}
void CCameraModuleHandler::SetCamera() {
    ChangeStateTo(CGameSettings::IsPlayerBatting && !CCameraSetting::m_SwitchInGameCamera ? StateEvents::CameraUserBattingState
                                                                                          : StateEvents::CameraIdleState);
}
// Whatever else the camera shows, such as a struck ball, an umpire or a replay, it goes on showing.
void CCameraModuleHandler::ShowChosenView() {
    using enum StateEvents;
    for (const auto view : {CameraIdleState, CameraUserBattingState, CameraBowlerFollowState})
        if (m_CameraFSM->IsInState(view)) return SetCamera();
}
void CCameraModuleHandler::CameraBallBatHit(std::optional<CCameraBallHitData> hit) {
    // the ball went from the bat to the stumps, which the camera already shows
    if (CGameSettings::WicketType == CGameSettings_EWicketType::BOWLED) return;
    if (CGameSettings::IsPlayerBatting)
        m_CameraFSM->CameraBallBatHit(hit, StateEvents::CameraStaticBallBatHitState);
    else if (!CGameSettings::ReplayMode)
        ChangeStateTo(StateEvents::CameraStaticBallBatHitState);
}
void CCameraModuleHandler::ReParent() {
    const auto camera = CGameFSM::S_FSM ? CGameFSM::S_FSM->m_mainCamera : Ref<Camera>();
    if (!camera || !m_CameraHolder) return;
    camera->Object().SetParent(m_CameraHolder);
    camera->Near = 0.3f;
}
void CCameraModuleHandler::Show(StateEvents a_event) {
    ReParent();
    ChangeStateTo(a_event);
}
void CCameraModuleHandler::SetCameraForUmpire() {
    Show(StateEvents::CameraUmpireState);
    if (const auto ball = GameModuleHandler()->BallModuleHandler()) ball->ChangeStateTo(CBallState_StateEvents::InHand);
}

const CCamera* CCameraModuleHandler::GetLoopingCamera(bool isBallAtNegativeX) const {
    using S = CCameraSetting;
    using enum CGameSettings_EFielderThrowAtEnd;
    const bool isStrikersEnd =
        CGameSettings::m_eThrowAt == WicketkeeperInHand || CGameSettings::m_eThrowAt == StrikerEndDirectHit;
    const auto pick = [isBallAtNegativeX](int right, int left) { return isBallAtNegativeX ? right : left; };
    const int id = S::m_SwitchInGameCamera ? isStrikersEnd
                                                 ? pick(S::m_CAMERA_FRONT_KEEPER_RIGHT_SIDE, S::m_CAMERA_FRONT_KEEPER_LEFT_SIDE)
                                                 : pick(S::m_CAMERA_BEHIND_UMPIRE_RIGHT_SIDE, S::m_CAMERA_BEHIND_UMPIRE_LEFT_SIDE)
                   : isStrikersEnd ? pick(S::m_CAMERA_BEHIND_KEEPER_RIGHT_SIDE, S::m_CAMERA_BEHIND_KEEPER_LEFT_SIDE)
                                           : pick(S::m_CAMERA_FRONT_UMPIRE_RIGHT_SIDE, S::m_CAMERA_FRONT_UMPIRE_LEFT_SIDE);
    return m_CameraData.GetCameraPositionByID(id);
}
const BallFollowCameraInfo* CCameraModuleHandler::GetReplayCameraByGroundDivision(GroundDivision division) const {
    const auto found = std::ranges::find_if(BallFollowCameraForReplay, [division](const BallFollowCameraInfo& sector) {
        return std::ranges::find(sector.SectorDivision, division) != sector.SectorDivision.end();
    });
    return found == BallFollowCameraForReplay.end() ? nullptr : &*found;
}
std::vector<BallFollowCameraInfo> CCameraModuleHandler::CreateBallFollowCameraInfo(const CBallFollowCameraData& data) {
    std::vector<BallFollowCameraInfo> sectors;
    for (const auto& camera : data.Cameras) {
        BallFollowCameraInfo sector(camera.Name);
        auto found = std::ranges::find(sectors, sector.Sector, &BallFollowCameraInfo::Sector);
        if (found == sectors.end()) found = sectors.insert(sectors.end(), std::move(sector));
        found->SetData(camera);
    }
    return sectors;
}

DESCRIBE(CCameraModuleHandler, m_CameraFSM, m_CameraHolder, m_fileName, pitchCamera)
