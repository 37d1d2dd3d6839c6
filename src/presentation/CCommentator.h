#pragma once
#include "presentation/CommentaryManager.h"

class CCommentator : public Behaviour { // part of a commentary pack: passes the pack's lines to `CommentaryManager`
public:
    std::vector<CommentaryManager::Data> m_Commentries;
    CommentaryManager::LanguageType m_LanguageType{};

protected:
    void Start() override;
};
