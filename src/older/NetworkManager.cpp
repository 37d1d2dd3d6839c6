/*
 * Removes this object's handlers for two events; each call names the event, the object and the
 * method.
 */
#include "services/NetworkManager.h"

using Event = EventManager::eGameEvents;

void NetworkManager::DeRegisterEvents() {
    auto& events = EventManager::Instance();
    events.DeRegisterEvent(Event::ALL_USER_DATA_RETRIVED, this, &NetworkManager::OnAllUserDataRetrived);
    events.DeRegisterEvent(Event::RegistrationCompleted, this, &NetworkManager::OnRegistrationCompleted);
}
