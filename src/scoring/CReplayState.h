#pragma once
#include "match/CInGameFSM.h"

struct CBallDataVO;

// Shows the last ball again: it is bowled and hit as it was recorded, and nothing is counted.
class CReplayState : public CInGameState {
public:
    std::shared_ptr<CBallDataVO> lastballdata;
    float starttime = 0;   // seconds since the delivery began anew
    bool playShot = false; // still to come
    float BeyondRope = 0;  // seconds since the ball got there

    void Initialize() override;
    void OnEnter() override;
    void GameUpdate(float a_fDeltaTime) override;
    void OnExit() override;
    void PrepareForNextDelivery();

protected:
    virtual void PlayShot();
    virtual bool IsReview() const; // of a leg-before: it is told with its own pages and camera

private:
    void AddSkipPage();
    void BeginRunUp();
    void Hasten();
    bool IsStrokeDue() const;
    bool IsHastening = false;
    float NormalScale = 1;
    void ShowLabel(bool isShown);
};

class CDRSRunoutState : public CReplayState { // for the third umpire: the batsmen run again, too
public:
    void Initialize() override;
    void OnEnter() override;
    void OnExit() override;

protected:
    void PlayShot() override;
    bool IsReview() const override { return false; }
};
