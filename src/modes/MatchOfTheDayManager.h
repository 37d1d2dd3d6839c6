#pragma once
#include "modes/LiveOpsChallengeManager.h"

class MatchOfTheDayManager : public LiveOpsChallengeManager {};
