// Keeps the cricketers of an online match in the same positions on both devices. The device that is not the master moves all of
// them by itself, and gently corrects them towards the master device's positions.
#pragma once
#include "platform/services/Relay.h"

class CBatsman;
class CGameModuleHandler;

class PlayerPositionSync {
public:
    void Listen(Ref<Behaviour> owner);
    // Called once per frame, after all cricketers have moved.
    void SendPositions(CGameModuleHandler& hub, float seconds);
    // Called in every fixed step, like the cricketers' own movement: otherwise they would move in jerks.
    void CorrectPositions(CGameModuleHandler& hub, float seconds);
    // Returns the striker's x on the master device before the shot, if it is known.
    std::optional<float> StrikerXOnMaster(const CBatsman& striker) const;

private:
    struct PlayerTransform {
        Vec3 Position;
        float Yaw; // the direction in which the cricketer looks, in degrees
    };
    // `PositionOffsets`: each cricketer's distance on this device from his position on the master device. Both maps have player
    // ids as keys, negative for batsmen.
    std::map<int, PlayerTransform> PositionsOnMaster, PositionOffsets;
    // each cricketer's position, and for how many seconds he has stood there
    std::map<int, std::pair<Vec3, float>> StandingTimes;
    float SecondsSinceReceived = 0, SecondsSinceSent = 0;
    bool HasNewPositions = false;
    void ReceivePositions(const RelayValues& values);
};
