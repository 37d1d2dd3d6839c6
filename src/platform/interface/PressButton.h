#pragma once
#include "platform/interface/Interface.h"

// Acts when the finger comes down: how long somebody holds it must not count where the moment does.
class PressButton : public Button {
protected:
    void OnPress(const Touch&) override { Click(); }
    void OnRelease(const Touch&, bool) override {}
};
