// What developers see on the field: the timing zones, the points of a delivery and the directions of shots.
#pragma once
#include "platform/maths/Maths.h"

class CHitRegionInUse;
class Line;

class Gizmo : public Behaviour { // an area on the pitch
public:
    bool m_ShowGizmo = true;
    Colour color{1, 0, 0, 0.5f};
    void Assigne(float zPosition, float depth);

private:
    Ref<Line> Outline;
};

class GizmosHolder : public Behaviour {
public:
    std::vector<Ref<Gizmo>> gizmos; // in the order of the timing zones

protected:
    void OnEnable() override { SetPitchRegionMeshes(true); }
    void OnDisable() override { SetPitchRegionMeshes(false); }

private:
    void SetPitchRegionMeshes(bool isShown) const;
};

// The boundaries of the five timing zones, and the position of the ball.
class CPerfectHitHUD : public Behaviour {
public:
    static constexpr int Zones = 5;
    Ref<GizmosHolder> gizmosHolder;
    CHitRegionInUse* cHitRegionInUse = nullptr;
    float m_BallSlider = -10;

    void UpdateSlopRegions(CHitRegionInUse& zones);
    void SetBoundary(int boundary, float depth); // also saves the boundary on this device
    float Boundary(int boundary) const;
    void DisplayGizmos() const;
    void UpdateBallSlider(float depth); // has no effect once the shot has been played
    void ResetBallSliderHUD() { m_BallSlider = -10; }

protected:
    void Start() override;
};

// turns once a second and counts fixed steps, to show that messages from the peer are still handled
class TickMover : public Behaviour {
public:
    float Degrees = 0;
    int Ticks = 0;

protected:
    void FixedUpdate() override {
        Degrees -= Time::FixedStep * 360;
        ++Ticks;
    }
};

class DebugConsole : public Behaviour { // collects the frame rate and the animation of the last shot
public:
    static Ref<DebugConsole> Instance;
    float FPSUpdateInterval = 0.25f, fps = 0;
    std::string LastAnimationPlayedText, ExpectedGridText, ShotRegionText, ShotProbabilityText;
    void SetAnimInfo();
    void ResetDebugInfo();

protected:
    void Awake() override;
    void Update() override;

private:
    double LastUpdate = 0;
    int frames = 0;
};
