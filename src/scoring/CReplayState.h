#pragma once
#include "match/CInGameFSM.h"

struct CBallDataVO;

// Replays the last ball: it is bowled and hit again, and nothing is booked. The screen shows the `ReplayRecording`.
class CReplayState : public CInGameState {
public:
    std::shared_ptr<CBallDataVO> lastballdata;
    float starttime = 0;         // seconds since the replayed delivery began
    bool playShot = false;       // true until the shot is played in this replay
    float SecondsBeyondRope = 0; // seconds since the ball crossed the rope

    void Initialize() override;
    void OnEnter() override;
    void GameUpdate(float a_fDeltaTime) override;
    void OnExit() override;
    void PrepareForNextDelivery();

protected:
    virtual void PlayShot();
    virtual bool IsLegBeforeReview() const; // a leg-before review has its own pages and its own camera

private:
    void AddSkipPage();
    void StartRunUp();
    void SpeedUpRunUp();
    bool IsShotDue() const;
    bool IsRunUpSpedUp = false;
    float TimeScaleBeforeRunUp = 1;
    void ShowActionReplayLabel(bool isShown);
};

// The replay with which the third umpire judges a run-out: the batsmen run again, too.
class CDRSRunoutState : public CReplayState {
public:
    void Initialize() override;
    void OnEnter() override;
    void OnExit() override;

protected:
    void PlayShot() override;
    bool IsLegBeforeReview() const override { return false; }
};
