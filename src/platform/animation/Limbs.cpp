#include "platform/animation/Limbs.h"
#include "platform/animation/Clips.h"
#include "platform/animation/PoseMixer.h"

namespace {
struct LimbJoints {
    int Upper, Lower, End;
};
const std::array<LimbJoints, 4> limbs{{
    {JointNumber("LeftThigh"), JointNumber("LeftShin"), JointNumber("LeftFoot")},
    {JointNumber("RightThigh"), JointNumber("RightShin"), JointNumber("RightFoot")},
    {JointNumber("LeftArm"), JointNumber("LeftForearm"), JointNumber("LeftHand")},
    {JointNumber("RightArm"), JointNumber("RightForearm"), JointNumber("RightHand")},
}};
const int chest = JointNumber("Chest"), neck = JointNumber("Neck"), head = JointNumber("Head"), eyes = JointNumber("Eyes");

Quat ShortestRotation(Vec3 from, Vec3 to) { // the shortest rotation that turns `from` into the direction of `to`
    from = Normalised(from);
    to = Normalised(to);
    const Vec3 axis = glm::cross(from, to);
    const float along = glm::dot(from, to);
    if (along < -0.9999f) return FromEuler({0, 180, 0});
    const Quat turn(1 + along, axis.x, axis.y, axis.z);
    const float length = std::sqrt(glm::dot(axis, axis) + (1 + along) * (1 + along));
    return Quat(turn.w / length, turn.x / length, turn.y / length, turn.z / length);
}

void RotateBy(SceneObject& joint, Quat turn) { joint.SetRotation(turn * joint.Rotation()); }

void TurnJointTowards(Ref<SceneObject> joint, const SceneObject& object, Vec3 point, float weight, float widest) {
    if (!joint || weight <= 0 || widest <= 0) return;
    const Vec3 ahead = object.Rotation() * Vec3(0, 0, 1), wanted = point - joint->Position();
    const float angle = Angle(ahead, wanted);
    const float share = angle > widest ? widest / angle : 1;
    RotateBy(*joint, Slerp(Quat(1, 0, 0, 0), ShortestRotation(ahead, wanted), std::min(weight, 1.0f) * share));
}
} // namespace

void BendLimb(PoseMixer& body, Limb limb, Vec3 point, float weight) {
    const LimbJoints& joints = limbs[static_cast<size_t>(limb)];
    const auto upper = body.Find(joints.Upper), lower = body.Find(joints.Lower), end = body.Find(joints.End);
    if (!upper || !lower || !end) return;
    const Vec3 start = upper->Position(), middle = lower->Position(), tip = end->Position();
    const Vec3 goal = Lerp(tip, point, std::clamp(weight, 0.0f, 1.0f));
    const Quat hold = end->Rotation();
    const float a = glm::distance(start, middle), b = glm::distance(middle, tip);
    const float reach = std::clamp(glm::distance(start, goal), std::abs(a - b) + 0.001f, (a + b) * 0.999f);

    // First the elbow or knee bends until the limb is as long as the distance to the goal. Then the whole limb turns there.
    const Vec3 along = Normalised(tip - start), side = Normalised(middle - start - along * glm::dot(middle - start, along));
    const float ahead = (a * a + reach * reach - b * b) / (2 * reach), out = std::sqrt(std::max(0.0f, a * a - ahead * ahead));
    const Vec3 bent = start + along * ahead + side * out;
    RotateBy(*upper, ShortestRotation(middle - start, bent - start));
    RotateBy(*lower, ShortestRotation(end->Position() - lower->Position(), start + along * reach - lower->Position()));
    RotateBy(*upper, ShortestRotation(end->Position() - start, goal - start));
    end->SetRotation(hold);
}

void TurnHeadTowards(PoseMixer& body, SceneObject& object, Vec3 point, const LookWeights& weights) {
    const float widest = 180 * (1 - std::clamp(weights.Clamp, 0.0f, 1.0f));
    TurnJointTowards(body.Find(chest), object, point, weights.All * weights.Body, widest);
    TurnJointTowards(body.Find(head), object, point, weights.All * weights.Head * (1 - weights.Body * 0.5f), widest);
    TurnJointTowards(body.Find(eyes), object, point, weights.All * weights.Eyes, widest);
}
