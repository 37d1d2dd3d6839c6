#pragma once
#include "fielding/CFielder.h"

class CWicketKeeper : public CFielder {
public:
    Ref<SceneObject> m_HandTransform; // where he takes the ball
    Ref<SceneObject> HandTransform() const { return m_HandTransform; }
    void SetWicketKeeperAngle(float degrees); // of the ball from his wicket
    void ResetCounters();
    void Reset_WicketKeeperState();
    void SetDefaultPosition(); // back for pace, up to the stumps for spin
};
