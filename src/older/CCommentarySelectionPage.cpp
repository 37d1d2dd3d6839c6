#include "older/CCommentarySelectionPage.h"
#include "data/CGameSettings_Preferences.h"
#include "foundation/VQ_UIManager.h"
#include "platform/core/Describe.h"
#include "platform/interface/Interface.h"
#include "presentation/CommentaryManager.h"

void CCommentarySelectionPage::OnBackButtonPressed() {
    VQ_UIManager::Instance()->HidePage(m_PageId);
    CommentaryManager::CommentarySelectionBiEvent(m_openFromUI);
}

void CCommentaryCard::Start() {
    std::string name = NameOf(m_Commentator);
    std::ranges::replace(name, '_', ' ');
    if (m_Title) m_Title->Text = name;
    Object().Name = name;
    const bool isInUse = CGameSettings::GetSelectedCommentator() == m_Commentator;
    const auto language = CGameSettings::GetSelectedCommentryLanguage();
    const auto listen = [&](const Ref<Toggle>& toggle, LanguageType spoken) {
        if (!toggle) return;
        toggle->SetSilently(isInUse && language == spoken);
        toggle->Changed.Add(this, [this, spoken](bool isOn) {
            if (isOn) OnClickLanguageSelect(spoken); // the toggles of the other languages switch off by themselves
        });
    };
    listen(m_English, m_Commentator == Commentator::Ezro_Quarnel  ? LanguageType::EZRO_English
                      : m_Commentator == Commentator::Varek_Moltz ? LanguageType::Varek_Moltz_English
                                                                  : LanguageType::English);
    listen(m_Hindi, m_Commentator == Commentator::Varek_Moltz ? LanguageType::Varek_Moltz_Hindi : LanguageType::Hindi);
}
void CCommentaryCard::OnClickLanguageSelect(LanguageType language) { CGameSettings::SetCommentaryData(m_Commentator, language); }

DESCRIBE(CCommentarySelectionPage, m_PageId, m_openFromUI)
DESCRIBE_ACTIONS(CCommentarySelectionPage, OnBackButtonPressed)
DESCRIBE(CCommentaryCard, m_Commentator, m_Title, m_English, m_Hindi)
