#pragma once
#include "presentation/CommentaryManagerEnums.h"

class CommentaryManager : public Behaviour {
public:
    using Commentator = CommentaryManager_Commentator;
    using LanguageType = CommentaryManager_LanguageType;

    static void CommentarySelectionBiEvent(const std::string& uiPageId); // tells analytics of a changed choice
};
