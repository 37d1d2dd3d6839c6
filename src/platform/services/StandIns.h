#pragma once
#include "platform/services/Services.h"

extern std::vector<std::pair<std::string, Texts>> SentEvents; // the latest analytics events; they stay on this device
