// Whether the striker meets the ball: where it passes him, and when he plays.
#pragma once
#include "platform/maths/Maths.h"

namespace tAvmo::CricketGame::GameLogic {
enum class StrikerGridRegion : uint8_t { A1, A2, A3, B1, B2, B3, C1, C2, C3, Count, None }; // A is far from his body, 1 on top
enum class StrikerTimeRegion : uint8_t { EarlyMiss, TooEarly, Early, Perfect, Late, TooLate, LateMiss, Count };

struct StrikerTimeRegionWidths {
    float TooEarly = 0, Early = 0, Perfect = 0, Late = 0, TooLate = 0;
    float Total() const { return TooEarly + Early + Perfect + Late + TooLate; }
    StrikerTimeRegionWidths Normalized() const;
    std::array<float, 5> AsArray() const { return {TooEarly, Early, Perfect, Late, TooLate}; }
};
} // namespace tAvmo::CricketGame::GameLogic

namespace tAvmo::CricketGame::Data::Scriptables {
class StrikerGridRegionsConfig {
public:
    using Region = GameLogic::StrikerGridRegion;
    float m_Width_A = 0.895f, m_Width_B = 0.512f, m_Width_C = 0.356f;
    float m_Height = 0.6f; // of one row
    StrikerGridRegionsConfig() { InitRects(); }
    void AfterLoad() { InitRects(); }
    void InitRects();
    static Rect ToRH(Rect rect) { return {-rect.X - rect.Width, rect.Y, rect.Width, rect.Height}; }
    Rect GetRect(int index, bool isLeftHanded) const; // across the crease from the striker, and up from the ground
    std::string GetName(int index) const;
    Region FindContainingRegion(Vec3 ballPosition, float striker_x, bool isLeftHanded) const;
    Region FindContainingRegion(float ball_x, float ballHeight, float striker_x, bool isLeftHanded) const;

private:
    std::array<Rect, 9> m_RectsLH{};
};

class StrikerTimeRegionsConfig {
public:
    using Region = GameLogic::StrikerTimeRegion;
    GameLogic::StrikerTimeRegionWidths m_RegionsFor100, m_RegionsFor30; // for strikers of these timings; no width may be 0
    void AfterLoad();
    std::array<float, 5> GetRegionsForStriker(float strikerTimingAttribute) const;
    // The timing is 1 for a perfect shot and 0 for one that misses.
    Region FindTimeRegionFromBallZ(float ball_z, float pitchMin_z, float pitchLength, float strikerTimingAttribute,
                                   float& timing) const;

private:
    std::array<float, 5> m_RegionsFor100_Norm{}, m_RegionsFor30_Norm{};
};
} // namespace tAvmo::CricketGame::Data::Scriptables
