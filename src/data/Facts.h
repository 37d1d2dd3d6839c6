// Resets variables to their initial values before the next ball or before the next match. Declare each such variable with one of
// these macros or objects; nothing else is needed:
//
//   BALL_FACT(WicketType, EWicketType::NOT_OUT);                     // defines a variable of `CGameSettings`
//   MATCH_FACT(IsMatchCompleted);
//   const MatchFacts ResetForEachMatch{m_ifieldsetID, m_matchdata};
//
// Declare a `MatchFacts` object after the members or static variables that it resets, because it copies their initial values.
#pragma once

class ResettableFacts {
public:
    enum class Until { NextBall, NextMatch };
    static void ResetForNextBall();
    static void ResetForNextMatch(); // also resets everything that `ResetForNextBall` resets
    class ScopedBackup { // while such an object exists, all these variables may change; its destructor restores their old values
    public:
        ScopedBackup();
        ~ScopedBackup();
        ScopedBackup(const ScopedBackup&) = delete;
        ScopedBackup& operator=(const ScopedBackup&) = delete;

    private:
        std::vector<std::function<void()>> RestoreFunctions;
    };
    ResettableFacts(const ResettableFacts&) = delete;
    ResettableFacts& operator=(const ResettableFacts&) = delete;

protected:
    ResettableFacts(Until end, std::function<void()> forget, std::function<std::function<void()>()> keep);
    ~ResettableFacts();

private:
    const Until ResetBefore;
    const std::function<void()> Reset;
    const std::function<std::function<void()>()> Backup; // returns a function that restores the present values
};
template <ResettableFacts::Until Last> class FactsUntil : public ResettableFacts {
public:
    template <class... T> explicit FactsUntil(T&... facts)
        : ResettableFacts(Last, MakeRestorer(facts...), [&facts...] { return MakeRestorer(facts...); }) {}

private:
    template <class... T> static std::function<void()> MakeRestorer(T&... facts) {
        return [&facts..., now = std::tuple<T...>(facts...)] { std::tie(facts...) = now; };
    }
};
using BallFacts = FactsUntil<ResettableFacts::Until::NextBall>;
using MatchFacts = FactsUntil<ResettableFacts::Until::NextMatch>;

#define BALL_FACT(Name, ...)                                                                                                     \
    decltype(Name) Name{__VA_ARGS__};                                                                                            \
    static const BallFacts Name##IsForgotten { Name }
#define MATCH_FACT(Name, ...)                                                                                                    \
    decltype(Name) Name{__VA_ARGS__};                                                                                            \
    static const MatchFacts Name##IsForgotten { Name }
