#pragma once

struct CMatchDataVO;
struct CTeamDataVO;

// Which milestones in runs each batsman has reached, so that each is announced once to every batsman who reaches it.
namespace Milestones {
inline constexpr int Steps[]{25, 50, 100, 200};
// Call it when an innings begins or is resumed: milestones that were reached before are not announced again.
void Reset(const CMatchDataVO& side);
bool IsDue(const CTeamDataVO& batsman, int runs);
void MarkAnnounced(const CTeamDataVO& batsman, int runs);
} // namespace Milestones
