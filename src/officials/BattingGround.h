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

// Names the part of the ground in which a ball lies, as the striker sees it: the same for either hand.
class BattingGround : public Behaviour {
public:
    static Ref<BattingGround> Instance;
    Ref<SceneObject> BattingSide_A, BattingSide_B;
    Vec3 BattingPosition{0}; // the end that the last question was asked for

    GroundDivision GetGroundDivisionByBallPosition(Vec3 ball);
    static GroundDivision GetGroundDivisionByAngle(float degrees); // from square on the off side over straight to the leg side
    bool IsBattingSideA() const;

protected:
    void Awake() override;

private:
    static Ref<SceneObject> Striker();
};
