#pragma once
#include "match/CInGameFSM.h"

// Between two balls: what happened is shown, counted and celebrated.
class CBeforeResetForNextBall : public CInGameState {
public:
    enum class eBeforeBallState { // the class of the ball
        None, Normal, WideBall, WideBallWithFreeHit, WideBallWithFreeHitBye, WideBallWithFourHitFreeHit, WideBallWithRunOut,
        WideBallWithFour, NoBall, DeadBall, DeadBallWithFreeHit, OneRun, TwoRun, ThreeRun, FourHit, SixHit,
        NoBallWithFourFreeHit, NoBallWithFourFreeHitBye, NoBallWithSixWithFreeHit, NoBallWithRunOutFreeHit, NoBallWithCaught,
        WicketLBW, WicketCaught, WicketBowled, WicketNotOut, WicketStumping, WicketRunOut, NetsNormal, NetsDead, NetsNoBall,
        NetsWideBall, NormalBallByeRun, WideBallByeRun, NoBallByeRun, WideBallWithStumping, WideBallWithStumpingHatrick,
        WicketLBWHatrick, WicketCaughtHatrick, WicketBowledHatrick, WicketStumpingHatrick, ThirdUmpire
    };
    eBeforeBallState m_BallState = eBeforeBallState::Normal;
    void Initialize() override { m_stateEvent = StateEvents::BeforeResetForNextBall; }
};
