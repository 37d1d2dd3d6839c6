#include "data/KeptFact.h"
#include "foundation/DebugUtils.h"

namespace {
std::vector<const KeptFact*>& All() { // there before the first of them and after the last
    static auto& all = *new std::vector<const KeptFact*>;
    return all;
}
KeptFact::Texts& Saved() { // of the match that goes on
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
    Texts now = Saved(); // also of those whose owner has not been made since
    for (const auto* fact : All()) now[fact->Name] = WriteJsonAs(fact->Type, fact->Fact);
    return now;
}
void KeptFact::TakeUp(Texts saved) {
    Saved() = std::move(saved);
    for (const auto* fact : All()) fact->Read();
}
