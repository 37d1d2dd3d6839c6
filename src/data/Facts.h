// Resets variables to their initial values before the next ball or before the next match. Declare each such variable with one of
// these macros or objects; nothing else is needed:
//
//   BALL_FACT(WicketType, EWicketType::NOT_OUT);                     // defines a variable of `CGameSettings`
//   MATCH_FACT(IsMatchCompleted);
//   const MatchFacts ResetForEachMatch{m_ifieldsetID, m_matchdata};
//
// Declare a `MatchFacts` object after the members or static variables that it resets, because it copies their initial values.
#pragma once

class LastingFacts {
public:
    enum class Until { NextBall, NextMatch };
    static void ForgetBall();
    static void ForgetMatch(); // also resets everything that `ResetForNextBall` resets
    class Unchanged { // while such an object exists, all these variables may change; its destructor restores their old values
    public:
        Unchanged();
        ~Unchanged();
        Unchanged(const Unchanged&) = delete;
        Unchanged& operator=(const Unchanged&) = delete;

    private:
        std::vector<std::function<void()>> PutBack;
    };
    LastingFacts(const LastingFacts&) = delete;
    LastingFacts& operator=(const LastingFacts&) = delete;

protected:
    LastingFacts(Until end, std::function<void()> forget, std::function<std::function<void()>()> keep);
    ~LastingFacts();

private:
    const Until End;
    const std::function<void()> Forget;
    const std::function<std::function<void()>()> Keep; // returns a function that restores the present values
};
template <LastingFacts::Until Last> class FactsUntil : public LastingFacts {
public:
    template <class... T> explicit FactsUntil(T&... facts)
        : LastingFacts(Last, As(facts...), [&facts...] { return As(facts...); }) {}

private:
    template <class... T> static std::function<void()> As(T&... facts) {
        return [&facts..., now = std::tuple<T...>(facts...)] { std::tie(facts...) = now; };
    }
};
using BallFacts = FactsUntil<LastingFacts::Until::NextBall>;
using MatchFacts = FactsUntil<LastingFacts::Until::NextMatch>;

#define BALL_FACT(Name, ...)                                                                                                     \
    decltype(Name) Name{__VA_ARGS__};                                                                                            \
    static const BallFacts Name##IsForgotten { Name }
#define MATCH_FACT(Name, ...)                                                                                                    \
    decltype(Name) Name{__VA_ARGS__};                                                                                            \
    static const MatchFacts Name##IsForgotten { Name }
