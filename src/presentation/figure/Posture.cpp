#include "presentation/figure/Posture.h"

namespace {
constexpr float RadiansPerDegree = 3.14159265f / 180;
constexpr float HandSpacingOnBat = 0.092f; // metres

// the part of a vector at right angles to the axis
Vec3 Perpendicular(Vec3 vector, Vec3 axis) { return vector - axis * glm::dot(vector, axis); }

// A rotation after which `way` points to `newWay`, and `side` towards `newSide`.
Quat RotationBetween(Vec3 way, Vec3 side, Vec3 newWay, Vec3 newSide) {
    return LookRotation(newWay, newSide) * glm::conjugate(LookRotation(way, side));
}

Vec3 RotateAround(Vec3 vector, Vec3 axis, float degrees) { // `axis` must be a unit vector
    const float c = std::cos(degrees * RadiansPerDegree), s = std::sin(degrees * RadiansPerDegree);
    return vector * c + glm::cross(axis, vector) * s + axis * (glm::dot(axis, vector) * (1 - c));
}

Quat AxisRotation(Vec3 axis, float degrees) {
    const float half = degrees * RadiansPerDegree / 2;
    return Quat(std::cos(half), axis.x * std::sin(half), axis.y * std::sin(half), axis.z * std::sin(half));
}

Quat ShortestRotation(Vec3 from, Vec3 to) { // `from` and `to` must be unit vectors
    const Vec3 axis = glm::cross(from, to);
    const float w = std::max(1 + glm::dot(from, to), 0.001f), length = std::sqrt(w * w + glm::dot(axis, axis));
    return Quat(w / length, axis.x / length, axis.y / length, axis.z / length);
}

// A hand or foot whose goal is too close to its shoulder or hip would swing round. Such a goal is moved away, towards `side`.
Vec3 KeepAwayFromJoint(Vec3 goal, Vec3 joint, float distance, Vec3 side) {
    const float near = glm::distance(goal, joint);
    return near < distance ? goal + side * (distance - near) : goal;
}

struct PostureSolver {
    Posture Target;
    Joints Result;

    explicit PostureSolver(const Posture& given) : Target(given) {
        Result.LocalRotations.fill(Quat(1, 0, 0, 0));
        Result.Rotations.fill(Quat(1, 0, 0, 0));
        for (size_t i = 0; i < BoneCount; ++i) Result.Positions[i] = PositionOf(static_cast<Bone>(i));
    }
    Vec3& Position(Bone bone) { return Result.Positions[static_cast<size_t>(bone)]; }
    Quat& Rotation(Bone bone) { return Result.Rotations[static_cast<size_t>(bone)]; }

    // Places a bone relative to its parent and rotates it. The rotation is given in model space.
    void Set(Bone bone, Quat whole) {
        const Bone parent = BoneInfoOf(bone).Parent;
        Position(bone) = Position(parent) + Rotation(parent) * (PositionOf(bone) - PositionOf(parent));
        Rotation(bone) = whole;
        Result.LocalRotations[static_cast<size_t>(bone)] = glm::conjugate(Rotation(parent)) * whole;
    }
    void RotateWithParent(Bone bone, Quat turn = Quat(1, 0, 0, 0)) { Set(bone, Rotation(BoneInfoOf(bone).Parent) * turn); }

    struct AnklePose {
        Vec3 Place;
        Quat Turn;
    };
    static AnklePose FindAnklePose(const Posture::Foot& foot, float heel, bool isRight) {
        const Vec3 ankle = PositionOf(BoneOnSide(Bone::LeftFoot, isRight)),
                   ball = PositionOf(BoneOnSide(Bone::LeftToes, isRight));
        const Vec3 sole(ankle.x, 0, ankle.z);
        const Quat level = FromEuler({0, foot.Place.z, 0}), turn = level * FromEuler({heel, 0, 0});
        const Vec3 ground(foot.Place.x, foot.FootHeightAboveGround, foot.Place.y);
        // the foot rolls over its ball or its heel, which stays on the ground
        const Vec3 pivot = heel > 0 ? Vec3(ball.x, 0, ball.z + 0.01f) : Vec3(ankle.x, 0, ankle.z - 0.06f);
        return {ground + level * (pivot - sole) + turn * (ankle - pivot), turn};
    }

