#pragma once
#include <any>

using GameEventArguments = std::vector<std::any>; // arguments of an event that `EventManager` distributes
