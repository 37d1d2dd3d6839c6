#include "presentation/CCommentator.h"
#include "platform/core/Describe.h"

void CCommentator::Start() {
    if (const auto manager = FindFirst<CommentaryManager>()) manager->SetupCommentries(m_Commentries, m_LanguageType);
    Destroy(Ref<Behaviour>(this)); // the lines stay
}

DESCRIBE(CCommentator, m_Commentries, m_LanguageType)
