#pragma once
#include "platform/maths/Maths.h"

enum class CBowlingData_EBowlingSide;

// Helps the user to bowl at the stumps. A ball starts beside the bowler's wicket, so one that lands in the middle would pass the
// stumps on the leg side.
namespace BowlingAssist {
// The x in metres where the ball passes the striker's stumps. `turn` is the change of direction at the bounce, in degrees.
float BallXAtWicket(Vec3 landing, CBowlingData_EBowlingSide side, float turn);
// Corrects the turn (degrees) so that a ball that lands in line with the striker stays within the striker's reach. `release` is
// the quality of the release: 1, the perfect zone, gives the full correction.
float AssistedTurn(Vec3 landing, CBowlingData_EBowlingSide side, float turn, float release = 1);
} // namespace BowlingAssist
