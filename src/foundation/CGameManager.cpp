/*
 * Keeps the list of managers and passes the start and the three kinds of update on to them. A
 * manager enters the list in its own `Awake`; `OnStart` later marks it as started and starts it.
 * `S_GameManager` refers to the `CGameManager` that woke last.
 */
#include "foundation/CGameManager.h"

#include "foundation/DebugUtils.h"
#include "platform/core/Describe.h"

Ref<CGameManager> CGameManager::S_GameManager;

void CManagerBase::SetManagerEnabled(bool a_enabled) {
    // The hooks run only on a real change. As managers begin disabled, a first call with false
    // does nothing.
    if (m_bEnabled == a_enabled) return;
    // Set before the hook runs, so that `ManagerEnabled` already gives the new value inside it.
    m_bEnabled = a_enabled;
    if (a_enabled)
        OnManagerEnabled();
    else
        OnManagerDisabled();
}

void QB::CQBGameManager::Awake() { CGameManager::AddManager(this); }

std::vector<Ref<QB::CQBGameManager>>& CGameManager::ListOfGameManagers() {
    // Created on the first call, so the list exists however early a manager registers.
    static std::vector<Ref<QB::CQBGameManager>> m_lstAllManager;
    return m_lstAllManager;
}

// Managers that were destroyed with their scene stay in the list as null, because the list may be iterated while a manager is
// added.
void CGameManager::AddManager(QB::CQBGameManager* a_Manager) { ListOfGameManagers().emplace_back(a_Manager); }

std::function<bool(const Ref<QB::CQBGameManager>&)> CGameManager::ByManagerType(const QB::CQBGameManager& a_Manager) {
    // `typeid` gives the actual class of the manager, not `CQBGameManager`. Its result lasts until
    // the program ends, so the returned function may outlive `a_Manager`. Only the same class
    // matches, not one derived from it.
    return [&type = typeid(a_Manager)](const Ref<QB::CQBGameManager>& manager) {
        const QB::CQBGameManager* candidate = manager.Get();
        // The null test has to come first, because `typeid` throws when it is applied to a null
        // pointer's target.
        return candidate && typeid(*candidate) == type;
    };
}

void CGameManager::LogManagerNotFound(const std::type_info& type) {
    DebugUtils::Error("Did not find the manager :: " + TypeNameOf(type));
}

void CGameManager::Awake() {
    DebugUtils::Log("Setting Game Manager for GameFSM ");
    S_GameManager = this;
}

// The loop uses indices, so that it also starts managers that register while another one starts.
void CGameManager::OnStart() {
    for (size_t i = 0; i < ListOfGameManagers().size(); ++i)
        if (const auto manager = ListOfGameManagers()[i]) {
            // `IsValid` returns this flag, so it has to be set before `DoStart`. Otherwise the
            // manager would count as invalid during its own start.
            manager->m_bGenuineStart = true;
            manager->DoStart();
        }
}

void CGameManager::OnGameUpdate(float a_fDeltaTime) {
    // The size is read again on each pass: if the second of three managers adds a fourth, that one
    // is updated in the same frame. `manager` is a copy, because adding may move the list's
    // elements and leave a reference dangling.
    for (size_t i = 0; i < ListOfGameManagers().size(); ++i)
        if (const auto manager = ListOfGameManagers()[i]) manager->GameUpdate(a_fDeltaTime);
}

void CGameManager::OnLateGameUpdate(float a_fDeltaTime) {
    for (size_t i = 0; i < ListOfGameManagers().size(); ++i)
        if (const auto manager = ListOfGameManagers()[i]) manager->LateGameUpdate(a_fDeltaTime);
}

void CGameManager::OnFixGameUpdate(float a_fDeltaTime) {
    for (size_t i = 0; i < ListOfGameManagers().size(); ++i)
        if (const auto manager = ListOfGameManagers()[i]) manager->FixGameUpdate(a_fDeltaTime);
}

DESCRIBE(CGameManager)
DESCRIBE(CQBPluginManager)