    void SolveLegs() {
        Vec3 hips = PositionOf(Bone::Hips) + Target.Hips;
        const Quat pelvis = FromEuler(Target.Pelvis);
        std::array<float, 2> heels{};
        const auto reachOf = [&](size_t side) {
            const Bone thigh = BoneOnSide(Bone::LeftThigh, side == 1), shin = BoneOnSide(Bone::LeftShin, side == 1),
                       foot = BoneOnSide(Bone::LeftFoot, side == 1);
            return (glm::distance(PositionOf(thigh), PositionOf(shin)) + glm::distance(PositionOf(shin), PositionOf(foot))) *
                   0.997f;
        };
        const auto hipOf = [&](size_t side) {
            return hips + pelvis * (PositionOf(BoneOnSide(Bone::LeftThigh, side == 1)) - PositionOf(Bone::Hips));
        };
        for (size_t side = 0; side < 2; ++side) heels[side] = Target.Feet[side].HeelRaiseAngle;
        // if a foot is too far away to reach, first its heel is raised, and then the hips sink
        for (int round = 0; round < 3; ++round) {
            for (size_t side = 0; side < 2; ++side) {
                const Posture::Foot& foot = Target.Feet[side];
                const float reach = reachOf(side);
                const auto far = [&] { return glm::distance(hipOf(side), FindAnklePose(foot, heels[side], side == 1).Place); };
                float distance = far();
                while (distance > reach && heels[side] >= 0 && heels[side] < 70) {
                    heels[side] += 4;
                    const float next = far();
                    if (next >= distance) {
                        heels[side] -= 4;
                        break;
                    }
                    distance = next;
                }
                const Vec3 ankle = FindAnklePose(foot, heels[side], side == 1).Place, hip = hipOf(side);
                const float level = glm::length(Vec2(hip.x - ankle.x, hip.z - ankle.z));
                if (distance > reach && level < reach) hips.y -= hip.y - ankle.y - std::sqrt(reach * reach - level * level);
            }
        }
        Result.Hips = hips;
        Position(Bone::Hips) = hips;
        Rotation(Bone::Hips) = pelvis;
        Result.LocalRotations[static_cast<size_t>(Bone::Hips)] = pelvis;

        for (size_t side = 0; side < 2; ++side) {
            const bool isRight = side == 1;
            const Bone thigh = BoneOnSide(Bone::LeftThigh, isRight), shin = BoneOnSide(Bone::LeftShin, isRight),
                       foot = BoneOnSide(Bone::LeftFoot, isRight);
            const Posture::Foot& given = Target.Feet[side];
            const AnklePose ankle = FindAnklePose(given, heels[side], isRight);
            const Vec3 hip = hipOf(side);
            // The knee points to the front of the hips and, if the foot is on the ground, also in the direction of the toes.
            const Vec3 down = pelvis * Vec3(0, -1, 0),
                       natural = ShortestRotation(down, Normalised(ankle.Place - hip)) * (pelvis * Vec3(0, 0, 1));
            const Vec3 toes = FromEuler({0, given.Place.z, 0}) * Vec3(0, 0, 1);
            const float stands = std::clamp(1 - given.FootHeightAboveGround * 8, 0.0f, 1.0f) *
                                 std::clamp(-ankle.Place.y * 2 + hip.y * 2, 0.0f, 1.0f);
            const float outwards = (isRight ? 1.0f : -1.0f) * given.KneeOutwardAngle;
            const Vec3 knee = FromEuler({0, outwards, 0}) * Normalised(natural + toes * (1.2f * stands));
            Result.ReachErrors[side] =
                SolveLimb(hip, KeepAwayFromJoint(ankle.Place, hip, 0.3f, down), knee, thigh, shin, foot, Vec3(0, 0, -1));
            Set(foot, ankle.Turn);
            const float bend = given.FootHeightAboveGround < 0.02f ? std::clamp(heels[side], 0.0f, 55.0f) : 0;
            RotateWithParent(BoneOnSide(Bone::LeftToes, isRight), FromEuler({-bend, 0, 0}));
        }
    }

