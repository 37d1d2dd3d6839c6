#pragma once
#include "platform/maths/Maths.h"

enum class CBowlingData_EBowlingSide;

// Helps the user to bowl at the stumps. The ball is released beside the bowler's wicket, so a ball that lands in the middle would
// pass the striker's stumps on the leg side.
namespace BowlingAssist {
// The x in metres where the ball passes the striker's stumps. `turn` is the change of direction at the bounce, in degrees.
float BallXAtWicket(Vec3 landing, CBowlingData_EBowlingSide side, float turn);
// Corrects the turn (degrees) of a ball that would pass out of the striker's reach. `release` is how well the user timed the
// release: 1 is perfect, and gives the full correction.
float TurnCorrectedTowardsWicket(Vec3 landing, CBowlingData_EBowlingSide side, float turn, float release = 1);
} // namespace BowlingAssist
