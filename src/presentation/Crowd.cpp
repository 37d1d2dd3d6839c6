#include "presentation/Crowd.h"
#include "data/CGameSettings_Features.h"
#include "presentation/CGameSoundManager.h"

void Crowd::Cheer(const std::function<void(CGameSoundManager&)>& otherwise) {
    const auto sounds = CGameSoundManager::Instance;
    if (!sounds) return;
    if (CGameSettings::UseNewSfxClips)
        sounds->PlayRandomAvailableLoudCrowdCheer(false);
    else
        otherwise(*sounds);
}
void Crowd::Cheer(CSFX_Type otherwise) {
    Cheer([otherwise](CGameSoundManager& sounds) { sounds.PlaySound(otherwise); });
}
