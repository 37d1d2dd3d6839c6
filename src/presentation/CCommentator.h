#pragma once
#include "presentation/CommentaryManager.h"

class CCommentator : public Behaviour { // in a commentary pack: hands its lines to the manager
public:
    std::vector<CommentaryManager::Data> m_Commentries;
    CommentaryManager::LanguageType m_LanguageType{};

protected:
    void Start() override;
};
