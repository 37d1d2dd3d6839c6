#pragma once
#include "foundation/VQ_UIPage.h"

class Picture;
struct Sprite;

class CCommentatorSpeakingPage : public VQ_UIPage { // shows a picture of the commentator while a line is spoken
public:
    Ref<Picture> m_ProfileImage;
    using VQ_UIPage::Display;
    void Display(std::shared_ptr<const Sprite> sprite);
};
