#pragma once
#include "fielding/CFielder.h"

class CWicketKeeper : public CFielder {
public:
    Ref<SceneObject> m_HandTransform; // where he takes the ball
    Ref<SceneObject> HandTransform() const { return m_HandTransform; }
};
