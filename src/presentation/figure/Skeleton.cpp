#include "presentation/figure/Skeleton.h"

#include "platform/animation/Clips.h"

namespace {
constexpr std::array<std::pair<const char*, Bone>, 18> bodyBoneParents{{
    {"Root", Bone::Root},
    {"Hips", Bone::Root},
    {"Spine", Bone::Hips},
    {"Chest", Bone::Spine},
    {"UpperChest", Bone::Chest},
    {"Neck", Bone::UpperChest},
    {"Head", Bone::Neck},
    {"LeftShoulder", Bone::UpperChest},
    {"LeftDeltoid", Bone::LeftShoulder},
    {"LeftArm", Bone::LeftShoulder},
    {"LeftForearm", Bone::LeftArm},
    {"LeftHand", Bone::LeftForearm},
    {"LeftIndex", Bone::LeftHand},
    {"LeftIndexTip", Bone::LeftIndex},
    {"LeftFingers", Bone::LeftHand},
    {"LeftFingerTips", Bone::LeftFingers},
    {"LeftThumb", Bone::LeftHand},
    {"LeftGrip", Bone::LeftHand},
}};
const std::array<Vec3, 18> bodyBonePositions{{
    {0, 0, 0},
    {0, 0.98f, 0},
    {0, 1.08f, -0.005f},
    {0, 1.2f, -0.012f},
    {0, 1.33f, -0.02f},
    {0, 1.5f, -0.028f},
    {0, 1.59f, -0.008f},
    {-0.03f, 1.475f, -0.012f},
    {-0.185f, 1.452f, -0.022f},
    {-0.185f, 1.452f, -0.022f},
    {-0.39f, 1.247f, -0.028f},
    {-0.574f, 1.063f, -0.008f},
    {-0.64f, 0.997f, 0.024f},
    {-0.671f, 0.966f, 0.028f},
    {-0.642f, 0.995f, -0.014f},
    {-0.674f, 0.963f, -0.014f},
    {-0.597f, 1.03f, 0.022f},
    {-0.606f, 0.989f, -0.006f},
}};
constexpr std::array<std::pair<const char*, Bone>, 4> leftLegBoneParents{{
    {"LeftThigh", Bone::Hips},
    {"LeftShin", Bone::LeftThigh},
    {"LeftFoot", Bone::LeftShin},
    {"LeftToes", Bone::LeftFoot},
}};
const std::array<Vec3, 4> leftLegBonePositions{
    {{-0.092f, 0.93f, 0}, {-0.1f, 0.505f, 0.008f}, {-0.105f, 0.09f, -0.018f}, {-0.115f, 0.028f, 0.115f}}};

struct Skeleton {
    std::array<BoneInfo, BoneCount> Bones;
    std::array<int, BoneCount> JointNumbers;
    std::array<std::string, BoneCount> Names;

    void Set(Bone bone, std::string name, Bone parent, Vec3 place) {
        const size_t i = static_cast<size_t>(bone);
        Names[i] = std::move(name);
        Bones[i] = {Names[i].c_str(), parent, place};
        JointNumbers[i] = JointNumber(Names[i]);
    }
    static std::string Right(const char* left) { return "Right" + std::string(left + 4); }
    Skeleton() {
        for (size_t i = 0; i < bodyBoneParents.size(); ++i) {
            const Bone bone = static_cast<Bone>(i);
            const auto& [name, parent] = bodyBoneParents[i];
            Set(bone, name, parent, bodyBonePositions[i]);
            const Vec3 place = bodyBonePositions[i];
            if (bone >= Bone::LeftShoulder)
                Set(MirroredBone(bone), Right(name), parent == Bone::UpperChest ? parent : MirroredBone(parent),
                    {-place.x, place.y, place.z});
        }
        for (size_t i = 0; i < leftLegBoneParents.size(); ++i) {
            const Bone bone = static_cast<Bone>(static_cast<size_t>(Bone::LeftThigh) + i);
            const auto& [name, parent] = leftLegBoneParents[i];
            const Vec3 place = leftLegBonePositions[i];
            Set(bone, name, parent, place);
            Set(MirroredBone(bone), Right(name), parent == Bone::Hips ? parent : MirroredBone(parent),
                {-place.x, place.y, place.z});
        }
        Set(Bone::Mouth, "Mouth", Bone::Head, {0, 1.617f, 0.05f});
    }
};
const Skeleton& All() {
    static const Skeleton skeleton;
    return skeleton;
}
} // namespace

const BoneInfo& BoneInfoOf(Bone bone) { return All().Bones[static_cast<size_t>(bone)]; }
int JointNumberOf(Bone bone) { return All().JointNumbers[static_cast<size_t>(bone)]; }

Bone MirroredBone(Bone bone) {
    const int number = static_cast<int>(bone);
    const auto between = [&](Bone first, Bone last) { return bone >= first && bone <= last; };
    const int arm = static_cast<int>(Bone::RightShoulder) - static_cast<int>(Bone::LeftShoulder);
    const int foot = static_cast<int>(Bone::RightThigh) - static_cast<int>(Bone::LeftThigh);
    if (between(Bone::LeftShoulder, Bone::LeftGrip)) return static_cast<Bone>(number + arm);
    if (between(Bone::RightShoulder, Bone::RightGrip)) return static_cast<Bone>(number - arm);
    if (between(Bone::LeftThigh, Bone::LeftToes)) return static_cast<Bone>(number + foot);
    if (between(Bone::RightThigh, Bone::RightToes)) return static_cast<Bone>(number - foot);
    return bone;
}

Quat GripRotation(bool isRight) { // the handle lies diagonally in the palm, which faces the same way as the bat
    const auto turn = [](float out) {
        const Vec3 fingers(out, -0.7071f, 0), thumb(0, 0, 1), palm(-out, -0.7071f, 0);
        return LookRotation(palm, fingers * -0.87f - thumb * 0.5f);
    };
    static const Quat left = turn(-0.7071f), right = turn(0.7071f);
    return isRight ? right : left;
}
