// Cameras that follow a hit ball in replays. Each serves certain parts of the ground.
#pragma once

enum class GroundDivision;

struct CBallFollowCameraData {
    struct CBallFollowCamera {
        int ID = 0;
        std::string Name; // "G2_G3-0" means: for the ground divisions 2 and 3, in option 0
        Vec3 Position{0}, Rotation{0};
        float FOV_Start = 0, FOV_Min = 0, FOV_Max = 0; // all fields of view are in degrees
        // Percent of the distance to the boundary; not used, because a replay only uses the first camera of an option.
        float NextCamBoundryPercent = 0;
    };
    std::vector<CBallFollowCamera> Cameras;
    static CBallFollowCameraData Load(const std::string& fileName); // the result has no cameras if the file cannot be read
};

// all cameras for one sector of the ground
struct BallFollowCameraInfo {
    using CameraSequence = CBallFollowCameraData::CBallFollowCamera;
    struct Option {
        std::vector<CameraSequence> Sequence; // cameras in the order of the file
    };
    std::string Sector;
    std::vector<GroundDivision> SectorDivision;
    std::map<std::string, Option> Options;            // the cameras of each option; options are called "0", "1" and so on
    CBallFollowCameraData::CBallFollowCamera CamInfo; // the camera that was added last; not used

    explicit BallFollowCameraInfo(const std::string& cameraName);
    void SetData(const CBallFollowCameraData::CBallFollowCamera& camera);
};
