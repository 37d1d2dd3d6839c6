#include "foundation/RunningGame.h"

std::function<RunningGame()> RunningGame::Provider;
