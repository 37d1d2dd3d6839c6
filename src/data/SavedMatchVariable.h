// A variable of the match that is saved with an unfinished match and restored with it. Its name must be unique in the save. The
// variable is reset when another match begins:
//
//   float m_InningsRiskFactor = 1;
//   const SavedMatchVariable SavedDaring{"Daring", m_InningsRiskFactor};  // for a member, which must be declared first
//   SAVED_MATCH_VARIABLE(is25PercentUsed);                      // defines a variable of `CGameSettings`
#pragma once
#include "data/ResettableVariables.h"
#include "platform/core/Describe.h"

class SavedMatchVariable {
public:
    using Texts = std::map<std::string, std::string>; // maps the names of variables to their values as JSON
    template <class T> SavedMatchVariable(std::string name, T& variable)
        : ResetRegistration(variable), Name(std::move(name)), Type(TypeOf<T>()), VariableAddress(&variable) {
        Register();
    }
    ~SavedMatchVariable();
    SavedMatchVariable(const SavedMatchVariable&) = delete;
    SavedMatchVariable& operator=(const SavedMatchVariable&) = delete;
    static Texts Capture();
    static void RestoreAll(Texts saved); // a variable that is missing in an older save keeps its initial value

private:
    const PerMatchVariables ResetRegistration;
    const std::string Name;
    const TypeInfo& Type;
    void* const VariableAddress;
    void Register(); // also loads the saved value, because the object may be created after the match was restored
    void LoadValueFromSave() const;
};

#define SAVED_MATCH_VARIABLE(Name, ...)                                                                                          \
    decltype(Name) Name{__VA_ARGS__};                                                                                            \
    static const SavedMatchVariable Name##IsSaved { #Name, Name }
