#pragma once
#include "foundation/VQ_UIPage.h"

class Picture;
struct Sprite;

class CCommentatorSpeakingPage : public VQ_UIPage { // who is speaking
public:
    Ref<Picture> m_ProfileImage;
    using VQ_UIPage::Display;
    void Display(std::shared_ptr<const Sprite> sprite);
};
