#pragma once
#include "foundation/VQ_UIPage.h"

class CInformationPanel : public VQ_UIPage { // the documents that a player has agreed to
public:
    void OnClick1(); // terms of use
    void OnClick2(); // supplemental terms
    void OnClick3(); // privacy policy
    void OnClick4(); // its addendum
    void OnClickCross();
};
