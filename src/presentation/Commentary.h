// Plays and stops commentary. These functions do nothing in a game without sounds.
#pragma once
#include "presentation/SoundEnums.h"

class CommentaryManager;

namespace Commentary {
Ref<CommentaryManager> Manager(); // empty in a game without sounds
void Say(CGameSoundManager_CommentaryType line);
void Stop(bool atOnce = false); // also cancels the lines that wait to be spoken
} // namespace Commentary
