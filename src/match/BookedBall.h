#pragma once

class CGameModuleHandler;
struct CBallDataVO;

// A ball that has just been booked: the hub's snapshot knows it, and the match on disk goes on behind it. Whoever closes the game
// while umpires, replays and reviews follow finds the next ball.
void SaveBookedBall(CGameModuleHandler& hub);
bool HaveChangedEnds(const CBallDataVO& ball); // the batsmen, by running
