// A drill in the nets: a limited number of balls and a task. The drill judges every ball and ends itself.
#pragma once

class CCareerModeManager;
struct CBallDataVO;

class BaseTrainingManager : public Behaviour {
public:
    virtual void RegisterEvents();
    virtual void UnRegisterEvents();
    virtual void OnTrainingComplete() { End(true); }
    virtual void OnTrainingFailed() { End(false); }
    virtual void OnBallResetDone() = 0;
    // hint after a ball that did not count; empty if the stroke's own feedback explains it
    virtual std::string Advice() const { return ""; }
    bool HasEnded() const { return IsOver; }

protected:
    void OnDestroy() override { UnRegisterEvents(); }
    static CCareerModeManager& Career();
    static std::shared_ptr<CBallDataVO> LastBall();
    static void Count(int balls, int tasks); // resets the counters that the display in the nets shows

private:
    void End(bool isCompleted);
    int Listener = 0;
    bool IsOver = false;
};
