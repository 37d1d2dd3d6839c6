// Objects that exist on both devices. The master device creates and moves them; the other device shows their movements slightly
// later.
#pragma once
#include "netmatch/RemoteCalls.h"
#include <deque>

namespace tAvmo::CricketGame {
class NetworkObject : public Behaviour {
public:
    int Id = 0;              // the same on both devices
    int PlayerId = 0;        // the cricketer's id in the tables of players; 0 for the ball
    Listeners<> Initialised; // fired once `Id` and `PlayerId` are set
    // Call this before the object jumps to another position, so that the other device does not show it gliding there.
    void MarkTeleport() { ++TeleportCount; }
    // Calls a function of this object on both devices. Only the master device may use it.
    template <class... A> void Call(const char* name, const A&... values) const {
        RemoteCalls::Call(RelayTarget::All, name, Id, values...);
    }

private:
    friend class NetworkObjects;
    struct Snapshot {
        float SnapshotTime = 0;
        int TeleportCount = 0;
        Vec3 Position{0};
        float Yaw = 0;
    };
    int TeleportCount = 0;
    std::deque<Snapshot> Snapshots;
};

class NetworkObjects : public Behaviour {
public:
    static Ref<NetworkObjects> Instance;
    Ref<SceneObject> Create(const std::string& what, Vec3 place, int player = 0); // may only be called on the master device
    void Remove(Ref<SceneObject> object);                                         // may only be called on the master device
    // Removes all objects on this device alone, when a match begins or ends.
    void Clear();
    // The device that is not the master shows all movements slightly late. There, the call is delayed by the same time, so that
    // sounds and animations match the movements. On the master device, the function is called at once.
    void CallAfterInterpolationDelay(std::function<void()> call);
    // May only be called on the master device. The count is sent along with the positions, so that the other device moves the
    // camera back exactly when it shows the new ball.
    void CountNewBall() { ++BallCount; }
    Ref<SceneObject> Find(int id) const;
    template <class T> Ref<T> Find(int id) const {
        const auto object = Find(id);
        return object ? object->Get<T>() : Ref<T>();
    }
    // Binds a message to a member function of the object whose id the message contains.
    template <class T, class... A> void BindMethod(const char* name, void (T::*call)(A...)) {
        RemoteCalls::Bind(name, this, RemoteCalls::AllowedCaller::Master, [this, call](const RelayValues& given) {
            const auto values = RelayFields::ReadArguments<int, A...>(given);
            const auto callObject = [&](int id, const auto&... each) {
                if (const auto object = Find<T>(id)) ((*object).*call)(each...);
            };
            if (values) std::apply(callObject, *values);
            return values.has_value();
        });
    }

protected:
    void Awake() override;
    void LateUpdate() override;

private:
    // Seconds by which the other device shows movements late. This gives the next position time to arrive, so that the device can
    // interpolate between two positions.
    static constexpr float InterpolationDelay = 0.1f;
    void RPC_Create(const std::string& what, int id, Vec3 place, int player);
    void RPC_Destroy(int id);
    void SendSnapshot() const;
    void ReceiveSnapshot(const RelayValues& seen);
    void InterpolateSnapshots();
    struct DelayedCall {
        std::optional<float>
            DueTimeOnMaster; // master device's time at which to call; empty until the next positions have arrived
        std::function<void()> Call;
    };
    std::deque<DelayedCall> DelayedCalls;
    std::map<int, Ref<NetworkObject>> Objects;
    int LastNetworkObjectId = 0, BallCount = 0;
    // By the master device's clock: the time of the newest positions received, and the time whose positions are being shown.
    float NewestSnapshotTime = 0, ShownSnapshotTime = 0;
};
} // namespace tAvmo::CricketGame
