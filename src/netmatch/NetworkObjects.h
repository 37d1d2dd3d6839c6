// Objects that both devices have: the master makes and moves them, the other device shows them a moment later.
#pragma once
#include "netmatch/RemoteCalls.h"
#include <deque>

namespace tAvmo::CricketGame {
class NetworkObject : public Behaviour {
public:
    int Id = 0;                                                                   // the same on both devices
    int Player = 0;                                                               // who it is
    Listeners<> Made;                                                             // once it knows both
    void Teleport() { ++Jumps; }                                                  // the other device is not to glide there
    template <class... A> void Call(const char* name, const A&... values) const { // on both devices, by the master
        RemoteCalls::Call(RelayTarget::All, name, Id, values...);
    }

private:
    friend class NetworkObjects;
    struct Moment {
        float At = 0;
        int Jumps = 0;
        Vec3 Place{0};
        float Turn = 0;
    };
    int Jumps = 0;
    std::deque<Moment> Way;
};

class NetworkObjects : public Behaviour {
public:
    static Ref<NetworkObjects> Instance;
    Ref<SceneObject> Create(const std::string& what, Vec3 place, int player = 0); // on the master
    void Remove(Ref<SceneObject> object);                                         // on the master
    void Clear();                                                                 // on this device alone: a match begins or ends
    void OnceSeen(std::function<void()> call); // follows from what the master said: on the other device as late as the picture
    void BeginBall() { ++Balls; }              // on the master: the view changes with the picture, however late it is told
    Ref<SceneObject> Find(int id) const;
    template <class T> Ref<T> Find(int id) const {
        const auto object = Find(id);
        return object ? object->Get<T>() : Ref<T>();
    }
    template <class T, class... A> void Receive(const char* name, void (T::*call)(A...)) { // for whichever object is meant
        RemoteCalls::Bind(name, this, RemoteCalls::By::Master, [this, call](const RelayValues& given) {
            int id = 0;
            std::tuple<std::decay_t<A>...> values;
            const bool fits = std::apply([&](auto&... each) { return RelayFields::ReadAll(given, id, each...); }, values);
            if (const auto object = fits ? Find<T>(id) : Ref<T>())
                std::apply([&](auto&... each) { ((*object).*call)(each...); }, values);
            return fits;
        });
    }

protected:
    void Awake() override;
    void LateUpdate() override;

private:
    static constexpr float Delay = 0.1f; // seconds that the other device lags behind, so that it always knows what comes next
    void RPC_Create(const std::string& what, int id, Vec3 place, int player);
    void RPC_Destroy(int id);
    void Show() const;
    void Take(const RelayValues& seen);
    void Follow();
    struct Awaited {
        std::optional<float> At; // in the master's time, once it is known
        std::function<void()> Call;
    };
    std::deque<Awaited> ToCome;
    std::map<int, Ref<NetworkObject>> Objects;
    int Last = 0, Balls = 0;
    float Newest = 0, Playing = 0; // in the master's time
};
} // namespace tAvmo::CricketGame
