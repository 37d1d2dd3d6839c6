#pragma once
#include "match/CInGameFSM.h"
#include "officials/OfficialsEnums.h"

// Plays the one scene that fits the moment: an over, innings, day or match has ended, somebody is out or has reached a milestone.
class CCinematicCutsceneState : public CInGameState {
public:
    bool IsCinematicStopped = false; // or there was none
    void Initialize() override;
    void OnEnter() override;
    void OnExit() override;
    static bool HasReachedMilestone(); // the striker, by the last ball

private:
    bool IsPageDue = false; // nobody plays on after this scene
    void ShowNoField();
    void PlayCinematics(); // chooses
    void Play(CinematicScene scene);
    void TeamWinCelebration(bool battingTeamWin);
    void PlayWicketCelebration();
    void PlayBatsmanCentury();
    bool PlayBatsmanCommunicating();
    void PlayInningsBreak();
    void PlayCaptainSettingFielding() { Play(CinematicScene::CaptainSettingFielding); }
    void OnStopped();
};
