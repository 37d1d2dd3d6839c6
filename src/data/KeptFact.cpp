#include "data/KeptFact.h"
#include "foundation/DebugUtils.h"

namespace {
// never destroyed, because static variables in other files register here before `main` and unregister after it
std::vector<const KeptFact*>& Registered() {
    static auto& all = *new std::vector<const KeptFact*>;
    return all;
}
KeptFact::Texts& LoadedValues() { // values of the match that was loaded last, for objects that are created only later
    static auto& saved = *new KeptFact::Texts;
    static const MatchFacts IsForgotten{saved};
    return saved;
}
} // namespace

void KeptFact::Register() {
    Registered().push_back(this);
    LoadSavedValue();
}
KeptFact::~KeptFact() { std::erase(Registered(), this); }
void KeptFact::LoadSavedValue() const {
    std::string error;
    if (const auto text = LoadedValues().find(Name);
        text != LoadedValues().end() && !ReadJsonAs(Type, Variable, text->second, &error))
        DebugUtils::Warning("The match's " + Name + " cannot be read: " + error);
}
KeptFact::Texts KeptFact::Capture() {
    // Variables whose objects have not been created since the match was loaded keep their saved values.
    Texts now = LoadedValues();
    for (const auto* fact : Registered()) now[fact->Name] = WriteJsonAs(fact->Type, fact->Variable);
    return now;
}
void KeptFact::Restore(Texts saved) {
    LoadedValues() = std::move(saved);
    for (const auto* fact : Registered()) fact->LoadSavedValue();
}
