#pragma once

struct CMatchDataVO;
struct CTeamDataVO;

// The milestones in runs that each batsman has reached, so that a milestone is announced only once for each batsman.
namespace Milestones {
inline constexpr int Steps[]{25, 50, 100, 200};
// Must be called when an innings begins or is resumed: milestones that were reached before are not announced again.
void Reset(const CMatchDataVO& side);
bool IsAnnouncementDue(const CTeamDataVO& batsman, int runs);
void MarkAnnounced(const CTeamDataVO& batsman, int runs);
} // namespace Milestones
