#pragma once

struct CMatchDataVO;
struct CTeamDataVO;

// Fifties and hundreds of each batsman: told once to everybody who makes them, whoever made one before him and at whichever end.
namespace Milestones {
inline constexpr int Steps[]{25, 50, 100, 200};
void Begin(const CMatchDataVO& side); // the batsmen come in, or back: what they have has been told
bool IsDue(const CTeamDataVO& batsman, int runs);
void Tell(const CTeamDataVO& batsman, int runs);
} // namespace Milestones
