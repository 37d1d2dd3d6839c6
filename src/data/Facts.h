// What everybody forgets between two balls, or when another match begins: it is again what it was at first. Such a fact says so
// where it is defined; that is all it takes.
//
//   BALL_FACT(WicketType, EWicketType::NOT_OUT);              // in the sources of the blackboard's chapters
//   MATCH_FACT(IsMatchCompleted);
//   const MatchFacts OfThisMatch{m_ifieldsetID, m_matchdata}; // after members, or after the statics of a source or a function
#pragma once

class LastingFacts {
public:
    enum class Until { NextBall, NextMatch };
    static void ForgetBall();
    static void ForgetMatch(); // and its balls
    class Unchanged {          // as long as it lives all of them may change, and in the end they are as they were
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
    const std::function<std::function<void()>()> Keep; // the answer puts them back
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
