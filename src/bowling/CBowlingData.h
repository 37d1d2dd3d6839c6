// The delivery that is about to be bowled. One object is reused for the whole match, so a value that is not set for a ball
// remains from the previous one.
#pragma once
#include "data/CPlayerAttributes.h"

enum class CBowlingData_EBowlingSide;

class CBowlingData {
public:
    using EBowlingSide = CBowlingData_EBowlingSide;

    Vec3 startPosition{0}, bouncePosition{0}, endPosition{0};
    float xMappingFactor = 0, zMappingFactor = 0;
    // `Speed` is the bowler's rating at first, and km/h once the speed of the delivery is chosen
    CPlayerAttributes::Bowling bowlingAttributes;
    bool isNoBall = false, isInswing = false;
    static EBowlingSide bowlingSide; // stays the same from ball to ball until the user or the AI changes it
    float m_spinAngle = 0;           // degrees; positive values turn the ball towards +x

    Vec3 BouncePosition() const { return bouncePosition; }
    void SetBouncePosition(Vec3 point); // also determines the ball's length (yorker, good length ...)
    const CPlayerAttributes::Bowling& BowlingAttributes() const { return bowlingAttributes; }
    void SetBowlingAttributes(const CPlayerAttributes::Bowling& attributes);
    float SpinAngle() const { return m_spinAngle; }
    void SetSpinAngle(float angle) { m_spinAngle = angle; }
};
