#pragma once

class IGameUpdater {
public:
    virtual ~IGameUpdater() = default;
    virtual void GameUpdate(float a_fDeltaTime) = 0;
    virtual void DoStart() = 0;
    virtual void DoStop() = 0;
    virtual void Display() = 0;
};

// The base of objects that are started, stopped and updated by their owner instead of the engine: players, pages, managers and
// the match.
class CObjectBehaviour : public Behaviour, public IGameUpdater {
public:
    enum class GameBehaviourState { Idle, Initializing, Updating, Deinitializing };
    using UpdateFunction = void (CObjectBehaviour::*)(float);

    GameBehaviourState m_eStateInternal = GameBehaviourState::Idle;

    void GameUpdate(float a_fDeltaTime) override { (this->*m_dgUpdateFunction)(a_fDeltaTime); }
    void LateGameUpdate(float a_fDeltaTime) { (this->*m_dgLateUpdateFunction)(a_fDeltaTime); }
    void FixGameUpdate(float a_fDeltaTime) { (this->*m_dgFixUpdateFunction)(a_fDeltaTime); }
    void DoStart() override;
    void DoStop() override;
    void Display() override {}
    virtual bool IsValid() { return true; }
    virtual void OnGameUpdate(float a_fDeltaTime) {}
    virtual void OnLateGameUpdate(float a_fDeltaTime) {}
    virtual void OnFixGameUpdate(float a_fDeltaTime) {}
    virtual void OnStart() {}
    virtual void OnStop() {}
    void Log(std::string_view a_message);
    void LogWarning(std::string_view a_warning);

protected:
    // These point to the `On..` functions while the object is started, and to empty functions otherwise.
    UpdateFunction m_dgUpdateFunction = &CObjectBehaviour::DoNotUpdateBehaviour;
    UpdateFunction m_dgLateUpdateFunction = &CObjectBehaviour::DoNotLateUpdateBehaviour;
    UpdateFunction m_dgFixUpdateFunction = &CObjectBehaviour::DoNotFixUpdateBehaviour;

private:
    void DoNotUpdateBehaviour(float) {}
    void DoNotLateUpdateBehaviour(float) {}
    void DoNotFixUpdateBehaviour(float) {}
};
