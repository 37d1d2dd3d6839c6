/*
 * Starts and stops an object by switching three member function pointers between the `On..`
 * functions and empty ones. `m_eStateInternal` runs from `Idle` through `Initializing`, `Updating`
 * and `Deinitializing` back to `Idle`, and a call in the wrong state is logged and ignored.
 */
#include "foundation/CObjectBehaviour.h"

#include "foundation/DebugUtils.h"
#include "foundation/TypeText.h"
#include "platform/core/Describe.h"

void CObjectBehaviour::DoStart() {
    if (m_eStateInternal != GameBehaviourState::Idle) {
        DebugUtils::Warning("ObjectBehaviour: " + NameAndTypeOf(*this) +
                            " was in incorrect state while starting: " + NameOf(m_eStateInternal));
        return;
    }
    // An object that is not valid stays `Idle`, so its owner can try again later.
    if (!IsValid()) return;
    m_eStateInternal = GameBehaviourState::Initializing;
    OnStart();
    m_eStateInternal = GameBehaviourState::Updating;
    // Set after `OnStart`, so no update reaches a half-initialised object. The functions are
    // virtual, so the pointers call the overrides of derived classes.
    m_dgUpdateFunction = &CObjectBehaviour::OnGameUpdate;
    m_dgLateUpdateFunction = &CObjectBehaviour::OnLateGameUpdate;
    m_dgFixUpdateFunction = &CObjectBehaviour::OnFixGameUpdate;
}

void CObjectBehaviour::DoStop() {
    if (m_eStateInternal != GameBehaviourState::Updating) {
        DebugUtils::Log("ObjectBehaviour: " + NameAndTypeOf(*this) +
                        " was in incorrect state while stopping: " + NameOf(m_eStateInternal));
        return;
    }
    m_eStateInternal = GameBehaviourState::Deinitializing;
    OnStop();
    m_dgUpdateFunction = &CObjectBehaviour::DoNotUpdateBehaviour;
    m_dgLateUpdateFunction = &CObjectBehaviour::DoNotLateUpdateBehaviour;
    m_dgFixUpdateFunction = &CObjectBehaviour::DoNotFixUpdateBehaviour;
    // `Idle` comes last, so a `DoStart` from inside `OnStop` is refused.
    m_eStateInternal = GameBehaviourState::Idle;
}

void CObjectBehaviour::Log(std::string_view a_message) { DebugUtils::Log(a_message); }
void CObjectBehaviour::LogWarning(std::string_view a_warning) { DebugUtils::Log(a_warning); }

DESCRIBE_ENUM(CObjectBehaviour::GameBehaviourState, Idle, Initializing, Updating, Deinitializing)
