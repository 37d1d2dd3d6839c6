// Keeps the cricketers of an online match in the same positions on both devices. The device that is not the master simulates all
// cricketers itself, and gradually moves them towards their positions on the master device.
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
    // Returns the striker's x on the master device, if a position has arrived lately.
    std::optional<float> StrikerXOnMaster(const CBatsman& striker) const;

private:
    struct PlayerTransform {
        Vec3 Position;
        float Yaw; // the direction in which the cricketer looks, in degrees
    };
    // `RemainingPositionCorrections`: how far each cricketer still has to be moved on this device to reach his position on the
    // master device. Both maps have player ids as keys, negative ones for batsmen.
    std::map<int, PlayerTransform> PositionsOnMaster, RemainingPositionCorrections;
    // By player id: the position at which the cricketer stands, and for how many seconds.
    std::map<int, std::pair<Vec3, float>> StandingTimes;
    float SecondsSincePositionsReceived = 0, SecondsSincePositionsSent = 0;
    bool HasNewPositionsFromMaster = false;
    void ReceivePositions(const RelayValues& values);
};
