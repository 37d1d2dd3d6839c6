#pragma once
#include "foundation/Singletons.h"

class LiveOpsChallengeManager : public MBSingleton<LiveOpsChallengeManager> {}; // a series of scripted matches
