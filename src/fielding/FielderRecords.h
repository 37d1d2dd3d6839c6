// Types for the fielding side's tables: animation clips, reactions to a boundary.
#pragma once
#include "platform/maths/Maths.h"

class CFielder;
enum class CAnimationEnums_FielderAnimation;

enum class CFieldingModuleHandler_EStumpingPosition { NONE, STRIKER_END, NON_STRIKER_END };
enum class CFielderTrigger_eSide { None, Left, Right }; // side of the fielder's body

struct FielderAnimationsData { // an animation clip; frame numbers count thirtieths of a second
    std::string m_animationName;
    int m_CatchFrame = 0, m_ThrowFrame = 0;
    Vec3 m_CatchFrameVector{0}, m_ThrowFrameVector{0}; // metres from the feet to the ball at the catch and at the throw
    float m_Distance = 0;                              // metres that the clip moves the fielder
};

// the clip that plays if a random number from 1 to 100 is above the minimum and at most the maximum
struct BoundaryAnimationProbability {
    CAnimationEnums_FielderAnimation m_fielderAnimation{};
    int m_minProbability = 0, m_maxProbability = 0;
};
struct FielderBoundaryAnimation { // how a fielder reacts when the ball crosses the rope
    std::string m_name;
    bool m_isEnable = false;
    float m_minBallPos = 98, m_maxDistBetweenBallFielder = 8;
    std::vector<BoundaryAnimationProbability> m_boundaryAnimationProbability;
    void PlayFielderAnimationOnProbability(const Ref<CFielder>& fielder) const;
};
