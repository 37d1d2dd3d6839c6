#include "officials/CCameraSetting.h"
#include "data/CGameSettings_Match.h"
#include "foundation/DebugUtils.h"
#include "platform/assets/Assets.h"
#include "platform/core/Describe.h"
#include "presentation/ground/Grounds.h"

bool CCameraSetting::m_SwitchInGameCamera = false;

CCameraPositionsData CCameraPositionsData::Load(const std::string& fileName) {
    if (const auto data = ::Load<CCameraPositionsData>("ResourceData/" + fileName)) return *data;
    DebugUtils::Error("Could Not Find XML*************");
    return {};
}
const CCamera* CCameraPositionsData::GetCameraPositionByID(int id) const {
    const auto found = std::ranges::find(m_arrCameraPositions, id, &CCamera::id);
    if (found != m_arrCameraPositions.end()) return &*found;
    DebugUtils::Log("CAMERA Details not found for given positionID ");
    return nullptr;
}

DESCRIBE(CCameraProperties, Position, Rotation, FOV)
std::optional<StadiumBasedCameraSettings>
StadiumBasedCameraSettings::ForSelectedStadium(const std::vector<StadiumBasedCameraSettings>& views) {
    return Grounds::FindOrDeriveRowForGround<StadiumBasedCameraSettings>(
        views, &StadiumBasedCameraSettings::m_GameScene, CGameSettings::m_SelectedStadiumScene,
        [](auto& view, const Grounds::StadiumEntranceRotation& turned) {
            for (auto* camera : {&view.m_CameraStart, &view.m_CameraEnd}) {
                camera->Position = turned.RotatePosition(camera->Position);
                camera->Rotation = turned.RotateAngles(camera->Rotation);
            }
        });
}
std::optional<StadiumBasedPositionAndRotation>
StadiumBasedPositionAndRotation::ForSelectedStadium(const std::vector<StadiumBasedPositionAndRotation>& places) {
    return Grounds::FindOrDeriveRowForGround<StadiumBasedPositionAndRotation>(
        places, &StadiumBasedPositionAndRotation::m_GameScenes, CGameSettings::m_SelectedStadiumScene,
        [](auto& place, const Grounds::StadiumEntranceRotation& turned) {
            place.m_Position = turned.RotatePosition(place.m_Position);
            place.m_Rotation = turned.RotateAngles(place.m_Rotation);
        });
}

DESCRIBE(StadiumBasedCameraSettings, m_GameScene, m_CameraStart, m_CameraEnd)
DESCRIBE(StadiumBasedPositionAndRotation, m_GameScenes, m_Position, m_Rotation)
DESCRIBE(ShadowSettings, m_Quality, m_ShadowDistance, m_ShadowCascadeCount)
DESCRIBE(CCamera, id, name, Position, Rotation, FOV)
DESCRIBE(CCameraPositionsData, m_arrCameraPositions)
DESCRIBE_ELEMENT(CCameraPositionsData, m_arrCameraPositions, "Camera")
