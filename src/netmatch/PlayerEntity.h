// A cricketer of the match between two devices. On the master he is in one state at a time, which moves him; the other device
// sees where he is and what he does.
#pragma once
#include "netmatch/PlayerRecords.h"
#include "platform/maths/Maths.h"

namespace tAvmo::CricketGame::Entities {
class PlayerEntity;

namespace States {
class PlayerEntityState {
public:
    explicit PlayerEntityState(PlayerEntity& player, float durationSeconds = std::numeric_limits<float>::infinity())
        : m_PlayerEntity(player), m_DurationSeconds(durationSeconds) {}
    PlayerEntityState(const PlayerEntityState&) = delete;
    virtual ~PlayerEntityState() = default;
    virtual void OnEnter() {}
    virtual void OnTick(float deltaTime) { m_ElapsedSeconds += deltaTime; }
    virtual void OnExit() {}
    float DurationLerp() const { return m_ElapsedSeconds / m_DurationSeconds; }

protected:
    bool HasJustEnded(); // answers yes once
    PlayerEntity& m_PlayerEntity;
    float m_DurationSeconds, m_ElapsedSeconds = 0;

private:
    bool HasEnded = false;
};
} // namespace States

class PlayerEntity : public Behaviour {
public:
    Data::PlayerData PlayerData;
    Data::PlayerAttributes PlayerAttributes;
    bool m_Bats = false; // one of the two with a bat

    template <class T, class... A> void ChangeStateTo(A&&... arguments) {
        ChangeStateTo(std::make_shared<T>(*this, std::forward<A>(arguments)...), T::Name, T::Type);
    }
    template <class T> std::shared_ptr<T> StateAs() const { return std::dynamic_pointer_cast<T>(CurrentState); }
    void OnTick(float dt);
    void ResetTransform(Vec3 position, Vec3 direction); // the other device does not see him glide there
    void Face(Vec3 direction);
    void ShouldShowAnimation(const std::string& move, float meetsIn = -1); // on both devices; a stroke meets the ball so soon
    Vec3 Position() const { return Object().Position(); }
    Vec3 BallAttachPosition() const;
    std::string CurrentStateName = "<none>";

protected:
    void Awake() override;
    void OnDestroy() override;

private:
    void BecomeSomebody();
    void ChangePlayerType(Data::PlayerType type);
    void RPC_ReplicateAnimation(const std::string& move, float meetsIn);
    void ChangeStateTo(std::shared_ptr<States::PlayerEntityState> state, const char* name, Data::PlayerType type);
    std::shared_ptr<States::PlayerEntityState> CurrentState;
};
} // namespace tAvmo::CricketGame::Entities
