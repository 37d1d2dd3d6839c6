// Recorded run-ups of bowlers. A run-up is moved so that the bowler releases the ball at the required point of the crease.
#pragma once
#include "netmatch/PlayerRecords.h"

namespace tAvmo::CricketGame::Data {
// Positions are relative to the start of the animation clip; those in two dimensions are (x, z).
struct BowlerAnim {
    struct Key {
        Data::BowlerType BowlerType{};
        PlayerHand Hand{};
        bool operator==(const Key&) const = default;
        int GetHashCode() const {
            return Hand == PlayerHand::Left ? -static_cast<int>(BowlerType) : static_cast<int>(BowlerType);
        }
    };

    Data::BowlerType BowlerType{};
    PlayerHand Hand{};
    float Duration = 0, BallReleaseTime = 0;
    Vec2 FinalPosition{0}, ReleasePosition{0};
    Vec3 BallReleasePosition{0};
    Vec2 StartPosition{0};

    Key GetKey() const { return {BowlerType, Hand}; }
    // Returns the run-up moved so that the bowler stands at `point` when he releases the ball.
    BowlerAnim TransformToFixedReleasePosition(Vec3 point) const;
    // Returns where the ball leaves the hand of a bowler who stands at `point`.
    Vec3 TransformedBallReleasePosition(Vec3 point) const;
};

namespace Scriptables {
class BowlerAnimConfig {
public:
    std::vector<BowlerAnim> m_AnimData; // one run-up for each type of bowler and hand
    bool TryGet(BowlerType bowlerType, PlayerHand hand, BowlerAnim& anim) const;
    void SetAnimData(std::vector<BowlerAnim> animData);
    void AfterLoad();

private:
    struct Hash {
        size_t operator()(const BowlerAnim::Key& key) const { return static_cast<size_t>(key.GetHashCode()); }
    };
    std::unordered_map<BowlerAnim::Key, size_t, Hash> m_Lookup;
};
} // namespace Scriptables
} // namespace tAvmo::CricketGame::Data
