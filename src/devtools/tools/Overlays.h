// What developers see on the field: the zones of timing, where a delivery begins, bounces and ends, the directions of strokes.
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
    Ref<Line> Edge;
};

class GizmosHolder : public Behaviour {
public:
    std::vector<Ref<Gizmo>> gizmos; // in the order of the zones

protected:
    void OnEnable() override { SetPitchRegionMeshes(true); }
    void OnDisable() override { SetPitchRegionMeshes(false); }

private:
    void SetPitchRegionMeshes(bool isShown) const;
};

// Five boundaries between the zones of timing, and where the ball is.
class CPerfectHitHUD : public Behaviour {
public:
    static constexpr int Zones = 5;
    Ref<GizmosHolder> gizmosHolder;
    CHitRegionInUse* cHitRegionInUse = nullptr;
    float m_BallSlider = -10;

    void UpdateSlopRegions(CHitRegionInUse& zones);
    void SetBoundary(int boundary, float depth); // keeps it, too
    float Boundary(int boundary) const;
    void DisplayGizmos() const;
    void UpdateBallSlider(float depth); // stands still once the stroke is played
    void ResetBallSliderHUD() { m_BallSlider = -10; }

protected:
    void Start() override;
};

class TickMover : public Behaviour { // turns once a second and counts, as long as messages of the other device are taken in
public:
    float Degrees = 0;
    int Ticks = 0;

protected:
    void FixedUpdate() override {
        Degrees -= Time::FixedStep * 360;
        ++Ticks;
    }
};

class DebugConsole : public Behaviour { // frames a second, and the last stroke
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
    double Since = 0;
    int frames = 0;
};
