#pragma once
#include "platform/animation/Animator.h"

// Stops an animator until the end of the scope. Routines use it, because the animator then goes on even if the routine is ended
// early.
class AnimatorPause {
public:
    explicit AnimatorPause(Ref<Animator> animator) : Stopped(animator) {
        if (Stopped) Stopped->SetEnabled(false);
    }
    AnimatorPause(const AnimatorPause&) = delete;
    ~AnimatorPause() {
        if (Stopped) Stopped->SetEnabled(true);
    }

private:
    Ref<Animator> Stopped;
};
