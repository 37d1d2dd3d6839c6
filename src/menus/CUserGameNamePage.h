#pragma once
#include "flow/CGameState.h"
#include "foundation/VQ_UIPage.h"

class Label;
class TextField;

// What a name must be: 4 to 10 letters in one or two words, none of them rude. Gives the reason against it, or nothing.
class NameRules {
public:
    NameRules(); // with the list of rude words
    std::string Problem(std::string_view name) const;
    std::string ProblemOfText(std::string_view text, int mostLetters) const; // of the profile: any signs, in any number of words

private:
    bool IsRude(std::string_view word) const;
    std::vector<std::string> m_strAbusiveDataArray;
};

class CUserGameNamePage : public VQ_UIPage { // where a new player says what he is called
public:
    Ref<TextField> m_TxtPlayerName;
    Ref<Label> ConditionText;
    bool ValidateName(std::string_view name);
    void OnNextClick();

protected:
    void Awake() override { Rules.emplace(); }
    void OnEnable() override;

private:
    std::optional<NameRules> Rules;
};

class CUserGameNameState : public CGameState {
public:
    void Initialize() override;
    void OnEnter() override;
    void OnExit() override;
};
