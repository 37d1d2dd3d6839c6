// The people and the ball of an online match, as the master's device sees them: the other one's own play is drawn towards it.
#pragma once
#include "platform/services/Relay.h"

class CGameModuleHandler;

class FieldMirror {
public:
    void Listen(Ref<Behaviour> owner);
    void Turn(CGameModuleHandler& hub, float seconds); // once a frame, after everybody has moved

private:
    struct Place {
        Vec3 At;
        float Turn; // degrees
    };
    std::map<int, Place> Shown; // by the player's id, a batsman's below that of the ball
    float Age = 0, SinceSent = 0;
    void Take(const RelayValues& values);
};
