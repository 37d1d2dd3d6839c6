#pragma once
#include "platform/services/Services.h"

extern std::vector<std::pair<std::string, Texts>> SentEvents; // the latest analytics events; they stay on this device

struct Relay;
std::shared_ptr<Relay> MakeNoRelay();           // without a server: a room can be looked for, but nobody comes
std::shared_ptr<Backend> MakeEmbeddedBackend(); // without a server: accounts on board
