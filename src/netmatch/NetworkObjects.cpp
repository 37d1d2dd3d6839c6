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
constexpr std::array Kinds{"ball_entity", "batsman_multiplayer_generic", "yellow_player"};
constexpr size_t FieldsOfEach = 6, MostObjects = 40;
// The number of balls is sent like an object with this id; real objects have ids from 1.
constexpr int CountOfBalls = 0;
constexpr Vec3 OutOfSight(0, -9, 0);
} // namespace

Ref<NetworkObjects> NetworkObjects::Instance;

void NetworkObjects::Awake() {
    using enum RemoteCalls::By;
    Instance = this;
    RemoteCalls::Receive(this, Master, "RPC_Create", &NetworkObjects::RPC_Create);
    RemoteCalls::Receive(this, Master, "RPC_Destroy", &NetworkObjects::RPC_Destroy);
    Service<Relay>().LatestReceived.Add(Ref<Behaviour>(this), [this](const RelayValues& seen) { Take(seen); });
}

Ref<SceneObject> NetworkObjects::Create(const std::string& what, Vec3 place, int player) {
    PhotonUtils::AssertIsMaster();
    const int id = Last + 1;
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
    Last = 0;
    ToCome.clear();
}
void NetworkObjects::OnceSeen(std::function<void()> call) {
    if (Service<Relay>().IsMaster()) return call();
    ToCome.push_back({{}, std::move(call)});
}
Ref<SceneObject> NetworkObjects::Find(int id) const {
    const auto found = Objects.find(id);
    return found == Objects.end() || !found->second ? Ref<SceneObject>() : Ref<SceneObject>(&found->second->Object());
}

void NetworkObjects::RPC_Create(const std::string& what, int id, Vec3 place, int player) {
    const bool isKnown = std::ranges::find(Kinds, what) != Kinds.end();
    if (!isKnown || id != Last + 1 || Objects.size() >= MostObjects)
        return DebugUtils::Warning("An object that cannot be: " + what.substr(0, 60));
    Last = id;
    const auto made = Instantiate(*Load<SceneObject>("NetMatch/" + what), &Object());
    // On the other device, the object stays out of sight until its first position arrives.
    made->SetPosition(Service<Relay>().IsMaster() ? place : OutOfSight);
    const auto object = made->Get<NetworkObject>();
    object->Id = id;
    object->Player = player;
    Objects[id] = object;
    object->Made();
}
void NetworkObjects::RPC_Destroy(int id) {
    if (const auto object = Find(id)) Destroy(object);
    Objects.erase(id);
}

void NetworkObjects::LateUpdate() {
    if (Objects.empty() || Service<Relay>().State() != RelayState::InRoom) return;
    if (Service<Relay>().IsMaster())
        Show();
    else
        Follow();
}

void NetworkObjects::Show() const {
    RelayValues seen{{static_cast<float>(Time::Now())}, {CountOfBalls}, {Balls}, {0.0f}, {0.0f}, {0.0f}, {0.0f}};
    for (const auto& [id, object] : Objects) {
        if (!object) continue;
        const Vec3 place = object->Object().Position();
        for (RelayValue value : {RelayValue{id}, RelayValue{object->Jumps}, RelayValue{place.x}, RelayValue{place.y},
                                 RelayValue{place.z}, RelayValue{ToEuler(object->Object().Rotation()).y}})
            seen.push_back(std::move(value));
    }
    Service<Relay>().SendLatest(std::move(seen));
}

void NetworkObjects::Take(const RelayValues& seen) {
    float at = 0;
    if (Service<Relay>().IsMaster() || seen.size() % FieldsOfEach != 1 || !RelayFields::Read(seen[0], at)) return;
    for (size_t i = 1; i < seen.size(); i += FieldsOfEach) {
        int id = 0;
        NetworkObject::Moment moment{at};
        if (!RelayFields::Read(seen[i], id) || !RelayFields::Read(seen[i + 1], moment.Jumps) ||
            !RelayFields::Read(seen[i + 2], moment.Place.x) || !RelayFields::Read(seen[i + 3], moment.Place.y) ||
            !RelayFields::Read(seen[i + 4], moment.Place.z) || !RelayFields::Read(seen[i + 5], moment.Turn))
            return;
        if (id == CountOfBalls && std::exchange(Balls, moment.Jumps) != moment.Jumps)
            ToCome.push_back({at, [] { FindFirst<CameraSystem>()->OnNewBall(); }});
        const auto object = Objects.find(id);
        if (object == Objects.end() || !object->second) continue;
        auto& way = object->second->Way;
        // time has gone back: another device is the master now, with another clock
        if (!way.empty() && at <= way.back().At) way.clear();
        way.push_back(moment);
        if (way.size() > 60) way.pop_front();
    }
    Newest = at;
    for (auto& awaited : ToCome)
        if (!awaited.At) awaited.At = at;
}

void NetworkObjects::Follow() {
    const float behind = Newest - Delay - (Playing += Time::Delta());
    Playing +=
        // Clocks drift and packets arrive irregularly: small errors are corrected smoothly, large ones at once.
        std::abs(behind) > 0.5f ? behind : behind * std::min(1.0f, 4 * Time::Delta());
    while (!ToCome.empty() && ToCome.front().At && (*ToCome.front().At <= Playing || *ToCome.front().At > Newest)) {
        const auto call = std::move(ToCome.front().Call);
        ToCome.pop_front();
        call();
    }
    for (const auto& [id, object] : Objects) {
        if (!object || object->Way.empty() || object->Way.front().At > Playing) continue;
        auto& way = object->Way;
        while (way.size() > 1 && way[1].At <= Playing) way.pop_front();
        const auto &from = way.front(), &to = way.size() > 1 ? way[1] : from;
        const bool glides = to.At > from.At && to.Jumps == from.Jumps;
        const float part = glides ? std::clamp((Playing - from.At) / (to.At - from.At), 0.0f, 1.0f) : 0;
        object->Object().SetPosition(Lerp(from.Place, to.Place, part));
        object->Object().SetRotation(Slerp(FromEuler({0, from.Turn, 0}), FromEuler({0, to.Turn, 0}), part));
    }
}
} // namespace tAvmo::CricketGame
