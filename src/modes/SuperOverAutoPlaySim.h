#pragma once
#include "scoring/AutoPlaySim.h"

// A whole innings in one go, before a super over: no match is on the field, so nobody has to be brought on there.
class SuperOverAutoPlaySim : public AutoPlaySim {
public:
    SuperOverAutoPlaySim(Side batting, Side bowling, int overs); // both sides in their order, the first two and the first on

    void SimulateAutoPlayBallByBall(const std::function<void()>& scorecard, const std::function<void()>& ball, bool isLast);
    void SimulateAutoPlay(int deliveries, bool isLast);
    bool IsInningEnd() const;
    EWicketType GetWicketType(EBallType ball, bool isLast) override;
    void SimulationComplete();

private:
    void ChangeOver();
};
