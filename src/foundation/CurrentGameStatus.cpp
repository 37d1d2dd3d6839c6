#include "foundation/CurrentGameStatus.h"

std::function<CurrentGameStatus()> CurrentGameStatus::Provider;
