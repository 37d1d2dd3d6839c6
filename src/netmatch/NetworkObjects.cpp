#include "netmatch/NetworkObjects.h"

#include "foundation/DebugUtils.h"
#include "netmatch/CameraSystem.h"
#include "netmatch/CustomProperties.h"
#include "platform/assets/Assets.h"
#include "platform/core/Describe.h"
#include "platform/services/Service.h"

namespace tAvmo::CricketGame {
DESCRIBE(NetworkObject)
DESCRIBE(NetworkObjects)

namespace {
constexpr std::array AllowedPrefabs{"ball_entity", "batsman_multiplayer_generic", "yellow_player"};
constexpr size_t SnapshotValuesPerObject = 6, MaxNetworkObjects = 40;
// A snapshot's entry with this id describes no object: it contains `BallCount`. Ids of objects start at 1.
constexpr int BallCountSnapshotId = 0;
constexpr Vec3 PositionBeforeFirstSnapshot(0, -999, 0);
} // namespace

Ref<NetworkObjects> NetworkObjects::Instance;

void NetworkObjects::Awake() {
    using enum RemoteCalls::AllowedCaller;
    Instance = this;
    RemoteCalls::BindMethod(this, Master, "RPC_Create", &NetworkObjects::RPC_Create);
    RemoteCalls::BindMethod(this, Master, "RPC_Destroy", &NetworkObjects::RPC_Destroy);
    Service<Relay>().LatestReceived.Add(Ref<Behaviour>(this), [this](const RelayValues& seen) { ReceiveSnapshot(seen); });
}

Ref<SceneObject> NetworkObjects::Create(const std::string& what, Vec3 place, int player) {
    PhotonUtils::AssertIsMaster();
    const int id = LastNetworkObjectId + 1;
    RemoteCalls::Call(RelayTarget::All, "RPC_Create", what, id, place, player);
    return Find(id);
}
void NetworkObjects::Remove(Ref<SceneObject> object) {
    PhotonUtils::AssertIsMaster();
    if (object) RemoteCalls::Call(RelayTarget::All, "RPC_Destroy", object->Get<NetworkObject>()->Id);
}
void NetworkObjects::Clear() {
    for (const auto& [id, object] : std::exchange(Objects, {}))
        if (object) Destroy(Ref<SceneObject>(&object->Object()));
    LastNetworkObjectId = 0;
    DelayedCalls.clear();
}
void NetworkObjects::CallAfterInterpolationDelay(std::function<void()> call) {
    if (Service<Relay>().IsMaster()) return call();
    DelayedCalls.push_back({{}, std::move(call)});
}
Ref<SceneObject> NetworkObjects::Find(int id) const {
    const auto found = Objects.find(id);
    return found == Objects.end() || !found->second ? Ref<SceneObject>() : Ref<SceneObject>(&found->second->Object());
}

void NetworkObjects::RPC_Create(const std::string& what, int id, Vec3 place, int player) {
    const bool isKnown = std::ranges::find(AllowedPrefabs, what) != AllowedPrefabs.end();
    if (!isKnown || id != LastNetworkObjectId + 1 || Objects.size() >= MaxNetworkObjects)
        return DebugUtils::Warning("An object that cannot be: " + what.substr(0, 60));
    LastNetworkObjectId = id;
    const auto made = Instantiate(*Load<SceneObject>("NetMatch/" + what), &Object());
    // On the other device, the object stays out of sight until its first position arrives.
    made->SetPosition(Service<Relay>().IsMaster() ? place : PositionBeforeFirstSnapshot);
    const auto object = made->Get<NetworkObject>();
    object->Id = id;
    object->PlayerId = player;
    Objects[id] = object;
    object->Initialised();
}
void NetworkObjects::RPC_Destroy(int id) {
    if (const auto object = Find(id)) Destroy(object);
    Objects.erase(id);
}

void NetworkObjects::LateUpdate() {
    if (Objects.empty() || Service<Relay>().State() != RelayState::InRoom) return;
    if (Service<Relay>().IsMaster())
        SendSnapshot();
    else
        InterpolateSnapshots();
}

void NetworkObjects::SendSnapshot() const {
    RelayValues seen{{static_cast<float>(Time::Now())}, {BallCountSnapshotId}, {BallCount}, {0.0f}, {0.0f}, {0.0f}, {0.0f}};
    for (const auto& [id, object] : Objects) {
        if (!object) continue;
        const Vec3 place = object->Object().Position();
        for (RelayValue value : {RelayValue{id}, RelayValue{object->TeleportCount}, RelayValue{place.x}, RelayValue{place.y},
                                 RelayValue{place.z}, RelayValue{ToEuler(object->Object().Rotation()).y}})
            seen.push_back(std::move(value));
    }
    Service<Relay>().SendLatest(std::move(seen));
}

void NetworkObjects::ReceiveSnapshot(const RelayValues& seen) {
    float at = 0;
    if (Service<Relay>().IsMaster() || seen.size() % SnapshotValuesPerObject != 1 || !RelayFields::Read(seen[0], at)) return;
    for (size_t i = 1; i < seen.size(); i += SnapshotValuesPerObject) {
        int id = 0;
        NetworkObject::Snapshot moment{at};
        if (!RelayFields::Read(seen[i], id) || !RelayFields::Read(seen[i + 1], moment.TeleportCount) ||
            !RelayFields::Read(seen[i + 2], moment.Position.x) || !RelayFields::Read(seen[i + 3], moment.Position.y) ||
            !RelayFields::Read(seen[i + 4], moment.Position.z) || !RelayFields::Read(seen[i + 5], moment.Yaw))
            return;
        if (id == BallCountSnapshotId && std::exchange(BallCount, moment.TeleportCount) != moment.TeleportCount)
            DelayedCalls.push_back({at, [] { FindFirstInScenes<CameraSystem>()->OnNewBall(); }});
        const auto object = Objects.find(id);
        if (object == Objects.end() || !object->second) continue;
        auto& way = object->second->Snapshots;
        // Positions with an older time can only come from a new master device, whose clock is different.
        if (!way.empty() && at <= way.back().SnapshotTime) way.clear();
        way.push_back(moment);
        if (way.size() > 60) way.pop_front();
    }
    NewestSnapshotTime = at;
    for (auto& awaited : DelayedCalls)
        if (!awaited.DueTimeOnMaster) awaited.DueTimeOnMaster = at;
}

void NetworkObjects::InterpolateSnapshots() {
    const float behind = NewestSnapshotTime - InterpolationDelay - (ShownSnapshotTime += Time::Delta());
    // Clocks drift and packets arrive irregularly: small errors are corrected smoothly, large ones at once.
    ShownSnapshotTime += std::abs(behind) > 0.5f ? behind : behind * std::min(1.0f, 4 * Time::Delta());
    while (!DelayedCalls.empty() && DelayedCalls.front().DueTimeOnMaster &&
           (*DelayedCalls.front().DueTimeOnMaster <= ShownSnapshotTime ||
            *DelayedCalls.front().DueTimeOnMaster > NewestSnapshotTime)) {
        const auto call = std::move(DelayedCalls.front().Call);
        DelayedCalls.pop_front();
        call();
    }
    for (const auto& [id, object] : Objects) {
        if (!object || object->Snapshots.empty() || object->Snapshots.front().SnapshotTime > ShownSnapshotTime) continue;
        auto& way = object->Snapshots;
        while (way.size() > 1 && way[1].SnapshotTime <= ShownSnapshotTime) way.pop_front();
        const auto &from = way.front(), &to = way.size() > 1 ? way[1] : from;
        const bool glides = to.SnapshotTime > from.SnapshotTime && to.TeleportCount == from.TeleportCount;
        const float part =
            glides ? std::clamp((ShownSnapshotTime - from.SnapshotTime) / (to.SnapshotTime - from.SnapshotTime), 0.0f, 1.0f) : 0;
        object->Object().SetPosition(Lerp(from.Position, to.Position, part));
        object->Object().SetRotation(Slerp(FromEuler({0, from.Yaw, 0}), FromEuler({0, to.Yaw, 0}), part));
    }
}
} // namespace tAvmo::CricketGame
