#pragma once
#include "foundation/VQ_UIPage.h"
#include "presentation/CommentaryManagerEnums.h"

class Label;
class Toggle;

// An obsolete page for the choice of a commentator, from the time when all commentators were free.
class CCommentarySelectionPage : public VQ_UIPage {
public:
    std::string m_openFromUI = "settings_main_menu";
    void OnBackButtonPressed();
};

class CCommentaryCard : public Behaviour {
public:
    using Commentator = CommentaryManager_Commentator;
    using LanguageType = CommentaryManager_LanguageType;
    Commentator m_Commentator = Commentator::Varek_Moltz;
    Ref<Label> m_Title;
    Ref<Toggle> m_English, m_Hindi; // empty for a language that the commentator does not speak
    void OnClickLanguageSelect(LanguageType language);

protected:
    void Start() override;
};
