#include "officials/CCameraSetting.h"
#include "foundation/DebugUtils.h"
#include "platform/core/Describe.h"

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
DESCRIBE(StadiumBasedCameraSettings, m_GameScene, m_CameraStart, m_CameraEnd)
DESCRIBE(StadiumBasedPositionAndRotation, m_GameScenes, m_Position, m_Rotation)
DESCRIBE(ShadowSettings, m_Quality, m_ShadowDistance, m_ShadowCascadeCount)
DESCRIBE(CCamera, id, name, Position, Rotation, FOV)
DESCRIBE(CCameraPositionsData, m_arrCameraPositions)
DESCRIBE_ELEMENT(CCameraPositionsData, m_arrCameraPositions, "Camera")
