// Decides whether the striker can hit the ball, from where the ball passes him and from the timing of the shot.
#pragma once
#include "platform/maths/Maths.h"

namespace tAvmo::CricketGame::GameLogic {
// Columns A to C run from far outside to the striker's body, rows 1 to 3 from top to bottom.
enum class StrikerGridRegion : uint8_t { A1, A2, A3, B1, B2, B3, C1, C2, C3, Count, None };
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
    float m_Height = 0.6f; // height of each of the three rows, in metres
    StrikerGridRegionsConfig() { InitRects(); }
    void AfterLoad() { InitRects(); }
    void InitRects();
    static Rect ToRH(Rect rect) { return {-rect.X - rect.Width, rect.Y, rect.Width, rect.Height}; }
    // x is the distance from the striker along the crease, y the height above the ground.
    Rect GetRect(int index, bool isLeftHanded) const;
    std::string GetName(int index) const;
    Region FindContainingRegion(Vec3 ballPosition, float striker_x, bool isLeftHanded) const;
    Region FindContainingRegion(float ball_x, float ballHeight, float striker_x, bool isLeftHanded) const;

private:
    std::array<Rect, 9> m_RectsLH{};
};

class StrikerTimeRegionsConfig {
public:
    using Region = GameLogic::StrikerTimeRegion;
    // The widths of the timing regions for strikers whose timing skill is 100 or 30. Those for other skills are interpolated.
    // No width may be 0.
    GameLogic::StrikerTimeRegionWidths m_RegionsFor100, m_RegionsFor30;
    void AfterLoad();
    std::array<float, 5> GetRegionsForStriker(float strikerTimingAttribute) const;
    // `timing` becomes 1 for a perfect shot and 0 for one that misses.
    Region FindTimeRegionFromBallZ(float ball_z, float pitchMin_z, float pitchLength, float strikerTimingAttribute,
                                   float& timing) const;

private:
    std::array<float, 5> m_RegionsFor100_Norm{}, m_RegionsFor30_Norm{};
};
} // namespace tAvmo::CricketGame::Data::Scriptables
