#pragma once

enum class GroundDivision {
    StraightDrive,
    OffDrive,
    CoverDrive,
    CutDrive,
    SquareCut,
    LateCut,
    Glance,
    LegGlide,
    Hook,
    Pull,
    OnDrive,
    None
};

// Finds the part of the ground in which a ball lies, as seen by the striker. For left-handed batsmen the parts are mirrored.
class BattingGround : public Behaviour {
public:
    static Ref<BattingGround> Instance;
    Ref<SceneObject> BattingSide_A, BattingSide_B;
    Vec3 BattingPosition{0}; // position of the striker's end, set by GetGroundDivisionByBallPosition

    GroundDivision GetGroundDivisionByBallPosition(Vec3 ball);
    // 0 degrees is square on the off side, 90 is straight down the ground, and 180 is square on the leg side
    static GroundDivision GetGroundDivisionByAngle(float degrees);
    bool IsBattingSideA() const;

protected:
    void Awake() override;

private:
    static Ref<SceneObject> Striker();
};
