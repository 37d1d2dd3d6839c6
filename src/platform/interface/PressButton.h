#pragma once
#include "platform/interface/Interface.h"

// A button that acts when the finger comes down, not when it lifts. It is for actions whose exact moment matters.
class PressButton : public Button {
protected:
    void OnPress(const Touch&) override { Click(); }
    void OnRelease(const Touch&, bool) override {}
};
