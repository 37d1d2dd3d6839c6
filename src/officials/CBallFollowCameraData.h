// Views from which replays follow a hit ball, by the part of the ground that it went to.
#pragma once

enum class GroundDivision;

struct CBallFollowCameraData {
    struct CBallFollowCamera {
        int ID = 0;
        std::string Name; // "G2_G3-0": the numbers of the ground divisions that it serves, then the option that it belongs to
        Vec3 Position{0}, Rotation{0};
        float FOV_Start = 0, FOV_Min = 0, FOV_Max = 0; // degrees
        float NextCamBoundryPercent = 0;               // of the way to the boundary, until the next one of its option
    };
    std::vector<CBallFollowCamera> Cameras;
    static CBallFollowCameraData Load(const std::string& fileName); // without cameras where the file cannot be read
};

struct BallFollowCameraInfo { // the cameras of one sector
    using CameraSequence = CBallFollowCameraData::CBallFollowCamera;
    struct Option {
        std::vector<CameraSequence> Sequence; // in the order of the file
    };
    std::string Sector;
    std::vector<GroundDivision> SectorDivision;
    std::map<std::string, Option> Options;            // "0", "1" ...
    CBallFollowCameraData::CBallFollowCamera CamInfo; // the last one

    explicit BallFollowCameraInfo(const std::string& cameraName);
    void SetData(const CBallFollowCameraData::CBallFollowCamera& camera);
};
