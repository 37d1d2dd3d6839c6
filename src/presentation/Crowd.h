// The crowd at a great moment of the match, if there is sound.
#pragma once
#include "presentation/SoundEnums.h"

class CGameSoundManager;

namespace Crowd {
void Cheer(const std::function<void(CGameSoundManager&)>& otherwise); // for who has chosen the older sounds
void Cheer(CSFX_Type otherwise = CSFX_Type::sfx_cricket_inGame_crowd_cheer_wicket_01);
} // namespace Crowd
