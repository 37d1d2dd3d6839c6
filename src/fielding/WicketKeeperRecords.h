#pragma once
#include "data/FloatMinMax.h"
#include "platform/maths/Maths.h"

enum class CAnimationEnums_WicketKeeperAnimation;

// An animation clip of the wicketkeeper. Frame numbers count thirtieths of a second.
struct CWicketKeeperAnimationData {
    CAnimationEnums_WicketKeeperAnimation m_Animation{};
    int m_iCatchFrameNumber = 0, m_iThrowFrameNumber = 0, m_iStumpFrameNumber = 0;
    Vec3 m_vCatchPosition{0}; // the ball's position in the gloves, relative to the wicketkeeper
    float CatchTime() const { return static_cast<float>(m_iCatchFrameNumber) / 30; }
};

struct WicketKeeper_Constants {
    // Names of the grid cells where a delivery can arrive. The names of the catching clips contain them. Rows go from head to
    // feet, columns from the keeper's right to the left. The outer columns need a dive.
    static constexpr const char* m_WKGrid[3][4]{
        {"W11", "H11", "H12", "W12"}, {"W21", "H21", "H22", "W22"}, {"W31", "H31", "H32", "W32"}};
    struct Config {
        // metres to either side of the wicketkeeper
        static constexpr float GrabingWidth = 2, BallLostOffset = 0.75f, StayOnPositionWidth = 0.5f;
        static constexpr FloatMinMax H0{1.5f, 2.55f}, H1{0.65f, 1.5f}, H2{0, 0.65f};
    };
};
