#include "foundation/RunningGameInfo.h"

std::function<RunningGameInfo()> RunningGameInfo::Provider;
