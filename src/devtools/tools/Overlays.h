// What developers see on the field: the timing zones, the points of a delivery and the directions of shots.
#pragma once
#include "platform/maths/Maths.h"

class CHitRegionInUse;
class Line;

class Gizmo : public Behaviour { // draws the outline of one timing zone on the pitch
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

// The five timing zones of a shot, with the indices 0 (too early) to 4 (too late). `depth` is where a zone ends, in metres along
// the pitch.
class CPerfectHitHUD : public Behaviour {
public:
    static constexpr int Zones = 5;
    Ref<GizmosHolder> gizmosHolder;
    CHitRegionInUse* cHitRegionInUse = nullptr;
    float m_BallSlider = -10;

    void UpdateSlopRegions(CHitRegionInUse& zones);
    void SetTimingZoneEndDepth(int zone, float depth); // also saves the new value on this device
    float TimingZoneEndDepth(int zone) const;
    void DisplayGizmos() const;
    void UpdateBallSlider(float depth); // ignored after the shot, so that the ball's position at that moment stays visible
    void ResetBallSliderHUD() { m_BallSlider = -10; }

protected:
    void Start() override;
};

// Counts fixed steps, and rotates a pointer once a second. If the pointer stands still, messages from the peer are not handled
// either.
class TickMover : public Behaviour {
public:
    float RotationDegrees = 0;
    int Ticks = 0;

protected:
    void FixedUpdate() override {
        RotationDegrees -= Time::FixedStep * 360;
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
    double LastFpsUpdateTime = 0;
    int frames = 0;
};
