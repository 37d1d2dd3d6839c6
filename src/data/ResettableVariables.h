// Resets variables to their initial values before the next ball or before the next match. Declare each such variable with one of
// these macros or objects; nothing else is needed:
//
//   PER_BALL_VARIABLE(WicketType, EWicketType::NOT_OUT);                     // defines a variable of `CGameSettings`
//   PER_MATCH_VARIABLE(IsMatchCompleted);
//   const PerMatchVariables ResetForEachMatch{m_ifieldsetID, m_matchdata};
//
// Declare a `PerMatchVariables` object after the members or static variables that it resets, because it copies their initial
// values.
#pragma once

class ResettableVariables {
public:
    enum class ResetInterval { EveryBall, EveryMatch };
    static void ResetForNextBall();
    static void ResetForNextMatch(); // also resets everything that `ResetForNextBall` resets
    class ScopedVariablesBackup {    // stores the values of all resettable variables, and restores them when it is destroyed
    public:
        ScopedVariablesBackup();
        ~ScopedVariablesBackup();
        ScopedVariablesBackup(const ScopedVariablesBackup&) = delete;
        ScopedVariablesBackup& operator=(const ScopedVariablesBackup&) = delete;

    private:
        std::vector<std::function<void()>> RestoreFunctions;
    };
    ResettableVariables(const ResettableVariables&) = delete;
    ResettableVariables& operator=(const ResettableVariables&) = delete;

protected:
    ResettableVariables(ResetInterval interval, std::function<void()> reset, std::function<std::function<void()>()> capture);
    ~ResettableVariables();

private:
    const ResetInterval Interval;
    const std::function<void()> Reset;
    const std::function<std::function<void()>()> CaptureValues; // stores the values and returns a function that restores them
};
template <ResettableVariables::ResetInterval Every> class VariablesResetEvery : public ResettableVariables {
public:
    template <class... T> explicit VariablesResetEvery(T&... variables)
        : ResettableVariables(Every, MakeRestorer(variables...), [&variables...] { return MakeRestorer(variables...); }) {}

private:
    template <class... T> static std::function<void()> MakeRestorer(T&... variables) {
        return [&variables..., now = std::tuple<T...>(variables...)] { std::tie(variables...) = now; };
    }
};
using PerBallVariables = VariablesResetEvery<ResettableVariables::ResetInterval::EveryBall>;
using PerMatchVariables = VariablesResetEvery<ResettableVariables::ResetInterval::EveryMatch>;

#define PER_BALL_VARIABLE(Name, ...)                                                                                             \
    decltype(Name) Name{__VA_ARGS__};                                                                                            \
    static const PerBallVariables Name##IsReset { Name }
#define PER_MATCH_VARIABLE(Name, ...)                                                                                            \
    decltype(Name) Name{__VA_ARGS__};                                                                                            \
    static const PerMatchVariables Name##IsReset { Name }
