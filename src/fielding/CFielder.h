#pragma once
#include "presentation/CQBPlayer.h"

class CFielder : public CQBPlayer {
public:
    Ref<SceneObject> m_FielderHandTransform, m_FielderLeftHandTransform; // where a ball lies in his right and his left hand
    void EnableAllAttemptTriggers();                                     // he may catch now
    void DisableAllAttemptTriggers();
};
