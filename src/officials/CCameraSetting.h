// Views and constants of the match camera.
#pragma once

enum class CGameSettings_EGameScenes;
enum class eQuality;

struct CCameraProperties {
    Vec3 Position{0}, Rotation{0}; // `Rotation` is in degrees
    float FOV = 0;
};
// the view of a camera state on one particular ground
struct StadiumBasedCameraSettings {
    CGameSettings_EGameScenes m_GameScene{};
    CCameraProperties m_CameraStart, m_CameraEnd;
    static std::optional<StadiumBasedCameraSettings> ForSelectedStadium(const std::vector<StadiumBasedCameraSettings>& views);
};
struct StadiumBasedPositionAndRotation {
    CGameSettings_EGameScenes m_GameScenes{};
    Vec3 m_Position{0}, m_Rotation{0};
    static std::optional<StadiumBasedPositionAndRotation>
    ForSelectedStadium(const std::vector<StadiumBasedPositionAndRotation>& places);
};
struct ShadowSettings {
    eQuality m_Quality{};
    float m_ShadowDistance = 30;
    int m_ShadowCascadeCount = 1;
};

// a numbered view from assets/resources/ResourceData/CameraPositions.xml
struct CCamera {
    int id = 0;
    std::string name;
    Vec3 Position{0}, Rotation{0};
    float FOV = 60;
};
struct CCameraPositionsData {
    std::vector<CCamera> m_arrCameraPositions;
    static CCameraPositionsData Load(const std::string& fileName); // the result has no cameras if the file cannot be read
    const CCamera* GetCameraPositionByID(int id) const;            // null for an unknown id
};

struct CCameraSetting {
    static constexpr bool m_UseNewBowlingCam = true;
    static constexpr int m_CAMERA_BEHIND_UMPIRE_RIGHT_SIDE = 28, m_CAMERA_BEHIND_UMPIRE_LEFT_SIDE = 29;
    static constexpr int m_CAMERA_BEHIND_KEEPER_LEFT_SIDE = 30, m_CAMERA_BEHIND_KEEPER_RIGHT_SIDE = 31;
    static constexpr int m_CAMERA_FRONT_KEEPER_RIGHT_SIDE = 32, m_CAMERA_FRONT_KEEPER_LEFT_SIDE = 33;
    static constexpr int m_CAMERA_FRONT_UMPIRE_RIGHT_SIDE = 34, m_CAMERA_FRONT_UMPIRE_LEFT_SIDE = 35;
    static constexpr float BallToFielderFOVMargin = 4, BoundaryCheckFOVMargin = 15, GroundBufferForFOV = 5, ZoomInFOVBuffer = 2;
    static constexpr float StraightBroundaryFOVFromOppositeDirection = 40, FOV_Min = 7, FOV_Max = 15;
    static bool m_SwitchInGameCamera; // true if the camera stands at the bowler's end; always true while the user's side bowls
};
