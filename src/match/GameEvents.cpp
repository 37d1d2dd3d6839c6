#include "match/GameEvents.h"

Listeners<> GameEvents::onUserTossEvent, GameEvents::onUserBattingEvent, GameEvents::onUserNotBattingEvent,
    GameEvents::OnUserSkipsStadiumCutsceneEvent;
