// What the match asks of the commentator, if there is one.
#pragma once
#include "presentation/SoundEnums.h"

class CommentaryManager;

namespace Commentary {
Ref<CommentaryManager> Speaker(); // empty in a game without sounds
void Say(CGameSoundManager_CommentaryType line);
void Stop(bool atOnce = false); // and whatever was to come next
} // namespace Commentary
