#include "presentation/CCommentator.h"
#include "platform/core/Describe.h"

void CCommentator::Start() {
    if (const auto manager = FindFirstInScenes<CommentaryManager>()) manager->SetupCommentries(m_Commentries, m_LanguageType);
    Destroy(Ref<Behaviour>(this)); // no longer needed, because the manager has copied the lines
}

DESCRIBE(CCommentator, m_Commentries, m_LanguageType)
