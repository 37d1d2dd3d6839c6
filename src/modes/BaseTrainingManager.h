// A drill in the nets: a limited number of balls and a task. The drill judges every ball and ends itself.
#pragma once

class CCareerModeManager;
struct CBallDataVO;

class BaseTrainingManager : public Behaviour {
public:
    virtual void RegisterEvents();
    virtual void UnRegisterEvents();
    virtual void OnTrainingComplete() { EndDrill(true); }
    virtual void OnTrainingFailed() { EndDrill(false); }
    virtual void OnBallResetDone() = 0;
    // Hint to show after an unsuccessful ball; empty if the message about the stroke already explains the reason.
    virtual std::string GetHintAfterFailedBall() const { return ""; }
    bool HasDrillEnded() const { return IsDrillFinished; }

protected:
    void OnDestroy() override { UnRegisterEvents(); }
    static CCareerModeManager& Career();
    static std::shared_ptr<CBallDataVO> LastBall();
    static void ResetCounters(int balls, int tasks); // resets the counters that the display in the nets shows

private:
    void EndDrill(bool isCompleted);
    int BallResetSubscription = 0;
    bool IsDrillFinished = false;
};
