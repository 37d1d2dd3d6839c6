#pragma once
#include "modes/LiveOpsChallengeManager.h"

class SuperOverManager : public LiveOpsChallengeManager {};
