#pragma once
#include "platform/services/Services.h"

// the latest analytics events; they never leave this device
extern std::vector<std::pair<std::string, Texts>> LoggedAnalyticsEvents;

struct Relay;
std::shared_ptr<Relay> MakeOfflineRelay();      // for games without a server: users can look for an opponent, but never find one
std::shared_ptr<Backend> MakeEmbeddedBackend(); // for games without a server: accounts are stored on this device
