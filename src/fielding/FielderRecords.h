// What the fielding side reads from its tables.
#pragma once
#include "platform/maths/Maths.h"

class CFielder;
enum class CAnimationEnums_FielderAnimation;

enum class CFieldingModuleHandler_EStumpingPosition { NONE, STRIKER_END, NON_STRIKER_END };
enum class CFielderTrigger_eSide { None, Left, Right }; // of a fielder's body

struct FielderAnimationsData { // a clip; frames are a thirtieth of a second
    std::string m_animationName;
    int m_CatchFrame = 0, m_ThrowFrame = 0;
    Vec3 m_CatchFrameVector{0}, m_ThrowFrameVector{0}; // from the feet to the ball, then
    float m_Distance = 0;                              // that it covers
};

struct BoundaryAnimationProbability { // a band of percent
    CAnimationEnums_FielderAnimation m_fielderAnimation{};
    int m_minProbability = 0, m_maxProbability = 0;
};
struct FielderBoundaryAnimation { // how he takes it that the ball crosses the rope
    std::string m_name;
    bool m_isEnable = false;
    float m_minBallPos = 98, m_maxDistBetweenBallFielder = 8;
    std::vector<BoundaryAnimationProbability> m_boundaryAnimationProbability;
    void PlayFielderAnimationOnProbability(const Ref<CFielder>& fielder) const;
};