    // Inverse kinematics for two bones: bends them so that `end` reaches the goal, with the joint between them towards `pole`. In
    // the rest pose the lower bone bends towards `restBend`.
    float SolveLimb(Vec3 start, Vec3 goal, Vec3 pole, Bone upper, Bone lower, Bone end, Vec3 restBend) {
        const Vec3 a = PositionOf(lower) - PositionOf(upper), b = PositionOf(end) - PositionOf(lower);
        const float upperLength = glm::length(a), lowerLength = glm::length(b), whole = upperLength + lowerLength;
        const Vec3 way = Normalised(goal - start);
        const float far = glm::distance(start, goal),
                    reach = std::clamp(far, std::abs(upperLength - lowerLength) + 0.02f, whole * 0.998f);
        const float along = (upperLength * upperLength + reach * reach - lowerLength * lowerLength) / (2 * reach);
        const float out = std::sqrt(std::max(0.0f, upperLength * upperLength - along * along));
        const Vec3 side = Normalised(Perpendicular(pole, way));
        const Vec3 middle = start + way * along + side * out, tip = start + way * reach;
        const Vec3 upperWay = Normalised(middle - start), lowerWay = Normalised(tip - middle);
        Set(upper, RotationBetween(Normalised(a), Normalised(Perpendicular(restBend, Normalised(a))), upperWay,
                                   Normalised(Perpendicular(-side, upperWay))));
        Set(lower, RotationBetween(Normalised(b), Normalised(Perpendicular(restBend, Normalised(b))), lowerWay,
                                   Normalised(Perpendicular(-side, lowerWay))));
        return std::abs(far - reach) < 0.003f ? 0 : std::abs(far - reach);
    }

    void RotateSpineAndHead() {
        const Quat chest = FromEuler(Target.Chest), whole = glm::conjugate(Rotation(Bone::Hips)) * chest;
        const Quat third = Slerp(Quat(1, 0, 0, 0), whole, 1.0f / 3);
        for (const Bone bone : {Bone::Spine, Bone::Chest, Bone::UpperChest}) RotateWithParent(bone, third);
        const Quat head = FromEuler(Target.Head);
        Set(Bone::Neck, Slerp(Rotation(Bone::UpperChest), head, 0.45f));
        Set(Bone::Head, head);
    }

    struct BatGripPose { // rotation of a hand that holds the bat, and position of its wrist
        Quat Turn;
        Vec3 Wrist;
    };
    BatGripPose BatGripPoseOf(size_t side) const {
        const bool isRight = side == 1;
        const Vec3 blade = Normalised(Target.Blade), face = Normalised(Perpendicular(Target.Face, blade));
        const Quat bat = LookRotation(face, -blade);
        const Quat turn = (isRight ? bat : bat * FromEuler({0, 190, 0})) * glm::conjugate(GripRotation(isRight));
        const Vec3 grip = Target.Bat - blade * (isRight ? 0 : HandSpacingOnBat);
        return {turn, grip - turn * (PositionOf(BoneOnSide(Bone::LeftGrip, isRight)) -
                                     PositionOf(BoneOnSide(Bone::LeftHand, isRight)))};
    }

    // The shoulder follows the arm: up when the arm is raised, forward when it reaches across. Returns where the arm begins, and
    // the direction to the goal relative to the chest.
    std::pair<Vec3, Vec3> RotateShoulderTowards(size_t side, Vec3 goal) {
        const bool isRight = side == 1;
        const float out = isRight ? 1.0f : -1.0f;
        const Bone shoulder = BoneOnSide(Bone::LeftShoulder, isRight), upper = BoneOnSide(Bone::LeftArm, isRight);
        const Quat chest = Rotation(Bone::UpperChest);
        RotateWithParent(shoulder);
        const Vec3 joint = Position(shoulder) + chest * (PositionOf(upper) - PositionOf(shoulder));
        const Vec3 wanted = glm::conjugate(chest) * Normalised(goal - joint);
        const float raise =
            40 * std::clamp((wanted.y + 0.25f) / 1.25f, 0.0f, 1.0f) - 7 * std::clamp((-0.5f - wanted.y) / 0.5f, 0.0f, 1.0f);
        const float forward = 26 * std::clamp(wanted.z * 0.6f - wanted.x * out * 0.55f, -0.4f, 1.0f);
        RotateWithParent(shoulder, FromEuler({0, -out * forward, out * raise}));
        return {Position(shoulder) + Rotation(shoulder) * (PositionOf(upper) - PositionOf(shoulder)), wanted};
    }

