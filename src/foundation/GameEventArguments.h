#pragma once
#include <any>

using GameEventArguments = std::vector<std::any>; // of one event on the game's bus (foundation/EventManager.h)
