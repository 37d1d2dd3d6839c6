#pragma once
#include "foundation/CObjectBehaviour.h"

struct BallDataInputsForMultiplayer;

class MatchMakingController : public CObjectBehaviour { // finds an opponent for an online match
public:
    static std::function<void(const BallDataInputsForMultiplayer&)>
        OnBallInputReceived; // the ball as the room's master booked it
};