    void MoveBatWithinReachOfHands() {
        for (int round = 0; round < 6; ++round) {
            for (size_t side = 0; side < 2; ++side) {
                if (Target.Hands[side].BatGripWeight <= 0) continue;
                const bool isRight = side == 1;
                const Vec3 wrist = BatGripPoseOf(side).Wrist, start = RotateShoulderTowards(side, wrist).first;
                const Vec3 elbow = PositionOf(BoneOnSide(Bone::LeftForearm, isRight));
                const float reach = 0.99f * (glm::distance(PositionOf(BoneOnSide(Bone::LeftArm, isRight)), elbow) +
                                             glm::distance(elbow, PositionOf(BoneOnSide(Bone::LeftHand, isRight))));
                const float far = glm::distance(start, wrist);
                if (far > reach) Target.Bat -= (wrist - start) * ((far - reach) / far * Target.Hands[side].BatGripWeight);
                Target.Bat +=
                    (KeepAwayFromJoint(wrist, start, 0.24f, Rotation(Bone::UpperChest) * Vec3(0, -0.3f, 0.95f)) - wrist) *
                    Target.Hands[side].BatGripWeight;
            }
        }
    }

    void SolveArm(size_t side) {
        const bool isRight = side == 1;
        const float out = isRight ? 1.0f : -1.0f;
        const Posture::Hand& given = Target.Hands[side];
        const Bone upper = BoneOnSide(Bone::LeftArm, isRight), lower = BoneOnSide(Bone::LeftForearm, isRight),
                   hand = BoneOnSide(Bone::LeftHand, isRight);
        // a `BatGripWeight` of 0 moves the hand to `Place`, 1 moves it to the handle of the bat
        const auto [holding, wristOnBat] = BatGripPoseOf(side);
        Vec3 goal = Lerp(given.Place, wristOnBat, given.BatGripWeight);
        const auto [start, wanted] = RotateShoulderTowards(side, goal);
        goal = KeepAwayFromJoint(goal, start, 0.2f, Rotation(Bone::UpperChest) * Vec3(out * 0.3f, -0.2f, 0.93f));
        const Quat chest = Rotation(Bone::UpperChest);
        const Vec3 way = Normalised(goal - start);
        // The elbow hangs below an arm that is stretched out ahead. For other directions of the arm it is rotated with the arm.
        static const Vec3 ahead = Normalised(Vec3(0.25f, -0.45f, 0.86f)), below = Normalised(Vec3(0.42f, -0.78f, -0.46f));
        const Vec3 natural =
            chest * (ShortestRotation({out * ahead.x, ahead.y, ahead.z}, wanted) * Vec3(out * below.x, below.y, below.z));
        const Vec3 pole = RotateAround(Normalised(Perpendicular(natural, way)), way, out * given.ElbowRaiseAngle);
        Result.ReachErrors[2 + side] = SolveLimb(start, goal, pole, upper, lower, hand, Vec3(0, 0, 1));

        // Flesh and cloth around the shoulder only follow a raised arm halfway, because they would fold otherwise.
        const float along = Lerp(1.0f, 0.5f, std::clamp((wanted.y + 0.75f) / 0.75f, 0.0f, 1.0f));
        Set(BoneOnSide(Bone::LeftDeltoid, isRight),
            Slerp(Rotation(BoneOnSide(Bone::LeftShoulder, isRight)), Rotation(upper), along));
        // The hand follows the forearm, unless the pose gives the direction of the palm or the hand holds the bat.
        Quat turn = Rotation(lower);
        const Vec3 forearm =
            Normalised(Position(lower) + Rotation(lower) * (PositionOf(hand) - PositionOf(lower)) - Position(lower));
        const Vec3 palm = Vec3(-out * 0.7071f, -0.7071f, 0);
        const Vec3 now = Perpendicular(turn * palm, forearm), asked = Perpendicular(given.PalmDirection, forearm);
        const float between = std::atan2(glm::dot(glm::cross(now, asked), forearm), glm::dot(now, asked)) / RadiansPerDegree;
        if (asked != Vec3(0)) turn = AxisRotation(forearm, between * std::min(glm::length(asked) * 1.5f, 1.0f)) * turn;
        turn = Slerp(turn, holding, given.BatGripWeight);
        // The forearm twists with the hand, as far as it can.
        const Vec3 thumb = Normalised(Perpendicular(Rotation(lower) * Vec3(0, 0, 1), forearm)),
                   newThumb = Perpendicular(turn * Vec3(0, 0, 1), forearm);
        // in degrees; 0 if the hand is turned by half a circle, because the forearm could twist either way
        const float twist = 50 * glm::dot(glm::cross(thumb, newThumb), forearm);
        Set(lower, AxisRotation(forearm, twist) * Rotation(lower));
        Set(hand, turn);

        const float fist = std::max(given.FistClosure, given.BatGripWeight), curl = -out * 82 * fist;
        const float index = curl * (1 - given.IndexFingerPointing);
        RotateWithParent(BoneOnSide(Bone::LeftIndex, isRight), FromEuler({0, 0, index}));
        RotateWithParent(BoneOnSide(Bone::LeftIndexTip, isRight), FromEuler({0, 0, index * 1.15f}));
        RotateWithParent(BoneOnSide(Bone::LeftFingers, isRight), FromEuler({0, 0, curl}));
        RotateWithParent(BoneOnSide(Bone::LeftFingerTips, isRight), FromEuler({0, 0, curl * 1.15f}));
        RotateWithParent(BoneOnSide(Bone::LeftThumb, isRight), FromEuler({0, out * 42 * fist, -out * 25 * fist}));
        RotateWithParent(BoneOnSide(Bone::LeftGrip, isRight), GripRotation(isRight));
    }
};
} // namespace

