#pragma once
#include "foundation/VQ_UIPage.h"

class CNewBattingControlPage : public VQ_UIPage { // the player's bat
public:
    std::function<void()> OnMovementTutorialCompleteCallback;
    bool IsMovementTutorialComplete() const;
    void EnableStrokeButton();
};
