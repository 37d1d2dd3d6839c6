#pragma once
#include "fielding/FieldingEnums.h"
#include "match/CBaseModuleHandler.h"

class CWicketKeeper;

class CWicketKeeperModuleHandler : public CBaseModuleHandler {
public:
    Ref<CWicketKeeper> m_WicketKeeperInstance;                   // on the field
    bool m_bWicketKeeperFielding = false;                        // he runs after the hit ball
    void ChangeStateTo(CWicketKeeperState_EStateEvents a_event); // not while the keeper fields
    void InitiateWicketkeeping();                                // how he takes the ball that is on its way
    Vec3 GetWicketKeeperThrowCatchPosition() const;
    void SetBallThrowTime(float seconds);
    void StayWhereHeIs();
    void CancelCollectingMissedBall();
    void PlayCatchAnimation();
    void CalculateWicketkeeperGrid(Vec3 ball); // where it will come to him
};
