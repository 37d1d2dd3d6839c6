// The people of an online match, as the master's device sees them: here each plays on by himself, and is gently brought to where
// he is there.
#pragma once
#include "platform/services/Relay.h"

class CBatsman;
class CGameModuleHandler;

class FieldMirror {
public:
    void Listen(Ref<Behaviour> owner);
    void Turn(CGameModuleHandler& hub, float seconds); // once a frame, after everybody has moved
    void Step(CGameModuleHandler& hub, float seconds); // in each fixed step, as people run: else they would be drawn in jerks
    std::optional<float> AlongCrease(const CBatsman& striker) const; // where he stands there before he strikes: x, if it is known

private:
    struct Place {
        Vec3 At;
        float Turn; // degrees
    };
    std::map<int, Place> Shown,
        Away; // by the player's id, a batsman's below 0: where he was there, and how far from that he is here
    std::map<int, std::pair<Vec3, float>> Stood; // on this device: where, and for how many seconds
    float Age = 0, SinceSent = 0;
    bool IsNew = false;
    void Take(const RelayValues& values);
};
