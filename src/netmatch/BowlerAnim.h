// Bowlers run up as they were recorded, moved to where they are to let go of the ball.
#pragma once
#include "netmatch/PlayerRecords.h"

namespace tAvmo::CricketGame::Data {
struct BowlerAnim { // ground points are (x, z), counted from where the clip starts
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
    BowlerAnim TransformToFixedReleasePosition(Vec3 point) const; // the bowler lets go when he is there
    Vec3 TransformedBallReleasePosition(Vec3 point) const;        // where the ball is then
};

namespace Scriptables {
class BowlerAnimConfig {
public:
    std::vector<BowlerAnim> m_AnimData; // one for each way to bowl and hand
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
