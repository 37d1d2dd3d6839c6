// A variable of the match that is saved with an unfinished match and restored with it. Its name must be unique in the save. The
// variable is reset when another match begins:
//
//   float m_Daring = 1;
//   const KeptFact SavedDaring{"Daring", m_Daring};  // for a member, which must be declared first
//   KEPT_FACT(is25PercentUsed);                      // defines a variable of `CGameSettings`
#pragma once
#include "data/Facts.h"
#include "platform/core/Describe.h"

class KeptFact {
public:
    using Texts = std::map<std::string, std::string>; // values as JSON, by the names of the variables
    template <class T> KeptFact(std::string name, T& fact)
        : IsForgotten(fact), Name(std::move(name)), Type(TypeOf<T>()), Variable(&fact) {
        Register();
    }
    ~KeptFact();
    KeptFact(const KeptFact&) = delete;
    KeptFact& operator=(const KeptFact&) = delete;
    static Texts Capture();
    static void Restore(Texts saved); // a variable that is missing in an older save keeps its initial value

private:
    const MatchFacts IsForgotten;
    const std::string Name;
    const TypeInfo& Type;
    void* const Variable;
    void Register(); // also loads the saved value, because the object may be created after the match was restored
    void LoadSavedValue() const;
};

#define KEPT_FACT(Name, ...)                                                                                                     \
    decltype(Name) Name{__VA_ARGS__};                                                                                            \
    static const KeptFact Name##IsKept { #Name, Name }
