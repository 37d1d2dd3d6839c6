#include "data/KeptFact.h"
#include "foundation/DebugUtils.h"

namespace {
// never destroyed, because static variables in other files register here before `main` and unregister after it
std::vector<const KeptFact*>& All() {
    static auto& all = *new std::vector<const KeptFact*>;
    return all;
}
KeptFact::Texts& Saved() { // values of the match that was loaded last, for objects that are created only later
    static auto& saved = *new KeptFact::Texts;
    static const MatchFacts IsForgotten{saved};
    return saved;
}
} // namespace

void KeptFact::Begin() {
    All().push_back(this);
    Read();
}
KeptFact::~KeptFact() { std::erase(All(), this); }
void KeptFact::Read() const {
    std::string error;
    if (const auto text = Saved().find(Name); text != Saved().end() && !ReadJsonAs(Type, Fact, text->second, &error))
        DebugUtils::Warning("The match's " + Name + " cannot be read: " + error);
}
KeptFact::Texts KeptFact::Now() {
    Texts now = Saved(); // keeps the saved values of variables whose objects have not been created since the match was loaded
    for (const auto* fact : All()) now[fact->Name] = WriteJsonAs(fact->Type, fact->Fact);
    return now;
}
void KeptFact::TakeUp(Texts saved) {
    Saved() = std::move(saved);
    for (const auto* fact : All()) fact->Read();
}
