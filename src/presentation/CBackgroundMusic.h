#pragma once
#include "economy/BGStoreInfo.h"
#include "presentation/CSound.h"

class AudioSource;

class CBackgroundMusic : public CSound { // a track of menu music
public:
    bool m_Loop = false; // whether it loops follows from the shuffle setting
    BGStoreInfo m_StoreInfo;

    bool IsPlayers() const; // free, or bought
    void Play(CallBack callback = {}) override;
    void MusicStarted(CallBack musicCompleted); // waits for the end of the track, whether or not it can be heard

private:
    Routine MusicTrackOver(Ref<AudioSource> source, CallBack callback);
};
