/*
 * Provides the base classes of managers and the object that finds and drives them. `CManagerBase`
 * adds an enabled switch with hooks, and `CQBGameManager` adds registration and a start flag. The
 * switch and the flag are independent: enabling a manager does not start it, and the update loops
 * do not look at the switch.
 */
#pragma once
#include "foundation/CObjectBehaviour.h"

class CManagerBase : public CObjectBehaviour {
public:
    bool ManagerEnabled() const { return m_bEnabled; }
    void SetManagerEnabled(bool a_enabled);
    virtual void OnManagerEnabled() {}
    virtual void OnManagerDisabled() {}

private:
    bool m_bEnabled = false;
};

namespace QB {
// A manager registers itself in `Awake`. Only `CGameManager` starts and updates it.
class CQBGameManager : public CManagerBase {
public:
    bool m_bGenuineStart = false;
    // False until `CGameManager::OnStart` has reached this manager.
    bool IsValid() override { return m_bGenuineStart; }

protected:
    void Awake() override;
};
} // namespace QB

class CQBPluginManager : public QB::CQBGameManager {};

// Starts all managers together, and updates them in the order in which they registered.
class CGameManager : public CObjectBehaviour {
public:
    static Ref<CGameManager> S_GameManager;
    static std::vector<Ref<QB::CQBGameManager>>& ListOfGameManagers();
    static void AddManager(QB::CQBGameManager* a_Manager);
    // Searches in the order of registration and returns the first manager that converts to `T`. If
    // there is none, it logs an error and returns an empty reference, which the caller has to test
    // for.
    template <class T> static Ref<T> GetInstance() {
        for (const auto& manager : ListOfGameManagers())
            if (Ref<T> found = manager.template As<T>()) return found;
        LogManagerNotFound(typeid(T));
        return {};
    }
    static std::function<bool(const Ref<QB::CQBGameManager>&)> ByManagerType(const QB::CQBGameManager& a_Manager);

    void OnStart() override;
    void OnGameUpdate(float a_fDeltaTime) override;
    void OnLateGameUpdate(float a_fDeltaTime) override;
    void OnFixGameUpdate(float a_fDeltaTime) override;

protected:
    void Awake() override;

private:
    // Not a template, so the logging and its include can stay in the .cpp.
    static void LogManagerNotFound(const std::type_info& type);
};
