/*
 * Reads the replay cameras from a resource file and sorts them by the parts of their names. A
 * BallFollowCameraInfo takes its ground divisions from the sector part, and SetData then files
 * each camera under its option.
 */
#include "officials/CBallFollowCameraData.h"
#include "foundation/DebugUtils.h"
#include "officials/BattingGround.h"
#include "platform/assets/Assets.h"
#include "platform/core/Describe.h"
#include <charconv>

namespace {
// Removes the first part and its separator from the text. Without a separator, the whole text is
// returned and nothing remains.
std::string ExtractUntil(std::string& text, char separator) {
    const size_t end = std::min(text.find(separator), text.size());
    std::string part = text.substr(0, end);
    text.erase(0, end + 1);
    return part;
}
} // namespace

CBallFollowCameraData CBallFollowCameraData::Load(const std::string& fileName) {
    if (const auto data = ::Load<CBallFollowCameraData>("ResourceData/" + fileName)) return *data;
    DebugUtils::Error("could not find XML at path ResourceData/" + fileName);
    return {};
}

BallFollowCameraInfo::BallFollowCameraInfo(const std::string& cameraName) : Sector(cameraName.substr(0, cameraName.find('-'))) {
    for (std::string rest = Sector; !rest.empty();) {
        const std::string part = ExtractUntil(rest, '_');
        int number = -1;
        // The leading letter is skipped, so "G2_G3" gives 2 and 3, CoverDrive and CutDrive.
        // Without digits the number stays -1, and the part is reported and left out.
        if (part.size() > 1) std::from_chars(part.data() + 1, part.data() + part.size(), number);
        if (number >= 0 && number <= static_cast<int>(GroundDivision::None))
            SectorDivision.push_back(static_cast<GroundDivision>(number));
        else
            DebugUtils::Error("no part of the ground: " + part);
    }
}
void BallFollowCameraInfo::SetData(const CBallFollowCameraData::CBallFollowCamera& camera) {
    CamInfo = camera;
    std::string name = camera.Name;
    // Drops the sector without comparing it, so callers must pass cameras of this sector.
    ExtractUntil(name, '-');
    Options[ExtractUntil(name, '-')].Sequence.push_back(camera);
}

using BallFollowCamera = CBallFollowCameraData::CBallFollowCamera;
DESCRIBE(BallFollowCamera, ID, Name, Position, Rotation, FOV_Start, FOV_Min, FOV_Max, NextCamBoundryPercent)
DESCRIBE(CBallFollowCameraData, Cameras)
DESCRIBE_ELEMENT(CBallFollowCameraData, Cameras, "Camera")