Posture::Posture() {
    for (const size_t side : {0u, 1u}) {
        const float out = side == 1 ? 1.0f : -1.0f;
        Feet[side].Place = {out * 0.11f, -0.018f, out * 8};
        Hands[side].Place = {out * 0.27f, 0.84f, 0.06f};
    }
}

Posture Mirrored(const Posture& posture) {
    Posture other = posture;
    const auto place = [](Vec3& vector) { vector.x = -vector.x; };
    const auto turn = [](Vec3& degrees) { degrees = {degrees.x, -degrees.y, -degrees.z}; };
    other.Way = {-posture.Way.x, posture.Way.y, -posture.Way.z};
    place(other.Hips);
    for (Vec3* part : {&other.Pelvis, &other.Chest, &other.Head}) turn(*part);
    std::swap(other.Feet[0], other.Feet[1]);
    std::swap(other.Hands[0], other.Hands[1]);
    for (auto& foot : other.Feet) foot.Place = {-foot.Place.x, foot.Place.y, -foot.Place.z};
    for (auto& hand : other.Hands) {
        place(hand.Place);
        place(hand.PalmDirection);
    }
    for (Vec3* part : {&other.Bat, &other.Blade, &other.Face}) place(*part);
    return other;
}

Joints Solve(const Posture& posture) {
    PostureSolver solver(posture);
    solver.SolveLegs();
    solver.RotateSpineAndHead();
    solver.MoveBatWithinReachOfHands();
    solver.SolveArm(0);
    solver.SolveArm(1);
    return solver.Result;
}

ChestTransform FindChestTransform(const Posture& posture) {
    PostureSolver solver(posture);
    solver.SolveLegs();
    solver.RotateSpineAndHead();
    return {solver.Position(Bone::UpperChest), solver.Rotation(Bone::UpperChest)};
}

namespace {
template <class Change> void ForEachHandAndBatVector(Posture& posture, const Change& change) {
    change(posture.Bat, true);
    change(posture.Blade, false);
    change(posture.Face, false);
    for (auto& hand : posture.Hands) {
        change(hand.Place, true);
        change(hand.PalmDirection, false);
    }
}
} // namespace

void MoveHandsAndBatToChestSpace(Posture& posture, const ChestTransform& chest) {
    ForEachHandAndBatVector(posture, [&](Vec3& value, bool isPlace) {
        value = glm::conjugate(chest.Turn) * (isPlace ? value - chest.Place : value);
    });
}

void FromChestSpace(Posture& posture) {
    const ChestTransform chest = FindChestTransform(posture);
    ForEachHandAndBatVector(posture,
                            [&](Vec3& value, bool isPlace) { value = chest.Turn * value + (isPlace ? chest.Place : Vec3(0)); });
}
