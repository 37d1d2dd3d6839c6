#pragma once
#include "scoring/AutoPlaySim.h"

// Simulates a whole innings before a super over. There is no match on the field, so no new players have to appear there.
class SuperOverAutoPlaySim : public AutoPlaySim {
public:
    // sorts both teams, and chooses the first two batsmen and a bowler
    SuperOverAutoPlaySim(Side batting, Side bowling, int overs);

    void SimulateAutoPlayBallByBall(const std::function<void()>& scorecard, const std::function<void()>& ball, bool isLast);
    void SimulateAutoPlay(int deliveries, bool isLast);
    bool IsInningEnd() const;
    EWicketType GetWicketType(EBallType ball, bool isLast) override;
    void SimulationComplete();

private:
    void StartNextOver();
};
