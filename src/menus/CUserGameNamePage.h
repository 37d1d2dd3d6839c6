#pragma once
#include "flow/CGameState.h"
#include "foundation/VQ_UIPage.h"

class Label;
class TextField;

// The rules for names: 4 to 10 letters in one or two words, none of them rude. `FindNameProblem` returns the reason why a name is
// refused, or an empty text.
class EnteredNameRules {
public:
    EnteredNameRules(); // loads the list of rude words
    std::string FindNameProblem(std::string_view name) const;
    // Like `FindNameProblem`, but for texts of the profile, which may have any characters and any number of words.
    std::string FindTextProblem(std::string_view text, int mostLetters) const;

private:
    bool IsRude(std::string_view word) const;
    std::vector<std::string> m_strAbusiveDataArray;
};

class CUserGameNamePage : public VQ_UIPage { // the page on which a new user enters a name
public:
    Ref<TextField> m_TxtPlayerName;
    Ref<Label> ConditionText;
    bool ValidateName(std::string_view name);
    void OnNextClick();

protected:
    void Awake() override { Rules.emplace(); }
    void OnEnable() override;

private:
    std::optional<EnteredNameRules> Rules;
};

class CUserGameNameState : public CGameState {
public:
    void Initialize() override;
    void OnEnter() override;
    void OnExit() override;
};
