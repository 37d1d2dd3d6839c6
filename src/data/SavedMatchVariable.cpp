#include "data/SavedMatchVariable.h"
#include "foundation/DebugUtils.h"

namespace {
// never destroyed, because static variables in other files register here before `main` and unregister after it
std::vector<const SavedMatchVariable*>& RegisteredVariables() {
    static auto& all = *new std::vector<const SavedMatchVariable*>;
    return all;
}
// Values of the match that was loaded last. An object that is created after the loading reads its variables here.
SavedMatchVariable::Texts& ValuesOfLoadedMatch() {
    static auto& saved = *new SavedMatchVariable::Texts;
    static const PerMatchVariables IsForgotten{saved};
    return saved;
}
} // namespace

void SavedMatchVariable::Register() {
    RegisteredVariables().push_back(this);
    LoadValueFromSave();
}
SavedMatchVariable::~SavedMatchVariable() { std::erase(RegisteredVariables(), this); }
void SavedMatchVariable::LoadValueFromSave() const {
    std::string error;
    if (const auto text = ValuesOfLoadedMatch().find(Name);
        text != ValuesOfLoadedMatch().end() && !ReadJsonAs(Type, VariableAddress, text->second, &error))
        DebugUtils::Warning("The match's " + Name + " cannot be read: " + error);
}
SavedMatchVariable::Texts SavedMatchVariable::Capture() {
    // Some objects have not been created since the match was loaded. Their variables keep the values from the loaded save.
    Texts now = ValuesOfLoadedMatch();
    for (const auto* variable : RegisteredVariables())
        now[variable->Name] = WriteJsonAs(variable->Type, variable->VariableAddress);
    return now;
}
void SavedMatchVariable::RestoreAll(Texts saved) {
    ValuesOfLoadedMatch() = std::move(saved);
    for (const auto* variable : RegisteredVariables()) variable->LoadValueFromSave();
}
