// A cricketer in the one-over online match. On the master device, the player's current state moves him; the other device only
// shows his position and animation.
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
    bool HasJustEnded(); // returns true only in the first call after the state has ended
    PlayerEntity& m_PlayerEntity;
    float m_DurationSeconds, m_ElapsedSeconds = 0;

private:
    bool HasReportedEnd = false;
};
} // namespace States

class PlayerEntity : public Behaviour {
public:
    Data::PlayerData PlayerData;
    Data::PlayerAttributes PlayerAttributes;
    bool m_Bats = false; // true for the two batsmen

    template <class T, class... A> void ChangeStateTo(A&&... arguments) {
        ChangeStateTo(std::make_shared<T>(*this, std::forward<A>(arguments)...), T::Name, T::Type);
    }
    template <class T> std::shared_ptr<T> CurrentStateAs() const { return std::dynamic_pointer_cast<T>(CurrentState); }
    void OnTick(float dt);
    // Moves the player at once. The other device shows no movement to the new position either.
    void ResetTransform(Vec3 position, Vec3 direction);
    void Face(Vec3 direction);
    // Plays the animation on both devices. In a batting shot, `meetsIn` is the time in seconds until bat and ball meet.
    void ShouldShowAnimation(const std::string& move, float meetsIn = -1);
    Vec3 Position() const { return Object().Position(); }
    Vec3 BallAttachPosition() const;
    std::string CurrentStateName = "<none>";

protected:
    void Awake() override;
    void OnDestroy() override;

private:
    void InitializePlayer();
    void ChangePlayerType(Data::PlayerType type);
    void RPC_ReplicateAnimation(const std::string& move, float meetsIn);
    void ChangeStateTo(std::shared_ptr<States::PlayerEntityState> state, const char* name, Data::PlayerType type);
    std::shared_ptr<States::PlayerEntityState> CurrentState;
};
} // namespace tAvmo::CricketGame::Entities
