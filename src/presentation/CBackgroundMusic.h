#pragma once
#include "economy/BGStoreInfo.h"
#include "presentation/CSound.h"

class AudioSource;

class CBackgroundMusic : public CSound { // a track of menu music
public:
    bool m_Loop = false; // has no effect: a track loops whenever shuffle is off
    BGStoreInfo m_StoreInfo;

    bool IsUnlocked() const; // true for free tracks and for those that the user has bought
    void Play(CallBack callback = {}) override;
    void MusicStarted(CallBack musicCompleted); // calls back after the length of the track, even if the music is muted

private:
    Routine MusicTrackOver(Ref<AudioSource> source, CallBack callback);
    CallBack MusicCompleted;
};
