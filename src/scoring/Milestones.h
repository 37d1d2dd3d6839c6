#pragma once

struct CMatchDataVO;
struct CTeamDataVO;

// The milestones in runs that each batsman has reached, so that a milestone is announced only once for each batsman.
namespace Milestones {
inline constexpr int Steps[]{25, 50, 100, 200};
// Must be called when an innings begins, is resumed, or was simulated in part: milestones that were reached before, by a batsman
// or by the team, are not announced any more.
void Reset(const CMatchDataVO& side);
bool IsAnnouncementDue(const CTeamDataVO& batsman, int runs);
void MarkAnnounced(const CTeamDataVO& batsman, int runs);
} // namespace Milestones
