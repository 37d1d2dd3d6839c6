#pragma once
#include "data/FloatMinMax.h"
#include "platform/maths/Maths.h"

enum class CAnimationEnums_WicketKeeperAnimation;

struct CWicketKeeperAnimationData { // a clip of the keeper; frames are a thirtieth of a second
    CAnimationEnums_WicketKeeperAnimation m_Animation{};
    int m_iCatchFrameNumber = 0, m_iThrowFrameNumber = 0, m_iStumpFrameNumber = 0;
    Vec3 m_vCatchPosition{0}; // of the ball in his gloves, as he stands
    float CatchTime() const { return static_cast<float>(m_iCatchFrameNumber) / 30; }
};

struct WicketKeeper_Constants {
    // Where the ball comes to him: rows from the head to the feet, columns from his right to his left, the outer ones for dives.
    static constexpr const char* m_WKGrid[3][4]{
        {"W11", "H11", "H12", "W12"}, {"W21", "H21", "H22", "W22"}, {"W31", "H31", "H32", "W32"}};
    struct Config {                                                                                  // metres
        static constexpr float GrabingWidth = 2, BallLostOffset = 0.75f, StayOnPositionWidth = 0.5f; // to either side
        static constexpr FloatMinMax H0{1.5f, 2.55f}, H1{0.65f, 1.5f}, H2{0, 0.65f};
    };
};
