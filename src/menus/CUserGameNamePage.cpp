#include "menus/CUserGameNamePage.h"
#include "data/CGameSettings_Innings.h"
#include "data/CGameSettings_Progress.h"
#include "flow/CGameFSM.h"
#include "flow/CGameFSMEnums.h"
#include "foundation/CUtilities_Text.h"
#include "foundation/EUIPageId.h"
#include "foundation/VQ_UIManager.h"
#include "loading/AbusiveData.h"
#include "platform/assets/Assets.h"
#include "platform/core/Describe.h"
#include "platform/interface/Interface.h"
#include "platform/interface/Text.h"
#include "presentation/MenuSounds.h"
#include <sstream>

namespace {
constexpr const char* RudeNameText = "Please choose a friendlier name";
// The game's font only has Latin, Greek and Cyrillic letters.
constexpr const char* UnsupportedLettersText = "These letters cannot be shown here";

// Splits UTF-8 text into its characters. An invalid byte counts as a character.
std::vector<char32_t> SplitCharacters(std::string_view text) {
    std::vector<char32_t> letters;
    for (size_t i = 0; i < text.size();) {
        const auto first = static_cast<unsigned char>(text[i++]);
        int more = first >= 0xF0 ? 3 : first >= 0xE0 ? 2 : first >= 0xC0 ? 1 : 0;
        char32_t letter = more == 0 ? first : first & (0x3Fu >> more);
        for (; more > 0 && i < text.size(); --more) letter = letter << 6 | (static_cast<unsigned char>(text[i++]) & 0x3F);
        letters.push_back(letter);
    }
    return letters;
}
bool IsSpace(char32_t letter) { return letter == ' ' || (letter >= 9 && letter <= 13); }
bool IsLetter(char32_t letter) {
    if (letter < 0x80) return std::isalpha(static_cast<int>(letter));
    return letter >= 0xC0 && letter != 0xD7 && letter != 0xF7 && !(letter >= 0x2000 && letter < 0x2C00) && letter != 0x3000 &&
           letter < 0x1F000;
}
} // namespace

EnteredNameRules::EnteredNameRules() {
    Abusive list;
    if (const auto text = Load<std::string>("JSONResources/BadWords")) ReadJson(*text, list);
    for (size_t at = 0; at <= list.abuse.size();) {
        const size_t end = std::min(list.abuse.find(',', at), list.abuse.size());
        if (end > at) m_strAbusiveDataArray.push_back(CUtilities::ToLower(list.abuse.substr(at, end - at)));
        at = end + 1;
    }
}
std::string EnteredNameRules::FindNameProblem(std::string_view name) const {
    if (name.empty()) return "Please enter a name";
    const auto letters = SplitCharacters(name);
    if (letters.size() < 4) return "The name needs at least 4 letters";
    if (letters.size() > 10) return "The name may have 10 letters at most";
    if (std::ranges::count_if(letters, IsSpace) > 1) return "Only one space is allowed";
    const auto blank = std::ranges::find_if(letters, IsSpace);
    const size_t split = std::min(name.find_first_of(" \t\n\v\f\r"), name.size());
    const std::pair<std::span<const char32_t>, std::string_view> words[]{
        {{letters.begin(), blank}, name.substr(0, split)},
        {{blank == letters.end() ? blank : blank + 1, letters.end()}, name.substr(std::min(split + 1, name.size()))}};
    for (const auto& [word, text] : words) {
        if (!std::ranges::all_of(word, IsLetter)) return "Only letters are allowed";
        if (IsRude(text)) return RudeNameText;
    }
    return HasNoLettersInFont(name) ? UnsupportedLettersText : "";
}
std::string EnteredNameRules::FindTextProblem(std::string_view text, int mostLetters) const {
    if (text.empty()) return "Please write something";
    std::istringstream words{std::string(text)};
    for (std::string word; words >> word;)
        if (IsRude(word)) return RudeNameText;
    if (HasNoLettersInFont(text) && text.find_first_not_of(' ') != text.npos) return UnsupportedLettersText;
    if (std::ssize(SplitCharacters(text)) <= mostLetters) return "";
    return "No more than " + std::to_string(mostLetters) + " letters, please";
}
bool EnteredNameRules::IsRude(std::string_view word) const {
    return std::ranges::find(m_strAbusiveDataArray, CUtilities::ToLower(word)) != m_strAbusiveDataArray.end();
}

void CUserGameNamePage::OnEnable() {
    if (ConditionText) ConditionText->Text.clear();
}
bool CUserGameNamePage::ValidateName(std::string_view name) {
    const std::string problem = Rules->FindNameProblem(name);
    if (!problem.empty() && ConditionText) ConditionText->Text = problem;
    return problem.empty();
}
void CUserGameNamePage::OnNextClick() {
    const std::string name = m_TxtPlayerName->Value();
    if (!ValidateName(name)) return;
    MenuSounds::PlayClick();
    CGameSettings::SetUserGameName(name);
    if (CGameSettings::m_userPlayedTutorial)
        CGameFSM::S_FSM->ChangeStateToMainMenu();
    else
        CGameFSM::S_FSM->ChangeStateToTutorial();
}

void CUserGameNameState::OnEnter() {
    CGameState::OnEnter();
    VQ_UIManager::Instance()->HideAllpages();
    VQ_UIManager::Instance()->ShowPage(VQ_UIPage_EUIPageId::USER_GAME_NAME_PAGE);
}
void CUserGameNameState::OnExit() {
    CGameState::OnExit();
    VQ_UIManager::Instance()->HidePage(VQ_UIPage_EUIPageId::USER_GAME_NAME_PAGE);
}
void CUserGameNameState::Initialize() { m_stateEvent = StateEvents::USER_GAME_NAME_STATE; }

DESCRIBE(CUserGameNamePage, m_PageId, m_TxtPlayerName, ConditionText)
DESCRIBE_ACTIONS(CUserGameNamePage, OnNextClick)
DESCRIBE(CUserGameNameState)
