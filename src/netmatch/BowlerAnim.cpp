/*
 * Looks up recorded run-ups by bowler type and hand, and shifts them to a wanted release point.
 * AfterLoad builds the index that TryGet searches, so it must run again whenever m_AnimData
 * changes.
 */
#include "netmatch/BowlerAnim.h"

#include "foundation/DebugUtils.h"

namespace tAvmo::CricketGame::Data {
DESCRIBE(BowlerAnim, BowlerType, Hand, Duration, BallReleaseTime, FinalPosition, ReleasePosition, BallReleasePosition,
         StartPosition)

BowlerAnim BowlerAnim::TransformToFixedReleasePosition(Vec3 point) const {
    BowlerAnim moved = *this;
    // One flat shift applied to all positions keeps the shape of the run-up. A release at (0.5, 9)
    // wanted at (1, 0, 10) moves everything by (0.5, 1).
    const Vec2 way = VectorUtils::xz(point) - ReleasePosition;
    moved.ReleasePosition += way;
    moved.FinalPosition += way;
    moved.StartPosition += way;
    moved.BallReleasePosition += VectorUtils::xy_To_x0z(way);
    return moved;
}

Vec3 BowlerAnim::TransformedBallReleasePosition(Vec3 point) const {
    // Keeps the hand's offset from the body: ball (0.3, 2, 9.5) and body (0.5, 9) with point (1,
    // 0, 10) give (0.8, 2, 10.5).
    return BallReleasePosition + point - VectorUtils::xy_To_x0z(ReleasePosition);
}

namespace Scriptables {
DESCRIBE(BowlerAnimConfig, m_AnimData)

bool BowlerAnimConfig::TryGet(BowlerType bowlerType, PlayerHand hand, BowlerAnim& anim) const {
    const auto found = m_Lookup.find({bowlerType, hand});
    // Without a match the caller's `anim` is overwritten with an empty run-up.
    anim = found == m_Lookup.end() ? BowlerAnim() : m_AnimData.at(found->second);
    return found != m_Lookup.end();
}

void BowlerAnimConfig::SetAnimData(std::vector<BowlerAnim> animData) {
    m_AnimData = std::move(animData);
    AfterLoad(); // `m_Lookup` still has the indices of the old list
}

void BowlerAnimConfig::AfterLoad() {
    m_Lookup.clear();
    for (const BowlerAnim& anim : m_AnimData)
        if (!m_Lookup.emplace(anim.GetKey(), static_cast<size_t>(&anim - m_AnimData.data())).second)
            DebugUtils::Error("Two run-ups for type=" + NameOf(anim.BowlerType) + " hand=" + NameOf(anim.Hand) +
                              "; the first one counts");
}
} // namespace Scriptables
} // namespace tAvmo::CricketGame::Data
