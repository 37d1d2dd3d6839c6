#pragma once
#include "platform/maths/Maths.h"

enum class CBowlingData_EBowlingSide;

// A ball comes from beside the bowler's wicket, so one that lands in the middle goes on down the leg side.
namespace SureLine {
float AtWicket(Vec3 landing, CBowlingData_EBowlingSide side,
               float turn); // where it passes the striker's stumps, across the pitch
// The turn of a ball that is let go well, wholly so in the green: if it lands in line with the striker, it stays within his
// reach.
float TurnInReach(Vec3 landing, CBowlingData_EBowlingSide side, float turn, float release = 1);
} // namespace SureLine
