// The delivery that is about to be bowled. One record serves the whole match: each way to set a ball up writes what it knows.
#pragma once
#include "data/CPlayerAttributes.h"

enum class CBowlingData_EBowlingSide;

class CBowlingData {
public:
    using EBowlingSide = CBowlingData_EBowlingSide;

    Vec3 startPosition{0}, bouncePosition{0}, endPosition{0};
    float xMappingFactor = 0, zMappingFactor = 0;
    CPlayerAttributes::Bowling bowlingAttributes; // its Speed is in km/h once the speed has been chosen
    bool isNoBall = false, isInswing = false;
    static EBowlingSide bowlingSide; // the bowler keeps to it until he, or the computer, chooses anew
    float m_spinAngle = 0;           // degrees; above zero turns towards +x

    Vec3 BouncePosition() const { return bouncePosition; }
    void SetBouncePosition(Vec3 point); // also tells where the ball pitches: a yorker, a good length ...
    const CPlayerAttributes::Bowling& BowlingAttributes() const { return bowlingAttributes; }
    void SetBowlingAttributes(const CPlayerAttributes::Bowling& attributes);
    float SpinAngle() const { return m_spinAngle; }
    void SetSpinAngle(float angle) { m_spinAngle = angle; }
};
