#pragma once
#include "presentation/CommentaryManagerEnums.h"

class CommentaryManager : public Behaviour {
public:
    using Commentator = CommentaryManager_Commentator;
    using LanguageType = CommentaryManager_LanguageType;

    std::map<std::string, Ref<SceneObject>> m_CommentaryPackObjects; // by key of the catalogue

    static void CommentarySelectionBiEvent(const std::string& uiPageId); // tells analytics of a changed choice
};
