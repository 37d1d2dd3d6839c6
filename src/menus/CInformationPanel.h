#pragma once
#include "foundation/VQ_UIPage.h"

class CInformationPanel : public VQ_UIPage { // the page with links to the legal documents that the user has agreed to
public:
    void OnClick1(); // terms of use
    void OnClick2(); // supplemental terms
    void OnClick3(); // privacy policy
    void OnClick4(); // addendum to the privacy policy
    void OnClickCross();
};
