#include "bowling/CBowlingData.h"

void CBowlingData::SetBouncePosition(Vec3 point) {
    bouncePosition = point;
    NOT_BUILT(); // the hub's SetBowlerPositionRegion
}

void CBowlingData::SetBowlingAttributes(const CPlayerAttributes::Bowling& attributes) {
    bowlingAttributes = attributes;
    isInswing = attributes.Swing >= 0;
}
