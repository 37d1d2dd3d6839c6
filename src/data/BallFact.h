// For the sources of the blackboard's chapters: what everybody forgets between two balls. Such a fact is defined with BALL_FACT
// and its value at rest; that is all it takes.
//
//   BALL_FACT(ScoreScored);
//   BALL_FACT(WicketType, EWicketType::NOT_OUT);
#pragma once

class BallFact {
public:
    explicit BallFact(void (*forget)());
    static void ForgetAll();
};

#define BALL_FACT(Name, ...)                                                                                                     \
    decltype(Name) Name{__VA_ARGS__};                                                                                            \
    static const BallFact Name##IsForgotten([] { Name = decltype(Name){__VA_ARGS__}; })
