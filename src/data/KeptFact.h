// A fact of the match that must also be there after the game was closed. It is saved with the match, under a name that no other
// has, and the next match does not know it:
//
//   float m_Daring = 1;
//   const KeptFact DaringIsKept{"Daring", m_Daring};   // after a member
//   KEPT_FACT(is25PercentUsed);                        // in the sources of the blackboard's chapters
#pragma once
#include "data/Facts.h"
#include "platform/core/Describe.h"

class KeptFact {
public:
    using Texts = std::map<std::string, std::string>; // by name, as JSON
    template <class T> KeptFact(std::string name, T& fact)
        : IsForgotten(fact), Name(std::move(name)), Type(TypeOf<T>()), Fact(&fact) {
        Begin();
    }
    ~KeptFact();
    KeptFact(const KeptFact&) = delete;
    KeptFact& operator=(const KeptFact&) = delete;
    static Texts Now();
    static void TakeUp(Texts saved); // what an older save lacks stays as at first

private:
    const MatchFacts IsForgotten;
    const std::string Name;
    const TypeInfo& Type;
    void* const Fact;
    void Begin(); // with what is saved, where its owner is made only after the match has gone on
    void Read() const;
};

#define KEPT_FACT(Name, ...)                                                                                                     \
    decltype(Name) Name{__VA_ARGS__};                                                                                            \
    static const KeptFact Name##IsKept { #Name, Name }
