#pragma once
#include "match/CInGameFSM.h"
#include "officials/OfficialsEnums.h"

// Phase of a match that plays one cinematic for the current event: the end of an over, innings, day or match, a wicket, or a
// batsman's milestone.
class CCinematicCutsceneState : public CInGameState {
public:
    bool IsCinematicStopped = false; // this is also true if there was no cinematic
    void Initialize() override;
    void OnEnter() override;
    void OnExit() override;
    static bool HasReachedMilestone(); // whether the striker reached 50, 100 or more runs with the last ball

private:
    bool IsFollowedByPage = false; // a page follows instead of the next ball, because the innings, the day or the match is over
    void CoverFieldWithBlack();
    void PlayCinematics(); // chooses the cinematic for the event and starts it
    void Play(CinematicScene scene);
    void TeamWinCelebration(bool battingTeamWin);
    void PlayWicketCelebration();
    void PlayBatsmanCentury();
    bool PlayBatsmanCommunicating();
    void PlayInningsBreak();
    void PlayCaptainSettingFielding() { Play(CinematicScene::CaptainSettingFielding); }
    void OnCinematicStopped();
};
