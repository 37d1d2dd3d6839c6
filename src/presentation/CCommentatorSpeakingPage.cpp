#include "presentation/CCommentatorSpeakingPage.h"
#include "platform/core/Describe.h"
#include "platform/interface/Interface.h"

void CCommentatorSpeakingPage::Display(std::shared_ptr<const Sprite> sprite) {
    if (m_ProfileImage) m_ProfileImage->Shown = std::move(sprite);
}

DESCRIBE(CCommentatorSpeakingPage, m_PageId, m_ProfileImage)
